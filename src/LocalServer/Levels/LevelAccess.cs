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
/// What the caller may make videos with: scenes, the characters and outfits in them, and sounds that people made. Each is open to its
/// maker, and to others where it is shown to them. What somebody has begun, he can finish.
/// </summary>
public class LevelAccess(
    LevelStore levels, VideoLists videos, CharacterStore characters, PeopleStore people, ProgressBook progress, TemplateAccess templates,
    BegunVideos begun, Session session, Caller caller)
{
    /// <summary>
    /// A level is open to whoever may see a video of it or begin with a template of it, and to all when it belongs to the sample world.
    /// There only a template opens what comes with the premium pass.
    /// </summary>
    public void Require(long id)
    {
        var owner = levels.OwnerOf(id);
        var isForAll = owner == PeopleLists.OFFICIAL && !levels.IsForPremium(id);
        if (owner == caller.Id || isForAll || HasTemplate(id) || owner != PeopleLists.OFFICIAL && IsInVisibleVideo(id)) return;
        throw Refusal.NotFound("This video's scene");
    }

    /// <summary>The whole level is for those who may build on it. They can go on with it, though its video is hidden by then.</summary>
    public async Task OpenAsync(long id)
    {
        Require(id);
        RequireRemixAllowed(id);
        if (levels.OwnerOf(id) != caller.Id) await RememberAsync(id, videos.FindOfLevel(id));
    }

    public Task OpenAsync(SavedTemplate template)
    {
        if (!IsIncluded(template)) throw Refusal.NotAllowed("This template comes with the premium pass.");
        return RememberAsync(template.LevelId, template.OriginalVideoId);
    }

    /// <summary>Who was given the scene can publish what he made of it, whatever its maker allows by now.</summary>
    public void RequireRemixPublishable(long original)
    {
        if (!begun.HasScene(original)) RequireRemixAllowed(original);
    }

    /// <summary>Lets the caller take a character into his videos.</summary>
    public async Task CastAsync(long id)
    {
        RequireCastable(id);
        await begun.RememberAsync(original: null, [id]);
    }

    /// <summary>The same for several; those whom he may not have are left out.</summary>
    public async Task<List<long>> CastAsync(IEnumerable<long> ids)
    {
        var cast = ids.Distinct().Where(CanCast).ToList();
        await begun.RememberAsync(original: null, cast);
        return cast;
    }

    /// <summary>Whoever acts in a video of the caller goes on acting there. The same goes for clothes.</summary>
    public void RequireCast(LevelFullInfo level)
    {
        var cast = level.Event.SelectMany(e => e.CharacterController).ToArray();
        foreach (var id in cast.Select(actor => actor.CharacterId).Distinct().Where(id => !begun.HasCharacter(id))) RequireCastable(id);
        foreach (var outfit in cast.Select(actor => actor.OutfitId ?? 0).Distinct().Where(id => id > 0)) RequireOutfit(outfit);
    }

    /// <summary>What somebody has put together is unknown to others until a video shows it to them.</summary>
    public void RequireOutfit(long id)
    {
        if (session.Value<long?>($"select owner from outfits where id = {id}") != caller.Id && !IsWornInOpenLevel(id))
            throw Refusal.NotFound("This outfit");
    }

    /// <summary>Others hear of a sound once a video uses it. Who has begun one with it can go on, though that is hidden since.</summary>
    public bool IsSoundKnown(long id) => session.Value<bool>(
        $"""
        select exists (select 1 from user_sounds where id = {id} and owner = {caller.Id})
            or exists (select 1 from video_sounds where type = {SoundType.UserSound} and sound = {id} and video in ({begun.Originals}))
            or exists (select 1 from levels l, json_each(l.data, '$.Event') e
                where l.owner = {caller.Id} and e.value ->> '$.MusicController.UserSound.Id' = {id})
        """)
        || videos.CanSeeAnyOf(VideosWithSound(id));

    /// <summary>
    /// Who had chosen a sound before its video was deleted can't be told from others, but nobody finds it any more to begin with it.
    /// </summary>
    public bool IsSoundUsable(long id) => IsSoundKnown(id) || videos.CouldSeeAnyOf(VideosWithSound(id));

    private static FormattableString VideosWithSound(long id) =>
        $"select video from video_sounds where type = {SoundType.UserSound} and sound = {id}";

    private Task RememberAsync(long level, long? video) => begun.RememberAsync(
        video, session.Values<long>($"select distinct character from level_cast where level = {level}").FindAll(CanCast));

    private void RequireRemixAllowed(long id)
    {
        if (levels.OwnerOf(id) is not { } owner || owner == caller.Id || owner == PeopleLists.OFFICIAL || HasTemplate(id)) return;

        // A message with the same scene may be for somebody else.
        var seen = session.Records<SavedVideo>($"select data from videos where level = {id}").FindAll(video => videos.CanSee(video.Id));
        if (seen.Count > 0 && !seen.Exists(video => video.AllowRemix)) throw Refusal.NotAllowed("This video can't be remixed.");
    }

    private void RequireCastable(long id)
    {
        if (IsPrivate(id)) throw Refusal.NotAllowed("This character is private.");
        if (!CanCast(id)) throw Refusal.NotFound("This character");
    }

    private bool CanCast(long id) => characters.Find(id) is not null && !IsPrivate(id) && IsCharacterKnown(id);

    /// <summary>Who keeps a character private acts in nobody else's videos, unless he was in them before.</summary>
    private bool IsPrivate(long id)
    {
        if (characters.Find(id) is not { OwnerId: not PeopleLists.OFFICIAL } character || character.OwnerId == caller.Id) return false;

        return people.Get(character.OwnerId) is { CharacterAccess: CharacterAccess.Private, IsStarCreator: false };
    }

    /// <summary>
    /// Others know the character that a friend or a star shows beside the name, unless there is a block, and those that act in videos
    /// which they may see.
    /// </summary>
    private bool IsCharacterKnown(long id) =>
        session.Value<bool>(
            $"""
            select exists (select 1 from characters c join people p on p.id = c.owner
                where c.id = {id} and (c.owner in ({caller.Id}, {PeopleLists.OFFICIAL})
                    or {CharacterStore.IsOnShow} and {Relations.HasNoBlockWith(caller.Id, $"c.owner")}
                        and (p.data ->> '$.IsStarCreator' or {Relations.IsFriendOf(caller.Id, $"c.owner")})))
            """)
        || IsInOpenLevel($"a.character = {id}");

    private bool IsWornInOpenLevel(long outfit) => IsInOpenLevel($"a.outfit > 0 and a.outfit = {outfit}");

    private bool IsInOpenLevel(FormattableString actor) =>
        session.Value<bool>(
            $"""
            select exists (select 1 from level_cast a join levels l on l.id = a.level
                where {actor} and (l.owner in ({caller.Id}, {PeopleLists.OFFICIAL})
                    or exists (select 1 from templates t where t.level = l.id and {templates.IsOpen})))
                or exists (select 1 from video_cast a where {actor} and a.video in ({begun.Originals}))
            """)
        || videos.CouldSeeAnyOf($"select a.video from video_cast a where {actor}");

    private bool IsIncluded(SavedTemplate template) => !template.IsForPremium || progress.Of(caller.Id).IsPremium;

    private bool HasTemplate(long id) =>
        session.Records<SavedTemplate>($"select data from templates t where level = {id} and {templates.IsOpen}").Exists(IsIncluded);

    private bool IsInVisibleVideo(long id) => session.Values<long>($"select id from videos where level = {id}").Exists(videos.CanSee);
}
