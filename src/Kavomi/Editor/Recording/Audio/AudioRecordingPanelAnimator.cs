/*
 * Hears of the start of each audio state change, finds its row in the transitions provider and
 * runs the animation whose name equals the row's TweenId. A change without a row or a matching
 * animation leaves the panel as it is.
 */
using Modules.LevelManaging.Editing;
using UIManaging.Common;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Plays the animation that belongs to each change of the audio state. Each has fixed start values in its template.</summary>
public sealed class AudioRecordingPanelAnimator : BaseContextlessPanel
{
    [Expected] private AnimationSequencer[] _animations = [];

    [Inject] private AudioRecordingStateTransitionsProvider _transitionsProvider = null!;
    [Inject] private AudioRecordingStateController _stateController = null!;

    private AnimationSequencer? _playing;

    protected override void OnInitialized() => _stateController.TransitionStarted += OnTransitioned;

    protected override void BeforeCleanUp()
    {
        _stateController.TransitionStarted -= OnTransitioned;
        _playing?.Kill();
    }

    private void OnTransitioned(AudioRecordingState source, AudioRecordingState destination)
    {
        if (!_transitionsProvider.TryGetTransition(source, destination, out var row)) return;
        if (_animations.FirstOrDefault(animation => animation.Name == row.TweenId) is not { } next) return;

        // Ended first, so that two animations do not drive the panel at the same time when changes
        // follow closely.
        _playing?.Kill();
        _playing = next;
        // Playing starts at the end opposite to its direction: a backward row begins at 1 and runs
        // to 0. An instant row jumps straight to its final value, 1 forwards or 0 backwards.
        next.Progress = row.Forward ? 0 : 1;
        if (row.Instant) next.Progress = row.Forward ? 1 : 0;
        else if (row.Forward) next.PlayForwards();
        else next.PlayBackwards();
    }
}
