using Extensions;
using Models;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.CameraManaging;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Editing;

/// <summary>Gives the camera system the camera of an event's set location, and sets it as the event has it.</summary>
internal sealed class EventCameraSetup(
    ICameraSystem cameraSystem, ICameraTemplatesManager templatesManager, CameraSettingProvider settingProvider,
    CameraAnchorManager anchorManager, CameraFocusManager focusManager)
{
    public void Setup(Event ev, ISetLocationAsset setLocation, bool refocusCamera)
    {
        var spawnPosition = ev.GetSpawnPositions().First(position => position.Id == ev.CharacterSpawnPositionId);
        TakeCamera(setLocation, spawnPosition);
        cameraSystem.SetHeadingBias(setLocation.GetCharacterSpawnPositionTransform(spawnPosition.EngineGuid).EulerAngles.Y);
        if (ev.GetCameraController() is { } controller) Apply(controller);

        anchorManager.SetAnchor(setLocation, spawnPosition.Id);
        focusManager.UpdateCameraFocus(ev, refocusCamera);

        // A camera that does not follow still stands where its target of the event before is.
        cameraSystem.UpdateFollowingState();
        cameraSystem.EnableCameraRendering(true);
    }

    /// <summary>The camera may go as far as the room around the spawn position allows.</summary>
    public void TakeCamera(ISetLocationAsset setLocation, CharacterSpawnPositionInfo spawnPosition)
    {
        cameraSystem.SetCameraComponents(setLocation.Camera, setLocation.RigBrain);
        cameraSystem.ChangeCameraSetting(settingProvider.GetSettingWithSpawnPositionId(spawnPosition.SpawnPositionSpaceSizeId));
    }

    /// <summary>In a room of another size, the distance that fitted the former one shows too little or too much.</summary>
    public void ChangeDistance(Event ev, CharacterSpawnPositionInfo former, CharacterSpawnPositionInfo next)
    {
        if (former.SpawnPositionSpaceSizeId != next.SpawnPositionSpaceSizeId)
        {
            var setting = settingProvider.GetSettingWithSpawnPositionId(next.SpawnPositionSpaceSizeId);
            cameraSystem.Set(CameraAnimationProperty.OrbitRadius, setting.OrbiRadiusStart);
            if (ev.IsGroupFocus()) cameraSystem.Set(CameraAnimationProperty.FieldOfView, setting.FoVStart);
        }

        ShowCast(ev);
    }

    /// <summary>
    /// Whenever a group in focus stands in another way, the camera steps back until nobody is cut off, and its moves begin there.
    /// </summary>
    public void ShowCast(Event ev)
    {
        if (!ev.IsGroupFocus()) return;

        focusManager.RefreshCameraGroupPosition(ev);
        var former = GroupView.Of(cameraSystem);
        GroupView.Show(cameraSystem);
        if (GroupView.Of(cameraSystem) != former) templatesManager.SaveCurrentCameraStateAsStartFrameForTemplates();
    }

    private void Apply(CameraController controller)
    {
        cameraSystem.SetPlaybackSpeed(controller.TemplateSpeed.ToKilo());
        cameraSystem.SetFocusDistance(controller.StartFocusDistance.ToKilo());
        cameraSystem.SetNoiseProfile(controller.CameraNoiseSettingsIndex);
        cameraSystem.SetFollow(controller.FollowAll);
        cameraSystem.SetLookAt(controller.IsLookAtOn());
    }
}
