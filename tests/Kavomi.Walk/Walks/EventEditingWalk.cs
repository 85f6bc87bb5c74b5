/*
 * Edits one event of a level step by step, from its cast and places to outfits, effects,
 * backgrounds and shuffles, and checks after the edits that scene and event agree. Run sets up the
 * user, the stage and the list of failed asset types, then calls the steps in a fixed order, since
 * later ones count on the cast and place that earlier ones leave. A step hands an edit to Change
 * or Await, which wait for it through Settle, or starts it without waiting, so that the next edit
 * overtakes it. Failures gather in one list until ExpectFailures compares and empties it.
 */
using System.Numerics;
using Extensions;
using Models;
using Modules.AssetsStoraging.Core;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LevelManaging.Editing.Players.EventPlaying;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Shuffle;

namespace Kavomi.Walk;

/// <summary>Swaps each part of an event, lets changes overtake each other and fail, and sees that scene and event agree.</summary>
internal sealed class EventEditingWalk : Walk
{
    /// <summary>
    /// Ids of set locations. They are constants so that list patterns such as [{ Id: PIER }] can
    /// use them. MISSING goes into assets that are meant to fail while loading.
    /// </summary>
    private const long ROOFTOP = 1, CLUB = 2, STUDIO = 3, PIER = 5, MISSING = 999_999;
    private const long LEFT_RAIL = 12, BENCH = 15, STEPS = 52, SIT = 176, TRAIN_DANCE = 412, FLOAT = 306;
    private const long CONFETTI = 1, THINKING_CLOUD = 3, STAR_RING = 6;
    private const long PEACE_SIGN = 602, STORY = 3;

    /// <summary>
    /// Filled by AssetUpdatingFailed in the order of arrival. A failure that no step has asked
    /// about stays here and spoils the next call of ExpectFailures.
    /// </summary>
    private readonly List<DbModelType> _failures = [];
    /// <summary>
    /// Set together with _user as the first thing in Run, because the properties below read through
    /// both of them.
    /// </summary>
    private LevelStage _stage = null!;
    private User _user = null!;

    private IEventEditor Editor => _stage.Editor;

    private EventSurroundings Surroundings => _user.Get<EventSurroundings>();

    private CharactersChanger Cast => _user.Get<CharactersChanger>();

    /// <summary>
    /// Follows the editor: once SetTargetEvent has switched to another event, this is that event,
    /// so a step that compares before and after must keep what it needs in a local.
    /// </summary>
    private Event Target => Editor.TargetEvent!;

    protected override void Run() => VisitAs("sunny", user =>
    {
        (_user, _stage) = (user, new LevelStage(user, "event-editing"));
        // Announced before the first step, because the steps cause these errors on purpose: they
        // ask for assets with the MISSING id and load a camera noise index of -1.
        user.ExpectErrors($"{MISSING}", "no bundle", "index ('-1')");
        Editor.AssetUpdatingFailed += _failures.Add;
        LevelStage.StepBy(0.1);

        SwitchEventsQuickly();
        // The step above works in level 8. The ones below go on with the first event of level 1,
        // which they change one after the other without opening it again, until the last step
        // opens level 6.
        _stage.Play(_stage.Open(1).Event.First(), PlayMode.PreRecording);
        AddAndRemoveCharacters();
        MoveBetweenSpawnPositions();
        ChangeSetLocations();
        LeaveSeat();
        PoseFaceToFace();
        LetDayPass();
        CrossChanges();
        ChangeOutfits();
        ChangeEffectsAndFilters();
        ShowBackgrounds();
        Shuffle();
        FailToLoadAnEvent();
    });

    private void SwitchEventsQuickly()
    {
        var (events, loaded) = (_stage.Open(8).GetOrderedEvents(), new List<Event>());
        foreach (var ev in events)
        {
            Editor.SetTargetEvent(ev, () => loaded.Add(ev));
            // Goes on only when the set location of this event is loading, so that the second
            // switch really interrupts the first instead of coming before it has begun.
            _user.WaitUntil(() => _stage.Assets.IsLoadingAssetsOfType(DbModelType.SetLocation), "a set location on its way");
        }

        Settle("two-events", () => loaded.Count > 0);
        // The list keeps the order of the callbacks: had the overtaken event called back too, it
        // would hold two entries and differ from the single events[1].
        Expect(loaded.SequenceEqual([events[1]]), "that only the later of two events calls back");

        // Fetched before the switch, because Place waits for the server, and the event could
        // finish loading in that time. Then nothing would be left to overlap with.
        var studio = Place(STUDIO);
        Editor.SetTargetEvent(events[0]);
        Change("place-of-a-loading-event", done => GoTo(studio, done));
        Expect(Target.GetSetLocationId() == STUDIO, "the place that was chosen while its event was loading");
    }

    private void AddAndRemoveCharacters()
    {
        var cast = _user.Await(_stage.Server.GetCharacters([1002, 1005, 1006, 1007])).Models!;
        var spawned = 0;
        // Starts three spawns without waiting for any. One character is in the event already, so
        // two spawns fill it to three, and the remaining one ends without a character and adds one
        // failure.
        foreach (var character in cast[..3]) Spawn(character, () => spawned++);
        Editor.TargetCharacterSequenceNumber = -1;
        Settle("three", () => spawned == 2 && _failures.Count == 1);
        ExpectFailures(DbModelType.Character);
        // With three characters, index 1 is the middle one. The viewport's centre is at X = 0.5,
        // so anything between 0.4 and 0.6 passes.
        Expect(Math.Abs(_stage.SetLocation!.Camera.WorldToViewport(Positions()[1]).X - 0.5) < 0.1, "the camera on the middle of the group");
        Expect(Target.GetUniqueCharactersCount() == 3 && Target.CharactersCount() == 3, "no fourth character from quick spawns");

        Change("train-dance", done => Editor.ChangeBodyAnimation(Move(TRAIN_DANCE), done));
        // Only 412 was asked for, but it is one part of a dance for three: the editor hands out
        // 411, 412 and 413 by sequence number.
        Expect(MovesOfCast().SequenceEqual([411L, 412, 413]), "each character in its own part of the group animation");
        Await("swapped-in-dance", Cast.SwapCharacters());
        // The moves are read by sequence number, so the same list after the swap means that the
        // parts belong to the places and not to the characters.
        Expect(MovesOfCast().SequenceEqual([411L, 412, 413]), "the parts in their places after a swap");

        Await("replaced", Cast.ReplaceCharacter(Target.GetCharacters()[0], cast[3], unloadReplaced: true));
        Expect(Target.GetCharacterController(0)!.CharacterId == cast[3].Id, "the new character in the place of the old");

        Editor.TargetCharacterSequenceNumber = 2;
        // Keeps the controller and not its number, since the removal of the character at 1 can
        // move the one at 2 down.
        var focused = Editor.TargetCharacterController!;
        Change("two", done => Remove(Target.GetCharacterController(1)!.Character, done));
        Expect(Editor.TargetCharacterController == focused, "that the camera stays with its character");
        Expect(!Target.HasSetupMultiCharacterAnimation(), "no dance for three with two left");

        Editor.TargetCharacterSequenceNumber = EventExtensions.GROUP;
        Change("three-again", done => Spawn(cast[2], done));
        // Read while the camera frames all three, so that the radius after the removal has
        // something to be smaller than.
        var distance = _user.Get<ICameraSystem>().GetValueOf(CameraAnimationProperty.OrbitRadius);
        Change("nearer-to-two", done => Remove(cast[2], done));
        Expect(_user.Get<ICameraSystem>().GetValueOf(CameraAnimationProperty.OrbitRadius) < distance, "the camera nearer to two than to three");
    }

    private void MoveBetweenSpawnPositions()
    {
        Change("rail", done => Editor.ChangeCharacterSpawnPosition(Position(LEFT_RAIL), true, _ => done()));
        Expect(!Target.AreCharactersOnTheSameSpawnPosition(), "the characters spread along the rail");

        var friend = _user.Await(_stage.Server.GetCharacters([1006])).Models![0];
        // Not waited for: the friend is spawned while the others are still on their way to the
        // bench and must end up in the same sitting move.
        Editor.ChangeCharacterSpawnPosition(Position(BENCH), true);
        Change("bench", done => Spawn(friend, done));
        Expect(MovesOfCast().All(move => move == SIT), "everybody sitting, also who came while the others sat down");
        Change("bench-for-two", done => Remove(friend, done));

        var missing = new BodyAnimationInfo { Id = MISSING, Files = [] };
        // The callback must not run for a move that fails to load, so it fails the walk if it
        // does. The step waits for the reported failure instead.
        Editor.ChangeBodyAnimation(missing, () => Expect(false, "no end of a move that is missing"));
        Settle("still-sitting", () => _failures.Count > 0);
        ExpectFailures(DbModelType.BodyAnimation);
        Change("stands-up", done => Editor.ChangeBodyAnimation(Move(201), done));
    }

    private void ChangeSetLocations()
    {
        // All three are fetched first, so that no wait for the server comes between a change and
        // the one that overtakes it.
        var (club, pier, rooftop) = (Place(CLUB), Place(PIER), Place(ROOFTOP));
        GoTo(club, () => Expect(false, "no completion of an overtaken change"));
        Change("stays", done => GoTo(rooftop, done));

        GoTo(club, () => Expect(false, "no completion of an overtaken change"));
        Change("pier", done => GoTo(pier, done));
        // Called without types it demands an empty list: being overtaken does not count as a
        // failure.
        ExpectFailures();
        Expect(_stage.Assets.GetAllLoadedAssets(DbModelType.SetLocation) is [{ Id: PIER }], "the pier, and nothing else in memory");

        GoTo(LevelStage.WithoutFile(club, MISSING));
        // A change that fails gives no completion to wait for, so the entry in the failure list
        // marks its end.
        Settle("still-pier", () => _failures.Count > 0);
        ExpectFailures(DbModelType.SetLocation);
        Expect(Target.GetSetLocationId() == PIER, "that a failed change leaves the event alone");
    }

    private void LeaveSeat()
    {
        Change("steps", done => Editor.ChangeCharacterSpawnPosition(Position(STEPS), true, _ => done()));
        Expect(MovesOfCast().All(move => move == SIT), "everybody sitting");
        Change("left-the-steps", done => GoTo(Place(CLUB), done));
        Expect(!MovesOfCast().Contains(SIT), "nobody sitting where there is no seat");
    }

    private void PoseFaceToFace()
    {
        // As the number of the character to edit, -1 stands for the whole group. ChangeOutfits
        // uses it in the same way.
        Editor.EditingCharacterSequenceNumber = -1;
        Change("pose", done => Editor.ChangeBodyAnimation(Move(PEACE_SIGN), done));
        var formations = _user.Get<IMetadataProvider>().CharacterSpawnPositionFormations;
        Editor.ApplyCharacterSpawnFormation(formations.First(each => each.Id == STORY));
        // Nothing reports the end of a formation, so the condition is met at once and Settle waits
        // only until no assets are loading.
        Settle("face-to-face", () => true);
        var directions = Target.CharacterController.Select(each => _stage.Character(each).SceneObject.Transform.Forward).ToArray();
        // The dot product of two unit vectors is -1 when they point in opposite directions and 0
        // at a right angle. Below -0.9 the two may be up to about 26 degrees away from facing each
        // other squarely.
        Expect(Vector3.Dot(directions[0], directions[1]) < -0.9f, "the formation that was chosen for the pose");
    }

    private void LetDayPass()
    {
        Change("evening", done => GoTo(Place(ROOFTOP), done));
        // The same controller is asked before and after the switch to the cloned event, so a speed
        // that lingers from the event before would show as 0.3 instead of 0.
        var day = _stage.SetLocation!.DayNightController!;
        day.SetSpeed(0.3f);
        Settle("day-passes", () => true);
        Expect(day.Speed == 0.3f, "that a timelapse stays in its event");
        Change("next-event", done => Editor.SetTargetEvent(Target.Clone(), done));
        Expect(day.Speed == 0, "no timelapse in an event that has none");
    }

    /// <summary>Each change is asked for while the one before it still loads.</summary>
    private void CrossChanges()
    {
        // Must differ from the present formation, or the check below would pass without any
        // change, and must be made for two, the number of characters left by the steps before.
        var formation = _user.Get<IMetadataProvider>().CharacterSpawnPositionFormations
            .Last(each => each.CharacterCount == 2 && each.Id != Target.CharacterSpawnPositionFormationId);
        var order = Target.GetOrderedCharacterControllers();
        // Place, formation and swap start without a wait in between. Only the task of the swap is
        // awaited, and Settle then waits for whatever is still loading.
        GoTo(Place(PIER));
        Editor.ApplyCharacterSpawnFormation(formation);
        Await("swapped-in-formation", Cast.SwapCharacters());
        Expect(Target.GetSetLocationId() == PIER, "the new place");
        Expect(Target.CharacterSpawnPositionFormationId == formation.Id, "the formation that was chosen while the place was loading");
        Expect(Target.GetOrderedCharacterControllers().SequenceEqual(order.Reverse()), "each in the other one's place");

        var (leaving, newcomer) = (order[1].Character, _user.Await(_stage.Server.GetCharacters([1006])).Models![0]);
        // Starts to load the newcomer for a character who is removed in the next line. The
        // replacement must then end with null instead of bringing back the place that was given
        // up.
        var replacement = Cast.ReplaceCharacter(leaving, newcomer, unloadReplaced: true);
        Change("left-for-good", done => Remove(leaving, done));
        Expect(replacement.Result is null && Target.CharactersCount() == 1, "nobody in the place of one who has left");

        // One character is left, and the same newcomer is asked for twice at once: as an addition
        // and as a replacement. Two different characters at the end mean that the addition won and
        // the replacement gave way with one failure.
        Spawn(newcomer, () => { });
        Await("there-once", Cast.ReplaceCharacter(Target.GetCharacters()[0], newcomer, unloadReplaced: true));
        ExpectFailures(DbModelType.Character);
        Expect(Target.GetUniqueCharactersCount() == 2, "nobody in two places");
    }

    private void ChangeOutfits()
    {
        var outfits = new[] { 401L, 402 }.Select(id => _user.Await(_stage.Server.GetOutfitAsync(id)).Model).ToArray();
        Editor.EditingCharacterSequenceNumber = 0;
        // The second call takes the clothes off while the first outfit loads. Both tasks must end
        // without an error, also the overtaken one.
        Task[] changes = [Dress(outfits[0]), Dress(null)];
        Settle("own-clothes", () => changes.All(change => change.IsCompletedSuccessfully));
        Expect(Target.GetOutfitIds().Length == 0, "that the slower, earlier outfit does not win");

        Editor.EditingCharacterSequenceNumber = -1;
        var forAll = Dress(outfits[1]);
        Settle("dressed", () => forAll.IsCompletedSuccessfully);
        Expect(Target.GetOutfitIds() is [402, 402], "the whole group dressed");
    }

    private void ChangeEffectsAndFilters()
    {
        var effects = _user.Await(_stage.Server.GetVfxListAsync(null, 20, 0, 1)).Models.ToDictionary(effect => effect.Id);
        Surroundings.Change(effects[CONFETTI], null);
        Change("cloud", done => Surroundings.Change(effects[THINKING_CLOUD], _ => done()));
        Change("float", done => Editor.ChangeBodyAnimation(Move(FLOAT), done));
        Change("star-ring", done => Surroundings.Change(effects[STAR_RING], _ => done()));

        // The effect is removed before it has loaded. A late arrival would stay in memory, which
        // the empty list below rules out.
        Surroundings.Change(effects[CONFETTI], null);
        Surroundings.RemoveVfx();
        Settle("no-effect", () => true);
        Expect(_stage.Assets.GetAllLoadedAssets(DbModelType.Vfx) is [], "no effect in memory that was taken off while it loaded");

        // Leaves the editor while an effect loads and comes back to the same event, so that Settle
        // compares the scene after an interrupted load.
        Surroundings.Change(effects[CONFETTI], null);
        Editor.Cleanup();
        Change("after-leaving", done => Editor.SetTargetEvent(Target, done));

        var filters = _user.Await(_stage.Server.GetCameraFilterListAsync(null, 10, 0)).Models.ToDictionary(filter => filter.Id);
        Surroundings.ChangeCameraFilter(filters[1], 10, null);
        Change("noir", done => Surroundings.ChangeCameraFilter(filters[3], 30, _ => done()));
        // The second argument of ChangeCameraFilter is the id of the variant. Only 30 may be
        // active, so variant 10 must not turn up late.
        Expect(_stage.Assets.GetActiveAssets<ICameraFilterVariantAsset>() is [{ Id: 30 }], "the filter that was chosen last");
        Change("no-filter", done => Surroundings.RemoveCameraFilter(done));
        Expect(!Target.HasCameraFilter() && _stage.Assets.GetActiveAssets<ICameraFilterVariantAsset>() is [], "no filter");
    }

    private void ShowBackgrounds()
    {
        Change("studio", done => GoTo(Place(STUDIO), done));
        var backgrounds = _user.Await(_stage.Server.GetSetLocationBackgroundListAsync(20, 0)).Models;
        var (changer, overtaken) = (_user.Get<SetLocationBackgroundChanger>(), backgrounds[0]);
        var isShown = changer.Show(overtaken);
        Await("background", changer.Show(backgrounds[2]));
        // Being overtaken is a normal end here: the task completes without an exception and tells
        // by its result of false that nothing was shown.
        Expect(isShown is { IsCompletedSuccessfully: true, Result: false }, "that an overtaken background is not shown");

        changer.Show(new SetLocationBackground { Id = MISSING, Files = [] });
        Settle("no-background", () => _failures.Count > 0);
        ExpectFailures(DbModelType.SetLocationBackground);
        changer.Reset();
    }

    private void Shuffle()
    {
        const ShuffleAssets BOTH = ShuffleAssets.SetLocation | ShuffleAssets.BodyAnimation;
        var result = new EventShuffleResult
        {
            SetLocationId = CLUB,
            Characters = [.. Target.GetUniqueCharacterIds().Select(id => new CharacterShuffleResult
            {
                CharacterId = id, CharacterSpawnPositionId = 21, BodyAnimationId = 203,
            })],
        };
        var shuffler = _user.Get<EventShuffler>();
        var (club, rooftop, move) = (Place(CLUB), Place(ROOFTOP), Move(203));
        var overtaken = shuffler.Apply(BOTH, result, [club], [move]);
        Change("overtaken-shuffle", done => GoTo(rooftop, done));
        ExpectFailures();
        // The empty result names no kind as shuffled, although the task itself succeeds. The same
        // shuffle is applied again below without anything to overtake it.
        Expect(overtaken is { IsCompletedSuccessfully: true, Result: [] }, "that an overtaken shuffle ends without kinds");

        Await("shuffled", shuffler.Apply(BOTH, result, [club], [move]));
        Expect(Target.GetSetLocationId() == CLUB && MovesOfCast().All(id => id == move.Id), "the shuffled set location and animations");
    }

    private void FailToLoadAnEvent()
    {
        var (ev, ends) = (_stage.Open(6).Event.First(), 0);
        // EventLoadingComplete comes also at the end of a load that fails, unlike the callback of
        // SetTargetEvent. That makes it the signal to wait for here.
        Editor.EventLoadingComplete += () => ends++;
        ev.GetCameraController()!.CameraNoiseSettingsIndex = -1;
        Fail("a camera shake that does not exist");

        ev.SetSetLocation(LevelStage.WithoutFile(ev.GetSetLocation(), MISSING));
        Fail("no set location");

        void Fail(string reason)
        {
            // Taken before the switch, so that an end that comes at once is not missed.
            var ended = ends;
            Editor.SetTargetEvent(ev, () => Expect(false, $"no completion with {reason}"));
            _user.WaitUntil(() => ends > ended, $"the end of a load with {reason}");
            ExpectFailures(DbModelType.SetLocation);
        }
    }

    /// <summary>
    /// Returns at once; onThere runs when the change is complete. Animations may change along with
    /// the place, which LeaveSeat needs to get everybody out of their seats.
    /// </summary>
    private void GoTo(SetLocationFullInfo place, Action? onThere = null) =>
        Surroundings.ChangeSetLocation(place, null, allowChangingAnimations: true, (_, _) => onThere?.Invoke());

    /// <summary>
    /// Gives control back to the caller at the first unfinished await, which lets a step start
    /// several spawns at once. Without a character as the result onSpawned is not called, so a
    /// caller can count successes. Remove works alike.
    /// </summary>
    private async void Spawn(CharacterFullInfo character, Action onSpawned)
    {
        if (await Cast.SpawnCharacter(character) is not null) onSpawned();
    }

    private async void Remove(CharacterFullInfo character, Action onRemoved)
    {
        if (await Cast.RemoveCharacter(character)) onRemoved();
    }

    /// <summary>
    /// The actors are picked at the moment of the call from EditingCharacterSequenceNumber, so that
    /// must be set first. Null as the outfit takes off what they wear.
    /// </summary>
    private Task Dress(OutfitFullInfo? outfit) =>
        _user.Get<OutfitChanger>().Run(outfit, Target.SelectActors(Editor.EditingCharacterSequenceNumber));

    /// <summary>
    /// A task that fails or is cancelled does not meet this condition, so the wait cannot end on
    /// it.
    /// </summary>
    private void Await(string name, Task change) => Settle(name, () => change.IsCompletedSuccessfully);

    /// <summary>
    /// Hands the edit a callback that sets a flag, which Settle polls. The callback may come before
    /// start returns or many frames later.
    /// </summary>
    private void Change(string name, Action<Action> start)
    {
        var isDone = false;
        start(() => isDone = true);
        Settle(name, () => isDone);
    }

    /// <summary>The scene must be right as the change has left it, and again when it is built anew from the event.</summary>
    private void Settle(string name, Func<bool> isDone)
    {
        // Both are needed: an edit can report its end while other assets are still loading, and
        // with nothing loading the edit may not have reported yet.
        _user.WaitUntil(() => isDone() && !_stage.Assets.IsLoadingAssets(), name);
        Expect(!Editor.IsChangingAsset && !Editor.IsChangingOutfit, $"free controls after {name}");
        _stage.ExpectSceneOf(Target);
        // Measured before the event is played anew, because Play builds the scene again and the
        // first result would be lost.
        var positions = Positions();

        _stage.Play(Target, PlayMode.PreRecording);
        Expect(positions.Zip(Positions(), Vector3.Distance).All(way => way < 0.1f), $"everybody where the event has them after {name}");
        _user.Watch(1.5);
        // The frame number has five digits with leading zeros, so that pictures sorted by name are
        // in the order in which they were taken.
        _stage.TakePicture($"{Time.FrameCount:00000}-{name}");
    }

    /// <summary>
    /// Compares kinds, number and order, then empties the list, so that the next check starts with
    /// the failures that come after this one.
    /// </summary>
    private void ExpectFailures(params DbModelType[] types)
    {
        Expect(_failures.SequenceEqual(types), $"failures of {string.Join(' ', types)}, not of {string.Join(' ', _failures)}");
        _failures.Clear();
    }

    private Vector3[] Positions() => [.. Target.CharacterController.Select(each => _stage.Character(each).SceneObject.Transform.Position)];

    private IEnumerable<long> MovesOfCast() => Target.GetOrderedCharacterControllers().Select(each => each.GetBodyAnimationId());

    /// <summary>
    /// Looks only in the set location that the event has now, so a step must be at the right place
    /// before it asks for a position.
    /// </summary>
    private CharacterSpawnPositionInfo Position(long id) => Target.GetSetLocation().GetSpawnPosition(id)!;

    private BodyAnimationInfo Move(long id) => _user.Await(_stage.Server.GetBodyAnimationAsync(id)).Model;

    private SetLocationFullInfo Place(long id) => _user.Await(_stage.Server.GetSetLocationAsync(id)).Model;
}
