namespace UIManaging.Localization;

public sealed class FeedLocalization : LocalizedTexts
{
    private static readonly string[] PLACES = [.. Enumerable.Range(1, 10).Select(place => $"FEED_CHALLENGE_PLACE{place}")];

    public string FeedTabForMe => Text();
    public string FeedTabFollowing => Text();
    public string FeedTabFriends => Text();
    public string ViewsFormat => Text();
    public string LoadingFailedSnackbarMessage => Text();
    public string FollowingUserSnackbarMessageFormat => Text();
    public string FriendsWithUserSnackbarMessageFormat => Text();

    /// <summary>Empty beyond the tenth place.</summary>
    public string ChallengePlace(int place) => place is >= 1 and <= 10 ? Terms.Current.Get(PLACES[place - 1]) : "";
}
