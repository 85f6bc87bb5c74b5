namespace UIManaging.Common.Rewards;

/// <summary>The coins for an invitation that was accepted. Whoever listens claims them on the server.</summary>
public sealed class InvitationAcceptedRewardModel(long id, string nickName, int softCurrency)
{
    public event Action<InvitationAcceptedRewardModel>? OnRewardClaimed;

    /// <summary>The group id of the one who accepted.</summary>
    public long Id => id;

    public string NickName => nickName;

    public int SoftCurrency => softCurrency;

    public void ClaimReward() => OnRewardClaimed?.Invoke(this);
}
