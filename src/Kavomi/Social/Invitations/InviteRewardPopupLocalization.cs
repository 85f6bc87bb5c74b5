namespace UIManaging.Localization;

public sealed class InviteRewardPopupLocalization : LocalizedTexts
{
    public string UserSignedUpTitleFormat => Text();
    public string UserSignedUpDescriptionFormat => Text();
}
