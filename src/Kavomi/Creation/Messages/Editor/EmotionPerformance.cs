using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;

namespace UIManaging.Pages.VideoMessage;

/// <summary>Gives the character of a message the move and the song of an emotion. Of several emotions only the last one counts.</summary>
/// <param name="levelManager">Has the event of the message.</param>
/// <param name="ravura">Knows what belongs to an emotion.</param>
/// <param name="onSongChosen">The song has come into the event, at full volume.</param>
internal sealed class EmotionPerformance(ILevelManager levelManager, IRavura ravura, Action onSongChosen)
{
    private CancellationTokenSource _lastPick = new();

    /// <summary>False when another emotion was picked meanwhile.</summary>
    /// <exception cref="IOException">Not all of it could be had.</exception>
    public async Task<bool> TryPrepare(long emotionId)
    {
        Cancel();
        var pick = (_lastPick = new CancellationTokenSource()).Token;
        var setup = await ravura.GetEmotionAssetsSetupAsync(emotionId);
        if (pick.IsCancellationRequested) return false;

        if (!setup.IsSuccess) throw new IOException(setup.ErrorMessage);

        var changes = await Task.WhenAll(ChangeMove(setup.Model.BodyAnimation.Id, pick), ChangeSong(setup.Model.Song.Id, pick));
        if (pick.IsCancellationRequested) return false;

        return changes.All(isDone => isDone) ? true : throw new IOException($"The move or the song of emotion {emotionId} did not come.");
    }

    /// <summary>What is still being fetched changes nothing any more.</summary>
    public void Cancel() => _lastPick.Cancel();

    /// <summary>False when the move cannot be had; the character then goes on as before.</summary>
    private async Task<bool> ChangeMove(long id, CancellationToken pick)
    {
        var move = await ravura.GetBodyAnimationAsync(id);
        if (!move.IsSuccess || pick.IsCancellationRequested) return false;

        return await UntilUpdated(DbModelType.BodyAnimation, pick, onChanged => levelManager.ChangeBodyAnimation(move.Model, onChanged));
    }

    private async Task<bool> ChangeSong(long id, CancellationToken pick)
    {
        var songs = await ravura.GetSongsAsync(1, 0, songIds: [id]);
        if (!songs.IsSuccess || pick.IsCancellationRequested || songs.Models is not [var song, ..]) return false;

        return await UntilUpdated(DbModelType.Song, pick, onChanged => levelManager.ChangeSong(song, 0, _ =>
        {
            onSongChosen();
            onChanged();
        }));
    }

    /// <summary>A change that fails calls nobody back, but is reported by its kind. One that was dropped is not even reported.</summary>
    private async Task<bool> UntilUpdated(DbModelType type, CancellationToken pick, Action<Action> change)
    {
        var end = new TaskCompletionSource<bool>();
        await using var dropping = pick.Register(() => end.TrySetResult(false));
        levelManager.AssetUpdateFailed += EndIfOfType;
        try
        {
            change(() => end.TrySetResult(true));
            return await end.Task;
        }
        finally
        {
            levelManager.AssetUpdateFailed -= EndIfOfType;
        }

        void EndIfOfType(DbModelType ended)
        {
            if (ended == type) end.TrySetResult(false);
        }
    }
}
