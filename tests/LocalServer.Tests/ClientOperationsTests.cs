/*
 * Runs a fixed list of client calls, as the sample user, against a freshly started server and
 * reports all refused ones together. OPERATIONS holds each call with its own source text as its
 * name; the test opens the client, awaits the calls one after another and collects a line for each
 * that fails. All calls share one server and one account, so a call sees the effects of those
 * before it. Success is the only thing checked, not the content of an answer.
 */
using System.Runtime.CompilerServices;
using Ravura;
using Ravura.ClientServer.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Results;
using Ravura.Services.UserProfile;
using Ravura.VideoServer;

namespace LocalServer.Tests;

/// <summary>The app's own client against the server: every operation gets an answer that it can read.</summary>
public class ClientOperationsTests
{
    /// <summary>
    /// The list is static and built before any server runs, so each lambda gets the client as its
    /// parameter. Every entry has to begin with exactly "ravura =&gt; ravura.", because Add cuts
    /// that many characters off to make the name. Order matters where calls belong together: a
    /// sound is added to the favourites, listed and removed, and person 5 is blocked, listed and
    /// unblocked. The ids are literals, so the content that the server starts with must have them.
    /// </summary>
    private static readonly Operations OPERATIONS = new()
    {
        ravura => ravura.GetMetadataStartPackAsync(),
        ravura => ravura.GetUserStartupAssetsDataAsync(),
        ravura => ravura.GetLocalizationData("eng"),
        ravura => ravura.GetCountriesListAsync(),
        ravura => ravura.GetCountryInfoAsync("GB"),
        ravura => ravura.GetDefaultSettings(),
        ravura => ravura.GetRemixSettings(),
        ravura => ravura.GetSettingForTask(1),
        ravura => ravura.GetEmotionsAsync(10, 0),
        ravura => ravura.GetEmotionAssetsSetupAsync(1),

        ravura => ravura.GetSetLocationAsync(1),
        ravura => ravura.GetSetLocationListAsync(null, 10, 0, 1),
        ravura => ravura.GetMySetLocationListAsync(null, 10, 0),
        ravura => ravura.GetVideoMessageSetLocationListAsync(null, 10, 0, 1),
        ravura => ravura.GetSetLocationBackgroundListAsync(10, 0),
        ravura => ravura.GetSetLocationBackgroundOptionsAsync(10, 0),
        ravura => ravura.GetBodyAnimationListAsync(null, 10, 0, 1),
        ravura => ravura.GetRecommendedBodyAnimationListAsync(null, 10, 0, 3, 1, 1),
        ravura => ravura.GetMyBodyAnimationListAsync(null, 10, 0),
        ravura => ravura.GetBodyAnimationAsync(171),
        ravura => ravura.GetBodyAnimationByIdsAsync([171, 173]),
        ravura => ravura.GetBodyAnimationGroupAsync(1),
        ravura => ravura.GetVfxListAsync(null, 10, 0, 1),
        ravura => ravura.GetMyVfxListAsync(null, 10, 0),
        ravura => ravura.GetCameraFilterListAsync(null, 10, 0),
        ravura => ravura.GetMyCameraFilterListAsync(null, 10, 0),
        ravura => ravura.GetRandomSetLocationSetup(1),
        ravura => ravura.GetWardrobeCategoriesPerGender(),
        ravura => ravura.GetWardrobeList(new WardrobeFilter { GenderId = 1, TakeNext = 10 }),
        ravura => ravura.GetMyWardrobeList(new MyWardrobeFilterModel { GenderId = 1, TakeNext = 10 }),
        ravura => ravura.GetMyWardrobeListInfo(null, 1, null, null, null),

        ravura => ravura.GetWardrobe(5101),
        ravura => ravura.GetFitGenderWardrobe(5101, 1),
        ravura => ravura.GetWardrobeList(1, ["Fashion"]),
        ravura => ravura.GetMyCharacters(null, 10, 0, 1),
        ravura => ravura.GetFriendsMainCharacters(null, 10, 0, 1),
        ravura => ravura.GetStarCharacters(null, 10, 0, 1),
        ravura => ravura.GetStyleCharacters(null, 10, 0, 1),
        ravura => ravura.GetCharacters([1004]),
        ravura => ravura.GetCharacter(1004),
        ravura => ravura.GetOutfitListAsync(10, 0, 1, SaveOutfitMethod.Manual),

        ravura => ravura.GetLevelDrafts(10, 0),
        ravura => ravura.GetLevelTemplateForVideoMessage(),
        ravura => ravura.GetUserSoundsAsync(10, 0),
        ravura => ravura.GetTrendingUserSoundsAsync("", 10, 0),

        ravura => ravura.GetDiscoveryEventTemplates(10, 0),
        ravura => ravura.GetTrendingEventTemplates(10, 0),
        ravura => ravura.GetPersonalEventTemplates(10, 0),
        ravura => ravura.GetEventTemplates(10, 0),
        ravura => ravura.GetEventTemplate(1),
        ravura => ravura.GetEventForEventTemplate(1),
        ravura => ravura.GetOnBoardingEventTemplates(10, 0),
        ravura => ravura.GetOnBoardingEventTemplatesRandomized(),

        ravura => ravura.GetSongAsync(1),
        ravura => ravura.GetSongsAsync(10, 0),
        ravura => ravura.GetSounds([1], [], []),
        ravura => ravura.AddSoundToFavouriteList(SoundType.Song, 1),
        ravura => ravura.GetFavouriteSoundList(10, 0),
        ravura => ravura.RemoveSoundFromFavouriteList(SoundType.Song, 1),
        ravura => ravura.GetPromotedSongs(10, 0),
        ravura => ravura.SearchExternalTracks("", 10, 0),
        ravura => ravura.GetExternalPlaylists(null, 0, 10),

        ravura => ravura.GetNextTaskReleaseDate(),
        ravura => ravura.GetCurrentSeason(),

        ravura => ravura.GetFeedVideoListAsync(null, 10),
        ravura => ravura.GetForYouFeedVideoListAsync(null, 10),
        ravura => ravura.GetForYouFeedMLVideoListAsync(null, 10, new Dictionary<string, string> { ["X-Kavomi-Experiments"] = "" }),
        ravura => ravura.GetTrendingVideoListAsync(null, 10),
        ravura => ravura.GetFeaturedVideoListAsync(null, 10),
        ravura => ravura.GetMyFollowingVideoListAsync(null, 10),
        ravura => ravura.GetMyFriendsVideoListAsync(null, 10),
        ravura => ravura.GetMyVideoListAsync(null, 10, 0),
        ravura => ravura.GetPublicVideoForAccount(3, null, 10, 0),
        ravura => ravura.GetUserTaggedVideoListAsync(3, null, 10, 0),
        ravura => ravura.GetUserTasksVideoListAsync(3, null, 10, 0),
        ravura => ravura.GetTaskVideoListAsync(1, null, 10),
        ravura => ravura.GetRemixVideoListAsync(1, null, 10, 0),
        ravura => ravura.GetHashtagVideoListAsync(1, null, 10),
        ravura => ravura.GetVideoListBySoundAsync(SoundType.Song, 1, null, 10),
        ravura => ravura.GetVideoForTemplate(1, null, 10),
        ravura => ravura.GetNewestFeedVideoIdAsync(),
        ravura => ravura.GetVideoAsync(1),
        ravura => ravura.LikeVideoAsync(1),
        ravura => ravura.UnlikeVideoAsync(1),
        ravura => ravura.SendViewsData([new VideoView { VideoId = 1, ViewDate = new DateTime(2030, 5, 15), FeedTab = "new", FeedType = "new" }]),

        ravura => ravura.GetCurrentUserInfo(),
        ravura => ravura.GetMyProfile(),
        ravura => ravura.GetProfile(3),
        ravura => ravura.GetPublicProfileFor("sunny"),
        ravura => ravura.GetKavomiOfficialProfile(),
        ravura => ravura.GetProfiles(10, 0, null, ProfileSorting.ByLevel, excludeMinors: false),
        ravura => ravura.GetMyFollowers(10, 0),
        ravura => ravura.GetFollowedByCurrentUser(10, 0),
        ravura => ravura.GetMyFriends(10, 0, withCrewMembers: true),
        ravura => ravura.GetStarCreatorsInYourCountry(),
        ravura => ravura.GetProfilesShortInfo([3, 4]),
        ravura => ravura.GetProfilesShortInfo([]),
        ravura => ravura.GetPurchasedAssetsInfo(),
        ravura => ravura.GetUserBalance(),
        ravura => ravura.UpdateOnlineStatus(),
        ravura => ravura.UpdateUserBio("Hello"),
        ravura => ravura.UpdateCharacterAccess(CharacterAccess.ForFriends),
        ravura => ravura.CompleteOnboarding(),
        ravura => ravura.StopFollow(4),
        ravura => ravura.StartFollow(4),
        ravura => ravura.BlockUser(5),
        ravura => ravura.GetBlockedProfiles(),
        ravura => ravura.UnBlockUser(5),
        ravura => ravura.GetFollowRecommendations(),
        ravura => ravura.GetFollowBackRecommendations(),
        ravura => ravura.GetInvitationCode(),
        ravura => ravura.AddTrackingId("12-3"),
        ravura => ravura.RemoveAllTrackingIds(),
        ravura => ravura.MyLatestNotifications(),

        ravura => ravura.GetMyChats(0, 10),
        ravura => ravura.GetChatUnreadMessagesCount(),
    };

    /// <summary>
    /// A single test for the whole list: a refused call doesn't stop the run, so one run shows all
    /// that are refused. An exception thrown by a call is not caught, however, and ends the run
    /// without the failures collected up to then.
    /// </summary>
    [Fact]
    public async Task Every_operation_is_answered()
    {
        // Disposed at the end of the method, also when the assertion throws.
        await using var server = await TestServer.StartAsync();
        var ravura = await server.OpenClientOfSampleUserAsync();

        // One line for each refused call: its name, the status and the error message. If the
        // server refused GetSongAsync(1), the line would begin with "GetSongAsync(1): ".
        var failures = new List<string>();
        // Goes through the entries in the order in which they are written above.
        foreach (var (name, operation) in OPERATIONS)
        {
            // Awaited before the next call starts. Run side by side, unblocking person 5 could
            // overtake the blocking, and the list of favourites could be read before the sound is
            // in it.
            var result = await operation(ravura);
            if (!result.IsSuccess) failures.Add($"{name}: {result.HttpStatusCode} {result.ErrorMessage}");
        }

        // The collected lines are the message of the assertion, so the test's output names each
        // refused call and not just their number.
        Assert.True(failures.Count == 0, string.Join('\n', failures));
    }

    /// <summary>Operations, each named by its own code.</summary>
    private sealed class Operations : List<(string Name, Func<ServerRavura, Task<Result>> Operation)>
    {
        /// <summary>
        /// The collection initializer calls this for each lambda, and the compiler fills in the
        /// lambda's source text as the name. "ravura =&gt; ravura.GetProfile(3)" loses its first 17
        /// characters and becomes "GetProfile(3)"; a text shorter than that would throw while the
        /// static list is built. The lambda is wrapped because a Task&lt;T&gt; can't stand in for a
        /// Task&lt;Result&gt;, even though T derives from Result: the wrapper awaits the one and
        /// returns its value as the other.
        /// </summary>
        public void Add<T>(Func<ServerRavura, Task<T>> operation, [CallerArgumentExpression(nameof(operation))] string name = "") where T : Result =>
            Add((name["ravura => ravura.".Length..], async ravura => await operation(ravura)));
    }
}
