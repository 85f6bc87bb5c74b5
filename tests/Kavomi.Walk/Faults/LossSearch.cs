using System.Diagnostics;
using System.Text.RegularExpressions;
using UIManaging.Pages.Tasks;
using UIManaging.Pages.Tasks.TaskRewardFlow;
using UIManaging.Popups.Store;
using UIManaging.SnackBarSystem;

namespace Kavomi.Walk;

/// <summary>Loses changes on their way to the server or back, one at a time, and finds those of which nobody is told.</summary>
internal sealed partial class LossSearch(User user, PoorLine line)
{
    private static readonly TimeSpan TIME_TO_TELL = TimeSpan.FromSeconds(12);

    /// <summary>What has to arrive is sent again with growing pauses.</summary>
    private static readonly TimeSpan TIME_TO_REPEAT = TimeSpan.FromSeconds(30);

    private readonly List<string> _found = [];
    private volatile string? _lost;
    private volatile bool _isWell;
    private volatile bool _hasArrived;
    private Fate _fate = Fate.Refused;

    public IReadOnlyList<string> Found => _found;

    public void Wander(RandomUser random, int actions)
    {
        line.Decide = Decide;
        for (var action = 0; action < actions; action++)
        {
            using var watch = new FaultWatch(user);
            random.Wander(actions: 1);
            if (_lost is not { } lost) continue;

            var outcome = IsTold(watch) ? watch.Notice ?? "done all the same" : IsRepeated() ? "repeated" : null;
            var loss = $"{lost} {_fate.ToString().ToLowerInvariant()}";
            Console.WriteLine($"{loss}: {outcome ?? "nothing is told"}");
            if (outcome is null)
            {
                _found.Add($"nothing is told of {loss}");
                user.TakePictureNow($"fault-{_found.Count}");
            }

            Wait(() => !FaultWatch.IsMessageShown, TIME_TO_TELL); // or the next one would not be seen
            (_isWell, _hasArrived, _fate) = (false, false, _fate == Fate.Refused ? Fate.Unanswered : Fate.Refused);
            _lost = null;
        }

        line.Decide = null;
    }

    /// <summary>What only asks, and what the program notes by itself. Nobody misses it.</summary>
    [GeneratedRegex("^GET|assets/(?!favorite|UserSound$)|validate|suggest|check|lookup|/group$|characters$|shuffle|moderat"
        + "|playlists|signurl|storagefile|status/online|tracking|views|mark-as-read|baking|token|balance/initial|reward/past|reroute",
        RegexOptions.IgnoreCase)]
    public static partial Regex Needless { get; }

    private Fate Decide(string request)
    {
        if (_lost is null && !Needless.IsMatch(request)) _lost = request;
        if (request != _lost) return Fate.Answered;

        _hasArrived |= _isWell;
        return _isWell ? Fate.Answered : _fate;
    }

    private bool IsTold(FaultWatch watch)
    {
        var isTold = Wait(() => watch.Notice is not null || IsKnownToBeDone(), TIME_TO_TELL);
        _isWell = true;
        return isTold;
    }

    /// <summary>When only the answer was lost, the program may look for what it has changed, and say or celebrate that it is done.</summary>
    private bool IsKnownToBeDone() =>
        _fate == Fate.Unanswered && (user.Sees(Target.Of<SnackBar>()) || user.Sees(Target.Of<CurrencyPurchaseSuccessWindow>())
            || user.Sees(Target.Of<CreatorScoreLevelUpPopup>()) || Target.All<RewardFlowManager>().Any(flow => flow.IsRunning));

    private bool IsRepeated() => Wait(() => _hasArrived, TIME_TO_REPEAT);

    private bool Wait(Func<bool> condition, TimeSpan patience)
    {
        for (var watch = Stopwatch.StartNew(); !condition() && watch.Elapsed < patience;) user.Step();
        return condition();
    }
}
