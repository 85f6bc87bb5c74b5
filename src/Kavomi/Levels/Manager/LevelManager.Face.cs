/*
 * Forwards face recording, tracking and the shared face setting to faceMirror, which holds the
 * state that the properties here read back.
 */
namespace Modules.LevelManaging.Editing.LevelManagement;

// The user's face on the characters.
internal sealed partial class LevelManager
{
    /// <summary>
    /// Arrives through eventEditor, while the other face events come from faceMirror; setting
    /// UseSameFaceFx therefore doesn't raise it at this spot.
    /// </summary>
    public event Action? UseSameFaceFxChanged;
    public event Action? FaceRecordingStateChanged;
    public event Action? RequestPlayerCenterFaceStarted;
    public event Action? RequestPlayerCenterFaceFinished;
    public event Action? RequestPlayerNeedsBetterLightingStarted;
    public event Action? RequestPlayerNeedsBetterLightingFinished;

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
