using Modules.DeepLinking;
using Modules.SignUp;
using Ravura.Authorization;
using Ravura.Results;

namespace UIManaging.Pages.Common.UserLoginManagement;

/// <summary>Logs in and out, and tells all who must know.</summary>
public sealed class UserAccountManager(
    IRavura ravura, UserInitializationService userInitialization, ErrorsManager errorsManager, IInvitationLinkHandler invitationLinkHandler,
    Container services)
{
    public event Action? OnUserLoggedIn;

    public event Action? OnUserLoggedOut;

    public bool IsLoggedIn => ravura.IsLoggedIn;

    public async Task<bool> LogInAsync(ICredentials credentials, bool savePassword, Action<string>? onFail = null)
    {
        var formerUser = ravura.IsLoggedIn ? ravura.Profile?.Id : null;
        var result = await ravura.LogInAsync(credentials, savePassword);
        if (result.IsSuccess)
        {
            // Whoever has begun to sign up, and then remembers another account, never logs out.
            if (formerUser is not null && formerUser != ravura.Profile?.Id) ForgetUser();
            invitationLinkHandler.Clear();
            await OnLoggedIn();
            return true;
        }

        if (result.IsError) onFail?.Invoke(errorsManager.Explain(result));
        return false;
    }

    /// <summary>Ends a login, wherever it happened.</summary>
    public async Task OnLoggedIn()
    {
        if (!userInitialization.IsInitialized) await userInitialization.InitializeAsync();
        Guarded.RunAll(OnUserLoggedIn);
    }

    public void Logout(Action? onComplete = null, Action<string>? onFail = null)
    {
        var result = ravura.LogOut(clearCache: true);
        if (!result.IsSuccess)
        {
            onFail?.Invoke(result.ErrorMessage ?? "");
            return;
        }

        ForgetUser();
        Guarded.RunAll(OnUserLoggedOut);
        onComplete?.Invoke();
    }

    /// <summary>The user stays signed in, also when there is no account any more.</summary>
    public Task<Result> DeleteAccount() => ravura.DeleteMyAccount();

    private void ForgetUser()
    {
        Guarded.Run(userInitialization.CleanUp);
        foreach (var owner in services.Existing<IUserDataOwner>()) Guarded.Run(owner.ClearUserData);
    }
}
