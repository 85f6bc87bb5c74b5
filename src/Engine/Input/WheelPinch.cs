/*
 * Turns wheel steps into two made-up touches that start above and below the mouse and glide apart
 * or together. Turn only moves the goal; Step begins the pair in the list it is given, then brings
 * the reach nearer to the goal at each call until the gesture ends.
 */
using System.Numerics;

namespace Engine.Input;

/// <summary>Lets the wheel part and close two fingers about the mouse, for all that reads touches.</summary>
internal sealed class WheelPinch
{
    private const long UPPER_FINGER = -3;
    private const long LOWER_FINGER = -4;
    private const float FIRST_REACH = 200f;
    private const float SHORTEST_REACH = 60f;
    private const float LONGEST_REACH = 700f;
    private const float GROWTH_PER_STEP = 1.15f;

    /// <summary>Fingers on a touchpad make a step of each ten pixels.</summary>
    private const float TOUCHPAD_PART = 0.25f;

    private const double REST_SECONDS = 0.25;

    private Vector2 _middle;
    private float _reach;
    private float _goal;
    private double _lastTurn;
    private Touch? _upper;
    private Touch? _lower;

    public void Turn(Vector2 position, float steps, bool isTouchpad)
    {
        if (_upper is null) (_middle, _reach, _goal) = (position, FIRST_REACH, FIRST_REACH);
        // Steps multiply, so equal turns up and down cancel out: from 200, one wheel step gives
        // 230 and one touchpad step about 207.
        _goal *= MathF.Pow(GROWTH_PER_STEP, isTouchpad ? steps * TOUCHPAD_PART : steps);
        _lastTurn = Time.UnscaledNow;
    }

    public void Step(List<Touch> touches)
    {
        if (_upper is null || _lower is null)
        {
            // No turn is waiting; both are 0 before the first one.
            if (_goal == _reach) return;

            touches.Add(_upper = Begin(UPPER_FINGER, _reach));
            touches.Add(_lower = Begin(LOWER_FINGER, -_reach));
            return;
        }

        // Judged by the reach before this move, so the pair ends one call after it has passed a
        // limit.
        var isOver = _reach is < SHORTEST_REACH or > LONGEST_REACH || Time.UnscaledNow - _lastTurn > REST_SECONDS;
        // Halves the gap, 200 to 215 to 222.5 for a goal of 230, and closes it once it is below 1.
        _reach = Math.Abs(_goal - _reach) < 1 ? _goal : float.Lerp(_reach, _goal, 0.5f);
        Move(_upper, _reach, isOver);
        Move(_lower, -_reach, isOver);
        // With the goal at the reach, no new pair begins before another Turn.
        if (isOver) (_upper, _lower, _goal) = (null, null, _reach);
    }

    private Touch Begin(long id, float reach)
    {
        var position = _middle + new Vector2(0, reach);
        return new Touch { Id = id, Position = position, PreviousPosition = position, PressPosition = position, IsFromWheel = true };
    }

    private void Move(Touch touch, float reach, bool isOver)
    {
        var position = _middle + new Vector2(0, reach);
        touch.Phase = isOver ? TouchPhase.Ended : position != touch.Position ? TouchPhase.Moved : TouchPhase.Stationary;
        touch.Position = position;
    }
}
