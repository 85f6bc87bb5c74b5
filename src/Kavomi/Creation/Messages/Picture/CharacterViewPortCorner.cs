/*
 * Turns the page's shared pan gesture into drags of a single corner handle. Each handle hears each
 * pan, decides when it begins whether the pan is its own, and then passes it on through Dragging
 * with itself as the sender. Once it has reported the end, it ignores the rest of that pan.
 */
using System.Numerics;

namespace UIManaging.Pages.VideoMessage;

public enum CornerType
{
    UpperLeft = 0,
    UpperRight = 1,
    BottomLeft = 2,
    BottomRight = 3,
}

public readonly record struct ViewPortDragData(CharacterViewPortCorner Corner, Vector2 CurrentPosition, GestureState State);

/// <summary>A handle at a corner of the character's frame. It reports a drag that began on it until that ends in any way.</summary>
public sealed class CharacterViewPortCorner : Component
{
    [Inject] private IVideoMessagePageGesturesControl _gesturesControl = null!;

    private bool _draggingOverViewPort;

    public event Action<ViewPortDragData>? Dragging;

    [Optional] public CornerType CornerType { get; private set; }

    public RectTransform RectTransform => SceneObject.Rect!;

    protected override void OnCreated() => _gesturesControl.PanGestureStateChanged += OnPan;

    protected override void OnDestroyed() => _gesturesControl.PanGestureStateChanged -= OnPan;

    protected override void OnDisabled() => _draggingOverViewPort = false;

    private void OnPan(PanGestureRecognizer pan)
    {
        // Decided only when the pan begins, so a finger that starts elsewhere and slides over the
        // handle doesn't grab it.
        if (pan.State == GestureState.Began)
            _draggingOverViewPort = IsActiveAndEnabled && pan.TouchCount == 1 && RectTransform.Contains(pan.StartPoint);
        if (!_draggingOverViewPort) return;

        // A second finger ends the drag: Executing with two touches goes out as Ended, and so does
        // a state such as a failure.
        var state = pan.State is GestureState.Began or GestureState.Executing && pan.TouchCount == 1 ? pan.State : GestureState.Ended;
        _draggingOverViewPort = state != GestureState.Ended;
        Dragging?.Invoke(new ViewPortDragData(this, pan.FocusPoint, state));
    }
}
