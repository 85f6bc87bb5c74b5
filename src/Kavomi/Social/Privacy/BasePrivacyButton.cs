/*
 * Keeps a level of access and mirrors it in a label, if there is one. A tap asks the subclass for
 * a new popup configuration and shows it. The subclass writes the answer back to Access, which
 * renews the text and then tells the listeners.
 */
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>Shows a level of access, and opens the popup in which it is chosen. Disabled, it ignores taps.</summary>
public abstract class BasePrivacyButton<TAccess> : Component where TAccess : struct, Enum
{
    [Expected] private Button _targetButton = null!;
    [Optional] private Label? _targetText;

    [Inject] private PopupManager _popupManager = null!;

    public event Action<TAccess>? OnAccessSet;

    public TAccess Access
    {
        get;
        set
        {
            // Stored first, because UpdateText reads Access. Setting the same level again still
            // raises the event.
            field = value;
            UpdateText();
            OnAccessSet?.Invoke(value);
        }
    }

    public void UpdateText()
    {
        if (_targetText != null) _targetText.Text = ToText(Access);
    }

    protected abstract string ToText(TAccess access);

    protected abstract BasePrivacyPopupConfiguration<TAccess> GetPopupConfiguration();

    protected override void OnEnabled()
    {
        UpdateText();
        _targetButton.OnClick += OnClick;
    }

    protected override void OnDisabled() => _targetButton.OnClick -= OnClick;

    private void OnClick()
    {
        var configuration = GetPopupConfiguration();
        _popupManager.ShowPopup(configuration);
    }
}
