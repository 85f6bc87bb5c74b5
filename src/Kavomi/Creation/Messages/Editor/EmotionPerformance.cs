using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;

namespace UIManaging.Pages.VideoMessage;

/// <summary>Gives the character of a message the move and the song of an emotion. Of several emotions only the last one counts.</summary>
/// <param name="levelManager">Has the event of the message.</param>
/// <param name="ravura">Knows what belongs to an emotion.</param>
/// <param name="onSongChosen">The song has come into the event, at full volume.</param>
internal sealed class EmotionPerformance(ILevelManager levelManager, IRavura ravura, Action onSongChosen)
{
    private object? _lastPick;

    /// <summary>False when there is no such emotion or another one was picked meanwhile.</summary>
    public async Task<bool> TryPrepare(long emotionId)
    {
        var pick = _lastPick = new object();
        var setup = await ravura.GetEmotionAssetsSetupAsync(emotionId);
        if (pick != _lastPick) return false;

        if (!setup.IsSuccess)
        {
            Log.Error(setup.ErrorMessage!);
            return false;
        }

        await Task.WhenAll(ChangeMove(setup.Model.BodyAnimation.Id, pick), ChangeSong(setup.Model.Song.Id, pick));
        return pick == _lastPick;
    }

    /// <summary>What is still being fetched changes nothing any more.</summary>
    public void Cancel() => _lastPick = null;

    /// <summary>Ends also when the move cannot be had; the character then goes on as before.</summary>
    private async Task ChangeMove(long id, object pick)
    {
        var move = await ravura.GetBodyAnimationAsync(id);
        if (!move.IsSuccess || pick != _lastPick) return;

        await UntilUpdated(DbModelType.BodyAnimation, onChanged => levelManager.ChangeBodyAnimation(move.Model, onChanged));
    }

    private async Task ChangeSong(long id, object pick)
    {
        var songs = await ravura.GetSongsAsync(1, 0, songIds: [id]);
        if (!songs.IsSuccess || pick != _lastPick) return;

        if (songs.Models is not [var song, ..])
        {
            Log.Error($"Song with ID {id} not found!");
            return;
        }

        await UntilUpdated(DbModelType.Song, onChanged => levelManager.ChangeSong(song, 0, _ =>
        {
            onSongChosen();
            onChanged();
        }));
    }

    /// <summary>A change that fails calls nobody back, but is reported by its kind. Cancelled loads are those of earlier picks.</summary>
    private async Task UntilUpdated(DbModelType type, Action<Action> change)
    {
        var end = new TaskCompletionSource();
        levelManager.AssetUpdateFailed += EndIfOfType;
        try
        {
            change(() => end.TrySetResult());
            await end.Task;
        }
        finally
        {
            levelManager.AssetUpdateFailed -= EndIfOfType;
        }

        void EndIfOfType(DbModelType ended)
        {
            if (ended == type) end.TrySetResult();
        }
    }
}
