using Engine.Rendering;
using Modules.CameraSystem.CameraSystemCore;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>The camera of the target event.</summary>
public interface ICameraControl
{
    void PutCameraOnLastCameraAnimationFrame();
    void PutCameraOnFirstCameraAnimationFrame();
    void StopCameraAnimation();
    void PlayTeaserClip(long templateId);

    /// <summary>The camera of the set location that is shown.</summary>
    Camera? GetActiveCamera();

    /// <summary>The camera of the first loaded set location, shown or not.</summary>
    Camera? GetCurrentEventCamera();

    void RefreshCameraGroupFocus();

    /// <summary>Needs the target event's camera animation to be loaded, as does the last frame.</summary>
    CameraAnimationFrame GetCurrentCameraAnimationFirstFrame();

    CameraAnimationFrame GetCurrentCameraAnimationLastFrame();
    CameraAnimationFrame? GetPreviousEventCameraAnimationLastFrame();

    /// <summary>Frames characters by their race; without a gender, by that of the level's first character.</summary>
    void SetupCameraFocusAnimationCurve(long? genderId = null);
}
