/*
 * Shows the likes of a message and changes them at a tap. ChangeLike alters the shared ChatMessage
 * first, redraws, and then hands the request to OptimisticToggles together with the means to read
 * the stored state and to set it. When a message has settled there, OnSettled redraws the view if
 * that message is still the bound one.
 */
using Extensions;
using Modules.VideoStreaming.Feed.Metrics;
using Ravura.Models.ClientServer.Chat;
using Ravura.Results;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Chats;

/// <summary>Who likes a message, and the heart by which the user joins them. Neither waits for the server.</summary>
public sealed class MessageLikesView : BaseContextDataView<MessageItemModel>
{
    [Expected] private Button _likeButton = null!;
    [Expected] private Label _likeText = null!;
    [Expected] private FeedLikeToggle _likeToggle = null!;
    [Expected] private Label _likeCounter = null!;

    [Inject] private IChatRavura _ravura = null!;
    [Inject] private OptimisticToggles _hearts = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private ChatLocalization _localization = null!;

    protected override void OnCreated()
    {
        _likeButton.OnClick += ChangeLike;
        _likeToggle.ValueChanged += _ => ChangeLike();
        // The toggles are injected and may outlive this view, hence the matching removal in
        // OnDestroyed.
        _hearts.Settled += OnSettled;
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

    protected override void OnDestroyed()
    {
        _hearts.Settled -= OnSettled;
        base.OnDestroyed();
    }

    private void ChangeLike()
    {
        // Chat and message are captured here, because the callbacks below may run when the view
        // shows another message.
        var (chatId, message) = (ContextData!.Chat.ChatId, ContextData.ChatMessage);
        var isLiked = !message.IsLikedByCurrentUser;
        Set(message, isLiked);
        OnInitialized();
        // With the message as anchor and one older message asked for, the answer is the message
        // itself. The id is compared all the same: once the message is deleted another may come in
        // its place, and that one's like must not count.
        _hearts.Send(
            message, isLiked, () => SendLike(chatId, message.Id, isLiked), () => _ravura.GetChatMessages(chatId, message.Id, 1, 0),
            answer => answer.Models.Any(stored => stored.Id == message.Id && stored.IsLikedByCurrentUser), isOn => Set(message, isOn));
    }

    private async Task<Result> SendLike(long chatId, long messageId, bool isLiked)
    {
        var result = await (isLiked ? _ravura.LikeMessage(chatId, messageId) : _ravura.UnlikeMessage(chatId, messageId));
        _snackBarHelper.ShowIfFailed(
            result, isLiked ? "Failed to like message: " : "Failed to unlike message: ", _localization.RequestFailedSnackbarMessage);
        // The result goes back to the toggles, which need the outcome as well as the user does.
        return result;
    }

    private void OnSettled(object target)
    {
        if (target == ContextData?.ChatMessage) OnInitialized();
    }

    private static void Set(ChatMessage message, bool isLiked)
    {
        // Setting the state that is already there must not count twice: from 4 likes, on gives 5,
        // on again leaves 5, and off gives 4.
        if (message.IsLikedByCurrentUser == isLiked) return;

        message.IsLikedByCurrentUser = isLiked;
        message.LikeCount += isLiked ? 1 : -1;
    }
}
