/*
 * Asks for camera access and keeps face tracking in step with the answer. The base class refreshes
 * the status and then calls RequestPermissionInternal, which opens an explanation or, after a
 * refusal, the popup leading to the settings. Accepting the explanation starts the system's
 * request, whose outcome the base class reports through ResultCallback.
 */
using Common.Permissions;
using Modules.LevelManaging.Editing.LevelManagement;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.Pages.LevelEditor;

/// <summary>The camera, for face tracking. The app explains why before it lets the system ask.</summary>
public sealed class CameraPermissionHandler(
    IPermissionsHelper permissionsHelper,
    PopupManager popupManager,
    ILevelEditor levelManager,
    PopupManagerHelper popupManagerHelper) : PermissionHelperBase(permissionsHelper, popupManagerHelper)
{
    public static bool HasCamera => MediaDevices.Current.Query(static device => device is not Microphone).Any();

    protected override PermissionTarget PermissionTarget => PermissionTarget.Camera;

    protected override void RequestPermissionInternal()
    {
        if (PermissionStatus == PermissionStatus.NotDetermined) ShowExplanation();
        else if (PermissionStatus == PermissionStatus.Denied)
        {
            RequestOpenAppPermissionMenuWithPopup(
                Localization.CameraPermissionDeniedPopupTitle, Localization.CameraPermissionDeniedPopupDescription);
        }
    }

    /// <summary>Follows a change made in the settings. Otherwise a camera that the user has switched off stays off.</summary>
    protected override void OnApplicationFocus(bool isFocused)
    {
        // Read before the base call, which may update the status; only a difference between the
        // two values touches face tracking.
        var wasGranted = IsPermissionGranted;
        base.OnApplicationFocus(isFocused);
        if (IsPermissionGranted != wasGranted) levelManager.SetFaceTracking(IsPermissionGranted);
    }

    private void ShowExplanation() => popupManager.ShowPopup(new DialogPopupConfiguration
    {
        PopupType = PopupType.CameraPermission,
        OnClose = isAllowed =>
        {
            // Closing the popup with anything but true, null included, counts as skipped, and the
            // system is not asked.
            if (isAllowed is true) RequestTargetPermission();
            else ResultCallback?.Invoke(new PermissionRequestResult(IsSkipped: true));
        },
    });
}
