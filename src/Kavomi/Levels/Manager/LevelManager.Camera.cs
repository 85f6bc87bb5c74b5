/*
 * Passes camera requests on to the object that carries them out: surroundings changes the camera
 * animation, while camera handles frames, teaser clips, focus and output. GetActiveCamera searches
 * the active set locations and GetCurrentEventCamera all loaded ones, so the second can find a
 * camera where the first gives null.
 */
using Engine.Rendering;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Editing.LevelManagement;

// The camera of the target event.
internal sealed partial class LevelManager
{
    public Camera? GetActiveCamera() => GetCurrentActiveSetLocationAsset()?.Camera;

    public Camera? GetCurrentEventCamera() => assetManager.GetAllLoadedAssets<ISetLocationAsset>().FirstOrDefault()?.Camera;

    public void ChangeCameraAnimation(CameraAnimationFullInfo next, string animationString) =>
        surroundings.ChangeCameraAnimation(next, animationString);

    public void PutCameraOnFirstCameraAnimationFrame() => camera.PutOnFirstFrame();

    public void PutCameraOnLastCameraAnimationFrame() => camera.PutOnLastFrame();

    public void StopCameraAnimation() => camera.StopAnimation();

    public void PlayTeaserClip(long templateId) => camera.PlayTeaser(templateId);

    public void RefreshCameraGroupFocus() => camera.RefreshGroup();

    public CameraAnimationFrame GetCurrentCameraAnimationFirstFrame() => camera.FirstFrame;

    public CameraAnimationFrame GetCurrentCameraAnimationLastFrame() => camera.LastFrame;

    public CameraAnimationFrame? GetPreviousEventCameraAnimationLastFrame() => camera.PreviousEventLastFrame;

    /// <summary>
    /// Needs an active set location and throws before anything is rendered elsewhere when there is
    /// none. A null texture is passed on like any other.
    /// </summary>
    public void ApplyRenderTextureToSetLocationCamera(RenderTexture? renderTexture) =>
        camera.Show(GetActiveCamera() ?? throw new InvalidOperationException("No set location is shown"), renderTexture);

    public void SetupCameraFocusAnimationCurve(long? genderId = null) => camera.SetupFocusCurve(genderId);
}
