namespace UIManaging.Common.Rewards;

/// <summary>Carries taps on reward tiles to the page that claims, and its answer to whichever tile shows that reward by then.</summary>
public sealed class RewardEventModel
{
    private readonly HashSet<long> _runningClaims = [];

    /// <summary>The listener claims the reward and must answer, with true when the server has paid.</summary>
    public event Action<long, Action<bool>>? CurrencyRewardClaimed;

    public event Action<long, Sprite?, Action<bool>>? AssetRewardClaimed;

    public event Action<long, Sprite?, Action<bool>>? LootboxRewardClaimed;

    public event Action<long>? LockedRewardClicked;

    public event Action<long>? PreviewRequested;

    public event Action<long>? ClaimSucceeded;

    public void OnCurrencyRewardClaimed(long rewardId)
    {
        if (CurrencyRewardClaimed is { } claim && _runningClaims.Add(rewardId)) claim(rewardId, AnswerFor(rewardId));
    }

    public void OnAssetRewardClaimed(long rewardId, Sprite? thumbnail)
    {
        if (AssetRewardClaimed is { } claim && _runningClaims.Add(rewardId)) claim(rewardId, thumbnail, AnswerFor(rewardId));
    }

    public void OnLootboxRewardClaimed(long rewardId, Sprite? thumbnail)
    {
        if (LootboxRewardClaimed is { } claim && _runningClaims.Add(rewardId)) claim(rewardId, thumbnail, AnswerFor(rewardId));
    }

    public void OnLockedRewardClicked(long rewardId) => LockedRewardClicked?.Invoke(rewardId);

    public void OnPreviewRequested(long rewardId) => PreviewRequested?.Invoke(rewardId);

    private Action<bool> AnswerFor(long rewardId) => isClaimed =>
    {
        _runningClaims.Remove(rewardId);
        if (isClaimed) ClaimSucceeded?.Invoke(rewardId);
    };
}
