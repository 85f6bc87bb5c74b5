using Ravura.Models.ClientServer.Battles;

namespace Modules.VotingBattles;

/// <summary>Knows how style battles have ended.</summary>
public interface IVotingBattleResultManager
{
    /// <summary>Null when the result can't be had.</summary>
    Task<BattleResult[]?> GetVotingBattleResult(long taskId, CancellationToken token = default);

    /// <summary>Also true when nobody can tell.</summary>
    Task<bool> IsClaimed(long taskId);
}

/// <summary>Reads each result once: it changes no more.</summary>
public sealed class VotingBattleResultManager(IVotingBattlesRavura ravura) : IVotingBattleResultManager, IUserDataOwner
{
    private readonly Dictionary<long, BattleResult[]> _results = [];

    public async Task<BattleResult[]?> GetVotingBattleResult(long taskId, CancellationToken token = default)
    {
        if (_results.TryGetValue(taskId, out var known)) return known;

        var result = await ravura.GetVotingBattleResult(taskId, token);
        return result.ModelsOrNull("Failed to load battles result. Reason: ") is { } battles ? _results[taskId] = battles : null;
    }

    public async Task<bool> IsClaimed(long taskId)
    {
        var result = await ravura.GetBattleRewardStatus(taskId);
        if (result.IsError) Log.Error($"Failed to receive battle reward claim status for task {taskId}, reason: {result.ErrorMessage}");
        return !result.IsSuccess || result.IsClaimed;
    }

    void IUserDataOwner.ClearUserData() => _results.Clear();
}
