using System.Numerics;

namespace Engine.UI;

/// <summary>How fast a finger moves, from where it was during the last moments. A finger that rested has no speed.</summary>
internal sealed class VelocityTracker
{
    private const double WINDOW_SECONDS = 0.1;
    private const double REST_SECONDS = 0.05;

    private readonly Queue<(double Time, Vector2 Position)> _places = new();
    private (double Time, Vector2 Position) _last;

    /// <summary>Units a second, up and right positive.</summary>
    public Vector2 Velocity
    {
        get
        {
            if (_places.Count < 2 || Time.UnscaledNow - _last.Time > REST_SECONDS + Time.UnscaledDeltaTime) return Vector2.Zero;

            var first = _places.Peek();
            return _last.Time > first.Time ? (_last.Position - first.Position) / (float)(_last.Time - first.Time) : Vector2.Zero;
        }
    }

    public void Start(Vector2 position)
    {
        _places.Clear();
        Add(position);
    }

    public void Follow(Vector2 position)
    {
        if (position == _last.Position) return;

        // After a rest the way goes on from where the finger lay, not from where it came.
        if (Time.UnscaledNow - _last.Time > WINDOW_SECONDS)
        {
            _places.Clear();
            _places.Enqueue((Time.UnscaledNow - Time.UnscaledDeltaTime, _last.Position));
        }

        Add(position);
        while (_places.Count > 2 && _places.Peek().Time < Time.UnscaledNow - WINDOW_SECONDS) _places.Dequeue();
    }

    private void Add(Vector2 position)
    {
        _last = (Time.UnscaledNow, position);
        _places.Enqueue(_last);
    }
}
