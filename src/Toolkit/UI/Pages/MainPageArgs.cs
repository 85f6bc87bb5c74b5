namespace Navigation.Args;

public sealed class InboxPageArgs : PageArgs
{
    public override PageId TargetPage => PageId.Inbox;
}

/// <summary>Opens the profile of a user, without a group id that of the signed-in one.</summary>
public sealed class UserProfileArgs(bool showBackButton, bool showNavigationBar) : PageArgs
{
    public UserProfileArgs(long groupId, string? nickname, bool showBackButton = true, bool showNavigationBar = false)
        : this(showBackButton, showNavigationBar) =>
        (GroupId, NicknameOverride) = (groupId, nickname);

    public override PageId TargetPage => PageId.UserProfile;

    public long GroupId { get; }

    /// <summary>Known before the profile has been loaded.</summary>
    public string? NicknameOverride { get; }

    public bool ShowBackButton => showBackButton;

    public bool ShowNavigationBar => showNavigationBar;
}
