namespace UIManaging.Common;

/// <summary>The items of a grid, each of them once.</summary>
public class RecyclingScrollerGridSpawnerModel<M>(IEnumerable<M> items)
{
    public RecyclingScrollerGridSpawnerModel() : this([]) { }

    public event Action<List<M>>? OnItemsChangedEvent;

    /// <summary>Raised with the items that were really new, and whether they were meant for the end.</summary>
    public event Action<List<M>, bool>? OnItemsAddedEvent;

    public List<M> Items { get; private set; } = [.. items];

    public void SetItems(IEnumerable<M> items)
    {
        Items = [.. items];
        OnItemsChangedEvent?.Invoke(Items);
    }

    public void AddItems(IEnumerable<M> items, bool append)
    {
        var added = items.Except(Items).ToList();
        Items.InsertRange(append ? Items.Count : 0, added);
        OnItemsAddedEvent?.Invoke(added, append);
    }
}
