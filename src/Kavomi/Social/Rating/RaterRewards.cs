using Common;
using Modules.AssetsStoraging.Core;
using Modules.TempSaves.Manager;
using Ravura.Results;
using Ravura.VideoServer;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.Tasks.TaskRewardFlow;

namespace UIManaging.Pages.RatingFeed;

/// <summary>All videos have their stars, but the coins for it are not paid yet.</summary>
/// <param name="UserId">Who has rated.</param>
/// <param name="LevelId">The one whose video was published before.</param>
/// <param name="Unsent">The stars that the server may not have.</param>
public sealed record RatedRound(long UserId, long LevelId, RateVideoRequest[] Unsent);

/// <summary>
/// Claims the coins for a round. What the user didn't get to claim, or the line has held up until the program ended or he logged out, is
/// claimed at his next login.
/// </summary>
public sealed class RaterRewards(TempFileManager files, IRavura ravura, LocalUserDataHolder localUser, RewardClaimer claimer)
    : IStartupPrefetch, IUserDataKeeper
{
    private const string UNPAID_FILE = Constants.FileDefaultPaths.SAVE_FOLDER + "/UnpaidRatings.txt";

    /// <summary>Of all users of this device.</summary>
    private readonly List<RatedRound> _unpaid = files.GetData<List<RatedRound>>(UNPAID_FILE) ?? [];

    private long UserId => ravura.Profile?.GroupId ?? 0;

    /// <summary>From now on the coins are his, also when the program ends before he has claimed them.</summary>
    public RatedRound Earn(long levelId, IEnumerable<RateVideoRequest> unsent)
    {
        var round = new RatedRound(UserId, levelId, [.. unsent]);
        _unpaid.RemoveAll(earlier => earlier.UserId == round.UserId && earlier.LevelId == levelId);
        _unpaid.Add(round);
        Guarded.Run(Save);
        return round;
    }

    public Task<ClaimOutcome> Claim(long levelId, IEnumerable<RateVideoRequest> unsent) => Claim(Earn(levelId, unsent));

    void IStartupPrefetch.OnCriticalDataLoaded()
    {
        foreach (var round in _unpaid.Where(round => round.UserId == UserId).ToArray()) ClaimAgain(round);
    }

    public void DeleteUserData()
    {
        if (_unpaid.RemoveAll(round => round.UserId == UserId) > 0) Save();
    }

    private async void ClaimAgain(RatedRound round)
    {
        if (await Claim(round, mayBePaid: true) == ClaimOutcome.Paid) localUser.RefreshUserInfo();
    }

    private Task<ClaimOutcome> Claim(RatedRound round, bool mayBePaid = false) => claimer.Claim(() => SendAndClaim(round), mayBePaid);

    /// <summary>The server pays only when it has the stars of all videos. Who logs out meanwhile claims at the next login.</summary>
    private async Task<ClaimRewardResult> SendAndClaim(RatedRound round)
    {
        var answers = await Task.WhenAll(round.Unsent.Select(stars => ravura.RateVideoList(stars)));
        var lost = Array.Find(answers, answer => answer.IsLost || answer.IsRequestCanceled);
        if (lost is not null) return ClaimRewardResult.NotAsked(lost);

        var result = await ravura.ClaimVideoRaterReward(round.LevelId);
        if (result.IsLost || result.IsRequestCanceled) return result;

        _unpaid.Remove(round);
        Guarded.Run(Save);
        return result;
    }

    private void Save()
    {
        if (_unpaid.Count > 0) files.SaveDataLocally(_unpaid, UNPAID_FILE);
        else files.RemoveTempFile(UNPAID_FILE);
    }
}
