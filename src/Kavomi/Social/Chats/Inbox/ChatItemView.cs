/*
 * Draws the inbox list and its rows. ChatListView.Refresh has the model read the chats again, puts
 * the answer in place of the old ones and corrects the scroll position. It then renews just those
 * visible rows whose chat object has changed, relying on ChatListModel to hand back the same
 * objects for unchanged chats. ChatItemView fills one row from its chat.
 */
using System.Globalization;
using Ravura.Models.ClientServer.Chat;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.SharingPage;

namespace UIManaging.Pages.Chats;

public sealed class ChatListView : BaseRecyclingScrollerView<ChatItemView, ChatShortInfo>
{
    /// <summary>
    /// Shows what has happened in the chats meanwhile; true when there was anything. Whoever has scrolled on keeps in view what he looks at.
    /// </summary>
    public async Task<bool> Refresh()
    {
        var model = (ChatListModel)ContextData!;
        // ReadAgain gives null when it failed or nothing changed. The list may also have got
        // another model meanwhile, and replacing rows under a dragging finger would disturb it;
        // the next refresh can try again.
        if (await model.ReadAgain() is not { } chats || !IsShowing(model) || Scroller.View.IsDragging) return false;

        // At the very top nothing is held in place, so chats that have come in appear there.
        var first = Scroller.ScrollPosition > 0 ? Scroller.FirstVisibleIndex : -1;
        var kept = first < 0 ? -1 : Array.FindIndex(chats, chat => chat.Id == model.Models[first].Id);
        model.Replace(chats);
        // If the first visible chat was at index 4 and is now at 5, the list scrolls on by the
        // distance between those two rows. A chat that is gone leaves the position as it is.
        if (kept >= 0) Scroller.ScrollPosition += Scroller.GetPositionOf(kept) - Scroller.GetPositionOf(first);
        for (var index = Math.Max(Scroller.FirstVisibleIndex, 0); index <= Scroller.LastVisibleIndex; index++)
        {
            var row = Scroller.GetCellViewAt(index)?.GetComponentInChildren<ChatItemView>();
            if (row is not null && row.ContextData != chats[index]) row.Initialize(chats[index]);
        }

        return true;
    }
}

/// <summary>A chat in the inbox, with its last message and how many are unread.</summary>
public sealed class ChatItemView : BaseContextDataButton<ChatShortInfo>
{
    [Expected] private ShareDestinationPortrait _portrait = null!;
    [Expected] private Label _nameText = null!;
    [Expected] private Label _lastMessageText = null!;
    [Expected] private Label _timeText = null!;
    [Expected] private SceneObject _unreadMessagesCounter = null!;
    [Expected] private Label _unreadMessagesCounterText = null!;
    [Expected] private SceneObject _mutedIcon = null!;

    [Inject] private ChatNoticeLocalization _notices = null!;

    protected override void OnInitialized()
    {
        var chat = ContextData!;
        // With 3 unread messages in a muted chat the counter is shown without a number, next to
        // the muted icon; unmuted, it reads "3".
        var (isUnread, isMuted) = (chat.NewMessagesCount > 0, chat.MutedUntilTime is not null);
        _portrait.Initialize(new ShareSelectionChatsItemModel(chat));
        _nameText.Text = chat.Title;
        _lastMessageText.Text = chat.GetLastMessage(_notices);
        _lastMessageText.SceneObject.SetActive(_lastMessageText.Text.Length > 0);
        _lastMessageText.Color = Look.Current.GetColor(isUnread ? "cloud" : "mist");
        _timeText.Text = chat.LastMessageTime is { } time ? TimeOrDay(Time.ToLocal(time)) : "";
        _unreadMessagesCounter.SetActive(isUnread);
        _unreadMessagesCounterText.Text = isMuted ? "" : chat.NewMessagesCount.ToString();
        _mutedIcon.SetActive(isMuted);
    }

    /// <summary>
    /// Today's messages show a time such as "14:05", older ones a day such as "03/11". The
    /// invariant culture keeps the colon and the slash from changing with the device's language.
    /// </summary>
    private static string TimeOrDay(DateTime time) =>
        time.ToString(time.Date == Time.LocalNow.Date ? "HH:mm" : "dd/MM", CultureInfo.InvariantCulture);
}
