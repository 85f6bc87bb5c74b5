namespace Navigation.Args;

/// <summary>Opens the lists of people around a user.</summary>
public abstract class BaseFollowersPageArgs(int initialTabIndex) : PageArgs
{
    public const int FRIENDS_TAB_INDEX = 0;
    public const int FOLLOWERS_TAB_INDEX = 1;
    public const int FOLLOWING_TAB_INDEX = 2;

    public override PageId TargetPage => PageId.FollowersPage;

    /// <summary>Follows the user's choice, so that he finds the same list when he comes back.</summary>
    public int InitialTabIndex { get; set; } = initialTabIndex;

    /// <summary>What the user was searching for when he left.</summary>
    public string SearchText { get; set; } = "";

    public abstract bool IsLocalUser { get; }
}

public sealed class UserFollowersPageArgs(int initialTabIndex = BaseFollowersPageArgs.FRIENDS_TAB_INDEX)
    : BaseFollowersPageArgs(initialTabIndex)
{
    public override bool IsLocalUser => true;
}

public sealed class RemoteUserFollowersPageArgs(long groupId, int initialTabIndex = BaseFollowersPageArgs.FRIENDS_TAB_INDEX)
    : BaseFollowersPageArgs(initialTabIndex)
{
    public override bool IsLocalUser => false;

    public long GroupId => groupId;
}
