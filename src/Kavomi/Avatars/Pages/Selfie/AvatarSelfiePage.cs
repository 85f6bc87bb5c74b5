/*
 * Leads from the camera permission to an analysed selfie. Displaying the page starts the view and
 * checks the permission; the AR session is switched on only once that is granted, and off when
 * hiding begins. The view raises PhotoTaken with the picture and the distance of the face, Analyse
 * sends both to the service, and a successful result goes to OnSelfieTaken. After another result
 * the view is started again, provided the page still shows the same arguments.
 */
using Common.Permissions;
using Engine.Files;
using Extensions;
using Modules.FaceAndVoice.Face.Facade;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.AvatarSelfiePage;

/// <summary>Takes one photo of the user's face, has it analysed and hands the result to whoever opened the page.</summary>
public sealed class AvatarSelfiePage : GenericPage<AvatarSelfieArgs>
{
    /// <summary>
    /// Matched against the service's failure to tell a badly placed face from other errors; the
    /// user reads CenterFaceMessage instead.
    /// </summary>
    private const string UNCENTERED_FACE_ERROR = "Face or Hair Images Invalid";
    private const string WELCOMED_KEY = "isFirstTime";
    private const float ADVICE_SECONDS = 4;

    [Expected] private Button _backButton = null!;
    [Expected] private AvatarSelfieView _avatarSelfieView = null!;

    [Inject] private IArSessionManager _arSessionManager = null!;
    [Inject] private IPermissionsHelper _permissionsHelper = null!;
    [Inject] private IS2ARavura _ravura = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private AvatarSelfiePageLocalization _localization = null!;

    public override PageId Id => PageId.AvatarSelfie;

    /// <summary>
    /// A missing gender counts as "Female", and an identifier without a case of its own goes out
    /// unchanged. The cases are case-sensitive: "non-binary" becomes "NonBinary", but "Non-Binary"
    /// stays as it is.
    /// </summary>
    private string GenderForService => OpenPageArgs.Gender?.Identifier switch
    {
        "male" => "Male",
        "female" or null => "Female",
        "non-binary" => "NonBinary",
        var other => other,
    };

    protected override void OnInit(PageManager pageManager)
    {
        _backButton.OnClick += Leave;
        _avatarSelfieView.PhotoTaken += Analyse;
    }

    protected override void OnDisplayStart(AvatarSelfieArgs args)
    {
        base.OnDisplayStart(args);
        // This only subscribes to camera and face events, so it need not wait for the permission.
        _avatarSelfieView.StartCapturing();
        TryRunCamera();
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        _arSessionManager.SetARActive(false);
        base.OnHidingBegin(onComplete);
    }

    protected override void OnUpdate()
    {
        // Polling notices a permission that was granted in the system settings: the sheet closes
        // and the camera starts without another tap.
        if (!_popupManager.IsPopupOpen(PopupType.ActionSheet) || !_permissionsHelper.HasPermission(PermissionTarget.Camera)) return;

        _popupManager.ClosePopupByType(PopupType.ActionSheet);
        ActivateDeviceCamera();
    }

    /// <summary>
    /// A callback from the opener replaces the page manager's own step back.
    /// </summary>
    private void Leave() => (OpenPageArgs.BackButtonClicked ?? Manager.MoveBack)();

    private void TryRunCamera()
    {
        var state = _permissionsHelper.GetPermissionState(PermissionTarget.Camera);
        // The system is asked only while the user has not decided. A decision against the camera,
        // old or new, leads to the settings sheet.
        if (state.IsGranted()) ActivateDeviceCamera();
        else if (state.IsDetermined()) OpenPermissionSettingsPopup();
        else _permissionsHelper.RequestPermission(PermissionTarget.Camera, ActivateDeviceCamera, _ => OpenPermissionSettingsPopup());
    }

    private void ActivateDeviceCamera()
    {
        // The answer to the permission request can come after the page was hidden, when
        // OnHidingBegin has already switched the session off.
        if (!IsActiveAndEnabled) return;

        _arSessionManager.SetARActive(true);
        if (Preferences.Current.Has(WELCOMED_KEY)) return;

        // Only the presence of the key is tested, so the stored "false" still keeps the welcome
        // from coming again.
        Preferences.Current.Set(WELCOMED_KEY, "false");
        _popupManagerHelper.ShowAlertPopup(_localization.WelcomePopupMessage, _localization.WelcomePopupTitle);
    }

    private void OpenPermissionSettingsPopup() => _popupManager.ShowPopup(new ActionSheetPopupConfiguration
    {
        PopupType = PopupType.ActionSheet,
        Description = _localization.CameraPermissionPopupTitle,
        CancelButtonText = _localization.LeaveButton,
        Variants = [new(_localization.OpenSettingsButton, OpenSettings)],
        OnCancel = Leave,
    }, onTop: true);

    /// <summary>The question waits behind the settings: nothing may be changed there.</summary>
    private void OpenSettings()
    {
        _permissionsHelper.OpenNativeAppPermissionMenu();
        // OnUpdate looks for a granted permission only while an action sheet is open, so one has
        // to be there when the user returns.
        OpenPermissionSettingsPopup();
    }

    private async void Analyse(byte[] photo, float distance)
    {
        // Kept from before the await, to find out afterwards whether the page still shows for the
        // same request.
        var args = OpenPageArgs;
        var result = await _popupManager.ShowLoadingWhile(
            _localization.CreatingTitle, token => _ravura.GetSelfieJsonAsync(photo, GenderForService, distance, token));
        if (!IsShowing(args)) return;

        if (result.IsSuccess)
        {
            args.OnSelfieTaken?.Invoke(result.SelfieJson);
            return;
        }

        // The view stopped itself for the photo; without a new start the capture button would stay
        // disabled.
        _avatarSelfieView.StartCapturing();
        if (result.IsRequestCanceled) return; // the user takes another one

        if (result.FailedWith(UNCENTERED_FACE_ERROR))
            _snackBarHelper.ShowInformationSnackBar(_localization.CenterFaceMessage, ADVICE_SECONDS);
        else ShowServerDownPopup();
    }

    private void ShowServerDownPopup() => _popupManager.ShowPopup(new ServerDownPopupConfiguration
    {
        Title = _localization.ServerDownPopupTitle,
        Description = _localization.ServerDownPopupMessage,
        ConfirmButtonText = _localization.ServerDownPopupCloseButton,
        OnConfirm = Leave,
    });
}

public sealed class AvatarSelfiePageLocalization : LocalizedTexts
{
    public string CenterFaceMessage => Text();
    public string WelcomePopupTitle => Text();
    public string WelcomePopupMessage => Text();
    public string CameraPermissionPopupTitle => Text();
    public string OpenSettingsButton => Text();
    public string LeaveButton => Text();
    public string CreatingTitle => Text();
    public string ServerDownPopupTitle => Text();
    public string ServerDownPopupMessage => Text();
    public string ServerDownPopupCloseButton => Text();
}
