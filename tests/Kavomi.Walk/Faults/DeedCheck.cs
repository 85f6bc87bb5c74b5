using System.Collections.Concurrent;
using System.Diagnostics;
using UIManaging.Common;

namespace Kavomi.Walk;

/// <summary>How a deed goes while nothing fails.</summary>
/// <param name="Requests">Their kinds.</param>
/// <param name="Notices">What only sounds like a failure, such as "You cannot take it back yourself".</param>
/// <param name="Parts">Of the page on which it ends.</param>
internal sealed record UsualCourse(string[] Requests, string[] Notices, string[] Parts);

/// <summary>Does a deed once, in peace or with a trial, and looks at what comes of it.</summary>
internal sealed class DeedCheck(User user, PoorLine line, Deed deed)
{
    private const double SECONDS_TO_SETTLE = 1.5;

    private static readonly TimeSpan TIME_TO_SEND = TimeSpan.FromSeconds(3);
    private static readonly TimeSpan TIME_TO_TELL = TimeSpan.FromSeconds(12);

    private readonly ConcurrentQueue<string> _sent = new();
    private long _firstSent;

    /// <summary>The kinds of requests that the trial is about, as far as they were sent.</summary>
    public string[] Sent => [.. _sent.Distinct()];

    public UsualCourse DoInPeace()
    {
        deed.Prepare();
        var before = deed.Count?.Invoke();
        using var watch = new FaultWatch(user);
        line.Decide = request => Note(Kind.OfRequest(request), Fate.Answered);
        deed.Do();
        user.WaitUntil(deed.IsDone, deed.Name);
        user.Watch(SECONDS_TO_SETTLE);
        line.Decide = null;
        Walk.Expect(WaitForGrowth(before) is null, $"that \"{deed.Name}\" counts");
        user.Watch(SECONDS_TO_SETTLE); // what a page shows only for a moment is no part of it
        StepWhile(IsLoading); // and neither is what stands in until the rest has come
        return new UsualCourse(Sent, [.. watch.Notices], PageParts.Find());
    }

    /// <returns>What is wrong, if anything.</returns>
    public string? FindFault(Trial trial, UsualCourse usual)
    {
        // While the last message still stands, be it of a fault or a success, nobody would notice that it comes once more.
        StepWhile(() => FaultWatch.IsMessageShown);
        var before = deed.Count?.Invoke();
        line.Decide = request => Kind.OfRequest(request) is var kind && trial.Kinds.Contains(kind) ? Note(kind, trial.Fate) : Fate.Answered;
        using var watch = new FaultWatch(user, usual.Notices);
        watch.Looked += GiveUp;
        var isTold = false;
        try
        {
            deed.Do();
            user.WaitUntil(deed.IsDone, deed.Name);

            // What shows at once is sent a little later, and may still be refused.
            for (var sending = Stopwatch.StartNew(); _firstSent == 0 && sending.Elapsed < TIME_TO_SEND;) user.Step();
            user.Watch(SECONDS_TO_SETTLE);
        }
        catch (FailureToldException)
        {
            isTold = true;
            Console.WriteLine($"told: {watch.Notice}");
        }
        catch (TimeoutException) when (_firstSent != 0)
        {
            return "nothing is told, and it isn't done";
        }

        watch.Looked -= GiveUp;
        line.Decide = null;
        if (isTold)
        {
            user.Watch(1);
            if (before is not null && deed.IsDone() && deed.Count!() == before) return $"it looks done after \"{watch.Notice}\"";

            Recover();
        }

        user.Watch(SECONDS_TO_SETTLE);
        return WaitForGrowth(before) is { } growth ? $"the count grew by {growth}"
            : watch.WasCaptive ? "there was no way out for ten seconds"
            : WaitForParts(usual.Parts) is [_, ..] missing ? $"these stay away: {string.Join(", ", missing)}"
            : null;

        void GiveUp()
        {
            if (_firstSent == 0) return;

            if (watch.Notice is not null) throw new FailureToldException();

            // From here on the program may get over it by itself.
            if (Stopwatch.GetElapsedTime(_firstSent) > TIME_TO_TELL) line.Decide = null;
        }
    }

    private Fate Note(string kind, Fate fate)
    {
        if (_firstSent == 0) _firstSent = Stopwatch.GetTimestamp();
        _sent.Enqueue(kind);
        return fate;
    }

    private static bool IsLoading() => Target.All<ContentStates>().Any(states => states.State == ContentState.Loading);

    private void StepWhile(Func<bool> isUnderWay)
    {
        for (var watch = Stopwatch.StartNew(); isUnderWay() && watch.Elapsed < TIME_TO_TELL;) user.Step();
    }

    /// <returns>By how much the count grew, if that is wrong and stays so.</returns>
    private int? WaitForGrowth(int? before)
    {
        var growth = deed.Count?.Invoke() - before;
        for (var watch = Stopwatch.StartNew(); growth != deed.Growth && growth is not null && watch.Elapsed < TIME_TO_TELL; user.Watch(0.5))
            growth = deed.Count!() - before;
        return growth == deed.Growth ? null : growth;
    }

    /// <summary>What could not be read is asked for again, by itself or after a tap on "Try again".</summary>
    /// <returns>What stays away.</returns>
    private string[] WaitForParts(string[] usual)
    {
        var missing = usual;
        for (var watch = Stopwatch.StartNew(); missing.Length > 0 && watch.Elapsed < user.Patience; user.Watch(0.2))
            missing = [.. usual.Except(PageParts.Find())];
        return missing;
    }

    /// <summary>Does what the notice offers, and then the same deed once more.</summary>
    private void Recover()
    {
        foreach (var answer in new[] { "Try again", "OK", "Go back" })
        {
            var button = Reach.FindFreeButtons().FirstOrDefault(button => button.GetComponentInChildren<Label>()?.ShownText == answer);
            if (button is null) continue;

            user.Finger.Tap(button.SceneObject);
            user.Watch(answer == "Try again" ? 5 : 1);
        }

        if (deed.IsDone()) return;

        deed.Do();
        user.WaitUntil(deed.IsDone, $"{deed.Name}, once more");
    }

    private sealed class FailureToldException : Exception;
}
