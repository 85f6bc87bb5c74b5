/*
 * Asks the server for a new arrangement of the target event and applies the parts that were asked
 * for. Run describes the event, waits for the proposal and passes it to Apply, which picks one of
 * three ways: moves only, another position in the same place, or another place. The current
 * ShuffleModel marks the run that still counts, and Run compares it after each wait, so that a
 * cancelled, dropped or overtaken run ends without Done or Failed. Apply can also be called
 * without Run and then raises no events.
 */
using Extensions;
using Models;
using Modules.Amplitude;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Shuffle;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>Lets the server propose another place and other moves for the target event.</summary>
internal sealed class EventShuffler(
    TargetEventScene scene, EventChanges changes, SetLocationChangingAlgorithm setLocationChanger,
    CharacterSpawnPointChangingAlgorithm spawnPointChanger, BodyAnimationChanger bodyAnimationChanger,
    BodyAnimationModelsLoader animationModels, IBodyAnimationSelector<ShuffleContext> animationSelector, ILevelRavura ravura,
    AmplitudeManager amplitudeManager)
{
    /// <summary>
    /// The object itself identifies the run: a newer Run replaces it, and Fail, Drop or success
    /// clear it.
    /// </summary>
    private ShuffleModel? _running;

    public event Action? Begun;
    public event Action? Done;
    public event Action? Failed;

    public bool IsShuffling => _running is not null;

    /// <param name="shuffle">What may change.</param>
    /// <param name="prompt">What the user wishes for, if anything.</param>
    /// <param name="callback">Not called after a failure.</param>
    public async void Run(ShuffleModel shuffle, string? prompt, Action? callback)
    {
        _running = shuffle;
        Begun?.Invoke();
        try
        {
            var proposal = await GetProposal(shuffle.Assets, prompt);
            // Another run may have started during the request, or this one may have been given up;
            // its answer is then ignored.
            if (_running != shuffle) return;

            if (proposal?.Events is not [var arrangement, ..])
            {
                Fail();
                return;
            }

            var (setLocations, animations) = (proposal.SetLocations?.ToArray() ?? [], proposal.BodyAnimations?.ToArray() ?? []);
            var changedTypes = await Apply(shuffle.Assets, arrangement, setLocations, animations);
            // This comes before the check, because Apply may already have changed the event even
            // if the run was dropped meanwhile.
            scene.Refresh([DbModelType.SetLocation, .. changedTypes]);
            if (_running != shuffle) return;

            // An effect alone is not applied, so that nothing has changed is no failure then.
            if (changedTypes.Length == 0 && shuffle.Assets != ShuffleAssets.Vfx)
            {
                Fail();
                return;
            }

            LogShuffle(prompt);
            // Cleared before the callbacks, so that IsShuffling is already false in them and a
            // shuffle they start is not wiped out afterwards.
            _running = null;
            callback?.Invoke();
            Done?.Invoke();
        }
        catch (Exception exception)
        {
            Log.Error($"Failed to shuffle event. Reason: {exception}");
            // An exception from an older run must not end a newer one.
            if (_running == shuffle) Fail();
        }
    }

    /// <returns>The kinds that were shuffled; none when that has failed or was dropped.</returns>
    public async Task<DbModelType[]> Apply(
        ShuffleAssets kinds, EventShuffleResult arrangement, SetLocationFullInfo[] setLocations, BodyAnimationInfo[] bodyAnimations)
    {
        var ev = scene.Event;
        animationModels.Remember(bodyAnimations);
        // Null when moves were not asked for; the place changers get that null instead of a
        // selector.
        Func<SelectedAnimations>? selectAnimations = kinds.HasFlag(ShuffleAssets.BodyAnimation) ? Select : null;
        // The position of the first proposed character stands for the whole cast, so the
        // arrangement needs at least one character.
        var spawnPositionId = arrangement.Characters[0].CharacterSpawnPositionId;
        var staysHere = arrangement.SetLocationId == ev.GetSetLocationId();
        // The place is left alone when it was not asked for, or when the proposal names the
        // present place and position. If only SetLocation was asked for and both are the same, the
        // result is empty, and Run reports a failure.
        if (!kinds.HasFlag(ShuffleAssets.SetLocation) || (staysHere && spawnPositionId == ev.CharacterSpawnPositionId))
        {
            var isWritten = selectAnimations is not null && await bodyAnimationChanger.Run(selectAnimations);
            return isWritten ? [DbModelType.BodyAnimation] : [];
        }

        // For the same place the event's own record is used, so the proposal need not include it.
        // A new place has to be among setLocations, or First throws.
        var setLocation = staysHere ? ev.GetSetLocation() : setLocations.First(each => each.Id == arrangement.SetLocationId);
        var spawnPosition = setLocation.GetSpawnPositions().First(each => each.Id == spawnPositionId);
        // Both ways end in the kinds that changed along with the place, or in null when the place
        // itself was not changed. An empty list therefore still counts as success and yields
        // SetLocation alone.
        var alsoChanged = staysHere
            ? await spawnPointChanger.Run(spawnPosition, selectAnimations)
            : await setLocationChanger.Run(setLocation, spawnPosition, selectAnimations) is ({ }, var others) ? others : null;
        return alsoChanged is null ? [] : [DbModelType.SetLocation, .. alsoChanged];

        SelectedAnimations Select()
        {
            // The context is built when a changer asks for the selection, not when Apply begins.
            animationSelector.Setup(new ShuffleContext(arrangement, ev));
            return animationSelector.Select();
        }
    }

    public void Fail()
    {
        // Without a running shuffle nothing happens, so one run can't raise Failed twice.
        if (!IsShuffling) return;

        _running = null;
        Failed?.Invoke();
    }

    /// <summary>For a user who doesn't want to wait any longer: nothing of it comes later.</summary>
    public void Cancel()
    {
        if (!IsShuffling) return;

        // The pending changes of place, position and moves are dropped before Failed is raised.
        // Drop, in contrast, only clears the mark and leaves such changes to finish.
        changes.Drop(DbModelType.SetLocation);
        changes.Drop(DbModelType.CharacterSpawnPosition);
        changes.Drop(DbModelType.BodyAnimation, [.. scene.Event.CharacterController]);
        Fail();
    }

    /// <summary>What is under way ends without a word.</summary>
    public void Drop() => _running = null;

    private async Task<LevelShuffleResult?> GetProposal(ShuffleAssets assets, string? prompt)
    {
        // Only null means a plain shuffle; an empty text still counts as a prompt. The type chosen
        // here decides below which request is sent.
        var input = prompt is null ? new LevelShuffleInput() : new LevelShuffleInputAI { Text = prompt };
        input.CharacterCount = scene.Event.GetUniqueCharactersCount();
        input.ShuffleAssets = assets;
        input.Events = [Describe(scene.Event)];

        var result = await (input is LevelShuffleInputAI withText ? ravura.GetShuffledLevelAI(withText) : ravura.GetShuffledLevel(input));
        return result.ModelOrNull($"Failed to {(prompt is null ? "shuffle" : "AI shuffle")} event. Reason: ");
    }

    private static InputEventInfo Describe(Event ev) => new()
    {
        Id = ev.Id,
        SetLocationId = ev.GetSetLocationId(),
        Characters =
        [
            .. ev.CharacterController.Select(actor => new CharacterInputInfo
            {
                CharacterId = actor.CharacterId,
                CharacterSpawnPositionId = actor.CharacterSpawnPositionId,
                BodyAnimationId = actor.GetBodyAnimationId(),
            }),
        ],
    };

    private void LogShuffle(string? prompt)
    {
        // Read after the proposal was applied, so the logged ids are those of the new arrangement.
        var actors = scene.Event.CharacterController;
        var properties = new Dictionary<string, object>
        {
            ["Set Location ID"] = scene.Event.GetSetLocationId(),
            ["Character IDs"] = actors.Select(actor => actor.CharacterId).ToArray(),
            ["Body Animation IDs"] = actors.Select(actor => actor.GetBodyAnimationId()).ToArray(),
            ["Spawn Position IDs"] = actors.Select(actor => actor.CharacterSpawnPositionId).ToArray(),
        };
        if (prompt is not null) properties["Prompt"] = prompt;
        amplitudeManager.LogEventWithEventProperties(prompt is null ? "shuffle_button_clicked" : "ai_generate_button_clicked", properties);
    }
}
