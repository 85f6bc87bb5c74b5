/*
 * Publishes a video and sends the notices that follow from it. Show makes it visible, counts it as
 * a remix of its source and, unless it is a message, passes it to Notify, where a set of people
 * already told limits each to one notice. TellTagged serves later changes of access or tags, and
 * goes by the stored notices instead of that set.
 */
using LocalServer.Life;
using LocalServer.Notices;
using LocalServer.People;
using LocalServer.Storage;
using Ravura.NotificationServer;

namespace LocalServer.Videos;

/// <summary>Shows a finished video, and tells those whom it concerns; each of them once.</summary>
public class VideoAnnouncer(VideoStore videos, VideoLists lists, NoticeBoard notices, SampleUsers samples, Session session)
{
    public void Show(SavedVideo video)
    {
        // Must come before Notify, since CanSee finds shown videos and would otherwise rule
        // everybody out.
        videos.Show(video.Id);
        if (video.RemixedFromId is { } source) session.Run($"update videos set remixes = remixes + 1 where id = {source}");
        if (video.IsMessage) return;

        Notify(video);
        samples.SeeVideo(video.Id, video.OwnerId);
    }

    /// <summary>Who was tagged after the video had come out, or could not see it then, hasn't heard of that yet.</summary>
    public void TellTagged(SavedVideo video)
    {
        foreach (var (person, type) in TagsOf(video).Where(tag => !HasHeardOfTag(tag.Person, video) && lists.CanSee(tag.Person, video.Id)))
            notices.Send(person, new SavedNotice { Type = type, ActorId = video.OwnerId, VideoId = video.Id });
    }

    private void Notify(SavedVideo video)
    {
        // The owner is in the set from the start, and so hears nothing of their own video, not
        // even when they remix themselves.
        var told = new HashSet<long> { video.OwnerId };
        // The order decides which notice somebody gets: a friend who is both tagged and mentioned
        // is told of the tag alone.
        foreach (var (person, type) in TagsOf(video)) Tell(person, type);
        foreach (var person in VideoStore.MentionedIn(video.Description)) Tell(person, NotificationType.NewMentionOnVideo);
        if (video.RemixedFromId is { } source && told.Add(videos.Get(source).OwnerId))
        {
            notices.Send(videos.Get(source).OwnerId, new SavedNotice
            {
                Type = NotificationType.YourVideoRemixed, ActorId = video.OwnerId, VideoId = source, RemixId = video.Id,
            });
        }
        foreach (var friend in session.Values<long>(Relations.FriendsOf(video.OwnerId))) Tell(friend, NotificationType.NewFriendVideo);

        void Tell(long person, NotificationType type)
        {
            if (lists.CanSee(person, video.Id) && told.Add(person))
                notices.Send(person, new SavedNotice { Type = type, ActorId = video.OwnerId, VideoId = video.Id });
        }
    }

    private List<(long Person, NotificationType Type)> TagsOf(SavedVideo video) => session.Rows(
        $"select person, has_character from video_people where video = {video.Id}",
        row => (row.GetInt64(0), row.GetBoolean(1) ? NotificationType.YouTaggedOnVideo : NotificationType.NonCharacterTagOnVideo));

    /// <summary>
    /// Either kind of tag counts, so somebody whose tag changes from one kind to the other isn't
    /// told twice.
    /// </summary>
    private bool HasHeardOfTag(long person, SavedVideo video) => session.Value<bool>(
        $"""
        select exists (select 1 from notices where person = {person} and data ->> '$.VideoId' = {video.Id}
            and data ->> '$.Type' in ({NotificationType.YouTaggedOnVideo}, {NotificationType.NonCharacterTagOnVideo}))
        """);
}
