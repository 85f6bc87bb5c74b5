using System.Diagnostics;
using Engine.Windowing;
using SkiaSharp;

// Both compiled as ./run does it.
// From the start of the process to the first picture, against an empty window of the same libraries.
// dotnet run -p:CompileAhead=true --project bench/Start.Bench
// From there to the first video of a user who is signed in. Goal: 3 s on 8 cores.
// dotnet run -p:CompileAhead=true --project bench/Start.Bench video
const int RUNS = 9;

switch (args)
{
    case ["video"]:
        new FirstVideo().TryRun();
        return;
    case [FirstVideo.ARGUMENT]:
        FirstVideo.Show();
        return;
}

if (args is ["--empty", var file])
{
    using var window = new GameWindow("Empty", offscreen: true);
    window.Surface.Canvas.Clear(SKColors.Black);
    window.SaveScreenshot(file);
    return;
}

var folder = Directory.CreateTempSubdirectory("start-bench-");
var picture = Path.Combine(folder.FullName, "picture.png");
Environment.SetEnvironmentVariable("KAVOMI_DATA", folder.FullName);
var empty = Measure("Start.Bench.dll", "--empty", picture);
var program = Measure("Kavomi.dll", "--offscreen", "--screenshot", picture, "--after", "0");
folder.Delete(recursive: true);
Report($"the program ({program:F0} ms) against an empty window ({empty:F0} ms)", program / empty, 1.5);

double Measure(string assembly, params string[] arguments)
{
    var times = new List<double>();
    for (var run = 0; run < RUNS; run++)
    {
        var watch = Stopwatch.StartNew();
        var dotnet = Environment.ProcessPath is { } path && path.EndsWith("dotnet") ? path : "dotnet";
        using var process = Process.Start(dotnet, [Path.Combine(AppContext.BaseDirectory, assembly), .. arguments]);
        while (!File.Exists(picture) && !process.HasExited) Thread.Sleep(1);
        times.Add(watch.Elapsed.TotalMilliseconds);
        process.WaitForExit();
        File.Delete(picture);
    }

    return Median(times);
}
