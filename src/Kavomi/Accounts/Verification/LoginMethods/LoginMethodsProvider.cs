using Extensions;
using Ravura.AccountVerification.Models;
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

    private static readonly TimeSpan FIRST_PAUSE = TimeSpan.FromSeconds(2);

    private readonly AccountVerificationService _service;
    private readonly UserAccountManager _userAccountManager;
    private readonly LocalUserDataHolder _localUser;
    private CancellationTokenSource? _refresh;

    public LoginMethodsProvider(AccountVerificationService service, UserAccountManager userAccountManager, LocalUserDataHolder localUser)
    {
        (_service, _userAccountManager, _localUser) = (service, userAccountManager, localUser);
        _userAccountManager.OnUserLoggedIn += OnUserLoggedIn;
    }

    public event Action? LoginMethodsUpdated;

    /// <summary>Empty until the server has told.</summary>
    public IReadOnlyList<LoginMethodInfo> LoginMethods { get; private set; } = [];

    public bool Initialized => LoginMethods.Count > 0;

    public bool IsLinked(CredentialType type) => Initialized && (LoginMethods[0] with { Type = type }).IsLinked;

    /// <summary>Without an answer all stays as it was until a later try has one.</summary>
    public async Task UpdateLoginMethodsAsync()
    {
        _refresh.CancelAndDispose();
        var refresh = _refresh = new CancellationTokenSource();
        if (!await TryUpdateAsync(refresh)) UpdateLater(refresh);
    }

    /// <summary>Also lets the user's own record know whether he can log in again.</summary>
    public Task ReloadAfterChangeAsync() => Task.WhenAll(UpdateLoginMethodsAsync(), _localUser.RefreshUserInfoAsync());

    public void ClearUserData()
    {
        _refresh.CancelAndDispose();
        _refresh = null;
        LoginMethods = [];
        LoginMethodsUpdated?.Invoke();
    }

    public void Dispose()
    {
        _userAccountManager.OnUserLoggedIn -= OnUserLoggedIn;
        _refresh.CancelAndDispose();
        _refresh = null;
    }

    private async Task<bool> TryUpdateAsync(CancellationTokenSource refresh)
    {
        var status = await _service.GetCredentialStatusAsync(refresh.Token);
        if (refresh != _refresh) return true;
        if (status is null) return false;

        LoginMethods = [.. OFFERED_TYPES.Select(type => new LoginMethodInfo(type, status))];
        LoginMethodsUpdated?.Invoke();
        return true;
    }

    private async void UpdateLater(CancellationTokenSource refresh)
    {
        var pause = FIRST_PAUSE;
        do
        {
            await Task.Delay(pause);
            pause *= 2;
        }
        while (refresh == _refresh && !await TryUpdateAsync(refresh));
    }

    private async void OnUserLoggedIn()
    {
        if (!Initialized) await UpdateLoginMethodsAsync();
    }
}
