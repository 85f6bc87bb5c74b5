using Common.Backend;
using Ravura.AccountVerification.Models;
using Ravura.Results;
using UIManaging.Pages.Common.UserLoginManagement;
using UIManaging.Pages.Common.UsersManagement;

namespace Modules.AccountVerification.LoginMethods;

/// <summary>
/// Knows the ways in which the signed-in user can log in. It asks the server after each login, and whenever one has changed.
/// </summary>
public sealed class LoginMethodsProvider : IUserDataOwner, IDisposable
{
    private static readonly CredentialType[] OFFERED_TYPES =
        [CredentialType.Email, CredentialType.PhoneNumber, CredentialType.Password, CredentialType.GoogleId];

    private readonly ServerMirror<Result<CredentialStatus>> _status;
    private readonly UserAccountManager _userAccountManager;
    private readonly LocalUserDataHolder _localUser;

    public LoginMethodsProvider(AccountVerificationService service, UserAccountManager userAccountManager, LocalUserDataHolder localUser)
    {
        (_userAccountManager, _localUser) = (userAccountManager, localUser);
        _status = new ServerMirror<Result<CredentialStatus>>(service.GetCredentialStatusAsync, Show);
        _userAccountManager.OnUserLoggedIn += OnUserLoggedIn;
    }

    public event Action? LoginMethodsUpdated;

    /// <summary>Empty until the server has told.</summary>
    public IReadOnlyList<LoginMethodInfo> LoginMethods { get; private set; } = [];

    public bool Initialized => LoginMethods.Count > 0;

    public bool IsLinked(CredentialType type) => Initialized && (LoginMethods[0] with { Type = type }).IsLinked;

    /// <summary>Without an answer all stays as it was until a later try has one.</summary>
    public async Task<Result> UpdateLoginMethodsAsync()
    {
        var result = await _status.Refresh();
        if (result.IsError) Log.Error("Failed to get the login methods: " + result.ErrorMessage);
        return result;
    }

    /// <summary>Also lets the user's own record know whether he can log in again.</summary>
    public async Task<Result> ReloadAfterChangeAsync()
    {
        var info = _localUser.RefreshUserInfoAsync();
        var result = await UpdateLoginMethodsAsync();
        await info;
        return result;
    }

    public void ClearUserData()
    {
        LoginMethods = [];
        LoginMethodsUpdated?.Invoke();
    }

    public void Dispose() => _userAccountManager.OnUserLoggedIn -= OnUserLoggedIn;

    private void Show(Result<CredentialStatus> status)
    {
        LoginMethods = [.. OFFERED_TYPES.Select(type => new LoginMethodInfo(type, status.Model))];
        LoginMethodsUpdated?.Invoke();
    }

    private async void OnUserLoggedIn()
    {
        if (!Initialized) await UpdateLoginMethodsAsync();
    }
}
