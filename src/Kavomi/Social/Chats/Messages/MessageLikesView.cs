using Extensions;
using Modules.VideoStreaming.Feed.Metrics;
using Ravura.Models.ClientServer.Chat;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Chats;

/// <summary>Who likes a message is counted at once, and no more when the server refuses.</summary>
public sealed class MessageLikesView : BaseContextDataView<MessageItemModel>
{
    [Expected] private Button _likeButton = null!;
    [Expected] private Label _likeText = null!;
    [Expected] private FeedLikeToggle _likeToggle = null!;
    [Expected] private Label _likeCounter = null!;

    [Inject] private IRavura _ravura = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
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
        var isLiked = !message.IsLikedByCurrentUser;
        Set(message, isLiked);
        var result = isLiked ? await _ravura.LikeMessage(chatId, message.Id) : await _ravura.UnlikeMessage(chatId, message.Id);
        _snackBarHelper.ShowIfFailed(
            result, isLiked ? "Failed to like message: " : "Failed to unlike message: ", _localization.RequestFailedSnackbarMessage);
        if (result.IsError && message.IsLikedByCurrentUser == isLiked) Set(message, !isLiked);
    }

    private void Set(ChatMessage message, bool isLiked)
    {
        message.IsLikedByCurrentUser = isLiked;
        message.LikeCount += isLiked ? 1 : -1;
        if (!IsDestroyed && ContextData?.ChatMessage == message) OnInitialized();
    }
}
