using LocalServer.Economy;
using LocalServer.Storage;
using LocalServer.Videos;
using LocalServer.Web;

namespace LocalServer.Levels;

/// <summary>Who may open a level: its maker, everybody who may see a video of it, and all when it belongs to a template or a task.</summary>
public class LevelAccess(LevelStore levels, VideoLists videos, ProgressBook progress, Session session, Caller caller)
{
    private const long OFFICIAL = 1;

    public void Require(long id)
    {
        var owner = levels.OwnerOf(id);
        if (owner == caller.Id || owner == OFFICIAL || IsShown(id)) return;
        throw Refusal.NotFound("This video's scene");
    }

    public void Require(SavedTemplate template)
    {
        if (template.IsForPremium && !progress.Of(caller.Id).IsPremium)
            throw Refusal.NotAllowed("This template comes with the premium pass.");
    }

    private bool IsShown(long id) =>
        session.Value<bool>($"select exists (select 1 from templates where data ->> '$.LevelId' = {id})")
        || session.Values<long>($"select id from videos where level = {id}").Exists(videos.CanSee);
}
