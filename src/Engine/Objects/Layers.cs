namespace Engine;

/// <summary>The 32 named layers by which cameras and lights choose what they show.</summary>
public static class Layers
{
    private static readonly string[] NAMES =
        ["Default", "UI", "", "", "", "", "", "", "Environment", "Character0", "Character1", "Character2"];

    /// <summary>The number of a layer; a number is taken as it is.</summary>
    public static int Find(string name)
    {
        if (int.TryParse(name, out var number) && number is >= 0 and < 32) return number;
        var found = name.Length == 0 ? -1 : Array.IndexOf(NAMES, name);
        return found >= 0 ? found : throw new FormatException($"there is no layer '{name}'");
    }

    public static int MaskOf(params string[] names) => names.Aggregate(0, (mask, name) => mask | (1 << Find(name)));
}
