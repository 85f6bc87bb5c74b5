/*
 * Mirrors the rows of a CommentListModel in a recycling list. Initialize binds a model and asks
 * for its first page; then the model's events drive the view: its inserted and removed rows are
 * repeated here, and PageLoaded picks the state to show or plans a retry. Taps on comments go out
 * as events, while those on a thread's buttons go to the model. Scrolling to a comment or loading
 * needs a model, so Initialize comes first.
 */
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Comments;

/// <summary>Scrolls through comments, and asks for more of them before the end is reached.</summary>
public sealed class CommentsListView : ListAdapter<CommentRow, CommentRowHolder>
{
    private const int ROWS_LEFT_WHEN_MORE_ARE_NEEDED = 4;
    private const float JUMP_SECONDS = 0.3f;

    [Expected] private ContentStates _states = null!;
    [Expected] private CommentItemView _commentTemplate = null!;
    [Expected] private LoadRepliesButton _repliesTemplate = null!;

    [Inject] private SnackBarHelper _snackBarHelper = null!;

    private readonly DelayedRetry _nextPageRetry;
    private CommentListModel? _model;
    private int? _rowBeforeReply;

    public CommentsListView() => _nextPageRetry = new DelayedRetry(this, () => _model!.DownloadNextPage());

    /// <summary>The user has tapped a comment.</summary>
    public event Action<CommentItemModel>? ReplyRequested;

    public event Action<CommentItemModel>? ContextMenuRequested;

    public event Action<CommentItemModel>? LikeChanged;

    public void Initialize(CommentListModel model)
    {
        // The former model may still be loading, and its late rows would land among the new ones.
        // The new model is heard before its first page is asked for.
        StopListening();
        _model = model;
        model.RowsInserted += OnRowsInserted;
        model.RowsRemoved += OnRowsRemoved;
        model.PageLoaded += OnPageLoaded;
        ResetItems([]);
        LoadFirstPage();
    }

    public void ShowComment(int index)
    {
        // A jump elsewhere ends the wish to go back; therefore ScrollToCommentForReply reads its
        // row before this call and stores it after.
        _rowBeforeReply = null;
        SmoothScrollTo(index, JUMP_SECONDS, viewPoint: 0.1f);
    }

    public void ScrollToCommentForReply(long replyToCommentId)
    {
        var row = FirstVisibleIndex;
        ShowComment(_model!.FindIndex(replyToCommentId));
        _rowBeforeReply = row;
    }

    public void ReturnToPositionFromReply()
    {
        // Rows may have been removed meanwhile, so a row outside the present items is forgotten
        // instead of scrolled to.
        if (_rowBeforeReply is { } row && row >= 0 && row < Items.Count && IsActiveAndEnabled)
            SmoothScrollTo(row, JUMP_SECONDS, viewPoint: 0f);
        _rowBeforeReply = null;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _states.RetryRequested += LoadFirstPage;
    }

    /// <summary>Comments may still be on their way.</summary>
    protected override void OnDestroyed()
    {
        StopListening();
        base.OnDestroyed();
    }

    protected override void OnScrolled()
    {
        // With 20 items and 16 as the last visible index, 20 - 16 = 4 asks for the next page while
        // three rows are still below the edge.
        if (_model is not null && Items.Count > 0 && Items.Count - LastVisibleIndex <= ROWS_LEFT_WHEN_MORE_ARE_NEEDED)
            _model.DownloadNextPage();
    }

    /// <summary>
    /// The two templates carry different views, so a holder may only be used again for a row of its
    /// own kind; UpdateHolder's casts rely on that.
    /// </summary>
    protected override bool IsRecyclable(CommentRowHolder holder, int index) =>
        holder.Comment is not null == Items[index] is CommentItemModel;

    protected override CommentRowHolder CreateHolder(int index)
    {
        var holder = Prepare(
            new CommentRowHolder(), Items[index] is CommentItemModel ? _commentTemplate.SceneObject : _repliesTemplate.SceneObject);
        if (holder.Comment is { } comment)
        {
            // Handlers are attached once per holder, but the holder shows other rows later, so the
            // context is read at the tap.
            comment.ReplyRequested += () => ReplyRequested?.Invoke(comment.ContextData!);
            comment.ContextMenuRequested += () => ContextMenuRequested?.Invoke(comment.ContextData!);
            comment.LikeChanged += () => LikeChanged?.Invoke(comment.ContextData!);
        }

        if (holder.Replies is { } replies)
        {
            replies.LoadRequested += () => ShowReplies(replies.ContextData!);
            replies.HideRequested += () => _model!.HideReplies(replies.ContextData!);
        }

        return holder;
    }

    protected override void UpdateHolder(CommentRowHolder holder)
    {
        holder.Comment?.Initialize((CommentItemModel)Items[holder.ItemIndex]);
        holder.Replies?.Initialize((CommentRepliesModel)Items[holder.ItemIndex]);
    }

    private async void ShowReplies(CommentRepliesModel thread)
    {
        // Initialize may set another model during the wait; a failure of the former one is then
        // not told.
        var model = _model!;
        var isShown = await model.ShowReplies(thread);
        if (!isShown && model == _model && IsActiveAndEnabled) _snackBarHelper.ShowFailSnackBar(Terms.Current.Get("REQUEST_NOT_ANSWERED"));
    }

    private void StopListening()
    {
        if (_model is null) return;

        _model.RowsInserted -= OnRowsInserted;
        _model.RowsRemoved -= OnRowsRemoved;
        _model.PageLoaded -= OnPageLoaded;
    }

    private void LoadFirstPage()
    {
        _nextPageRetry.Reset();
        _states.Show(ContentState.Loading);
        _model!.DownloadNextPage();
    }

    private void OnRowsInserted(int index, IReadOnlyList<CommentRow> rows)
    {
        InsertItems(index, [.. rows], freezeEndEdge: false);
        _states.Show(ContentState.Content);
    }

    private void OnRowsRemoved(int index, int count)
    {
        // The rows behind move up with each removal, so removing 3 at index 5 takes the former
        // rows 5, 6 and 7.
        for (var i = 0; i < count; i++) RemoveItem(index);
    }

    private void OnPageLoaded()
    {
        // Without rows the whole list shows why, and a gone video counts before a failure. With
        // rows, a failure leaves them on show and plans another try.
        if (Items.Count == 0)
            _states.Show(_model!.IsVideoGone ? ContentState.Gone : _model.HasFailed ? ContentState.Failed : ContentState.Empty);
        else if (_model!.HasFailed) _nextPageRetry.Schedule();
        else _nextPageRetry.Reset();
    }
}

/// <summary>One of the two, by the template.</summary>
public sealed class CommentRowHolder : ItemViewsHolder
{
    public CommentItemView? Comment { get; private set; }

    public LoadRepliesButton? Replies { get; private set; }

    public override void CollectViews() =>
        (Comment, Replies) = (Root.SceneObject.GetComponent<CommentItemView>(), Root.SceneObject.GetComponent<LoadRepliesButton>());
}
