using Modules.Amplitude;
using Modules.AppsFlyerManaging;
using Modules.CrashReporting;
using Modules.Notifications;
using Ravura.Authorization;
using UIManaging.Common;
using UIManaging.Pages.Common.UsersManagement;

namespace Modules.SignUp;

/// <summary>Prepares what belongs to a user after each login, and lets go of it at the logout.</summary>
public sealed class UserInitializationService(
    IRavura ravura,
    LocalUserDataHolder localUser,
    OneSignalManager oneSignalManager,
    AmplitudeManager amplitudeManager,
    CrashReportManager crashReportManager,
    AppsFlyerService appsFlyerService) : IAsyncInitializable
{
    public bool IsInitialized { get; private set; }

    public async Task InitializeAsync(CancellationToken token = default)
    {
        if (IsInitialized) return;

        await localUser.DownloadProfile(refreshUserInfo: true);
        token.ThrowIfCancellationRequested(); // somebody else may be signed in by now
        if (ravura.Profile is not { } profile || localUser.GroupId != profile.GroupId)
            throw new IOException("The signed-in user's profile could not be loaded.");

        // Whoever gets here has signed up, also when the program ended before the server took note.
        if (!localUser.IsOnboardingCompleted) localUser.CompleteOnboarding();
        try
        {
            await Announce(profile);
        }
        catch (Exception exception)
        {
            // The user is signed in also when somebody who counts that cannot do it.
            Log.Exception(exception);
        }

        token.ThrowIfCancellationRequested();
        IsInitialized = true;
    }

    public void CleanUp()
    {
        appsFlyerService.OnLoggedOut();
        amplitudeManager.LogEvent("logout_successful");
        amplitudeManager.ChangeCoppaControl(enable: true);
        IsInitialized = false;
    }

    private async Task Announce(UserProfile profile)
    {
        oneSignalManager.Initialize(ravura.Environment);
        oneSignalManager.SetExternalUserId(profile.GroupId.ToString(System.Globalization.CultureInfo.InvariantCulture));
        await amplitudeManager.SetupAmplitude(localUser.GetUserFullYears());
        crashReportManager.UpdateUserProfileScope(profile, localUser.IsModerator || localUser.IsEmployee);
        amplitudeManager.LogEventWithEventProperties(
            "login_successful", new Dictionary<string, object> { ["SessionId"] = ravura.SessionId.ToString() });
        amplitudeManager.LogEventWithEventProperties(
            "country_by_IP_provider", new Dictionary<string, object> { ["Country ISO"] = localUser.DetectedLocationCountry ?? "" });
        appsFlyerService.OnLoggedIn();
    }
}
