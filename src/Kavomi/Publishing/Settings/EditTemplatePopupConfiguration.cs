namespace UIManaging.PopupSystem.Configurations;

public sealed class EditTemplatePopupConfiguration(string? templateName, Action<bool, string> nameChanged, Action? backButton)
    : PopupConfiguration(PopupType.EditTemplate, null, "")
{
    public string? TemplateName => templateName;

    /// <summary>Told whether a template is to be made, and its name.</summary>
    public Action<bool, string> NameChanged => nameChanged;

    public Action? BackButton => backButton;
}
