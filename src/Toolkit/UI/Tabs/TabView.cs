/*
 * Binds one TabModel to a toggle and reports what the user does with it. The base class calls
 * OnInitialized for each new model and BeforeCleanup before the model goes, while toggle changes
 * are heard only between enabling and disabling. A tap runs through OnToggled and raises
 * OnSelected. A selection by the page comes in through SetValueSilent, which moves toggle and
 * marker without raising it, so page and bar don't set each other off.
 */
namespace UIManaging.Common.Abstract.Tabs;

/// <summary>A tab as one sees it. It may carry a number, a dot for what is new, or an icon in place of its name.</summary>
public class TabView : BaseContextDataView<TabModel>
{
    [Optional] private List<Label> _tabNameTexts = [];
    [Optional] private SceneObject? _newIcon;
    [Optional] private SceneObject? _showCountParent;
    [Optional] private Label? _showCountText;
    [Optional] private TabUpdateMarker? _feedTabUpdateMarker;

    /// <summary>The user has turned the tab on.</summary>
    public event Action<int, string>? OnSelected;

    /// <summary>The user has tapped the tab that he is on.</summary>
    public event Action? OnTappedAgain;

    [Expected] public Toggle Toggle { get; private set; } = null!;

    public int Index => ContextData!.Index;

    public void SetValueSilent(bool isOn)
    {
        Toggle.SetIsOnWithoutNotify(isOn);
        _feedTabUpdateMarker?.SetIsOpened(isOn);
    }

    protected override void OnCreated() => Toggle.OnTappedAgain += () => OnTappedAgain?.Invoke();

    protected override void OnEnabled() => Toggle.OnValueChanged += OnToggled;

    protected override void OnDisabled() => Toggle.OnValueChanged -= OnToggled;

    protected override void OnInitialized()
    {
        ContextData!.OnNameChangedEvent += ShowName;
        ShowName();
        _feedTabUpdateMarker?.SceneObject.SetActive(ContextData.ShowUpdateMarker);
        _newIcon?.SetActive(ContextData.ContainsNew);
        _showCountParent?.SetActive(false);
        if (_showCountParent != null && ContextData.CountProvideFunc is not null) ShowCount(ContextData);
    }

    /// <summary>
    /// Listeners go with the model, so they have to be added again after an Initialize that
    /// replaces one. This also runs when a view without a model is destroyed, hence the null test.
    /// </summary>
    protected override void BeforeCleanup()
    {
        if (ContextData is { } model) model.OnNameChangedEvent -= ShowName;
        (OnSelected, OnTappedAgain) = (null, null);
    }

    private void ShowName()
    {
        foreach (var text in _tabNameTexts) text.Text = ContextData!.Name;
    }

    private async void ShowCount(TabModel model)
    {
        var count = await model.CountProvideFunc!();
        // During the wait the view may have been destroyed or given another model, whose number
        // this count must not overwrite.
        if (!IsShowing(model)) return;

        _showCountParent!.SetActive(count > 0);
        _showCountText!.Text = count.ToString();
    }

    private void OnToggled(bool isOn)
    {
        // The marker has to hear of turning off too, since only a tab that was left can show its
        // dot.
        _feedTabUpdateMarker?.SetIsOpened(isOn);
        if (isOn && ContextData is { } model) OnSelected?.Invoke(model.Index, model.Name);
    }
}
