/*
 * Keeps two lists of recommended people for four minutes and filters them each time they are read.
 * PrefetchData fills both lists; GetListModel never asks the server, so it returns an empty array
 * until a prefetch has succeeded. Because the filter runs on each read, a follow or a block shows
 * without a new request.
 */
using Modules.Amplitude;
using Ravura.Models.ClientServer.Recommendations;
using Ravura.Results;
using UIManaging.Pages.Common.UsersManagement.BlockedUsersManaging;

namespace UIManaging.Pages.Common.FollowersManagement.Recommendations;

public enum FollowRecommendationsType
{
    /// <summary>Whom the user may like to follow.</summary>
    Friends = 0,

    /// <summary>Those who follow the user already come first.</summary>
    FollowBack = 1,
}

/// <summary>People worth following. The server is asked every few minutes at most.</summary>
public sealed class FollowRecommendationsListModelProvider(
    IRavura ravura, FollowersManager followersManager, AmplitudeManager amplitudeManager, IBlockedAccountsManager blockedAccounts)
    : IUserDataOwner
{
    private const int TARGET_MODELS_COUNT = 10;

    private static readonly TimeSpan INVALIDATE_CACHE_TIME_SPAN = TimeSpan.FromMinutes(4);

    private FollowRecommendation[] _follow = [];
    private FollowRecommendation[] _followBack = [];
    private DateTime _cacheValidUntil;

    public void ClearUserData() => (_follow, _followBack, _cacheValidUntil) = ([], [], default);

    public async Task PrefetchData(CancellationToken token = default)
    {
        // The default expiry lies in the past, so the first call, and the first after
        // ClearUserData, gets through.
        if (_cacheValidUntil > Time.UtcNow) return;

        var headers = amplitudeManager.MlExperimentVariantsHeader?.ToDictionary();
        // Both requests are started before either is awaited, so they run side by side.
        var (follow, followBack) = (ravura.GetFollowRecommendations(headers, token), ravura.GetFollowBackRecommendations(headers, token));
        var (people, answer) = (await follow, await followBack);
        // Returning here leaves the lists and the expiry as they were, so the next call may ask
        // again.
        if (people.IsRequestCanceled || answer.IsRequestCanceled) return; // the page has gone, or the user

        (_follow, _followBack) = (Read(people), Read(answer));
        // Fills the list up to ten: 3 people are followed by 7 from _follow, while with 12 the
        // count is negative and Take adds none. Somebody in both lists is dropped later by
        // DistinctBy, which keeps the earlier entry.
        if (answer.IsSuccess) _followBack = [.. _followBack, .. _follow.Take(TARGET_MODELS_COUNT - _followBack.Length)];
        _cacheValidUntil = Time.UtcNow + INVALIDATE_CACHE_TIME_SPAN;
    }

    /// <summary>Without those whom the user follows or has blocked by now.</summary>
    public FollowRecommendation[] GetListModel(FollowRecommendationsType recommendationsType) =>
        [.. (recommendationsType == FollowRecommendationsType.FollowBack ? _followBack : _follow)
            .DistinctBy(recommendation => recommendation.Group.Id)
            .Where(recommendation => !followersManager.LocalUserFollowed.ExistInCachedList(recommendation.Group.Id))
            .Where(recommendation => !blockedAccounts.IsUserBlocked(recommendation.Group.Id))];

    private static FollowRecommendation[] Read(ArrayResult<FollowRecommendation> result) =>
        result.ModelsOrNull("Failed to get recommendations # ") ?? [];
}
