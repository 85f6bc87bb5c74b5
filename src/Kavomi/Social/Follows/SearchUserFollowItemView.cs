/*
 * Shows one user as a list row with a follow button, and opens the user's profile when tapped.
 * Each user shown gives the button new arguments, while the manager's events keep the follower
 * count current for as long as the view exists.
 */
using Navigation.Args;
using Navigation.Core;
using Ravura.Services.UserProfile;
using UIManaging.Common.Args.Buttons;
using UIManaging.Common.SearchPanel;

namespace UIManaging.Pages.Common.FollowersManagement;

/// <summary>A user in a list, whom one can follow or visit.</summary>
public sealed class SearchUserFollowItemView : SearchUserBaseItemView
{
    [Expected] private FollowUserButton _followUserButton = null!;

    [Inject] private IAuthRavura _ravura = null!;
    [Inject] private FollowersManager _followersManager = null!;
    [Inject] private PageManager _pageManager = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        _followersManager.Followed += UpdateFollowers;
        _followersManager.UnFollowed += UpdateFollowers;
    }

    protected override void OnInitialized()
    {
        base.OnInitialized();
        _followUserButton.Initialize(new FollowUserButtonArgs(ContextData!));
    }

    protected override void OnProfileButtonClicked()
    {
        var user = ContextData!;
        // One's own row opens the own profile with the navigation bar and without a back button;
        // the others open by id and name.
        _pageManager.MoveNext(user.MainGroupId == _ravura.Profile?.GroupId
            ? new UserProfileArgs(showBackButton: false, showNavigationBar: true)
            : new UserProfileArgs(user.MainGroupId, user.NickName));
        base.OnProfileButtonClicked();
    }

    protected override void OnDestroyed()
    {
        // The manager would otherwise keep the destroyed row alive and go on calling it.
        _followersManager.Followed -= UpdateFollowers;
        _followersManager.UnFollowed -= UpdateFollowers;
        base.OnDestroyed();
    }

    private void UpdateFollowers(Profile profile)
    {
        // The subscription lasts longer than any one user in the row, so the event may find no
        // user or a different one.
        if (ContextData is not { } user || user.MainGroupId != profile.MainGroupId) return;

        // Takes over just the count; the follow button learns of the change by itself through
        // Settled.
        user.KPI.FollowersCount = profile.KPI.FollowersCount;
        ShowFollowers();
    }
}
