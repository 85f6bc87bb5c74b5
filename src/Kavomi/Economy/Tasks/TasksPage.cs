/*
 * Shows two tabs of style battles and pays out the reward of the task the user comes from. ShowTab
 * gives the chosen tab a new list model, and _taskListModel is the one on show. If a reward is
 * due, AnnounceWhenPaid waits for publishing to end, checks that the server has paid and queues a
 * popup; closing it leads to StartReward, and the end of that flow to Refresh. Apart from this,
 * the list is reloaded once a video from a task is published. Both waits share the token of
 * _visit, which is cancelled when the page is disabled.
 */
using Common;
using Extensions;
using Modules.AssetsStoraging.Core;
using Modules.FeaturesOpening;
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Tasks;
using UIManaging.Common.Abstract.Tabs;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.PublishPage;
using UIManaging.Pages.SeasonPage;
using UIManaging.Pages.Tasks.TaskRewardFlow;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.Pages.Tasks;

/// <summary>The open style battles, and those that the user is in. Whoever comes from a task gets its reward here.</summary>
public sealed class TasksPage : GenericPage<TasksPageArgs>
{
    private const int PAGE_SIZE = 5;
    private const int PUBLISHING_POLL_MS = 250;

    [Expected] private TaskListView _taskListView = null!;
    [Expected] private TaskListView _votingTaskListView = null!;
    [Expected] private TabsManagerView _tabsManagerView = null!;
    [Expected] private SeasonLevelInfoView _userXpView = null!;
    [Expected] private SeasonRewardFlowManager _seasonRewardFlowManager = null!;

    [Inject] private VideoManager _videoManager = null!;
    [Inject] private IRavura _ravura = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private IDataFetcher _dataFetcher = null!;
    [Inject] private IPublishVideoHelper _publishVideoHelper = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private IUnlockingLevelCreationFeatureTracker _levelCreationTracker = null!;

    private readonly LatestAttempt _visit = new();
    private TabsManagerArgs _tabsManagerArgs = null!;
    private TaskListModelBase? _taskListModel;

    public override PageId Id => PageId.TasksPage;

    public void GoBack()
    {
        // At the end of a flow there is no sensible way back, so the user goes home and this page
        // is left out of the history.
        if (OpenPageArgs.EndsFlow) Manager.MoveNext(new HomePageArgs(), savePrevPageToHistory: false);
        else Manager.MoveBack();
    }

    protected override void OnInit(PageManager pageManager) => _tabsManagerArgs = new TabsManagerArgs(
    [
        new TabModel(Constants.TasksPageTabs.STYLE_BATTLES, Terms.Current.Get("TASKS_TAB_STYLE")),
        new TabModel(Constants.TasksPageTabs.IN_VOTING, Terms.Current.Get("TASKS_TAB_IN_VOTING"))
        {
            CountProvideFunc = GetInVotingTasksCount,
        },
    ]);

    protected override void OnDisabled() => _visit.Cancel();

    protected override void OnDisplayStart(TasksPageArgs args)
    {
        base.OnDisplayStart(args);
        var visit = _visit.Begin();
        _tabsManagerView.TabSelectionCompleted += ShowTab;
        _seasonRewardFlowManager.FlowCompleted = Refresh;

        _tabsManagerArgs.SetSelectedTabIndexSilent(args.TabIndex);
        _tabsManagerView.Init(_tabsManagerArgs);
        // Called directly, so that the first list doesn't depend on the tabs' event.
        ShowTab(args.TabIndex);
        ReloadOncePublished(visit);
        _userXpView.SetActive(_dataFetcher.CurrentSeason is not null);
        _userXpView.Initialize(new SeasonLevelInfoStaticModel(_localUser));

        // Due while the task is open and its record, read before the payment, still names a
        // payout. Without a due reward the balance and the news of the editor come at once; with
        // one, the news waits for Refresh.
        var isRewardDue = args.OpenedWithTask is { } task && task.Deadline > Time.UtcNow && Pays(task);
        if (isRewardDue) AnnounceWhenPaid(args.OpenedWithTask!, visit);
        else
        {
            ShowBalance();
            TellOfUnlockedEditor();
        }
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        // A flow that ends after this must not reload the lists of a hidden page.
        _seasonRewardFlowManager.FlowCompleted = null;
        _tabsManagerView.TabSelectionCompleted -= ShowTab;
        _taskListModel?.Reset();
        _taskListView.CleanUp();
        _votingTaskListView.CleanUp();
        base.OnHidingBegin(onComplete);
    }

    /// <summary>
    /// The payouts are what is still to be earned, so the same test says that a reward is due and,
    /// on a newer record, that it has not been paid yet.
    /// </summary>
    private static bool Pays(TaskFullInfo task) => task.SoftCurrencyPayout > 0 || task.XpPayout > 0;

    private async Task<int> GetInVotingTasksCount()
    {
        var result = await _ravura.GetJoinedVotingTasksCount();
        // Keeps a failed request apart from a true count of 0.
        return result.IsSuccess ? result.Count : -1;
    }

    /// <summary>Each visit to a tab begins with its first page, and the way back from a battle leads to the same tab.</summary>
    private void ShowTab(int index)
    {
        OpenPageArgs.TabIndex = index;
        var isInVoting = index == Constants.TasksPageTabs.IN_VOTING;
        // The model of the tab being left drops its tasks before it is replaced.
        _taskListModel?.Reset();
        _taskListModel = isInVoting
            ? new InVotingTaskListModel(_ravura, _videoManager, Manager, _popupManager, PAGE_SIZE)
            : new TaskListModel(_ravura, _videoManager, Manager, PAGE_SIZE);
        var (shown, hidden) = isInVoting ? (_votingTaskListView, _taskListView) : (_taskListView, _votingTaskListView);
        hidden.CleanUp();
        hidden.SetActive(false);
        shown.SetActive(true);
        shown.Initialize(_taskListModel);
    }

    private void ShowBalance()
    {
        _seasonRewardFlowManager.ReleaseWallet();
        // Not awaited: the page goes on, and the new balance arrives later.
        _ = _localUser.UpdateBalance();
    }

    /// <summary>The server pays once it has published the video, which brings experience too. That may take a while, or fail.</summary>
    private async void AnnounceWhenPaid(TaskFullInfo task, CancellationToken token)
    {
        _seasonRewardFlowManager.Initialize();
        // Must be taken before the wait, since the payment may arrive during it and the gains are
        // worked out as differences from these values.
        var (xpBefore, moneyBefore) = (_localUser.LevelingProgress?.Xp?.Xp ?? 0, _localUser.UserBalance.Money);
        await WaitWhilePublishing(token);
        if (token.IsCancellationRequested) return;

        var result = await _ravura.GetTaskFullInfoAsync(task.Id, token);
        if (token.IsCancellationRequested) return;

        // If the read fails or the task still names a payout, there is no proof of payment, so the
        // balance is shown without a popup.
        if (!result.IsSuccess || Pays(result.Model))
        {
            ShowBalance();
            return;
        }

        var user = await _ravura.GetCurrentUserInfo(token);
        if (token.IsCancellationRequested) return;

        // The difference includes the experience for publishing. With 100 XP before, 20 for the
        // task and 5 for the video, the profile says 125 and 25 are shown. If the profile can't be
        // read, the task's own payouts stand in, here 20.
        var (xp, money) = user is { IsSuccess: true, Profile: { LevelingProgress.Xp: { } reached, UserBalance: { } balance } }
            ? (reached.Xp - xpBefore, balance.Money - moneyBefore)
            : (task.XpPayout, new Money(task.SoftCurrencyPayout));
        _popupManager.PushPopupToQueue(new TaskCompletedPopupConfiguration(task, _ => StartReward(xp, money)));
    }

    /// <summary>A list that was read before the server had the new video lacks it.</summary>
    private async void ReloadOncePublished(CancellationToken token)
    {
        // Otherwise nothing is on its way that the list just requested could lack.
        if (!_publishVideoHelper.IsPublishing || !_publishVideoHelper.IsPublishedFromTask) return;

        await WaitWhilePublishing(token);
        if (!token.IsCancellationRequested) Reload();
    }

    /// <summary>The user stays where he has scrolled to.</summary>
    private void Reload()
    {
        var list = OpenPageArgs.TabIndex == Constants.TasksPageTabs.IN_VOTING ? _votingTaskListView : _taskListView;
        // Read before ReloadData, which empties the list.
        var place = list.Place;
        _taskListModel?.ReloadData();
        list.Place = place;
    }

    private async Task WaitWhilePublishing(CancellationToken token)
    {
        // The delay doesn't get the token, as its cancellation would throw into the async void
        // callers. The loop sees a cancelled token after at most one delay, and the callers must
        // test it themselves afterwards.
        while (_publishVideoHelper.IsPublishing && !token.IsCancellationRequested)
            await Task.Delay(PUBLISHING_POLL_MS, CancellationToken.None);
    }

    private void StartReward(int xp, Money money)
    {
        // The popup may be closed when the page is already hidden, or the reward may have been
        // started before. Clearing the task lets it run once, and keeps a return to this page with
        // the same args from announcing it again.
        if (OpenPageArgs.OpenedWithTask is null || !IsDisplayed) return;

        OpenPageArgs.OpenedWithTask = null;
        _seasonRewardFlowManager.Run(xp, money.Coins, money.Gems);
    }

    private void Refresh(bool wantsSeasonRewards)
    {
        // Reads the tasks again because their payouts have changed. Moving on to the season page
        // comes last, after this page is up to date.
        Reload();
        _tabsManagerView.Init(_tabsManagerArgs);
        TellOfUnlockedEditor();
        if (wantsSeasonRewards) Manager.MoveNext(new SeasonPageArgs(SeasonPageArgs.Tab.Rewards));
    }

    private void TellOfUnlockedEditor()
    {
        // Reached from a display without a due reward and from the end of the flow, so the check
        // keeps a user who has been told from being told again.
        if (_levelCreationTracker is { IsFeatureUnlockedInThisSession: true, WasUserNotified: false }) _levelCreationTracker.NotifyUser();
    }
}
