/*
 * Fills the notices table from the rows of a world table. Add completes those whose comment or
 * crew request is known only to the database, so comments and crew requests have to be stored
 * before it runs.
 */
using LocalServer.Storage;
using LocalServer.World;
using Ravura.NotificationServer;

namespace LocalServer.Notices;

/// <summary>What has happened to the sample user lately: one of everything.</summary>
public class SampleNotices(WorldTables tables, WorldClock clock, Session session) : ISamples
{
    private sealed class Sample : SavedNotice
    {
        public long Id { get; set; }
        public long PersonId { get; set; }
        public string At { get; set; } = "";

        /// <summary>Tells of the latest comment that somebody else wrote below the video.</summary>
        public bool Comment { get; set; }
    }

    public void Add()
    {
        // The newest has the highest id.
        var samples = tables.All<Sample>("people/notices").OrderBy(sample => sample.Id).ToArray();
        // Ids count down along the sorted samples: of three, the first gets 3 and the last 1.
        // NoticeReader sorts by id downwards, so the first sample is shown on top.
        foreach (var (sample, place) in samples.Select((sample, index) => (sample, samples.Length - index)))
        {
            // Fills in both the comment and its author as the actor. The video needs a comment by
            // somebody else, or the index finds no row and throws.
            if (sample.Comment)
            {
                (sample.CommentId, sample.ActorId) = session.Rows(
                    $"""
                    select id, author from comments where video = {sample.VideoId} and author <> {sample.PersonId} order by id desc limit 1
                    """,
                    row => (row.GetInt64(0), row.GetInt64(1)))[0];
            }
            // Without a matching request the id becomes 0, not null.
            if (sample.Type == NotificationType.CrewJoinRequestReceived)
                sample.RequestId = session.Values<long>(
                    $"select id from crew_requests where crew = {sample.CrewId} and person = {sample.ActorId}").FirstOrDefault();
            // A row whose id is taken already stays as it is, so running this again doesn't undo
            // that a notice was read.
            session.Run($"insert or ignore into notices (id, person, data, at) values ({place}, {sample.PersonId}, {sample}, {clock.Read(sample.At)})");
        }
    }
}
