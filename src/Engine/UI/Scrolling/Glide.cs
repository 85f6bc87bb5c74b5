namespace Engine.UI;

/// <summary>
/// How content moves on by itself along one axis: it loses speed evenly, springs back from beyond its edges, and
/// draws towards a goal when it has one. The steps are exact, so the way is the same at any frame rate.
/// </summary>
internal struct Glide
{
    /// <summary>How much of the speed is lost in a second, as the exponent of e.</summary>
    public const float FRICTION = 2f;

    private const float EDGE_PULL = 11f;
    private const float GOAL_PULL = 14f;
    private const float SLOWEST = 15f;
    private const float NEAR = 0.5f;
    private const float ROUNDING = 0.01f;

    /// <summary>Units a second, towards the end positive.</summary>
    public float Speed;

    public float? Goal;

    /// <summary>Where the content comes to rest when nothing stops it.</summary>
    public readonly float RestFrom(float position) => position + Speed / FRICTION;

    /// <summary>The position after a time, for content that rests between the start and the end.</summary>
    public float Step(float position, float start, float end, bool isElastic, float seconds)
    {
        if (Goal is { } goal)
        {
            position = Pull(position, goal, GOAL_PULL, seconds);
            if (Speed == 0) Goal = null;
            return position;
        }

        if (position < start - ROUNDING || position > end + ROUNDING)
        {
            var edge = Math.Clamp(position, start, end);
            if (isElastic) return Pull(position, edge, EDGE_PULL, seconds);

            Speed = 0;
            return edge;
        }

        var kept = MathF.Exp(-FRICTION * seconds);
        var next = position + Speed * (1 - kept) / FRICTION;
        if (Speed != 0 && (next < start || next > end)) return Cross(position, Math.Clamp(next, start, end), isElastic, seconds);

        position = next;
        Speed *= kept;
        if (Math.Abs(Speed) < SLOWEST) Speed = 0;
        return position;
    }

    /// <summary>
    /// Reaches an edge within the step, and spends only the rest of it beyond. A slow frame would throw the content far out.
    /// </summary>
    private float Cross(float position, float edge, bool isElastic, float seconds)
    {
        var speedAtEdge = Speed - FRICTION * (edge - position);
        var secondsToEdge = MathF.Log(Speed / speedAtEdge) / FRICTION;
        Speed = isElastic ? speedAtEdge : 0;
        return isElastic ? Pull(edge, edge, EDGE_PULL, seconds - secondsToEdge) : edge;
    }

    /// <summary>A spring that is damped just enough not to swing.</summary>
    private float Pull(float position, float goal, float strength, float seconds)
    {
        var away = position - goal;
        var drive = Speed + strength * away;
        var fade = MathF.Exp(-strength * seconds);
        away = (away + drive * seconds) * fade;
        Speed = drive * fade - strength * away;
        if (Math.Abs(away) > NEAR || Math.Abs(Speed) > SLOWEST) return goal + away;

        Speed = 0;
        return goal;
    }
}

/// <summary>Content pulled past its edge follows the finger ever less, as if on a rubber band.</summary>
internal static class RubberBand
{
    private const float GIVE = 0.55f;

    /// <summary>Where the content shows for a place of the finger.</summary>
    public static float Stretch(float position, float range, float viewLength)
    {
        var edge = Math.Clamp(position, 0, range);
        var pulled = Math.Abs(position - edge);
        if (pulled == 0 || viewLength <= 0) return edge;

        return edge + Math.Sign(position - edge) * viewLength * (1 - 1 / (pulled * GIVE / viewLength + 1));
    }

    /// <summary>The place of the finger for where the content shows.</summary>
    public static float Release(float shown, float range, float viewLength)
    {
        var edge = Math.Clamp(shown, 0, range);
        return edge + Math.Sign(shown - edge) * viewLength / GIVE * (1 / (1 - Tension(shown, range, viewLength)) - 1);
    }

    /// <summary>How fast the content moves there, compared with the finger.</summary>
    public static float SpeedAt(float shown, float range, float viewLength)
    {
        var rest = 1 - Tension(shown, range, viewLength);
        return rest >= 1 ? 1 : GIVE * rest * rest;
    }

    private static float Tension(float shown, float range, float viewLength) =>
        Math.Min(Math.Abs(shown - Math.Clamp(shown, 0, range)) / Math.Max(viewLength, 1), 0.95f);
}
