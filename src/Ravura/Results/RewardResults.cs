/*
 * Holds two results about rewards: whether one was claimed, and what a claim paid.
 * ClaimRewardResult keeps its DTO private and reads its properties through it, so they can be read
 * after an error too, when there is no DTO.
 */
using Ravura.Models.ClientServer.AssetStore;
using Ravura.Models.ClientServer.UserActivity;

namespace Ravura.Results;

/// <summary>Whether the reward of a battle was claimed.</summary>
public sealed class ClaimedStatusResult : Result
{
    private ClaimedStatusResult(bool isRequestCanceled) : base(isRequestCanceled)
    {
    }

    private ClaimedStatusResult(string? error, int? statusCode) : base(error, statusCode)
    {
    }

    /// <summary>
    /// False also without an answer, so read it only after IsSuccess.
    /// </summary>
    public bool IsClaimed { get; private init; }

    public static ClaimedStatusResult Success(bool isClaimed) => new(isRequestCanceled: false) { IsClaimed = isClaimed };

    public static ClaimedStatusResult Error(string? message, int? statusCode = null) => new(message, statusCode);

    public static ClaimedStatusResult Cancelled() => new(isRequestCanceled: true);
}

/// <summary>Answers with what a claimed reward paid.</summary>
public sealed class ClaimRewardResult : Result
{
    private readonly ClaimRewardResultDto? _reward;

    private ClaimRewardResult(ClaimRewardResultDto reward) : base(false) => _reward = reward;

    private ClaimRewardResult(string? error, int? statusCode) : base(error, statusCode)
    {
    }

    /// <summary>
    /// Falls back to 0 without a reward, where the properties below give null.
    /// </summary>
    public int Xp => _reward?.Xp ?? 0;
    public int? SoftCurrency => _reward?.SoftCurrency;
    public int? HardCurrency => _reward?.HardCurrency;
    public List<long>? SeasonRewardIds => _reward?.SeasonRewardIds;
    public AssetInfo? Asset => _reward?.Asset;
    public List<LootBoxAsset>? LootBoxAssets => _reward?.LootBoxAssets;

    public static ClaimRewardResult Success(ClaimRewardResultDto reward) => new(reward);

    public static ClaimRewardResult Error(string? message, int? statusCode = null) => new(message, statusCode);

    /// <summary>What has to come before the claim was lost or cancelled, and so is the claim.</summary>
    public static ClaimRewardResult NotAsked(Result before)
    {
        // Starts as an error and takes over Login, so it still turns cancelled if that login ends
        // later. When before is cancelled, its message and status read as null; without the mark
        // below, the missing status could make IsLost true and Persistently.Ask would try again.
        // Don't pass a success: it would come out as a lost error.
        var result = new ClaimRewardResult(before.ErrorMessage, before.HttpStatusCode) { Login = before.Login };
        if (before.IsRequestCanceled) result.MarkAsCancelled();
        return result;
    }
}
