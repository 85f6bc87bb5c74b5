using System.Numerics;
using Engine.Tweens;
using Extensions;

namespace UIManaging.Pages.LevelEditor;

/// <summary>A curtain that sweeps in from the left and out to the right.</summary>
public sealed class ShuffleOverlay : Component
{
    private const float HIDE_DELAY = 0.25f;

    [Optional] private float _slideDuration = 0.25f;

    private Motion? _slide;

    private RectTransform Rect => SceneObject.Rect!;

    public void Show()
    {
        _slide?.Kill();
        if (!SceneObject.IsActive) Rect.AnchoredPosition = new Vector2(-Rect.Width, 0);
        SceneObject.SetActive(true);
        _slide = Rect.AnchoredMoveToX(0, _slideDuration).With(Ease.OutSine).Play();
    }

    public void Hide()
    {
        // The slide in is not stopped: a shuffle that is over at once still lets the curtain arrive.
        _slide = Rect.AnchoredMoveToX(Rect.Width, _slideDuration).From(0).With(Ease.InSine).After(HIDE_DELAY)
            .OnComplete(() => SceneObject.SetActive(false)).Play();
    }

    protected override void OnDisabled() => _slide?.Kill();
}
