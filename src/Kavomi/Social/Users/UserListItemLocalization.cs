/*
 * Supplies the wording of follow buttons, the unfollow option and the follower counter, each
 * property calling the inherited Text() afresh on every read and storing nothing.
 */
namespace UIManaging.Localization;

public sealed class UserListItemLocalization : LocalizedTexts
{
    public string FollowButton => Text();
    public string FollowBackButton => Text();
    public string FollowUsernameButtonFormat => Text();
    public string FollowBackUsernameButtonFormat => Text();
    public string FollowingButton => Text();
    public string FriendsButton => Text();
    public string UnfollowPopupUnfollowOption => Text();
    public string FollowersCounterTextFormat => Text();
}
