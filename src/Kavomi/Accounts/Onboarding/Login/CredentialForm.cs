/*
 * Offers email, phone, password or Google as the way to sign up, and hands the credentials to its
 * host through events. Show switches between the choice and one open section. Continue sends what
 * was typed to the sign-up service, then raises ValidCredentialsProvided or shows the problem;
 * UseGoogle asks the credentials handler instead. The busy mark of the continue button locks the
 * whole form during either request, and _check lets an answer be ignored when the form has moved
 * on.
 */
using Extensions;
using Modules.AccountVerification.Providers;
using Modules.Amplitude;
using Modules.SignUp;
using Ravura.AccountVerification.Models;
using Ravura.Authorization;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.OnBoardingPage;

/// <summary>Lets a user choose his first way to log in. What it hands out has passed the server's check.</summary>
public sealed class CredentialForm : Component
{
    [Expected] private OnboardingPhoneSection _phoneSection = null!;
    [Expected] private OnboardingEmailSection _emailSection = null!;
    [Expected] private OnboardingPasswordSection _passwordSection = null!;
    [Expected] private Button _phoneButton = null!;
    [Expected] private Button _emailButton = null!;
    [Expected] private Button _passwordButton = null!;
    [Expected] private Button _googleButton = null!;
    [Expected] private ProgressButton _continueButton = null!;
    [Expected] private Label _continueText = null!;
    [Expected] private SceneObject _orText = null!;

    [Inject] private ISignUpService _signUpService = null!;
    [Inject] private ICredentialsHandler _credentialsHandler = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private OnBoardingLocalization _localization = null!;
    [Inject] private AmplitudeManager _amplitudeManager = null!;

    private readonly LatestAttempt _check = new();
    /// <summary>
    /// Null while no section is open, also during a Google request made from the bare choice.
    /// </summary>
    private CredentialSection? _currentSection;

    /// <summary>Null while the user still has the choice.</summary>
    public event Action<CredentialType?>? MethodChosen;

    /// <summary>
    /// The form stays busy after this. The host has to call ShowFailure when nothing comes of the
    /// credentials, or the user can do nothing until the form is enabled anew.
    /// </summary>
    public event Action<ICredentials>? ValidCredentialsProvided;

    /// <summary>The user already has an account with these.</summary>
    public event Action<ICredentials>? MoveToSignInRequested;

    /// <summary>
    /// Google is left out because it has no section to open; its button is wired separately and
    /// stays visible.
    /// </summary>
    private (CredentialSection Section, Button Button)[] Methods =>
        [(_emailSection, _emailButton), (_phoneSection, _phoneButton), (_passwordSection, _passwordButton)];

    /// <summary>Nothing has come of the credentials that were handed out.</summary>
    public void ShowFailure(string problem)
    {
        _continueButton.IsBusy = false;
        // Without an open section there is no field to put the message under, so it goes to the
        // snack bar.
        if (_currentSection is not { } section)
        {
            _snackBarHelper.ShowFailSnackBar(problem);
            return;
        }

        // What the server has not judged can be sent once more as it is.
        _continueButton.Interactable = problem == _localization.ConnectionFailed || problem == _localization.SignUpFailed;
        section.ShowValidationError(problem);
    }

    protected override void OnCreated()
    {
        foreach (var (section, button) in Methods)
        {
            button.OnClick += () => Choose(section);
            // Connects both the button's state and the Enter key, so Enter runs the same Continue
            // as a tap.
            section.LeadOnWith(_continueButton, Continue);
            section.ValidationErrorClicked += OfferLogin;
        }

        _continueButton.OnClick += Continue;
        _googleButton.OnClick += UseGoogle;
    }

    /// <summary>Each showing begins with the choice of a method.</summary>
    protected override void OnEnabled()
    {
        // A check that was cut off by OnDisabled returns without clearing the busy mark, so it is
        // cleared here.
        _continueButton.IsBusy = false;
        Show(null);
    }

    protected override void OnDisabled() => Show(null);

    private void Choose(CredentialSection section)
    {
        // A section cannot be changed during a check; its result would otherwise belong to fields
        // that are gone.
        if (_continueButton.IsBusy) return;

        Show(section);
        if (section == _emailSection) _amplitudeManager.LogEvent("continue_with_email");
        if (section == _phoneSection) _amplitudeManager.LogEvent("continue_with_phonenumber");
    }

    private void Show(CredentialSection? chosen)
    {
        // Comes first, so that an answer still on its way finds its token cancelled and cannot
        // touch the section shown next.
        _check.Cancel();
        _currentSection = chosen;
        foreach (var (section, button) in Methods)
        {
            button.SceneObject.SetActive(section != chosen);
            // Hiding also empties the fields and the old message, so a section that is chosen
            // again starts blank.
            if (section != chosen) section.Hide();
        }

        // Blank fields are not valid input. The button comes alive when the open section reports
        // otherwise.
        _continueButton.Interactable = false;
        _continueButton.SceneObject.SetActive(chosen is not null);
        _orText.SetActive(chosen is not null);
        _continueText.Text = chosen == _passwordSection ? _localization.SignUpPasswordButton : _localization.SignUpCodeButton;
        chosen?.Show();
        // Raised last, when the form already shows the new choice. Listeners get null for the bare
        // choice.
        MethodChosen?.Invoke(chosen?.Credentials.CredentialType);
    }

    private async void Continue()
    {
        // The credentials are taken once, before the wait, so those handed out are the ones sent
        // to be checked. A section is open here, since the button is hidden without one.
        var (credentials, token) = (_currentSection!.Credentials, _check.Begin());
        _continueButton.IsBusy = true;
        var result = await ValidateAsync(credentials);
        // The form was closed or reset meanwhile, so neither the result nor the busy mark is this
        // call's business any more.
        if (token.IsCancellationRequested) return;

        if (result.IsValid) ValidCredentialsProvided?.Invoke(credentials);
        else ShowFailure(result.ReasonPhrase);
    }

    private Task<ValidationResult> ValidateAsync(ICredentials credentials)
    {
        switch (credentials)
        {
            case EmailCredentials email:
                _amplitudeManager.LogEvent("verify_email");
                return _signUpService.ValidateEmail(email);
            case PhoneNumberCredentials phone:
                _amplitudeManager.LogEvent("verify_phonenumber");
                return _signUpService.ValidatePhoneNumber(phone);
            // Only the password section is left for this case; another kind of credentials would
            // fail at the cast. An empty field counts as "", and the user name comes from the
            // service, not from the form.
            default:
                return _signUpService.ValidatePassword(
                    ((UsernameAndPasswordCredentials)credentials).Password ?? "", _signUpService.SelectedUserName);
        }
    }

    private async void UseGoogle()
    {
        if (_continueButton.IsBusy) return;

        _amplitudeManager.LogEvent("continue_with_google");
        // Set even while the button is hidden, because Choose and UseGoogle look at this mark to
        // refuse a second start.
        _continueButton.IsBusy = true;
        var token = _check.Begin();
        var request = await _credentialsHandler.RequestCredentialsAsync();
        if (token.IsCancellationRequested) return;

        // These go out without ValidateAsync, which handles only the typed kinds. A request that
        // ends with neither credentials nor an error just unlocks the form, without a message.
        if (request.Credentials is { } credentials) ValidCredentialsProvided?.Invoke(credentials);
        else _continueButton.IsBusy = false;
        if (request.IsError) ShowFailure(_localization.SignUpFailed);
    }

    private void OfferLogin()
    {
        // Without a host that can lead to the login, the question would have no use.
        if (MoveToSignInRequested is null) return;

        // Taken when the message is tapped, so the answer to the dialog does not depend on which
        // section is open by then.
        var credentials = _currentSection!.Credentials;
        _popupManagerHelper.ShowReversedDialogPopup(
            _localization.GoToLogInTitle, _localization.GoToLogInDescription,
            _localization.GoToLogInNoButton, null,
            _localization.GoToLogInYesButton, () => MoveToSignInRequested(credentials), yesRedText: true);
    }
}
