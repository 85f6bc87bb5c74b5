/*
 * Holds the texts for notifications: the sentences of the rows, the labels of buttons and periods,
 * and the snack bar messages. Text() is given no key, so the calling property itself must tell it
 * which text is meant. Renaming a property can therefore change which text is found. Nothing is
 * stored here, as each reading of a property calls Text() again.
 */
namespace UIManaging.Localization;

public sealed class NotificationsLocalization : LocalizedTexts
{
    public string NewFollowerFormat => Text();
    /// <summary>
    /// One like and several likes have separate texts, so the caller must pick by number.
    /// </summary>
    public string NewLikeOnVideoFormat => Text();
    public string NewLikesOnVideoFormat => Text();
    public string TaggedOnVideoFormat => Text();
    public string NonCharacterTagOnVideoFormat => Text();
    public string YourVideoRemixedFormat => Text();
    public string FriendNewVideoFormat => Text();
    public string CommentOnYourVideoFormat => Text();
    public string CommentOnVideoYouHaveCommentedFormat => Text();
    public string NewMentionInCommentOnVideoFormat => Text();
    public string NewMentionInReplyOnVideoFormat => Text();
    public string NewMentionOnVideoFormat => Text();
    public string YourVideoGotRatingFormat => Text();
    public string VideoDeletedFormat => Text();
    /// <summary>
    /// Zero likes and one like have texts of their own beside this general one, so the number has
    /// to be looked at before a text is chosen.
    /// </summary>
    public string SeasonLikesFormat => Text();
    public string SeasonLikesFormatOne => Text();
    public string SeasonZeroLikesFormat => Text();
    public string StyleBattleResultFormat => Text();
    public string InvitationAcceptedFormat => Text();
    public string CrewInvitationFormat => Text();
    public string CrewJoinRequestedFormat => Text();
    public string CrewJoinApprovedFormat => Text();
    public string CrewFriendJoinedFormat => Text();

    public string UnknownUser => Text();
    public string ShowAll => Text();
    public string HideAll => Text();
    public string ClaimUserInviteRewardButton => Text();
    public string UserInviteRewardClaimedButton => Text();
    public string CrewRequestAcceptedButton => Text();
    public string CrewRequestDeniedButton => Text();
    public string InAnotherCrew => Text();

    public string TimePeriodToday => Text();
    public string TimePeriodThisWeek => Text();
    public string TimePeriodThisMonth => Text();
    public string TimePeriodOlder => Text();

    public string UserDoesNotExistSnackbarMessage => Text();
    public string NoCrewCoordinatorRightsSnackbarMessage => Text();
    public string NotACrewMemberSnackbarMessage => Text();
}
