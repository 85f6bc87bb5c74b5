using System.Collections;
using Common;
using Modules.Chat;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.Common;
using Ravura.Models.VideoServer;
using Ravura.Results;
using UIManaging.Common.InputFields;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Chats;

/// <summary>The bar in which a message is written. What was typed or attached stays until the server has taken it.</summary>
public sealed class ChatTabInputHandler : Component
{
    private const string NOT_MEMBER_ERROR_CODE = "UserNotMember";
    private const int MENTIONS_LIMIT = 5;
    private const int TYPED_MENTIONS_LIMIT = 10;

    [Expected] private RichInputField _inputField = null!;
    [Expected] private Button _sendButton = null!;
    [Expected] private Button _mentionsButton = null!;
    [Expected] private Button _replyCancelButton = null!;
    [Expected] private MentionsPanel _mentionsPanel = null!;
    [Expected] private CrewMediaButtonsHandler _mediaButtonsHandler = null!;
    [Expected] private MediaButtonsAnimator _mediaButtonsAnimator = null!;
    [Expected] private CrewChatThumbnailsPanel _thumbnailsPanel = null!;
    [Expected] private ReplyToPanel _replyToPanel = null!;

    [Inject] private IChatService _chatService = null!;
    [Inject] private IChatRavura _ravura = null!;
    [Inject] private ChatDrafts _drafts = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private PageManager _pageManager = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private InputFieldAdapterFactory _inputFieldAdapterFactory = null!;
    [Inject] private ChatLocalization _localization = null!;

    private IInputFieldAdapter? _inputFieldAdapter;
    private ChatMessage? _replyToMessage;
    private Texture? _attachedPhoto;
    private Video? _attachedVideo;
    private IChatModel? _chat;

    /// <summary>Its answer got lost, so the chat may show it all the same.</summary>
    private SentMessage? _lost;

    /// <summary>On their way, the oldest first.</summary>
    private readonly List<SentMessage> _outbox = [];

    /// <summary>What the field still shows of them. Only what is typed behind it is a draft.</summary>
    private string _sentText = "";

    /// <summary>A message may have arrived without our hearing so.</summary>
    public event Action? AnswerLost;

    private long ChatId => _chat?.ChatId ?? 0;

    /// <summary>While the chat opens, nobody knows yet whether it has the message of before.</summary>
    private bool IsLookingForLost => _lost is { Content.Newest: not null } && _chat is { Messages.Count: 0, IsAwaitingData: true };

    private IInputFieldAdapter Input => _inputFieldAdapter ??= _inputFieldAdapterFactory.CreateInstance(_inputField, richTextSupport: true);

    public void Initialize(IChatModel chat)
    {
        DropAttachments();
        (_chat, _lost, _sentText) = (chat, _drafts.FindLost(chat.ChatId) is { } lost ? new SentMessage(lost) : null, "");
        Input.Text = _drafts[chat.ChatId];
        _mentionsPanel.SetUserList([.. chat.Members]);
    }

    public void ShowReplyToPanel(ChatMessage message)
    {
        _replyToMessage = message;
        _replyToPanel.Show(message);
        Input.ActivateInputField();
    }

    /// <summary>What the chat shows by now need not be sent again, although its answer got lost.</summary>
    /// <returns>Whether there was such a message.</returns>
    public bool ForgetArrived()
    {
        if (_lost is not { } lost || !lost.HasArrived(_chat!.Messages, _localUser.GroupId)) return false;

        _lost = null;
        _drafts.ForgetLost(lost.ChatId);
        _ravura.SettleMessage(lost.ChatId);
        Clear(lost);
        Input.Text = Input.Text.TrimStart('\n'); // what was typed since stood in a line of its own
        return true;
    }

    protected override void OnCreated()
    {
        // What belongs to the message can be touched without the cursor leaving the text.
        _inputField.FocusKeepingAreas.Add((RectTransform)Transform);
        _inputField.OnBeginEdit += _ => _mediaButtonsAnimator.HideMediaButtons();
        _inputField.OnEndEdit += _ => _mediaButtonsAnimator.ShowMediaButtons();
        Input.OnValueChanged += text => _drafts[ChatId] = WithoutStart(text, _sentText);
        Input.OnSubmit += _ => SendChatMessage();
        _sendButton.OnClick += SendChatMessage;
        _mentionsButton.OnClick += ShowMentionsPanel;
        _mentionsPanel.CanMention = _ => _mentionsPanel.HasRoom(TYPED_MENTIONS_LIMIT, Terms.Current.Get("MENTION_LIMIT_REACHED"));
        _replyCancelButton.OnClick += HideReplyToPanel;
        _mediaButtonsHandler.MediaSelectionStarted += Input.DeactivateInputField;
        _mediaButtonsHandler.PhotoSelected += AttachPhoto;
        _mediaButtonsHandler.VideoSelected += AttachVideo;
        _thumbnailsPanel.PhotoThumbnailRemoved += () => _attachedPhoto = null;
        _thumbnailsPanel.VideoThumbnailRemoved += () => _attachedVideo = null;
    }

    protected override void OnDisabled() => DropAttachments();

    protected override void OnDestroyed() => _inputFieldAdapter?.Dispose();

    private static string WithoutStart(string text, string start) =>
        text.StartsWith(start, StringComparison.Ordinal) ? text[start.Length..] : text;

    private void DropAttachments()
    {
        HideReplyToPanel();
        _thumbnailsPanel.RemovePhotoThumbnail();
        _thumbnailsPanel.RemoveVideoThumbnail();
    }

    private void HideReplyToPanel()
    {
        _replyToMessage = null;
        _replyToPanel.Hide();
    }

    private void AttachPhoto(Texture photo)
    {
        _thumbnailsPanel.AddPhotoThumbnail(photo);
        _attachedPhoto = photo;
    }

    private void AttachVideo(Video video, Texture? thumbnail)
    {
        if (video.Access != VideoAccess.Public) _snackBarHelper.ShowInformationSnackBar(_localization.PrivateVideoSnackbarMessage);
        _thumbnailsPanel.AddVideoThumbnail(thumbnail);
        _attachedVideo = video;
    }

    private void ShowMentionsPanel()
    {
        var limitReached = string.Format(_localization.MentionLimitSnackbarMessageFormat, MENTIONS_LIMIT);
        if (_mentionsPanel.HasRoom(MENTIONS_LIMIT, limitReached)) _mentionsPanel.Show();
    }

    /// <summary>What is sent while another message is on its way follows it.</summary>
    private async void SendChatMessage()
    {
        _ = StartRoutine(ReturnCursor());
        if (IsLookingForLost) return;

        _lost = null;
        var message = new SentMessage(
            new SentText(ChatId, _chat?.Messages.FirstOrDefault()?.Id, WithoutStart(Input.Text, _sentText)),
            Unsent(_replyToMessage, sent => sent.Reply), Unsent(_attachedPhoto, sent => sent.Photo),
            Unsent(_attachedVideo, sent => sent.Video));
        if (message.IsEmpty) return;

        _sentText += message.Typed;
        _drafts.Send(message.Content);
        _outbox.Add(message);
        if (_outbox.Count > 1) return;

        _sendButton.Interactable = false;
        while (_outbox is [var next, ..]) OnAnswered(next, await _chatService.PostMessage(next.ChatId, next.ToModel()));
        if (!IsDestroyed) _sendButton.Interactable = true;
    }

    /// <summary>An attachment stays in view until it has arrived, but goes with one message only.</summary>
    private T? Unsent<T>(T? attached, Func<SentMessage, T?> ofMessage) where T : class =>
        _outbox.Exists(sent => ReferenceEquals(ofMessage(sent), attached)) ? null : attached;

    private void OnAnswered(SentMessage sent, Result result)
    {
        if (result.IsRequestCanceled)
        {
            // Its writer has logged out. Nothing may follow in the name of the next user.
            _outbox.Clear();
            return;
        }

        var isInField = !IsDestroyed && sent.ChatId == ChatId && _sentText.StartsWith(sent.Typed, StringComparison.Ordinal);
        if (result.IsError)
        {
            var typedSince = isInField ? WithoutStart(Input.Text, _sentText) : _drafts[sent.ChatId];
            TakeBack(sent.ChatId, typedSince, mayHaveArrived: result.IsLost);
            _lost = isInField && result.IsLost ? sent : null;
            if (_lost is not null) AnswerLost?.Invoke();
            if (!ForgetArrived()) ReportFailure(result, sent.ChatId);
            return;
        }

        _outbox.Remove(sent);
        _drafts.ForgetSent(sent.Content);
        if (!isInField) return;

        _sentText = _sentText[sent.Typed.Length..];
        Clear(sent);
    }

    private void TakeBack(long chatId, string typedSince, bool mayHaveArrived)
    {
        var messages = _outbox.Where(message => message.ChatId == chatId).Select(message => message.Content).ToArray();
        _drafts.TakeBack(messages, typedSince, mayHaveArrived);
        _outbox.RemoveAll(message => message.ChatId == chatId);
        if (IsDestroyed || chatId != ChatId) return;

        _sentText = "";
        if (Input.Text != _drafts[chatId]) Input.Text = _drafts[chatId];
    }

    /// <summary>Enter takes the cursor out of the field, which is still busy with that.</summary>
    private IEnumerator ReturnCursor()
    {
        yield return null;
        Input.ActivateInputField();
    }

    /// <summary>The user may have typed on, or attached something else, meanwhile.</summary>
    private void Clear(SentMessage sent)
    {
        Input.Text = WithoutStart(Input.Text, sent.Typed);
        if (_replyToMessage == sent.Reply) HideReplyToPanel();
        if (_attachedPhoto == sent.Photo) _thumbnailsPanel.RemovePhotoThumbnail();
        if (_attachedVideo == sent.Video) _thumbnailsPanel.RemoveVideoThumbnail();
    }

    private void ReportFailure(Result result, long chatId)
    {
        var code = ServerError.ReadCode(result.ErrorMessage);
        var isOutside = code?.Contains(NOT_MEMBER_ERROR_CODE) == true;
        _snackBarHelper.ShowFailSnackBar(code switch
        {
            _ when isOutside => _localization.NotMemberSnackbarMessage,
            ServerError.MODERATION_FAILED => _localization.MessageRefusedSnackbarMessage,
            "Forbidden" or "NotFound" => _localization.RecipientNotReachableSnackbarMessage,
            { Length: > 0 } => code,
            _ => _localization.SendFailedSnackbarMessage,
        });
        if (isOutside && chatId == ChatId && !IsDestroyed && IsActiveAndEnabled) _pageManager.MoveNext(new HomePageArgs(), false);
    }

    /// <summary>What was typed and attached when the user sent it.</summary>
    private sealed record SentMessage(SentText Content, ChatMessage? Reply = null, Texture? Photo = null, Video? Video = null)
    {
        public long ChatId => Content.ChatId;
        public string Typed => Content.Typed;
        public bool IsEmpty => Text.Length == 0 && this is { Photo: null, Video: null };

        private string Text { get; } = TypedText.CleanUp(RichInputFieldUtils.ToPublishedText(Content.Typed));

        public bool HasArrived(IEnumerable<ChatMessage> messages, long author) =>
            messages.TakeWhile(message => message.Id != Content.Newest)
                .Any(message => message.Group?.Id == author && (message.Text ?? "") == Text);

        public AddMessageModel ToModel()
        {
            var model = new AddMessageModel { Text = Text, ReplyToMessageId = Reply?.Id, VideoId = Video?.Id };
            if (Photo is not null) model.AttachFile(Photo, FileExtension.Jpg);
            return model;
        }
    }
}
