namespace UIManaging.Common.SelectionPanel;

/// <summary>What the user has chosen, in the order of choosing. Two items with the same id are the same to it.</summary>
/// <param name="maxSelected">More are refused.</param>
/// <param name="idOf">Tells the items apart.</param>
public sealed class SelectionPanelModel<TItem>(int maxSelected, Func<TItem, long> idOf)
{
    private readonly List<TItem> _selectedItems = [];
    private readonly HashSet<long> _lockedIds = [];

    public event Action<TItem>? ItemSelectionChanged;

    public event Action? SelectionLimitReached;

    /// <summary>The user tried to change something that stays as it is.</summary>
    public event Action<TItem>? SelectionChangeLocked;

    public IReadOnlyList<TItem> SelectedItems => _selectedItems;

    public bool IsSelected(TItem item) => FindIndex(item) >= 0;

    public bool IsLocked(TItem item) => _lockedIds.Contains(idOf(item));

    /// <summary>Chosen beforehand, even beyond the limit, and nobody is told.</summary>
    public void Preselect(IEnumerable<TItem> items, bool isLocked = false)
    {
        foreach (var item in items)
        {
            if (!IsSelected(item)) _selectedItems.Add(item);
            if (isLocked) _lockedIds.Add(idOf(item));
        }
    }

    public void Toggle(TItem item)
    {
        if (IsLocked(item))
        {
            SelectionChangeLocked?.Invoke(item);
            return;
        }

        if (FindIndex(item) is >= 0 and var index) _selectedItems.RemoveAt(index);
        else if (_selectedItems.Count < maxSelected) _selectedItems.Add(item);
        else
        {
            SelectionLimitReached?.Invoke();
            return;
        }

        ItemSelectionChanged?.Invoke(item);
    }

    private int FindIndex(TItem item) => _selectedItems.FindIndex(selected => idOf(selected) == idOf(item));
}
