using Engine.Tweens;

namespace Engine.UI;

/// <summary>A cell of a <see cref="ListAdapter{TItem,THolder}"/>: its object, and the views that were found on it.</summary>
public abstract class ItemViewsHolder
{
    public RectTransform Root { get; internal set; } = null!;

    /// <summary>Which item it shows.</summary>
    public int ItemIndex { get; internal set; }

    /// <summary>Called once, to look up the components that are filled later.</summary>
    public virtual void CollectViews() { }
}

/// <summary>
/// A list whose items are as long as their content, such as the messages of a chat. An item is measured whenever it comes
/// into view; until then an estimate stands for it. What is on the screen stays in place while that happens.
/// </summary>
public abstract class ListAdapter<TItem, THolder> : RecycledList<THolder> where THolder : ItemViewsHolder
{
    private const int MAX_CORRECTIONS = 8;

    private readonly List<TItem> _items = [];
    private readonly List<THolder> _spare = [];

    [Optional] public float Spacing { get; set; }

    [Optional] public Padding Padding { get; set; }

    [Optional] public float EstimatedLength { get; set; } = 200;

    public IReadOnlyList<TItem> Items => _items;

    /// <summary>-1 when nothing is in view.</summary>
    public int FirstVisibleIndex => Shown.Count > 0 ? FirstShown : -1;

    public int LastVisibleIndex => Shown.Count > 0 ? LastShown : -1;

    protected override (float Start, float End) Margin => IsVertical ? (Padding.Left, Padding.Right) : (Padding.Top, Padding.Bottom);

    public void ResetItems(IEnumerable<TItem> items)
    {
        View.Stop();
        SetItems(items, _ => EstimatedLength);
        ScrollPosition = 0;
        ShowVisible();
    }

    /// <summary>
    /// Puts other items in the place of the present ones. What is in view stays where it is, unless the list stands at its start or
    /// nothing of it is left.
    /// </summary>
    /// <param name="items">The new items.</param>
    /// <param name="keyOf">By which an item is known again; null for one that may move.</param>
    public void ReplaceItems(IEnumerable<TItem> items, Func<TItem, object?> keyOf)
    {
        var isAtStart = ScrollPosition <= 0;
        var former = new Dictionary<object, (float Start, float Size)>();
        foreach (var (index, item) in _items.Index())
        {
            if (keyOf(item) is { } key) former[key] = (Places.StartOf(index), Places.SizeOf(index));
        }

        var inView = Shown.Select(holder => keyOf(_items[holder.ItemIndex])).OfType<object>().ToHashSet();
        SetItems(items, item => keyOf(item) is { } key && former.TryGetValue(key, out var place) ? place.Size : EstimatedLength);

        var kept = _items.FindIndex(item => keyOf(item) is { } key && inView.Contains(key));
        if (kept >= 0 && !isAtStart) Shift(Places.StartOf(kept) - former[keyOf(_items[kept])!].Start);
        else ScrollPosition = Math.Clamp(ScrollPosition, 0, ScrollSize);
        ShowVisible();
    }

    public void InsertItemsAtStart(IReadOnlyCollection<TItem> items, bool freezeEndEdge) => InsertItems(0, items, freezeEndEdge);

    public void InsertItemsAtEnd(IReadOnlyCollection<TItem> items, bool freezeEndEdge) => InsertItems(_items.Count, items, freezeEndEdge);

    /// <param name="index">Before which item they go.</param>
    /// <param name="items">The new items.</param>
    /// <param name="freezeEndEdge">Lets the list grow at its start, so that what stands behind the new items does not move.</param>
    public void InsertItems(int index, IReadOnlyCollection<TItem> items, bool freezeEndEdge)
    {
        var length = Places.Length;
        if (index > FirstShown) GiveBackFrom(index);
        else Renumber(items.Count);
        _items.InsertRange(index, items);
        Places.Insert(index, Enumerable.Repeat(EstimatedLength, items.Count));
        PlaceShown();
        if (freezeEndEdge) Shift(Places.Length - length);
        ShowVisible();
    }

    public void RemoveItem(int index)
    {
        var length = Places.Length;
        var isBeforeView = Shown.Count > 0 && index < FirstShown;
        if (isBeforeView) Renumber(-1);
        else GiveBackFrom(index);
        _items.RemoveAt(index);
        Places.Remove(index);
        PlaceShown();
        if (isBeforeView) Shift(Places.Length - length);
        ShowVisible();
    }

    /// <summary>Fills the items in view anew.</summary>
    public void Refresh()
    {
        GiveBackAll();
        ShowVisible();
    }

    /// <summary>Puts a point of an item to a point of the view, both from 0 to 1. An item that is not there does nothing.</summary>
    public void ScrollTo(int index, float viewPoint = 0, float itemPoint = 0)
    {
        View.Stop();
        for (var i = 0; i < MAX_CORRECTIONS && index >= 0 && index < _items.Count; i++)
        {
            // Items that come into view on the way are measured, which can move the goal.
            var goal = PositionFor(index, viewPoint, itemPoint);
            if (Math.Abs(goal - ScrollPosition) < 0.5f && Shown.Count > 0) return;

            ScrollPosition = goal;
            ShowVisible();
        }
    }

    /// <summary>The point of an item at which the view begins, for <see cref="ScrollTo"/>; below 0 when the item begins further down.</summary>
    public float PointAtStart(int index) => (ScrollPosition - Places.StartOf(index)) / Places.SizeOf(index);

    public void SmoothScrollTo(int index, float seconds, float viewPoint = 0, float itemPoint = 0, Action? onDone = null)
    {
        if (index < 0 || index >= _items.Count) return;

        View.ScrollTo(() => At(PositionFor(index, viewPoint, itemPoint)), seconds, Ease.OutCubic, onDone);
    }

    /// <summary>Makes the holder for an item: a new one of yours, passed through <see cref="Prepare"/>.</summary>
    protected abstract THolder CreateHolder(int index);

    /// <summary>Shows the item at the holder's index in it.</summary>
    protected abstract void UpdateHolder(THolder holder);

    /// <summary>Whether a holder that is free can show this item.</summary>
    protected virtual bool IsRecyclable(THolder holder, int index) => true;

    /// <summary>Copies the template into the list and lets the holder find its views there.</summary>
    protected THolder Prepare(THolder holder, SceneObject template)
    {
        holder.Root = template.Copy(Container).Rect!;
        holder.Root.SceneObject.SetActive(true);
        SizeFitter.AddTo(holder.Root.SceneObject, fitsWidth: !IsVertical, fitsHeight: IsVertical);
        holder.Root.SizeChanged += MarkStale;
        holder.CollectViews();
        return holder;
    }

    protected override THolder Take(int index)
    {
        var holder = _spare.Find(free => IsRecyclable(free, index));
        if (holder is null) holder = CreateHolder(index);
        else
        {
            _spare.Remove(holder);
            holder.Root.SceneObject.SetActive(true);
        }

        holder.ItemIndex = index;
        PlaceAcross(holder);

        // An item that its holder cannot show must not keep those behind it from being shown.
        Guarded.Run<THolder>(holder, UpdateHolder);
        LayoutQueue.Rebuild(holder.Root);
        Measure(holder);
        return holder;
    }

    protected override void GiveBack(THolder holder)
    {
        holder.ItemIndex = -1;
        holder.Root.SceneObject.SetActive(false);
        holder.Root.SetAsLastSibling();
        _spare.Add(holder);
    }

    protected override RectTransform RectOf(THolder holder) => holder.Root;

    protected override void Renew()
    {
        foreach (var holder in Shown) Measure(holder);
        base.Renew();
    }

    private void SetItems(IEnumerable<TItem> items, Func<TItem, float> lengthOf)
    {
        GiveBackAll();
        Places.Clear();
        (Places.Spacing, Places.Before, Places.Behind) =
            (Spacing, IsVertical ? Padding.Top : Padding.Left, IsVertical ? Padding.Bottom : Padding.Right);
        _items.Clear();
        _items.AddRange(items);
        Places.Insert(0, _items.Select(lengthOf));
        PlaceShown();
    }

    private void Measure(THolder holder)
    {
        var index = holder.ItemIndex;
        var change = Math.Max(Along(holder.Root.Size), 1) - Places.SizeOf(index);
        if (change == 0) return;

        var isAboveView = Places.StartOf(index) < ScrollPosition;
        Places.Resize(index, Places.SizeOf(index) + change);
        PlaceShown();
        if (isAboveView) Shift(change);
    }

    private void Renumber(int by)
    {
        MoveIndexes(by);
        foreach (var holder in Shown) holder.ItemIndex += by;
    }

    private void Shift(float way) => View.Shift(IsVertical ? new(0, way) : new(way, 0));

    private float PositionFor(int index, float viewPoint, float itemPoint) =>
        Math.Clamp(Places.StartOf(index) + itemPoint * Places.SizeOf(index) - viewPoint * VisibleLength, 0, ScrollSize);
}
