/*
 * Builds one sequence on creation and restarts it for each tap, so a quick second tap begins the
 * flash anew instead of adding another.
 */
using System.Numerics;
using Engine.Tweens;

namespace UIManaging.Pages.Feed.Core;

/// <summary>Flashes what a tap has done: the video plays, or it pauses.</summary>
public sealed class PlayButtonAnimator : Component
{
    private const float MOVE_SECONDS = 0.2f;
    private const float HOLD_SECONDS = 1f;

    [Expected] private CanvasGroup _canvasGroup = null!;
    [Expected] private Icon _image = null!;
    [Expected] private string _playIcon = "";
    [Expected] private string _pauseIcon = "";

    private Sequence _appearSequence = null!;

    /// <summary>
    /// Expects the state that the tap leads to, not the one before it.
    /// </summary>
    public void PlayAnimation(bool isPlaying)
    {
        _image.Symbol = isPlaying ? _playIcon : _pauseIcon;
        _appearSequence.Restart();
    }

    protected override void OnCreated()
    {
        Hide();
        // Takes 1.4 seconds in all: 0.2 to fade in and grow, 1 to stand, 0.2 to shrink away.
        _appearSequence = new Sequence()
            .Append(_canvasGroup.FadeTo(1f, MOVE_SECONDS))
            .Join(Transform.ScaleTo(1f, MOVE_SECONDS))
            .AppendInterval(HOLD_SECONDS)
            .Append(_canvasGroup.FadeTo(0f, MOVE_SECONDS))
            .Join(Transform.ScaleTo(0f, MOVE_SECONDS));
        _appearSequence.For(this);
    }

    protected override void OnDisabled()
    {
        // Paused before hiding, since a running sequence would overwrite the hidden state.
        _appearSequence.Pause();
        Hide();
    }

    private void Hide() => (_canvasGroup.Alpha, Transform.LocalScale) = (0f, Vector3.Zero);
}
