/*
 * Holds back the answers to a deed, changes the user meanwhile, then releases them and looks for
 * traces of the former user. FindFault leads: BeginDeed runs the deed until its requests hang at
 * the line, AccountUser makes the change, and LetGo sends the late answers into the next user's
 * session. The checks go from the screen to the requests to the stored data, and the first that
 * fails gives the text.
 */
using AppStart;
using Navigation.Args;
using System.Collections.Concurrent;
using System.Diagnostics;
using UIManaging.Pages.Common.UsersManagement;

namespace Kavomi.Walk;

/// <summary>
/// Has somebody else log in while the answers to a deed are on their way. When they come, nothing of the former user may be seen, stored
/// or sent.
/// </summary>
internal sealed class UserChange(User user, PoorLine line, Deed deed)
{
    public const string NAME = "another user";

    private const string NEXT_USER = "robin";
    private const double SECONDS_TO_SETTLE = 4;

    private static readonly TimeSpan TIME_TO_SEND = TimeSpan.FromSeconds(6);

    /// <summary>
    /// Filled from the line's background tasks while the walk goes on, so it has to be a concurrent
    /// queue.
    /// </summary>
    private readonly ConcurrentQueue<string> _sentAsFormer = new();

    /// <returns>What is wrong, if anything.</returns>
    public string? FindFault()
    {
        deed.Prepare();
        BeginDeed();
        var isStarting = user.Pages is null;
        if (isStarting) return null; // nobody can log out yet

        var account = new AccountUser(user);
        var former = user.Get<IRavura>().Token?.Value;
        account.LogOut();
        account.LogIn(NEXT_USER);
        user.WaitForPage(PageId.Feed);
        user.WaitForData();

        using var watch = new FaultWatch(user);
        // The line reports a request when the server's answer arrives, before it holds that answer
        // back. Noting begins only here, so what was reported before the change of user doesn't
        // count.
        line.Accepted += NoteSender;
        line.LetGo();
        user.Watch(SECONDS_TO_SETTLE);
        line.Accepted -= NoteSender;
        // Only the first fault is told, and later checks don't run then. The restart stands last
        // because it replaces the very session that the others look at.
        return watch.Notice is { } notice ? $"the next user is told \"{notice}\""
            : FaultWatch.IsMessageShown ? "the next user is told something"
            : !user.IsAt(PageId.Feed) ? "the next user is led elsewhere"
            : _sentAsFormer.FirstOrDefault() is { } sent ? $"sent as the former user: {sent}"
            : !IsNextUser() ? "the former user is signed in"
            : !IsNextUserAfterStart() ? "the former user is signed in after a start"
            : null;

        void NoteSender(string request)
        {
            if (former is not null && request.Contains(former)) _sentAsFormer.Enqueue(Kind.OfRequest(request));
        }
    }

    /// <summary>Until it can't go on without answers.</summary>
    private void BeginDeed()
    {
        var isSent = false;
        // A request gets its fate on arrival. Clearing Decide at the end therefore lets the login
        // through, while these answers stay held.
        line.Decide = _ =>
        {
            isSent = true;
            return Fate.Held;
        };
        var patience = user.Patience;
        user.Patience = TIME_TO_SEND;
        try
        {
            deed.Do();
            // Do may return before its request has gone out, so frames go on until the first one
            // arrives or six seconds are over.
            for (var watch = Stopwatch.StartNew(); !isSent && watch.Elapsed < TIME_TO_SEND;) user.Step();
        }
        catch (TimeoutException)
        {
            // The next step would need an answer.
        }

        (line.Decide, user.Patience) = (null, patience);
    }

    private bool IsNextUser()
    {
        var (known, stored) = (user.Get<LocalUserDataHolder>(), user.Await(user.Get<IRavura>().GetUserBalance()).Model);
        return known.NickName == NEXT_USER && known.UserBalance.SoftCurrencyAmount == stored.SoftCurrencyAmount;
    }

    private bool IsNextUserAfterStart()
    {
        AppEntryPoint.Restart();
        user.WaitForPage(PageId.Feed);
        user.WaitForData();
        return IsNextUser();
    }
}
