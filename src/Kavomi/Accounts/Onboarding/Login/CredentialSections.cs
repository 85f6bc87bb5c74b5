using System.Text.RegularExpressions;
using Common;
using Modules.AccountVerification;
using Ravura.AccountVerification.Models;
using Ravura.Authorization;
using UIManaging.Localization;
using UIManaging.PopupSystem;

namespace UIManaging.Pages.OnBoardingPage;

public sealed class OnboardingEmailSection : CredentialSection
{
    private readonly EmailCredentials _credentials = new();

    public override ICredentials Credentials => _credentials;

    public string Email => _credentials.Email ?? "";

    protected override void OnCreated()
    {
        base.OnCreated();
        FirstField.OnValueChanged += text =>
        {
            _credentials.Email = text.Trim();
            Report(new VerificationMethod(CredentialType.Email) { Input = _credentials.Email }.IsInputValid());
        };
    }
}

/// <summary>Takes the number as it is dialled at home; the country beside it adds what goes before.</summary>
public sealed partial class OnboardingPhoneSection : CredentialSection
{
    private const int SHORTEST_NUMBER = 7;

    [Expected] private Button _countryCodeButton = null!;
    [Expected] private Label _countryCode = null!;

    [Inject] private PopupManager _popupManager = null!;

    private readonly PhoneNumberCredentials _credentials = new();
    private CountryCodeProvider _countryCodeProvider = null!;

    public override ICredentials Credentials => _credentials;

    public string Number => _credentials.PhoneNumber ?? "";

    [GeneratedRegex("[^0-9+]")]
    private static partial Regex NotDialled { get; }

    protected override void OnCreated()
    {
        base.OnCreated();
        _countryCodeProvider = new CountryCodeProvider();
        _countryCodeProvider.CountryCodeChanged += ShowDialCode;
        _countryCodeButton.OnClick += () => _countryCodeProvider.ShowPicker(_popupManager);
        FirstField.OnValueChanged += _ => ComposeNumber();
    }

    protected override void OnShown() => _countryCode.Text = $"+{_countryCodeProvider.DefaultCountryCode.DialCode}";

    private void ShowDialCode(int dialCode)
    {
        _countryCode.Text = $"+{dialCode}";
        ComposeNumber();
    }

    private void ComposeNumber()
    {
        _credentials.PhoneNumber = NotDialled.Replace(_countryCode.Text + FirstField.Text, "");
        Report(FirstField.Text.Length >= SHORTEST_NUMBER);
    }
}

public sealed class UsernameLoginSection : CredentialSection
{
    [Expected] private InputField _password = null!;

    private UsernameAndPasswordCredentials _credentials = new();

    public override ICredentials Credentials => _credentials;

    public string Username => _credentials.Username ?? "";

    protected override void OnCreated()
    {
        base.OnCreated();
        FirstField.OnSubmit += _ => Focus(_password);
        FirstField.OnValueChanged += text =>
        {
            _credentials.Username = text.Trim(); // some keyboards add a space to a word that they have completed
            Report();
        };
        _password.OnValueChanged += text =>
        {
            _credentials.Password = text;
            Report();
        };
        _password.OnEndEdit += _ => TellOfShortPassword();
    }

    protected override void OnShown() => _credentials = new UsernameAndPasswordCredentials { Email = "" };

    private void Report() => Report(Username.Length > 0 && _credentials.Password?.Length >= Constants.Onboarding.MIN_PASSWORD_LENGTH);

    /// <summary>Not while it is being typed, when every password is too short at first.</summary>
    private void TellOfShortPassword()
    {
        if (_password.Text is { Length: > 0 and < Constants.Onboarding.MIN_PASSWORD_LENGTH }) ShowProblem(Terms.Current.Get("PASSWORD_LENGTH"));
    }
}

/// <summary>Asks for a new password, and shows whether it is long enough.</summary>
public sealed class OnboardingPasswordSection : CredentialSection
{
    [Expected] private RequirementField _requirement = null!;

    private readonly UsernameAndPasswordCredentials _credentials = new();

    public override ICredentials Credentials => _credentials;

    protected override void OnCreated()
    {
        base.OnCreated();
        FirstField.OnValueChanged += text =>
        {
            _credentials.Password = text;
            var isValid = new VerificationMethod(CredentialType.Password) { Input = text }.IsInputValid();
            var status = isValid ? UsernameRequirementStatus.Correct : UsernameRequirementStatus.Incorrect;
            _requirement.UpdateStatus(text.Length == 0 ? UsernameRequirementStatus.Idle : status);
            Report(isValid);
        };
    }

    protected override void OnShown() => _requirement.UpdateStatus(UsernameRequirementStatus.Idle);
}
