using Engine.Tweens;

namespace UIManaging.Pages.Chats;

/// <summary>The messages of a chat, the oldest at the top. Its lower edge stays where it is when the room below it changes.</summary>
public sealed class MessagesListAdapter : ListAdapter<MessageItemModel, MessageItemViewsHolder>
{
    private const int LOADING_ITEMS_THRESHOLD = 5;
    private const float END_TOLERANCE = 2;
    private const float SCROLL_SECONDS = 0.3f;

    /// <summary>Where a message begins that is too long for the view. Others are shown whole.</summary>
    private const float NEWEST_MESSAGE_POINT = 0.5f;

    [Expected] private SceneObject _ownTemplate = null!;
    [Expected] private SceneObject _userTemplate = null!;
    [Expected] private SceneObject _systemTemplate = null!;
    [Expected] private SceneObject _botTemplate = null!;

    private int _firstVisibleItemIndex = -1;
    private int _lastVisibleItemIndex = -1;
    private float _visibleLength;
    private float _newestShownAt;

    public event Action? ScrolledToTop;
    public event Action? ScrolledToBottom;

    public bool IsAtEnd { get; private set; } = true;

    /// <summary>The newest message was brought into view, and the user has not scrolled away from it.</summary>
    public bool FollowsNewest => IsAtEnd || View.IsTweening || ScrollPosition == _newestShownAt;

    private float NewestPosition
    {
        get
        {
            var newest = Items.Count - 1;
            var isTooLong = newest >= 0 && SizeOf(newest) > VisibleLength;
            return isTooLong ? StartOf(newest) - NEWEST_MESSAGE_POINT * VisibleLength : ScrollSize;
        }
    }

    public void RefreshVisible()
    {
        foreach (var holder in Shown) holder.MessageItemView.Refresh();
    }

    public void JumpToEnd()
    {
        ScrollTo(Items.Count - 1, viewPoint: 1, itemPoint: 1);
        _newestShownAt = ScrollPosition = ScrollSize;
    }

    public void ScrollToNewest() => View.ScrollTo(() => At(NewestPosition), SCROLL_SECONDS, Ease.OutCubic, () =>
    {
        // How long a message is turns out only when it has come into view.
        ScrollPosition = NewestPosition;
        _newestShownAt = ScrollPosition;
    });

    protected override void OnScrolled()
    {
        IsAtEnd = ScrollSize - ScrollPosition < END_TOLERANCE;
        if (FirstVisibleIndex < 0) return;

        if (FirstVisibleIndex != _firstVisibleItemIndex)
        {
            _firstVisibleItemIndex = FirstVisibleIndex;
            if (FirstVisibleIndex < LOADING_ITEMS_THRESHOLD) ScrolledToTop?.Invoke();
        }

        if (LastVisibleIndex != _lastVisibleItemIndex)
        {
            _lastVisibleItemIndex = LastVisibleIndex;
            if (LastVisibleIndex >= Items.Count - LOADING_ITEMS_THRESHOLD) ScrolledToBottom?.Invoke();
        }
    }

    /// <summary>Whoever reads the newest message keeps it in view while the input grows, or a photo takes its room.</summary>
    protected override void Renew()
    {
        var (isAtEnd, follows, lostRoom) = (IsAtEnd, FollowsNewest, _visibleLength - VisibleLength);
        _visibleLength = VisibleLength;
        base.Renew();
        if (View.IsDragging || View.IsTweening) return;

        if (isAtEnd) JumpToEnd(); // also stops it: it may have begun to spring back from beyond the new end, and would glide on past it
        else if (lostRoom != 0) ScrollPosition = Math.Clamp(ScrollPosition + lostRoom, 0, ScrollSize);
        if (follows) _newestShownAt = ScrollPosition;
    }

    protected override bool IsRecyclable(MessageItemViewsHolder holder, int index) => holder.Type == Items[index].MessageType;

    protected override MessageItemViewsHolder CreateHolder(int index)
    {
        var type = Items[index].MessageType;
        return Prepare(new MessageItemViewsHolder(type), type switch
        {
            MessageType.Own => _ownTemplate,
            MessageType.User => _userTemplate,
            MessageType.Bot => _botTemplate,
            _ => _systemTemplate,
        });
    }

    protected override void UpdateHolder(MessageItemViewsHolder holder) => holder.MessageItemView.Initialize(Items[holder.ItemIndex]);
}

public sealed class MessageItemViewsHolder(MessageType type) : ItemViewsHolder
{
    public MessageType Type => type;

    public MessageItemView MessageItemView { get; private set; } = null!;

    public override void CollectViews() => MessageItemView = Root.SceneObject.GetComponent<MessageItemView>()!;
}
