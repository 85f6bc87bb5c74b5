/*
 * Holds the texts for naming a template and for asking to make its video public.
 */
namespace UIManaging.Localization;

public sealed class EditTemplateLocalization : LocalizedTexts
{
    /// <summary>
    /// A format string: {0} takes the least length, 4.
    /// </summary>
    public string TemplateNameMinLengthMessage => Text();

    /// <summary>
    /// Here {0} takes the greatest length, 25.
    /// </summary>
    public string TemplateNameMaxLengthMessage => Text();

    public string TemplateNameErrorMessage => Text();
    public string TemplateNameTaken => Text();

    public string TemplateNameNotChecked => Text();

    public string TemplateNamePlaceholder => Text();

    public string TemplateVideoPrivacyPopupTitle => Text();

    public string TemplateVideoPrivacyPopupText => Text();

    public string TemplateVideoPrivacyPopupYesText => Text();

    public string TemplateVideoPrivacyPopupNoText => Text();
}
