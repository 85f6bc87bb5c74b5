using Kavomi.Walk;

// ./run walk [NAME…]: each walk runs in a process of its own, since a process has one window.
if (args is ["--here", var only]) return Walk.Named(only).TryRun() ? 0 : 1;

if (args.Except(Walk.Names).FirstOrDefault() is { } unknown)
{
    Console.Error.WriteLine($"There is no walk '{unknown}'. These are there: {string.Join(' ', Walk.Names)}");
    return 2;
}

// Chance leads the one to other pages at every run, and the other films for minutes: they are asked for by name and hold up no change.
return await WalkRunner.RunAsync(args.Length > 0 ? args : [.. Walk.Names.Except(["random", "place-films"])]) ? 0 : 1;
