/*
 * Runs a sheet whose option views change the scene directly. Setup must come first, as it wires
 * the views and buttons. Display then has each view note its value; Done just hides the sheet,
 * while Cancel has the views go back to what they noted. While enabled, the sheet also refreshes
 * its views after each loaded event.
 */
using Modules.LevelManaging.Editing.LevelManagement;

namespace UIManaging.Pages.LevelEditor.AssetSettings;

/// <summary>A sheet of further settings, which act at once and are kept by Done or taken back by Cancel.</summary>
public abstract class AdvancedSettingsView : Component
{
    [Expected] private Button _done = null!;
    [Expected] private Button _cancel = null!;

    [Inject] private ILevelPlayer _levelManager = null!;

    public event Action? Shown;

    public event Action? Hidden;

    public event Action? DiscardChangesButtonClicked;

    public event Action? ConfirmChangesButtonClicked;

    public event Action? SettingChanged;

    public bool IsSetup { get; private set; }

    protected abstract IEnumerable<AdvancedOptionTabView> Views { get; }

    public void Setup()
    {
        // A second run would subscribe everything again, and one click would act twice.
        if (IsSetup) return;

        IsSetup = true;
        foreach (var view in Views)
        {
            view.Setup();
            view.SettingChanged += () => SettingChanged?.Invoke();
        }

        _done.OnClick += OnConfirm;
        _cancel.OnClick += OnDiscard;
        OnSetup();
    }

    public void Display()
    {
        Shown?.Invoke();
        SceneObject.SetActive(true);
        // Noted on each showing, so Cancel takes back only what was changed since then.
        foreach (var view in Views) view.SaveSettings();
    }

    public void Hide()
    {
        // Keeps Hidden from being raised for a sheet that is not showing, also when a parent is
        // what hides it.
        if (!IsActive()) return;

        SceneObject.SetActive(false);
        Hidden?.Invoke();
    }

    public bool IsActive() => SceneObject.IsActiveInHierarchy;

    public void ResetTabs()
    {
        foreach (var view in Views) view.Reset();
    }

    protected virtual void OnSetup() { }

    protected override void OnEnabled()
    {
        _levelManager.EventLoadingCompleted += OnEventLoaded;
        // Called at once as well, since events loaded while the sheet was disabled went unnoticed.
        OnEventLoaded();
    }

    protected override void OnDisabled() => _levelManager.EventLoadingCompleted -= OnEventLoaded;

    private void OnEventLoaded()
    {
        foreach (var view in Views) view.UpdateViewComponents();
    }

    private void OnConfirm()
    {
        Hide();
        ConfirmChangesButtonClicked?.Invoke();
    }

    private void OnDiscard()
    {
        // The values go back before Hidden and the discard event are raised, so listeners find the
        // restored scene.
        foreach (var view in Views) view.Discard();
        Hide();
        DiscardChangesButtonClicked?.Invoke();
    }
}

/// <summary>The timelapse of a set location.</summary>
public sealed class AdvancedSettingsSetlocationView : AdvancedSettingsView
{
    [Expected] private TimelapseTabView _tabView = null!;

    protected override IEnumerable<AdvancedOptionTabView> Views => [_tabView];
}
