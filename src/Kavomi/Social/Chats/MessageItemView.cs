/*
 * Shows one chat message: the base view writes its text and time, and the user view adds the
 * quote, the author, the likes and the video. Binding a message runs OnInitialized, which fills
 * the labels at once and starts the video request, whose answer comes later. BeforeCleanup cancels
 * that request and forgets the video, so that the view can take another message. Taps work on the
 * message bound at that moment: they start a reply, open the loaded video or change the like.
 */
using Common.Hyperlinks;
using Extensions;
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.VideoServer;
using UIManaging.Common;
using UIManaging.Common.Portraits;

namespace UIManaging.Pages.Chats;

/// <summary>The text and time of a message. Notices of the system and of bots need no more.</summary>
public class MessageItemView : BaseContextDataView<MessageItemModel>
{
    [Expected] protected Label _messageText = null!;
    [Expected] private Label _timeStampText = null!;

    protected override void OnInitialized()
    {
        var isOwn = ContextData!.MessageType == MessageType.Own;
        _messageText.Text = ContextData.ChatMessage.GetRichText(
            isOwn ? HyperlinkParser.MENTION_STYLE_DEFAULT : HyperlinkParser.MENTION_STYLE_PINK);
        _timeStampText.Text = ContextData.TimeStampText;
    }
}

/// <summary>What a user wrote, with the message it answers, its video and its likes. A tap answers it.</summary>
public sealed class UserMessageView : MessageItemView
{
    [Expected] private LongPressButton _replyLongPresButton = null!;
    [Expected] private SceneObject _replyView = null!;
    [Expected] private Label _replyText = null!;
    [Expected] private Button _videoButton = null!;
    [Expected] private VideoThumbnail _videoThumbnail = null!;
    [Expected] private Button _likeButton = null!;
    [Expected] private SceneObject _likedIcon = null!;
    [Expected] private Label _likeCounter = null!;
    [Optional] private Label? _usernameText;
    [Optional] private UserPortraitView? _userThumbnail;
    [Optional] private UserProfileButton? _thumbnailButton;

    [Inject] private IRavura _ravura = null!;
    [Inject] private PageManager _pageManager = null!;
    [Inject] private VideoManager _videoManager = null!;
    [Inject] private NamedUsers _namedUsers = null!;

    /// <summary>
    /// Belongs to the video request of the bound message; null while that message has asked for
    /// none.
    /// </summary>
    private CancellationTokenSource? _cancellationSource;
    /// <summary>
    /// Null until the server has delivered it, and again after cleanup, so that a tap can't open
    /// the video of an earlier message.
    /// </summary>
    private Video? _video;

    public event Action<MessageItemModel>? LongPressed;

    private ChatMessage Message => ContextData!.ChatMessage;

    protected override void OnCreated()
    {
        _replyLongPresButton.OnClick += OnCommentTextClick;
        // ContextData is read at the press, not at the subscription, so the event carries
        // whichever message is bound by then.
        _replyLongPresButton.OnLongPress += () => LongPressed?.Invoke(ContextData!);
        _videoButton.OnClick += OpenVideoInFeed;
        _likeButton.OnClick += OnLikeButtonClicked;
    }

    protected override void OnInitialized()
    {
        base.OnInitialized();
        // A message may consist of a video alone; its empty label is hidden.
        _messageText.SceneObject.SetActive(!string.IsNullOrEmpty(Message.Text));
        _replyView.SetActive(Message.ReplyToMessage is not null);
        if (Message.ReplyToMessage is { } quoted) _replyText.Text = $"{quoted.GetAuthorName()}: {quoted.GetPlainText()}";
        ShowAuthor();
        ShowLikes();
        // The button appears as soon as the message names a video, before any thumbnail is there;
        // a tap does nothing until _video is set.
        _videoButton.SceneObject.SetActive(Message.VideoId is not null);
        if (Message.VideoId is { } videoId) LoadVideo(videoId);
    }

    protected override void BeforeCleanup()
    {
        _cancellationSource.CancelAndDispose();
        (_cancellationSource, _video) = (null, null);
        _videoThumbnail.CleanUp();
        _userThumbnail?.CleanUp();
    }

    private void ShowAuthor()
    {
        _userThumbnail?.InitializeFromGroupInfo(Message.Group);
        _thumbnailButton?.SceneObject.SetActive(Message.Group is not null);
        _thumbnailButton?.Init(ContextData!.GroupId, Message.GetAuthorName());
        if (_usernameText is null) return;

        _usernameText.Text = Message.GetAuthorName();
        _usernameText.SceneObject.SetActive(ContextData!.Chat.ChatType != ChatType.Private);
    }

    private void ShowLikes()
    {
        _likedIcon.SetActive(Message.IsLikedByCurrentUser);
        // Without likes the counter is blank instead of showing 0.
        _likeCounter.Text = Message.LikeCount > 0 ? Message.LikeCount.ToShortenedString() : "";
    }

    private async void LoadVideo(long videoId)
    {
        // The token is copied before the wait, because cleanup clears the field and cancels the
        // source; the copy still tells afterwards that it was cancelled.
        var token = (_cancellationSource = new CancellationTokenSource()).Token;
        var result = await _ravura.GetVideoAsync(videoId, token);
        // Without this check a late answer would put its video into a view that has moved on to
        // another message.
        if (token.IsCancellationRequested) return;

        if (result.IsError) Log.Warning($"Failed to resolve video URL for ID {videoId}: {result.ErrorMessage}");
        if (!result.IsSuccess) return;

        _video = result.ResultObject;
        _videoThumbnail.Initialize(new VideoThumbnailModel(_video?.ThumbnailUrl));
    }

    private void OpenVideoInFeed()
    {
        if (_video is not null) _pageManager.MoveNext(new ChatVideoFeedArgs(_videoManager, _pageManager, _video));
    }

    private void OnCommentTextClick()
    {
        // A tap that OpenTapped has handled as a name ends there; otherwise it starts a reply to
        // this message.
        if (!_namedUsers.OpenTapped(_messageText)) ContextData!.Chat.Reply(Message);
    }

    private async void OnLikeButtonClicked()
    {
        // The new state is worked out once, before the message changes, and then decides the
        // count, the request and the log text. A message with 4 likes that the user hasn't liked
        // shows 5 before the server is asked.
        var (chatId, isLiked) = (ContextData!.Chat.ChatId, !Message.IsLikedByCurrentUser);
        Message.IsLikedByCurrentUser = isLiked;
        Message.LikeCount += isLiked ? 1 : -1;
        ShowLikes();
        var result = isLiked ? await _ravura.LikeMessage(chatId, Message.Id) : await _ravura.UnlikeMessage(chatId, Message.Id);
        if (result.IsError) Log.Error((isLiked ? "Failed to like message: " : "Failed to unlike message: ") + result.ErrorMessage);
    }
}
