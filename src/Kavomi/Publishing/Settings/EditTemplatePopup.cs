/*
 * Lets the user type a template name, previews it, and reports it once the validator has no
 * objection. OnConfigure resets the popup for each configuration, typing updates the preview and
 * the button, and Save runs CheckAndSave, which calls NameChanged and hides the popup. OnHidden
 * then decides by _isSaved whether BackButton is called.
 */
using Engine.Files;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.PopupSystem.Popups;

/// <summary>Names the template that is made from a video. Closing it in any way but saving counts as going back.</summary>
public sealed class EditTemplatePopup : ConfigurableBasePopup<EditTemplatePopupConfiguration>
{
    private const string TEMPLATE_INFO_PLAYER_PREFS_KEY = "TemplateInfoKey";

    [Expected] private SceneObject _templateInfo = null!;
    [Expected] private SceneObject _templateInfoButton = null!;
    [Expected] private Label _templateName = null!;
    [Expected] private InputField _inputField = null!;
    [Expected] private Button _saveButton = null!;

    [Inject] private TemplateNameValidator _nameValidator = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private EditTemplateLocalization _localization = null!;

    private bool _isSaved;

    public void ShowInfo() => SetInfoShown(true);

    public void Save() => _saveButton.Run(CheckAndSave);

    protected override void OnCreated() => _inputField.OnValueChanged += OnNameChanged;

    protected override void OnConfigure(EditTemplatePopupConfiguration configuration)
    {
        _isSaved = false;
        _inputField.SetTextWithoutNotify(configuration.TemplateName ?? "");
        // The text was set without a notification, so the preview and the button are brought up to
        // date by hand.
        OnNameChanged(_inputField.Text);
        // The explanation opens by itself while the stored value is 0; after that only its button
        // shows at first.
        SetInfoShown(Preferences.Current.GetInt(TEMPLATE_INFO_PLAYER_PREFS_KEY) == 0);
        Preferences.Current.Set(TEMPLATE_INFO_PLAYER_PREFS_KEY, 1);
    }

    protected override void OnShown() => _inputField.Select();

    protected override void OnHidden()
    {
        if (!_isSaved) Config!.BackButton?.Invoke();
    }

    private async Task CheckAndSave()
    {
        var (configuration, name) = (Config!, _inputField.Text.TrimEnd());
        var problem = await _nameValidator.FindProblem(name);
        // While the check ran, the popup may have been closed or reused, or the name edited; the
        // answer then belongs to something else and is dropped.
        if (!IsShowing(configuration) || name != _inputField.Text.TrimEnd()) return;

        if (problem is not null)
        {
            _snackBarHelper.ShowFailSnackBar(problem);
            return;
        }

        // Must precede Hide, or OnHidden would report a saved name as going back too.
        _isSaved = true;
        configuration.NameChanged(true, name);
        Hide();
    }

    private void SetInfoShown(bool isShown)
    {
        _templateInfo.SetActive(isShown);
        _templateInfoButton.SetActive(!isShown);
    }

    private void OnNameChanged(string name)
    {
        _templateName.Text = name == "" ? _localization.TemplateNamePlaceholder : name;
        _saveButton.Interactable = name != "";
    }
}
