using System.Diagnostics;
using System.Text.RegularExpressions;

namespace Kavomi.Walk;

/// <summary>
/// Has a friend take away what a deed uses, between two of its requests. Whatever can't be done then is told with its reason, what the user
/// has made is kept, and it reaches nobody for whom it isn't meant.
/// </summary>
/// <param name="answers">How many of the deed's changes have reached the server by then.</param>
internal sealed partial class Interference(User user, PoorLine line, Deed deed, Meanwhile meanwhile, int answers)
{
    private const double SECONDS_TO_SETTLE = 2;
    private const double SECONDS_TO_GET_OVER_IT = 12;

    private int _changes;
    private volatile bool _isDue;
    private bool _hasActed;

    /// <summary>The deed was over before it was the friend's turn.</summary>
    public bool CameTooLate => !_hasActed;

    /// <returns>What is wrong, if anything.</returns>
    public string? FindFault()
    {
        deed.Prepare();
        var before = deed.Count?.Invoke();
        using var watch = new FaultWatch(user, words: Word);
        using var sinceNotice = new UserTime(user);
        var noticed = 0;
        watch.Looked += GiveUp;
        if (answers == 0) Act();
        else
        {
            line.Decide = HoldLast;
            line.Accepted += NoteAnswer;
            user.Stepped += ActWhenDue;
        }

        bool? isSeenDone = null;
        try
        {
            deed.Do();
            user.WaitUntil(deed.IsDone, deed.Name);
            user.Watch(SECONDS_TO_SETTLE);
            isSeenDone = deed.IsDone();
        }
        catch (Exception exception) when (exception is TimeoutException or GivenUpException)
        {
            // What the screen says by then tells why.
        }
        finally
        {
            watch.Looked -= GiveUp;
            user.Stepped -= ActWhenDue;
            line.Accepted -= NoteAnswer;
            line.Decide = null;
            line.LetGo();
        }

        if (CameTooLate) return null;

        var (isDone, growth) = (isSeenDone ?? IsDone(), FindGrowth(before));
        return deed.HasLeaked?.Invoke() == true ? "it reaches others than it was meant for"
            : watch.WasCaptive ? "there was no way out for ten seconds"
            : growth == deed.Growth || isDone && (growth is null || answers > 0) ? null // what was done may be gone again by then
            : watch.Notices.Count == 0 ? "nothing is told, and it isn't done"
            : watch.Notices.TrueForAll(Excuse.IsMatch) ? $"one only reads \"{string.Join("\", \"", watch.Notices)}\""
            : growth > 0 && growth != deed.Growth ? $"the count grew by {growth}"
            : growth != deed.Growth && deed.IsKept?.Invoke() == false ? $"it is gone after \"{watch.Notice}\""
            : null;

        // Whoever has read a notice waits a little, and then does something else.
        void GiveUp()
        {
            if (noticed != watch.Notices.Count) sinceNotice.Restart();
            noticed = watch.Notices.Count;
            if (_hasActed && noticed > 0 && sinceNotice.Seconds > SECONDS_TO_GET_OVER_IT) throw new GivenUpException();
        }
    }

    /// <summary>Said where nobody knows the reason: another try would not help.</summary>
    [GeneratedRegex("connection|try again|went wrong", RegexOptions.IgnoreCase)]
    private static partial Regex Excuse { get; }

    /// <summary>Of a reason, or of a failure without one.</summary>
    [GeneratedRegex("no longer|any ?more|deleted|private|available|has left|blocked|again|went wrong|n't(?! be undone)|could not"
        + "|cannot (?!be undone)|fail|offline|no connection", RegexOptions.IgnoreCase)]
    private static partial Regex Word { get; }

    private bool IsDone()
    {
        try
        {
            return deed.IsDone();
        }
        catch (TimeoutException)
        {
            return false; // The page has gone on which it would show.
        }
    }

    /// <summary>What is shown at once is counted a little later.</summary>
    private int? FindGrowth(int? before)
    {
        var growth = deed.Count?.Invoke() - before;
        for (var watch = Stopwatch.StartNew(); growth != deed.Growth && growth is not null && watch.Elapsed.TotalSeconds < SECONDS_TO_GET_OVER_IT;)
        {
            user.Watch(0.5);
            growth = deed.Count!() - before;
        }

        return growth;
    }

    private Fate HoldLast(string request) =>
        !LossSearch.Needless.IsMatch(request) && Interlocked.Increment(ref _changes) == answers ? Fate.Held : Fate.Answered;

    private void NoteAnswer(string request)
    {
        if (_changes >= answers && !LossSearch.Needless.IsMatch(string.Join(' ', request.Split(' ').Take(2)))) _isDue = true;
    }

    private void ActWhenDue()
    {
        if (!_isDue || _hasActed) return;

        line.Decide = null;
        Act();
        line.LetGo();
    }

    private void Act()
    {
        _hasActed = true;
        var result = user.Await(meanwhile.Do());
        Walk.Expect(result.IsSuccess, $"that {meanwhile.Name}: {result.ErrorMessage}");
    }

    private sealed class GivenUpException : Exception;
}
