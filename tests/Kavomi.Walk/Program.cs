using Kavomi.Walk;
using System.Globalization;

// ./run walk [NAME…]: each walk runs in a process of its own, since a process has one window.
if (args is ["--here", var only])
{
    if (double.TryParse(Environment.GetEnvironmentVariable(Walk.LOST_ANSWERS), CultureInfo.InvariantCulture, out var share))
        _ = new PoorLine { LostShare = share };
    return Walk.Named(only).TryRun() ? 0 : 1;
}

if (args.Except(Walk.Names).FirstOrDefault() is { } unknown)
{
    Console.Error.WriteLine($"There is no walk '{unknown}'. These are there: {string.Join(' ', Walk.Names)}");
    return 2;
}

// Some take long, and some lead to other pages at every run: they are asked for by name and hold up no change.
var usual = Walk.Names.Where(name => !name.StartsWith("random-", StringComparison.Ordinal) && !Walk.IsSearch(name) && name is not "place-films")
    .OrderBy(name => name is not ("exits" or "sample-levels" or "languages" or "assets" or "stage")); // the longest first, or all wait for one at the end
return await WalkRunner.RunAsync(args.Length > 0 ? args : [.. usual]) ? 0 : 1;
