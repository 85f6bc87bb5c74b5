namespace Engine;

public static class Smoothing
{
    /// <summary>Goes from 0 to 1 as evenly growing time does, but starts and ends softly.</summary>
    public static float SmoothStep(float share)
    {
        share = Math.Clamp(share, 0, 1);
        return share * share * (3 - 2 * share);
    }

    /// <summary>Moves towards a target as a damped spring does that never overshoots.</summary>
    /// <param name="speed">Kept by the caller from step to step.</param>
    /// <param name="smoothTime">About how many seconds the way takes.</param>
    public static float SmoothDamp(
        float current, float target, ref float speed, float smoothTime, float deltaTime, float maxSpeed = float.PositiveInfinity)
    {
        if (deltaTime <= 0) return current;

        smoothTime = MathF.Max(smoothTime, 0.0001f);
        var stiffness = 2 / smoothTime;
        var x = stiffness * deltaTime;
        var decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
        var reach = maxSpeed * smoothTime;
        var way = Math.Clamp(current - target, -reach, reach);
        var goal = current - way;
        var pull = (speed + stiffness * way) * deltaTime;
        speed = (speed - stiffness * pull) * decay;
        var next = goal + (way + pull) * decay;
        if (target > current != next > target) return next;

        speed = 0;
        return target;
    }
}
