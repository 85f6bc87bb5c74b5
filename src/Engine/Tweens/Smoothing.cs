namespace Engine.Tweens;

/// <summary>Follows a goal that moves, without jerks and without swinging past it.</summary>
public static class Smoothing
{
    /// <param name="current">Where it is now.</param>
    /// <param name="goal">Where it should get.</param>
    /// <param name="velocity">Its speed, kept by the caller from step to step.</param>
    /// <param name="smoothTime">About the seconds that it stays behind.</param>
    /// <param name="seconds">The length of this step.</param>
    public static float Damp(float current, float goal, ref float velocity, float smoothTime, float seconds)
    {
        var stiffness = 2f / MathF.Max(smoothTime, 0.0001f);
        var decay = MathF.Exp(-stiffness * seconds);
        var distance = current - goal;
        var push = (velocity + stiffness * distance) * seconds;
        velocity = (velocity - stiffness * push) * decay;
        return goal + (distance + push) * decay;
    }
}
