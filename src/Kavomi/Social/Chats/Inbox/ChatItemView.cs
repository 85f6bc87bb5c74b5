using System.Globalization;
using Ravura.Models.ClientServer.Chat;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.SharingPage;

namespace UIManaging.Pages.Chats;

public sealed class ChatListView : BaseRecyclingScrollerView<ChatItemView, ChatShortInfo>;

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

    private static string TimeOrDay(DateTime time) =>
        time.ToString(time.Date == Time.LocalNow.Date ? "HH:mm" : "dd/MM", CultureInfo.InvariantCulture);
}
