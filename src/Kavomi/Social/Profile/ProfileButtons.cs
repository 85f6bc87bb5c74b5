/*
 * Gives a profile its buttons for sharing, opening settings or the editor, and blocking. The
 * handlers are attached once in OnCreated and look up at the tap what they need, so the same
 * buttons serve one profile after another. OpenPageButton does the navigation for its subclasses,
 * which supply just a function that makes the args.
 */
using Engine.Device;
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.Common.UsersManagement.BlockedUsersManaging;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.UserProfile;

/// <summary>Shares the address of a profile.</summary>
public sealed class ShareProfileButton : Component
{
    [Expected] private Button _button = null!;

    [Inject] private ISocialRavura _ravura = null!;

    private string _url = "";

    /// <summary>
    /// An empty name clears the address, which UserProfilePage uses so that a tap between two
    /// profiles can't share the former one.
    /// </summary>
    public void UpdateProfileURL(string username) => _url = string.IsNullOrEmpty(username) ? "" : _ravura.GetUserProfilePublicUrl(username);

    protected override void OnCreated() => _button.OnClick += () =>
    {
        if (_url.Length > 0) new ShareSheet().SetText(_url).Open();
        else Log.Warning(" The profile url is null or empty.");
    };
}

/// <summary>Lays another page over the profile.</summary>
public abstract class OpenPageButton(Func<PageArgs> makeArgs) : Component
{
    [Expected] private Button _button = null!;

    [Inject] private PageManager _pageManager = null!;

    protected override void OnCreated() => _button.OnClick += () =>
    {
        // A tap during a page change is dropped, so that it can't start a second one. The args are
        // made at the tap, so each opening gets its own.
        if (!_pageManager.IsChangingPage)
            _pageManager.MoveNext(makeArgs(), new PageTransitionArgs { SaveCurrentPageToHistory = true, HidePreviousPageOnOpen = true });
    };
}

/// <summary>Its mark reminds those who have no way to log in again yet.</summary>
public sealed class OpenSettingsButton() : OpenPageButton(() => new AppSettingsPageArgs())
{
    [Expected] private SceneObject _notificationMarker = null!;

    [Inject] private LocalUserDataHolder _localUser = null!;

    /// <summary>
    /// Read at each enabling; credentials set up while this stays enabled change the mark at the
    /// next one.
    /// </summary>
    protected override void OnEnabled() => _notificationMarker.SetActive(!_localUser.HasSetupCredentials);
}

public sealed class OpenEditProfileButton() : OpenPageButton(() => new EditProfilePageArgs());

/// <summary>Blocks the user whose profile is shown.</summary>
public sealed class MoreOptionsMenu : Component
{
    [Expected] private Button _button = null!;
    [Expected] private RemoteUserProfileHelper _profileHelper = null!;

    [Inject] private PopupManagerHelper _popupHelper = null!;
    [Inject] private IBlockedAccountsManager _blockUserService = null!;
    [Inject] private PageManager _pageManager = null!;
    [Inject] private VideoManager _videoManager = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private ProfileLocalization _profileLocalization = null!;

    protected override void OnCreated() => _button.OnClick += ShowBlockUserPopup;

    private void ShowBlockUserPopup()
    {
        // Does nothing while no profile is loaded. The profile is held in a local variable, so the
        // answer blocks the person the popup asked about, even if the helper has moved on to
        // another.
        if (_profileHelper.Profile is { } profile) _popupHelper.ShowConfirmBlockingPopup(profile, () => Block(profile));
    }

    /// <summary>The user need not look at the profile any longer while the server is asked.</summary>
    private async void Block(Ravura.Services.UserProfile.Profile profile)
    {
        // The page is left before the request is sent. What follows the wait relies on injected
        // helpers, not on the page's own controls, so the outcome can still be told.
        _pageManager.MoveNext(new GeneralFeedArgs(_videoManager));
        var result = await _blockUserService.BlockAccount(profile);
        if (result.IsSuccess) _popupHelper.ShowSuccessNotificationPopup(_profileLocalization.UserBlockedSnackbarMessage);
        _snackBarHelper.ShowIfFailed(result, "Failed blocking account. Reason: ", Terms.Current.Get("SETTINGS_BLOCK_FAILED"));
    }
}
