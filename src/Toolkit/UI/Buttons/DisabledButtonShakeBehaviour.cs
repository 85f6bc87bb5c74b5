/*
 * Remembers at the press whether the button was usable, and at the release plays a short sideways
 * shake and raises OnNonInteractableClick if it was unusable both times.
 */
using Engine.Tweens;

namespace UIManaging.Animated.Behaviours;

/// <summary>Shakes a button that is tapped while it cannot be used.</summary>
public sealed class DisabledButtonShakeBehaviour : Component, IPointerDownHandler, IPointerUpHandler
{
    private const double STEP_SECONDS = 0.066;
    private static readonly float[] OFFSETS = [15, 0, -15, 0, 15, 0];

    [Expected] private Button _button = null!;

    private Motion? _shake;
    private bool _wasInteractable;

    [Optional] public UIEvent OnNonInteractableClick { get; set; } = new();

    public void OnPointerDown(PointerData pointer) => _wasInteractable = _button.Interactable;

    public void OnPointerUp(PointerData pointer)
    {
        // A button that was usable at the press does not shake, even if it has been switched off
        // since. Nor does a shake start during another, when X would be read away from its resting
        // place.
        if (_button.Interactable || _wasInteractable || _shake is { IsPlaying: true }) return;

        var rect = SceneObject.Rect!;
        var shake = new Sequence();
        // X is read while the steps are built, before they move anything: from 100 they go to 115,
        // 100, 85, 100, 115 and back to 100.
        foreach (var offset in OFFSETS)
            shake.Append(rect.AnchoredMoveToX(rect.AnchoredPosition.X + offset, STEP_SECONDS).With(Ease.OutElastic));
        _shake = shake.For(this).Play();
        OnNonInteractableClick.Invoke();
    }
}
