using Common.Exceptions;
using Engine.Documents;
using Modules.Amplitude;
using Ravura.Authorization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Popups;
using UIManaging.SnackBarSystem;

namespace Kavomi.Tests.App;

public sealed class ExceptionTests : IDisposable
{
    private readonly AppWorld _app = new();
    private readonly StandIn<IAnalyticsService> _analytics = StandIn<IAnalyticsService>.Create();
    /// <summary>
    /// Holds the properties of each logged event, in order, so that tests can count reports and
    /// read their fields.
    /// </summary>
    private readonly List<IReadOnlyDictionary<string, object>> _reports = [];
    private readonly PopupManager _popups;
    private readonly SnackBarManager _bars;
    private UserProfile? _user = new();

    public ExceptionTests()
    {
        _analytics.On(nameof(IAnalyticsService.Start), _ => null).On(nameof(IAnalyticsService.EnableCoppaControl), _ => null)
            .On(nameof(IAnalyticsService.LogEvent), arguments =>
        {
            // The second argument of LogEvent carries the event's properties; the other arguments
            // are dropped.
            _reports.Add((IReadOnlyDictionary<string, object>)arguments[1]!);
            return null;
        });
        var ravura = StandIn<IRavura>.Create().OnGet(nameof(IRavura.Profile), () => _user)
            .OnGet(nameof(IRavura.Environment), () => QMEnvironment.Production);

        var templates = World.Current.Get<DocumentStore>();
        // Popups and bars come from copies of the app's own templates, so the option buttons and
        // popups that the tests search for are real components below these managers.
        _popups = templates.GetTemplate("PopupLayer").Copy().GetComponent<PopupManager>()!;
        _bars = templates.GetTemplate("SnackBarLayer").Copy().GetComponent<SnackBarManager>()!;

        var container = new Container();
        container.BindInstance(ravura.Object);
        container.BindInstance(_analytics.Object);
        container.BindInstance(new AnalyticsSettings("", "", new Dictionary<string, string>()));
        container.Bind<ExperimentsFromSettings>();
        container.Bind<AmplitudeExperiment>();
        container.Bind<AmplitudeManager>();
        container.BindInstance(_popups);
        container.BindInstance(_bars);
        container.Bind<SnackBarHelper>();
        container.BindInstance(IgnoredExceptionsData.Load());
        container.Bind<ExceptionsAnalyticsService>();
        container.Bind<ExceptionCatcher>().FromNewObject();
        container.Resolve<AmplitudeManager>().Initialize();
        // The result isn't kept: resolving is what creates the catcher, and without it the errors
        // logged by the tests would reach nobody. Analytics is initialized before, so it is ready
        // for the first report.
        container.Resolve<ExceptionCatcher>();
    }

    public void Dispose() => _app.Dispose();

    [Fact]
    public void A_full_disk_offers_two_ways_and_nothing_else()
    {
        // The text matches two rules at once. "403 Forbidden" alone would show the information
        // bar, as another test here proves, so this checks that the full disk wins and the bar
        // stays away.
        Log.Exception(new IOException("Disk full. 403 Forbidden"));
        _app.Step();

        Assert.Equal(["Clear cache and restart", "Quit the app"], _popups.GetComponentsInChildren<OptionButton>().Select(button => button.NameText.Text));
        Assert.False(_bars.IsShowing(SnackBarType.Information));
    }

    [Theory]
    [InlineData("502 Bad Gateway", PopupType.SlowConnection)]
    [InlineData("Connection refused", PopupType.SlowConnection)]
    [InlineData("An error occurred while sending the request.", PopupType.SlowConnection)]
    [InlineData("Please free up the disk on your device", PopupType.AlertWithTitlePopup)]
    [InlineData("The session has failed with error code 102: gone", PopupType.AlertWithTitlePopup)]
    [InlineData("[ENCRYPTION_ERROR] key", PopupType.FilesInconsistency)]
    [InlineData("A film cannot be played: ProgramMissing", PopupType.AlertPopup)]
    public void Known_errors_lead_to_their_popup(string text, PopupType popup)
    {
        // The same text as a warning must open nothing; the level decides first, and then the text
        // picks the popup.
        Log.Warning(text);
        Assert.False(_popups.IsAnyPopupOpen());

        Log.Error(text);
        Assert.True(_popups.IsPopupOpen(popup));
    }

    [Fact]
    public void A_lost_connection_is_told_once_however_much_fails()
    {
        for (var i = 0; i < 3; i++) Log.Error("Connection refused");

        Assert.Single(_popups.GetComponentsInChildren<SlowConnectionPopup>());
    }

    [Fact]
    public void A_forbidden_asset_is_told_in_passing()
    {
        Log.Error("The server said 403 Forbidden");

        Assert.True(_bars.IsShowing(SnackBarType.Information));
        Assert.False(_popups.IsAnyPopupOpen());
    }

    [Fact]
    public void Only_those_who_build_the_program_see_unknown_errors()
    {
        Log.Error("first");
        Assert.False(_popups.IsAnyPopupOpen());

        typeof(UserProfile).GetProperty(nameof(UserProfile.IsEmployee))!.SetValue(_user, true);
        Log.Error("second");
        Assert.True(_popups.IsPopupOpen(PopupType.Fail));
    }

    [Fact]
    public void Silent_errors_reach_analytics_only_and_nobody_s_errors_nothing()
    {
        DebugHelper.LogSilentError("the cache is odd");
        // Comparing the whole list proves two things: there is exactly one report, and it is
        // marked as handled.
        Assert.Equal([true], _reports.Select(report => report["Error Handled"]));

        // Without a profile the next error is neither reported nor shown, so the count stays at
        // the one report from above.
        _user = null;
        Log.Error("before the login");

        Assert.Single(_reports);
        Assert.False(_popups.IsAnyPopupOpen());
    }

    [Fact]
    public void The_same_error_is_reported_once_in_five_seconds()
    {
        var exception = new InvalidOperationException("again");
        Log.Exception(exception);
        // Counting 30 steps to a second, this is 4 seconds after the first report and still inside
        // the five. The two further seconds below make 6, so the third call is reported again. The
        // same exception object is used throughout.
        _app.Step(30 * 4);
        Log.Exception(exception);
        Assert.Single(_reports);

        _app.Step(30 * 2);
        Log.Exception(exception);
        Assert.Equal(2, _reports.Count);
    }

    [Fact]
    public void Many_broken_files_ask_once()
    {
        // The file number makes the three messages differ, so a single popup can't be explained by
        // equal texts.
        for (var i = 0; i < 3; i++) Log.Error("[ENCRYPTION_ERROR] file " + i);

        Assert.Single(_popups.GetComponentsInChildren<FilesInconsistencyPopup>());
    }
}
