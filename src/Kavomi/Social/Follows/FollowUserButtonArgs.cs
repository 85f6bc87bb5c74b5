using Ravura.Services.UserProfile;

namespace UIManaging.Common.Args.Buttons;

/// <summary>How a user and the signed-in one follow each other.</summary>
public sealed class FollowUserButtonArgs(Profile profile)
{
    public Profile Profile => profile;

    public long UserGroupId => profile.MainGroupId;

    /// <summary>The user follows the signed-in one.</summary>
    public bool IsFollowedBy { get; } = profile.UserFollowsYou;

    public bool IsFollowing { get; set; } = profile.YouFollowUser;

    public bool IsFriends => IsFollowing && IsFollowedBy;
}
