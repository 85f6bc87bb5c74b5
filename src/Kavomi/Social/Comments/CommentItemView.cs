/*
 * Fills a row of a comment list from a CommentItemModel and passes the user's taps on. OnCreated
 * connects the button and the like toggle, while OnInitialized writes what depends on the model,
 * so a view can be given another comment. Replies, the context menu and likes are reported through
 * events; a like is also written into the CommentInfo. Names go through WriteName, which makes the
 * links that OnTapped looks for.
 */
using Common;
using Common.Hyperlinks;
using Engine.Tweens;
using Extensions;
using Modules.VideoStreaming.Feed.Metrics;
using Ravura.VideoServer;
using UIManaging.Common;
using UIManaging.Common.Portraits;
using UIManaging.Localization;

namespace UIManaging.Pages.Comments;

/// <summary>A comment with its author, its age and its likes. A tap answers it, a long press offers more.</summary>
public sealed class CommentItemView : BaseContextDataView<CommentItemModel>
{
    private const float FADE_SECONDS = 1f;
    private const string REPLY_ARROW = " ▸ ";

    [Expected] private CanvasGroup _canvasGroup = null!;
    [Expected] private RowLayout _layoutGroup = null!;
    [Expected] private UserPortraitView _portrait = null!;
    [Expected] private UserProfileButton _profileButton = null!;
    [Expected] private RankBadgeView _badge = null!;
    [Expected] private Label _authorText = null!;
    [Expected] private Label _commentText = null!;
    [Expected] private Label _timeStampText = null!;
    [Expected] private LongPressButton _longPressButton = null!;
    [Expected] private FeedLikeToggle _likeToggle = null!;
    [Expected] private Label _likeCounter = null!;
    [Optional] private float _rootPortraitSize = 108f;
    [Optional] private float _replyPortraitSize = 76f;
    [Optional] private float _rootLeftPadding = 48f;
    [Optional] private float _replyLeftPadding = 180f;

    [Inject] private CreatorScoreHelper _creatorScoreHelper = null!;
    [Inject] private NamedUsers _namedUsers = null!;

    public event Action? ReplyRequested;

    public event Action? ContextMenuRequested;

    public event Action? LikeChanged;

    protected override void OnCreated()
    {
        _longPressButton.OnClick += OnTapped;
        _longPressButton.OnLongPress += () => ContextMenuRequested?.Invoke();
        _likeToggle.ValueChanged += OnLikeChanged;
    }

    protected override void OnInitialized()
    {
        var (model, comment) = (ContextData!, ContextData!.CommentInfo);
        // Only the left side is replaced. With the defaults a root comment is set in by 48 and a
        // reply by 180.
        _layoutGroup.Padding = _layoutGroup.Padding with { Left = model.IsRoot ? _rootLeftPadding : _replyLeftPadding };
        var portrait = (RectTransform)_portrait.Transform;
        portrait.Width = portrait.Height = model.IsRoot ? _rootPortraitSize : _replyPortraitSize;
        _portrait.Initialize(new UserPortraitModel { UserGroupId = comment.GroupId });
        _profileButton.Init(comment.GroupId, comment.GroupNickname);
        var rank = _creatorScoreHelper.GetBadgeRank(comment.GroupCreatorScoreBadge);
        _badge.ShowRank(rank >= Constants.CreatorScore.DISPLAY_COMMENT_BADGE_FROM_LEVEL ? rank : 0);
        _authorText.Text = WriteAuthor(comment);
        _commentText.Text = model.RichText;
        _timeStampText.Text = comment.Time.ElapsedTimeText();
        _likeToggle.RefreshUI(comment.IsLikedByCurrentUser);
        ShowLikes();
        FadeIn(model);
    }

    private void OnTapped()
    {
        // Links go first: the author line is tried only if nothing in the text was opened, and a
        // reply is requested only if neither was.
        if (!_namedUsers.OpenTapped(_commentText) && !_namedUsers.OpenTapped(_authorText)) ReplyRequested?.Invoke();
    }

    private string WriteAuthor(CommentInfo comment)
    {
        // The arrow appears only when a reply answers another reply, as in "Ann ▸ Bob". An answer
        // to the root comment shows its own author alone.
        var recipient = comment.ReplyToComment is { } answered && !ContextData!.IsReplyToRoot
            ? REPLY_ARROW + WriteName(answered.GroupId, answered.GroupNickname, answered.CreatorScoreBadge)
            : "";
        return WriteName(comment.GroupId, comment.GroupNickname, comment.GroupCreatorScoreBadge) + recipient;
    }

    /// <summary>Somebody who is gone for the reader has no name.</summary>
    private string WriteName(long groupId, string? name, int creatorScoreBadge)
    {
        if (string.IsNullOrEmpty(name)) return Terms.Current.Get("MENTION_OF_HIDDEN_USER");

        var color = _creatorScoreHelper.GetBadgeColor(creatorScoreBadge).ToHexRgb();
        // Tags are taken out of the name, so that it can't change the look of the label or break
        // the link around it.
        return NamedUsers.Link(groupId, $"<color={color}><b>{RichTextTags.Remove(name)}</b></color>");
    }

    private void FadeIn(CommentItemModel model)
    {
        // The view may still be fading in for the comment it showed before; that tween would go on
        // changing the alpha of the new one.
        MotionRunner.KillAllOf(this);
        _canvasGroup.Alpha = 1f;
        if (!model.FadeInOnLoading) return;

        // Cleared on the model, not the view: when the same comment is shown again, it appears at
        // once.
        model.FadeInOnLoading = false;
        _canvasGroup.Alpha = 0f;
        _canvasGroup.FadeTo(1f, FADE_SECONDS).With(Ease.OutQuad).For(this).Play();
    }

    private void ShowLikes()
    {
        var count = ContextData!.CommentInfo.LikeCount;
        _likeCounter.Text = count > 0 ? count.ToShortenedString() : "";
    }

    private void OnLikeChanged(bool isLiked)
    {
        var comment = ContextData!.CommentInfo;
        // Changed in the model's own CommentInfo, so the like is still there when the row is
        // filled again. LikeChanged comes last, so its listeners find the new count: 4 becomes 5
        // with a like, and 4 again without.
        comment.IsLikedByCurrentUser = isLiked;
        comment.LikeCount += isLiked ? 1 : -1;
        ShowLikes();
        LikeChanged?.Invoke();
    }
}
