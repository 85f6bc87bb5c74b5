/*
 * Writes crash reports as lines of JSON to a file in the data folder. Start takes the filter and
 * registers the integrations before it subscribes to the log and to unhandled exceptions, so the
 * first report already meets both. Errors and exceptions become a CrashReport, which Send passes
 * through the filter and stores with the current scope and the latest breadcrumbs. One lock guards
 * scope, breadcrumbs and file writes against calls from different threads; Dispose ends both
 * subscriptions.
 */
using Engine.Files;
using Newtonsoft.Json;

namespace Modules.CrashReporting;

/// <summary>No service is connected: reports stay in a file of the program's data folder, for whoever looks into a problem.</summary>
public sealed class LocalCrashReports : ICrashReportService, IDisposable
{
    private const string FILE = "crash-reports.jsonl";
    /// <summary>
    /// 1,048,576 bytes. Send looks at the size before it appends, so the last line may go beyond
    /// this; the next report then deletes the file and starts a new one.
    /// </summary>
    private const long LARGEST_FILE = 1 << 20;
    private const int KEPT_BREADCRUMBS = 50;

    private readonly Lock _lock = new();
    private readonly string _path = Path.Combine(World.Current.Settings.DataFolder, FILE);
    private readonly string _deviceName = Environment.MachineName;
    private readonly Queue<Breadcrumb> _breadcrumbs = new();
    private readonly CrashReportScope _scope = new();
    private Func<CrashReport, CrashReport?> _beforeSend = report => report;

    public CrashReportOptions LoadOptions() =>
        JsonConvert.DeserializeObject<CrashReportOptions>(File.ReadAllText(ContentFolder.PathOf("app/settings/crash-reports.json")))!;

    public void Start(CrashReportOptions options)
    {
        Directory.CreateDirectory(World.Current.Settings.DataFolder);
        _beforeSend = options.BeforeSend ?? _beforeSend;
        foreach (var integration in options.Integrations) integration.Register(this);
        World.Current.Logged += OnLogged;
        AppDomain.CurrentDomain.UnhandledException += OnUnhandledException;
    }

    public void Dispose()
    {
        World.Current.Logged -= OnLogged;
        AppDomain.CurrentDomain.UnhandledException -= OnUnhandledException;
    }

    public void ConfigureScope(Action<CrashReportScope> change)
    {
        lock (_lock) change(_scope);
    }

    public void AddBreadcrumb(Breadcrumb breadcrumb)
    {
        lock (_lock)
        {
            // At 50 the oldest one makes room, so the queue never grows past that.
            if (_breadcrumbs.Count == KEPT_BREADCRUMBS) _breadcrumbs.Dequeue();
            _breadcrumbs.Enqueue(breadcrumb);
        }
    }

    private void OnLogged(LogEntry entry)
    {
        // Only an exception entry passes on its stack trace; a plain error keeps an empty one,
        // which CrashReportManager never counts as repeated.
        if (entry.Kind == LogKind.Exception)
            Send(new CrashReport { ExceptionMessage = entry.Text, StackTrace = entry.StackTrace, DeviceName = _deviceName });
        else if (entry.Kind == LogKind.Error) Send(new CrashReport { Message = entry.Text, DeviceName = _deviceName });
    }

    private void OnUnhandledException(object sender, UnhandledExceptionEventArgs arguments)
    {
        if (arguments.ExceptionObject is Exception exception)
            Send(new CrashReport { ExceptionMessage = exception.Message, StackTrace = exception.StackTrace ?? "", DeviceName = _deviceName });
    }

    /// <summary>A full disk must not turn one error into two.</summary>
    private void Send(CrashReport report)
    {
        if (_beforeSend(report) is not { } allowed) return;

        lock (_lock)
        {
            // Serialized inside the lock, since another thread could change scope or breadcrumbs
            // meanwhile.
            var line = JsonConvert.SerializeObject(
                new { Time = DateTimeOffset.Now, Report = allowed, User = _scope, Before = _breadcrumbs });
            // A failed write loses the report quietly: an error logged here would come back
            // through OnLogged to Send.
            try
            {
                if (new System.IO.FileInfo(_path) is { Exists: true, Length: > LARGEST_FILE }) File.Delete(_path);
                File.AppendAllText(_path, line + Environment.NewLine);
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException) { }
        }
    }
}
