namespace Modules.LevelManaging.Editing.LevelManagement;

// The user's face on the characters.
internal sealed partial class LevelManager
{
    public event Action? UseSameFaceFxChanged;

    public event Action? FaceRecordingStateChanged
    {
        add => faceMirror.RecordingStateChanged += value;
        remove => faceMirror.RecordingStateChanged -= value;
    }

    public event Action? RequestPlayerCenterFaceStarted
    {
        add => faceMirror.CenterFaceStarted += value;
        remove => faceMirror.CenterFaceStarted -= value;
    }

    public event Action? RequestPlayerCenterFaceFinished
    {
        add => faceMirror.CenterFaceFinished += value;
        remove => faceMirror.CenterFaceFinished -= value;
    }

    public event Action? RequestPlayerNeedsBetterLightingStarted
    {
        add => faceMirror.BetterLightingStarted += value;
        remove => faceMirror.BetterLightingStarted -= value;
    }

    public event Action? RequestPlayerNeedsBetterLightingFinished
    {
        add => faceMirror.BetterLightingFinished += value;
        remove => faceMirror.BetterLightingFinished -= value;
    }

    public bool IsFaceRecordingEnabled => faceMirror.IsRecordingEnabled;

    public bool IsFaceTrackingEnabled => faceMirror.IsTrackingEnabled;

    public bool UseSameFaceFx
    {
        get => faceMirror.IsSharedByAll;
        set => faceMirror.IsSharedByAll = value;
    }

    public void SetFaceRecording(bool isEnabled) => faceMirror.SetRecording(isEnabled);

    public void SetFaceTracking(bool isEnabled) => faceMirror.SetTracking(isEnabled);
}
