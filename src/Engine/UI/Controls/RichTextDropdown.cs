using System.Numerics;

namespace Engine.UI;

/// <summary>Shows one of several options, and all of them in a list when it is tapped.</summary>
[Element("dropdown")]
[Needs(typeof(Image))]
public class RichTextDropdown : Selectable, IPointerClickHandler
{
    private readonly List<SceneObject> _items = [];
    private List<string> _options = [];
    private int _value = -1;

    /// <summary>Shows the chosen option.</summary>
    [Expected]
    public Label Caption { get; set; } = null!;

    /// <summary>Everything that the open list consists of. It is switched off while the list is closed.</summary>
    [Expected]
    public RectTransform List { get; set; } = null!;

    /// <summary>Copied for each option; it stays hidden itself, as the first child of its parent.</summary>
    [Expected]
    public Toggle Item { get; set; } = null!;

    [Optional]
    public List<string> Options
    {
        get => _options;
        set
        {
            _options = value;
            ShowValue();
            if (IsActiveAndEnabled && IsOpen) Show(); // who was quicker than the options sees them come
        }
    }

    /// <summary>The place of the chosen option; -1 for none.</summary>
    [Optional]
    public int Value
    {
        get => _value;
        set => Set(value, isSilent: false);
    }

    [Optional]
    public UIEvent<int> OnValueChanged { get; set; } = new();

    /// <summary>Stands in the box while nothing is chosen.</summary>
    [Optional]
    public Label? Placeholder { get; set; }

    /// <summary>Copied between each two options.</summary>
    [Optional]
    public SceneObject? Divider { get; set; }

    public bool IsOpen => List.SceneObject.IsActive;

    /// <summary>Holds the hidden template first, then the options.</summary>
    protected RectTransform ItemParent => (RectTransform)Item.Transform.Parent!;

    public void SetValueWithoutNotify(int value) => Set(value, isSilent: true);

    public virtual void OnPointerClick(PointerData pointer)
    {
        if (!CanInteract) return;

        if (IsOpen) Hide();
        else Show();
    }

    public virtual void Show()
    {
        Clear();
        for (var i = 0; i < _options.Count; i++) AddItem(i);
        List.SceneObject.SetActive(true);
        LayoutQueue.RebuildAll();
        OpenWhereRoomIs();
    }

    public virtual void Hide()
    {
        List.SceneObject.SetActive(false);
        Clear();
    }

    protected override void OnCreated()
    {
        Item.SceneObject.SetActive(false);
        List.SceneObject.SetActive(false);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ShowValue();
    }

    protected override void OnDisabled()
    {
        Hide();
        base.OnDisabled();
    }

    private void AddItem(int index)
    {
        if (index > 0 && Divider != null) Add(Divider.Copy(ItemParent));
        var copy = Item.SceneObject.Copy(ItemParent);
        var item = copy.GetComponent<Toggle>()!;
        copy.GetComponentInChildren<Label>(true)!.Text = _options[index];
        item.SetIsOnWithoutNotify(index == _value);
        item.OnValueChanged += _ =>
        {
            Value = index;
            Hide();
        };
        Add(copy);
    }

    private void Add(SceneObject row)
    {
        row.SetActive(true);
        _items.Add(row);
    }

    private void Clear()
    {
        foreach (var item in _items) item.Destroy();
        _items.Clear();
    }

    /// <summary>The list hangs below the box, or stands on it when the screen ends too soon.</summary>
    private void OpenWhereRoomIs()
    {
        var box = ((RectTransform)Transform).GetWorldRect();
        var edge = box.YMin >= List.Height ? 0f : 1f;
        (List.AnchorMin, List.AnchorMax) = (List.AnchorMin with { Y = edge }, List.AnchorMax with { Y = edge });
        List.Pivot = new Vector2(List.Pivot.X, 1f - edge);
    }

    private void Set(int value, bool isSilent)
    {
        if (_options.Count > 0) value = Math.Clamp(value, -1, _options.Count - 1);
        var isChanged = value != _value;
        _value = value;
        ShowValue();
        if (isChanged && !isSilent) OnValueChanged.Invoke(value);
    }

    private void ShowValue()
    {
        if (!IsActiveAndEnabled) return;

        var isChosen = _value >= 0 && _value < _options.Count;
        Caption.Text = isChosen ? _options[_value] : "";
        Placeholder?.SceneObject.SetActive(!isChosen);
    }
}
