/*
 * Lets the user set a size on a slider that hides itself when idle. Show sets the range and value
 * and slides it in; a press on the activation area brings it back, and a release starts the wait
 * before it hides again. All movement goes through SlideTo, which keeps a single motion in _slide,
 * so a new slide replaces a running or waiting one.
 */
using Engine.Tweens;
using UIManaging.Common;

namespace UIManaging.Pages.PostRecordEditor.Captions;

/// <summary>The slider for the font size. Left alone it slides to the edge, and comes back at a touch.</summary>
public sealed class SizeAdjuster : Component
{
    private const double SLIDE_DURATION = 0.24;

    [Expected] private Slider _slider = null!;
    [Expected] private SliderEventHandler _activationArea = null!;
    [Optional] private float _autoHideIntervalSec = 2;
    [Optional] private float _shownX;
    [Optional] private float _hiddenX;

    private Motion? _slide;

    public event Action<float>? SizeChanged;

    public float CurrentSize => _slider.Value;

    public void Show(float minSize, float maxSize, float currentSize)
    {
        // The listeners are taken off while the range and value are set, so that these changes are
        // not reported as a size the user chose.
        var listeners = SizeChanged;
        SizeChanged = null;
        (_slider.MaxValue, _slider.MinValue, _slider.Value) = (maxSize, minSize, currentSize);
        SizeChanged = listeners;
        SlideTo(_shownX).OnComplete(HideAfterPause);
    }

    public void Hide() => SlideTo(_hiddenX);

    protected override void OnCreated()
    {
        _slider.OnValueChanged += size => SizeChanged?.Invoke(size);
        _activationArea.PointerDown = () => SlideTo(_shownX);
        _activationArea.PointerUp = HideAfterPause;
    }

    /// <summary>
    /// The pause is the delay of the slide itself, so a press during it cancels the hiding. With
    /// the default of 2 seconds, an untouched slider is gone about 2.48 seconds after Show: 0.24
    /// in, 2 waiting, 0.24 out.
    /// </summary>
    private void HideAfterPause() => SlideTo(_hiddenX, _autoHideIntervalSec);

    private Motion SlideTo(float x, float delay = 0)
    {
        _slide?.Kill();
        return _slide = SceneObject.Rect!.AnchoredMoveToX(x, SLIDE_DURATION).After(delay).InRealTime().Play();
    }
}
