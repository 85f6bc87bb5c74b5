/*
 * Ties actions that earn progress to their configuration objects. UserActivitySettings creates one
 * object for each of six actions, and each of their classes overrides ActionType with a fixed enum
 * value, so code holding just a base reference can tell the action. The enum also lists streaks
 * and claimed rewards, which have no property in the settings.
 */
#nullable disable
namespace Ravura.Models.ClientServer.UserActivity;

/// <summary>One configuration for each action that earns progress.</summary>
public class UserActivitySettings
{
    public OriginalVideoCreatedConfiguration OriginalVideoCreated { get; set; } = new();
    public TemplateVideoCreatedConfiguration TemplateVideoCreated { get; set; } = new();
    public TaskCompletionConfiguration TaskCompletion { get; set; } = new();
    public VideoLikeConfiguration VideoLike { get; set; } = new();
    public VideoWatchConfiguration VideoWatch { get; set; } = new();
    public LoginConfiguration Login { get; set; } = new();
}

/// <summary>
/// Holds no values itself; a concrete subclass does not compile until it overrides ActionType.
/// </summary>
public abstract class UserActionConfigurationBase
{
    public abstract UserActionType ActionType { get; }
}

public class OriginalVideoCreatedConfiguration : UserActionConfigurationBase
{
    public override UserActionType ActionType => UserActionType.OriginalVideoCreated;
}

public class TemplateVideoCreatedConfiguration : UserActionConfigurationBase
{
    public override UserActionType ActionType => UserActionType.TemplateVideoCreated;
}

public class TaskCompletionConfiguration : UserActionConfigurationBase
{
    public override UserActionType ActionType => UserActionType.CompleteTask;
}

public class VideoLikeConfiguration : UserActionConfigurationBase
{
    public override UserActionType ActionType => UserActionType.LikeVideo;
}

public class VideoWatchConfiguration : UserActionConfigurationBase
{
    public override UserActionType ActionType => UserActionType.WatchVideo;
}

public class LoginConfiguration : UserActionConfigurationBase
{
    public override UserActionType ActionType => UserActionType.Login;
}

/// <summary>The actions of users that the server counts.</summary>
public enum UserActionType
{
    /// <summary>
    /// Numbers are explicit because they do not follow the order of the list. A member added below
    /// this one without a number would become 2 and silently equal CompleteTask. 1 to 20 are taken,
    /// and 0, the default of the type, matches no member.
    /// </summary>
    WatchVideo = 1,
    WatchVideoStreak = 10,
    CompleteTask = 2,
    OriginalVideoCreated = 3,
    TemplateVideoCreated = 4,
    LikeVideo = 5,
    LikeVideoStreak = 9,
    Login = 6,
    LoginStreak = 7,
    OriginalVideoCreationStreak = 8,
    LikeReceived = 11,
    LikeReceivedStreak = 12,
    DailyQuestRewardClaimed = 13,
    LevelUpRewardClaimed = 14,
    SeasonQuestRewardClaimed = 15,
    CreatorLevelRewardClaimed = 16,
    BattleRewardClaimed = 17,
    InvitationCodeRewardClaimed = 18,
    UpdateUserXp = 19,
    OnboardingRewardClaimed = 20,
}
