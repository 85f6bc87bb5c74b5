using System.Text.Json;
using Engine.Files;
using UIManaging.Localization;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.PopupSystem.Popups;

/// <summary>Names the template that is made from a video. Closing it in any way but saving counts as going back.</summary>
public sealed class EditTemplatePopup : ConfigurableBasePopup<EditTemplatePopupConfiguration>
{
    private const string TEMPLATE_INFO_PLAYER_PREFS_KEY = "TemplateInfoKey";
    private const int MIN_TEMPLATE_NAME_LENGTH = 4;
    private const int MAX_TEMPLATE_NAME_LENGTH = 25;

    [Expected] private SceneObject _templateInfo = null!;
    [Expected] private SceneObject _templateInfoButton = null!;
    [Expected] private Label _templateName = null!;
    [Expected] private InputField _inputField = null!;
    [Expected] private Button _saveButton = null!;

    [Inject] private IVideoRavura _ravura = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private EditTemplateLocalization _localization = null!;

    private bool _isSaved;

    public void ShowInfo() => SetInfoShown(true);

    public async void Save()
    {
        var (configuration, name) = (Config!, _inputField.Text.TrimEnd());
        _saveButton.Interactable = false;
        var problem = CheckLength(name) ?? await CheckWithServer(name);
        if (!IsShown || Config != configuration) return;

        _saveButton.Interactable = true;
        if (problem is not null)
        {
            _snackBarHelper.ShowFailSnackBar(problem);
            return;
        }

        _isSaved = true;
        configuration.NameChanged(true, name);
        Hide();
    }

    protected override void OnCreated() => _inputField.OnValueChanged += OnNameChanged;

    protected override void OnConfigure(EditTemplatePopupConfiguration configuration)
    {
        _isSaved = false;
        _inputField.SetTextWithoutNotify(configuration.TemplateName ?? "");
        OnNameChanged(_inputField.Text);
        SetInfoShown(Preferences.Current.GetInt(TEMPLATE_INFO_PLAYER_PREFS_KEY) == 0);
        Preferences.Current.Set(TEMPLATE_INFO_PLAYER_PREFS_KEY, 1);
    }

    protected override void OnHidden()
    {
        if (!_isSaved) Config!.BackButton?.Invoke();
    }

    private static string? ReadErrorCode(string? body)
    {
        try
        {
            return JsonSerializer.Deserialize<ErrorBody>(body ?? "", JsonSerializerOptions.Web)?.ErrorCode;
        }
        catch (JsonException)
        {
            return null;
        }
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

    private string? CheckLength(string name) => name.Length switch
    {
        < MIN_TEMPLATE_NAME_LENGTH => string.Format(_localization.TemplateNameMinLengthMessage, MIN_TEMPLATE_NAME_LENGTH),
        > MAX_TEMPLATE_NAME_LENGTH => string.Format(_localization.TemplateNameMaxLengthMessage, MAX_TEMPLATE_NAME_LENGTH),
        _ => null,
    };

    private async Task<string?> CheckWithServer(string name)
    {
        var result = await _ravura.CheckTemplateName(name);
        if (result.IsSuccess) return null;

        return ReadErrorCode(result.ErrorMessage) switch
        {
            null => "Failed to deserialize error message",
            "TemplateNameModerationNotPassed" => _localization.TemplateNameErrorMessage,
            var code => code,
        };
    }

    private sealed record ErrorBody(string? ErrorCode);
}

public sealed class EditTemplateLocalization : LocalizedTexts
{
    public string TemplateNameMinLengthMessage => Text();

    public string TemplateNameMaxLengthMessage => Text();

    public string TemplateNameErrorMessage => Text();

    public string TemplateNamePlaceholder => Text();
}
