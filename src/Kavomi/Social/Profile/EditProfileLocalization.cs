namespace UIManaging.Localization;

public sealed class EditProfileLocalization : LocalizedTexts
{
    public string BioPlaceholder => Text();
    public string BioChanged => Text();
    public string BioModerationError => Text();
    public string LinksChanged => Text();
    public string LinksNotValid => Text();
    public string SavingFailed => Text();
    public string ConfirmationTitle => Text();
    public string ConfirmationDesc => Text();
    public string ConfirmationPositive => Text();
    public string ConfirmationNegative => Text();
}
