using Common.TimeManaging;
using Extensions;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LevelManaging.Editing.Players.EventPlaying;

namespace UIManaging.Pages.PostRecordEditor;

/// <summary>Runs a camera template through a whole event within one frame, with the characters moving in step.</summary>
public sealed class CameraAnimationSimulator(ICameraSystem cameraSystem, ICameraTemplatesManager templatesManager,
    ILevelManager levelManager)
{
    public const int TARGET_FPS = 30;
    public const float AVERAGE_DELTA_TIME = 1f / TARGET_FPS;

    /// <summary>The steps from frame to frame: 0 for the first, and the last one lands exactly on the length.</summary>
    public static IEnumerable<float> GetDeltaTimes(float length)
    {
        // In single precision the quotient rounds up to a whole number, and a frame too many follows.
        var frameCount = (int)Math.Ceiling((double)length / AVERAGE_DELTA_TIME);
        var time = 0f;
        for (var frame = 0; frame < frameCount; frame++)
        {
            var delta = frame == 0 ? 0 : frame + 1 == frameCount ? length - time : AVERAGE_DELTA_TIME;
            time += delta;
            yield return delta;
        }
    }

    public void SimulateAllFrames(TemplateCameraAnimationClip animationClip, float animationLengthSec, ITimeSourceControl timeSource)
    {
        levelManager.Simulate(0, PlayMode.Preview, DbModelType.BodyAnimation);
        var animators = levelManager.GetCurrentCharactersAssets().Select(character => character.Animator).OfType<Animator>().ToArray();
        var previousSpeed = animators.FirstOrDefault()?.Speed ?? 1;
        SetSpeed(animators, 1);
        templatesManager.UpdateStartPositionForTemplate(animationClip);
        cameraSystem.AllowCameraForMultiTimeSimulationInSingleFrame(true);
        try
        {
            var time = 0f;
            foreach (var delta in GetDeltaTimes(animationLengthSec))
            {
                timeSource.SetElapsed(time += delta);
                foreach (var animator in animators) animator.Advance(delta);
                cameraSystem.SimulateTemplate(animationClip, time, forceStartFromTargetStartPosition: false);
            }
        }
        finally
        {
            cameraSystem.AllowCameraForMultiTimeSimulationInSingleFrame(false);
            SetSpeed(animators, previousSpeed);
        }
    }

    private static void SetSpeed(Animator[] animators, float speed)
    {
        foreach (var animator in animators) animator.Speed = speed;
    }
}
