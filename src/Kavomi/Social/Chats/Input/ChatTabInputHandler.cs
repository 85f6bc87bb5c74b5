/*
 * Composes a chat message from typed text, a reply, a photo and a video, and hands it to the
 * outbox. Initialize binds the bar to one chat and restores its state from the drafts.
 * SendChatMessage leaves the field and the attachments as they are; OnArrived takes away what the
 * message contained, and OnReturned brings back what was not accepted. The field therefore holds
 * the text of messages on their way, followed by the draft, both looked up by ChatId. One set of
 * attachments fits in view, so those of other returned messages wait in the drafts.
 */
using System.Collections;
using Modules.Chat;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.VideoServer;
using Ravura.Results;
using UIManaging.Common.InputFields;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Chats;

/// <summary>The bar in which a message is written. What was typed or attached stays until the server has taken it.</summary>
public sealed class ChatTabInputHandler : Component, IInputFieldEventProvider
{
    private const float RESTING_INPUT_HEIGHT = 110f;
    /// <summary>
    /// The lower limit decides whether the mentions button opens the panel, the higher one whether
    /// CanMention lets another name in.
    /// </summary>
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

    [Inject] private ChatOutbox _outbox = null!;
    [Inject] private ChatDrafts _drafts = null!;
    [Inject] private PageManager _pageManager = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private InputFieldAdapterFactory _inputFieldAdapterFactory = null!;
    [Inject] private ChatLocalization _localization = null!;

    private IInputFieldAdapter? _inputFieldAdapter;
    private InputFieldMaxHeightResizer? _inputFieldMaxHeightResizer;
    private ChatMessage? _replyToMessage;
    private Texture? _attachedPhoto;
    private Video? _attachedVideo;
    private Task<Texture?>? _videoThumbnail;
    private IChatModel? _chat;

    public event Action? InputFieldActivated;

    public event Action? InputFieldDeactivated;

    public event Action? InputFieldSlidedDown;

    private long ChatId => _chat?.ChatId ?? 0;

    /// <summary>The field still shows it. Only what is typed behind it is a draft.</summary>
    private string SentText => string.Concat(_drafts.OnTheirWay(ChatId).Select(message => message.Typed));

    /// <summary>While the chat opens, nobody knows yet whether it has the message of before.</summary>
    private bool IsLookingForLost =>
        _chat is { NewestId: null, IsAwaitingData: true } && _drafts.FindLost(ChatId) is { Newest: not null };

    private bool HasAttachment => _replyToMessage is not null || _attachedPhoto is not null || _attachedVideo is not null;

    /// <summary>
    /// Made on first use, so Initialize and OnCreated can come in either order. OnDestroyed reads
    /// the field instead, and so makes none just to dispose of it.
    /// </summary>
    private IInputFieldAdapter Input => _inputFieldAdapter ??= _inputFieldAdapterFactory.CreateInstance(_inputField, richTextSupport: true);

    public void Initialize(IChatModel chat)
    {
        // The former chat's attachments go first, since ShowReturned and ShowAttachments only fill
        // what is empty. The chat must be set before the drafts are read, because ChatId comes
        // from it.
        DropAttachments();
        _chat = chat;
        ShowDraft();
        ShowReturned();
        foreach (var message in _drafts.OnTheirWay(ChatId)) ShowAttachments(message);
        _mentionsPanel.SetUserList([.. chat.Members]);
    }

    public void ShowReplyToPanel(ChatMessage message)
    {
        ShowReply(message);
        Input.ActivateInputField();
    }

    protected override void OnCreated()
    {
        // What belongs to the message can be touched without the cursor leaving the text.
        _inputField.FocusKeepingAreas.Add((RectTransform)Transform);
        _inputFieldMaxHeightResizer = new InputFieldMaxHeightResizer(this, Input, _inputField.ScrollArea, RESTING_INPUT_HEIGHT);
        _inputField.OnBeginEdit += _ =>
        {
            _mediaButtonsAnimator.HideMediaButtons();
            InputFieldActivated?.Invoke();
        };
        _inputField.OnEndEdit += end =>
        {
            _mediaButtonsAnimator.ShowMediaButtons();
            if (end.Reason != EditEndReason.KeyboardDone) InputFieldDeactivated?.Invoke(); // after Enter the cursor comes back
        };
        _mediaButtonsAnimator.MediaButtonsShown += () =>
        {
            if (!_inputField.IsFocused) InputFieldSlidedDown?.Invoke();
        };
        // With "Hi" on its way and "Hi you" in the field, the draft becomes " you".
        Input.OnValueChanged += text => _drafts[ChatId] = WithoutStart(text, SentText);
        Input.OnSubmit += _ => SendChatMessage();
        _sendButton.OnClick += SendChatMessage;
        _mentionsButton.OnClick += ShowMentionsPanel;
        _mentionsPanel.CanMention = _ => _mentionsPanel.HasRoom(TYPED_MENTIONS_LIMIT, Terms.Current.Get("MENTION_LIMIT_REACHED"));
        _replyCancelButton.OnClick += () =>
        {
            HideReplyToPanel();
            ShowReturned();
        };
        _mediaButtonsHandler.MediaSelectionStarted += Input.DeactivateInputField;
        _mediaButtonsHandler.PhotoSelected += AttachPhoto;
        _mediaButtonsHandler.VideoSelected += AttachVideo;
        // Raised by the remove button and also by OnArrived through RemovePhotoThumbnail, so the
        // attached photo is forgotten here in both cases.
        _thumbnailsPanel.PhotoThumbnailRemoved += () =>
        {
            _attachedPhoto = null;
            ShowReturned();
        };
        _thumbnailsPanel.VideoThumbnailRemoved += () =>
        {
            _attachedVideo = null;
            ShowReturned();
        };
        _outbox.Arrived += OnArrived;
        _outbox.Returned += OnReturned;
    }

    protected override void OnDisabled() => DropAttachments();

    protected override void OnDestroyed()
    {
        _outbox.Returned -= OnReturned;
        _outbox.Arrived -= OnArrived;
        _inputFieldMaxHeightResizer?.Dispose();
        _inputFieldAdapter?.Dispose();
    }

    /// <summary>
    /// Text that no longer begins with the given start, because the user changed it, comes back
    /// whole. An empty start removes nothing.
    /// </summary>
    private static string WithoutStart(string text, string start) =>
        text.StartsWith(start, StringComparison.Ordinal) ? text[start.Length..] : text;

    /// <summary>Behind what is on its way.</summary>
    private void ShowDraft()
    {
        var text = SentText + _drafts[ChatId];
        if (Input.Text != text) Input.Text = text;
        UpdateSendButton();
    }

    /// <summary>
    /// Only the button is held back. OnSubmit calls SendChatMessage without asking it, which is why
    /// the code reckons with several messages on their way.
    /// </summary>
    private void UpdateSendButton() => _sendButton.Interactable = _drafts.OnTheirWay(ChatId).Count == 0;

    /// <summary>There is room for those of one message. The next one's come when they have gone.</summary>
    private void ShowReturned()
    {
        // TakeReturned comes last in the condition, so nothing is taken out of the drafts unless
        // there is room to show it.
        if (IsActiveAndEnabled && !HasAttachment && _drafts.TakeReturned(ChatId) is { } next) ShowAttachments(next);
    }

    /// <summary>
    /// Fills only the empty places, so an attachment already in view wins. It calls ShowVideo and
    /// not AttachVideo, which would repeat the notice about a video that is not public.
    /// </summary>
    private void ShowAttachments(SentMessage message)
    {
        if (_replyToMessage is null && message.Reply is { } reply) ShowReply(reply);
        if (_attachedPhoto is null && message.Photo is { } photo) AttachPhoto(photo);
        if (_attachedVideo is null && message is { Video: { } video, VideoThumbnail: { } thumbnail }) ShowVideo(video, thumbnail);
    }

    private void DropAttachments()
    {
        HideReplyToPanel();
        // Clear raises no removal events, which would call ShowReturned in the middle of this. The
        // two attachments are therefore reset by hand.
        _thumbnailsPanel.Clear();
        _attachedPhoto = null;
        _attachedVideo = null;
    }

    private void ShowReply(ChatMessage message)
    {
        _replyToMessage = message;
        _replyToPanel.Show(message);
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

    private void AttachVideo(Video video, Task<Texture?> thumbnail)
    {
        if (video.Access != VideoAccess.Public) _snackBarHelper.ShowInformationSnackBar(_localization.PrivateVideoSnackbarMessage);
        ShowVideo(video, thumbnail);
    }

    /// <summary>The video can be sent before its picture is there.</summary>
    private async void ShowVideo(Video video, Task<Texture?> thumbnail)
    {
        (_attachedVideo, _videoThumbnail) = (video, thumbnail);
        _thumbnailsPanel.AddVideoThumbnail(null);
        var picture = await thumbnail;
        // Meanwhile the video may have been removed, replaced, or chosen again with a new
        // download. Comparing both the video and the task keeps an old picture from appearing.
        if (_attachedVideo == video && _videoThumbnail == thumbnail) _thumbnailsPanel.AddVideoThumbnail(picture);
    }

    private void ShowMentionsPanel()
    {
        var limitReached = string.Format(_localization.MentionLimitSnackbarMessageFormat, MENTIONS_LIMIT);
        if (_mentionsPanel.HasRoom(MENTIONS_LIMIT, limitReached)) _mentionsPanel.Show();
    }

    /// <summary>
    /// The cursor returns even when nothing is sent. While a lost message is being looked for, the
    /// text just stays in the field, and the user has to send it again later.
    /// </summary>
    private void SendChatMessage()
    {
        _ = StartRoutine(ReturnCursor());
        if (_chat is null || IsLookingForLost) return;

        var message = MakeMessage(WithoutStart(Input.Text, SentText), _drafts.OnTheirWay(ChatId));
        if (message.IsEmpty) return;

        _outbox.Send(message);
        UpdateSendButton();
    }

    /// <summary>An attachment stays in view until it has arrived, but goes with one message only.</summary>
    private SentMessage MakeMessage(string text, IReadOnlyList<SentMessage> former)
    {
        // If a photo went with a first message that is still on its way, a second one finds the
        // same object among the former messages and gets null, so the photo is not sent twice.
        var video = Unsent(_attachedVideo, sent => sent.Video);
        return new SentMessage(ChatId, _chat!.NewestId, text, video?.Id)
        {
            Reply = Unsent(_replyToMessage, sent => sent.Reply),
            Photo = Unsent(_attachedPhoto, sent => sent.Photo),
            Video = video,
            VideoThumbnail = video is null ? null : _videoThumbnail,
        };

        T? Unsent<T>(T? attached, Func<SentMessage, T?> ofMessage) where T : class =>
            former.Any(sent => ReferenceEquals(ofMessage(sent), attached)) ? null : attached;
    }

    /// <summary>The user may have typed on, or attached something else, meanwhile.</summary>
    private void OnArrived(SentMessage sent)
    {
        if (sent.ChatId != ChatId) return;

        // If "Hi" has arrived and the field holds "Hi there", " there" remains. Setting the text
        // goes by what is still on its way, so line breaks at the start are kept while another
        // message stands before them.
        var rest = WithoutStart(Input.Text, sent.Typed);
        Input.Text = SentText.Length > 0 ? rest : rest.TrimStart('\n'); // behind a lost message it stood in a line of its own
        if (_replyToMessage == sent.Reply) HideReplyToPanel();
        // Null equals null here: when neither side has a photo, the removal event is raised all
        // the same, and with it ShowReturned gets its chance to show the next attachments.
        if (_attachedPhoto == sent.Photo) _thumbnailsPanel.RemovePhotoThumbnail();
        if (_attachedVideo == sent.Video) _thumbnailsPanel.RemoveVideoThumbnail();
        UpdateSendButton();
    }

    private void OnReturned(long chatId, Result reason)
    {
        if (chatId != ChatId) return;

        ShowDraft();
        // Say photo A came back with its message and video B was chosen since. MakeMessage leaves
        // A out, because a returned message has it, and puts B into a message without text that
        // joins the returned ones. This must happen before DropAttachments, which forgets B, and
        // that in turn before ShowReturned, which does nothing while something is attached.
        if (IsActiveAndEnabled && _drafts.GetReturned(ChatId) is [_, ..] returned)
        {
            // What is in view went with one of the messages, or was chosen since.
            if (MakeMessage("", returned) is { HasAttachment: true } chosen) _drafts.AddToReturned(chosen);
            DropAttachments();
            ShowReturned();
        }

        _outbox.ForgetArrived(_chat!);
        if (MessageRefusal.IsNoLongerMember(reason) && IsActiveAndEnabled) _pageManager.MoveNext(new HomePageArgs(), false);
    }

    /// <summary>Enter takes the cursor out of the field, which is still busy with that.</summary>
    private IEnumerator ReturnCursor()
    {
        yield return null;
        Input.ActivateInputField();
    }
}
