/*
 * Adds up frame time while pieces of a level play and reports the sum, divided by the level's
 * duration, through PreviewElapsed on each counted tick. Run subscribes to the ticker and the
 * level player; Begin zeroes the time, and Pause and Resume shut and open the count between
 * pieces. Stop drops all the subscriptions when the preview completes or is cancelled, so the next
 * preview needs another Run.
 */
using Modules.LevelManaging.Editing.LevelManagement;

namespace Modules.LevelManaging.Editing;

/// <summary>Tells which share of a level a preview has played. The pauses between its pieces do not count.</summary>
public sealed class LevelPreviewProgressCounter(ILevelPlayer levelPlayer, PlaybackTicker ticker)
{
    private float _levelDuration;
    private float _playedTime;
    private bool _isRunning;

    public event Action<float>? PreviewElapsed;

    /// <summary>Counts the preview that runs, or else the next one.</summary>
    public void Run()
    {
        // Clears the handlers of an earlier Run, which would otherwise count each frame twice;
        // removing a handler that was not added does nothing.
        Stop();
        _levelDuration = levelPlayer.LevelDurationSec;
        ticker.Ticked += Tick;
        levelPlayer.LevelPiecePlayingCompleted += Pause;
        levelPlayer.NextLevelPiecePlayingStarted += Resume;
        levelPlayer.LevelPreviewCompleted += Stop;
        levelPlayer.PreviewCancelled += Stop;
        if (levelPlayer.IsRunningLevelPreview) Begin();
        else levelPlayer.LevelPreviewStarted += Begin;
    }

    private void Tick()
    {
        if (!_isRunning) return;

        _playedTime += Time.DeltaTime;
        PreviewElapsed?.Invoke(_playedTime / _levelDuration);
    }

    private void Begin() => (_isRunning, _playedTime) = (true, 0);

    private void Pause() => _isRunning = false;

    private void Resume() => _isRunning = true;

    private void Stop()
    {
        _isRunning = false;
        levelPlayer.LevelPreviewStarted -= Begin;
        levelPlayer.PreviewCancelled -= Stop;
        levelPlayer.LevelPreviewCompleted -= Stop;
        levelPlayer.NextLevelPiecePlayingStarted -= Resume;
        levelPlayer.LevelPiecePlayingCompleted -= Pause;
        ticker.Ticked -= Tick;
    }
}
