/*
 * Keeps one clip and a playback time, and feeds the clip's values to a controller. SetAnimation
 * comes first, as it stores the clip and picks the controller; Play then shows the start pose, and
 * LateTick moves the time on. GetClipPosition turns that time into a place in the clip according
 * to Type, Apply writes the values found there, and EndPass counts finished passes and stops the
 * types that end. The first and last frame methods and Simulate set a pose without touching the
 * playback time.
 */
namespace Modules.CameraSystem.CameraSystemCore;

/// <summary>Plays a clip, frame by frame, on the controller that suits it, or puts the camera on one moment of it.</summary>
internal sealed class CameraAnimator(FreeLookRigController rigController, TransformBasedController transformController) : ILateTickable
{
    private ICameraController? _targetController;
    private CameraAnimationClip? _clip;
    private float _playbackTime;
    private int _playedLoopCount;
    /// <summary>
    /// In the frame in which Play ran the time does not advance, so the clip begins exactly at its
    /// start time.
    /// </summary>
    private long _startPlayingFrameNumber = -1;
    private long _lastUpdateFrameNumber = -1;
    private bool _enabled;

    internal enum PlayingType
    {
        Loop,
        OneTimeAndStop,
        OneTimeAndKeepPlayingLastFrame,
        BouncingLoop,
        OneTimeBouncingAndStop,
    }

    public bool IsPlaying { get; private set; }

    public float PlaybackSpeed { get; set; }

    public PlayingType Type { get; set; }

    public bool ResetsPositionOnStop { get; set; }

    public AnimationType? CurrentPlayingAnimationType => _targetController?.TargetAnimationType;

    public void Enable(bool isOn)
    {
        _enabled = isOn;
        _targetController?.Enable(isOn);
    }

    public void SetAnimation(CameraAnimationClip clip)
    {
        _clip = clip;
        SetupCameraController(clip.AnimationType);
    }

    public void Play(float startTimeInSec)
    {
        (IsPlaying, _playbackTime, _playedLoopCount) = (true, startTimeInSec, 0);

        // A clip that replaces another one within a frame must show in it too.
        (_startPlayingFrameNumber, _lastUpdateFrameNumber) = (Time.FrameCount, -1);
        PlayFrame();
    }

    /// <summary>
    /// Keeps the playback time, so Resume goes on from the same place.
    /// </summary>
    public void Pause() => IsPlaying = false;

    public void Resume() => IsPlaying = true;

    public void Stop()
    {
        if (!IsPlaying) return;

        (IsPlaying, _playbackTime) = (false, 0);
        // The clip and its controller are still set here, so the first frame can be applied after
        // the stop.
        if (ResetsPositionOnStop) SetAnimationOnFirstFrame();
    }

    public void SetAnimationOnFirstFrame() => ForceUpdateCameraState(0);

    public void SetAnimationOnLastFrame() => ForceUpdateCameraState(_clip?.Length ?? 0);

    /// <summary>
    /// At speed 2, a time of 1.5 means 3 seconds of clip time, which in a loop of 2 seconds is
    /// position 1.
    /// </summary>
    public void Simulate(float time) => ForceUpdateCameraState(GetClipPosition(PlaybackSpeed * time));

    public void Simulate(CameraAnimationFrame frame)
    {
        var controller = SetupCameraController(frame.GetAnimationType());
        foreach (var (property, value) in frame) controller.Set(property, value);
        controller.ForceUpdate();
    }

    public void LateTick()
    {
        if (_enabled && IsPlaying) PlayFrame();
    }

    private ICameraController SetupCameraController(AnimationType type)
    {
        var isRigBased = type == AnimationType.RigBased;
        // Exactly one of the two is switched on, also while the animator itself is disabled.
        transformController.Enable(!isRigBased);
        rigController.Enable(isRigBased);
        return _targetController = isRigBased ? rigController : transformController;
    }

    private void PlayFrame()
    {
        // Play and LateTick can both come here within one frame; the second call must not move the
        // time again.
        if (_clip is null || _lastUpdateFrameNumber == Time.FrameCount) return;

        _lastUpdateFrameNumber = Time.FrameCount;
        // The time halts before it would pass the end: at speed 1, with a length of 2 and steps of
        // 0.02, it stays at 1.985. The pose is applied again in later frames and IsPlaying stays
        // true.
        var isAtEnd = Type == PlayingType.OneTimeAndKeepPlayingLastFrame && _playbackTime + Time.DeltaTime >= _clip.Length;
        if (!isAtEnd && _startPlayingFrameNumber != Time.FrameCount) _playbackTime += Time.DeltaTime * PlaybackSpeed;

        Apply(GetClipPosition(_playbackTime));
        if (_clip.Length > 0 && (int)(_playbackTime / _clip.Length) > _playedLoopCount) EndPass(_clip.Length);
    }

    private float GetClipPosition(float time)
    {
        // Also keeps a clip of length 0 from a division by zero below.
        if (_clip is not { Length: > 0 and var length }) return 0;
        if (Type is PlayingType.OneTimeAndStop or PlayingType.OneTimeAndKeepPlayingLastFrame) return Math.Clamp(time, 0, length);

        var position = MathF.Abs(time % length);
        // Odd passes run backward: with a length of 2, time 2.5 lies 0.5 into pass 1 and gives
        // position 1.5.
        var isBackward = Type != PlayingType.Loop && (int)(time / length) % 2 != 0;
        return isBackward ? length - position : position;
    }

    private void EndPass(float length)
    {
        _playedLoopCount++;
        switch (Type)
        {
            case PlayingType.Loop:
                _playbackTime -= length;
                break;
            case PlayingType.OneTimeAndStop:
                // Makes Stop put the camera back on the first frame.
                ResetsPositionOnStop = true;
                Stop();
                break;
            // Two passes are the way there and the way back, so a clip of 2 seconds ends after 4.
            case PlayingType.OneTimeBouncingAndStop when _playedLoopCount >= 2:
                Stop();
                break;
        }
    }

    private void ForceUpdateCameraState(float position)
    {
        Apply(position);
        _targetController?.ForceUpdate();
    }

    private void Apply(float position)
    {
        if (_clip is null) return;

        // The controller cannot be null here, because SetAnimation, which alone sets the clip,
        // picks one too.
        foreach (var property in _clip.AnimationCurves.Keys) _targetController!.Set(property, _clip.GetValueAtTime(property, position));
    }
}
