namespace UIManaging.Pages.LevelEditor.AssetSettings;

/// <summary>The settings that stand above the selector of one kind of asset.</summary>
public abstract class AssetSettingsView : Component
{
    /// <summary>May be called again, and then changes nothing.</summary>
    public abstract void Setup();

    /// <summary>The selector unfolds over it.</summary>
    public abstract void PartialHide();

    public abstract void PartialDisplay();

    public void Display()
    {
        PartialDisplay();
        SceneObject.SetActive(true);
    }

    public void Hide()
    {
        PartialHide();
        SceneObject.SetActive(false);
    }
}

/// <summary>Settings with a button that opens further ones in the selector's place.</summary>
public abstract class AdvancedAssetSettingsView : AssetSettingsView
{
    [Expected] private Button _advancedSettingsButton = null!;

    private CanvasGroup? _mainViewCanvasGroup;

    public event Action? SettingChanged;

    [Expected] public AdvancedSettingsView AdvancedSettingsView { get; private set; } = null!;

    public override void Setup()
    {
        if (AdvancedSettingsView.IsSetup) return;

        AdvancedSettingsView.Setup();
        AdvancedSettingsView.SettingChanged += () => SettingChanged?.Invoke();
        AdvancedSettingsView.Hidden += OnAdvancedViewHidden;
        _advancedSettingsButton.OnClick += DisplayAdvancedSettingsView;
    }

    /// <summary>The group holds the selector and these settings.</summary>
    public void SetMainViewCanvasGroup(CanvasGroup group) => _mainViewCanvasGroup = group;

    public void DisplayAdvancedSettingsView()
    {
        PartialHide();
        AdvancedSettingsView.Display();
        ShowMainView(false);
    }

    public void HideAdvancedSettingsView() => AdvancedSettingsView.Hide();

    public void ResetAdvancedView() => AdvancedSettingsView.ResetTabs();

    private void OnAdvancedViewHidden()
    {
        ShowMainView(true);
        PartialDisplay();
    }

    private void ShowMainView(bool isShown)
    {
        if (_mainViewCanvasGroup == null) return;

        // It goes on taking touches: a tap beside the lower sheet would close everything.
        _mainViewCanvasGroup.Alpha = isShown ? 1 : 0;
        _mainViewCanvasGroup.Interactable = isShown;
    }
}
