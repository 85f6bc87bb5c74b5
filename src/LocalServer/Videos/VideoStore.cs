using System.Security.Cryptography;
using System.Text.RegularExpressions;
using LocalServer.Storage;
using LocalServer.Web;
using Ravura.Models.ClientServer.Assets;

namespace LocalServer.Videos;

/// <summary>Reads and keeps videos with the people, sounds and hashtags that they are found by.</summary>
public partial class VideoStore(Session session)
{
    public const string PICTURE_KEY = "video/";

    public SavedVideo Get(long id) => Find(id) ?? throw Refusal.NotFound("This video");

    /// <summary>Videos that show the film of another one share its first picture.</summary>
    public string FindPictureKey(string key) =>
        key.StartsWith(PICTURE_KEY) && long.TryParse(key[PICTURE_KEY.Length..], out var id) && Find(id)?.FilmId is { } film
            ? PICTURE_KEY + film
            : key;

    public SavedVideo? Find(long id) => session.Record<SavedVideo>($"select data from videos where id = {id}");

    public void Save(SavedVideo video) =>
        session.Run($"insert into videos (id, data) values ({video.Id}, {video}) on conflict (id) do update set data = excluded.data");

    /// <summary>Whether it was neither deleted nor never made; it may still be on its way.</summary>
    public bool IsKept(long id) => session.Value<bool>($"select exists (select 1 from videos where id = {id} and not is_deleted)");

    /// <summary>Whether it can be watched.</summary>
    public bool IsThere(long id) => session.Value<bool>($"select exists (select 1 from videos where id = {id} and is_shown)");

    /// <summary>Whether a level was ever published, other than as a message.</summary>
    public bool WasMadeOf(long level) =>
        session.Value<bool>($"select exists (select 1 from videos where level = {level} and not is_message)");

    /// <summary>Whether anybody has liked, rated or commented on it, or gone on from it or its template.</summary>
    public bool HasReactions(long id) => session.Value<bool>(
        $"""
        select exists (select 1 from likes where video = {id}) or exists (select 1 from ratings where video = {id})
            or exists (select 1 from comments where video = {id} and not is_deleted)
            or exists (select 1 from videos where remixed_from = {id} or template = {Get(id).GeneratedTemplateId})
        """);

    public long? FindByUpload(string upload, long owner) =>
        session.Value<long?>($"select id from videos where upload = {upload} and owner = {owner}");

    public void Show(long id) => session.Run($"update videos set is_shown = true where id = {id}");

    /// <summary>It keeps its place in lists that somebody is paging through.</summary>
    public void Hide(long id)
    {
        var wasShown = IsThere(id);
        session.Run($"update videos set is_shown = false, is_deleted = true where id = {id}");

        var video = Get(id);
        session.Run($"delete from files where version in ({video.VideoFile}, {video.ClipFile})");
        if (wasShown && video.RemixedFromId is { } source)
            session.Run($"update videos set remixes = max(0, remixes - 1) where id = {source}");
    }

    public static string NewShareKey() => RandomNumberGenerator.GetString("abcdefghijkmnpqrstuvwxyzABCDEFGHJKLMNPQRSTUVWXYZ23456789", 12);

    /// <summary>The hashtags of the description; ones that nobody used before are made.</summary>
    public void TagFromDescription(SavedVideo video)
    {
        session.Run($"delete from video_hashtags where video = {video.Id}");
        foreach (var name in Hashtags().Matches(video.Description).Select(match => match.Groups[1].Value))
        {
            var id = session.Value<long?>($"select id from hashtags where name = {name}") ?? session.NewId();
            session.Run($"insert or ignore into hashtags (id, name) values ({id}, {name})");
            session.Run($"insert or ignore into video_hashtags values ({video.Id}, {id})");
        }
    }

    public void TagPerson(long video, long person, bool hasCharacter) => session.Run(
        $"""
        insert into video_people values ({video}, {person}, {hasCharacter})
        on conflict do update set has_character = max(has_character, excluded.has_character)
        """);

    public void TagSound(long video, long sound, SoundType type) =>
        session.Run($"insert or ignore into video_sounds values ({video}, {sound}, {type})");

    /// <summary>People named by "@" and their id.</summary>
    public static IEnumerable<long> MentionedIn(string text) =>
        Mentions().Matches(text).Select(match => long.TryParse(match.Groups[1].ValueSpan, out var id) ? id : 0).Where(id => id > 0)
            .Distinct();

    /// <summary>With names in the place of ids, where there is one. An invisible letter keeps "@8bit" from being somebody with the id 8.</summary>
    public static string NameMentioned(string text, Func<long, string?> findName) => Mentions().Replace(text, match =>
        long.TryParse(match.Groups[1].ValueSpan, out var id) && findName(id) is { } name ? "@\u2060" + name : match.Value);

    [GeneratedRegex(@"#(\w{1,25})")]
    private static partial Regex Hashtags();

    [GeneratedRegex(@"@(\d{1,18})")]
    private static partial Regex Mentions();
}
