using Common;
using Common.Permissions;
using Engine.Files;
using Extensions;
using Modules.FaceAndVoice.Voice.Recording;
using UIManaging.Localization;
using UIManaging.PopupSystem;

namespace UIManaging.Pages.LevelEditor;

/// <summary>
/// The microphone. Once it is allowed, a test recording finds out whether the system's own really hears, which is remembered, or else which
/// other one does.
/// </summary>
public sealed class MicrophonePermissionHelper(
    IPermissionsHelper permissionsHelper,
    LevelEditorPageModel pageModel,
    IVoiceRecorder voiceRecorder,
    PopupManagerHelper popupManagerHelper) : PermissionHelperBase(permissionsHelper, popupManagerHelper)
{
    private const string MICROPHONE_CALIBRATED_ID = AppIdentity.IDENTIFIER + ".CalibratedMicrophoneId";

    public bool HasMicrophone => AudioDeviceUtils.FindMicrophones().Length > 0;

    protected override PermissionTarget PermissionTarget => PermissionTarget.Microphone;

    public override void Initialize()
    {
        base.Initialize();
        if (IsPermissionGranted) RunMicrophoneCalibration();
    }

    protected override void RequestPermissionInternal()
    {
        if (PermissionStatus == PermissionStatus.NotDetermined) RequestTargetPermission();
        else if (PermissionStatus == PermissionStatus.Denied)
        {
            RequestOpenAppPermissionMenuWithPopup(
                Localization.MicrophonePermissionDeniedPopupTitle, Localization.MicrophonePermissionDeniedPopupDescription);
        }
    }

    protected override void OnPermissionRequestSucceeded()
    {
        UpdatePermissionStatus();
        if (IsPermissionGranted) RunMicrophoneCalibration();
        else ReportStatus();
    }

    private void RunMicrophoneCalibration()
    {
        var (microphones, storedId) = (AudioDeviceUtils.FindMicrophones(), Preferences.Current.GetString(MICROPHONE_CALIBRATED_ID));
        var known = Array.Find(microphones, microphone => microphone.UniqueId == storedId);

        // Another one than the system's was only found because that one gave nothing, which may have changed.
        if (known is { IsDefaultForAudio: true })
        {
            FinishCalibration(storedId);
            return;
        }

        voiceRecorder.SetMicrophone((known ?? microphones.FirstOrDefault())?.UniqueId); // a take may begin before the end of the test
        pageModel.ShowLoadingOverlay(Terms.Current.Get("MICROPHONE_CALIBRATING"), onLeft: null); // takes a moment for each device
        RoutineSource.Instance.StartRoutine(AudioDeviceUtils.QueryMicrophones(FinishCalibration));
    }

    /// <summary>Without a device that heard anything the default one records, and the next visit looks again.</summary>
    private void FinishCalibration(string? microphoneId)
    {
        if (microphoneId is not null) Preferences.Current.Set(MICROPHONE_CALIBRATED_ID, microphoneId);
        voiceRecorder.SetMicrophone(microphoneId ?? AudioDeviceUtils.FindMicrophones().FirstOrDefault()?.UniqueId);
        pageModel.HideLoadingOverlay();
        ReportStatus();
    }
}
