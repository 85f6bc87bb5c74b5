/*
 * Connects a chat model, which loads pages of messages, with the list adapter that shows them.
 * Scrolling near either end asks the chat for a page, and the chat answers through events, whose
 * handlers turn messages into items, insert them and choose the placeholder. CheckForNewMessages
 * asks for newer messages from outside and then has the visible ones read again, to drop the
 * deleted and update the likes. The items carry callbacks that lead back here for the context
 * menu, deletion, photo preview and video. What continues after a wait first checks that its chat
 * or view is still there.
 */
using Extensions;
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.VideoServer;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Chats;

/// <summary>Keeps the list in step with the pages of a chat, and does what is asked of a message.</summary>
public sealed class MessagesListView : BaseContextDataView<IChatModel>
{
    [Expected] private MessagesListAdapter _messagesListAdapter = null!;
    [Expected] private ContentStates _states = null!;
    [Expected] private PhotoPreviewPanel _photoPreviewPanel = null!;

    [Inject] private IRavura _ravura = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private PageManager _pageManager = null!;
    [Inject] private VideoManager _videoManager = null!;
    [Inject] private OptimisticToggles _hearts = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private ChatLocalization _localization = null!;

    private readonly DelayedRetry _olderRetry;
    /// <summary>
    /// Gives the token under which a refresh runs; cleanup cancels it, so that a late answer
    /// doesn't touch the list of another chat.
    /// </summary>
    private readonly LatestAttempt _refresh = new();
    private bool _isStartLoaded;
    /// <summary>
    /// Stops scrolling from asking for newer pages until another chat is bound. CheckForNewMessages
    /// doesn't look at it, so messages written later still arrive.
    /// </summary>
    private bool _isEndLoaded;

    /// <summary>The user has reached the oldest message while something else was being loaded.</summary>
    private bool _wantsOlder;

    public MessagesListView() => _olderRetry = new DelayedRetry(this, OnScrolledToTop);

    private int LastIndex => _messagesListAdapter.Items.Count - 1;

    /// <summary>True when there were any.</summary>
    public async Task<bool> CheckForNewMessages()
    {
        var chat = ContextData!;
        // An empty chat has no newest message to start from, so its first page is asked for
        // instead. The chat raises its page events before this wait ends, which means that the
        // list already holds the new messages below.
        var hasNew = await (chat.Messages.Count > 0 ? chat.DownloadNextPage() : chat.DownloadPrevPage());
        // The view may have been given another chat meanwhile; the answer is still true for the
        // caller, but nothing here may be changed.
        if (!IsShowing(chat)) return hasNew;

        if (chat.IsLeft)
        {
            _states.Show(ContentState.Gone);
            return false;
        }

        if (_states.State == ContentState.Gone) ShowPlaceholder(); // somebody has taken the user in again
        // The request that stood in the way has ended, so the older page that the user scrolled
        // for can be fetched now.
        if (_wantsOlder) OnScrolledToTop();
        RefreshVisible();
        return hasNew;
    }

    protected override void OnCreated()
    {
        _messagesListAdapter.ScrolledToTop += OnScrolledToTop;
        _messagesListAdapter.ScrolledToBottom += OnScrolledToBottom;
        _states.RetryRequested += DownloadFirstPage;
    }

    protected override void OnInitialized()
    {
        _isStartLoaded = _isEndLoaded = _wantsOlder = false;
        _olderRetry.Reset();
        _messagesListAdapter.ResetItems([]);
        // The handlers are attached before the first request, since its pages and failures are
        // reported through these events alone.
        ContextData!.NewPagePrepended += OnNewPagePrepended;
        ContextData.NewPageAppended += OnNewPageAppended;
        ContextData.StartPageLoaded += OnStartPageLoaded;
        ContextData.EndPageLoaded += OnEndPageLoaded;
        ContextData.PrevPageFailed += OnPrevPageFailed;
        DownloadFirstPage();
    }

    protected override void BeforeCleanup()
    {
        if (ContextData is not { } chat) return;

        chat.NewPagePrepended -= OnNewPagePrepended;
        chat.NewPageAppended -= OnNewPageAppended;
        chat.StartPageLoaded -= OnStartPageLoaded;
        chat.EndPageLoaded -= OnEndPageLoaded;
        chat.PrevPageFailed -= OnPrevPageFailed;
        _refresh.Cancel();
        _olderRetry.Reset();
        if (!IsDestroyed) _photoPreviewPanel.Close();
    }

    private void DownloadFirstPage()
    {
        _states.Show(ContentState.Loading);
        // If the chat is already loading, no second request is sent: the running one reports to
        // the handlers just the same.
        if (ContextData is { IsAwaitingData: false } chat) chat.DownloadFirstPage();
    }

    private void OnPrevPageFailed()
    {
        // With nothing to show, the failure takes the whole view and offers the state to the user;
        // otherwise the messages stay and the older page is tried again later.
        if (LastIndex < 0) _states.Show(ContextData!.IsLeft ? ContentState.Gone : ContentState.Failed);
        else _olderRetry.Schedule();
    }

    private void OnStartPageLoaded()
    {
        _isStartLoaded = true;
        ShowPlaceholder();
    }

    private void OnEndPageLoaded() => _isEndLoaded = true;

    private void OnNewPagePrepended(ChatMessage[] page)
    {
        _olderRetry.Reset();
        // Older messages go in above the others with the end edge held, so that what is being read
        // keeps its place.
        if (LastIndex >= 0) _messagesListAdapter.InsertItemsAtStart(ConvertToModels(page), freezeEndEdge: true);
        else
        {
            // A chat that was empty has set this flag with its empty page. Now that it has
            // messages, there may be older ones again.
            _isStartLoaded = false;
            _messagesListAdapter.ResetItems(ConvertToModels(page));
            _messagesListAdapter.JumpToEnd();
        }

        ShowPlaceholder();
    }

    /// <summary>Whoever reads the end of the chat goes on with it, and what one has written oneself always comes into view.</summary>
    private void OnNewPageAppended(ChatMessage[] page)
    {
        // Asked before the insertion, which lengthens the list and could make a reader at the end
        // seem to have scrolled away.
        var follows = _messagesListAdapter.FollowsNewest || page.Any(IsOwn);
        _messagesListAdapter.InsertItemsAtEnd(ConvertToModels(page), freezeEndEdge: false);
        ShowPlaceholder();
        if (follows) _messagesListAdapter.ScrollToNewest();
    }

    private void ShowPlaceholder() => _states.Show(LastIndex < 0 ? ContentState.Empty : ContentState.Content);

    private void OnScrolledToTop()
    {
        // The wish is remembered if a request is running, and dropped if the oldest message is
        // known or the page can be asked for at once.
        _wantsOlder = !_isStartLoaded && ContextData is { IsAwaitingData: true };
        if (!_isStartLoaded && ContextData is { IsAwaitingData: false } chat) _ = chat.DownloadPrevPage();
    }

    private void OnScrolledToBottom()
    {
        if (!_isEndLoaded && ContextData is { IsAwaitingData: false } chat) _ = chat.DownloadNextPage();
    }

    /// <summary>Oldest first; kinds that this version does not know are left out.</summary>
    private List<MessageItemModel> ConvertToModels(IEnumerable<ChatMessage> page) =>
    [
        .. page.Reverse()
            .Where(message => message.GetMessageType() is MessageType.User or MessageType.System or MessageType.Bot)
            .Select(ConvertToModel),
    ];

    private MessageItemModel ConvertToModel(ChatMessage message)
    {
        // The kind from the server is kept beside the shown one: the user's own messages are of
        // kind User there, and so get a context menu too, while notices get none.
        var type = message.GetMessageType();
        return new MessageItemModel(ContextData!, message, IsOwn(message) ? MessageType.Own : type)
        {
            OnLongPress = type == MessageType.User ? ShowContextMenu : null,
            OnPhotoThumbnailClicked = _photoPreviewPanel.Show,
            OnVideoThumbnailClicked = OpenVideoInFeed,
        };
    }

    /// <summary>
    /// The kind is compared as well, so a notice that names the user's group doesn't pass for
    /// something he wrote.
    /// </summary>
    private bool IsOwn(ChatMessage message) => message.GetMessageType() == MessageType.User && message.Group?.Id == _localUser.GroupId;

    /// <summary>Others delete and like messages, and time goes on.</summary>
    private async void RefreshVisible()
    {
        var token = _refresh.Begin();
        // Takes the items down to the last visible one, and of these the lowest 20: with index 34
        // at the bottom, those from 15 to 34. When nothing is visible the index is -1 and the
        // result is empty.
        var shown = _messagesListAdapter.Items.Take(_messagesListAdapter.LastVisibleIndex + 1).TakeLast(MessageRefresher.MOST_MESSAGES)
            .Select(item => item.ChatMessage).ToArray();
        // The refresher starts from the last message it is given, so it needs at least one.
        if (shown.Length == 0) return;

        var gone = await new MessageRefresher(_ravura, _hearts).Refresh(ContextData!.ChatId, shown, token);
        if (token.IsCancellationRequested) return;

        foreach (var message in gone) Remove(message);
        _messagesListAdapter.RefreshVisible();
    }

    private void OpenVideoInFeed(Video video)
    {
        // A second tap while the page is changing would otherwise open the feed twice.
        if (!_pageManager.IsChangingPage) _pageManager.MoveNext(new ChatVideoFeedArgs(_videoManager, _pageManager, video));
    }

    private void ShowContextMenu(MessageItemModel item)
    {
        // Only messages of users have this callback, so whatever isn't the user's own was written
        // by somebody else and can be reported.
        if (item.MessageType == MessageType.Own) _popupManagerHelper.ShowChatOwnMessageActions(() => ConfirmDeletion(item));
        else _popupManagerHelper.ShowChatUserMessageActions(
            () => _popupManager.ShowPopup(new ReportMessagePopupConfiguration(item.Chat.ChatId, item.ChatMessage.Id), onTop: true));
    }

    private void ConfirmDeletion(MessageItemModel item) => _popupManagerHelper.ShowDialogPopup(
        _localization.DeletePopupTitle, _localization.DeletePopupDescription, _localization.DeletePopupCancelButton, onNo: null,
        _localization.DeletePopupConfirmButton, () => Delete(item), yesRedText: true);

    private async void Delete(MessageItemModel item)
    {
        var result = await _ravura.DeleteMessage(item.Chat.ChatId, item.ChatMessage.Id);
        _snackBarHelper.ShowIfFailed(result, "Unable to delete message. Reason: ", _localization.RequestFailedSnackbarMessage);
        // The message leaves the list after the server has agreed, and only if the view still
        // exists. If another chat is shown by then, Remove finds no such item and does nothing.
        if (result.IsSuccess && !IsDestroyed) Remove(item.ChatMessage);
    }

    private void Remove(ChatMessage message)
    {
        // The index is looked up at the last moment, because pages may have come in during the
        // request: after 20 older messages, the item at 3 is at 23.
        var index = _messagesListAdapter.Items.ToList().FindIndex(item => item.ChatMessage == message);
        if (index < 0) return;

        _messagesListAdapter.RemoveItem(index);
        // Removing the last item has to bring up the placeholder of an empty chat.
        ShowPlaceholder();
    }
}
