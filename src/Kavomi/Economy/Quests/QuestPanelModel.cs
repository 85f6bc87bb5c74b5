/*
 * Turns the manager's current quest group into what the quest popup shows, and passes the user's
 * actions back. QuestPanelModel keeps no copy: its properties ask the manager on each access and
 * build new quest and reward models, so a view has to read them again after an event. The
 * constructor subscribes to the manager, so the owner must call Cleanup, or the manager keeps the
 * model alive and goes on notifying it.
 */
using Modules.QuestManaging;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.ClientServer.UserActivity;

namespace UIManaging.PopupSystem.Popups.Quests;

public enum QuestRewardType
{
    Unsupported = -1,
    SoftCurrency = 100,
    HardCurrency = 200,
}

public sealed class QuestModel(OnboardingQuest quest, bool isActive, OnboardingQuestProgress progress, Action<string> goToQuestTarget)
{
    public string QuestType => quest.QuestType;

    public bool IsActive => isActive;

    public string Title => quest.Title;

    public string? Description => quest.Description;

    /// <summary>
    /// Capped at the target: 12 of 10 gives 10, and the equality test in IsDone still holds.
    /// </summary>
    public int CurrentParamValue => Math.Min(progress.CurrentProgress, progress.ToComplete);

    public int MaxParamValue => progress.ToComplete;

    public bool IsDone => CurrentParamValue == MaxParamValue;

    public Action GoToQuestTargetAction => () => goToQuestTarget(QuestType);
}

public sealed record QuestGroupModel(IReadOnlyList<QuestModel> QuestModels);

public sealed class QuestRewardModel
{
    public QuestRewardModel(OnboardingReward reward, bool completed, Action rewardClaimAction)
    {
        (Value, Completed, RewardClaimAction) = (reward.SoftCurrency ?? reward.HardCurrency ?? 0, completed, rewardClaimAction);
        // The arms are tried in order. Experience or an asset makes the reward unsupported
        // whatever currency it holds; after that exactly one currency must be set. Soft 100
        // without hard gives SoftCurrency, while both together or neither give Unsupported.
        Type = reward switch
        {
            { Xp: not null } or { Asset.Id: not 0 } => QuestRewardType.Unsupported,
            { SoftCurrency: not null, HardCurrency: null } => QuestRewardType.SoftCurrency,
            { SoftCurrency: null, HardCurrency: not null } => QuestRewardType.HardCurrency,
            _ => QuestRewardType.Unsupported,
        };
        // Only logged; the model is still built, so a view has to handle the Unsupported type.
        if (Type == QuestRewardType.Unsupported) Log.Error($"Unsupported quest reward type for reward {reward.Id}");
    }

    /// <summary>
    /// The soft amount goes first if both are set, and 0 is used if neither is, so read it together
    /// with Type.
    /// </summary>
    public int Value { get; }

    public QuestRewardType Type { get; }

    /// <summary>
    /// True when no quest of the group is left to do; it does not tell whether the reward was
    /// claimed.
    /// </summary>
    public bool Completed { get; }

    public Action RewardClaimAction { get; }
}

/// <summary>The current group of quests, as the popup shows it.</summary>
public sealed class QuestPanelModel
{
    private readonly IQuestManager _manager;

    public QuestPanelModel(IQuestManager manager)
    {
        _manager = manager;
        manager.QuestDataUpdated += OnUpdated;
        manager.RewardClaimed += OnRewardClaimed;
    }

    public event Action? QuestsUpdated;

    public event Action? ClaimBegun;

    public event Action<OnboardingReward>? RewardClaimed;

    public event Action<string>? GoToQuestClicked;

    public string CurrentTitle => Group.QuestGroup?.Title ?? "";

    public int CurrentQuestGroupNumber => _manager.CurrentQuestGroupNumber;

    public int TotalQuestGroupNumber => _manager.TotalQuestGroupsAmount;

    public QuestGroupModel QuestGroupModel => new([.. (Group.QuestGroup?.Quests ?? []).Select(Describe)]);

    /// <summary>Null for a group without a reward.</summary>
    public QuestRewardModel? QuestRewardModel => Group is { Reward: { } reward, QuestGroup.Id: var groupId }
        ? new QuestRewardModel(reward, _manager.QuestsRemainingInCurrentGroup == 0, () => Claim(groupId))
        : null;

    private UserQuestGroup Group => _manager.UserQuestGroup;

    public void Cleanup()
    {
        _manager.RewardClaimed -= OnRewardClaimed;
        _manager.QuestDataUpdated -= OnUpdated;
    }

    /// <summary>
    /// The indexer throws for a missing id; it relies on the manager building QuestProgress from
    /// the quests of this same group.
    /// </summary>
    private QuestModel Describe(OnboardingQuest quest) => new(quest, Group.IsActive(quest.QuestType), Group.QuestProgress[quest.Id], GoTo);

    private void Claim(long groupId)
    {
        // Raised before the request, so that listeners hear of the claim ahead of any
        // RewardClaimed.
        ClaimBegun?.Invoke();
        _manager.ClaimReward(groupId);
    }

    private void OnUpdated() => QuestsUpdated?.Invoke();

    private void OnRewardClaimed(OnboardingReward reward) => RewardClaimed?.Invoke(reward);

    private void GoTo(string questType)
    {
        // Making a video begins in the feed.
        var target = questType == QuestType.CREATE_VIDEO ? QuestType.FEED_SWIPE : questType;
        _manager.GoToQuestTarget(target);
        // Tests the mapped target, not the type that was clicked: create_video is sent on and
        // reported as feed_swipe. For an inactive target the manager shows a message instead, and
        // this event stays silent.
        if (Group.IsActive(target)) GoToQuestClicked?.Invoke(target);
    }
}
