using System.Numerics;
using Common.TimeManaging;
using Engine.CameraRig;
using Engine.Rendering;

namespace Modules.CameraSystem.CameraSystemCore;

/// <summary>The one way to the camera of the level scene.</summary>
public interface ICameraSystem
    : ICameraSettingControl, INoiseProfileControl, ICameraPlayer, ICameraRecorder, ICameraControl, ICameraAssetFileEditor
{
    event Action<bool>? EnabledStatusChanged;

    bool IsEnabled { get; }

    /// <summary>From now on <see cref="ICameraControl.CameraUpdated"/> and the noise profile's event are raised.</summary>
    void Initialize();

    void CleanUp();

    void Enable(bool isOn);

    Task ClearCachedFilesAsync();

    /// <summary>Moves the camera now instead of at the end of the frame.</summary>
    void ForceUpdate();

    /// <summary>Goes to the targets once, also while the camera neither follows nor looks at them.</summary>
    void FocusOnTargetForce();

    void EnableCollider(bool isOn);
}

/// <summary>The limits of the space in which the characters stand.</summary>
public interface ICameraSettingControl
{
    event Action? CameraSettingsChanged;

    /// <summary>Does nothing when the setting has the id of the current one.</summary>
    void ChangeCameraSetting(CameraSetting cameraSetting);

    CameraSetting? GetCurrentCameraSetting();

    void SetupCameraSettingsStartValues();

    /// <summary>With a group in focus, the camera starts from where all of it is in view.</summary>
    float GetStartValueOf(CameraAnimationProperty property);
}

/// <summary>Camera shake. A profile's id is its index; the first one is still.</summary>
public interface INoiseProfileControl
{
    event Action<int>? NoiseProfileChanged;

    void SetNoiseProfile(int value);

    int GetNoiseProfileId();

    NoiseProfile[] GetNoiseProfiles();
}

public enum TemplatePlayingMode
{
    /// <summary>As an event plays the move.</summary>
    Continuous,

    /// <summary>A sample of the move that comes to an end, unless it is a loop.</summary>
    Teaser,
}

/// <summary>Plays camera moves, or shows one moment of them. Both enable the camera system.</summary>
public interface ICameraPlayer
{
    /// <summary>Of template moves; recorded ones play at 1.</summary>
    void SetPlaybackSpeed(float speed);

    void PlayAnimation(RecordedCameraAnimationClip target);

    void PlayTemplate(TemplateCameraAnimationClip clip, TemplatePlayingMode mode = TemplatePlayingMode.Continuous);

    void StopAnimation(bool returnToStartPosition = false);

    void PauseAnimation();

    void ResumeAnimation();

    void Simulate(CameraAnimationFrame frame);

    void Simulate(CameraAnimationClip clip, float time);

    void SimulateTemplate(TemplateCameraAnimationClip clip, float time, bool forceStartFromTargetStartPosition = true);

    /// <summary>While on, each simulated moment counts as a frame of its own for shake and damping.</summary>
    void AllowCameraForMultiTimeSimulationInSingleFrame(bool isOn);

    void SetCameraOnStartPosition(CameraAnimationClip clip);

    void SetCameraOnEndPosition(CameraAnimationClip clip);
}

public readonly record struct CameraAnimationSavingResult(string FilePath, string AnimationString);

/// <summary>Records what the rig does.</summary>
public interface ICameraRecorder
{
    void StartRecording(ITimeSource timeSource);

    /// <exception cref="InvalidOperationException">No frame was recorded; the recording goes on until it is cancelled.</exception>
    CameraAnimationSavingResult StopRecording(bool useUniqueName = false);

    void CancelRecording();
}

/// <summary>The camera, its targets and the values of the rig. Setting targets or a value takes the camera from a recorded move.</summary>
public interface ICameraControl
{
    event Action? CameraUpdated;

    Composer RigComposer { get; }

    bool Follow { get; set; }

    bool LookAt { get; set; }

    /// <summary>The culling mask of the camera.</summary>
    int LayerMask { get; set; }

    void EnableCameraRendering(bool enable);

    void SetCameraComponents(Camera? camera, RigBrain? brain);

    /// <summary>Takes the yaw of the characters' position, so that a horizontal axis of 0 is in front of them.</summary>
    void SetHeadingBias(float value);

    void ForgetCamera();

    /// <summary>What recorded positions and rotations are relative to.</summary>
    void SetCameraAnchor(Transform? anchor);

    void ForgetLookAtTarget();

    void SetTargets(SceneObject? lookAt, SceneObject? follow, bool recenter = true);

    /// <summary>Metres from the target to metres by which the look-at point is lifted.</summary>
    void SetFocusPointAdjustmentCurve(AnimationCurve curve);

    void SetGroupTargets(bool recenter = true);

    void SetLookAtGroupMembers(IEnumerable<Transform> members);

    void SetFollowGroupMembers(IEnumerable<Transform> members);

    void SetLookAt(bool value);

    void SetFollow(bool value);

    void UpdateFollowingState();

    void RecenterFocus();

    void SetFocusDistance(float value);

    /// <summary>Makes what is not in focus darker by this share. Recordings don't keep it.</summary>
    void DimBackground(float share);

    void Set(CameraAnimationProperty property, float value);

    /// <summary>Replaces a running tween of the same property, whose callback never comes.</summary>
    void SetTweened(CameraAnimationProperty property, float value, float time, Action? onComplete = null);

    /// <summary>Whatever still moves is at its goal at once.</summary>
    void FinishTweens();

    float GetValueOf(CameraAnimationProperty property);

    /// <summary>The value at which a running tween ends, else the one of now.</summary>
    float GetGoalOf(CameraAnimationProperty property);

    /// <summary>X is the minimum and Y the maximum of an axis; other properties answer 0, 0.</summary>
    Vector2 GetMinMaxValuesOf(CameraAnimationProperty property);

    TargetGroup GetRigLookAtTargetGroup();

    SceneObject GetLookAtTargetGroupSceneObject();

    TargetGroup GetRigFollowTargetGroup();

    SceneObject GetFollowTargetGroupSceneObject();

    void PutRigToState(CameraAnimationFrame state);

    CameraAnimationFrame GetCurrentTransformBasedCameraState();

    CameraAnimationFrame GetCameraState();

    /// <summary>The horizontal axis at which the camera sees the point from the front.</summary>
    float GetXAxisValueToFocusOnPoint(Transform point);
}

public interface ICameraAssetFileEditor
{
    /// <summary>Saves a new file: the original move, with these properties taken frame by frame from another one.</summary>
    CameraAnimationSavingResult ReplaceProperties(
        RecordedCameraAnimationClip originAnimation,
        string sourceForReplacingValuesAnimationString,
        CameraAnimationProperty[] propertiesToReplace);
}
