/*
 * Asks the user about one profile, which arrives with the configuration: the embedded user view is
 * filled when the popup is configured and cleaned up when it is hidden.
 */
using Navigation.Args;
using Navigation.Core;
using Ravura.Services.UserProfile;
using UIManaging.Pages.Common.FollowersManagement;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

public sealed class FollowAccountConfiguration() : PopupConfiguration(PopupType.FollowAccountPopup, null, null)
{
    public required Profile Profile { get; init; }
}

/// <summary>Offers to follow somebody, or to have a look at the profile first.</summary>
public sealed class FollowAccountPopup : BasePopup<FollowAccountConfiguration>
{
    [Expected] private Button _seeProfileButton = null!;
    [Expected] private SearchUserFollowItemView _userView = null!;

    [Inject(IsOptional = true)] private PageManager? _pageManager;

    /// <summary>
    /// The handler is attached before a profile is known, so Config is read only at the click.
    /// Without a page manager the callback opens nothing.
    /// </summary>
    protected override void OnCreated() => _seeProfileButton.OnClick += () =>
        Answer(() => _pageManager?.MoveNext(new UserProfileArgs(Config!.Profile.MainGroupId, nickname: null)));

    protected override void OnConfigure(FollowAccountConfiguration configuration)
    {
        _userView.Initialize(configuration.Profile);
        // The profile button inside the user view hides the popup too.
        _userView.ProfileButtonClicked += Hide;
    }

    protected override void OnHidden() => _userView.CleanUp();
}
