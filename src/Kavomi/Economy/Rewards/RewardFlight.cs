/*
 * Sends copies of one icon out from a point and on into a counter. The static Play lays several
 * flights on one spiral and gives each its own hover points. The private Play then clears what is
 * still running, fills the pool of icons and has Fly start one sequence for each. All sequences
 * are tied to the component, so Stop can end them together, before a new flight and when the
 * component is disabled.
 */
using System.Numerics;
using Engine.Tweens;
using Extensions;

namespace UIManaging.Pages.Tasks.RewardPopUp;

/// <summary>A handful of icons that spring out, hover, and dart one after the other into a counter.</summary>
public sealed class RewardFlight : Component
{
    private const int ICON_COUNT = 12;
    private const float ICON_SPACING = 65;
    /// <summary>
    /// The golden angle in radians, about 137.5 degrees: neighbouring places on the spiral do not
    /// line up in spokes.
    /// </summary>
    private const float GOLDEN_ANGLE = 2.39996f;
    private const float SPRING_SECONDS = 0.5f;
    private const float DART_SECONDS = 0.6f;
    private const float ARRIVAL_SCALE = 0.5f;

    private static readonly Vector2 DEFAULT_TARGET = new(Screen.WIDTH * 0.7f, Screen.HEIGHT - 80);

    [Expected] private Icon _icon = null!;

    private readonly List<Icon> _icons = [];

    /// <summary>Several flights from one place share a spiral, so that no icon hides another.</summary>
    public static void Play(
        Vector2 origin, IReadOnlyList<(RewardFlight Flight, RectTransform? Target)> flights, float firstArrival, float lastArrival)
    {
        var firstAngle = Random.Shared.NextSingle() * MathF.Tau;
        foreach (var (index, (flight, target)) in flights.Index())
            flight.Play(origin, target, firstArrival, lastArrival, i => GetHover(i * flights.Count + index));

        Vector2 GetHover(int place)
        {
            // Flights take places in turn: of two, the first gets 0, 2, 4 and the second 1, 3, 5.
            // The root keeps the density even: place 0 lies 65 from the origin, place 3 lies 130.
            var (sin, cos) = MathF.SinCos(firstAngle + place * GOLDEN_ANGLE);
            return origin + new Vector2(cos, sin) * ICON_SPACING * MathF.Sqrt(place + 1f);
        }
    }

    private void Play(Vector2 origin, RectTransform? target, float firstArrival, float lastArrival, Func<int, Vector2> getHover)
    {
        // The pooled icons are used again, so their old sequences must end before new ones move
        // them.
        Stop();
        while (_icons.Count < ICON_COUNT) _icons.Add(_icon.SceneObject.Copy(Transform).GetComponent<Icon>()!);

        for (var i = 0; i < ICON_COUNT; i++)
            Fly(_icons[i], origin, getHover(i), target, float.Lerp(firstArrival, lastArrival, i / (ICON_COUNT - 1f)));
    }

    protected override void OnDisabled() => Stop();

    private static void Bump(RectTransform? target)
    {
        if (target == null) return;

        // The next icon may land before the last bump has ended; two scale tweens would then fight
        // over the target.
        MotionRunner.KillAllOf(target);
        target.ScaleTo(1, 0.2).From(new Vector3(1.35f)).InRealTime().Play();
    }

    private void Fly(Icon icon, Vector2 origin, Vector2 hover, RectTransform? target, float arrival)
    {
        var transform = icon.Transform;
        var goal = target != null ? target.GetWorldRect().Center : DEFAULT_TARGET;
        (transform.Position, transform.LocalScale) = (new Vector3(origin, 0), Vector3.Zero);
        icon.SetActive(true);

        // The spring is never cut short: an arrival of 1.5 starts the dart at 0.9, but one of 0.8
        // starts it at 0.5 and lands at 1.1.
        var dartStart = Math.Max(arrival - DART_SECONDS, SPRING_SECONDS);
        new Sequence()
            .Insert(0, transform.MoveTo(new Vector3(hover, 0), dartStart).With(Ease.OutQuint))
            .Insert(0, transform.ScaleTo(1, SPRING_SECONDS).With(Ease.OutBack))
            .Insert(dartStart, transform.MoveTo(new Vector3(goal, 0), DART_SECONDS).With(Ease.InBack))
            .Insert(dartStart, transform.ScaleTo(ARRIVAL_SCALE, DART_SECONDS).With(Ease.InCubic))
            .For(this).InRealTime().OnComplete(() =>
            {
                icon.SetActive(false);
                Bump(target);
            }).Play();
    }

    private void Stop()
    {
        MotionRunner.KillAllOf(this);
        foreach (var icon in _icons.Where(icon => icon != null)) icon.SetActive(false);
    }
}
