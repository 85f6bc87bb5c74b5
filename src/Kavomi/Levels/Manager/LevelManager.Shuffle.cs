using Extensions;
using Models;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Level.Shuffle;

namespace Modules.LevelManaging.Editing.LevelManagement;

// Lets the server propose another place and other moves for the target event.
internal sealed partial class LevelManager
{
    private ShuffleModel? _runningShuffle;

    public event Action? ShufflingBegun;
    public event Action? ShufflingDone;
    public event Action? ShufflingFailed;

    public bool IsShuffling => _runningShuffle is not null;

    public void Shuffle(ShuffleModel shuffleModel, Action? callback = null) => RunShuffle(shuffleModel, prompt: null, callback);

    public void ShuffleAI(ShuffleModel shuffleModel, Action? callback = null)
    {
        var prompt = ((AIShuffleModel)shuffleModel).Prompt;
        RunShuffle(shuffleModel, string.IsNullOrEmpty(prompt) ? null : prompt, callback);
    }

    private async void RunShuffle(ShuffleModel shuffle, string? prompt, Action? callback)
    {
        _runningShuffle = shuffle;
        ShufflingBegun?.Invoke();
        try
        {
            var proposal = await GetShufflingSetup(shuffle.Assets, prompt);
            if (_runningShuffle != shuffle) return;

            if (proposal?.Events is not [var arrangement, ..])
            {
                FailShuffle();
                return;
            }

            var (setLocations, animations) = (proposal.SetLocations?.ToArray() ?? [], proposal.BodyAnimations?.ToArray() ?? []);
            eventEditor.Shuffle(shuffle.Assets, arrangement, setLocations, animations, OnApplied);
        }
        catch (Exception exception)
        {
            Log.Error($"Failed to shuffle event. Reason: {exception}");
            FailShuffle();
        }

        void OnApplied(ISetLocationAsset? _, DbModelType[] changedTypes)
        {
            // An effect alone is not applied, so that nothing has changed is no failure then.
            if (changedTypes.Length == 0 && shuffle.Assets != ShuffleAssets.Vfx) FailShuffle();
            RefreshAssetsOnScene([DbModelType.SetLocation, .. changedTypes]);
            if (_runningShuffle != shuffle) return;

            LogShuffleEvent(prompt);
            _runningShuffle = null;
            callback?.Invoke();
            ShufflingDone?.Invoke();
        }
    }

    private void FailShuffle()
    {
        if (!IsShuffling) return;

        _runningShuffle = null;
        ShufflingFailed?.Invoke();
    }

    private async Task<LevelShuffleResult?> GetShufflingSetup(ShuffleAssets assets, string? prompt)
    {
        var input = prompt is null ? new LevelShuffleInput() : new LevelShuffleInputAI { Text = prompt };
        input.CharacterCount = TargetEvent.GetUniqueCharactersCount();
        input.ShuffleAssets = assets;
        input.Events = [FormInputEventInfo(TargetEvent)];

        var result = await (input is LevelShuffleInputAI withText ? ravura.GetShuffledLevelAI(withText) : ravura.GetShuffledLevel(input));
        return result.ModelOrNull($"Failed to {(prompt is null ? "shuffle" : "AI shuffle")} event. Reason: ");
    }

    private static InputEventInfo FormInputEventInfo(Event ev) => new()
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

    private void LogShuffleEvent(string? prompt)
    {
        var actors = TargetEvent.CharacterController;
        var properties = new Dictionary<string, object>
        {
            ["Set Location ID"] = TargetEvent.GetSetLocationId(),
            ["Character IDs"] = actors.Select(actor => actor.CharacterId).ToArray(),
            ["Body Animation IDs"] = actors.Select(actor => actor.GetBodyAnimationId()).ToArray(),
            ["Spawn Position IDs"] = actors.Select(actor => actor.CharacterSpawnPositionId).ToArray(),
        };
        if (prompt is not null) properties["Prompt"] = prompt;
        amplitudeManager.LogEventWithEventProperties(prompt is null ? "shuffle_button_clicked" : "ai_generate_button_clicked", properties);
    }
}
