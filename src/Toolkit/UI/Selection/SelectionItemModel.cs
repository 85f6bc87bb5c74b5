namespace UIManaging.Common.SelectionPanel;

/// <summary>Something that can be chosen. Two with the same id are the same.</summary>
public interface ISelectionItemModel
{
    /// <summary>Also raised when a locked item has refused a change, so that its view can turn back.</summary>
    event Action SelectionChanged;

    event Action SelectionChangeLocked;

    long Id { get; }

    bool IsSelected { get; set; }

    bool IsLocked { get; set; }
}

/// <summary>The flags and events that all choosable things share.</summary>
public class SelectionItemModel(long id, bool isSelected = false) : ISelectionItemModel
{
    private bool _isSelected = isSelected;

    public event Action? SelectionChanged;
    public event Action? SelectionChangeLocked;

    public long Id => id;

    public bool IsLocked { get; set; }

    public bool IsSelected
    {
        get => _isSelected;
        set
        {
            if (IsLocked) SelectionChangeLocked?.Invoke();
            else if (_isSelected == value) return;
            else _isSelected = value;

            SelectionChanged?.Invoke();
        }
    }
}
