/*
 * Gives the texts of both reward popups: the UserSignedUp formats serve the inviter's, the others
 * the invited user's.
 */
namespace UIManaging.Localization;

public sealed class InviteRewardPopupLocalization : LocalizedTexts
{
    public string CreatorInviteHeaderFormat => Text();
    public string FriendInviteHeader => Text();
    public string FriendInviteDescriptionFormat => Text();
    public string UserSignedUpTitleFormat => Text();
    public string UserSignedUpDescriptionFormat => Text();
}
