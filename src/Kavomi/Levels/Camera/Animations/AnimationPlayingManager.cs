/*
 * Picks the repeat mode and speed for a clip, then lets the shared animator run it. Play and the
 * clip form of Simulate go through Prepare, which must come before the animator starts, because
 * the animator reads both settings for the first pose it shows. The start and end position methods
 * only hand over the clip and leave mode and speed as they were.
 */
using static Modules.CameraSystem.CameraSystemCore.CameraAnimator;

namespace Modules.CameraSystem.CameraSystemCore;

/// <summary>Sets the animator up for a clip: how it repeats, how fast it runs, and what stopping does.</summary>
internal sealed class AnimationPlayingManager(CameraAnimator animator)
{
    private const float RECORDED_CLIP_PLAYBACK_SPEED = 1;

    /// <summary>Kept apart from the animator's speed, which a recorded clip sets to its own.</summary>
    private float _templateSpeed;
    private bool _isOnRecordedClip;

    public void SetTemplateSpeed(float speed)
    {
        _templateSpeed = speed;
        if (!_isOnRecordedClip) animator.PlaybackSpeed = speed;
    }

    public void Play(CameraAnimationClip clip, TemplatePlayingMode mode = TemplatePlayingMode.Continuous)
    {
        // A template that ran to its end may have left this on.
        animator.ResetsPositionOnStop = false;
        Prepare(clip, mode);
        animator.Play(0);
    }

    public void StopAnimation(bool returnToStartPosition)
    {
        // Stop reads the flag, so it is set first. When nothing is playing, Stop returns at once
        // and the camera stays put.
        animator.ResetsPositionOnStop = returnToStartPosition;
        animator.Stop();
    }

    public void Simulate(CameraAnimationClip clip, float time)
    {
        // Ends a running clip, so that the next late tick does not play over the simulated pose.
        animator.Stop();
        Prepare(clip, TemplatePlayingMode.Continuous);
        animator.Simulate(time);
    }

    public void Simulate(CameraAnimationFrame frame)
    {
        animator.Stop();
        animator.Simulate(frame);
    }

    public void SetCameraOnStartPosition(CameraAnimationClip clip)
    {
        animator.SetAnimation(clip);
        animator.SetAnimationOnFirstFrame();
    }

    public void SetCameraOnEndPosition(CameraAnimationClip clip)
    {
        animator.SetAnimation(clip);
        animator.SetAnimationOnLastFrame();
    }

    /// <summary>
    /// The arms are tried from the top, so a loopable template repeats even as a teaser. Recorded
    /// clips match no template arm and get the last one.
    /// </summary>
    private static PlayingType GetPlayingType(CameraAnimationClip clip, TemplatePlayingMode mode) => (clip, mode) switch
    {
        (TemplateCameraAnimationClip { IsLoopable: true } loop, _) => loop.IsReversible ? PlayingType.BouncingLoop : PlayingType.Loop,
        (TemplateCameraAnimationClip { IsReversible: true }, TemplatePlayingMode.Teaser) => PlayingType.OneTimeBouncingAndStop,
        (TemplateCameraAnimationClip { IsReversible: true }, _) => PlayingType.BouncingLoop,
        (TemplateCameraAnimationClip, TemplatePlayingMode.Teaser) => PlayingType.OneTimeAndStop,
        _ => PlayingType.OneTimeAndKeepPlayingLastFrame,
    };

    private void Prepare(CameraAnimationClip clip, TemplatePlayingMode mode)
    {
        _isOnRecordedClip = !clip.IsTemplate();
        animator.Type = GetPlayingType(clip, mode);
        animator.PlaybackSpeed = _isOnRecordedClip ? RECORDED_CLIP_PLAYBACK_SPEED : _templateSpeed;
        animator.SetAnimation(clip);
    }
}
