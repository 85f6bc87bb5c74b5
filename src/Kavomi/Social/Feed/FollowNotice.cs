/*
 * Listens to the followers manager while enabled and answers a follow with a snack bar if the
 * followed profile owns the video that the feed has as its target.
 */
using Common.Hyperlinks;
using Ravura.Services.UserProfile;
using UIManaging.Localization;
using UIManaging.Pages.Common.FollowersManagement;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Feed.Core;

/// <summary>Tells the user that the creator of the video on screen is followed now, whichever button has done it.</summary>
public sealed class FollowNotice : Component
{
    [Expected] private FeedManagerView _feedManagerView = null!;

    [Inject] private FollowersManager _followersManager = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private FeedLocalization _localization = null!;

    protected override void OnEnabled() => _followersManager.Followed += Tell;

    protected override void OnDisabled() => _followersManager.Followed -= Tell;

    private void Tell(Profile creator)
    {
        // Without a target view or its data the left side is null, which matches no group id, so
        // nothing is shown.
        if (_feedManagerView.TargetVideoView?.ContextData?.Video.GroupId != creator.MainGroupId) return;

        var format = creator.UserFollowsYou
            ? _localization.FriendsWithUserSnackbarMessageFormat
            : _localization.FollowingUserSnackbarMessageFormat;
        // Tags are taken out of the nickname, so that it can't restyle the message as rich text.
        _snackBarHelper.ShowInformationSnackBar(string.Format(format, RichTextTags.Remove(creator.NickName)));
    }
}
