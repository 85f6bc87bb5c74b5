/*
 * Gives the invitation texts; InvitationLinkSharePanel puts the coin amount into
 * RewardDescriptionFormat.
 */
namespace UIManaging.Localization;

public sealed class InvitationLocalization : LocalizedTexts
{
    public string UnknownLink => Text();
    public string OnlyForNewUsers => Text();
    public string AlreadyUsed => Text();
    public string RewardDescriptionFormat => Text();
}
