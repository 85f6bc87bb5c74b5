using Modules.Notifications;
using Ravura.Services.UserProfile;
using UIManaging.Common.Args.Buttons;
using UIManaging.Pages.Common.FollowersManagement;

namespace UIManaging.Pages.Notifications;

/// <summary>Somebody follows the user, who can follow back at once.</summary>
public sealed class NotificationNewFollowerItemView : UserBasedNotificationItemView<NotificationNewFollowerItemModel>
{
    [Expected] private FollowUserButton _followButton = null!;

    protected override string Description => string.Format(Localization.NewFollowerFormat, UserName);

    protected override void OnCreated()
    {
        base.OnCreated();
        FollowersManager.Followed += UpdateProfile;
        FollowersManager.UnFollowed += UpdateProfile;
    }

    protected override void OnDestroyed()
    {
        FollowersManager.Followed -= UpdateProfile;
        FollowersManager.UnFollowed -= UpdateProfile;
        base.OnDestroyed();
    }

    /// <summary>Until the profile comes, the button shows what is known of the follower.</summary>
    protected override void OnInitialized()
    {
        var model = ContextData!;
        _followButton.Initialize(new FollowUserButtonArgs(new Profile
        {
            MainGroupId = model.GroupId,
            NickName = model.UserNickname,
            UserFollowsYou = true,
            YouFollowUser = model.AreFriends || FollowersManager.LocalUserFollowed.ExistInCachedList(model.GroupId),
        }));
        base.OnInitialized();
    }

    protected override void OnUserProfileDownloadSuccess()
    {
        base.OnUserProfileDownloadSuccess();
        _followButton.Initialize(new FollowUserButtonArgs(UserProfile!));
    }

    /// <summary>The profile is kept for when the row shows the same follower again.</summary>
    private void UpdateProfile(Profile profile)
    {
        if (UserProfile is { } known && known.MainGroupId == profile.MainGroupId) known.YouFollowUser = profile.YouFollowUser;
    }
}
