/*
 * Checks which crash reports are sent, what they contain, and how they are kept on the local
 * machine. The constructor runs the real CrashReportManager against a scripted service that hands
 * out _options and collects breadcrumbs, so tests can call the BeforeSend hook directly and read
 * _breadcrumbs. The last two tests use LocalCrashReports instead, which writes to a file in the
 * data folder.
 */
using Common.Exceptions;
using Modules.Amplitude;
using Modules.CrashReporting;
using Ravura.Authorization;

namespace Kavomi.Tests.App;

public sealed class CrashReportTests : IDisposable
{
    private readonly AppWorld _app = new();
    private readonly CrashReportOptions _options = new() { IsOn = true };
    private readonly List<Breadcrumb> _breadcrumbs = [];
    private readonly AmplitudeManager _analytics;
    /// <summary>
    /// Read through a lambda at each request, so a test can still change it after the constructor
    /// has set everything up.
    /// </summary>
    private QMEnvironment _environment = QMEnvironment.Production;

    public CrashReportTests()
    {
        var ravura = StandIn<IRavura>.Create().OnGet(nameof(IRavura.Environment), () => _environment).Object;
        var settings = new AnalyticsSettings("", "", new Dictionary<string, string>());
        _analytics = new AmplitudeManager(
            new SilentAnalyticsService(), new AmplitudeExperiment(new ExperimentsFromSettings(settings)), ravura, settings);
        _analytics.Initialize();
        var service = StandIn<ICrashReportService>.Create();
        service.On(nameof(ICrashReportService.LoadOptions), _ => _options).On(nameof(ICrashReportService.Start), _ =>
        {
            // The scripted Start registers the integrations itself. Without this step nothing
            // would carry analytics events over to AddBreadcrumb.
            _options.Integrations.ForEach(integration => integration.Register(service.Object));
            return null;
        }).On(nameof(ICrashReportService.AddBreadcrumb), arguments =>
        {
            _breadcrumbs.Add((Breadcrumb)arguments[0]!);
            return null;
        });
        // Has to come after the scripting above: it works on the shared _options object, whose
        // BeforeSend the tests then call.
        new CrashReportManager(_analytics, IgnoredExceptionsData.Load(), ravura, service.Object).Reinitialize();
    }

    public void Dispose() => _app.Dispose();

    /// <summary>
    /// A null from BeforeSend drops the report, which is what the Test environment must lead to. A
    /// report that goes out must have lost the name of the device.
    /// </summary>
    [Theory]
    [InlineData(QMEnvironment.Stage, "Stage")]
    [InlineData(QMEnvironment.Test, null)]
    public void Only_what_users_meet_is_reported(QMEnvironment environment, string? reportedAs)
    {
        _environment = environment;

        var report = _options.BeforeSend!(new CrashReport { Message = "x", DeviceName = "Ann's computer" });

        Assert.Equal(reportedAs, report?.Environment);
        Assert.Null(report?.DeviceName);
    }

    [Fact]
    public void A_crash_that_repeats_itself_is_reported_once_but_messages_are_not_held_back()
    {
        // The exception message is the same in all five calls, so the stack trace alone decides. A
        // second "at A" is dropped, while reports with an empty trace pass however often they
        // come.
        Assert.NotNull(Send("at A"));
        Assert.Null(Send("at A"));
        Assert.NotNull(Send("at B"));
        Assert.NotNull(Send(""));
        Assert.NotNull(Send(""));

        CrashReport? Send(string stackTrace) => _options.BeforeSend!(new CrashReport { ExceptionMessage = "x", StackTrace = stackTrace });
    }

    [Fact]
    public void A_report_tells_what_the_user_did_before()
    {
        _analytics.LogEventWithEventProperties(
            "page_change", new Dictionary<string, object> { ["Page Name"] = "Feed", ["Loading Time"] = 1.5, ["Empty"] = "" });
        _analytics.LogEventWithEventProperties("error_message", new Dictionary<string, object> { ["Error Type"] = "x" });

        // Two events are logged and one breadcrumb is left, so error_message is skipped. The
        // property with the empty value is missing from its data too.
        var breadcrumb = Assert.Single(_breadcrumbs);
        Assert.Equal("Amplitude event logged: page_change", breadcrumb.Message);
        Assert.Equal(["Page Name", "Loading Time"], breadcrumb.Data!.Keys);
    }

    [Fact]
    public void Reports_stay_in_a_file_of_this_machine()
    {
        using var reports = new LocalCrashReports();
        reports.Start(new CrashReportOptions { IsOn = true });

        Log.Exception(new InvalidOperationException("The figure has no head."));

        // The file is read while the reports are still open, so an entry must be written out at
        // once and the file must allow readers.
        Assert.Contains(
            "The figure has no head.", File.ReadAllText(Path.Combine(World.Current.Settings.DataFolder, "crash-reports.jsonl")));
    }

    [Fact]
    public void A_file_that_may_not_be_written_does_not_turn_one_error_into_two()
    {
        // A folder that bears the file's name makes writing the file fail. Logging an error must
        // then stay quiet and not throw one of its own.
        Directory.CreateDirectory(Path.Combine(World.Current.Settings.DataFolder, "crash-reports.jsonl"));
        using var reports = new LocalCrashReports();
        reports.Start(new CrashReportOptions { IsOn = true });

        Assert.Null(Record.Exception(() => Log.Error("The figure has no head.")));
    }
}
