/*
 * Feeds the pages of the bound chat model into the list adapter and handles deletion of the user's
 * own messages. OnInitialized empties the list, subscribes to the model's page events and asks for
 * the first page; BeforeCleanup unsubscribes. Scrolling near the top asks for older pages, while
 * CheckForNewMessages asks for newer ones. Data reaches the list through the page events, not
 * through the results of those requests.
 */
using Ravura.Models.ClientServer.Chat;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem;

namespace UIManaging.Pages.Chats;

/// <summary>Keeps the list in step with the pages of a chat.</summary>
public sealed class MessagesListView : BaseContextDataView<IChatModel>
{
    private const float SCROLL_SECONDS = 0.3f;

    [Expected] private MessagesListAdapter _messagesListAdapter = null!;
    [Expected] private SceneObject _noCommentsPlaceholder = null!;

    [Inject] private IRavura _ravura = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private ChatPageLocalization _localization = null!;

    /// <summary>
    /// Once true, no older pages are asked for. It is reset for each chat.
    /// </summary>
    private bool _isStartLoaded;

    private int LastIndex => _messagesListAdapter.Items.Count - 1;

    /// <summary>Whoever is at the end of the chat stays there.</summary>
    public async Task<bool> CheckForNewMessages(bool bringToLastMessage)
    {
        var chat = ContextData!;
        // Must be worked out before the download, which moves LastIndex. With 20 items and index
        // 19 in view the user follows; after 3 more arrive, LastIndex is 22 and the same test
        // would fail.
        var follows = bringToLastMessage || _messagesListAdapter.LastVisibleIndex == LastIndex;
        // An empty chat has no message to continue from, so it asks backwards instead.
        var hasNew = await (chat.Messages.Count > 0 ? chat.DownloadNextPage() : chat.DownloadPrevPage());
        // The view may have been given another chat during the wait, and that one must not be
        // scrolled.
        if (hasNew && follows && IsInitialized && ContextData == chat)
            _messagesListAdapter.SmoothScrollTo(LastIndex, SCROLL_SECONDS, viewPoint: 1, itemPoint: 1);
        return hasNew;
    }

    protected override void OnCreated()
    {
        _messagesListAdapter.ScrolledToTop += OnScrolledToTop;
        _messagesListAdapter.LongPressed += ShowContextMenu;
    }

    protected override void OnInitialized()
    {
        _isStartLoaded = false;
        _messagesListAdapter.ResetItems([]);
        _noCommentsPlaceholder.SetActive(false);
        ContextData!.NewPagePrepended += OnNewPagePrepended;
        ContextData.NewPageAppended += OnNewPageAppended;
        ContextData.StartPageLoaded += StartPageLoaded;
        // Comes after the subscriptions, so that no page event of this request can be missed.
        ContextData.DownloadFirstPage();
    }

    protected override void BeforeCleanup()
    {
        if (ContextData is not { } chat) return;

        chat.NewPagePrepended -= OnNewPagePrepended;
        chat.NewPageAppended -= OnNewPageAppended;
        chat.StartPageLoaded -= StartPageLoaded;
    }

    private void StartPageLoaded()
    {
        // An empty chat does not count as loaded, so scrolling may still ask for a page; the
        // placeholder shows meanwhile.
        _isStartLoaded = ContextData!.Messages.Count > 0;
        _noCommentsPlaceholder.SetActive(!_isStartLoaded);
    }

    private void OnNewPagePrepended(ChatMessage[] page)
    {
        _noCommentsPlaceholder.SetActive(false);
        // Older messages go above those present with the end edge held. Into an empty list the
        // page is set whole and the view jumps to its newest message.
        if (LastIndex >= 0)
        {
            _messagesListAdapter.InsertItemsAtStart(ConvertToModels(page), freezeEndEdge: true);
            return;
        }

        _messagesListAdapter.ResetItems(ConvertToModels(page));
        _messagesListAdapter.ScrollTo(LastIndex, viewPoint: 1, itemPoint: 1);
    }

    private void OnNewPageAppended(ChatMessage[] page) =>
        _messagesListAdapter.InsertItemsAtEnd(ConvertToModels(page), freezeEndEdge: false);

    private void OnScrolledToTop()
    {
        // IsAwaitingData keeps the many scroll events near the top from starting overlapping
        // requests.
        if (IsInitialized && !_isStartLoaded && ContextData is { IsAwaitingData: false } chat) _ = chat.DownloadPrevPage();
    }

    /// <summary>Oldest first; kinds that this version does not know are left out.</summary>
    private List<MessageItemModel> ConvertToModels(IEnumerable<ChatMessage> page) =>
    [
        .. page.Reverse()
            .Where(message => message.GetMessageType() is MessageType.User or MessageType.System or MessageType.Bot)
            .Select(message => new MessageItemModel(ContextData!, message, IsOwn(message) ? MessageType.Own : message.GetMessageType())),
    ];

    /// <summary>
    /// Only user messages can be own; system and bot messages keep their type whatever their group.
    /// </summary>
    private bool IsOwn(ChatMessage message) => message.GetMessageType() == MessageType.User && message.Group?.Id == _localUser.GroupId;

    private void ShowContextMenu(MessageItemModel item)
    {
        // A long press on anybody else's message does nothing.
        if (item.MessageType == MessageType.Own) _popupManagerHelper.ShowChatOwnMessageActions(() => ConfirmDeletion(item));
    }

    private void ConfirmDeletion(MessageItemModel item) => _popupManagerHelper.ShowDialogPopup(
        _localization.DeleteTitle, _localization.DeleteDescription, _localization.DeleteCancel, onNo: null,
        _localization.DeleteConfirm, () => Delete(item), yesRedText: true);

    private async void Delete(MessageItemModel item)
    {
        var result = await _ravura.DeleteMessage(item.Chat.ChatId, item.ChatMessage.Id);
        if (result.IsError) Log.Error("Unable to delete message. Reason: " + result.ErrorMessage);
        if (!result.IsSuccess || IsDestroyed) return;

        // Looked up after the request, because pages added meanwhile shift the indexes. If the
        // item is no longer listed, the index is -1 and nothing is removed.
        var index = _messagesListAdapter.Items.ToList().IndexOf(item);
        if (index >= 0) _messagesListAdapter.RemoveItem(index);
    }
}
