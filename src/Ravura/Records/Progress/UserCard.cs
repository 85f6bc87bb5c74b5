#nullable disable
using Ravura.Modules.Serialization;

namespace Ravura.Models.ClientServer.UserActivity;

/// <summary>How far the signed-in user has come, what they have claimed and what they may do.</summary>
public class UserCard
{
    public bool IsPremium { get; set; }
    public XpInfo Xp { get; set; }
    public int LikesReceivedToday { get; set; }
    public int LikesReceivedThisSeason { get; set; }
    public List<DailyQuestLikes> DailyQuestLikes { get; set; }
    public List<long> RewardClaimed { get; set; } // ids of season rewards
    public List<long> CreatorLevelRewardClaimed { get; set; }
    public bool IsStarCreator { get; set; }
    public int TotalVideos { get; set; }
    public int TotalLikes { get; set; }
    public int TotalFollowers { get; set; }
    public int CreatorScoreBadge { get; set; }
    public long CreatorScore { get; set; }
    public long? CreatorRank { get; set; }
    public bool AllowCreateTemplateFromVideo { get; set; }
    public List<long> OnboardingRewardClaimed { get; set; }
    public List<OnboardingQuestProgress> OnboardingQuestCompletion { get; set; }
    [ProtoNewField(1)] public bool AllowVideoToFeed { get; set; }
    [ProtoNewField(2)] public bool AllowCrewCreation { get; set; }
}

/// <summary>The experience of a user and the levels around it.</summary>
public class XpInfo
{
    public UserLevelInfo PreviousLevel { get; set; }
    public UserLevelInfo CurrentLevel { get; set; }
    public UserLevelInfo NextLevel { get; set; }
    public int Xp { get; set; } // in total
}

/// <summary>A level and the total experience at which it is reached.</summary>
public class UserLevelInfo
{
    public int Level { get; set; }
    public int Xp { get; set; } // in total
}

/// <summary>A quest to receive a number of likes today.</summary>
public class DailyQuestLikes
{
    public long DailyQuestId { get; set; }
    public int LikesToReceive { get; set; }
    public int Xp { get; set; }
    public int? SoftCurrencyPayout { get; set; }
    public bool IsClaimed { get; set; }
}

/// <summary>How far a user is with a quest for new users.</summary>
public class OnboardingQuestProgress
{
    public long OnboardingQuestId { get; set; }
    public bool IsCompleted { get; set; }
    public int CurrentProgress { get; set; }
    public int ToComplete { get; set; }
    public string QuestType { get; set; }
}

public static class KnownDailyQuests
{
    public const string LikesReceivedToday = "DailyLikes";
}
