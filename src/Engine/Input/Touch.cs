using System.Numerics;

namespace Engine.Input;

public enum TouchPhase
{
    Began,
    Moved,
    Stationary,
    Ended,

    /// <summary>Taken away by the system; it counts as no tap.</summary>
    Canceled,
}

/// <summary>One finger, or the mouse with its button pressed. Positions are screen units from the lower left corner.</summary>
public sealed class Touch
{
    /// <summary>The left mouse button is 0, fingers count from 1.</summary>
    public long Id { get; init; }

    public TouchPhase Phase { get; internal set; }

    public Vector2 Position { get; internal set; }

    /// <summary>Where it was in the last frame.</summary>
    public Vector2 PreviousPosition { get; internal set; }

    public Vector2 PressPosition { get; init; }

    /// <summary>Made from the wheel of a mouse; it presses nothing.</summary>
    public bool IsFromWheel { get; internal init; }

    public Vector2 Delta => Position - PreviousPosition;

    public bool IsOver => Phase is TouchPhase.Ended or TouchPhase.Canceled;
}
