using Engine.Device;
using Engine.Files;
using Modules.SignUp;
using Ravura.Authorization;
using Ravura.Authorization.Models;
using Ravura.Results;

namespace UIManaging.Pages.Common.UserLoginManagement;

/// <summary>Logs in and out, and tells all who must know.</summary>
public sealed class UserAccountManager(
    IRavura ravura, UserInitializationService userInitialization, ErrorsManager errorsManager, Container services)
{
    /// <summary>Whoever was logged out from elsewhere has heard of it, and need not at each start until he logs in again.</summary>
    public const string REFUSAL_TOLD = "LoginRefusalTold";

    public event Action? OnUserLoggedIn;

    public event Action? OnUserLoggedOut;

    public bool IsLoggedIn => ravura.IsLoggedIn;

    public async Task<bool> LogInAsync(ICredentials credentials, bool savePassword, Action<string>? onFail = null)
    {
        if (!await AskForLogin(credentials, savePassword, onFail)) return false;

        await OnLoggedIn();
        return true;
    }

    /// <summary>The server's part of a login, which <see cref="OnLoggedIn"/> ends.</summary>
    public async Task<bool> AskForLogin(
        ICredentials credentials, bool savePassword, Action<string>? onFail, CancellationToken token = default)
    {
        var result = await ReplaceUser(() => ravura.LogInAsync(credentials, savePassword, token));
        if (result.IsError) onFail?.Invoke(errorsManager.Explain(result));
        return result.IsSuccess;
    }

    /// <summary>Signs a new user in before anything about him is known. His login is not stored yet.</summary>
    public Task<Result> CreateTemporaryAccount(TemporaryAccountRequestModel account, CancellationToken token) =>
        ReplaceUser(() => ravura.RegisterTemporaryAccount(account, saveToken: false, token));

    /// <summary>Ends a login, wherever it happened.</summary>
    public async Task OnLoggedIn(CancellationToken token = default)
    {
        if (!userInitialization.IsInitialized) await userInitialization.InitializeAsync(token);
        Preferences.Current.Delete(REFUSAL_TOLD);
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
        if (GoogleSignIn.Current.Forget is { } forgetAccount) Guarded.Run(forgetAccount);
        Guarded.RunAll(OnUserLoggedOut);
        onComplete?.Invoke();
    }

    /// <summary>For a login that nobody has used yet. What is unfinished on this device still waits for its owner.</summary>
    public void GiveUpLogin()
    {
        if (ravura.LogOut(clearCache: true).IsSuccess) ForgetUser();
    }

    /// <summary>
    /// The user stays signed in, also when there is no account any more. Whatever waits for him on this device is deleted too, also by
    /// services that nobody has needed yet.
    /// </summary>
    public async Task<Result> DeleteAccount()
    {
        var result = await ravura.DeleteMyAccount();
        if (!result.IsSuccess) return result;

        foreach (var keeper in services.ResolveAll<IUserDataKeeper>()) Guarded.Run(keeper.DeleteUserData);
        return result;
    }

    /// <summary>Whoever has begun to sign up and then remembers another account, or the other way round, never logs out.</summary>
    private async Task<T> ReplaceUser<T>(Func<Task<T>> signIn) where T : Result
    {
        var formerUser = ravura.IsLoggedIn ? ravura.Profile?.Id : null;
        var result = await signIn();
        if (result.IsSuccess && formerUser is not null && formerUser != ravura.Profile?.Id) ForgetUser();
        return result;
    }

    private void ForgetUser()
    {
        Guarded.Run(userInitialization.CleanUp);
        foreach (var owner in services.Existing<IUserDataOwner>()) Guarded.Run(owner.ClearUserData);
    }
}
