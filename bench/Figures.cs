/// <summary>How every benchmark tells what it has measured.</summary>
internal static class Figures
{
    public static void Report(string what, double figure, double limit, bool isLeast = false)
    {
        var isMet = isLeast ? figure >= limit : figure <= limit;
        Console.WriteLine($"{(isMet ? "ok  " : "MISS")} {what}: {figure:0.###} (at {(isLeast ? "least" : "most")} {limit:0.##})");
    }

    public static double Median(IEnumerable<double> figures) =>
        figures.Order().ToArray() is { Length: > 0 } sorted ? sorted[sorted.Length / 2] : 0;
}
