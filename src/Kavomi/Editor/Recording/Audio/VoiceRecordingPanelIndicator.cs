/*
 * Colours the microphone by the permission status, once on initialisation and then on each change
 * until the clean-up.
 */
using Common.Permissions;
using UIManaging.Common;

namespace UIManaging.Pages.LevelEditor;

/// <summary>The microphone of the audio panel, greyed while it may not be used.</summary>
public sealed class VoiceRecordingPanelIndicator : BaseContextlessPanel
{
    [Expected] private Graphic _microphoneIcon = null!;
    [Optional] private Color _enabledColor = Color.WHITE;
    [Optional] private Color _disabledColor = new(0.5f, 0.5f, 0.5f);

    [Inject] private MicrophonePermissionHelper _permissionHelper = null!;

    protected override void OnInitialized()
    {
        _permissionHelper.PermissionStatusChanged += UpdateIconColor;
        // The event tells of changes only, so the present status is applied by hand; without this
        // the icon would keep its old colour until the permission changed.
        UpdateIconColor(_permissionHelper.PermissionStatus);
    }

    protected override void BeforeCleanUp() => _permissionHelper.PermissionStatusChanged -= UpdateIconColor;

    private void UpdateIconColor(PermissionStatus status) => _microphoneIcon.Color = status.IsGranted() ? _enabledColor : _disabledColor;
}
