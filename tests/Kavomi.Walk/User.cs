using Common.Backend;
using Engine.Files;
using Engine.Tweens;
using Engine.Windowing;
using Modules.AssetsStoraging.Core;
using Modules.Notifications;
using Navigation.Args;
using Navigation.Core;
using System.Diagnostics;
using System.Globalization;

namespace Kavomi.Walk;

/// <summary>Uses the real program, with its server and without a display. This half waits and looks; the other one touches.</summary>
internal sealed partial class User : IDisposable
{
    private const int CODE_LENGTH = 6;
    private const double LONGEST_SETTLING_SECONDS = 1.2;

    private static readonly Stopwatch SINCE_START = Stopwatch.StartNew();
    private static int _pictureCount;

    private readonly string _dataFolder;
    private readonly string _pictures;
    private readonly AppHost _host;
    private readonly List<string> _errors = [];
    private readonly List<string> _expectedErrors = [];
    private bool _hasEnded;
    private bool _isKilled;

    public User(string contentFolder, string dataFolder, string pictures, string[] commandLine)
    {
        (_dataFolder, _pictures) = (dataFolder, Directory.CreateDirectory(pictures).FullName);
        var options = StartOptions.Parse([.. commandLine, "--offscreen"])
            ?? throw new ArgumentException("The command line makes no sense.");
        _host = new AppHost(options, new WorldSettings(contentFolder, dataFolder, new RealTimeSource()));
        World.Logged += entry =>
        {
            if (!_isKilled && entry.Kind is (LogKind.Error or LogKind.Exception or LogKind.Assert)) _errors.Add(entry.Text);
        };
        // Only the walk about notifications wants to be asked for them.
        if (!Preferences.Current.Has(NotificationsPermissionHandler.PREF_KEY))
            Preferences.Current.Set(NotificationsPermissionHandler.PREF_KEY, DateTime.UtcNow.ToString(CultureInfo.InvariantCulture));
        _host.LoadFirstScene();
    }

    /// <summary>After each frame, while something is waited for too.</summary>
    public event Action? Stepped;

    /// <summary>Only a walk that fails waits this long; a busy machine must not make one fail.</summary>
    public TimeSpan Patience { get; set; } = TimeSpan.FromMinutes(3);

    /// <summary>Fewer leave more of the machine to others who use it at the same time.</summary>
    public int FramesInASecond { get; set; } = 30;

    /// <summary>Of the log, up to now.</summary>
    public IReadOnlyList<string> Errors => _errors;

    public GameApp App => _host.App;

    public World World => App.World;

    public PageManager? Pages => World.Scenes.FindComponent<PageManager>();

    public bool IsAt(PageId page) => Pages is { IsChangingPage: false } pages && pages.IsCurrentPage(page);

    /// <summary>A service of the main scene, to check what the screen says against.</summary>
    public T Get<T>() where T : class => Pages!.SceneObject.Scene.Container!.Resolve<T>();

    /// <summary>What the server counts, not what a page shows.</summary>
    public int Coins => Await(Get<IRavura>().GetUserBalance()).Model.SoftCurrencyAmount;

    public bool Sees(Target target) => target.Candidates.Any(Reach.IsShown);

    public void WaitFor(Target target) => WaitUntil(() => Sees(target), $"{target}");

    public void WaitUntilGone(Target target) => WaitUntil(() => !Sees(target), $"the end of {target}");

    /// <summary>Waits for the first component of a kind that is active and fits.</summary>
    public T WaitFor<T>(Func<T, bool>? fits = null) where T : Component
    {
        T? found = null;
        WaitUntil(() => (found = Target.All<T>().FirstOrDefault(fits ?? (_ => true))) != null, $"a {typeof(T).Name}");
        return found!;
    }

    public void WaitForPage(PageId page) => WaitUntil(() => IsAt(page), $"the page {page}");

    public void WaitForData()
    {
        var fetcher = Get<IDataFetcher>();
        WaitUntil(() => fetcher is { IsCriticalDataLoaded: true, IsFetched: true, IsStartPackFetched: true }, "all data");
    }

    /// <param name="patience">For what takes minutes on a busy machine, such as rendering a film.</param>
    public void WaitUntil(Func<bool> condition, string what, TimeSpan? patience = null)
    {
        if (!TryWait(condition, patience ?? Patience)) throw new TimeoutException($"Waited in vain for {what}.");
        Tell(what);
    }

    public T Await<T>(Task<T> task)
    {
        WaitUntil(() => task.IsCompleted, "an answer");
        return task.GetAwaiter().GetResult();
    }

    /// <summary>Lets seconds of the program's own clock pass: for what lasts, such as a take. Never to wait for something.</summary>
    public void Watch(double seconds)
    {
        var end = Time.UnscaledNow + seconds;
        while (Time.UnscaledNow < end) Step();
    }

    /// <summary>Keeps what is to be seen once all motion has come to rest.</summary>
    public void TakePicture(string name)
    {
        var latest = Time.UnscaledNow + LONGEST_SETTLING_SECONDS;
        do Step();
        while (World.Get<MotionRunner>().SecondsUntilRest > 0 && Time.UnscaledNow < latest);
        TakePictureNow(name);
    }

    public void TakePictureNow(string name) => _host.App.SaveScreenshot(Path.Combine(_pictures, $"{++_pictureCount:00}-{name}.png"));

    /// <summary>Keeps the screen and the errors for whoever looks into a failure.</summary>
    public void TakeLastPicture()
    {
        if (!_hasEnded) TakePictureNow("stuck");
        foreach (var error in _errors.Distinct().TakeLast(5)) Console.Error.WriteLine($"In the log: {error}");
    }

    /// <summary>Reads the newest code in the messages that the server has sent.</summary>
    public string ReadCode(string address) =>
        File.ReadLines(Path.Combine(_dataFolder, "server", "outbox.txt")).Last(line => line.Contains(address))[^CODE_LENGTH..];

    /// <summary>Says what lines of the log may hold because the walk has broken something.</summary>
    public void ExpectErrors(params string[] fragments) => _expectedErrors.AddRange(fragments);

    /// <summary>Kills the server that the program has started. It comes back by itself, as <see cref="WaitForServer"/> tells.</summary>
    public void StopServer()
    {
        ExpectErrors("Failed to download latest notifications"); // asked for every 30 seconds
        using var server = Process.GetProcessById(BackendLauncher.Current.ServerProcessId!.Value);
        server.Kill();
        server.WaitForExit();
    }

    public void WaitForServer() => WaitUntil(() => Await(Get<IRavura>().GetCountryInfoAsync("GB")).IsSuccess, "the server");

    /// <summary>Ends the program as a crash does: nothing that it writes while ending stays. The last step of a visit.</summary>
    public void Kill()
    {
        var before = AppFiles().Select(file => (Path: file, Content: TryRead(file), Time: File.GetLastWriteTimeUtc(file))).ToArray();
        _isKilled = true; // Its workers, which would be dead, run on without their files.
        Dispose();
        foreach (var file in AppFiles()) File.Delete(file);
        foreach (var (path, content, time) in before.Where(file => file.Content is not null))
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllBytes(path, content!);
            File.SetLastWriteTimeUtc(path, time);
        }
    }

    /// <summary>Ends the program, and fails when anything went wrong on the way.</summary>
    public void Leave()
    {
        Dispose();
        CheckLog();
    }

    /// <summary>Fails when anything went wrong so far.</summary>
    public void CheckLog()
    {
        var errors = _errors.Where(error => !_expectedErrors.Any(error.Contains)).Distinct().ToArray();
        if (errors.Length > 0) throw new InvalidOperationException("The log holds errors:\n" + string.Join('\n', errors));
    }

    public void Dispose()
    {
        if (!_hasEnded) _host.Dispose();
        _hasEnded = true;
    }

    /// <summary>One frame, and no more of them in a second than a user would get.</summary>
    public void Step()
    {
        var began = Stopwatch.GetTimestamp();
        _host.App.Step();
        var rest = TimeSpan.FromSeconds(1.0 / FramesInASecond) - Stopwatch.GetElapsedTime(began);
        if (rest > TimeSpan.Zero && World.Clock.Source is RealTimeSource) Thread.Sleep(rest);
        Stepped?.Invoke();
    }

    private static void Tell(string what) => Console.WriteLine($"{SINCE_START.Elapsed.TotalSeconds,6:F1} s  {what}");

    /// <summary>Null for a temporary file that a worker has just moved away.</summary>
    private static byte[]? TryRead(string file)
    {
        try
        {
            return File.ReadAllBytes(file);
        }
        catch (IOException)
        {
            return null;
        }
    }

    /// <summary>Without what is only linked from there, which is the shipped content.</summary>
    private string[] AppFiles()
    {
        var own = new EnumerationOptions { RecurseSubdirectories = true, AttributesToSkip = FileAttributes.ReparsePoint };
        return [.. Directory.GetFiles(_dataFolder, "*", own).Where(file => !file.StartsWith(Path.Combine(_dataFolder, "server")))];
    }

    private bool TryWait(Func<bool> condition, TimeSpan patience)
    {
        var waited = Stopwatch.StartNew();
        while (!condition())
        {
            if (waited.Elapsed > patience) return false;
            Step();
        }

        return true;
    }
}
