/*
 * Replaces the target event's camera animation by playing its template through a simulated
 * recording of the same length. Record produces the new animation; ReGenerateAnimationProperties
 * merges it with the old one if only some properties are wanted, then hands it to the level
 * manager and shows its first frame.
 */
using Common.TimeManaging;
using Extensions;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.Common;

namespace UIManaging.Pages.PostRecordEditor;

/// <summary>Records the camera move of the target event anew, after an edit has moved its characters or changed its template.</summary>
public interface ICameraAnimationRegenerator
{
    void ReGenerateAnimationForTargetEvent();

    /// <summary>All other properties keep their recorded values.</summary>
    void ReGenerateAnimationProperties(CameraAnimationProperty[] props);
}

public sealed class CameraAnimationGenerator(
    ICameraSystem cameraSystem, ILevelManager levelManager, CameraAnimationSimulator simulator, ICameraTemplatesManager templatesManager)
    : ICameraAnimationRegenerator
{
    private static readonly CameraAnimationProperty[] ALL_PROPERTIES = Enum.GetValues<CameraAnimationProperty>();

    public void ReGenerateAnimationForTargetEvent() => ReGenerateAnimationProperties(ALL_PROPERTIES);

    public void ReGenerateAnimationProperties(CameraAnimationProperty[] props)
    {
        // No asset, no clip or a length of 0 leaves nothing to record anew, and the event stays as
        // it is.
        if (levelManager.GetCurrentCameraAnimationAsset()?.Clip is not { Length: > 0 } origin) return;

        var result = Record(origin.Length);
        // Only the counts are compared, so props should name each property once. A shorter list
        // takes those properties from the new recording and the others from the old clip.
        if (props.Length != ALL_PROPERTIES.Length) result = cameraSystem.ReplaceProperties(origin, result.AnimationString, props);

        var animation = levelManager.GetRequiredTargetEvent().GetCameraAnimation()!;
        // The event's animation must point to the new file before the level manager is told of the
        // change.
        animation.Files = [new FileInfo(result.FilePath, FileType.MainFile, FileExtension.Null)];
        levelManager.ChangeCameraAnimation(animation, result.AnimationString);
        levelManager.Simulate(0);
        cameraSystem.Enable(false);
    }

    private CameraAnimationSavingResult Record(float length)
    {
        // Recorder and simulator share this clock, so the recording follows simulated time and not
        // the time the simulation takes.
        var (clip, clock) = (templatesManager.CurrentTemplateClip, new TimeSourceControl());
        cameraSystem.Simulate(clip, 0);
        cameraSystem.StartRecording(clock);
        try
        {
            cameraSystem.SetPlaybackSpeed(levelManager.GetRequiredTargetEvent().GetCameraController()!.TemplateSpeed.ToKilo());
            simulator.SimulateAllFrames(clip, length, clock);
            return cameraSystem.StopRecording(useUniqueName: true);
        }
        finally
        {
            // A recording that a full disk has left running would refuse the next take.
            cameraSystem.CancelRecording();
        }
    }
}
