/*
 * Reads the recorded camera move of the target event and puts the camera, and the templates that
 * continue from it, on its first or last frame. The event and its loaded animation come from the
 * scene object; the camera system does the moving and the templates manager remembers the frame
 * that a template starts from. Frames can be read only while the animation is loaded, whereas
 * LoadClip fetches the move of any given event by itself. The remaining methods set up focus and
 * picture, and clean up.
 */
using Engine.Rendering;
using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.AssetsManaging.LoadArgs;
using Modules.AssetsStoraging.Core;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.CameraManaging;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>Puts the camera where the moves of the level's events begin and end.</summary>
internal sealed class TargetEventCamera(
    TargetEventScene scene, IContext context, ICameraSystem cameraSystem, ICameraTemplatesManager templatesManager,
    IAssetManager assetManager, IMetadataProvider metadata, PreviousEventLastCameraFrameProvider previousEventLastCameraFrameProvider,
    CameraFocusManager focusManager, ICameraFocusAnimationCurveProvider focusCurveProvider)
{
    /// <summary>
    /// Null without an event, without a camera controller, or while the animation is not loaded.
    /// PutOnLastFrame relies on this to do nothing, while the frame properties throw.
    /// </summary>
    public ICameraAnimationAsset? Animation =>
        scene.HasEvent ? scene.FindLoaded<ICameraAnimationAsset>(scene.Event.GetCameraController()?.CameraAnimationId) : null;

    /// <summary>Needs the event's camera animation to be loaded, as does the last frame.</summary>
    public CameraAnimationFrame FirstFrame => Clip.GetFrame(0);

    /// <summary>
    /// The event's length is converted to seconds to look up the clip, and the nearest frame is
    /// taken, since the end need not fall exactly on one.
    /// </summary>
    public CameraAnimationFrame LastFrame => Clip.GetNearestFrame(scene.Event.Length.ToSeconds());

    public CameraAnimationFrame? PreviousEventLastFrame =>
        previousEventLastCameraFrameProvider.GetPreviousEventCameraAnimationLastFrame(context.GetRequiredLevel(), scene.Event);

    private RecordedCameraAnimationClip Clip =>
        Animation?.Clip ?? throw new InvalidOperationException("The event's camera animation is not loaded");

    public void PutOnFirstFrame()
    {
        // Goes by the first active animation, not by the target event, and does nothing when none
        // is active or it has no clip.
        if (assetManager.GetActiveAssets<ICameraAnimationAsset>() is [{ Clip: { } clip }, ..]) cameraSystem.SetCameraOnStartPosition(clip);
    }

    public void PutOnLastFrame()
    {
        if (Animation is null) return;

        // Read once, as each read searches the loaded assets and the clip again. The templates get
        // the same frame, so a template move starts where this one ended.
        var lastFrame = LastFrame;
        cameraSystem.Simulate(lastFrame);
        templatesManager.SetStartFrameForTemplates(lastFrame);
    }

    public void BeginAt(CameraAnimationClip clip)
    {
        templatesManager.SetStartFrameForTemplates(clip.GetFrame(0));
        cameraSystem.Simulate(clip, 0);
    }

    /// <summary>The event's recorded move, also when the event is not in the scene. Nothing when it cannot be had.</summary>
    public async Task<CameraAnimationClip?> LoadClip(Event ev)
    {
        if (ev.GetCameraAnimation() is not { } animation) return null;

        // Loaded deactivated, as only the clip is wanted. A failure is logged and ends as null
        // through the cast.
        var (asset, error) = await assetManager.LoadAsync(animation, new CameraAnimLoadArgs { DeactivateOnLoad = true });
        if (error is not null) Log.Warning(error);
        return (asset as ICameraAnimationAsset)?.Clip;
    }

    public void RefreshGroup() => focusManager.RefreshCameraGroupPosition(scene.Event);

    public void StopAnimation() => cameraSystem.StopAnimation(returnToStartPosition: true);

    public void PlayTeaser(long templateId) =>
        cameraSystem.PlayTemplate(templatesManager.GetTemplateClipById(templateId), TemplatePlayingMode.Teaser);

    public void Show(Camera camera, RenderTexture? picture)
    {
        // The target is set first because the aspect ratio is taken from it, and captions are
        // refreshed last, when the new ratio holds.
        camera.Target = picture;
        camera.ApplyAspectRatioFromRenderTextureImmediate();
        scene.Refresh(DbModelType.Caption);
    }

    /// <summary>Frames characters by their race; without a gender, by that of the level's first character.</summary>
    public void SetupFocusCurve(long? genderId)
    {
        // The target event stands in when there is no level or the level has no events. If no
        // gender is found either way, the curve stays as it is.
        var first = context.CurrentLevel?.GetFirstEvent() ?? (scene.HasEvent ? scene.Event : null);
        if ((genderId ?? first?.GetFirstCharacterController()?.Character.GenderId) is not { } gender) return;

        var race = metadata.MetadataStartPack!.GetRaceByGenderId(gender)
            ?? throw new InvalidOperationException($"No race has the gender {gender}");
        cameraSystem.SetFocusPointAdjustmentCurve(focusCurveProvider.GetAnimationCurve(race.Id));
    }

    public void CleanUp()
    {
        cameraSystem.CleanUp();
        cameraSystem.Enable(false);
        previousEventLastCameraFrameProvider.ClearCache();
    }

    /// <summary>
    /// Not awaited: callers go on at once and do not hear how it ended.
    /// </summary>
    public void DeleteFiles() => _ = cameraSystem.ClearCachedFilesAsync();
}
