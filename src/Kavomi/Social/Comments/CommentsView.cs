/*
 * Runs the comments sheet of one video at a time: setting VideoId closes it and marks it for a
 * reload, and Open then builds a new CommentListModel for the list. The text in the field is
 * shared with CommentOutbox. Leaving the field stores it there, Publish sends it through there,
 * and TakeUpUnsent brings back what waits. _takenUp, _lookedFor, _sent and _replyTo tell what the
 * field holds at the moment. Since the user can change the text, the video or the page during a
 * request, the code behind an await compares these fields again before it touches the input.
 */
using Common;
using Engine.Device;
using Modules.Comments;
using Ravura.Results;
using Ravura.VideoServer;
using UIManaging.Common;
using UIManaging.Common.InputFields;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Comments;

/// <summary>The sheet in which one reads, answers and likes the comments on a video, and writes one's own.</summary>
public sealed class CommentsView : Component, IInputFieldEventProvider
{
    private const float RESTING_INPUT_HEIGHT = 110f;
    /// <summary>
    /// Checked by the mention button before it opens the panel; the panel's own CanMention check
    /// uses the higher limit below.
    /// </summary>
    private const int MENTIONS_LIMIT = 5;
    private const int TYPED_MENTIONS_LIMIT = 10;

    /// <summary>
    /// Bounds how long a search keeps the publish button hidden, not how long the search itself
    /// runs.
    /// </summary>
    private static readonly TimeSpan SEARCH_PATIENCE = TimeSpan.FromSeconds(10);

    [Expected] private Sheet _sheet = null!;
    [Expected] private CommentsListView _commentsListView = null!;
    [Expected] private RichInputField _inputField = null!;
    [Expected] private Button _publishButton = null!;
    [Expected] private Button _closeButton = null!;
    [Expected] private Button _mentionButton = null!;
    [Expected] private MentionsPanel _mentionsPanel = null!;

    [Inject] private IVideoRavura _ravura = null!;
    [Inject] private CommentOutbox _outbox = null!;
    [Inject] private OptimisticToggles _hearts = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private InputFieldAdapterFactory _inputFieldAdapterFactory = null!;
    [Inject] private CommentsLocalization _localization = null!;

    private IInputFieldAdapter _inputFieldAdapter = null!;
    private InputFieldMaxHeightResizer _inputFieldMaxHeightResizer = null!;
    private CommentListModel? _commentListModel;
    private CommentInfo? _replyTo;

    /// <summary>It came back together with a text, behind which nobody sees it.</summary>
    private bool _isReplyTakenUp;

    /// <summary>What waits in the outbox and stands in the field.</summary>
    private UnsentComment? _takenUp;

    /// <summary>Nobody knows yet whether the video has it, so that it can't be sent once more.</summary>
    private UnsentComment? _lookedFor;

    /// <summary>It is on its way from here, and stands in the field until it has arrived.</summary>
    private UnsentComment? _sent;

    private long _videoId;
    /// <summary>
    /// Set until the next Reload. Publish also takes it as a sign that the user has left the video
    /// it was sending to.
    /// </summary>
    private bool _reloadOnOpen;

    public event Action? OnOpen;

    public event Action? OnClosed;

    public event Action? OnCommentPublished;

    public event Action? InputFieldActivated;

    public event Action? InputFieldDeactivated;

    public event Action? InputFieldSlidedDown;

    /// <summary>
    /// A text that is being looked for is blocked only while it stands unchanged in the field; with
    /// one letter changed it is another comment and may go.
    /// </summary>
    private bool CanPublish => _sent is null && !(_lookedFor is { } comment && comment == _takenUp && _inputFieldAdapter.Text == comment.Typed);

    /// <summary>Another video has other comments; they are read when the sheet opens.</summary>
    public long VideoId
    {
        set
        {
            if (_videoId == value) return;

            // Must precede the new _videoId: ending the edit leads to KeepBegun, which files the
            // text under the current one. The adapter is null until OnCreated has run.
            _inputFieldAdapter?.DeactivateInputField(); // what was begun belongs to the former video
            (_videoId, _reloadOnOpen) = (value, true);
            _sheet.Close();
        }
    }

    public void Open(bool openKeyboard = false)
    {
        _sheet.Open();
        // For the same video the list stays as it is, and only a waiting text is put into the
        // field.
        if (_reloadOnOpen) Reload();
        else TakeUpUnsent();
        if (openKeyboard) _inputFieldAdapter.ActivateInputField();
    }

    /// <summary>Begins with the thread of the comment that the user has been told of.</summary>
    public void OpenWithCommentOnTop(Ravura.NotificationServer.CommentInfo commentInfo)
    {
        // Forces a new model even for the same video. Reload makes it within Open, so it can be
        // fetched only afterwards.
        _reloadOnOpen = true;
        Open();
        var model = _commentListModel!;
        model.PageLoaded += BringToTop;

        async void BringToTop()
        {
            // A page that failed or was empty leaves the handler in place for the next one; the
            // first page with rows removes it, so that later pages don't move the list again.
            if (model.Rows.Count == 0) return;

            model.PageLoaded -= BringToTop;
            var root = CommentListModel.RootKeyOf(commentInfo.Key);
            var recipient = commentInfo.ReplyTo?.Key;
            // A reply to the root itself has no other recipient to load, and a comment that
            // answers nobody is the root, so these arguments become null.
            await model.LoadOnTop(root, recipient == root ? null : recipient, commentInfo.ReplyTo is null ? null : commentInfo.Key);
        }
    }

    public void Close()
    {
        _sheet.Close();
        InputFieldSlidedDown?.Invoke();
    }

    protected override void OnCreated()
    {
        _inputFieldAdapter = _inputFieldAdapterFactory.CreateInstance(_inputField, richTextSupport: true);
        _inputFieldMaxHeightResizer = new InputFieldMaxHeightResizer(
            this, _inputFieldAdapter, _inputField.ScrollArea, RESTING_INPUT_HEIGHT);
        _inputFieldAdapter.OnValueChanged += _ => OnTextChanged();
        _inputFieldAdapter.OnSubmit += _ => Publish();
        _publishButton.OnClick += Publish;
        _closeButton.OnClick += Close;
        _mentionButton.OnClick += BeginMention;
        _mentionsPanel.CanMention = _ => _mentionsPanel.HasRoom(TYPED_MENTIONS_LIMIT, Terms.Current.Get("MENTION_LIMIT_REACHED"));
        _inputField.FocusKeepingAreas.UnionWith([(RectTransform)_mentionButton.Transform, (RectTransform)_publishButton.Transform]);
        _inputField.OnBeginEdit += _ => OnEditBegun();
        _inputField.OnEndEdit += OnEditEnded;
        _sheet.OnClosed += () =>
        {
            // Drops a chosen recipient along with the empty field. While a comment is on its way,
            // Publish settles the input instead.
            if (_inputField.Text.Length == 0 && _sent is null) ClearInput();
            OnClosed?.Invoke();
        };
        _commentsListView.ReplyRequested += ReplyTo;
        _commentsListView.ContextMenuRequested += OpenContextMenu;
        _commentsListView.LikeChanged += SendLike;
        ClearInput();
    }

    protected override void OnDestroyed()
    {
        _inputFieldMaxHeightResizer?.Dispose();
        _inputFieldAdapter?.Dispose();
    }

    private void Reload()
    {
        _reloadOnOpen = false;
        // Clearing comes before TakeUpUnsent, which does nothing while a text or a recipient is
        // present. With _sent reset, a comment still on its way no longer blocks this input, and
        // Publish sees that its answer comes too late for it.
        ClearInput();
        _sent = null;
        _commentListModel = new CommentListModel(_ravura, _videoId);
        TakeUpUnsent();
        _commentsListView.Initialize(_commentListModel);
        OnOpen?.Invoke();
    }

    /// <summary>What could not be sent goes back into the field, unless something else has been begun there.</summary>
    private void TakeUpUnsent()
    {
        // Find skips comments on their way, so a text that is just being sent is not offered a
        // second time.
        if (_replyTo is not null || _inputFieldAdapter.Text.Length > 0 || _outbox.Find(_videoId) is not { } unsent) return;

        _takenUp = unsent;
        if (unsent.ReplyTo is { } comment) SetReplyTo(comment, isTakenUp: true);
        _inputFieldAdapter.Text = unsent.Typed;
        // Newest is null for a text that was only begun, or sent when the newest comment was
        // unknown. HasArrived could find neither, as no Id compares greater than null.
        if (unsent.Newest is not null) ForgetIfArrived(unsent);
    }

    /// <summary>
    /// Of what stands in the field again only the answer may have been lost. On a slow line it can be sent after a while, but is still
    /// looked for until then.
    /// </summary>
    private async void ForgetIfArrived(UnsentComment comment)
    {
        _lookedFor = comment;
        UpdatePublishButton();
        var search = _outbox.HasArrived(comment, isWanted: () => !IsDestroyed && _takenUp == comment);
        // Ends with whichever is first: a search of 3 seconds frees the button after 3, one of 25
        // seconds after 10, and the latter is still awaited below.
        await Task.WhenAny(search, Task.Delay(SEARCH_PATIENCE));
        // Another text may have been taken up during the wait, and its own search must go on
        // blocking it.
        if (_lookedFor == comment) _lookedFor = null;
        if (!IsDestroyed) UpdatePublishButton();

        // Arrived or not, a text that the user has changed or replaced since then is left alone.
        if (!await search || IsDestroyed || _takenUp != comment || _inputFieldAdapter.Text != comment.Typed) return;

        // Removes the arrived comment from the outbox, so that the next call finds the one waiting
        // behind it.
        GiveUp();
        TakeUpUnsent();
    }

    private void ClearInput()
    {
        // The outbox keeps its copy, which can therefore come back later; GiveUp is the way to
        // lose it for good.
        _takenUp = null;
        AnswerNobody();
        _inputFieldAdapter.Text = "";
        _publishButton.SceneObject.SetActive(false);
    }

    private void AnswerNobody()
    {
        (_replyTo, _isReplyTakenUp) = (null, false);
        _inputFieldAdapter.PlaceholderText = _localization.DefaultInputPlaceholder;
    }

    private void OnTextChanged()
    {
        // A recipient that the user chose himself stays when the field is emptied during the edit.
        if (_isReplyTakenUp && _inputFieldAdapter.Text.Length == 0) AnswerNobody();
        UpdatePublishButton();
    }

    private void UpdatePublishButton() =>
        _publishButton.SceneObject.SetActive(CanPublish && !string.IsNullOrWhiteSpace(_inputFieldAdapter.Text));

    private void GiveUp()
    {
        if (_takenUp is { } comment) _outbox.Forget(comment);
        ClearInput();
    }

    /// <summary>What could not be sent comes back after the reply.</summary>
    private void ReplyTo(CommentItemModel comment)
    {
        // Tapping the same comment again keeps the text already typed for it; another recipient
        // starts with an empty field.
        if (_replyTo?.Id != comment.CommentInfo.Id) ClearInput();
        SetReplyTo(comment.CommentInfo, isTakenUp: false);
        _inputFieldAdapter.ActivateInputField();
    }

    private void SetReplyTo(CommentInfo comment, bool isTakenUp)
    {
        (_replyTo, _isReplyTakenUp) = (comment, isTakenUp);
        _inputFieldAdapter.PlaceholderText = string.Format(_localization.ReplyInputPlaceholderFormat, comment.GroupNickname);
    }

    /// <summary>Whoever writes a reply sees what he answers.</summary>
    private void OnEditBegun()
    {
        InputFieldActivated?.Invoke();
        if (_replyTo is { } comment) _commentsListView.ScrollToCommentForReply(comment.Id);
    }

    /// <summary>Escape gives up what was begun, and leaving the field empty gives a reply up.</summary>
    private void OnEditEnded(EditEnd end)
    {
        InputFieldDeactivated?.Invoke();
        // Publish ends the edit itself, with _sent already set. The outbox holds that text by
        // then, and storing it here would double it.
        if (_sent is not null) return;

        if (end.Reason == EditEndReason.KeyboardCancel || string.IsNullOrWhiteSpace(_inputField.Text)) GiveUp();
        else KeepBegun();
        _commentsListView.ReturnToPositionFromReply();
    }

    /// <summary>The user may be led away, such as by a link.</summary>
    private void KeepBegun()
    {
        var typed = _inputFieldAdapter.Text;
        // Leaving the field without a change keeps the stored entry, and with it the Newest that a
        // search needs.
        if (_takenUp?.Typed == typed) return;

        var (former, begun) = (_takenUp, new UnsentComment
        {
            VideoId = _videoId, Typed = typed, Text = TypedText.CleanUp(_inputFieldAdapter.GetParsedText()), ReplyTo = _replyTo,
        });
        _takenUp = begun;
        // The new entry is stored before the former is removed, so that the outbox has one of them
        // at any moment. Newest stays null, because this text was not sent.
        _outbox.Keep(begun);
        if (former is not null) _outbox.Forget(former);
    }

    private void BeginMention()
    {
        var limitReached = string.Format(_localization.ReachedMentionLimitSnackbarMessage, MENTIONS_LIMIT);
        if (_mentionsPanel.HasRoom(MENTIONS_LIMIT, limitReached)) _mentionsPanel.Show();
    }

    private async void Publish()
    {
        var (text, typed) = (TypedText.CleanUp(_inputFieldAdapter.GetParsedText()), _inputFieldAdapter.Text);
        // Submitting from the keyboard also leads here, past the hidden button, so its conditions
        // are checked again.
        if (text.Length == 0 || !CanPublish) return;

        // Newest is read before sending: if the answer gets lost, only comments with a greater Id
        // can be this one.
        var (former, comment) = (_takenUp, new UnsentComment
        {
            VideoId = _videoId, Typed = typed, Text = text, ReplyTo = _replyTo, Newest = _commentListModel!.Newest,
        });
        (_takenUp, _sent) = (null, comment);
        // Send stores the comment before its first await, so the former entry can be dropped right
        // after this call returns.
        var sending = _outbox.Send(comment);
        if (former is not null) _outbox.Forget(former);
        UpdatePublishButton();
        _inputFieldAdapter.DeactivateInputField();
        var answer = await sending;
        // False once Reload has reset _sent, which means that the field has been filled anew
        // since.
        var isStillHere = _sent == comment;
        if (isStillHere) _sent = null;
        if (IsDestroyed || _reloadOnOpen) return; // the user has gone on to another page or video

        // Send has cleared IsOnItsWay by now, so Find offers the comment again, though only if its
        // video is the current one.
        if (answer.IsError && !isStillHere) TakeUpUnsent(); // he has come back to this one
        else if (answer.IsError) OnPublishingFailed(comment);
        else if (answer.IsSuccess && isStillHere) OnPublished(answer.ResultObject, typed);
    }

    /// <summary>The user may have typed something else meanwhile.</summary>
    private async void OnPublished(CommentInfo comment, string typed)
    {
        OnCommentPublished?.Invoke();
        // Only the text that was sent is cleared; what was typed since then stays and may now be
        // published.
        if (_inputFieldAdapter.Text == typed) ClearInput();
        else UpdatePublishButton();
        TakeUpUnsent();

        var list = _commentListModel!;
        var row = await list.ShowOwnComment(comment);
        // The row belongs to the list that was asked, and would point at some other comment in a
        // newer one.
        if (!IsDestroyed && _commentListModel == list && _sheet.IsOpen) _commentsListView.ShowComment(row);
    }

    private void OnPublishingFailed(UnsentComment comment)
    {
        // Links a text that was merely extended to its failed comment, such as "Nice one" to
        // "Nice", so that keeping or publishing it replaces that entry. Any other text leaves the
        // comment waiting in the outbox.
        if (_takenUp is null && _inputFieldAdapter.Text.Contains(comment.Typed)) _takenUp = comment;
        UpdatePublishButton();
        Close();
    }

    private void OpenContextMenu(CommentItemModel comment) => _popupManager.ShowPopup(new ActionSheetPopupConfiguration
    {
        PopupType = PopupType.ActionSheetDark,
        Variants =
        [
            new(_localization.CommentsReplyOption, () => ReplyTo(comment)),
            new(_localization.CommentsCopyOption, () => Copy(comment)),
        ],
    });

    private void Copy(CommentItemModel comment)
    {
        Clipboard.Current.Text = comment.PlainText;
        _snackBarHelper.ShowInformationSnackBar(_localization.CommentCopiedSnackbarMessage, SnackBarHelper.BRIEF_TIME);
    }

    private void SendLike(CommentItemModel item)
    {
        var comment = item.CommentInfo;
        // The flag already holds what the user wants, and is sent as it stands.
        var isLiked = comment.IsLikedByCurrentUser;
        // Hands over the wanted state, the request, a way to ask the server for the stored state,
        // and ShowStoredLike to display it.
        _hearts.Send(
            comment, isLiked, () => SendLike(comment, isLiked), () => _ravura.GetVideoComment(comment.VideoId, comment.Id),
            answer => answer.ResultObject.IsLikedByCurrentUser, isOn => ShowStoredLike(comment, isOn));
    }

    private async Task<Result> SendLike(CommentInfo comment, bool isLiked)
    {
        var result = await (isLiked
            ? _ravura.LikeCommentAsync(comment.VideoId, comment.Id)
            : _ravura.UnlikeCommentAsync(comment.VideoId, comment.Id));
        if (result.IsError) _snackBarHelper.ShowVideoFailure(result, Terms.Current.Get("VIDEO_GONE"));
        return result;
    }

    private void ShowStoredLike(CommentInfo comment, bool isLiked)
    {
        // The count moves only along with the flag, so a repeated call can't shift it twice: a
        // liked comment with 8 likes goes to 7 once. The data is corrected even when the view is
        // gone.
        if (comment.IsLikedByCurrentUser == isLiked) return;

        comment.IsLikedByCurrentUser = isLiked;
        comment.LikeCount += isLiked ? 1 : -1;
        if (!IsDestroyed) _commentsListView.Refresh();
    }
}
