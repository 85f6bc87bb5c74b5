using System.Numerics;
using Engine;

namespace ContentBuilder.Moves;

/// <summary>
/// A track as flesh and bones would follow it: it winds up a little against its way, comes late, and swings beyond its aim before it rests.
/// </summary>
public sealed class FollowThrough
{
    private const float DAMPING = 0.62f;

    /// <summary>Below 0, so that each movement begins with a small one the other way.</summary>
    private const float RESPONSE = -0.45f;
    private const int STEPS = 6;

    /// <summary>After so many rounds a loop runs into itself.</summary>
    private const int ROUNDS = 3;

    private readonly Vector3[] _places;

    /// <param name="aim">Where the track wants to be at a time; it repeats after the length.</param>
    /// <param name="frequency">How fast it answers, in swings a second.</param>
    public FollowThrough(Func<float, Vector3> aim, float length, float frequency)
    {
        _places = new Vector3[(int)MathF.Round(length * AnimationClip.FRAMES_PER_SECOND)];
        var pace = MathF.Tau * frequency;
        const float STEP = 1f / AnimationClip.FRAMES_PER_SECOND / STEPS;
        var (place, speed, before) = (aim(0), Vector3.Zero, aim(-STEP));
        for (var step = 0; step < _places.Length * STEPS * ROUNDS; step++)
        {
            if (step % STEPS == 0) _places[step / STEPS % _places.Length] = place;

            var wanted = aim(step % (_places.Length * STEPS) * STEP);
            var push = (wanted - before) / STEP * (RESPONSE * DAMPING / pace);
            speed += (wanted + push - place - speed * (2 * DAMPING / pace)) * (pace * pace * STEP);
            place += speed * STEP;
            before = wanted;
        }
    }

    public Vector3 this[int frame] => _places[frame];
}
