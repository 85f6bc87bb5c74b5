using Ravura.Models.ClientServer.Tasks;
using UIManaging.Common.Rewards;

namespace Navigation.Args;

/// <summary>What a home page celebrates when it opens. A reward is shown once, not again on the way back.</summary>
public abstract class BaseHomePageArgs : PageArgs
{
    /// <summary>The task that the user has just finished.</summary>
    public TaskFullInfo? OpenedWithTask { get; set; }

    /// <summary>Called when the task's reward has been celebrated.</summary>
    public Action? RewardEnd { get; init; }

    /// <summary>Dims the page and keeps touches away from it for as long as it shows.</summary>
    public bool EnableInputBlocker { get; init; }

    /// <summary>For an invitation that somebody has accepted.</summary>
    public InvitationAcceptedRewardModel? RewardModel { get; set; }
}

public sealed class HomePageArgs : BaseHomePageArgs
{
    public override PageId TargetPage => PageId.HomePage;

    public bool ShowHomePagePopups { get; init; } = true;
}

public sealed class HomePageSimpleArgs : BaseHomePageArgs
{
    public override PageId TargetPage => PageId.HomePageSimple;
}
