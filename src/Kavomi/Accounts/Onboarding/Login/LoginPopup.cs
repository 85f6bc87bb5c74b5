using Modules.SignUp;
using Ravura.Authorization;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.Pages.OnBoardingPage;

public enum LoginPopupResult
{
    Close = 0,

    /// <summary>A code still has to prove the address or number.</summary>
    Next = 1,

    /// <summary>The user is signed in.</summary>
    NextNoVerification = 2,

    Signup = 3,
}

/// <summary>Whoever opens the popup also closes it, when what comes next is there.</summary>
public sealed class LoginPopupConfiguration(Action<LoginPopupResult> onComplete, ICredentials? credentials)
    : PopupConfiguration(PopupType.Login, null, null)
{
    public Action<LoginPopupResult> OnComplete => onComplete;

    /// <summary>What the user has typed elsewhere; their kind is asked for first.</summary>
    public ICredentials? Credentials => credentials;
}

/// <summary>Lets a user log in: by name and password, or by a code that is sent to their address or number.</summary>
public sealed class LoginPopup : BasePopup<LoginPopupConfiguration>
{
    [Expected] private Button _closeButton = null!;
    [Expected] private OnboardingPhoneSection _phoneSection = null!;
    [Expected] private OnboardingEmailSection _emailSection = null!;
    [Expected] private UsernameLoginSection _usernameSection = null!;
    [Expected] private Button _emailButton = null!;
    [Expected] private Button _phoneButton = null!;
    [Expected] private Button _usernameButton = null!;
    [Expected] private Button _googleButton = null!;
    [Expected] private ProgressButton _continueButton = null!;

    [Inject] private ISignInService _signInService = null!;
    [Inject] private OnBoardingLocalization _texts = null!;
    [Inject] private OnboardingServerErrorLocalization _serverErrors = null!;

    private CredentialSection? _currentSection;

    private (CredentialSection Section, Button Button)[] Methods =>
        [(_usernameSection, _usernameButton), (_emailSection, _emailButton), (_phoneSection, _phoneButton)];

    public void Close()
    {
        _signInService.GiveUp();
        Config!.OnComplete(LoginPopupResult.Close);
    }

    protected override void OnCreated()
    {
        _closeButton.OnClick += Close;
        foreach (var (section, button) in Methods)
        {
            button.OnClick += () => Choose(section);
            section.LeadOnWith(_continueButton, Continue);
            section.ValidationErrorClicked += () => Config!.OnComplete(LoginPopupResult.Signup);
        }

        _continueButton.OnClick += Continue;
        _googleButton.OnClick += LogInWithGoogle;
    }

    protected override void OnConfigure(LoginPopupConfiguration configuration) { }

    protected override void OnEnabled()
    {
        _continueButton.IsBusy = _continueButton.Interactable = false;
        CredentialSection? first = Config?.Credentials switch
        {
            PhoneNumberCredentials => _phoneSection,
            EmailCredentials => _emailSection,
            UsernameAndPasswordCredentials or null => _usernameSection,
            _ => null,
        };
        Choose(first);
    }

    protected override void OnDisabled() => Choose(null);

    private void Choose(CredentialSection? chosen)
    {
        _currentSection = chosen;
        foreach (var (section, button) in Methods)
        {
            button.SceneObject.SetActive(section != chosen);
            if (section != chosen) section.Hide();
        }

        _continueButton.Interactable = false;
        chosen?.Show();
    }

    private async void Continue()
    {
        var (configuration, section) = (Config!, _currentSection!);
        _continueButton.IsBusy = true;
        var (result, problem) = await Check(section, configuration);
        if (result is { } reached)
        {
            configuration.OnComplete(reached);
            return;
        }

        if (!IsShowing(configuration)) return; // another login may be under way here by now

        _continueButton.IsBusy = false;
        if (section != _currentSection) return;

        // What the server has not judged can be sent once more as it is.
        _continueButton.Interactable = problem == _texts.ConnectionFailed
            || problem == _serverErrors.GetLocalized(OnboardingServerErrorLocalization.TooManyPasswords);
        section.ShowValidationError(problem);
    }

    /// <summary>Whom we do not know by this account is new here. He may come back from signing up, and log in another way.</summary>
    private async void LogInWithGoogle()
    {
        if (_continueButton.IsBusy) return;

        var configuration = Config!;
        _continueButton.IsBusy = true;
        var login = await _signInService.LoginWithGoogleCredentials();
        if (login is not { IsSuccess: true } && IsShowing(configuration)) _continueButton.IsBusy = false;
        if (login is not null) configuration.OnComplete(login.IsSuccess ? LoginPopupResult.NextNoVerification : LoginPopupResult.Signup);
    }

    /// <summary>Answers how far these credentials lead, or what is wrong with them.</summary>
    private async Task<(LoginPopupResult? Result, string Problem)> Check(CredentialSection section, LoginPopupConfiguration configuration)
    {
        var credentials = section.Credentials;
        var validation = await (credentials switch
        {
            EmailCredentials email => _signInService.ValidateEmail(email.Email!),
            PhoneNumberCredentials phone => _signInService.ValidatePhoneNumber(phone.PhoneNumber!),
            _ => _signInService.ValidateUsername(((UsernameAndPasswordCredentials)credentials).Username!),
        });
        if (!validation.IsValid || !IsShowing(configuration)) return (null, validation.ReasonPhrase);

        _signInService.SetCredentials(credentials);
        if (section != _usernameSection) return (LoginPopupResult.Next, "");

        var login = await _signInService.LoginUser();
        return login.IsSuccess ? (LoginPopupResult.NextNoVerification, "") : (null, login.ErrorMessage ?? "");
    }
}
