using System.Diagnostics;
using System.Text.RegularExpressions;
using UIManaging.Common;
using UIManaging.SnackBarSystem;

namespace Kavomi.Walk;

/// <summary>Looks at the screen as an impatient user does: is one told what failed, and is there a way out?</summary>
internal sealed partial class FaultWatch : IDisposable
{
    private const double LONGEST_CAPTIVITY = 10;

    private static readonly TimeSpan PAUSE = TimeSpan.FromSeconds(0.25);

    private readonly User _user;
    private readonly Regex _words;
    private readonly HashSet<string> _known;
    private readonly Stopwatch _sinceLook = Stopwatch.StartNew();
    private readonly UserTime _sinceWayOut;

    /// <param name="harmless">What only sounds like a failure, such as a warning.</param>
    /// <param name="words">Has one of them whatever counts as a notice; usually those of a failure.</param>
    public FaultWatch(User user, IEnumerable<string>? harmless = null, Regex? words = null)
    {
        (_user, _words) = (user, words ?? Failure);
        _known = [.. FindNotices(), .. harmless ?? []];
        _sinceWayOut = new UserTime(user);
        _user.Stepped += Look;
    }

    /// <summary>What the screen says of a failure that it did not say at the beginning.</summary>
    public string? Notice => Notices.FirstOrDefault();

    public List<string> Notices { get; } = [];

    /// <summary>For longer than anybody waits, no button could be pressed.</summary>
    public bool WasCaptive { get; private set; }

    /// <summary>After each look, so that who waits for something else can be interrupted.</summary>
    public event Action? Looked;

    public static bool IsMessageShown => Target.All<SnackBar>().Any(bar => Reach.IsShown(bar.SceneObject));

    public void Dispose()
    {
        _user.Stepped -= Look;
        _sinceWayOut.Dispose();
    }

    private IEnumerable<string> FindNotices() =>
        Target.All<ContentStates>().Where(states => states.State == ContentState.Failed).Select(states => $"the failed {states.Name}")
            .Concat(Target.All<Label>().Where(IsNotice).Select(label => label.ShownText));

    /// <summary>The tips that pass the time while something loads can have such words, too.</summary>
    private bool IsNotice(Label label) =>
        _words.IsMatch(label.ShownText) && label.Name != "Tip" && Reach.IsShown(label.SceneObject);

    [GeneratedRegex("again|went wrong|n't(?! be undone)|could not|cannot (?!be undone)|fail|offline|no connection|una(ble|vailable)",
        RegexOptions.IgnoreCase)]
    private static partial Regex Failure { get; }

    private void Look()
    {
        if (_sinceLook.Elapsed < PAUSE) return;

        _sinceLook.Restart();
        Notices.AddRange(FindNotices().Where(_known.Add));
        if (Reach.FindFreeButtons().Length > 0 || Target.All<Toggle>().Any(Reach.IsFree)) _sinceWayOut.Restart();
        WasCaptive |= _sinceWayOut.Seconds > LONGEST_CAPTIVITY;
        Looked?.Invoke();
    }
}
