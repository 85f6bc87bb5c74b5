using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.ClientServer.UserActivity;

namespace Modules.QuestManaging;

/// <summary>The keys by which the server names the kinds of quests.</summary>
public static class QuestType
{
    public const string FEED_SWIPE = "feed_swipe";
    public const string CLAIM_SEASON_QUEST_REWARD = "claim_season_quest_reward";
    public const string CLAIM_LEVEL_UP_REWARD = "claim_level_up_reward";
    public const string CREATE_VIDEO = "create_video";
    public const string REACH_CREATOR_SCORE = "reach_creator_score";
    public const string WRITE_BIO = "write_bio";
    public const string JOIN_CREW = "join_crew";
    public const string JOIN_STYLE_CHALLENGE = "join_style_challenge";
    public const string LIKE_VIDEO = "like_video";
    public const string REMIX_VIDEO = "remix_video";
    public const string SECOND_KAVOMI_QUEST_REDIRECTION = "";
}

/// <param name="QuestActive">By quest type: whether the quest can be started now.</param>
/// <param name="QuestProgress">By quest id.</param>
public readonly record struct UserQuestGroup(
    OnboardingQuestGroup? QuestGroup, Dictionary<string, bool> QuestActive, Dictionary<long, OnboardingQuestProgress> QuestProgress)
{
    public OnboardingReward? Reward => QuestGroup?.Rewards?.FirstOrDefault();

    public bool IsActive(string questType) => QuestActive.GetValueOrDefault(questType, true);
}

/// <summary>The quests that lead a newcomer through the app, group by group.</summary>
public interface IQuestManager
{
    event Action QuestDataUpdated;

    event Action<OnboardingReward> RewardClaimed;

    int TotalQuestGroupsAmount { get; }

    /// <summary>Counted from 1; beyond the total when all are claimed.</summary>
    int CurrentQuestGroupNumber { get; }

    int QuestsRemainingInCurrentGroup { get; }

    /// <summary>The first group that is not claimed, else the last.</summary>
    UserQuestGroup UserQuestGroup { get; }

    bool IsUpdating { get; }

    bool IsComplete { get; }

    Task UpdateQuestData();

    void GoToQuestTarget(string questType);

    void ClaimReward(long questGroupId);

    /// <summary>Also true for a type that no quest has.</summary>
    bool IsQuestCompleted(string questType);

    /// <summary>After a like: tells how far the likes quest has come, while it is open.</summary>
    void ShowQuestLikesSnackBar();
}
