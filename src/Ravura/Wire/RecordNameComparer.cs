namespace Ravura.Modules.Serialization;

/// <summary>
/// The en-US linguistic order of identifiers, on which client and server agree: letter case counts only between names
/// that are otherwise equal, "_" comes before digits, digits before letters. Written out, so that the field numbers
/// don't depend on the culture data of the machine.
/// </summary>
internal class RecordNameComparer : IComparer<string>
{
    public int Compare(string? x, string? y)
    {
        if (x is null || y is null) return (x is null ? 0 : 1) - (y is null ? 0 : 1);

        var common = Math.Min(x.Length, y.Length);
        for (var i = 0; i < common; i++)
        {
            var difference = Rank(x[i]) - Rank(y[i]);
            if (difference != 0) return difference;
        }

        return x.Length != y.Length ? x.Length - y.Length : CompareCase(x, y);
    }

    private static int Rank(char c) => c == '_' ? 0 : char.ToLowerInvariant(c);

    private static int CompareCase(string x, string y)
    {
        for (var i = 0; i < x.Length; i++)
        {
            if (x[i] != y[i]) return char.IsLower(x[i]) ? -1 : 1;
        }

        return 0;
    }
}
