namespace UIManaging.Common;

/// <summary>An item of a grid that can be selected by its id.</summary>
public interface ISelectableGridViewProvider
{
    /// <summary>The view shows another item now.</summary>
    event Action OnIdChangedEvent;

    long Id { get; }
}

/// <summary>Lies over an item of a grid while the user selects: a checkmark, and a shade over what is not selected.</summary>
public sealed class SelectableGridView : Component
{
    [Expected] private Toggle _toggle = null!;

    private ISelectableGridViewProvider? _provider;

    public event Action<long, bool>? OnSelectedStatusChangedEvent;

    public event Action<SelectableGridView>? OnIdChangedEvent;

    public long Id => _provider?.Id ?? 0;

    public void SetToggle(bool value) => _toggle.SetIsOnWithoutNotify(value);

    public void SetSelectedModeActive(bool value) => _toggle.SceneObject.SetActive(value);

    protected override void OnCreated()
    {
        _toggle.OnValueChanged += isOn => OnSelectedStatusChangedEvent?.Invoke(Id, isOn);
        _provider = GetComponentInParent<ISelectableGridViewProvider>(includeInactive: true);
        if (_provider is null) Log.Error($"Component with ISelectableGridViewProvider interface was not found in parent of {Name}");
        else _provider.OnIdChangedEvent += () => OnIdChangedEvent?.Invoke(this);
    }
}
