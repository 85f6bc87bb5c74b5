/*
 * Passes camera requests on to the parts that do the work, and itself holds the target camera, its
 * scene object and the enabled state. Two controllers can drive the camera: playing or simulating
 * enables the system and lets the animator pick one, while setting a value or target through Set,
 * SetTweened or SetTargets first takes the camera back for the rig. Initialize links the events of
 * the parts to those offered here. SetCameraComponents must supply a camera before LayerMask or
 * EnableCameraRendering is used, and CleanUp lets go of camera, anchor and temporary target.
 */
using System.Numerics;
using Common.TimeManaging;
using Engine.CameraRig;
using Engine.Rendering;
using Extensions;
using static Modules.CameraSystem.CameraSystemCore.CameraSystemConstants.FreeLookCamera;

namespace Modules.CameraSystem.CameraSystemCore;

/// <summary>Hands the camera to the rig or to a recorded move, and is the one face of all that stands behind the two.</summary>
internal sealed class CameraSystem(
    FreeLookRigController rigController,
    TransformBasedController transformController,
    RigTargets targets,
    CameraAnimator animator,
    AnimationPlayingManager playingManager,
    ICameraTemplatesManager templatesManager,
    CameraSettingControl settingControl,
    CameraAnimationRecorder recorder,
    CameraAnimationSaver saver,
    CameraAnimationPropsReplacer propsReplacer,
    CameraNoiseProfileHandler noiseHandler,
    CameraDofManager dofManager) : ICameraSystem
{
    private const float SIMULATED_FRAME_TIME = 0.033f;

    private readonly CameraPropertyTweens _tweens = new(rigController);
    private Camera? _targetCamera;
    private SceneObject? _cameraObject;
    private bool _isInitialized;

    public event Action<bool>? EnabledStatusChanged;

    public event Action? CameraSettingsChanged;

    public event Action? CameraUpdated;

    public event Action<int>? NoiseProfileChanged;

    public bool IsEnabled { get; private set; }

    public Composer RigComposer => rigController.RigComposer;

    public bool Follow { get => targets.IsFollowing; set => SetFollow(value); }

    public bool LookAt { get => targets.IsLookingAt; set => SetLookAt(value); }

    public int LayerMask { get => RequiredCamera.CullingMask; set => RequiredCamera.CullingMask = value; }

    private Camera RequiredCamera => _targetCamera ?? throw new InvalidOperationException("Target camera has not been setup.");

    public void Initialize()
    {
        // A second round of subscriptions would raise each forwarded event twice.
        if (_isInitialized) return;

        _isInitialized = true;
        noiseHandler.NoiseProfileChanged += index => NoiseProfileChanged?.Invoke(index);
        // Both controllers report through the same event, so listeners need not know which one
        // moved the camera.
        rigController.AppliedStateToSceneObject += () => CameraUpdated?.Invoke();
        transformController.AppliedStateToSceneObject += () => CameraUpdated?.Invoke();
    }

    /// <summary>
    /// The subscriptions made by Initialize stay, so the system can be given a new camera
    /// afterwards without another call to it.
    /// </summary>
    public void CleanUp()
    {
        Enable(false);

        // Setting a value or a target hands the camera to the rig also while the system is disabled.
        DisableControllers();
        ForgetCamera();
        SetCameraAnchor(null);
        targets.ForgetTemporaryTarget();
        dofManager.SwitchDoF(false);
    }

    public void Enable(bool isOn)
    {
        // Repeated calls end here, so listeners hear of real changes only.
        if (isOn == IsEnabled) return;

        IsEnabled = isOn;
        // Switches on only the controller that the animator used last. Before the first clip or
        // frame there is none, and both stay as they are.
        animator.Enable(isOn);
        // The animator knows just its own controller, and the rig may have been switched on
        // without it.
        if (!isOn) DisableControllers();
        EnabledStatusChanged?.Invoke(isOn);
    }

    public Task ClearCachedFilesAsync() => saver.CleanCacheAsync();

    /// <summary>
    /// Does nothing while neither controller is active.
    /// </summary>
    public void ForceUpdate()
    {
        if (rigController.IsActive) rigController.ForceUpdate();
        else if (transformController.IsActive) transformController.ForceUpdate();
    }

    public void FocusOnTargetForce()
    {
        // Both are forced on for the updates below and put back at the end, so the caller's choice
        // survives.
        var (lookAt, follow) = (LookAt, Follow);
        (LookAt, Follow) = (true, true);

        // The first update brings the camera to its distance, by which the second one finds the focus lifted.
        AllowCameraForMultiTimeSimulationInSingleFrame(true);
        rigController.ForceUpdate();
        rigController.ForceUpdate();
        AllowCameraForMultiTimeSimulationInSingleFrame(false);
        (LookAt, Follow) = (lookAt, follow);
    }

    public void EnableCollider(bool isOn) => rigController.EnableCollider(isOn);

    public void ChangeCameraSetting(CameraSetting cameraSetting)
    {
        // Applying the current setting again changes nothing and raises no event.
        if (cameraSetting.Id == GetCurrentCameraSetting()?.Id) return;

        settingControl.ApplySetting(cameraSetting);
        CameraSettingsChanged?.Invoke();
    }

    public CameraSetting? GetCurrentCameraSetting() => settingControl.CurrentlyAppliedSetting;

    public void SetupCameraSettingsStartValues()
    {
        settingControl.SetupCameraStartSettings();
        // Only a targeted look-at group can have a view. It comes after the start settings, so
        // that what it sets on the camera is not overwritten by them.
        if (FindGroupView() is not { } view) return;

        view.PutCamera(this);
        targets.RecenterFocus();
    }

    /// <summary>
    /// A group view decides field of view and distance. Other properties, and all of them when
    /// there is no view, come from the applied setting, which must exist then.
    /// </summary>
    public float GetStartValueOf(CameraAnimationProperty property) => (property, FindGroupView()) switch
    {
        (CameraAnimationProperty.FieldOfView, { } view) => view.FieldOfView,
        (CameraAnimationProperty.OrbitRadius, { } view) => view.Distance,
        _ => settingControl.RequiredSetting.GetStartValueWithProperty(property),
    };

    public void SetNoiseProfile(int value) => noiseHandler.SetNoiseProfile(value);

    public int GetNoiseProfileId() => noiseHandler.CurrentNoiseProfileId;

    public NoiseProfile[] GetNoiseProfiles() => noiseHandler.NoiseProfiles;

    /// <summary>
    /// Concerns templates only. It takes effect at once unless the clip prepared last was a
    /// recorded one; then it waits for the next template.
    /// </summary>
    public void SetPlaybackSpeed(float speed) => playingManager.SetTemplateSpeed(speed);

    public void PlayAnimation(RecordedCameraAnimationClip target)
    {
        // Enabling comes first, since it switches on the controller of the previous clip; Play
        // then changes to the one that this clip needs.
        Enable(true);
        playingManager.Play(target);
    }

    public void PlayTemplate(TemplateCameraAnimationClip clip, TemplatePlayingMode mode)
    {
        Enable(true);
        // Must precede Play, which applies the first pose at once.
        templatesManager.UpdateStartPositionForTemplate(clip);
        playingManager.Play(clip, mode);
    }

    public void StopAnimation(bool returnToStartPosition) => playingManager.StopAnimation(returnToStartPosition);

    public void PauseAnimation() => animator.Pause();

    public void ResumeAnimation() => animator.Resume();

    public void Simulate(CameraAnimationFrame frame)
    {
        Enable(true);
        playingManager.Simulate(frame);
    }

    public void Simulate(CameraAnimationClip clip, float time)
    {
        Enable(true);
        // The pose is applied within the Simulate call below, so the clip has to be ready before
        // it.
        templatesManager.PrepareClipForSimulationFrame(clip);
        playingManager.Simulate(clip, time);
    }

    public void SimulateTemplate(TemplateCameraAnimationClip clip, float time, bool forceStartFromTargetStartPosition)
    {
        // Ends a recorded move that still holds the camera before the template is prepared.
        SwitchToRigControl();
        Enable(true);
        // Without the flag no new start is worked out, and the clip is simulated with the one it
        // already has.
        if (forceStartFromTargetStartPosition) templatesManager.PrepareClipForSimulationFrame(clip);
        playingManager.Simulate(clip, time);
    }

    /// <summary>
    /// Replaces the time step of the rigs, so that several updates within one frame each count as a
    /// frame of 0.033. The override stays until it is switched off again, as FocusOnTargetForce
    /// does after its two updates.
    /// </summary>
    public void AllowCameraForMultiTimeSimulationInSingleFrame(bool isOn) =>
        CameraRigs.Current.TimeStepOverride = isOn ? SIMULATED_FRAME_TIME : null;

    public void SetCameraOnStartPosition(CameraAnimationClip clip)
    {
        Enable(true);
        playingManager.SetCameraOnStartPosition(clip);
    }

    public void SetCameraOnEndPosition(CameraAnimationClip clip)
    {
        Enable(true);
        playingManager.SetCameraOnEndPosition(clip);
    }

    /// <summary>
    /// Throws when a recording is already running; that one has to be stopped or cancelled first.
    /// </summary>
    public void StartRecording(ITimeSource timeSource) => recorder.StartRecording(timeSource);

    /// <summary>
    /// Without a unique name the take goes to the one default file name. A take without frames
    /// throws, because the saver refuses empty text.
    /// </summary>
    public CameraAnimationSavingResult StopRecording(bool useUniqueName) => recorder.StopRecording(useUniqueName);

    /// <summary>
    /// Drops the recorded values without writing a file.
    /// </summary>
    public void CancelRecording() => recorder.CancelRecording();

    public CameraAnimationSavingResult ReplaceProperties(
        RecordedCameraAnimationClip originAnimation,
        string sourceForReplacingValuesAnimationString,
        CameraAnimationProperty[] propertiesToReplace) =>
        propsReplacer.ReplaceProperties(originAnimation, sourceForReplacingValuesAnimationString, propertiesToReplace);

    public void EnableCameraRendering(bool enable)
    {
        if (_targetCamera == null)
            throw new InvalidOperationException("Can't enable/disable camera rendering. Target camera has not been setup.");

        _targetCamera.Enabled = enable;
    }

    public void SetCameraComponents(Camera? camera, RigBrain? brain)
    {
        // The old camera must not report its end once another has taken its place. An object that
        // is already dying keeps the listener, and OnCameraDestroyed sorts out that late call.
        if (_cameraObject is { IsDying: false }) _cameraObject.RemoveListenerFromDestroyEvent(OnCameraDestroyed);
        (_targetCamera, _cameraObject) = (camera, camera?.SceneObject);
        _cameraObject?.AddListenerToDestroyEvent(OnCameraDestroyed);

        if (camera is not null) (camera.Near, camera.Far) = (NEAR_CLIP_PLANE, FAR_CLIP_PLANE);
        // Both controllers get the same camera, null included, so neither holds on to one that the
        // other has let go.
        rigController.SetCamera(camera, brain);
        transformController.SetCamera(camera);
    }

    public void ForgetCamera() => SetCameraComponents(null, null);

    /// <summary>
    /// Rig and recorded moves have to share one anchor; null takes it from both.
    /// </summary>
    public void SetCameraAnchor(Transform? anchor)
    {
        rigController.SetAnchor(anchor);
        transformController.SetAnchor(anchor);
    }

    public void SetHeadingBias(float value) => rigController.SetHeadingBias(value);

    /// <summary>
    /// Takes the camera back from a recorded move, which SetGroupTargets and ForgetLookAtTarget do
    /// not.
    /// </summary>
    public void SetTargets(SceneObject? lookAt, SceneObject? follow, bool recenter)
    {
        SwitchToRigControl();
        SetTargetsToRig(lookAt, follow, recenter);
    }

    public void SetGroupTargets(bool recenter) =>
        SetTargetsToRig(GetLookAtTargetGroupSceneObject(), GetFollowTargetGroupSceneObject(), recenter);

    public void ForgetLookAtTarget() => SetTargetsToRig(null, null, recenter: true);

    /// <summary>
    /// Changes who belongs to the group, not whether the camera looks at it; SetGroupTargets makes
    /// the groups the targets.
    /// </summary>
    public void SetLookAtGroupMembers(IEnumerable<Transform> members)
    {
        SwitchToRigControl();
        RigTargets.SetMembers(targets.LookAtGroup, members);
    }

    public void SetFollowGroupMembers(IEnumerable<Transform> members)
    {
        SwitchToRigControl();
        RigTargets.SetMembers(targets.FollowGroup, members);
    }

    public TargetGroup GetRigLookAtTargetGroup() => targets.LookAtGroup;

    public SceneObject GetLookAtTargetGroupSceneObject() => targets.LookAtGroup.SceneObject;

    public TargetGroup GetRigFollowTargetGroup() => targets.FollowGroup;

    public SceneObject GetFollowTargetGroupSceneObject() => targets.FollowGroup.SceneObject;

    public void SetFocusPointAdjustmentCurve(AnimationCurve curve) => targets.FocusAdjustmentCurve = curve;

    public void SetLookAt(bool value) => targets.SetLookAt(value);

    public void SetFollow(bool value) => targets.SetFollow(value);

    public void UpdateFollowingState() => targets.UpdateFollowingState();

    public void RecenterFocus() => targets.RecenterFocus();

    public void SetFocusDistance(float value) => dofManager.SetFocusDistance(value);

    public void DimBackground(float share) => dofManager.SetDimming(share);

    /// <summary>
    /// Ends a transform-based clip, as the rig takes over. A clip that plays on the rig goes on,
    /// and writes this property again in its next frame if it animates it.
    /// </summary>
    public void Set(CameraAnimationProperty property, float value)
    {
        SwitchToRigControl();
        rigController.Set(property, value);
    }

    public void SetTweened(CameraAnimationProperty property, float value, float time, Action? onComplete)
    {
        SwitchToRigControl();
        // The tween works on the rig, which therefore has to hold the camera before it starts.
        _tweens.Start(property, value, time, onComplete);
    }

    public void FinishTweens() => _tweens.Finish();

    /// <summary>
    /// Leaves control where it is: during a recorded move the rig gets its values, but the camera
    /// is not handed to it.
    /// </summary>
    public void PutRigToState(CameraAnimationFrame state)
    {
        foreach (var (property, value) in state) rigController.Set(property, value);
    }

    /// <summary>
    /// Reads the rig, also while a recorded move drives the camera.
    /// </summary>
    public float GetValueOf(CameraAnimationProperty property) => rigController.GetValue(property);

    public float GetGoalOf(CameraAnimationProperty property) => _tweens.GetGoal(property);

    public Vector2 GetMinMaxValuesOf(CameraAnimationProperty property) => FreeLookRigController.GetMinMaxValues(property);

    public CameraAnimationFrame GetCurrentTransformBasedCameraState() =>
        rigController.GetFrame(CameraAnimationFrameExtension.TransformProperties);

    /// <summary>
    /// Includes the transform properties, and a frame that holds all six of them is simulated on
    /// the transform controller, even if it has rig values too.
    /// </summary>
    public CameraAnimationFrame GetCameraState() => rigController.GetFrame(CameraAnimationFrameExtension.AllProperties);

    /// <summary>
    /// Makes up for a rig bias that differs from the constant: with a point at 90 degrees and a
    /// bias 10 above it, the axis value is 80. The result is not wrapped to one turn.
    /// </summary>
    public float GetXAxisValueToFocusOnPoint(Transform point) => point.EulerAngles.Y + HEADING_BIAS - rigController.HeadingBias;

    /// <summary>
    /// When a single object is the target there is no group to frame, and callers fall back on the
    /// camera setting.
    /// </summary>
    private GroupView? FindGroupView() => targets.Target == targets.LookAtGroup.Transform ? GroupView.Find(this) : null;

    private void SetTargetsToRig(SceneObject? lookAt, SceneObject? follow, bool recenter)
    {
        targets.SetTarget(lookAt != null ? lookAt.Transform : null);
        targets.SetFollowTarget(follow, recenter);
    }

    private void SwitchToRigControl()
    {
        // An active rig keeps its clip, so a template is not stopped by a change of value or
        // target.
        if (rigController.IsActive) return;

        // The other controller lets go first, so that the two do not drive the camera together.
        transformController.Enable(false);
        rigController.Enable(true);
        // Otherwise LateTick would go on feeding the controller that was just switched off, and
        // IsPlaying would stay true.
        if (animator.CurrentPlayingAnimationType == AnimationType.TransformBased) animator.Stop();
    }

    private void DisableControllers()
    {
        rigController.Enable(false);
        transformController.Enable(false);
    }

    private void OnCameraDestroyed()
    {
        // A camera that was replaced while its object was dying still reports its end.
        if (_cameraObject is not { IsDying: true }) return;

        // The controllers stop before the camera is taken from them.
        DisableControllers();
        ForgetCamera();
    }
}
