/*
 * Keeps the attribution client in step with the user's choice about tracking and hands invitations
 * from deep links to the invitation handler. The choice made in this session and the login state
 * together give UserOptedOut, which both private async methods read again after their first step,
 * since it can change while they wait. OnLoggedIn and OnLoggedOut must be called at the matching
 * moments, or the account's stored setting is read at the wrong time. Deep links arrive by event,
 * independently of the login.
 */
using Modules.DeepLinking;
using Ravura.Results;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.SnackBarSystem;

namespace Modules.AppsFlyerManaging;

/// <summary>Whether the user may be counted as having come from an advertisement.</summary>
public interface IAppsFlyerService
{
    bool UserOptedOut { get; }

    /// <summary>Null takes back a choice that was made before the login.</summary>
    void ToggleTracking(bool? optedOut);
}

/// <summary>Runs the attribution as the user wants it, and takes the invitation from the link that has brought him.</summary>
public sealed class AppsFlyerService : IAppsFlyerService
{
    private readonly IRavura _ravura;
    private readonly LocalUserDataHolder _localUser;
    private readonly IAttributionClient _attribution;
    private readonly IInvitationLinkHandler _invitationLinkHandler;
    private readonly InvitationCodeModel _invitationCodeModel;
    private readonly SnackBarHelper _snackBarHelper;
    private readonly InvitationLocalization _localization;

    /// <summary>What the user has chosen in this session, from the sign-up on.</summary>
    private bool? _choice;

    /// <summary>
    /// Decides whether the account's stored setting counts in UserOptedOut, and whether
    /// ToggleTracking only notes a choice or acts on it at once.
    /// </summary>
    private bool _isLoggedIn;

    public AppsFlyerService(
        IRavura ravura, LocalUserDataHolder localUser, IAttributionClient attribution, IInvitationLinkHandler invitationLinkHandler,
        InvitationCodeModel invitationCodeModel, SnackBarHelper snackBarHelper, InvitationLocalization localization)
    {
        (_ravura, _localUser, _attribution) = (ravura, localUser, attribution);
        (_invitationLinkHandler, _invitationCodeModel) = (invitationLinkHandler, invitationCodeModel);
        (_snackBarHelper, _localization) = (snackBarHelper, localization);
        // Subscribed last, when the fields that the handler uses are set.
        attribution.DeepLinkReceived += OnDeepLinkReceived;
    }

    /// <summary>
    /// A choice of this session wins over the account's setting. Without one, a logged-out user
    /// counts as not opted out, and a logged-in user with AdvertisingTrackingEnabled false counts
    /// as opted out.
    /// </summary>
    public bool UserOptedOut => _choice ?? (_isLoggedIn && !_localUser.AdvertisingTrackingEnabled);

    public void ToggleTracking(bool? optedOut)
    {
        if (!_isLoggedIn)
        {
            // Only noted here; OnLoggedIn applies it later through StartAppsFlyer.
            _choice = optedOut;
            return;
        }

        if (optedOut is not { } choice)
        {
            Log.Error($"[{nameof(AppsFlyerService)}] Opted out can't be set to null when user is logged in");
            return;
        }

        // Set before either branch, because both methods read UserOptedOut.
        _choice = choice;
        if (choice) DisableAdvertisingTracking();
        else StartAppsFlyer();
    }

    public async void OnLoggedIn()
    {
        // Must come before StartAppsFlyer, which otherwise would not take the account's stored
        // setting into account.
        _isLoggedIn = true;
        StartAppsFlyer();
        var age = Time.UtcNow - _localUser.RegistrationDate;
        // The range includes 24 hours and excludes 48: an account registered 30 hours ago sends
        // the event, one registered 50 hours ago does not.
        if (age >= TimeSpan.FromDays(1) && age < TimeSpan.FromDays(2)) _attribution.SendEvent("user_returned_day_1");
        await _invitationCodeModel.InitializeAsync();
    }

    public void OnLoggedOut()
    {
        (_isLoggedIn, _choice) = (false, null);
        _attribution.StopSDK();
    }

    private async void StartAppsFlyer()
    {
        // The client is started for users who opted out too, but with advertising tracking
        // disabled; they only skip sending the tracking id to the server.
        _attribution.StartSDK(UserOptedOut);
        if (UserOptedOut) return;

        var result = await _ravura.AddTrackingId(_attribution.AppsFlyerId);
        if (result.IsError) Log.Error(result.ErrorMessage ?? "");
    }

    private async void DisableAdvertisingTracking()
    {
        await Persistently.Ask(_ravura.RemoveAllTrackingIds, () => UserOptedOut);
        // While the request was under way the user may have opted in again or logged out. Both
        // make UserOptedOut false, and restarting here would then override the newer state.
        if (!UserOptedOut) return;

        _attribution.StopSDK();
        _attribution.StartSDK(disableAdvertisingTracking: true);
    }

    private void OnDeepLinkReceived(IReadOnlyDictionary<string, string>? parameters)
    {
        // Null parameters, a missing key and a value that is no Guid all fail the parse and end in
        // the snack bar below.
        if (Guid.TryParse(parameters?.GetValueOrDefault(InvitationLinkHandler.GUID_KEY), out var invitation))
        {
            _invitationLinkHandler.Initialize(new InvitationLinkInfo(invitation));
            return;
        }

        Log.Info($"[{nameof(AppsFlyerService)}] Guid key has not found - deep link conversion terminated");
        _snackBarHelper.ShowInformationSnackBar(_localization.UnknownLink);
    }
}
