/*
 * Gives the feed's screens their localized texts. Most are properties that call Text() without a
 * key; places in a challenge go through keys built beforehand, and the creator's line is put
 * together from a prefix and a nickname.
 */
using Common.Hyperlinks;

namespace UIManaging.Localization;

public sealed class FeedLocalization : LocalizedTexts
{
    /// <summary>
    /// Range takes a start and a count, so this yields the keys for places 1 to 10, once for all.
    /// ChallengePlace looks them up by place - 1: third place reads PLACES[2], which is
    /// FEED_CHALLENGE_PLACE3, while 0 or 11 gives an empty text without a lookup.
    /// </summary>
    private static readonly string[] PLACES = [.. Enumerable.Range(1, 10).Select(place => $"FEED_CHALLENGE_PLACE{place}")];

    /// <summary>
    /// FeedPage puts this and the next two on its tabs when it first builds them; a later display
    /// keeps those tabs.
    /// </summary>
    public string FeedTabForMe => Text();
    public string FeedTabFollowing => Text();
    public string FeedTabFriends => Text();
    public string RemixVideoHeader => Text();
    public string RemixStepTwoHeader => Text();
    public string RemixDescription => Text();
    public string RemixUsedCounterFormat => Text();
    public string UseTemplateButton => Text();
    public string JoinHashtagButton => Text();
    public string TemplatePageHeader => Text();
    public string HashtagPageHeader => Text();
    public string JoinChallengeButton => Text();
    public string JoinStyleChallengeButton => Text();
    public string ChallengeResultsButton => Text();
    public string ExploreChallengesButton => Text();
    public string RemixFailedInaccessibleAssetsAssetsError => Text();
    public string CharacterSelectorCategoryMyKavomis => Text();
    public string CharacterSelectorCategoryFriends => Text();
    public string CharacterSelectorCategoryStarCreator => Text();
    public string RemixSelectCharactersReasonFormat => Text();
    public string TemplateSelectCharactersTitle => Text();
    public string TemplateSelectCharactersReasonFormat => Text();
    public string ViewsFormat => Text();
    public string VideoShareSuccessSnackbarMessage => Text();

    public string VideoShareFailedSnackbarMessage => Text();

    public string UploadedVideo => Text();

    public string OriginalCreatorPrefix => Text();

    public string TaggedUsersFormat => Text();
    public string DefaultUserSoundName => Text();
    /// <summary>
    /// FeedPage shows this if a download fails while a video is on screen; otherwise a state of the
    /// whole page tells of the failure.
    /// </summary>
    public string LoadingFailedSnackbarMessage => Text();
    public string FollowingUserSnackbarMessageFormat => Text();
    public string FriendsWithUserSnackbarMessageFormat => Text();
    public string VideoPrivacyPopupTitle => Text();
    public string VideoPrivacyPopupDescription => Text();
    public string VideoPrivacyPopupConfirmButton => Text();
    public string VideoPrivacyPopupCancelButton => Text();
    /// <summary>
    /// FeedVideoOptions fills this through string.Format with the name of the new access as the
    /// single argument, so a translation may use {0} but no higher index, or formatting throws.
    /// </summary>
    public string VideoPrivacyUpdateSuccessSnackbarMessageFormat => Text();
    public string VideoPrivacyUpdateFailedSnackbarMessage => Text();
    public string DeleteVideoPopupTitle => Text();
    public string DeleteVideoPopupDescription => Text();
    /// <summary>
    /// Chosen before the template text: an uploaded video or a message gets this one even if a
    /// template was made from it.
    /// </summary>
    public string DeleteVideoPopupUploadedOrMessageDescription => Text();
    public string DeleteVideoPopupTemplateDescription => Text();
    public string DeleteVideoPopupConfirmButton => Text();
    public string DeleteVideoPopupCancelButton => Text();
    public string VideoDeleteLoadingTitle => Text();
    public string VideoDeletedSnackbarMessage => Text();
    public string VideoDeleteFailedSnackbarMessage => Text();
    public string ReportVideoFailedSnackbarMessage => Text();
    public string ReportVideoSuccessPopupTitle => Text();
    public string ReportVideoSuccessPopupDescription => Text();
    public string ReportVideoSuccessPopupConfrimButton => Text();
    public string TemplateEditOption => Text();
    public string TemplateRenameCompletedSnackbarMessage => Text();
    public string TemplateNotAvailableSnackbarMessage => Text();
    public string TemplateNotFoundSnackbarMessage => Text();
    public string TemplateGenerationFailedSnackbarMessage => Text();
    public string TemplateGenerationSuccessSnackbarMessage => Text();
    public string TemplatePrivacyUpdateFailedSnackbarMessage => Text();
    public string TemplatePrivacyUpdateSuccessSnackbarMessage => Text();
    public string TemplateChangePrivacyPopupTitle => Text();
    public string TemplateChangePrivacyPopupDescription => Text();
    public string TemplateChangePrivacyPopupConfirmButton => Text();
    public string TemplateChangePrivacyPopupCancelButton => Text();

    /// <summary>Empty beyond the tenth place.</summary>
    public string ChallengePlace(int place) => place is >= 1 and <= 10 ? Terms.Current.Get(PLACES[place - 1]) : "";

    public string OriginalCreator(string nickname) => $"{OriginalCreatorPrefix} <b>@{RichTextTags.Remove(nickname)}</b>";
}
