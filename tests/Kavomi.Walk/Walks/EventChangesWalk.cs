/*
 * Calls the level manager directly, without the editor's panels, to overlap changes of place,
 * cast, move, outfit, effect and filter while answers are slow. Run fetches its models first, then
 * slows the line, applies whole Choices and records takes between them. Event and scene are each
 * turned into the same kind of text, so one string comparison covers all parts. The texts kept for
 * the takes are compared at the end with what the scene shows while the saved level is rendered.
 */
using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;
using ILevelService = Common.RavuraAdapter.ILevelService;

namespace Kavomi.Walk;

/// <summary>
/// Changes all parts of an event at once over a slow line, each more than once, and deletes takes meanwhile. Event, scene and film must
/// agree in the end.
/// </summary>
internal sealed class EventChangesWalk : Walk
{
    /// <summary>
    /// Serves both as the longest delay of an answer and as the time to watch for late ones after a
    /// deletion.
    /// </summary>
    private static readonly TimeSpan SLOW = TimeSpan.FromSeconds(2);

    private readonly PoorLine _line = new();
    /// <summary>
    /// Text of each recorded take by its LevelSequence. If a number comes back after a deletion,
    /// the later take replaces the earlier text.
    /// </summary>
    private readonly Dictionary<int, string> _scenesOfTakes = [];
    private User _user = null!;
    private LevelStudio _studio = null!;

    private ILevelManager Levels => _studio.Levels;

    protected override void Run() => VisitAs("sunny", user =>
    {
        (_user, _studio) = (user, new LevelStudio(user));
        _studio.SetStage();
        var friends = _studio.GetFriends(2);
        var first = new Choice(Place(5), Move(203), Effect(1), Filter(1), Outfit(401), friends[0]);
        var second = new Choice(Place(2), Move(201), Effect(6), Filter(3), Outfit(402), friends[1]);
        // Set only after the models above are fetched, so the slowness falls on the changes and
        // not on the preparation.
        _line.LongestDelay = SLOW;

        Choose(first);
        Choose(second);
        // Place, move, effect, filter and outfit replace each other, but friends add up: one
        // character from the stage and two friends make 3.
        ExpectSceneWith(second, characters: 3);
        Record();

        // Without a friend, since both are in the scene already and the count has to stay at 3.
        Choose(first with { Friend = null });
        ExpectSceneWith(first, characters: 3);
        Record();
        DeleteTakeDuringChanges(second with { Friend = null });
        Record();

        _line.LongestDelay = TimeSpan.Zero;
        RenderAndCompare();
    });

    /// <summary>As fast as taps can follow each other. Nothing waits for anything.</summary>
    private void Choose(Choice choice)
    {
        Levels.ChangeSetLocation(choice.Place);
        _user.Step();
        // No friend means that nobody is spawned and the cast stays as it is.
        if (choice.Friend is { } friend) Levels.SpawnCharacter(friend, null);
        _user.Step();
        Levels.ChangeBodyAnimation(choice.Move, null);
        // The task is dropped on purpose: awaiting it would keep the following changes from
        // overlapping with this one.
        _ = Levels.ChangeOutfit(choice.Outfit);
        _user.Step();
        Levels.Change(choice.Effect);
        // A filter is applied through one of its variants. The first is taken here, and
        // ExpectSceneWith compares with the same one.
        Levels.ChangeCameraFilter(choice.Filter, choice.Filter.CameraFilterVariants.First().Id);
        _user.Step();
    }

    private void ExpectSceneWith(Choice choice, int characters)
    {
        // Before this the event may still hold parts of an earlier choice, so it is read only once
        // loading has ended.
        WaitUntilIdle();
        var ev = Levels.GetRequiredTargetEvent();
        Expect(ev.GetSetLocationId() == choice.Place.Id, $"the place that was chosen last, not {ev.GetSetLocation().Name}");
        Expect(ev.GetVfx()?.Id == choice.Effect.Id, $"the effect that was chosen last, not {ev.GetVfx()?.Name}");
        Expect(ev.GetCameraFilterVariant()?.Id == choice.Filter.CameraFilterVariants.First().Id, "the filter that was chosen last");
        Expect(ev.GetFirstCharacterController()!.GetBodyAnimationId() == choice.Move.Id, "the move that was chosen last");
        Expect(ev.GetFirstCharacterController()!.OutfitId == choice.Outfit.Id, "the outfit that was chosen last");
        Expect(ev.GetUniqueCharactersCount() == characters, $"{characters} characters, not {ev.GetUniqueCharactersCount()}");
        ExpectAgreement();
    }

    private void DeleteTakeDuringChanges(Choice choice)
    {
        Choose(choice);
        // Started while the changes above may still be loading, and not awaited here, so that the
        // two overlap.
        var deletion = Levels.DeleteLastEvent();
        _user.WaitUntil(() => deletion.IsCompleted && !Levels.IsDeletingEvent, "the deletion");
        WaitUntilIdle();
        // Loading may be reported as over while an answer is still on its way. Watching for the
        // longest delay, 2 seconds, gives it time to do its harm before the check.
        _user.Watch(SLOW.TotalSeconds);
        Expect(Levels.GetRequiredTargetEvent().GetSetLocationId() != choice.Place.Id, "that no change goes over to the next event");
        ExpectAgreement();
    }

    private void Record()
    {
        _studio.Record(1);
        // Described from the recorded event at once, before later choices change anything.
        _scenesOfTakes[Levels.GetLastEvent()!.LevelSequence] = Describe(Levels.GetLastEvent()!);
    }

    private void RenderAndCompare()
    {
        // Renders the level as the service returns it after saving, not the one in memory, so what
        // was lost in saving would show as well.
        var saved = _user.Await(_user.Get<ILevelService>().GetLevelAsync(_studio.Save().Id)).Level!;
        Levels.ClearTempFiles();
        var filmed = new Dictionary<int, string>();
        // Must be attached before Render, as it notes the scene at each switch under the number of
        // the event then playing. A take that never played gets no entry, and the lookup below
        // throws.
        Levels.PlayingEventSwitched += () => filmed[Levels.GetRequiredTargetEvent().LevelSequence] = DescribeScene();
        _studio.Render(saved);
        foreach (var (number, scene) in _scenesOfTakes)
            Expect(filmed[number] == scene, $"take {number} in the film as it was recorded: {scene}, not {filmed[number]}");
    }

    private void WaitUntilIdle() => _user.WaitUntil(() => !Levels.IsLoadingAssets(), "the end of all changes");

    private void ExpectAgreement()
    {
        var (record, scene) = (Describe(Levels.GetRequiredTargetEvent()), DescribeScene());
        Expect(record == scene, $"a scene as the event has it: {record}, not {scene}");
    }

    private string DescribeScene()
    {
        var assets = _user.Get<IAssetManager>();
        // Built from active assets only, in the same order of parts as the text of an event.
        return Describe(
            Ids<ISetLocationAsset>(), assets.GetActiveAssets<ICharacterAsset>().Select(character => (character.Id, character.OutfitId)),
            Ids<IBodyAnimationAsset>(), Ids<IVfxAsset>(), Ids<ICameraFilterVariantAsset>());

        IEnumerable<long> Ids<T>() where T : IAsset => assets.GetActiveAssets<T>().Select(asset => asset.Id);
    }

    /// <summary>
    /// A missing effect or filter becomes an empty list, which equals a scene where none is active.
    /// </summary>
    private static string Describe(Event ev) => Describe(
        [ev.GetSetLocationId()], ev.CharacterController.Select(actor => (actor.CharacterId, actor.OutfitId)),
        ev.GetUniqueBodyAnimationIds(), ev.GetVfx() is { } vfx ? [vfx.Id] : [], ev.GetCameraFilterVariant() is { } variant ? [variant.Id] : []);

    private static string Describe(
        IEnumerable<long> places, IEnumerable<(long Id, long? OutfitId)> cast, IEnumerable<long> moves, IEnumerable<long> effects,
        IEnumerable<long> filters) =>
        $"place {List(places)}, cast {List(cast)}, moves {List(moves)}, effects {List(effects)}, filters {List(filters)}";

    /// <summary>
    /// Sorted, so the order of loading doesn't matter: 203 and 201 give "201 203". Duplicates stay,
    /// so a move active twice gives "203 203" and differs from the event's unique ids.
    /// </summary>
    private static string List<T>(IEnumerable<T> items) => string.Join(' ', items.Order());

    private SetLocationFullInfo Place(long id) => _user.Await(_studio.Backend.GetSetLocationAsync(id)).Model;

    private BodyAnimationInfo Move(long id) => _user.Await(_studio.Backend.GetBodyAnimationAsync(id)).Model;

    private OutfitFullInfo Outfit(long id) => _user.Await(_studio.Backend.GetOutfitAsync(id)).Model;

    /// <summary>
    /// Picked from a list by id, like the filter below; First throws if the list doesn't have it.
    /// </summary>
    private VfxInfo Effect(long id) => _user.Await(_studio.Backend.GetVfxListAsync(null, 20, 0, 1)).Models.First(vfx => vfx.Id == id);

    private CameraFilterInfo Filter(long id) =>
        _user.Await(_studio.Backend.GetCameraFilterListAsync(null, 10, 0)).Models.First(filter => filter.Id == id);

    /// <summary>
    /// A record, so that Run can repeat a choice without its friend through "with" and leave the
    /// first one untouched.
    /// </summary>
    private sealed record Choice(
        SetLocationFullInfo Place, BodyAnimationInfo Move, VfxInfo Effect, CameraFilterInfo Filter, OutfitFullInfo Outfit,
        CharacterFullInfo? Friend);
}
