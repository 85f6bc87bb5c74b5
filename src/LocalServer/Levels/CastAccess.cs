using LocalServer.People;
using LocalServer.Storage;
using LocalServer.Videos;
using LocalServer.Web;

namespace LocalServer.Levels;

/// <summary>Characters and outfits that somebody has beside the one on show are known to whoever may open a level with them.</summary>
public class CastAccess(VideoLists videos, TemplateAccess templates, Session session, Caller caller)
{
    public bool IsCharacterKnown(long id) => IsKnown($"a.character = {id}");

    public bool IsOutfitKnown(long id) => IsKnown($"a.outfit > 0 and a.outfit = {id}");

    private bool IsKnown(FormattableString actor) =>
        session.Value<bool>(
            $"""
            select exists (select 1 from level_cast a join levels l on l.id = a.level
                where {actor} and (l.owner in ({caller.Id}, {PeopleLists.OFFICIAL})
                    or exists (select 1 from templates t where t.level = l.id and {templates.IsOpen})))
                or exists (select 1 from video_cast a where {actor} and a.video in ({templates.BegunVideos}))
            """)
        || videos.CouldSeeAnyOf($"select a.video from video_cast a where {actor}");
}
