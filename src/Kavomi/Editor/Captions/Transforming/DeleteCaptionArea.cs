/*
 * Decides whether a dragged caption is over the delete area, and shows and signals it.
 * DeleteCaptionArea checks the touches at each update and raises CaptionEntered or CaptionExited
 * only when the answer changes. The animator and the haptic feedback listen to these events, while
 * other code can read IsCaptionInsideArea. Nothing here deletes the caption.
 */
using System.Collections;
using System.Numerics;
using Engine.Input;
using Engine.Tweens;
using Extensions;
using Modules.Haptics;

namespace UIManaging.Pages.PostRecordEditor.Captions;

/// <summary>A caption that a finger drops here is deleted. A finger that began here must leave and come back for that.</summary>
public sealed class DeleteCaptionArea : Component
{
    [Optional] private float _thresholdDistance = 100;

    /// <summary>
    /// True once a lone finger has been outside the threshold. A second finger sets it back, so
    /// after a pinch the remaining finger has to leave the area again before it counts.
    /// </summary>
    private bool _hasFingerBeenElsewhere;

    public event Action? CaptionEntered;
    public event Action? CaptionExited;

    public bool IsCaptionInsideArea { get; private set; }

    private Vector2 Center => SceneObject.Rect!.GetWorldCenterPosition().AsVector2();

    /// <summary>
    /// Clears the state without raising CaptionExited, so listeners must restore themselves when
    /// the area is switched off.
    /// </summary>
    protected override void OnDisabled() => (IsCaptionInsideArea, _hasFingerBeenElsewhere) = (false, false);

    protected override void OnUpdate()
    {
        var touches = InputQueue.Current.Touches;
        // With no touches the last answer stands, so IsCaptionInsideArea can still be read after
        // the finger is lifted.
        if (touches.Count == 0) return;

        // Two fingers turn the caption, wherever they lie.
        var isNear = touches.Count == 1 && Vector2.Distance(touches[0].Position, Center) <= _thresholdDistance;
        // With a threshold of 100, a finger that starts 40 from the centre is near but not inside.
        // At 150 it has been elsewhere, and back at 80 it counts as inside.
        _hasFingerBeenElsewhere = touches.Count == 1 && (_hasFingerBeenElsewhere || !isNear);
        var isInside = isNear && _hasFingerBeenElsewhere;
        if (isInside == IsCaptionInsideArea) return;

        IsCaptionInsideArea = isInside;
        (isInside ? CaptionEntered : CaptionExited)?.Invoke();
    }
}

/// <summary>Lets the area swell and turn red, and the caption shrink and pale, while it is inside.</summary>
public sealed class DeleteCaptionAreaAnimator : Component
{
    private const float SHRUNK = 0.5f;

    [Expected] private DeleteCaptionArea _deleteCaptionArea = null!;
    [Expected] private Image _targetImage = null!;
    [Expected] private Label _messageText = null!;
    [Expected] private EditableCaptionView _captionView = null!;
    [Optional] private float _endScale = 1.5f;
    [Optional] private Color _endColor;
    [Optional] private float _duration = 0.2f;

    private Color _originalColor;
    /// <summary>
    /// Where the animation stands, from 0 for normal to 1 for fully inside. A reversed motion
    /// starts from here, so nothing jumps when the finger leaves halfway.
    /// </summary>
    private float _progress;
    private Motion? _motion;

    protected override void OnCreated()
    {
        _originalColor = _targetImage.Color;
        _deleteCaptionArea.CaptionEntered += () => PlayTo(1);
        _deleteCaptionArea.CaptionExited += () => PlayTo(0);
    }

    protected override void OnDisabled()
    {
        _motion?.Kill();
        // Without this the caption's copy would stay small and pale after a drop. It may already
        // be destroyed when the scene is torn down, hence the check.
        if (!_captionView.IsDestroyed) Show(0);
    }

    private void PlayTo(float progress)
    {
        _motion?.Kill();
        _motion = Tween.To(() => _progress, Show, progress, _duration).For(this).Play();
    }

    /// <summary>
    /// With the default end scale, halfway (0.5) gives the area a scale of 1.25, the message an
    /// alpha of 0.5 and the caption 0.75 for both scale and alpha.
    /// </summary>
    private void Show(float progress)
    {
        _progress = progress;
        _targetImage.Transform.LocalScale = new Vector3(float.Lerp(1, _endScale, progress));
        _targetImage.Color = Color.Lerp(_originalColor, _endColor, progress);
        _messageText.SetAlpha(1 - progress);
        _captionView.Transform.LocalScale = new Vector3(float.Lerp(1, SHRUNK, progress));
        _captionView.TextComponent.SetAlpha(float.Lerp(1, SHRUNK, progress));
    }
}

public sealed class DeleteCaptionHapticFeedback : EventBasedHapticFeedback<DeleteCaptionArea>
{
    [Optional] private float _period = 0.67f;

    private Routine? _repetition;

    public void PlayContinuous()
    {
        // Ends an earlier repetition first, so that two never pulse together.
        Stop();
        _repetition = StartRoutine(Repeat());
    }

    public void Stop() => StopRoutine(_repetition);

    protected override void Subscribe()
    {
        Source.CaptionEntered += PlayContinuous;
        Source.CaptionExited += Stop;
    }

    protected override void Unsubscribe()
    {
        Source.CaptionExited -= Stop;
        Source.CaptionEntered -= PlayContinuous;
    }

    /// <summary>
    /// Pulses at once and then after each period. It has no end of its own and runs until the
    /// routine is stopped.
    /// </summary>
    private IEnumerator Repeat()
    {
        while (true)
        {
            PlayFeedback();
            yield return Wait.Seconds(_period);
        }
    }
}
