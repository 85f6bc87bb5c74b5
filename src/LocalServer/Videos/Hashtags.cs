using LocalServer.Storage;
using LocalServer.Web;
using Ravura.Models.VideoServer;

namespace LocalServer.Videos;

/// <summary>The words that people put before a number sign, by how often they are used.</summary>
public class Hashtags(Session session)
{
    /// <summary>Only those of public videos.</summary>
    public List<HashtagInfo> Find(string? name, int take, int skip) => Read(
        $"""
        uses > 0 and {NameSearch.Has($"name", name)}
        order by {NameSearch.Closeness($"name", name)}, uses desc, id {Page.Rows(take, skip)}
        """);

    public List<HashtagInfo> Of(long video) => Read($"id in (select hashtag from video_hashtags where video = {video}) order by id");

    private List<HashtagInfo> Read(FormattableString which) => session.Rows(
        $"select id, name, uses, views from hashtags where {which}",
        row => new HashtagInfo { Id = row.GetInt64(0), Name = row.GetString(1), UsageCount = row.GetInt64(2), ViewsCount = row.GetInt64(3) });
}
