/*
 * Lets the user pick one level from a list of toggles. OnConfigure labels the toggles and marks
 * the current level. A tapped toggle raises OnValueSelected, and the popup stores its level, marks
 * the toggles anew and hides with that level as the result.
 */
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>One level of access in a privacy popup.</summary>
public abstract class PrivacyToggleBase<T> : Component where T : struct, Enum
{
    [Expected] private Label _targetText = null!;
    [Expected] private Toggle _targetToggle = null!;

    /// <summary>Also for the level that is marked already: people are chosen anew that way.</summary>
    public event Action<T>? OnValueSelected;

    [Expected] public T TargetAccess { get; private set; }

    public void Initialize() => _targetText.Text = ToText();

    /// <summary>
    /// Without notification, because a change of the toggle counts as a choice: marking the current
    /// level would close the popup at once.
    /// </summary>
    public void SetValue(T access) => _targetToggle.SetIsOnWithoutNotify(access.Equals(TargetAccess));

    protected abstract string ToText();

    protected override void OnCreated() => _targetToggle.OnValueChanged += _ => OnValueSelected?.Invoke(TargetAccess);
}

/// <summary>Offers the levels of access, and closes with the one that is tapped.</summary>
public abstract class BasePrivacyPopup<TAccess, TPrivacyToggle, TConfiguration> : BasePopup<TConfiguration>
    where TAccess : struct, Enum
    where TPrivacyToggle : PrivacyToggleBase<TAccess>
    where TConfiguration : BasePrivacyPopupConfiguration<TAccess>
{
    [Expected] private List<TPrivacyToggle> _options = [];

    protected TAccess SelectedOption { get; private set; }

    /// <summary>
    /// When nothing has been tapped, SelectedOption is still the configured level.
    /// </summary>
    public virtual void Close() => Hide(SelectedOption);

    protected override void OnCreated()
    {
        foreach (var option in _options) option.OnValueSelected += OnValueSelected;
    }

    protected override void OnConfigure(TConfiguration configuration)
    {
        foreach (var option in _options) option.Initialize();
        SetValue(configuration.CurrentAccess);
    }

    protected virtual void OnValueSelected(TAccess access)
    {
        // Has to precede Close, which hands over SelectedOption.
        SetValue(access);
        Close();
    }

    private void SetValue(TAccess access)
    {
        SelectedOption = access;
        foreach (var option in _options) option.SetValue(access);
    }
}
