/*
 * Offers videos, hashtags, templates and songs to begin a video with. Videos are paged by Page
 * itself; the other lists are built first and then cut by From, beginning at the target.
 */
using LocalServer.Levels;
using LocalServer.Sound;
using LocalServer.Web;
using LocalServer.World;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.CreatePage;
using Ravura.Models.ClientServer.Template;
using Ravura.Models.VideoServer;

namespace LocalServer.Videos;

/// <summary>Rows of things to begin a video with.</summary>
public class CreatePage(WorldTables tables, VideoLists lists, VideoReader reader, Hashtags hashtags, Templates templates,
    LicensedTracks tracks)
{
    /// <summary>
    /// How many hashtags or templates are looked through for the target; one ranked below these
    /// isn't found.
    /// </summary>
    private const int LONGEST = 100;

    public CreatePageContentResponse GetRows() => new() { Rows = [.. tables.All<CreatePageRowShortResponse>("people/create-page")] };

    public List<Video> GetVideos(long? target, int count) => reader.Read(lists.Trending(new Page(target, count)));

    public List<HashtagInfo> GetHashtags(long? target, int count) =>
        From(hashtags.Find(null, LONGEST, 0), hashtag => hashtag.Id, target, count);

    public List<TemplateInfo> GetTemplates(long? target, int count) =>
        From(templates.Trending(new TemplateQuery(LONGEST, 0, null, null, null, null)), template => template.Id, target, count);

    public List<ExternalSongInfo> GetSongs(long? target, int count) =>
        From([.. tracks.Search("").Where(track => !track.IsWithdrawn).Select(track => tracks.Describe(track.Id)!)], song =>
            song.ExternalTrackId, target, count);

    /// <summary>
    /// With the target at index 3 the list begins with that item itself. A null or unknown target
    /// gives -1, which Max lifts to 0, so the list begins at the top.
    /// </summary>
    private static List<T> From<T>(List<T> all, Func<T, long> id, long? target, int count) =>
        [.. all.Skip(Math.Max(0, all.FindIndex(item => id(item) == target))).Take(Page.Limit(count))];
}
