/*
 * Supplies the chat list with message views and reports when the user nears the oldest messages.
 * CreateHolder picks a template by message type, IsRecyclable keeps a holder to that type, and
 * UpdateHolder binds the current item to the view.
 */
namespace UIManaging.Pages.Chats;

/// <summary>The messages of a chat, the oldest at the top.</summary>
public sealed class MessagesListAdapter : ListAdapter<MessageItemModel, MessageItemViewsHolder>
{
    private const int LOADING_ITEMS_THRESHOLD = 5;

    [Expected] private SceneObject _ownTemplate = null!;
    [Expected] private SceneObject _userTemplate = null!;
    [Expected] private SceneObject _systemTemplate = null!;

    private int _firstVisibleItemIndex = -1;

    public event Action? ScrolledToTop;
    public event Action<MessageItemModel>? LongPressed;

    protected override void OnScrolled()
    {
        // Scrolling within the same first item raises nothing; a move from 5 to 4 raises
        // ScrolledToTop, and so does the next one to 3. A negative index is remembered but raises
        // nothing.
        if (FirstVisibleIndex == _firstVisibleItemIndex) return;

        _firstVisibleItemIndex = FirstVisibleIndex;
        if (FirstVisibleIndex is >= 0 and < LOADING_ITEMS_THRESHOLD) ScrolledToTop?.Invoke();
    }

    protected override bool IsRecyclable(MessageItemViewsHolder holder, int index) => holder.Type == Items[index].MessageType;

    protected override MessageItemViewsHolder CreateHolder(int index)
    {
        var type = Items[index].MessageType;
        var template = type switch
        {
            MessageType.Own => _ownTemplate,
            MessageType.User => _userTemplate,
            _ => _systemTemplate,
        };
        var holder = Prepare(new MessageItemViewsHolder(type), template);
        // Subscribed once per holder, not per binding, so reuse adds no second handler; the event
        // itself brings the item.
        if (holder.MessageItemView is UserMessageView view) view.LongPressed += item => LongPressed?.Invoke(item);
        return holder;
    }

    protected override void UpdateHolder(MessageItemViewsHolder holder) => holder.MessageItemView.Initialize(Items[holder.ItemIndex]);
}

public sealed class MessageItemViewsHolder(MessageType type) : ItemViewsHolder
{
    public MessageType Type => type;

    public MessageItemView MessageItemView { get; private set; } = null!;

    public override void CollectViews() => MessageItemView = Root.SceneObject.GetComponent<MessageItemView>()!;
}
