namespace UIManaging.Localization;

public sealed class InvitationLocalization : LocalizedTexts
{
    public string UnknownLink => Text();
    public string OnlyForNewUsers => Text();
    public string AlreadyUsed => Text();
    public string RewardDescriptionFormat => Text();
    public string CreatorInviteHeaderFormat => Text();
    public string FriendInviteHeader => Text();
    public string FriendInviteDescriptionFormat => Text();
}
