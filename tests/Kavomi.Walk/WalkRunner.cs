/*
 * Runs each named walk in a child process of its own, several at a time, and gives failures a
 * second try, one by one, before they count. The public RunAsync hands every name to its private
 * namesake, which empties the picture folder, awaits RunProcessAsync, then writes the log and the
 * verdict. The child's exit status alone decides whether a walk passed. Only walks that fail
 * again, or may not be repeated, make the result false.
 */
using System.Collections.Concurrent;
using System.Diagnostics;

namespace Kavomi.Walk;

/// <summary>Runs walks side by side, and tells of each when it ends.</summary>
internal static class WalkRunner
{
    private const int CORES_FOR_A_WALK = 3;
    private const int LINES_SHOWN_OF_A_FAILURE = 40;

    private static readonly TimeSpan LONGEST_WALK = TimeSpan.FromMinutes(20);
    private static readonly TimeSpan LONGEST_SEARCH = TimeSpan.FromHours(3);

    public static async Task<bool> RunAsync(string[] names)
    {
        var failed = new ConcurrentBag<string>();
        // Rounds up, so it never falls to zero, which MaxDegreeOfParallelism refuses: 8 processors
        // give (8 + 2) / 3 = 3 walks at once, one processor gives 1.
        var atOnce = (Environment.ProcessorCount + CORES_FOR_A_WALK - 1) / CORES_FOR_A_WALK;
        await Parallel.ForEachAsync(names, new ParallelOptions { MaxDegreeOfParallelism = atOnce }, async (name, _) =>
        {
            if (!await RunAsync(name)) failed.Add(name);
        });

        // Takes and films run by the wall clock, so a crowded machine can spoil one. A real fault fails alone too.
        var failedAlone = new List<string>();
        foreach (var name in failed.Order())
        {
            // A single walk has already run alone, and a search is not repeated, so both count as
            // failed straight away.
            if (names.Length > 1 && !Walk.IsSearch(name))
            {
                // Has to come before the second run, which deletes the folder of the first.
                KeepFailure(name);
                if (await RunAsync(name)) continue;
            }

            failedAlone.Add(name);
        }

        var unsteady = failed.Except(failedAlone).Order().ToArray();
        if (unsteady.Length > 0) Console.WriteLine($"Walks that passed only at a second try, alone: {string.Join(' ', unsteady)}");
        if (failedAlone.Count > 0) Console.WriteLine($"Walks that failed: {string.Join(' ', failedAlone)}");
        Console.WriteLine($"walks: {names.Length - failedAlone.Count} passed, {failedAlone.Count} failed");
        return failedAlone.Count == 0;
    }

    /// <summary>What cannot be repeated can at least be looked at.</summary>
    private static void KeepFailure(string name)
    {
        var kept = Walk.PicturesOf(name) + "-first-try";
        // Directory.Move fails when its target exists, as it would after an earlier run.
        if (Directory.Exists(kept)) Directory.Delete(kept, recursive: true);
        Directory.Move(Walk.PicturesOf(name), kept);
    }

    private static async Task<bool> RunAsync(string name)
    {
        var folder = Walk.PicturesOf(name);
        if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
        Directory.CreateDirectory(folder);

        var watch = Stopwatch.StartNew();
        var (hasPassed, lines) = await RunProcessAsync(name);
        await File.WriteAllLinesAsync(Path.Combine(folder, "log.txt"), lines);

        var verdict = $"{name}: {(hasPassed ? "passed" : "FAILED")} after {watch.Elapsed.TotalSeconds:F0} s; pictures and log in {folder}";
        Console.WriteLine(hasPassed ? verdict : string.Join("\n    ", [verdict, .. lines.TakeLast(LINES_SHOWN_OF_A_FAILURE)]));
        return hasPassed;
    }

    private static async Task<(bool HasPassed, string[] Lines)> RunProcessAsync(string name)
    {
        var lines = new ConcurrentQueue<string>();
        var start = new ProcessStartInfo("dotnet", [typeof(Walk).Assembly.Location, "--here", name])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        };
        if (Translation.Choice is { } language) start.Environment["LC_ALL"] = language + ".UTF-8";
        using var process = Process.Start(start)!;
        // Both streams must be read while the child runs, or it would block on a full pipe. The
        // handlers can run at the same time, hence the concurrent queue.
        process.OutputDataReceived += Keep;
        process.ErrorDataReceived += Keep;
        process.BeginOutputReadLine();
        process.BeginErrorReadLine();

        using var patience = new CancellationTokenSource(Walk.IsSearch(name) ? LONGEST_SEARCH : LONGEST_WALK);
        // Killing the child at the time limit lets the wait end as usual, and the status then
        // tells of it below.
        await using (patience.Token.Register(() => process.Kill(entireProcessTree: true))) await process.WaitForExitAsync();
        if (process.ExitCode is not (0 or 1)) lines.Enqueue($"The process ended with status {process.ExitCode}.");
        return (process.ExitCode == 0, [.. lines]);

        void Keep(object sender, DataReceivedEventArgs received)
        {
            // Null marks the end of a stream and is no line.
            if (received.Data is { } line) lines.Enqueue(line);
        }
    }
}
