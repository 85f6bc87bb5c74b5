/*
 * Ties a gesture recognizer to a component's life: enabling adds it to the dispatcher, which feeds
 * it touches, disabling removes it, and the properties write straight through to it.
 */
namespace Engine.UI;

/// <summary>A recognizer for touches on its own object, with thresholds from the document.</summary>
public abstract class GestureComponent<T> : Component where T : GestureRecognizer, new()
{
    private GestureDispatcher _dispatcher = null!;

    public T Gesture { get; } = new();

    [Optional] public int MinimumTouches { get => Gesture.MinimumTouches; set => Gesture.MinimumTouches = value; }

    protected override void OnEnabled()
    {
        // Null without a RectTransform; touches then count anywhere, unless they hit a denying
        // component.
        Gesture.View = Transform as RectTransform;
        _dispatcher = GestureDispatcher.Current;
        _dispatcher.Add(Gesture);
    }

    /// <summary>
    /// Also resets the recognizer, so a running gesture stops without raising StateUpdated.
    /// </summary>
    protected override void OnDisabled() => _dispatcher.Remove(Gesture);
}

public sealed class PanGestureComponent : GestureComponent<PanGestureRecognizer>
{
    [Optional] public float Threshold { get => Gesture.Threshold; set => Gesture.Threshold = value; }
}

public sealed class SwipeGestureComponent : GestureComponent<SwipeGestureRecognizer>
{
    [Optional] public float MinimumDistance { get => Gesture.MinimumDistance; set => Gesture.MinimumDistance = value; }

    /// <summary>
    /// Inches a second; a stroke must reach both this and the distance.
    /// </summary>
    [Optional] public float MinimumSpeed { get => Gesture.MinimumSpeed; set => Gesture.MinimumSpeed = value; }
}
