using Modules.AssetsStoraging.Core;
using Modules.TempSaves.Manager;
using Ravura.Results;
using Ravura.VideoServer;
using UIManaging.Pages.Tasks.TaskRewardFlow;

namespace UIManaging.Pages.RatingFeed;

/// <summary>All videos have their stars, but the coins for it are not paid yet.</summary>
/// <param name="UserId">Who has rated.</param>
/// <param name="LevelId">The one whose video was published before.</param>
/// <param name="Unsent">The stars that the server may not have.</param>
public sealed record RatedRound(long UserId, long LevelId, RateVideoRequest[] Unsent);

/// <summary>Claims the coins for a round. What the line has held up until the program ended is claimed after its next start.</summary>
public sealed class RaterRewards(TempFileManager files, IRavura ravura, RewardClaimer claimer)
    : UnsentDataFileHandler<RatedRound>(files, "UnpaidRatings.txt"), IStartupPrefetch
{
    public Task<ClaimOutcome> Claim(long levelId, IEnumerable<RateVideoRequest> unsent) =>
        Claim(new RatedRound(ravura.Profile?.GroupId ?? 0, levelId, [.. unsent]));

    void IStartupPrefetch.OnCriticalDataLoaded()
    {
        if (!TryLoad(out var round)) return;

        if (round.UserId == (ravura.Profile?.GroupId ?? 0)) _ = Claim(round, mayBePaid: true);
        else Save(round);
    }

    private Task<ClaimOutcome> Claim(RatedRound round, bool mayBePaid = false)
    {
        Save(round);
        return claimer.Claim(() => SendAndClaim(round), mayBePaid);
    }

    /// <summary>The server pays only when it has the stars of all videos. Who logs out meanwhile claims at the next login.</summary>
    private async Task<ClaimRewardResult> SendAndClaim(RatedRound round)
    {
        var answers = await Task.WhenAll(round.Unsent.Select(stars => ravura.RateVideoList(stars)));
        var lost = Array.Find(answers, answer => !answer.IsDecided || answer.IsRequestCanceled);
        if (lost is not null) return ClaimRewardResult.Error(lost.ErrorMessage);

        var result = await ravura.ClaimVideoRaterReward(round.LevelId);
        if (result is { IsDecided: true, IsRequestCanceled: false }) Forget();
        return result;
    }
}
