using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text.RegularExpressions;
using TipsManagment;
using UIManaging.Animated;
using UIManaging.SnackBarSystem;

namespace Kavomi.Walk;

/// <summary>
/// Does what users do in one part of the program. It learns which kinds of requests that takes, and then does it again with each of them
/// refused, unanswered and late. Whatever fails has to be told, to work at the next try, and to be there exactly once.
/// </summary>
internal abstract partial class FaultSearch : Walk
{
    /// <summary>Tries only what has one of these in its name, such as "send: POST chat/*/message late|delete: DELETE".</summary>
    private const string ONLY = "FAULT";

    private const int MOST_TRIES_UNSENT = 2;
    private const int READS_AT_ONCE = 6;
    private const int MOST_BROKEN_VISITS = 10;
    private const int FRAMES_IN_A_SECOND = 12;
    private const double SECONDS_TO_SETTLE = 1.5;

    private static readonly TimeSpan TIME_TO_SEND = TimeSpan.FromSeconds(3);
    private static readonly TimeSpan TIME_TO_TELL = TimeSpan.FromSeconds(12);
    private static readonly Fate[] FATES = [Fate.Refused, Fate.Unanswered, Fate.Late];

    private readonly PoorLine _line = new();
    private readonly ConcurrentQueue<string> _sent = new();
    private readonly List<Trial> _open = [];
    private readonly List<string> _found = [];
    private readonly Dictionary<string, HashSet<string>> _parts = [];

    /// <summary>What a deed says although nothing fails, such as "You cannot take it back yourself".</summary>
    private readonly Dictionary<string, List<string>> _warnings = [];

    private int _tried;
    private int _brokenVisits;

    protected sealed override void Run()
    {
        SetServerSetting("SampleUsers:Active", "false");
        var only = Environment.GetEnvironmentVariable(ONLY)?.Split('|');
        Open(user =>
        {
            user.ExpectErrors("did not answer in time"); // of a busy machine
            user.FramesInASecond = FRAMES_IN_A_SECOND;
            foreach (var deed in PlanDeeds(user).Where(deed => only is null || only.Any(part => MayConcern(part, deed)))) Learn(user, deed);
        });
        if (only is not null) _open.RemoveAll(trial => !only.Any(trial.ToString().Contains));
        Console.WriteLine($"{_open.Count} trials:\n{string.Join('\n', _open)}");

        while (_open.Count > 0) VisitUntilStuck();

        Console.WriteLine($"{_tried} tried, {_found.Count} faults found:\n{string.Join('\n', _found)}");
        Expect(_found.Count == 0, "no faults");
    }

    /// <summary>More where a deed loads a studio or renders a film, which takes minutes on a busy machine.</summary>
    protected virtual TimeSpan TimeToFinish => TimeSpan.FromSeconds(45);

    /// <summary>In the order in which a user does them.</summary>
    protected abstract Deed[] PlanDeeds(User user);

    /// <summary>Whether a kind of request is tried here. What only happens at the same time is tried with what it belongs to.</summary>
    protected virtual bool Concerns(string kind) => true;

    /// <summary>Begins a visit over fresh data.</summary>
    protected virtual void Open(Action<User> visit) => VisitAs("sunny", visit, "--size", "270x480");

    /// <summary>Whoever names a deed need not wait until the others are learned.</summary>
    private static bool MayConcern(string part, Deed deed) => !part.Contains(": ") || deed.Name.EndsWith(part.Split(": ")[0], StringComparison.Ordinal);

    /// <summary>Method and path, without what differs from one to the next.</summary>
    private static string KindOf(string request)
    {
        var (method, address) = (request.Split(' ')[0], new Uri(request.Split(' ')[1]));
        return $"{method} {VaryingPart.Replace(address.AbsolutePath.Trim('/'), "*")}";
    }

    [GeneratedRegex(@"(?<=/)[^/]*\d[^/]*")]
    private static partial Regex VaryingPart { get; }

    /// <summary>What the program asks for whatever the user does, such as pictures. One deed is enough for it.</summary>
    [GeneratedRegex("unread/count|api/notifications|StorageFile|/Cdn/")]
    private static partial Regex Common { get; }

    /// <summary>A mistake in the code, where other exceptions may only say what has failed.</summary>
    [GeneratedRegex(@"(NullReference|KeyNotFound|OutOfRange|InvalidCast|ObjectDisposed|Argument)Exception"
        + "|InvalidOperationException: (Sequence|Collection|Nullable|Operations|The LINQ)")]
    public static partial Regex Slip { get; }

    /// <summary>Twice, since what a page shows only once is no part of it.</summary>
    private void Learn(User user, Deed deed)
    {
        var first = DoInPeace(user, deed);
        _parts[deed.Name] = [.. first.Intersect(DoInPeace(user, deed))];
        var kinds = _sent.Distinct().Where(Concerns).Where(kind => !Common.IsMatch(kind) || !_open.Exists(trial => trial.Kinds.Contains(kind)));
        var groups = kinds.GroupBy(kind => kind.StartsWith("GET")).SelectMany(some => some.Chunk(some.Key ? READS_AT_ONCE : 1));
        _open.AddRange(groups.SelectMany(_ => FATES, (group, fate) => new Trial(deed.Name, group, fate)).ToArray());
        _sent.Clear();
    }

    private HashSet<string> DoInPeace(User user, Deed deed)
    {
        user.Patience = 2 * TimeToFinish;
        deed.Prepare();
        var before = deed.Count?.Invoke();
        _line.Decide = Listen;
        using var watch = new FaultWatch(user);
        deed.Do();
        user.WaitUntil(deed.IsDone, deed.Name);
        user.Watch(SECONDS_TO_SETTLE);
        _line.Decide = null;
        _warnings[deed.Name] = [.. _warnings.GetValueOrDefault(deed.Name, []), .. watch.Notices];
        Expect(WaitForGrowth(user, deed, before) is null, $"that \"{deed.Name}\" counts");
        user.Watch(SECONDS_TO_SETTLE); // what a page shows only for a moment is no part of it
        return FindParts();

        Fate Listen(string request)
        {
            _sent.Enqueue(KindOf(request));
            return Fate.Answered;
        }
    }

    /// <summary>The places on the screen that have a text or a picture. What they show may differ.</summary>
    private static HashSet<string> FindParts()
    {
        var texts = Target.All<Label>().Where(label => label.ShownText.Length > 0 && label.GetComponentInParent<SnackBar>() is null)
            .Select(label => label.SceneObject);
        var pictures = Target.All<RawImage>().Where(image => image.Texture is not null).Select(image => image.SceneObject);
        var screen = new Rect(0, 0, Screen.WIDTH, Screen.HEIGHT);
        var seen = texts.Concat(pictures).Where(part => Reach.IsShown(part) && screen.Contains(Reach.MiddleOf(part)) && !IsSeenOnce(part));
        return [.. seen.Select(part => VaryingPart.Replace($"{part.Transform.Parent?.Name}/{part.Name}", "*"))];

        // A badge marks what is new, a tip says how to do it, and an animation celebrates it. All go when that was seen, as a still does
        // when its film has come.
        static bool IsSeenOnce(SceneObject part) => part.Transform.Parent?.Name == "Badge" || part.GetComponentInParent<BaseTip>() is not null
            || part.GetComponent<LottieAnimationPlayer>() is not null || IsStill(part);

        static bool IsStill(SceneObject part) => part.Transform.Parent?.SceneObject.GetComponentInChildren<MediaPlayer>() is { } film
            && film.SceneObject != part && film.Transform.Parent == part.Transform.Parent;
    }

    /// <summary>Many kinds are sent only once in the life of the program, so each visit begins with one of those.</summary>
    private void VisitUntilStuck()
    {
        DeleteData();
        Directory.CreateDirectory(DataFolder);
        try
        {
            Open(TryInOrder);
        }
        catch (TimeoutException exception) when (++_brokenVisits < MOST_BROKEN_VISITS)
        {
            Console.WriteLine($"On to the next visit: {exception.Message}"); // on a crowded machine not even a start is sure
        }

        void TryInOrder(User user)
        {
            user.FramesInASecond = FRAMES_IN_A_SECOND;
            user.ExpectErrors(""); // what the log may hold after each fault is not known
            foreach (var deed in PlanDeeds(user))
            {
                var trials = _open.Where(trial => trial.Deed == deed.Name).OrderByDescending(trial => trial.TimesUnsent)
                    .Take(deed.Times).ToArray();
                foreach (var trial in trials)
                {
                    if (trial != trials[0] && trial.TimesUnsent > 0) continue;

                    if (!TryWith(user, deed, trial)) return;
                }
            }

            new RandomUser(user).ReturnToFeed();
        }
    }

    /// <returns>Whether the visit can go on.</returns>
    private bool TryWith(User user, Deed deed, Trial trial)
    {
        var (watch, errors, isPrepared) = (Stopwatch.StartNew(), user.Errors.Count, false);
        try
        {
            user.Patience = TimeToFinish;
            deed.Prepare();
            isPrepared = true;
            var fault = FindFault(user, deed, trial, out var sent) ?? user.Errors.Skip(errors).FirstOrDefault(Slip.IsMatch);
            if (sent.Count == 0 && ++trial.TimesUnsent < MOST_TRIES_UNSENT) return true;

            _open.Remove(trial);
            if (sent.Count > 0) _tried++;
            Console.WriteLine($"{trial}: {(sent.Count > 0 ? fault ?? "holds" : "not sent")} ({watch.Elapsed.TotalSeconds:F0} s)");
            if (fault is not null) Keep(user, trial, fault);
            else if (sent.Count > 0 && trial.Kinds.Except(sent).ToArray() is { Length: > 0 } left)
                _open.Add(trial with { Kinds = left, TimesUnsent = MOST_TRIES_UNSENT - 1 });
            return fault is null;
        }
        catch (Exception exception) when (exception is TimeoutException or InvalidOperationException)
        {
            // On a busy machine even the way there can take too long.
            if (!isPrepared && ++trial.TimesUnsent < MOST_TRIES_UNSENT) return false;

            _open.Remove(trial);
            Console.WriteLine($"{trial}: {exception.Message} ({watch.Elapsed.TotalSeconds:F0} s)");
            Keep(user, trial, exception.Message);
            return false;
        }
        finally
        {
            _line.Decide = null;
        }
    }

    private string? FindFault(User user, Deed deed, Trial trial, out ICollection<string> sent)
    {
        WaitForSilence(user);
        var (before, firstSent) = (deed.Count?.Invoke(), 0L);
        var kinds = sent = new HashSet<string>();
        _line.Decide = Decide;
        using var watch = new FaultWatch(user, _warnings[deed.Name]);
        watch.Looked += GiveUp;
        var told = false;
        try
        {
            deed.Do();
            user.WaitUntil(deed.IsDone, deed.Name);

            // What shows at once is sent a little later, and may still be refused.
            for (var sending = Stopwatch.StartNew(); firstSent == 0 && sending.Elapsed < TIME_TO_SEND;) user.Step();
            user.Watch(SECONDS_TO_SETTLE);
        }
        catch (FailureToldException)
        {
            told = true;
            Console.WriteLine($"told: {watch.Notice}");
        }
        catch (TimeoutException) when (firstSent != 0)
        {
            return "nothing is told, and it isn't done";
        }

        watch.Looked -= GiveUp;
        _line.Decide = null;
        if (told)
        {
            user.Watch(1);
            if (before is not null && deed.IsDone() && deed.Count!() == before) return $"it looks done after \"{watch.Notice}\"";

            Recover(user, deed);
        }

        user.Watch(SECONDS_TO_SETTLE);
        return WaitForGrowth(user, deed, before) is { } growth ? $"the count grew by {growth}"
            : watch.WasCaptive ? "there was no way out for ten seconds"
            : WaitForParts(user, deed);

        Fate Decide(string request)
        {
            var kind = KindOf(request);
            if (!trial.Kinds.Contains(kind)) return Fate.Answered;

            if (firstSent == 0) firstSent = Stopwatch.GetTimestamp();
            lock (kinds) kinds.Add(kind);
            return trial.Fate;
        }

        void GiveUp()
        {
            if (firstSent == 0) return;

            if (watch.Notice is not null) throw new FailureToldException();

            // From here on the program may get over it by itself.
            if (Stopwatch.GetElapsedTime(firstSent) > TIME_TO_TELL) _line.Decide = null;
        }
    }

    /// <summary>While the last message still stands, be it of a fault or a success, nobody would notice that it comes once more.</summary>
    private static void WaitForSilence(User user)
    {
        for (var watch = Stopwatch.StartNew(); FaultWatch.IsMessageShown && watch.Elapsed < TIME_TO_TELL;) user.Step();
    }

    /// <returns>By how much the count grew, if that is wrong and stays so.</returns>
    private static int? WaitForGrowth(User user, Deed deed, int? before)
    {
        var growth = deed.Count?.Invoke() - before;
        for (var watch = Stopwatch.StartNew(); growth != deed.Growth && growth is not null && watch.Elapsed < TIME_TO_TELL; user.Watch(0.5))
            growth = deed.Count!() - before;
        return growth == deed.Growth ? null : growth;
    }

    /// <summary>What could not be read is asked for again, by itself or after a tap on "Try again".</summary>
    /// <returns>What stays away.</returns>
    private string? WaitForParts(User user, Deed deed)
    {
        var missing = _parts[deed.Name];
        for (var watch = Stopwatch.StartNew(); missing.Count > 0 && watch.Elapsed < TimeToFinish; user.Watch(0.2))
            missing = [.. _parts[deed.Name].Except(FindParts())];
        return missing.Count > 0 ? $"these stay away: {string.Join(", ", missing)}" : null;
    }

    /// <summary>Does what the notice offers, and then the same deed once more.</summary>
    private static void Recover(User user, Deed deed)
    {
        foreach (var answer in new[] { "Try again", "OK", "Go back" })
        {
            if (Reach.FindFreeButtons().FirstOrDefault(button => button.GetComponentInChildren<Label>()?.ShownText == answer) is not { } button) continue;

            user.Finger.Tap(button.SceneObject);
            user.Watch(answer == "Try again" ? 5 : 1);
        }

        if (deed.IsDone()) return;

        deed.Do();
        user.WaitUntil(deed.IsDone, $"{deed.Name}, once more");
    }

    /// <summary>Of several kinds, each is tried alone to learn which one it was.</summary>
    private void Keep(User user, Trial trial, string fault)
    {
        if (trial.Kinds.Length > 1)
        {
            _open.AddRange(trial.Kinds.Select(kind => trial with { Kinds = [kind], TimesUnsent = 0 }));
            return;
        }

        _found.Add($"{trial}: {fault}");
        user.TakePictureNow($"fault-{_found.Count}");
    }

    private sealed class FailureToldException : Exception;

    /// <param name="Kinds">Several where they only read: most of that holds.</param>
    private sealed record Trial(string Deed, string[] Kinds, Fate Fate)
    {
        /// <summary>How often the deed was done without this kind of request.</summary>
        public int TimesUnsent { get; set; }

        public override string ToString() => $"{Deed}: {string.Join(" + ", Kinds)} {Fate.ToString().ToLowerInvariant()}";
    }
}
