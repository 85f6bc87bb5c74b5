using Extensions;
using Models;
using Modules.Amplitude;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Level.Shuffle;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>Lets the server propose another place and other moves for the target event.</summary>
internal sealed class EventShuffler(TargetEventScene scene, IEventEditor eventEditor, IRavura ravura, AmplitudeManager amplitudeManager)
{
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
            if (_running != shuffle) return;

            if (proposal?.Events is not [var arrangement, ..])
            {
                Fail();
                return;
            }

            var (setLocations, animations) = (proposal.SetLocations?.ToArray() ?? [], proposal.BodyAnimations?.ToArray() ?? []);
            eventEditor.Shuffle(shuffle.Assets, arrangement, setLocations, animations, OnApplied);
        }
        catch (Exception exception)
        {
            Log.Error($"Failed to shuffle event. Reason: {exception}");
            Fail();
        }

        void OnApplied(ISetLocationAsset? _, DbModelType[] changedTypes)
        {
            // An effect alone is not applied, so that nothing has changed is no failure then.
            if (changedTypes.Length == 0 && shuffle.Assets != ShuffleAssets.Vfx) Fail();
            scene.Refresh([DbModelType.SetLocation, .. changedTypes]);
            if (_running != shuffle) return;

            LogShuffle(prompt);
            _running = null;
            callback?.Invoke();
            Done?.Invoke();
        }
    }

    public void Fail()
    {
        if (!IsShuffling) return;

        _running = null;
        Failed?.Invoke();
    }

    /// <summary>What is under way ends without a word.</summary>
    public void Drop() => _running = null;

    private async Task<LevelShuffleResult?> GetProposal(ShuffleAssets assets, string? prompt)
    {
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
