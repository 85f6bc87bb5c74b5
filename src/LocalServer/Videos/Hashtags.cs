using LocalServer.Storage;
using LocalServer.Web;
using Ravura.Models.VideoServer;

namespace LocalServer.Videos;

/// <summary>The words that people put before a number sign, by how often they are used.</summary>
public class Hashtags(Session session)
{
    public List<HashtagInfo> Find(string? name, int take, int skip) => Read(
        $"where instr(lower(h.name), lower({name ?? ""})) > 0",
        $"order by count(v.id) desc, h.id limit {Page.Limit(take)} offset {Math.Max(0, skip)}");

    public List<HashtagInfo> Of(long video) => Read($"where h.id in (select hashtag from video_hashtags where video = {video})", $"order by h.id");

    private List<HashtagInfo> Read(FormattableString condition, FormattableString order) => session.Rows(
        $"""
        select h.id, h.name, count(v.id), total(v.views) from hashtags h
        left join video_hashtags u on u.hashtag = h.id left join videos v on v.id = u.video and v.is_shown
        {condition} group by h.id {order}
        """,
        row => new HashtagInfo { Id = row.GetInt64(0), Name = row.GetString(1), UsageCount = row.GetInt64(2),
            ViewsCount = (long)row.GetDouble(3) });
}
