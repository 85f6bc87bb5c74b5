using LocalServer.Characters;
using LocalServer.Economy;
using LocalServer.People;
using LocalServer.Storage;
using LocalServer.Videos;
using LocalServer.Web;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;

namespace LocalServer.Levels;

/// <summary>
/// Who may open a level: its maker, whoever may see a video of it or begin with a template of it, and all when it belongs to a task.
/// </summary>
public class LevelAccess(
    LevelStore levels, VideoLists videos, CharacterStore characters, CharacterReader reader, OutfitStore outfits,
    PeopleStore people, ProgressBook progress, TemplateAccess templates, Session session, Caller caller)
{
    public void Require(long id)
    {
        var owner = levels.OwnerOf(id);
        if (owner == caller.Id || owner == PeopleLists.OFFICIAL && !IsForPremium(id) || IsShown(id)) return;
        throw Refusal.NotFound("This video's scene");
    }

    /// <summary>The whole level is for those who may build on it. They can go on with it, though its video is hidden by then.</summary>
    public async Task OpenAsync(long id)
    {
        Require(id);
        RequireRemixAllowed(id);
        if (levels.OwnerOf(id) != caller.Id) await templates.RememberAsync(videos.FindOfLevel(id));
    }

    public void RequireRemixAllowed(long id)
    {
        if (levels.OwnerOf(id) is not { } owner || owner == caller.Id || owner == PeopleLists.OFFICIAL || HasTemplate(id)) return;

        // A message with the same scene may be for somebody else.
        var seen = session.Records<SavedVideo>($"select data from videos where level = {id}").FindAll(video => videos.CanSee(video.Id));
        if (seen.Count > 0 && !seen.Exists(video => video.AllowRemix)) throw Refusal.NotAllowed("This video can't be remixed.");
    }

    /// <summary>
    /// Who keeps a character private acts in nobody else's level, unless he was in it before. The same goes for clothes that nobody
    /// else has seen.
    /// </summary>
    public void RequireCast(LevelFullInfo level)
    {
        var (cast, before) = (CastOf(level), levels.Find(level.Id) is { } former ? CastOf(former) : []);
        var newActors = cast.Select(actor => actor.CharacterId).Except(before.Select(actor => actor.CharacterId)).ToArray();
        if (newActors.Any(IsPrivate)) throw Refusal.NotAllowed("One of these characters is private.");
        if (!newActors.All(reader.IsKnown)) throw Refusal.NotFound("One of these characters");

        foreach (var outfit in cast.Select(actor => actor.OutfitId).Except(before.Select(actor => actor.OutfitId)))
            if (outfit > 0) outfits.RequireKnown(outfit.Value);
    }

    public void Require(SavedTemplate template)
    {
        if (!IsIncluded(template)) throw Refusal.NotAllowed("This template comes with the premium pass.");
    }

    private bool IsIncluded(SavedTemplate template) => !template.IsForPremium || progress.Of(caller.Id).IsPremium;

    private static CharacterControllerFullInfo[] CastOf(LevelFullInfo level) => [.. level.Event.SelectMany(e => e.CharacterController)];

    private bool IsPrivate(long id)
    {
        if (characters.Find(id) is not { OwnerId: not PeopleLists.OFFICIAL } character || character.OwnerId == caller.Id) return false;

        return people.Get(character.OwnerId) is { CharacterAccess: CharacterAccess.Private, IsStarCreator: false };
    }

    private bool HasTemplate(long id) =>
        session.Records<SavedTemplate>($"select data from templates t where level = {id} and {templates.IsOpen}").Exists(IsIncluded);

    private bool IsForPremium(long id) =>
        session.Value<bool>($"select exists (select 1 from templates where level = {id} and data ->> '$.IsForPremium')");

    private bool IsShown(long id) =>
        HasTemplate(id) || session.Values<long>($"select id from videos where level = {id}").Exists(videos.CanSee);
}
