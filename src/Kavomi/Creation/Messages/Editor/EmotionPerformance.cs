using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace UIManaging.Pages.VideoMessage;

/// <summary>
/// Gives the character of a message the move and the song of an emotion: both, or neither. Of several emotions only the last one counts.
/// </summary>
public sealed class EmotionPerformance(ILevelManager levelManager, IRavura ravura, ActedEmotions actedEmotions)
{
    private readonly LatestAttempt _choice = new();
    private readonly LatestAttempt _change = new();

    /// <summary>The song has come into the event, at full volume.</summary>
    public event Action? SongChosen;

    /// <summary>Ends when the last choice has come into the event, or has failed.</summary>
    public Task<bool> Choice { get; private set; } = Task.FromResult(true);

    /// <returns>False when another emotion was chosen meanwhile.</returns>
    /// <exception cref="IOException">Not all of it could be had.</exception>
    public Task<bool> Choose(long emotionId) => Choice = Prepare(emotionId, _choice.Begin());

    /// <summary>What is still being fetched changes nothing any more.</summary>
    public void Cancel()
    {
        _choice.Cancel();
        _change.Cancel();
    }

    private async Task<bool> Prepare(long emotionId, CancellationToken choice)
    {
        var parts = await Fetch(emotionId, choice);
        if (choice.IsCancellationRequested) return false;
        if (parts is not var (move, song)) throw new IOException($"The move or the song of emotion {emotionId} did not come.");

        actedEmotions.Remember(emotionId, move, song);
        return await Change(move, song, _change.Begin());
    }

    /// <summary>Null when one of them cannot be had. Both files lie on the device then, so that they come into the event together.</summary>
    private async Task<(BodyAnimationInfo Move, SongInfo Song)?> Fetch(long emotionId, CancellationToken choice)
    {
        var setup = await ravura.GetEmotionAssetsSetupAsync(emotionId, choice);
        if (!setup.IsSuccess) return null;

        var moves = ravura.GetBodyAnimationAsync(setup.Model.BodyAnimation.Id, choice);
        var songs = ravura.GetSongsAsync(1, 0, songIds: [setup.Model.Song.Id], token: choice);
        if (await moves is not { IsSuccess: true, Model: var move } || await songs is not { IsSuccess: true, Models: [var song, ..] }) return null;

        var files = await Task.WhenAll(FetchFile(move, choice), FetchFile(song, choice));
        return files.All(isThere => isThere) ? (move, song) : null;
    }

    private async Task<bool> FetchFile(IFilesAttachedEntity asset, CancellationToken choice)
    {
        var file = await ravura.GetAssetAsync(asset, cacheFile: true, choice);
        (file.Object as EngineObject)?.Destroy();
        return file.IsSuccess;
    }

    private async Task<bool> Change(BodyAnimationInfo move, SongInfo song, CancellationToken change)
    {
        var changes = await Task.WhenAll(
            UntilUpdated(DbModelType.BodyAnimation, change, onChanged => levelManager.ChangeBodyAnimation(move, onChanged)),
            UntilUpdated(DbModelType.Song, change, onChanged => levelManager.ChangeSong(song, 0, _ =>
            {
                SongChosen?.Invoke();
                onChanged();
            })));
        if (change.IsCancellationRequested) return false;

        return changes.All(isDone => isDone) ? true : throw new IOException($"Move {move.Id} or song {song.Id} could not be used.");
    }

    /// <summary>
    /// A change that fails calls nobody back, but is reported by its kind. One that gives way to the next of its kind is reported when that
    /// one has begun, which would take the report for its own: here the token tells.
    /// </summary>
    private async Task<bool> UntilUpdated(DbModelType type, CancellationToken token, Action<Action> change)
    {
        var end = new TaskCompletionSource<bool>();
        await using var dropping = token.Register(() => end.TrySetResult(false));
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
