/*
 * Ties the toggle to the level manager's face recording setting and the camera permission. A
 * change of the toggle goes through OnToggleValueChanged, which may first ask for the permission,
 * and on to SetFaceRecording. The way back is RefreshVisuals, which shows the real setting
 * whenever that or the permission changes.
 */
using Common.Permissions;
using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Decides whether the next take records the user's face; that needs the camera.</summary>
public sealed class FaceTrackingToggleButton : Component
{
    [Expected] private Toggle _toggle = null!;

    [Inject] private ILevelManager _levelManager = null!;
    [Inject] private CameraPermissionHandler _cameraPermissionHandler = null!;

    /// <summary>
    /// The setting alone is not enough: if the permission is taken away, this turns false while the
    /// level manager's setting may still be on.
    /// </summary>
    public bool IsFaceRecordingEnabled => _levelManager.IsFaceRecordingEnabled && _cameraPermissionHandler.IsPermissionGranted;

    /// <summary>On for a new level, and for one whose last take had a face.</summary>
    public void RefreshFaceTrackStatus()
    {
        // The target event is the next take, which has no face yet.
        if (_levelManager.TargetEvent is not null) _toggle.IsOn = _levelManager.GetLastEvent()?.HasFaceAnimation() ?? true;
    }

    protected override void OnCreated()
    {
        _toggle.OnValueChanged += OnToggleValueChanged;
        _levelManager.FaceRecordingStateChanged += RefreshVisuals;
        _cameraPermissionHandler.OpenAppSettingsRequestCanceled += RefreshVisuals;
        _cameraPermissionHandler.PermissionStatusChanged += OnPermissionStatusChanged;
        RefreshVisuals();
        // Without a camera the whole button is hidden.
        SceneObject.SetActive(CameraPermissionHandler.HasCamera);
    }

    protected override void OnDestroyed()
    {
        _cameraPermissionHandler.PermissionStatusChanged -= OnPermissionStatusChanged;
        _cameraPermissionHandler.OpenAppSettingsRequestCanceled -= RefreshVisuals;
        _levelManager.FaceRecordingStateChanged -= RefreshVisuals;
    }

    private void OnToggleValueChanged(bool isOn)
    {
        // Switching off never needs the permission, so only switching on can lead to a request.
        if (!isOn || _cameraPermissionHandler.IsPermissionGranted)
        {
            UpdateFaceRecordingState(isOn);
            return;
        }

        // The toggle goes back to the real setting while the user is being asked, and would stay
        // there if no answer came.
        RefreshVisuals();
        _cameraPermissionHandler.RequestPermission(result => UpdateFaceRecordingState(result.IsGranted));
    }

    /// <summary>
    /// The permission is checked once more, so a call with true cannot switch recording on without
    /// it.
    /// </summary>
    private void UpdateFaceRecordingState(bool isEnabled) =>
        _levelManager.SetFaceRecording(isEnabled && _cameraPermissionHandler.IsPermissionGranted);

    private void OnPermissionStatusChanged(PermissionStatus status) => RefreshVisuals();

    /// <summary>
    /// Set without notifying, or showing the setting would count as a tap and could ask for the
    /// permission again.
    /// </summary>
    private void RefreshVisuals() => _toggle.SetIsOnWithoutNotify(IsFaceRecordingEnabled);
}
