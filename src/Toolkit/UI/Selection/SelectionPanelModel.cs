namespace UIManaging.Common.SelectionPanel;

public interface ISelectionPanelModel<TItem> : ISelectionListModel<TItem> where TItem : ISelectionItemModel
{
    event Action SelectionLimitReached;
}

/// <summary>A selection that begins with some chosen and locked items, and tells when it has refused one too many.</summary>
public class SelectionPanelModel<TItem> : SelectionListModel<TItem>, ISelectionPanelModel<TItem> where TItem : ISelectionItemModel
{
    /// <param name="maxSelected">More are refused.</param>
    /// <param name="preselectedItems">They count as chosen when their flag says so.</param>
    /// <param name="lockedItems">They stay as they are.</param>
    public SelectionPanelModel(int maxSelected, IEnumerable<TItem>? preselectedItems = null, IEnumerable<TItem>? lockedItems = null)
        : base(maxSelected)
    {
        TItem[] locked = [.. lockedItems ?? []];
        AddItems(preselectedItems);
        AddItems(locked);
        foreach (var item in Items) item.IsLocked |= Array.Exists(locked, other => other.Id == item.Id);
    }

    public event Action? SelectionLimitReached;

    public override void Clear()
    {
        base.Clear();
        RemoveListeners();
    }

    protected override void OnSelectionRefused() => SelectionLimitReached?.Invoke();
}
