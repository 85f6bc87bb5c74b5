/*
 * Supplies the texts of the profile pages, looked up again at each read. The calls to Text() are
 * alike, so just the property they stand in can tell them apart; treat its name as part of the
 * lookup when renaming.
 */
namespace UIManaging.Localization;

public sealed class ProfileLocalization : LocalizedTexts
{
    public string DraftsTextFormat => Text();
    public string DraftsTextPluralFormat => Text();
    public string FriendsTab => Text();
    public string FollowersTab => Text();
    public string FollowingTab => Text();
    /// <summary>
    /// FollowersEmptyListMessageHandler picks one of these six by filter and by whose lists are
    /// shown.
    /// </summary>
    public string LocalUserFriendListPlaceholder => Text();
    public string LocalUserFollowersListPlaceholder => Text();
    public string LocalUserFollowingListPlaceholder => Text();
    public string RemoteUserFriendListPlaceholder => Text();
    public string RemoteUserFollowersListPlaceholder => Text();
    public string RemoteUserFollowingListPlaceholder => Text();
    /// <summary>
    /// Takes the place of those six when the search has input.
    /// </summary>
    public string NobodyFound => Text();
    public string FollowRecommendationReasonPopularCreator => Text();
    public string FollowRecommendationReasonFollowedBy => Text();
    public string FollowRecommendationReasonFollowedByMultiple => Text();
    public string FollowRecommendationReasonSimilarInterests => Text();
    public string FollowRecommendationReasonFollowingYou => Text();
    public string MessagesLockedSnackBar => Text();
    public string InvitedUserSignedUpTitleFormat => Text();
    public string UnableToChatWithNotFriendSnackbarMessage => Text();

    public string BlockUserButton => Text();
    /// <summary>
    /// MoreOptionsMenu shows this in a popup once the block has succeeded.
    /// </summary>
    public string UserBlockedSnackbarMessage => Text();
}
