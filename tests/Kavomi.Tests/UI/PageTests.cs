/*
 * Drives a PageManager through page groups written as scene documents, and checks which groups are
 * loaded, which pages are active and where going back leads. Main holds the installer and the
 * manager; Social and Feeds hold three SamplePages each. A test puts callbacks into SampleArgs,
 * and SamplePage calls them while it is displayed, left or hidden, so that a test can fail, delay
 * or redirect a page at a chosen moment. Changes between groups may need frames, so tests step the
 * AppWorld until the wanted page is current.
 */
using Modules.Amplitude;
using Modules.FrameRate;
using Navigation.Args;
using Navigation.Core;

namespace Kavomi.Tests.UI;

public sealed class PageTests : IDisposable
{
    /// <summary>
    /// string.Format fills in the scene name and three page ids; each id-number goes to the
    /// _idNumber of a SamplePage.
    /// </summary>
    private const string PAGE_SCENE = """
        <scene name="{0}">
          <object is="ScenePagesRegister">
            <rect is="SamplePage" field="_scenePages" id-number="{1}" />
            <rect is="SamplePage" field="_scenePages" id-number="{2}" />
            <rect is="SamplePage" field="_scenePages" id-number="{3}" />
          </object>
        </scene>
        """;

    private readonly AppWorld _app;
    private readonly PageManager _pages;

    public PageTests()
    {
        _app = AppWorld.WithDocuments(
            ("app/scenes/Main", """
                <scene name="Main">
                  <object is="SampleInstaller" />
                  <object is="PageManager">
                    <set field="_pageInfo">
                      <item scene-path="app/scenes/Social" page-ids="UserProfile Inbox ChatPage" />
                      <item scene-path="app/scenes/Feeds" page-ids="Feed GamifiedFeed HomePage" load-scene-synchronously="true" />
                    </set>
                  </object>
                </scene>
                """),
            ("app/scenes/Social", string.Format(PAGE_SCENE, "Social", "UserProfile", "Inbox", "ChatPage")),
            ("app/scenes/Feeds", string.Format(PAGE_SCENE, "Feeds", "Feed", "GamifiedFeed", "HomePage")));
        _pages = World.Current.Scenes.Load("app/scenes/Main").Find<PageManager>()!;
        // The function names the page to open when one fails and there is none to go back to:
        // UserProfile when HomePage itself failed, otherwise HomePage, so that a failed page is
        // not its own way out.
        _pages.Init(failed => new SampleArgs(failed == PageId.HomePage ? PageId.UserProfile : PageId.HomePage));
    }

    private IEnumerable<string> OpenGroups => World.Current.Scenes.All.Select(scene => scene.Name).Where(name => name != "Main");

    /// <summary>
    /// Pages come in the order of scenes and registers, not in the order of opening. A scene other
    /// than Main must have a register here, or the query throws.
    /// </summary>
    private IEnumerable<PageId> OnScreen => World.Current.Scenes.All
        .Where(scene => scene.Name != "Main")
        .SelectMany(scene => scene.Find<ScenePagesRegister>()!.Pages)
        .Where(page => page.SceneObject.IsActive)
        .Select(page => page.Id);

    public void Dispose() => _app.Dispose();

    [Fact]
    public void Going_back_to_a_page_forgets_what_came_after_it()
    {
        var profile = new SampleArgs(PageId.UserProfile);
        // UserProfile is in the history twice, and only the second one is kept in a variable, so
        // the check tells the nearest entry from the older one.
        Open(new SampleArgs(PageId.ChatPage), new SampleArgs(PageId.UserProfile), new SampleArgs(PageId.Inbox), profile, new SampleArgs(PageId.ChatPage), new SampleArgs(PageId.Inbox));

        _pages.MoveBackTo(PageId.UserProfile);

        Assert.True(profile.Backed);
        Assert.Equal(PageId.UserProfile, _pages.CurrentPage!.Id);
        Assert.Same(profile, _pages.CurrentPage.GetBackToPageArgs());
        // The ChatPage and Inbox opened after profile are gone; what remains behind it is Inbox,
        // UserProfile and ChatPage, nearest first.
        Assert.Equal([PageId.Inbox, PageId.UserProfile, PageId.ChatPage], GoAllTheWayBack());
    }

    [Fact]
    public void Heavy_pages_get_by_with_half_the_frames()
    {
        new KeepHighFrameRateOnLightPagesControl(_pages, [PageId.ChatPage]).Initialize();

        Open(new SampleArgs(PageId.ChatPage));
        Assert.Equal(30, FramePacer.Current.TargetFrameRate);

        Open(new SampleArgs(PageId.Inbox));
        Assert.Equal(60, FramePacer.Current.TargetFrameRate);
    }

    [Fact]
    public void Pages_of_another_group_replace_those_that_are_loaded()
    {
        Open(new SampleArgs(PageId.Inbox));
        Open(new SampleArgs(PageId.HomePage));

        Assert.Equal(["Feeds"], OpenGroups);
        Assert.Equal([PageId.HomePage], OnScreen);

        _pages.MoveBack();
        _app.StepUntil(() => _pages.IsCurrentPage(PageId.Inbox));
        _app.Step();

        Assert.Equal(["Social"], OpenGroups);
        Assert.Equal([PageId.Inbox], OnScreen);
    }

    [Theory]
    [InlineData(PageId.HomePage, "Feeds")]
    [InlineData(PageId.Inbox, "Social")]
    public void A_prepared_page_sleeps_until_it_opens_and_goes_when_another_does(PageId opened, string group)
    {
        _pages.Prepare(PageId.Feed);
        _pages.Prepare(PageId.Feed);
        // The prepared group's register can already be found, while Scenes.All does not list its
        // scene until a page of it opens.
        _app.StepUntil(() => World.Current.Scenes.FindComponent<ScenePagesRegister>() is not null);
        Assert.Empty(OpenGroups);

        Open(new SampleArgs(opened));
        _app.Step();

        Assert.Equal([group], OpenGroups);
        // HomePage shares the prepared group and Inbox does not. In both cases the register found
        // must be in the current page's scene, not in a second copy from the repeated Prepare or
        // in a leftover.
        Assert.Same(_pages.CurrentPage!.SceneObject.Scene, World.Current.Scenes.FindComponent<ScenePagesRegister>()!.SceneObject.Scene);
    }

    [Fact]
    public void A_page_that_leads_on_at_once_does_not_leave_its_group_behind()
    {
        // Displayed runs inside Inbox's OnDisplayStart, so the second move begins before Inbox has
        // reported itself opened.
        _pages.MoveNext(new SampleArgs(PageId.Inbox) { Displayed = () => _pages.MoveNext(new SampleArgs(PageId.HomePage)) });

        _app.StepUntil(() => _pages.IsCurrentPage(PageId.HomePage));
        _app.Step();

        Assert.Equal(["Feeds"], OpenGroups);
        Assert.Equal([PageId.HomePage], OnScreen);
    }

    [Fact]
    public void A_page_that_is_wanted_again_before_its_group_is_gone_is_not_wired_twice()
    {
        Open(new SampleArgs(PageId.Inbox));
        var inbox = _pages.CurrentPage;
        _pages.MoveNext(new SampleArgs(PageId.HomePage));
        // Unlike Open, this adds no further step, so the Social group is still there when Inbox is
        // asked for again.
        _app.StepUntil(() => _pages.IsCurrentPage(PageId.HomePage));

        _pages.MoveNext(new SampleArgs(PageId.Inbox));

        Assert.Same(inbox, _pages.CurrentPage);
        Assert.Equal(1, ((SamplePage)_pages.CurrentPage!).WiredCount);
    }

    [Fact]
    public void Refused_arguments_leave_the_old_page_on_screen()
    {
        Open(new SampleArgs(PageId.Inbox));

        // The arguments name UserProfile while ChatPage is asked for. The mismatch must be logged
        // as an error and not thrown to the caller.
        _pages.MoveNext(PageId.ChatPage, new SampleArgs(PageId.UserProfile));

        Assert.Equal([PageId.Inbox], OnScreen);
        Assert.False(_pages.IsChangingPage);
        Assert.Contains(_app.Logged, entry => entry.Kind == LogKind.Error);
    }

    [Fact]
    public void A_page_that_is_ready_too_late_does_not_cover_the_one_chosen_meanwhile()
    {
        Open(new SampleArgs(PageId.Inbox));
        var slow = new SampleArgs(PageId.ChatPage) { IsSlow = true };
        _pages.MoveNext(slow);
        // ChatPage has begun to display but has not reported itself opened when UserProfile is
        // chosen. All three share the loaded group, so Finish is set without a step.
        _pages.MoveNext(new SampleArgs(PageId.UserProfile));

        slow.Finish!();

        Assert.Equal([PageId.UserProfile], OnScreen);
        Assert.Equal(PageId.UserProfile, _pages.CurrentPage!.Id);
    }

    [Fact]
    public void The_page_that_is_left_can_stay_until_the_next_one_is_ready()
    {
        Open(new SampleArgs(PageId.Inbox));
        var slow = new SampleArgs(PageId.ChatPage) { IsSlow = true };

        _pages.MoveNext(slow, PageTransitionArgs.Default() with { HidePreviousPageOnOpen = true });
        Assert.Equal([PageId.Inbox, PageId.ChatPage], OnScreen);

        slow.Finish!();
        Assert.Equal([PageId.ChatPage], OnScreen);
    }

    [Theory]
    [InlineData(PageId.ChatPage)]
    [InlineData(PageId.HomePage)]
    public void A_page_that_could_not_be_filled_is_gone_and_the_one_before_is_there_again(PageId target)
    {
        var failures = 0;
        _pages.OpeningFailed += () => failures++;
        Open(new SampleArgs(PageId.UserProfile), new SampleArgs(PageId.Inbox));
        // The first page throws before it reports itself opened, the second one right after. Each
        // must raise OpeningFailed once.
        SampleArgs[] pages = [new(target) { Displayed = Fail }, new(target) { Opened = Fail }];

        foreach (var (index, page) in pages.Index())
        {
            _pages.MoveNext(page);
            _app.StepUntil(() => failures == index + 1 && _pages.IsCurrentPage(PageId.Inbox) && !_pages.IsChangingPage);
            _app.Step();

            Assert.Equal([PageId.Inbox], OnScreen);
        }

        // The failed pages must have left no entry in the history: one move back from Inbox leads
        // to UserProfile.
        _pages.MoveBack();
        Assert.Equal([PageId.UserProfile], OnScreen);
    }

    [Fact]
    public void Who_cannot_get_into_a_page_goes_back_the_way_that_its_flow_names()
    {
        Open(new SampleArgs(PageId.Inbox));

        // Back reaches the manager through WayBack and takes the place of the return to Inbox, the
        // page before.
        _pages.MoveNext(new SampleArgs(PageId.ChatPage) { Displayed = Fail, Back = () => _pages.MoveNext(new SampleArgs(PageId.UserProfile)) });
        _app.Step();

        Assert.Equal([PageId.UserProfile], OnScreen);
    }

    /// <summary>A flow that ends where it began stays there when its user has not left that page.</summary>
    [Theory]
    [InlineData(PageId.ChatPage)]
    [InlineData(PageId.HomePage)]
    public void Who_cannot_get_into_a_flow_is_on_the_page_where_it_began(PageId target)
    {
        Open(new SampleArgs(PageId.UserProfile), new SampleArgs(PageId.Inbox));

        _pages.MoveNext(new SampleArgs(target) { Displayed = Fail, Back = LeaveFlow });
        _app.StepUntil(() => _pages.IsCurrentPage(PageId.Inbox) && !_pages.IsChangingPage);
        // The extra frames would bring out a move that comes late and takes the user off Inbox.
        _app.Step(5);

        Assert.Equal([PageId.Inbox], OnScreen);

        void LeaveFlow()
        {
            if (!_pages.IsCurrentPage(PageId.Inbox)) _pages.MoveBackTo(PageId.Inbox);
        }
    }

    [Theory]
    [InlineData(PageId.Inbox, PageId.HomePage)]
    [InlineData(PageId.HomePage, PageId.UserProfile)]
    public void Without_a_page_to_go_back_to_another_one_opens(PageId failed, PageId expected)
    {
        _pages.MoveNext(new SampleArgs(failed) { Displayed = Fail });

        _app.StepUntil(() => _pages.IsCurrentPage(expected));
    }

    [Fact]
    public void Nothing_that_fails_on_a_page_keeps_the_user_there()
    {
        _pages.PageSwitchingBegan += (_, _) => Fail();
        var args = new SampleArgs(PageId.Inbox) { Left = Fail, Hidden = Fail };
        Open(args);

        _pages.MoveNext(new SampleArgs(PageId.ChatPage));
        Assert.Equal([PageId.ChatPage], OnScreen);

        _pages.MoveBack();
        // Left throws here again, and still the arguments that the page was opened with must come
        // back.
        Assert.Same(args, _pages.CurrentPage!.GetBackToPageArgs());
    }

    [Fact]
    public void The_feed_is_the_one_of_the_users_experiment()
    {
        SampleInstaller.Experiments[AmplitudeExperimentConstants.ExperimentKeys.GAMIFIED_FEED] = "treatment";
        try
        {
            _pages.MoveNext(PageId.Feed, new SampleArgs(PageId.GamifiedFeed));
            _app.Step(5);

            // Under this experiment GamifiedFeed answers for Feed: its arguments are accepted for
            // that id, and the manager counts it as Feed.
            Assert.True(_pages.IsCurrentPage(PageId.Feed));
            Assert.Equal([PageId.GamifiedFeed], OnScreen);
        }
        finally
        {
            // The dictionary is static and would carry the entry into later tests.
            SampleInstaller.Experiments.Clear();
        }
    }

    private static void Fail() => throw new InvalidOperationException();

    private void Open(params SampleArgs[] pages)
    {
        foreach (var page in pages)
        {
            _pages.MoveNext(page);
            _app.StepUntil(() => _pages.IsCurrentPage(page.TargetPage));
        }

        // A group that was left may need one more frame to go; tests that list the open groups
        // rely on this.
        _app.Step();
    }

    private List<PageId> GoAllTheWayBack()
    {
        var seen = new List<PageId>();
        // Three moves without a step between them fit a history of three earlier pages in a loaded
        // group.
        for (var i = 0; i < 3; i++)
        {
            _pages.MoveBack();
            seen.Add(_pages.CurrentPage!.Id);
        }

        return seen;
    }
}

/// <summary>
/// Arguments whose callbacks are optional: one left null is skipped. Finish is written by the page,
/// not by the test, and is null until OnDisplayStart has got past Displayed.
/// </summary>
public sealed class SampleArgs(PageId targetPage) : PageArgs
{
    public override PageId TargetPage { get; } = targetPage;

    public override Action? WayBack => Back;

    public Action? Back { get; init; }

    public Action? Displayed { get; init; }

    public Action? Opened { get; init; }

    public Action? Left { get; init; }

    public Action? Hidden { get; init; }

    public bool IsSlow { get; init; }

    public Action? Finish { get; set; }
}

public sealed class SamplePage : GenericPage<SampleArgs>
{
    [Expected] private PageId _idNumber;

    public override PageId Id => _idNumber;

    public int WiredCount { get; private set; }

    protected override SampleArgs BackToPageArgs
    {
        get
        {
            OpenPageArgs.Left?.Invoke();
            return OpenPageArgs;
        }
    }

    protected override void OnInit(PageManager pageManager) => WiredCount++;

    protected override void OnDisplayStart(SampleArgs args)
    {
        // A throwing Displayed leaves Finish unset and the page unopened. Opened runs even for a
        // slow page, before Finish is called.
        args.Displayed?.Invoke();
        args.Finish = OnPageOpened;
        if (!args.IsSlow) OnPageOpened();
        args.Opened?.Invoke();
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        // When Hidden throws, the base method does not get onComplete, so the manager must go on
        // without it.
        OpenPageArgs.Hidden?.Invoke();
        base.OnHidingBegin(onComplete);
    }
}

public sealed class SampleInstaller : Installer
{
    public static readonly Dictionary<string, string> Experiments = [];

    public override void InstallBindings()
    {
        // The dictionary itself is handed over, not a copy, so a test can add an experiment after
        // Main has been loaded.
        var settings = new AnalyticsSettings("", "", Experiments);
        Container.BindInstance(settings);
        Container.BindInstance(StandIn<IRavura>.Create().OnGet(nameof(IRavura.Environment), () => QMEnvironment.Production)
            .OnGet(nameof(IRavura.Profile), () => null).Object);
        Container.Bind<SilentAnalyticsService>();
        Container.Bind<ExperimentsFromSettings>();
        Container.Bind<AmplitudeExperiment>();
        Container.Bind<AmplitudeManager>();
    }
}
