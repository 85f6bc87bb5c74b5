using System.Diagnostics;

namespace Kavomi.Walk;

/// <summary>
/// Ends the program in the middle of a deed. At the next start it is done, or has changed nothing. What took work is then offered, or the
/// user is told.
/// </summary>
/// <param name="answers">How many of the deed's changes the server has answered by then. Without any, none has reached it.</param>
internal sealed class WindowClose(PoorLine line, int answers, bool isKilled)
{
    public const string NAME = "the window closes";

    private const string OFFER = "One of your videos is unfinished";

    private static readonly TimeSpan TIME_TO_SEND = TimeSpan.FromSeconds(5);
    private static readonly TimeSpan TIME_TO_TELL = TimeSpan.FromSeconds(12);

    private int? _before;
    private int _answered;

    /// <summary>There were no more answers to wait for.</summary>
    public bool CameTooLate { get; private set; }

    /// <summary>The last step of a visit.</summary>
    public void End(User user, Deed deed)
    {
        deed.Prepare();
        _before = deed.Count?.Invoke();
        line.Accepted += CountAnswer;
        if (answers > 0) user.Stepped += EndOnTime;
        else (line.Decide, user.Patience) = (request => LossSearch.Needless.IsMatch(request) ? Fate.Answered : Fate.Stuck, TIME_TO_SEND);
        try
        {
            deed.Do();
            if (answers > 0) WaitForEnd(user, deed);
        }
        catch (EndException)
        {
            // Also between two taps.
        }
        catch (TimeoutException) when (answers == 0)
        {
            // The next step would need an answer.
        }
        finally
        {
            user.Stepped -= EndOnTime;
            line.Accepted -= CountAnswer;
        }

        if (isKilled) user.Kill();
    }

    /// <returns>What is wrong after the next start, if anything.</returns>
    public string? FindFault(User user, Deed deed)
    {
        using var watch = new FaultWatch(user);
        var growth = deed.Count?.Invoke() - _before;
        for (var waited = Stopwatch.StartNew(); growth != deed.Growth && !user.Sees(OFFER) && watch.Notice is null && waited.Elapsed < TIME_TO_TELL;)
        {
            user.Watch(0.5);
            growth = deed.Count?.Invoke() - _before;
        }

        // Whoever goes on with what has become a draft makes no second one. Anything else would be there twice.
        var isOffered = user.Sees(OFFER) || deed.IsFoundAgain?.Invoke() == true;
        return growth == deed.Growth ? isOffered && growth != 0 && deed.IsFoundAgain is not null ? "it is done, and offered once more" : null
            : growth is not (null or 0) ? $"the count grew by {growth}"
            : deed.IsFoundAgain is not null && !isOffered && watch.Notice is null ? "it is gone without a word"
            : null;
    }

    public override string ToString() =>
        $"{NAME}{(isKilled ? " by a kill" : "")} {(answers == 0 ? "before a change has arrived" : $"at the answer to change {answers}")}";

    private void WaitForEnd(User user, Deed deed)
    {
        user.WaitUntil(deed.IsDone, deed.Name);
        for (var waited = Stopwatch.StartNew(); waited.Elapsed < TIME_TO_SEND;) user.Step();
        CameTooLate = true;
    }

    private void CountAnswer(string request)
    {
        if (!LossSearch.Needless.IsMatch(string.Join(' ', request.Split(' ').Take(2)))) Interlocked.Increment(ref _answered);
    }

    private void EndOnTime()
    {
        if (_answered >= answers) throw new EndException();
    }

    private sealed class EndException : Exception;
}
