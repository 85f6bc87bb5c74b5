using Common;
using Common.ApplicationCore;
using Engine.Device;
using Engine.Files;
using Modules.AppsFlyerManaging;
using Modules.SignUp;
using Modules.UserScenarios.Common;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Localization;
using UIManaging.Pages.Common.UserLoginManagement;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.OnBoardingPage;

public sealed class OnBoardingPageArgs : PageArgs
{
    public override PageId TargetPage => PageId.OnBoardingPage;
}

/// <summary>The first page for who is not signed in, above the film that the entry scene began.</summary>
public sealed class OnBoardingPage : GenericPage<OnBoardingPageArgs>
{
    private const float REFUSAL_SECONDS = 8;

    [Expected] private Button _signUpButton = null!;
    [Expected] private Button _loginButton = null!;
    [Expected] private SceneObject _registrationBlocker = null!;
    [Expected] private VideoPlayerCanvas _filmTemplate = null!;

    [Inject] private IRavura _ravura = null!;
    [Inject] private IScenarioManager _scenarioManager = null!;
    [Inject] private ISignUpService _signUpService = null!;
    [Inject] private IAppsFlyerService _appsFlyerService = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private OnBoardingLocalization _texts = null!;

    private SignUpAvailabilityService _signUpAvailability = null!;
    private bool _isRefusalTold;

    public override PageId Id => PageId.OnBoardingPage;

    private bool HasRoom =>
        !_ravura.IsCacheEmpty || DeviceInfo.Current.FreeDiskInMegabytes >= Constants.Memory.MIN_DISK_SPACE_REQUIRED_MB;

    protected override void OnInit(PageManager pageManager)
    {
        _signUpAvailability = new SignUpAvailabilityService(_ravura);
        _signUpButton.OnClick += () => _signUpButton.Run(SignUp);
        _loginButton.OnClick += _scenarioManager.ExecuteSignIn;
    }

    protected override void OnDisplayStart(OnBoardingPageArgs args)
    {
        base.OnDisplayStart(args);
        _appsFlyerService.ToggleTracking(null);
        var film = AppEntryContext.Current.VideoPlayerCanvas ??= OpenFilm();
        film.SceneObject.SetActive(true);
        film.Play();
        film.HideLoadingIndicator();
        var isRefused = AppEntryContext.Current.IsLoginRefused;
        AppEntryContext.Current.IsLoginRefused = false; // a later logout is the user's own
        if (!isRefused || Preferences.Current.Has(UserAccountManager.REFUSAL_TOLD)) return;

        _isRefusalTold = true;
        Preferences.Current.Set(UserAccountManager.REFUSAL_TOLD, 1);
        _snackBarHelper.ShowInformationSnackBar(Terms.Current.Get("LOGIN_REFUSED"), REFUSAL_SECONDS);
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        base.OnHidingBegin(onComplete);
        if (_isRefusalTold) _snackBarHelper.HideSnackBar(SnackBarType.Information); // he is signed in again, or about to sign up
        _isRefusalTold = false;
        AppEntryContext.Current.VideoPlayerCanvas?.SceneObject.SetActive(false);
    }

    /// <summary>The one of the entry scene is gone once somebody has signed in.</summary>
    private VideoPlayerCanvas OpenFilm()
    {
        var film = _filmTemplate.SceneObject.Copy().GetComponent<VideoPlayerCanvas>()!;
        film.Prepare();
        return film;
    }

    private async Task SignUp()
    {
        var args = OpenPageArgs;
        try
        {
            // The flow needs it before its first page, and could not show that it waits.
            var preparation = _signUpService.Initialize();
            var canSignUp = await _signUpAvailability.CanSignUp();
            if (canSignUp) await preparation;
            var wouldRatherLogIn = !IsShowing(args) || _popupManager.IsPopupOpen(PopupType.Login);
            if (wouldRatherLogIn) return;

            if (!canSignUp) _registrationBlocker.SetActive(true);
            else if (HasRoom) _scenarioManager.ExecuteOnboarding();
            else _popupManagerHelper.OpenDiskSpacePopup();
        }
        catch (HttpRequestException)
        {
            if (IsShowing(args)) _snackBarHelper.ShowFailSnackBar(_texts.ConnectionFailed);
        }
    }
}
