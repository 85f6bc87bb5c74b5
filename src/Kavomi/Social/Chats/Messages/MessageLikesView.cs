using Extensions;
using Modules.VideoStreaming.Feed.Metrics;
using UIManaging.Common;
using UIManaging.Localization;

namespace UIManaging.Pages.Chats;

/// <summary>Who likes a message is counted at once, whatever the server says later.</summary>
public sealed class MessageLikesView : BaseContextDataView<MessageItemModel>
{
    [Expected] private Button _likeButton = null!;
    [Expected] private Label _likeText = null!;
    [Expected] private FeedLikeToggle _likeToggle = null!;
    [Expected] private Label _likeCounter = null!;

    [Inject] private IRavura _ravura = null!;
    [Inject] private ChatLocalization _localization = null!;

    protected override void OnCreated()
    {
        _likeButton.OnClick += ChangeLike;
        _likeToggle.ValueChanged += _ => ChangeLike();
    }

    protected override void OnInitialized()
    {
        var message = ContextData!.ChatMessage;
        _likeToggle.SceneObject.SetActive(message.LikeCount > 0);
        _likeToggle.RefreshUI(message.IsLikedByCurrentUser);
        _likeCounter.SceneObject.SetActive(message.LikeCount > 0);
        _likeCounter.Text = message.LikeCount.ToShortenedString();
        _likeText.Text = message.IsLikedByCurrentUser ? _localization.UnlikeButton : _localization.LikeButton;
    }

    private async void ChangeLike()
    {
        var (chatId, message) = (ContextData!.Chat.ChatId, ContextData.ChatMessage);
        var isLiked = message.IsLikedByCurrentUser = !message.IsLikedByCurrentUser;
        message.LikeCount += isLiked ? 1 : -1;
        OnInitialized();
        var result = isLiked ? await _ravura.LikeMessage(chatId, message.Id) : await _ravura.UnlikeMessage(chatId, message.Id);
        if (result.IsError) Log.Error((isLiked ? "Failed to like message: " : "Failed to unlike message: ") + result.ErrorMessage);
    }
}
