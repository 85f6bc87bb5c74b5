/*
 * Supplies the texts for editing username and profile as properties that read them through Text().
 * The calls name no key, so look at how LocalizedTexts finds a text before renaming a property.
 */
namespace UIManaging.Localization;

public sealed class EditUsernameLocalization : LocalizedTexts
{
    public string UsernameUpdated => Text();
    public string UsernameAndLoginMethodUpdated => Text();
    public string UsernameUpdateFailed => Text();
    public string UsernameTaken => Text();
    public string ConfirmTitle => Text();
    public string ConfirmDescription => Text();
    public string ConfirmYes => Text();
    public string ConfirmNo => Text();

    /// <summary>
    /// Private, because both are formats that need the number of days.
    /// </summary>
    private string NextUpdateStatusInfoOne => Text();
    private string NextUpdateStatusInfoMany => Text();

    /// <summary>
    /// 1 picks the text for one day, any other number, 0 included, the one for many. Both are given
    /// the number.
    /// </summary>
    public string GetNextUsernameUpdateInfo(int daysLeft) =>
        string.Format(daysLeft == 1 ? NextUpdateStatusInfoOne : NextUpdateStatusInfoMany, daysLeft);
}

public sealed class EditProfileLocalization : LocalizedTexts
{
    public string ChangeProfileImage => Text();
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
