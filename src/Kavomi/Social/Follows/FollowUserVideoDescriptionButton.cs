namespace UIManaging.Pages.Common.FollowersManagement;

/// <summary>The follow button below a video. It names its user, and unfollows friends without asking.</summary>
public sealed class FollowUserVideoDescriptionButton : FollowUserButton
{
    protected override string FollowButtonText => string.Format(Localization.FollowUsernameButtonFormat, ContextData!.Profile.NickName);

    protected override string FollowBackButtonText =>
        string.Format(Localization.FollowBackUsernameButtonFormat, ContextData!.Profile.NickName);

    protected override void OnUnfollowButtonClicked() => Change(isFollowing: false);
}
