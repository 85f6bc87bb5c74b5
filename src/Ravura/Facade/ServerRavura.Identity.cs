/*
 * Signs users in and out and forwards account and credential questions to the identity services.
 * BeginLogin gives each try its own client and starts it; SignIn makes that client the current one
 * only if no newer try, logout or cancellation came in between. EndLogin resets the shared fields
 * _login, _authService, _latestAttempt and _knownToken, so it has to run before the values of a
 * new login are set. FollowLogin compares the service's state with _knownToken and either stores a
 * renewed token or raises LoginRefused.
 */
using Ravura.AccountVerification;
using Ravura.AccountVerification.Models;
using Ravura.Authorization;
using Ravura.Authorization.Models;
using Ravura.Http;
using Ravura.Results;

namespace Ravura;

/// <summary>Login and logout, and the account behind them.</summary>
public sealed partial class ServerRavura
{
    private readonly IAccountVerificationRequestsFactory _requestsFactory = new AccountVerificationRequestsFactory();

    /// <summary>
    /// Can be set with nobody signed in, because SetupAuthRavura also creates it for plain
    /// questions. Use IsLoggedIn, not a null check, to learn whether there is a user.
    /// </summary>
    private IAuthService? _authService;

    /// <summary>Is cancelled when the current login ends, be it by another one.</summary>
    private CancellationTokenSource _login = new();

    /// <summary>The latest try to sign in. An older one counts no more, however it ends.</summary>
    private IAuthService? _latestAttempt;

    /// <summary>Of the current login, as it was before its latest renewal.</summary>
    private AuthToken? _knownToken;

    /// <summary>Who ends his login himself need not be told.</summary>
    private bool _isDeletingAccount;

    private IAccountVerificationService? _accountVerificationService;
    /// <summary>
    /// Completed from the start, so the first SignIn passes its await at once. LogOut replaces it
    /// only when asked to clear the cache.
    /// </summary>
    private Task _clearingAfterLogout = Task.CompletedTask;

    /// <summary>
    /// Raised by FollowLogin before it calls EndLogin, so a handler can still read Token and
    /// Profile of the ended login. LogOut does not raise it.
    /// </summary>
    public event Action? LoginRefused;

    public AuthToken? Token => _authService?.Token;

    public UserProfile? Profile => _authService?.Profile;

    public bool RememberLastUser => _userDataStorage.HasSavedData;

    public bool IsLoggedIn => !_isClosed && _authService?.IsLoggedIn == true;

    /// <summary>
    /// Keeps the token together with its environment, because LogInAgain needs both. It is null
    /// without a login or a token, and then both save methods do nothing.
    /// </summary>
    private UserData? CurrentLogin => IsLoggedIn && Token is { } token ? new UserData { QmEnvironment = Environment, Token = token } : null;

    /// <summary>
    /// With savePassword it is the token that gets stored, through SaveToken, not the password.
    /// Without it SignIn gets no callback and stores nothing.
    /// </summary>
    public Task<LoginResult> LogInAsync(ICredentials credentials, bool savePassword, CancellationToken token = default) =>
        SignIn(BeginLogin(auth => auth.LogInAsync(credentials, token), token), savePassword ? SaveToken : null, token);

    /// <summary>
    /// Tries the saved account first and the unfinished sign-up second. A failure other than a
    /// refusal is returned as it is, so the sign-up does not take the place of an account that was
    /// not turned down.
    /// </summary>
    public async Task<LoginResult> LoginToLastSavedUserAsync()
    {
        if (!_userDataStorage.HasSavedData) return new LoginResult("No saved info");

        // Whom the server has refused may have begun to sign up anew, without knowing that it was for once.
        var result = _userDataStorage.UserData is { } lastUser ? await LogInAgain(lastUser, SaveToken) : null;
        // Reads as (null or refused) and a sign-up exists. With UserData null and SignUp set,
        // result is null, so the sign-up is tried and its renewed token goes back through
        // SaveSignUpToken.
        if (result is null or { IsRefused: true } && _userDataStorage.SignUp is { } signUp) result = await LogInAgain(signUp, SaveSignUpToken);
        return result ?? new LoginResult("No saved info");
    }

    public Task<LoginResult> ReloadLastSavedUserAndLogin()
    {
        // Reads the storage again first, so the login uses what is stored now and not what was
        // loaded earlier.
        _userDataStorage.Load();
        return LoginToLastSavedUserAsync();
    }

    public Task<RegistrationResult> RegisterAsync(UserRegistrationModel userData, bool savePassword) =>
        SignIn(BeginLogin(auth => auth.RegisterAsync(userData)), savePassword ? SaveToken : null);

    public Task<Result> RegisterTemporaryAccount(TemporaryAccountRequestModel model, bool saveToken, CancellationToken token = default) =>
        SignIn(BeginLogin(auth => auth.RegisterTemporaryAccount(model, token), token), saveToken ? SaveToken : null, token);

    public void SaveToken()
    {
        if (CurrentLogin is { } login) _userDataStorage.Save(login);
    }

    public void SaveSignUpToken()
    {
        if (CurrentLogin is not { } login) return;

        _latestAttempt = null; // whoever goes on signing up waits for no other login
        _userDataStorage.SaveSignUp(login);
    }

    public LogOutResult LogOut(bool clearCache)
    {
        if (!IsLoggedIn) return new LogOutResult("User is not logged in");

        try
        {
            _userDataStorage.Clear();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The next start would sign the user in again, so nothing is left half done.
            return new LogOutResult("The stored login cannot be deleted: " + e.Message);
        }

        // Has to come before EndLogin, which sets _authService to null. The check of IsLoggedIn
        // above guarantees that the service is there.
        var result = _authService!.LogOut();
        EndLogin();
        CloseAssetsCache();
        _lostUploads.Clear();
        StartSession();
        // Not awaited, so the caller has its answer at once; the next successful SignIn waits for
        // it instead.
        if (clearCache) _clearingAfterLogout = ClearCacheAsync(deleteUserLoginData: false, Environment);
        return result;
    }

    public Task<EnvironmentCompatibilityResult> GetEnvironmentCompatibilityData(QMEnvironment environment) =>
        _compatibilityService.GetEnvironmentCompatibilityData(environment);

    /// <summary>
    /// Like the questions that follow, this needs no signed-in user: AskIdentity takes the service
    /// for the current Environment and creates one if there is none.
    /// </summary>
    public Task<Result> StoreEmailForAppleId(string appleId, string email) =>
        AskIdentity(auth => auth.StoreEmailForAppleId(appleId, email));

    public Task<Result> RequestPhoneNumberVerificationCode(string phoneNumber) =>
        AskIdentity(auth => auth.RequestPhoneNumberVerificationCode(phoneNumber));

    public Task<Result> RequestEmailVerificationCode(string email) => AskIdentity(auth => auth.RequestEmailVerification(email));

    public Task<CredentialValidationResult> ValidateRegistrationCredentials(ValidationModel validationModel) =>
        AskIdentity(auth => auth.ValidateRegistrationCredentials(validationModel));

    public Task<CredentialValidationResult> ValidateLoginCredentials(ValidationModel validationModel) =>
        AskIdentity(auth => auth.ValidateLoginCredentials(validationModel));

    public Task<Result<string[]>> GetSuggestedNicknames(int count, CancellationToken token = default) =>
        AskIdentity(auth => auth.GetSuggestedNicknames(count, token), token);

    public Task<ValidationInvitationCodeResult> ValidateInvitationCode(string invitationCode) =>
        AskIdentity(auth => auth.ValidateInvitationCode(invitationCode));

    public Task<Result<bool>> CheckIfParentEmailBound(string username) => AskIdentity(auth => auth.CheckIfParentEmailBound(username));

    public Task<Result<ValidatePasswordStrengthResult>> ValidatePasswordStrength(string password, string nickname) =>
        AskIdentity(auth => auth.ValidatePasswordStrength(password, nickname));

    /// <summary>
    /// Hands over _authService as it is, whereas AskIdentity would create a missing one. The calls
    /// down to UpdateUsername do the same, since they concern the user's own account.
    /// </summary>
    public Task<Result> RequestMyParentEmailVerificationCode() => Ask(_authService, auth => auth.RequestMyParentEmailVerification());

    public Task<Result> VerifyMyParentEmail(string verificationCode) =>
        Ask(_authService, auth => auth.VerifyMyParentEmail(verificationCode));

    public Task<Result> ConfigureParentalConsent(ConfigureParentalConsentRequest configureParentalConsentRequest) =>
        Ask(_authService, auth => auth.ConfigureParentalConsent(configureParentalConsentRequest));

    public Task<Result> RequestParentEmailVerificationCode(string parentEmail) =>
        Ask(_authService, auth => auth.RequestParentEmailVerificationCode(parentEmail));

    public Task<AssignParentEmailResult> AssignParentEmail(string parentEmail, string verificationCode) =>
        Ask(_authService, auth => auth.AssignParentEmail(parentEmail, verificationCode));

    public Task<Result> UpdateUserInfo(UpdateUserModel model) => Ask(_authService, auth => auth.UpdateUserInfo(model));

    public async Task<UpdateUsernameResult> UpdateUsername(string username)
    {
        // Success here only means that the service has answered. Whether the name was accepted
        // stands in the wrapped UpdateUsernameResult, so callers have to look at both.
        var answer = await Ask(_authService, async auth => Result<UpdateUsernameResult>.Success(await auth.UpdateUsername(username)));
        var result = answer.IsSuccess ? answer.Model : new UpdateUsernameResult { ErrorDetails = answer.ErrorMessage };
        result.Answer = answer;
        return result;
    }

    public Task<Result<CredentialStatus>> GetCredentialsStatus(CancellationToken token = default) =>
        Ask(_accountVerificationService, service => service.GetCredentialsStatus(token), token);

    public Task<Result> SendVerificationCode(VerifiableCredentialType type, string credential, bool isNew) =>
        Ask(_accountVerificationService, service =>
            service.SendVerificationCode(_requestsFactory.CreateVerifyCredentialRequest(type, credential, isNew)));

    public Task<Result> AddVerificationMethod(VerifiableCredentialType type, string credential, string verificationCode) =>
        Ask(_accountVerificationService, service =>
            service.AddCredentials(_requestsFactory.CreateAddCredentialsRequest(type, credential, verificationCode)));

    /// <summary>
    /// The enum type picks the overload: a LinkableCredentialType goes with an identity token and
    /// id, a VerifiableCredentialType with a credential and code. The remaining arguments are
    /// strings in both, so the compiler does not notice a swap.
    /// </summary>
    public Task<Result> AddVerificationMethod(LinkableCredentialType type, string identityToken, string identityId) =>
        Ask(_accountVerificationService, service =>
            service.AddCredentials(_requestsFactory.CreateAddCredentialsRequest(type, identityToken, identityId)));

    public Task<Result> AddVerificationMethod(string password) =>
        Ask(_accountVerificationService, service => service.AddCredentials(_requestsFactory.CreateAddCredentialsRequest(password)));

    public Task<Result<VerifyUserResponse>> VerifyCredentials(CredentialType type, string verification) =>
        Ask(_accountVerificationService, service =>
            service.VerifyUserCredentials(_requestsFactory.CreateVerifyUserRequest(type, verification)));

    public Task<Result> ChangeVerificationMethod(
        VerifiableCredentialType type, string credential, string verificationCode, string verificationToken) =>
        Ask(_accountVerificationService, service => service.UpdateUserCredentials(
            _requestsFactory.CreateUpdateCredentialsRequest(type, credential, verificationCode, verificationToken)));

    public Task<Result> ChangeVerificationMethod(string password, string verificationToken) =>
        Ask(_accountVerificationService, service =>
            service.UpdateUserCredentials(_requestsFactory.CreateUpdateCredentialsRequest(password, verificationToken)));

    /// <summary>
    /// Removal also goes through UpdateUserCredentials; only the request built here tells it from a
    /// change.
    /// </summary>
    public Task<Result> RemoveVerificationMethod(CredentialType type, string verificationCode, string verificationToken) =>
        Ask(_accountVerificationService, service => service.UpdateUserCredentials(
            _requestsFactory.CreateRemoveCredentialsRequest(type, verificationCode, verificationToken)));

    /// <summary>Nobody is signed in from now on, and no answer to an earlier request changes that.</summary>
    private void EndLogin()
    {
        // CancelAsync marks the source as cancelled at once but does not run the callbacks inside
        // this call. The source is replaced below because a cancelled one cannot be used again.
        _ = _login.CancelAsync(); // whoever hears of it goes on when the next state is there
        (_login, _authService, _latestAttempt) = (new CancellationTokenSource(), null, null);
        (_knownToken, _isDeletingAccount) = (null, false);
    }

    /// <summary>
    /// The server may have renewed the login before it answered, or have ended it. Both count from here on, on the thread of whoever asks.
    /// </summary>
    private void FollowLogin()
    {
        if (!IsLoggedIn || _authService is not { Token: { } token } auth) return;

        // During a deletion the end of the login is expected, so it is not reported and only the
        // token is compared.
        if (auth.HasEnded && !_isDeletingAccount)
        {
            _ = _login.CancelAsync();
            LoginRefused?.Invoke();
            // A handler may have closed this object in the meantime, and then the fields are left
            // alone.
            if (!_isClosed) EndLogin();
        }
        else if (token != _knownToken) StoreRenewed(token);
    }

    /// <summary>The former token is good for nothing after the next renewal, so no later start may find it.</summary>
    private void StoreRenewed(AuthToken token)
    {
        var former = _knownToken?.RefreshToken;
        // Set even when nothing gets stored, or the next call would take the same token for a new
        // one.
        _knownToken = token;
        if (former is null || CurrentLogin is not { } login) return;

        // Only the slot holding the former token is overwritten. If A is stored and the server
        // renews it to B, former is A, the slot matches and B is saved. A login that was never
        // stored matches neither slot and stays unstored.
        if (_userDataStorage.SignUp?.Token?.RefreshToken == former) _userDataStorage.SaveSignUp(login);
        else if (_userDataStorage.UserData?.Token?.RefreshToken == former) _userDataStorage.Save(login);
    }

    private async Task<LoginResult> LogInAgain(UserData stored, Action keepRenewedToken)
    {
        // Comes first, because BeginLogin takes the client for the current Environment.
        Environment = stored.QmEnvironment;
        return await SignIn(BeginLogin(auth => auth.LogInAsync(stored.Token)), keepRenewedToken);
    }

    /// <summary>Each try has a client of its own, so whatever comes of it changes nothing until <see cref="SignIn"/> takes it.</summary>
    private LoginAttempt<TResult> BeginLogin<TResult>(Func<IAuthService, Task<TResult>> operation, CancellationToken token = default)
        where TResult : Result
    {
        var requestHelper = CreateRequestHelper();
        var auth = SetupAuthRavura(Environment).ForNextLogin(requestHelper);
        return new LoginAttempt<TResult>(auth, requestHelper, AskForAnybody(auth, operation, token));
    }

    /// <summary>
    /// The only place where somebody gets signed in. Who no longer waits for the answer, has tried something else, or has logged out
    /// meanwhile, stays who he is.
    /// </summary>
    private async Task<TResult> SignIn<TResult>(LoginAttempt<TResult> attempt, Action? keepLogin, CancellationToken token = default)
        where TResult : Result
    {
        // Set before the first await, so the order of the calls decides which try is the latest,
        // not the order of the answers.
        _latestAttempt = attempt.Auth;
        var result = await AskForAnybody(attempt, next => next.Answer, token);
        // What this login downloads must not fall to the cleaning up after the last one.
        if (result.IsSuccess) await _clearingAfterLogout;
        // Checked after both waits, as either leaves time for another try. Suppose A starts, then
        // B: if A answers first, it finds B here; if B has already signed in, it finds null. Both
        // ways A is returned as cancelled.
        var isWanted = _latestAttempt == attempt.Auth && !token.IsCancellationRequested;
        if (!isWanted) return ResultForms.Cancelled<TResult>();
        if (!result.IsSuccess) return result;

        // Must precede the assignment, since it would wipe the new values. The callback then reads
        // the new token, and services built afterwards get the new _requestHelper.
        EndLogin();
        (_authService, _requestHelper, _knownToken) = (attempt.Auth, attempt.RequestHelper, attempt.Auth.Token);
        keepLogin?.Invoke();
        BuildServices(attempt.Auth);
        return result;
    }

    private Task<TResult> AskIdentity<TResult>(Func<IAuthService, Task<TResult>> operation, CancellationToken token = default)
        where TResult : Result => AskForAnybody(SetupAuthRavura(Environment), operation, token);

    private IAuthService SetupAuthRavura(QMEnvironment environment)
    {
        // The current service is kept for the same environment, as it may hold the login. Without
        // one the left side is null, so a new service is made.
        if (_authService?.Environment == environment) return _authService;

        Environment = environment;
        return _authService = new AuthService(
            _requestHelper, _serializer, _versionProvider.ApiVersion, _authServerConfigurations.GetConfig(environment),
            new ClientIdentity(_options.DeviceId, _options.Backend.ClientIdAndSecret));
    }

    private sealed record LoginAttempt<TResult>(IAuthService Auth, IRequestHelper RequestHelper, Task<TResult> Answer);
}
