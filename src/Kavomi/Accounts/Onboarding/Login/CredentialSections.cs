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
    public override ICredentials Credentials => new EmailCredentials { Email = FirstField.Text.Trim() };

    protected override void OnCreated()
    {
        base.OnCreated();
        FirstField.OnValueChanged += text => Report(new VerificationMethod(CredentialType.Email) { Input = text.Trim() }.IsInputValid());
    }
}

/// <summary>Takes the number as it is dialled at home; the country beside it adds what goes before.</summary>
public sealed partial class OnboardingPhoneSection : CredentialSection
{
    private const int SHORTEST_NUMBER = 7;

    [Expected] private Button _countryCodeButton = null!;
    [Expected] private Label _countryCode = null!;

    [Inject] private PopupManager _popupManager = null!;

    private CountryCodeProvider _countryCodeProvider = null!;

    public override ICredentials Credentials =>
        new PhoneNumberCredentials { PhoneNumber = NotDialled.Replace(_countryCode.Text + FirstField.Text, "") };

    [GeneratedRegex("[^0-9+]")]
    private static partial Regex NotDialled { get; }

    protected override void OnCreated()
    {
        base.OnCreated();
        _countryCodeProvider = new CountryCodeProvider();
        _countryCodeProvider.CountryCodeChanged += ShowDialCode;
        _countryCodeButton.OnClick += () => _countryCodeProvider.ShowPicker(_popupManager);
        FirstField.OnValueChanged += _ => Report();
    }

    protected override void OnShown() =>
        _countryCode.Text = $"+{(_countryCodeProvider.SelectedCode ?? _countryCodeProvider.DefaultCountryCode).DialCode}";

    private void ShowDialCode(int dialCode)
    {
        _countryCode.Text = $"+{dialCode}";
        Report();
    }

    private void Report() => Report(FirstField.Text.Length >= SHORTEST_NUMBER);
}

public sealed class UsernameLoginSection : CredentialSection
{
    [Expected] private InputField _password = null!;

    public override ICredentials Credentials =>
        new UsernameAndPasswordCredentials { Email = "", Username = Username, Password = _password.Text };

    /// <summary>Some keyboards add a space to a word that they have completed.</summary>
    private string Username => FirstField.Text.Trim();

    protected override void OnCreated()
    {
        base.OnCreated();
        FirstField.OnSubmit += _ => Focus(_password);
        FirstField.OnValueChanged += _ => Report();
        _password.OnValueChanged += _ => Report();
        _password.OnEndEdit += _ => TellOfShortPassword();
    }

    private void Report() => Report(Username.Length > 0 && _password.Text.Length >= Constants.Onboarding.MIN_PASSWORD_LENGTH);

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

    public override ICredentials Credentials => new UsernameAndPasswordCredentials { Password = FirstField.Text };

    protected override void OnCreated()
    {
        base.OnCreated();
        FirstField.OnValueChanged += text =>
        {
            var isValid = new VerificationMethod(CredentialType.Password) { Input = text }.IsInputValid();
            var status = isValid ? UsernameRequirementStatus.Correct : UsernameRequirementStatus.Incorrect;
            _requirement.UpdateStatus(text.Length == 0 ? UsernameRequirementStatus.Idle : status);
            Report(isValid);
        };
    }

    protected override void OnShown() => _requirement.UpdateStatus(UsernameRequirementStatus.Idle);
}
