using Ravura.Models.ClientServer.Battles;
using Ravura.Results;
using UIManaging.Pages.Common.UsersManagement.BlockedUsersManaging;

namespace Modules.VotingBattles;

/// <summary>Knows how style battles have ended.</summary>
public interface IVotingBattleResultManager
{
    /// <summary>Null when the result can't be had.</summary>
    Task<BattleResult[]?> GetVotingBattleResult(long taskId, CancellationToken token = default);

    /// <summary>Over a broken line it asks until nobody wants to know any more. Also true when nobody can tell.</summary>
    Task<bool> IsClaimed(long taskId, CancellationToken token = default);

    /// <summary>Pays what the user's place is worth.</summary>
    Task<ClaimRewardResult> Claim(long taskId);
}

/// <summary>Reads each result once: it changes no more, but for the films of those whom the user has blocked since.</summary>
public sealed class VotingBattleResultManager : IVotingBattleResultManager, IUserDataOwner
{
    private readonly IVotingBattlesRavura _ravura;
    private readonly IRewardsRavura _rewards;
    private readonly Dictionary<long, BattleResult[]> _results = [];
    private readonly HashSet<long> _claimed = [];

    public VotingBattleResultManager(IVotingBattlesRavura ravura, IRewardsRavura rewards, IBlockedAccountsManager blockedAccounts)
    {
        (_ravura, _rewards) = (ravura, rewards);
        blockedAccounts.AccountBlocked += _ => _results.Clear();
        blockedAccounts.AccountUnblocked += _ => _results.Clear();
    }

    public async Task<BattleResult[]?> GetVotingBattleResult(long taskId, CancellationToken token = default)
    {
        if (_results.TryGetValue(taskId, out var known)) return known;

        var result = await _ravura.GetVotingBattleResult(taskId, token);
        return result.ModelsOrNull("Failed to load battles result. Reason: ") is { } battles ? _results[taskId] = battles : null;
    }

    public async Task<bool> IsClaimed(long taskId, CancellationToken token = default)
    {
        if (_claimed.Contains(taskId)) return true;

        var result = await Persistently.Ask(() => _ravura.GetBattleRewardStatus(taskId), () => !token.IsCancellationRequested);
        if (result.IsError) Log.Error($"Failed to receive battle reward claim status for task {taskId}, reason: {result.ErrorMessage}");
        return !result.IsSuccess || result.IsClaimed;
    }

    public async Task<ClaimRewardResult> Claim(long taskId)
    {
        // The server may be asked about the claim before it has dealt with it.
        _claimed.Add(taskId);
        var result = await _rewards.ClaimVotingBattleReward(taskId);
        if (!result.IsSuccess && !result.IsLost) _claimed.Remove(taskId);
        return result;
    }

    void IUserDataOwner.ClearUserData()
    {
        _results.Clear();
        _claimed.Clear();
    }
}
