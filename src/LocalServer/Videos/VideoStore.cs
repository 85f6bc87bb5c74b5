using System.Text.RegularExpressions;
using LocalServer.Storage;
using LocalServer.Web;
using Ravura.Models.VideoServer;

namespace LocalServer.Videos;

/// <summary>Reads and keeps videos with the people, sounds and hashtags that they are found by.</summary>
public partial class VideoStore(Session session)
{
    public SavedVideo Get(long id) => session.Record<SavedVideo>($"select data from videos where id = {id}") ?? throw Refusal.NotFound("This video");

    public void Save(SavedVideo video) =>
        session.Run($"insert into videos (id, data) values ({video.Id}, {video}) on conflict do update set data = excluded.data");

    public void Show(long id) => session.Run($"update videos set is_shown = true where id = {id}");

    /// <summary>The hashtags of the description; ones that nobody used before are made.</summary>
    public void TagFromDescription(SavedVideo video)
    {
        session.Run($"delete from video_hashtags where video = {video.Id}");
        foreach (var name in Hashtags().Matches(video.Description).Select(match => match.Groups[1].Value))
        {
            var id = session.Value<long?>($"select id from hashtags where name = {name}") ?? session.NewId();
            session.Run($"insert or ignore into hashtags values ({id}, {name})");
            session.Run($"insert or ignore into video_hashtags values ({video.Id}, {id})");
        }
    }

    public void TagPerson(long video, long person, bool hasCharacter) => session.Run(
        $"insert into video_people values ({video}, {person}, {hasCharacter}) on conflict do update set has_character = max(has_character, excluded.has_character)");

    public void TagSound(long video, long sound, int type) => session.Run($"insert or ignore into video_sounds values ({video}, {sound}, {type})");

    public List<HashtagInfo> HashtagsOf(long video) => session.Rows(
        $"""
        select h.id, h.name, (select count(*) from video_hashtags where hashtag = h.id),
               (select total(v.views) from video_hashtags u join videos v on v.id = u.video where u.hashtag = h.id)
        from video_hashtags t join hashtags h on h.id = t.hashtag where t.video = {video}
        """,
        row => new HashtagInfo { Id = row.GetInt64(0), Name = row.GetString(1), UsageCount = row.GetInt64(2), ViewsCount = (long)row.GetDouble(3) });

    /// <summary>People named by "@" and their id.</summary>
    public static IEnumerable<long> MentionedIn(string text) =>
        Mentions().Matches(text).Select(match => long.TryParse(match.Groups[1].ValueSpan, out var id) ? id : 0).Where(id => id > 0).Distinct();

    [GeneratedRegex(@"#(\w{1,25})")]
    private static partial Regex Hashtags();

    [GeneratedRegex(@"@(\d{1,18})")]
    private static partial Regex Mentions();
}
