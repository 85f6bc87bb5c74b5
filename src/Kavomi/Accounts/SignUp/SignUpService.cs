/*
 * Collects a registration in _registrationModel and puts its parts to the server one by one. The
 * setters fill the model, and ValidateUsername, the code requests and SaveUserInfo read it later,
 * so each setter must run before the step that needs its value. ValidateEmail and
 * ValidatePhoneNumber instead check what they are handed and store nothing. CreateTemporaryAccount
 * signs the user in through UserAccountManager, and SaveUserInfo sends the birth date and country.
 * Name suggestions come from a pool that is refilled when it is empty.
 */
using Common;
using Engine.Device;
using Ravura.Authorization;
using Ravura.Authorization.Models;
using Ravura.Models.ClientServer;
using Ravura.Results;
using UIManaging.Localization;
using UIManaging.Pages.Common.UserLoginManagement;
using UIManaging.Pages.Common.UsersManagement;

namespace Modules.SignUp;

/// <summary>The registration that is in progress.</summary>
public interface ISignUpService
{
    string SelectedUserName { get; }

    Task Initialize();

    void CleanUp();

    void SetUserName(string userName);

    /// <summary>
    /// Must come before RequestVerificationCode, SetVerificationCode and GetLogin, which work on
    /// the stored credentials.
    /// </summary>
    void SetCredentials(ICredentials credentials);

    Task<ValidationResult> ValidateUsername();

    /// <summary>Answers the age in full years. Who tells only the month counts as born at its end.</summary>
    int SetBirthdayAndCalculateAge(int month, int year);

    Task<ValidationResult> ValidateEmail(EmailCredentials credentials);

    Task<ValidationResult> ValidatePhoneNumber(PhoneNumberCredentials credentials);

    Task RequestVerificationCode();

    void SetVerificationCode(string code);

    /// <summary>The address or number that the user signs up with.</summary>
    string GetLogin();

    bool IsPhoneSignup();

    Task<ValidationResult> ValidatePassword(string password, string nickname);

    /// <summary>Signs a new user in before anything about them is known.</summary>
    Task<Result> CreateTemporaryAccount(CancellationToken token = default);

    Task<Result> SaveUserInfo();

    Task<string?> GetNextUsernameSuggestion();

    Task<List<string?>> GetUsernameSuggestionList(int count);
}

public sealed class SignUpService(
    IRavura ravura, UserAccountManager userAccountManager, LocalUserDataHolder localUser, OnBoardingLocalization texts,
    OnboardingServerErrorLocalization serverErrors) : ISignUpService
{
    private const string LANGUAGE = "eng";
    private const string COUNTRY_OF_UNKNOWN_DEVICES = "GB";
    private const int SUGGESTIONS = 5;

    private readonly UserRegistrationModel _registrationModel = new();
    /// <summary>
    /// Shared by single suggestions and lists, so a name handed out by one is taken from the pool
    /// for the other.
    /// </summary>
    private readonly Stack<string> _usernamePool = new();

    /// <summary>The device's country; null until the server has told of it.</summary>
    public CountryInfo? CountryInfo { get; private set; }

    public string SelectedUserName => _registrationModel.UserName ?? "";

    /// <summary>
    /// The server's country wins, then the device's, then the constant. With no answer from the
    /// server and an empty device code, the result is GB.
    /// </summary>
    private string Country => CountryInfo?.Iso2Code ?? DeviceCountry;

    private static string DeviceCountry => DeviceInfo.Current.CountryCode is { Length: > 0 } code ? code : COUNTRY_OF_UNKNOWN_DEVICES;

    public async Task Initialize()
    {
        // Stands before the early return, so that each call resets the flag even when the country
        // is known already.
        localUser.IsNewUser = false;
        if (CountryInfo is not null) return;

        var result = await ravura.GetCountryInfoAsync(DeviceCountry);
        // A failure leaves CountryInfo null. Country then falls back to the device, and the next
        // Initialize asks again.
        if (result.IsSuccess) CountryInfo = result.Model;
    }

    public void CleanUp()
    {
        _registrationModel.UserName = "";
        localUser.BirthDate = default;
    }

    public void SetUserName(string userName) => _registrationModel.UserName = userName;

    public void SetCredentials(ICredentials credentials) => _registrationModel.Credentials = credentials;

    public async Task<ValidationResult> ValidateUsername()
    {
        var result = await ravura.ValidateRegistrationCredentials(new ValidationModel { UserName = SelectedUserName });
        if (result.Data is not { } answer) return new ValidationResult(false, texts.ConnectionFailed);

        // The server may send no error details. An empty object takes their place, so the
        // dictionary below has its four entries in either case.
        var errors = answer.UserRegistrationErrors ?? new UserRegistrationErrors();
        return new ValidationResult(answer.IsValid, answer.ValidationError ?? "")
        {
            RequirementFailed = new Dictionary<RequirementType, bool>
            {
                [RequirementType.CharacterLimit] = errors.UsernameLengthIncorrect,
                [RequirementType.PersonalInfo] = errors.UsernameModerationFailed,
                [RequirementType.SpecialCharacters] = errors.UsernameContainsForbiddenSymbols,
                [RequirementType.UsernameTaken] = errors.UsernameTaken,
            },
        };
    }

    public int SetBirthdayAndCalculateAge(int month, int year)
    {
        // Month 2 of 2008 becomes day 29, of 2009 day 28, so nobody is taken for older than he is.
        // The date goes to both places because the age is worked out from localUser, while
        // SaveUserInfo sends the model's. A month outside 1 to 12 throws.
        _registrationModel.BirthDate = localUser.BirthDate = new DateTime(year, month, DateTime.DaysInMonth(year, month));
        return localUser.GetUserFullYears();
    }

    public Task<ValidationResult> ValidateEmail(EmailCredentials credentials) =>
        Validate(new ValidationModel { Email = credentials.Email }, texts.EmailSignUpValidationOverrideMessage);

    public Task<ValidationResult> ValidatePhoneNumber(PhoneNumberCredentials credentials) =>
        Validate(new ValidationModel { PhoneNumber = credentials.PhoneNumber }, texts.PhoneSignUpValidationOverrideMessage);

    /// <summary>
    /// A failure goes to the log only; the caller's task still completes normally.
    /// </summary>
    public async Task RequestVerificationCode() => LogFailure(await ravura.RequestVerificationCode(GetCredentials()));

    public void SetVerificationCode(string code) => GetCredentials().SetVerificationCode(code);

    public string GetLogin() => GetCredentials() switch
    {
        EmailCredentials email => email.Email ?? "",
        PhoneNumberCredentials phone => phone.PhoneNumber ?? "",
        _ => "",
    };

    /// <summary>
    /// Missing credentials give false, without the log entry that GetCredentials would write.
    /// </summary>
    public bool IsPhoneSignup() => _registrationModel.Credentials is PhoneNumberCredentials;

    public async Task<ValidationResult> ValidatePassword(string password, string nickname)
    {
        // A password that is too short is refused here without a request. One of exactly the
        // minimum length goes on to the server.
        if (password.Length < Constants.Onboarding.MIN_PASSWORD_LENGTH)
            return new ValidationResult(false, string.Format(texts.PasswordTooShortFormat, Constants.Onboarding.MIN_PASSWORD_LENGTH));

        var result = await ravura.ValidatePasswordStrength(password, nickname);
        if (!result.IsSuccess) return new ValidationResult(false, texts.ConnectionFailed);

        var answer = result.Model;
        // A code is translated and goes before the server's own wording, which is used only when
        // there is no code.
        var reason = answer.ErrorCode is { Length: > 0 } code ? serverErrors.GetLocalized(code) : answer.Error;
        return new ValidationResult(answer.Ok, reason ?? "");
    }

    public async Task<Result> CreateTemporaryAccount(CancellationToken token = default)
    {
        // Country is read at this moment, so the server's finding is used only if Initialize has
        // brought it by now.
        var result = await userAccountManager.CreateTemporaryAccount(
            new TemporaryAccountRequestModel { Country = Country, DefaultLanguage = LANGUAGE }, token);
        LogFailure(result);
        return result;
    }

    public Task<Result> SaveUserInfo()
    {
        // Set before the request and not taken back if that fails; Initialize clears it.
        localUser.IsNewUser = true;
        return ravura.UpdateUserInfo(
            new UpdateUserModel { BirthDate = _registrationModel.BirthDate, Country = Country, DefaultLanguage = LANGUAGE });
    }

    /// <summary>The server's last idea comes first.</summary>
    public async Task<string?> GetNextUsernameSuggestion()
    {
        if (_usernamePool.TryPop(out var known)) return known;

        var result = await ravura.GetSuggestedNicknames(SUGGESTIONS);
        if (result.IsError) Log.Error("Failed to fetch suggested usernames, reason: " + result.ErrorMessage);
        // If the server sends A, B, C, D, E, this call answers E and the next four answer D, C, B
        // and A without a request. After a failure nothing is pushed, and the answer is null.
        foreach (var name in result.IsSuccess ? result.Model : []) _usernamePool.Push(name);
        return _usernamePool.TryPop(out var next) ? next : null;
    }

    public async Task<List<string?>> GetUsernameSuggestionList(int count)
    {
        // Has as many entries as asked for, but some may be null: if the server fails throughout
        // and the pool is empty, a count of 3 gives three nulls after three requests. Zero or less
        // gives an empty list.
        var names = new List<string?>();
        while (names.Count < count) names.Add(await GetNextUsernameSuggestion());
        return names;
    }

    private async Task<ValidationResult> Validate(ValidationModel model, string refusal)
    {
        var result = await ravura.ValidateRegistrationCredentials(model);
        // The refusal text goes along with valid answers too, so IsValid decides whether it is
        // meant. Missing data counts as a lost connection, not as a refusal.
        return result.Data is { } answer
            ? new ValidationResult(answer.IsValid, refusal)
            : new ValidationResult(false, texts.ConnectionFailed);
    }

    private ICredentials? GetCredentials()
    {
        if (_registrationModel.Credentials is null) Log.Error("Credentials not set");
        return _registrationModel.Credentials;
    }

    private static void LogFailure(Result? result)
    {
        // A null result is passed over. The fallback text is for an error that carries no message.
        if (result is { IsError: true }) Log.Error(result.ErrorMessage ?? "The server gave no answer.");
    }
}
