/*
 * Shows the inbox: the crew row, the list of chats and the button for a new one, or a countdown in
 * place of the list while the user may not chat yet. OnDisplayStart ends what an earlier display
 * left running and builds a new list model, which the updater then refreshes. A tapped row and a
 * newly made chat both end in OpenChat, which waits for the chat's data and moves to its page. Two
 * LatestAttempt objects tell outdated work apart, one for the visit and one for the opening of a
 * chat.
 */
using System.Collections;
using Extensions;
using Modules.Chat;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Chat;
using Ravura.Results;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Chats;

/// <summary>The user's chats: that of the crew, and below it all others, the latest first.</summary>
public sealed class InboxPage : GenericPage<InboxPageArgs>
{
    private const float UPDATE_PERIOD = 5;
    private const float SCROLL_BACK_SECONDS = 0.5f;
    private const float SCROLL_BACK_BUTTON_DELTA = 0.1f;

    [Expected] private ChatListView _chatListView = null!;
    [Expected] private RecyclingScroller _scroller = null!;
    [Expected] private CrewChatRow _crewChatRow = null!;
    [Expected] private CanvasGroup _startChatButton = null!;
    [Expected] private SceneObject _scrollBackButton = null!;
    [Expected] private SceneObject _lockedContainer = null!;
    [Expected] private Label _lockedTimer = null!;
    [Expected] private PeriodicUpdater _updater = null!;

    [Inject] private IChatRavura _ravura = null!;
    [Inject] private IChatService _chatService = null!;
    [Inject] private ChatStarter _chatStarter = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private ChatLocalization _localization = null!;

    /// <summary>
    /// Its token goes to the crew row and is cancelled by Stop, so that loads of an earlier visit
    /// don't touch the row.
    /// </summary>
    private readonly LatestAttempt _visit = new();

    /// <summary>Of several chats that were tapped, the last one opens.</summary>
    private readonly LatestAttempt _opening = new();

    public override PageId Id => PageId.Inbox;

    protected override float Place => _chatListView.Place;

    public void OnStartChat()
    {
        // The button stays usable while locked, though dimmed, and then explains the wait.
        if (_localUser.UserProfile.IsChatLocked()) _popupManagerHelper.ShowDirectMessagesLockedPopup();
        else _popupManager.ShowPopup(new StartChatPopupConfiguration(OpenNewChat), onTop: true);
    }

    public void AnimateScroll() => _scroller.View.ScrollTo(() => default, SCROLL_BACK_SECONDS, Engine.Tweens.Ease.InOutCubic);

    protected override void OnInit(PageManager pageManager)
    {
        // The row's chat is looked up at the tap and not here, because rows are reused for other
        // chats as the list scrolls.
        _chatListView.OnCellViewInstantiatedEvent += row => row.Interacted += () => OpenChat(row.ContextData!.Id);
        _scroller.View.OnScrolled += _ => UpdateScrollBackButton();
        // Holds only while there is a list model that is neither loading a page nor being read
        // again. Two reads at once could change the number of chats under each other.
        _updater.IsRefreshing = () => _chatListView.ContextData is ChatListModel { AwaitingData: false, IsReadingAgain: false };
        _updater.CallUpdateFunc = _chatListView.Refresh;
    }

    /// <summary>What was just sent, or made, may arrive only now.</summary>
    protected override void OnEnabled()
    {
        _updater.ResetRefreshingTime();
        _chatService.MessagePosted += _updater.ResetRefreshingTime;
        _chatStarter.MadeUnseen += _updater.ResetRefreshingTime;
    }

    protected override void OnDisabled()
    {
        _chatStarter.MadeUnseen -= _updater.ResetRefreshingTime;
        _chatService.MessagePosted -= _updater.ResetRefreshingTime;
    }

    protected override void OnDisplayStart(InboxPageArgs args)
    {
        Stop(); // the navigation bar can open the page anew while it is shown
        // Read once, so that the container, the list and the button agree. While locked, the list
        // gets no model here and the countdown runs instead.
        var isLocked = _localUser.UserProfile.IsChatLocked();
        _lockedContainer.SetActive(isLocked);
        _chatListView.SceneObject.SetActive(!isLocked);
        _startChatButton.Alpha = isLocked ? 0.5f : 1;
        if (isLocked) StartRoutine(CountDown());
        else
        {
            _chatListView.Initialize(new ChatListModel(_ravura));
            // Follows Initialize, since the place belongs to the list that has just been given.
            _chatListView.Place = args.Place;
        }

        UpdateScrollBackButton();
        _crewChatRow.Show(_visit.Begin());
        base.OnDisplayStart(args);
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        Stop();
        _chatListView.CleanUp();
        base.OnHidingBegin(onComplete);
    }

    private void Stop()
    {
        // Stops both kinds of running work: the token ends the crew row's loads, StopAllRoutines
        // the countdown. Without the latter, opening the page again while locked would leave two
        // countdowns running.
        _visit.Cancel();
        StopAllRoutines();
    }

    private void UpdateScrollBackButton() => _scrollBackButton.SetActive(_scroller.ScrollPosition > SCROLL_BACK_BUTTON_DELTA);

    /// <summary>The list opens with the next visit of the page.</summary>
    private IEnumerator CountDown()
    {
        while (true)
        {
            var rest = _localUser.UserProfile.GetTimeUntilChat();
            // Whole days go into the hours: 1 day, 3 hours and 20 minutes give 27 and 20, where
            // the Hours property would give 3.
            _lockedTimer.Text = string.Format(_localization.LockedTimerFormat, (int)rest.TotalHours, rest.Minutes);
            yield return Wait.Seconds(UPDATE_PERIOD);
        }
    }

    /// <summary>Who was told that it can't be opened would begin another one.</summary>
    private void OpenNewChat(long chatId)
    {
        // Taken now and held by the condition below, so that the asking is tied to this display of
        // the page and not to a later one.
        var args = OpenPageArgs;
        if (!IsShowing(args)) return;

        // A new model reads the list from its beginning, so the chat just made can appear in it.
        _chatListView.Initialize(new ChatListModel(_ravura));
        // Unlike a tap on a row, this goes through Persistently.Ask, with the page still being
        // shown as its condition.
        OpenChat(Persistently.Ask(() => _ravura.GetChatById(chatId), () => IsShowing(args)));
    }

    private void OpenChat(long chatId) => OpenChat(_ravura.GetChatById(chatId));

    private async void OpenChat(Task<Result<ChatInfo>> reading)
    {
        // Beginning an attempt here, before the wait, outdates the one of an earlier tap.
        var (args, token) = (OpenPageArgs, _opening.Begin());
        var result = await reading;
        // The answer counts only if no other chat was tapped since, the page still shows the same
        // args and no other move has begun. Otherwise the user would be pulled away from where he
        // went, or see a failure he no longer cares about.
        if (token.IsCancellationRequested || !IsShowing(args) || Manager.IsChangingPage) return;

        if (result.IsSuccess)
        {
            Manager.MoveNext(new ChatPageArgs(result.Model));
            return;
        }

        Log.Error("Failed to receive chat info, reason: " + result.ErrorMessage);
        // A refusal that can be explained is shown in its own words, anything else with the
        // general text.
        _snackBarHelper.ShowFailSnackBar(MessageRefusal.ExplainClosed(result) ?? _localization.OpenFailedSnackbarMessage);
    }
}
