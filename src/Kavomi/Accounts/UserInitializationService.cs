using Modules.Amplitude;
using Ravura;
using UIManaging.Common;
using UIManaging.Pages.Common.UsersManagement;

namespace Modules.SignUp;

/// <summary>Prepares what belongs to a user after each login, and lets go of it at the logout.</summary>
public sealed class UserInitializationService(IRavura ravura, LocalUserDataHolder localUser, AmplitudeManager amplitudeManager) : IAsyncInitializable
{
    public bool IsInitialized { get; private set; }

    public async Task InitializeAsync(CancellationToken token = default)
    {
        if (IsInitialized) return;

        await localUser.DownloadProfile(refreshUserInfo: true);
        if (localUser.GroupId != ravura.Profile?.GroupId) throw new InvalidOperationException("The signed-in user's profile could not be loaded.");

        await amplitudeManager.SetupAmplitude(localUser.GetUserFullYears());
        amplitudeManager.LogEventWithEventProperties("login_successful", new Dictionary<string, object> { ["SessionId"] = ravura.SessionId.ToString() });
        amplitudeManager.LogEventWithEventProperties("country_by_IP_provider", new Dictionary<string, object> { ["Country ISO"] = localUser.DetectedLocationCountry ?? "" });
        IsInitialized = true;
    }

    public void CleanUp()
    {
        amplitudeManager.LogEvent("logout_successful");
        amplitudeManager.ChangeCoppaControl(enable: true);
        IsInitialized = false;
    }
}
