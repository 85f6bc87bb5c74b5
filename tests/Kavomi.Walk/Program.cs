using Kavomi.Walk;

// ./run walk [NAME…]: each walk runs in a process of its own, since a process has one window.
if (args is ["--here", var only]) return Walk.Named(only).TryRun() ? 0 : 1;

if (args.Except(Walk.Names).FirstOrDefault() is { } unknown)
{
    Console.Error.WriteLine($"There is no walk '{unknown}'. These are there: {string.Join(' ', Walk.Names)}");
    return 2;
}

// Chance leads that one to other places at every run, so it is asked for by name and holds up no change.
return await WalkRunner.RunAsync(args.Length > 0 ? args : [.. Walk.Names.Except(["random"])]) ? 0 : 1;
