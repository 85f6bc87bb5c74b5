using Engine.Rendering;
using Extensions;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Editing.LevelManagement;

// The camera of the target event.
internal sealed partial class LevelManager
{
    private RecordedCameraAnimationClip CurrentCameraClip =>
        GetCurrentCameraAnimationAsset()?.Clip ?? throw new InvalidOperationException("The event's camera animation is not loaded");

    public Camera? GetActiveCamera() => GetCurrentActiveSetLocationAsset()?.Camera;

    public Camera? GetCurrentEventCamera() => assetManager.GetAllLoadedAssets<ISetLocationAsset>().FirstOrDefault()?.Camera;

    public void ChangeCameraAnimation(CameraAnimationFullInfo next, string animationString) =>
        eventEditor.ChangeCameraAnimation(next, animationString);

    public void PutCameraOnFirstCameraAnimationFrame()
    {
        if (assetManager.GetActiveAssets<ICameraAnimationAsset>() is [{ Clip: { } clip }, ..]) cameraSystem.SetCameraOnStartPosition(clip);
    }

    public void PutCameraOnLastCameraAnimationFrame()
    {
        if (GetCurrentCameraAnimationAsset() is null) return;

        var lastFrame = GetCurrentCameraAnimationLastFrame();
        cameraSystem.Simulate(lastFrame);
        cameraTemplatesManager.SetStartFrameForTemplates(lastFrame);
    }

    public void StopCameraAnimation() => cameraSystem.StopAnimation(returnToStartPosition: true);

    public void PlayTeaserClip(long templateId) =>
        cameraSystem.PlayTemplate(cameraTemplatesManager.GetTemplateClipById(templateId), TemplatePlayingMode.Teaser);

    public void RefreshCameraGroupFocus() => cameraFocusManager.RefreshCameraGroupPosition(TargetEvent);

    public CameraAnimationFrame GetCurrentCameraAnimationFirstFrame() => CurrentCameraClip.GetFrame(0);

    public CameraAnimationFrame GetCurrentCameraAnimationLastFrame() => CurrentCameraClip.GetNearestFrame(TargetEvent.Length.ToSeconds());

    public CameraAnimationFrame? GetPreviousEventCameraAnimationLastFrame() =>
        previousEventLastCameraFrameProvider.GetPreviousEventCameraAnimationLastFrame(CurrentLevel, TargetEvent);

    public void ApplyRenderTextureToSetLocationCamera(RenderTexture? renderTexture)
    {
        var camera = GetActiveCamera() ?? throw new InvalidOperationException("No set location is shown");
        camera.Target = renderTexture;
        camera.ApplyAspectRatioFromRenderTextureImmediate();
        RefreshAssetsOnScene(DbModelType.Caption);
    }

    public void SetupCameraFocusAnimationCurve(long? genderId = null)
    {
        genderId ??= (CurrentLevel?.GetFirstEvent() ?? eventEditor.TargetEvent)?.GetFirstCharacterController()?.Character.GenderId;
        if (genderId is not { } gender) return;

        var race = _metadataStartPack.GetRaceByGenderId(gender) ?? throw new InvalidOperationException($"No race has the gender {gender}");
        cameraSystem.SetFocusPointAdjustmentCurve(cameraFocusAnimationCurveProvider.GetAnimationCurve(race.Id));
    }

    private void SetupCameraOnDefaultPosition()
    {
        if (TargetEvent.CharacterSpawnPositionFormationId is { } formationId)
            cameraSpawnFormationControl.PutCameraOnDefaultPosition(formationId, eventEditor.TargetCharacterSequenceNumber);
    }
}
