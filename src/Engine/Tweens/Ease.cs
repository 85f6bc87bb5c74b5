/*
 * Wraps a curve from passed time to passed way, which tweens and sequences ask through At. Out
 * mirrors a curve and InOut joins it to its mirror image, so one formula serves three easings.
 * Statics are set from top to bottom: a curve must stand above those made from it, and ByName,
 * where TryParse looks names up, below them all.
 */
using System.Diagnostics.CodeAnalysis;
using System.Reflection;

namespace Engine.Tweens;

/// <summary>How a motion spreads over its time: maps the passed part of the time to the passed part of the way.</summary>
public readonly struct Ease(Func<float, float> curve) : IParsable<Ease>
{
    private const float OVERSHOOT = 1.70158f;

    private readonly Func<float, float>? _curve = curve;

    /// <summary>
    /// Has no curve at all, so an Ease left at its default is linear too.
    /// </summary>
    public static Ease Linear => default;

    public static Ease InSine { get; } = new(static t => 1f - MathF.Cos(t * MathF.PI / 2f));

    public static Ease OutSine { get; } = Out(InSine);

    public static Ease InOutSine { get; } = InOut(InSine);

    public static Ease InQuad { get; } = Power(2);

    public static Ease OutQuad { get; } = Out(InQuad);

    public static Ease InOutQuad { get; } = InOut(InQuad);

    public static Ease InCubic { get; } = Power(3);

    public static Ease OutCubic { get; } = Out(InCubic);

    public static Ease InOutCubic { get; } = InOut(InCubic);

    public static Ease InQuart { get; } = Power(4);

    public static Ease OutQuart { get; } = Out(InQuart);

    public static Ease InOutQuart { get; } = InOut(InQuart);

    public static Ease InQuint { get; } = Power(5);

    public static Ease OutQuint { get; } = Out(InQuint);

    public static Ease InOutQuint { get; } = InOut(InQuint);

    public static Ease InExpo { get; } = new(static t => t <= 0f ? 0f : MathF.Pow(2f, 10f * (t - 1f)));

    public static Ease OutExpo { get; } = Out(InExpo);

    public static Ease InOutExpo { get; } = InOut(InExpo);

    public static Ease InCirc { get; } = new(static t => 1f - MathF.Sqrt(MathF.Max(0f, 1f - t * t)));

    public static Ease OutCirc { get; } = Out(InCirc);

    public static Ease InOutCirc { get; } = InOut(InCirc);

    /// <summary>
    /// Dips below 0 before it rises: at 0.5 it gives about -0.088, at 1 the goal.
    /// </summary>
    public static Ease InBack { get; } = new(static t => t * t * ((OVERSHOOT + 1f) * t - OVERSHOOT));

    public static Ease OutBack { get; } = Out(InBack);

    public static Ease InOutBack { get; } = InOut(InBack);

    public static Ease InElastic { get; } =
        new(static t => t is <= 0f or >= 1f ? t : -MathF.Pow(2f, 10f * (t - 1f)) * MathF.Sin((t - 1.075f) * MathF.Tau / 0.3f));

    public static Ease OutElastic { get; } = Out(InElastic);

    public static Ease InOutElastic { get; } = InOut(InElastic);

    /// <summary>
    /// The arms compare the t passed in, then shift it before it is squared, as operands run from
    /// left to right. At 0.5 the second arm gets t = -0.045 and gives 0.016 + 0.75 = 0.766.
    /// </summary>
    public static Ease OutBounce { get; } = new(static t => t switch
    {
        < 1f / 2.75f => 7.5625f * t * t,
        < 2f / 2.75f => 7.5625f * (t -= 1.5f / 2.75f) * t + 0.75f,
        < 2.5f / 2.75f => 7.5625f * (t -= 2.25f / 2.75f) * t + 0.9375f,
        _ => 7.5625f * (t -= 2.625f / 2.75f) * t + 0.984375f,
    });

    public static Ease InBounce { get; } = Out(OutBounce);

    public static Ease InOutBounce { get; } = InOut(InBounce);

    public bool IsLinear => _curve is null;

    /// <summary>
    /// Holds the values as they are at this moment, so a curve set later would be stored as linear.
    /// A public static property of another type would fail the cast.
    /// </summary>
    private static Dictionary<string, Ease> ByName { get; } = typeof(Ease)
        .GetProperties(BindingFlags.Public | BindingFlags.Static)
        .ToDictionary(property => property.Name, property => (Ease)property.GetValue(null)!, StringComparer.OrdinalIgnoreCase);

    public static Ease Parse(string name, IFormatProvider? provider = null) =>
        TryParse(name, provider, out var ease) ? ease : throw new FormatException($"'{name}' is no easing such as OutCubic.");

    /// <summary>
    /// Drops hyphens and ignores case, so out-cubic finds OutCubic. Null or an unknown name gives
    /// false and a linear ease.
    /// </summary>
    public static bool TryParse([NotNullWhen(true)] string? name, IFormatProvider? provider, out Ease ease) =>
        ByName.TryGetValue(name?.Replace("-", "") ?? "", out ease);

    public float At(float time) => _curve is null ? time : _curve(time);

    private static Ease Power(int power) => new(t => MathF.Pow(t, power));

    /// <summary>
    /// Out(InQuad) at 0.25 is 1 - 0.75 * 0.75 = 0.4375. Mirroring twice leads back, which is how
    /// InBounce comes from OutBounce.
    /// </summary>
    private static Ease Out(Ease into) => new(t => 1f - into.At(1f - t));

    /// <summary>
    /// InOut(InQuad) gives 0.125 at 0.25 and 0.875 at 0.75.
    /// </summary>
    private static Ease InOut(Ease into) => new(t => t < 0.5f ? into.At(t * 2f) / 2f : 1f - into.At(2f - t * 2f) / 2f);
}
