/*
 * Holds the settings of a fade, a slide and a scaling, and turns them into motions. The
 * To...Sequence methods only build a motion; whoever asks for it has to start it. They set no
 * start value either, which is why SetStartScale stands apart and the slides' owners place the
 * target themselves. CalculatePositions and WayOut derive the place out of sight from a
 * rectangle's size.
 */
using System.Numerics;
using Engine.Tweens;

namespace UIManaging.Animated.Behaviours;

/// <summary>How a graphic or a group comes into sight and goes again.</summary>
public sealed class FadeInOutModel
{
    [Optional] public Graphic? Graphic { get; set; }

    [Optional] public CanvasGroup? CanvasGroup { get; set; }

    [Optional] public float DelayIn { get; set; }

    [Optional] public float TimeIn { get; set; } = 0.4f;

    [Optional] public float AlphaTargetIn { get; set; } = 1f;

    [Optional] public float DelayOut { get; set; }

    [Optional] public float TimeOut { get; set; } = 0.4f;

    [Optional] public float AlphaTargetOut { get; set; }

    [Optional] public Ease Ease { get; set; } = Ease.InOutQuad;

    public Motion ToInSequence() => Fade(AlphaTargetIn, TimeIn, DelayIn);

    public Motion ToOutSequence() => Fade(AlphaTargetOut, TimeOut, DelayOut);

    private Motion Fade(float alpha, float time, float delay)
    {
        // The group wins when both are set; at least one of the two must be.
        var fade = CanvasGroup != null ? CanvasGroup.FadeTo(alpha, time) : Graphic!.FadeTo(alpha, time);
        // A negative delay counts as none.
        return fade.With(Ease).After(Math.Max(delay, 0f));
    }
}

/// <summary>A place of rest, and one beside it out of sight.</summary>
public sealed class SlideInOutModel
{
    public enum MovementDirection
    {
        FromLeft = 0,
        FromRight = 1,
        FromTop = 2,
        FromBottom = 3,
    }

    [Expected] public RectTransform Target { get; set; } = null!;

    [Optional] public MovementDirection SlideInDirection { get; set; }

    [Optional] public float Time { get; set; } = 0.4f;

    [Optional] public Ease Ease { get; set; } = Ease.InOutQuad;

    [Optional] public Vector2 InTargetPosition { get; set; }

    [Optional] public Vector2 OutTargetPosition { get; set; }

    public Motion ToInSequence() => Target.AnchoredMoveTo(InTargetPosition, Time).With(Ease);

    public Motion ToOutSequence() => Target.AnchoredMoveTo(OutTargetPosition, Time).With(Ease);

    /// <summary>Takes where the target is now as its place of rest, and its own size as the way out.</summary>
    public void CalculatePositions()
    {
        // Overwrites both places. Called while the target is out, it would take that as the place
        // of rest.
        InTargetPosition = Target.AnchoredPosition;
        // At rest at (20, 50), 300 wide and coming from the left, the way out is (-300, 0) and the
        // place outside (-280, 50).
        OutTargetPosition = InTargetPosition + WayOut(SlideInDirection, Target.Size);
    }

    /// <summary>
    /// Exactly one width or height to the side named; y grows upwards. The last case covers
    /// FromBottom and any value not listed.
    /// </summary>
    public static Vector2 WayOut(MovementDirection direction, Vector2 size) => direction switch
    {
        MovementDirection.FromLeft => new Vector2(-size.X, 0f),
        MovementDirection.FromRight => new Vector2(size.X, 0f),
        MovementDirection.FromTop => new Vector2(0f, size.Y),
        _ => new Vector2(0f, -size.Y),
    };
}

/// <summary>A change of size.</summary>
public sealed class ScaleModel
{
    [Expected] public RectTransform Target { get; set; } = null!;

    [Optional] public float Time { get; set; } = 0.2f;

    [Optional] public Ease Ease { get; set; } = Ease.InOutQuad;

    /// <summary>
    /// All three axes at 1.1, so by default the target shrinks to its normal size.
    /// </summary>
    [Optional] public Vector3 StartScale { get; set; } = new(1.1f);

    [Optional] public Vector3 EndScale { get; set; } = Vector3.One;

    public void SetStartScale() => Target.LocalScale = StartScale;

    public Motion ToSequence() => Target.ScaleTo(EndScale, Time).With(Ease);
}
