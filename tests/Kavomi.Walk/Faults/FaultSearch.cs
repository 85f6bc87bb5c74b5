using System.Diagnostics;
using System.Text.RegularExpressions;

namespace Kavomi.Walk;

/// <summary>
/// Does what users do in one part of the program. It learns which kinds of requests that takes, and then does it again with each of them
/// refused, unanswered, late and never answered. Whatever fails has to be told, to work at the next try, and to be there exactly once. In the
/// end others take away what a deed uses, somebody else logs in while its answers are still on their way, and the program ends in the middle
/// of it.
/// </summary>
internal abstract partial class FaultSearch : Walk
{
    /// <summary>Tries only what has one of these in its name, such as "send: POST chat/*/message late|delete: DELETE".</summary>
    private const string ONLY = "FAULT";

    private const int MOST_TRIES_UNSENT = 2;
    private const int READS_AT_ONCE = 6;
    private const int MOST_BROKEN_VISITS = 10;
    private const int FRAMES_IN_A_SECOND = 12;
    private const double SECONDS_TO_REPEAT = 1;

    private static readonly string[] SMALL_WINDOW = ["--size", "270x480"];

    /// <summary>For which nothing has to be learned.</summary>
    private static readonly string[] LATER_PHASES = [Friend.NAME, UserChange.NAME, WindowClose.NAME];

    private static readonly Fate[] FATES = [Fate.Refused, Fate.Unanswered, Fate.Late, Fate.Silent];

    private readonly PoorLine _line = new();
    private readonly Dictionary<string, UsualCourse> _usual = [];
    private readonly List<Trial> _open = [];
    private readonly List<string> _found = [];
    private Deed[] _deeds = [];
    private int _tried;
    private int _brokenVisits;

    /// <summary>A mistake in the code, where other exceptions may only say what has failed.</summary>
    [GeneratedRegex(@"(NullReference|KeyNotFound|OutOfRange|InvalidCast|ObjectDisposed|Argument)Exception"
        + "|InvalidOperationException: (Sequence|Collection|Nullable|Operations|The LINQ)")]
    public static partial Regex Slip { get; }

    /// <summary>What the program asks for whatever the user does, such as pictures. One deed is enough for it.</summary>
    [GeneratedRegex("unread/count|api/notifications|StorageFile|/Cdn/")]
    private static partial Regex Common { get; }

    private IEnumerable<Deed> UndisturbedDeeds => _deeds.Where(deed => deed.Times > 0);

    /// <summary>More where a deed loads a studio or renders a film, which takes minutes on a busy machine.</summary>
    protected virtual TimeSpan TimeToFinish => TimeSpan.FromSeconds(45);

    /// <summary>In the order in which a user does them.</summary>
    protected abstract Deed[] PlanDeeds(User user);

    /// <summary>Whether a kind of request is tried here. What only happens at the same time is tried with what it belongs to.</summary>
    protected virtual bool Concerns(string kind) => true;

    /// <summary>Begins a visit over fresh data.</summary>
    protected virtual void Open(Action<User> visit)
    {
        // Anybody can log in then, and act as a friend.
        var content = Path.Combine(DataFolder, "content");
        ContentCopy.Change(content, "world/people/people.json", people =>
        {
            foreach (var person in people) person["HasPassword"] = true;
        });
        SetServerSetting("ContentFolder", content);
        VisitAs("sunny", visit, SMALL_WINDOW);
    }

    protected sealed override void Run()
    {
        SetServerSetting("SampleUsers:Active", "false");
        var only = Environment.GetEnvironmentVariable(ONLY)?.Split('|');
        Open(user =>
        {
            user.ExpectErrors("did not answer in time"); // of a busy machine
            user.FramesInASecond = FRAMES_IN_A_SECOND;
            _deeds = PlanDeeds(user);
            foreach (var deed in UndisturbedDeeds.Where(deed => only is null || only.Any(part => MayConcern(part, deed)))) Learn(user, deed);
        });
        if (only is not null) _open.RemoveAll(trial => !only.Any(trial.ToString().Contains));
        Console.WriteLine($"{_open.Count} trials:\n{string.Join('\n', _open)}");

        while (_open.Count > 0) VisitUntilStuck();
        LetOthersAct(only);
        ChangeUsers(only);
        CloseWindows(only);

        Console.WriteLine($"{_tried} tried, {_found.Count} faults found:\n{string.Join('\n', _found)}");
        Expect(_found.Count == 0, "no faults");
    }

    private void OpenAnew(Action<User> visit)
    {
        DeleteData();
        Directory.CreateDirectory(DataFolder);
        Open(visit);
    }

    private void Tell(User user, string trial, string? fault)
    {
        _tried++;
        Console.WriteLine($"{trial}: {fault ?? "holds"}");
        if (fault is null) return;

        _found.Add($"{trial}: {fault}");
        user.TakePictureNow($"fault-{_found.Count}");
    }

    /// <summary>The answers to what one user has done come when another is signed in.</summary>
    private void ChangeUsers(string[]? only)
    {
        foreach (var name in UndisturbedDeeds.Select(deed => deed.Name).Where(name => only is null || only.Any($"{name}: {UserChange.NAME}".Contains)))
        {
            OpenAnew(user =>
            {
                user.FramesInASecond = FRAMES_IN_A_SECOND;
                user.ExpectErrors("");
                user.Patience = TimeToFinish;
                var deed = PlanDeeds(user).Single(deed => deed.Name == name);
                var fault = new UserChange(user, _line, deed).FindFault() ?? user.Errors.FirstOrDefault(Slip.IsMatch);
                Tell(user, $"{name}: {UserChange.NAME}", fault);
            });
        }
    }

    /// <summary>Whoever names a deed or a kind of trial need not wait until all is learned.</summary>
    private static bool MayConcern(string part, Deed deed) => part.Split(": ") is var names
        && !Array.Exists(names, name => LATER_PHASES.Any(phase => phase.Contains(name)))
        && (names.Length == 1 || deed.Name.EndsWith(names[0], StringComparison.Ordinal));

    /// <summary>Does it twice, since what a page shows only once is no part of it.</summary>
    private void Learn(User user, Deed deed)
    {
        user.Patience = 2 * TimeToFinish;
        var (first, second) = (new DeedCheck(user, _line, deed).DoInPeace(), new DeedCheck(user, _line, deed).DoInPeace());
        var usual = new UsualCourse(
            [.. first.Requests.Union(second.Requests)], [.. first.Notices, .. second.Notices], [.. first.Parts.Intersect(second.Parts)]);
        _usual[deed.Name] = usual;

        var kinds = usual.Requests.Where(Concerns)
            .Where(kind => !Common.IsMatch(kind) || !_open.Exists(trial => trial.Kinds.Contains(kind)));
        var groups = kinds.GroupBy(kind => kind.StartsWith("GET")).SelectMany(some => some.Chunk(some.Key ? READS_AT_ONCE : 1));
        _open.AddRange(groups.SelectMany(group => PlanTrials(deed, group)).ToArray());
    }

    private static IEnumerable<Trial> PlanTrials(Deed deed, string[] kinds)
    {
        foreach (var fate in FATES) yield return new Trial(deed.Name, kinds, fate);
        if (deed.Times > 1) yield return new Trial(deed.Name, kinds, Fate.Refused) { IsDoneBefore = true };
    }

    /// <summary>Many kinds are sent only once in the life of the program, so each visit begins with one of those.</summary>
    private void VisitUntilStuck()
    {
        try
        {
            OpenAnew(TryInOrder);
        }
        catch (TimeoutException exception) when (++_brokenVisits < MOST_BROKEN_VISITS)
        {
            Console.WriteLine($"On to the next visit: {exception.Message}"); // on a crowded machine not even a start is sure
        }
    }

    private void TryInOrder(User user)
    {
        user.FramesInASecond = FRAMES_IN_A_SECOND;
        user.ExpectErrors(""); // what the log may hold after each fault is not known
        foreach (var deed in PlanDeeds(user))
        {
            var trials = _open.Where(trial => trial.Deed == deed.Name)
                .OrderBy(trial => trial.IsDoneBefore).ThenByDescending(trial => trial.TimesUnsent).ToArray();
            var (timesLeft, isDone) = (deed.Times, false);
            foreach (var trial in trials)
            {
                if (trial != trials[0] && trial.TimesUnsent > 0) continue;

                if (trial.IsDoneBefore && !isDone)
                {
                    if (timesLeft-- < 2) break;

                    new DeedCheck(user, _line, deed).DoInPeace();
                    isDone = true;
                }

                if (timesLeft-- == 0) break;
                if (!TryWith(user, deed, trial)) return;
            }
        }

        new RandomUser(user).ReturnToFeed();
    }

    /// <returns>Whether the visit can go on.</returns>
    private bool TryWith(User user, Deed deed, Trial trial)
    {
        var (watch, errors, check) = (Stopwatch.StartNew(), user.Errors.Count, new DeedCheck(user, _line, deed));
        string? fault;
        try
        {
            user.Patience = TimeToFinish;
            deed.Prepare();
            fault = check.FindFault(trial, _usual[deed.Name]) ?? user.Errors.Skip(errors).FirstOrDefault(Slip.IsMatch);

            // What shows at once may still wait for its answer, and would be sent again in the middle of the next deed.
            while (_line.IsDelaying) user.Step();
            user.Watch(SECONDS_TO_REPEAT);
        }
        catch (Exception exception) when (exception is TimeoutException or InvalidOperationException)
        {
            fault = exception.Message;
        }
        finally
        {
            _line.Decide = null;
        }

        // On a busy machine even the way there can take too long.
        var sent = check.Sent;
        if (sent.Length == 0 && !trial.IsDoneBefore && ++trial.TimesUnsent < MOST_TRIES_UNSENT) return fault is null;

        _open.Remove(trial);
        if (sent.Length > 0) _tried++;
        Console.WriteLine($"{trial}: {fault ?? (sent.Length > 0 ? "holds" : "not sent")} ({watch.Elapsed.TotalSeconds:F0} s)");
        if (fault is not null) Keep(user, trial, fault);
        else if (sent.Length > 0 && trial.Kinds.Except(sent).ToArray() is { Length: > 0 } left)
            _open.Add(trial with { Kinds = left, TimesUnsent = trial.IsDoneBefore ? 0 : MOST_TRIES_UNSENT - 1 });
        return fault is null;
    }

    /// <summary>
    /// Of several kinds, each is tried alone to learn which one it was. After a success one may not be sent often enough for that.
    /// </summary>
    private void Keep(User user, Trial trial, string fault)
    {
        if (trial.Kinds.Length > 1 && !trial.IsDoneBefore)
        {
            _open.AddRange(trial.Kinds.Select(kind => trial with { Kinds = [kind], TimesUnsent = 0 }));
            return;
        }

        _found.Add($"{trial}: {fault}");
        user.TakePictureNow($"fault-{_found.Count}");
    }
}
