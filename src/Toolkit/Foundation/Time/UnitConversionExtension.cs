namespace Extensions;

/// <summary>Converts between the units people see and the whole numbers that the level model stores.</summary>
public static class UnitConversionExtension
{
    public static int ToMilli(this float units) => (int)(units * 1000);

    /// <summary>For what is stored and read again by turns: <see cref="ToMilli(float)"/> would lose a thousandth now and then.</summary>
    public static int ToNearestMilli(this float units) => (int)MathF.Round(units * 1000);

    public static int ToMilli(this int units) => units * 1000;

    public static long ToMilli(this long units) => units * 1000;

    /// <summary>A share of 0 to 1 as the stored percentage.</summary>
    public static int ToHecto(this float units) => (int)(units * 100);

    /// <summary>A stored percentage as a share of 0 to 1.</summary>
    public static float ToHecto(this int units) => units / 100f;

    public static float ToKilo(this float units) => units / 1000;

    public static float ToKilo(this int units) => units / 1000f;

    public static float ToKilo(this long units) => units / 1000f;

    public static float ToKilo(this long? units) => (units ?? 0).ToKilo();
}
