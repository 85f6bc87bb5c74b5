namespace UIManaging.Pages.LevelEditor.AssetSettings;

/// <summary>One of the advanced settings, with its own reset button.</summary>
public abstract class AdvancedOptionTabView : Component
{
    [Expected] private Button _resetButton = null!;

    /// <summary>The user has moved the setting away from its default.</summary>
    public event Action? SettingChanged;

    public virtual void Setup() => _resetButton.OnClick += Reset;

    public abstract void Reset();

    /// <summary>Notes the value that <see cref="Discard"/> goes back to.</summary>
    public abstract void SaveSettings();

    public abstract void Discard();

    /// <summary>Shows the value that the scene has now.</summary>
    public abstract void UpdateViewComponents();

    protected override void OnEnabled() => UpdateViewComponents();

    protected void OnSettingChanged() => SettingChanged?.Invoke();
}
