using Extensions;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Assets;

namespace Modules.LevelManaging.Editing;

/// <summary>Makes a spawn position the point that the camera's positions are measured from.</summary>
public sealed class CameraAnchorManager(ICameraSystem cameraSystem)
{
    public void SetAnchor(ISetLocationAsset setLocationAsset, long characterSpawnPointId)
    {
        var spawnPosition = setLocationAsset.RepresentedModel.GetSpawnPositions().First(position => position.Id == characterSpawnPointId);
        cameraSystem.SetCameraAnchor(setLocationAsset.GetCharacterSpawnPositionTransform(spawnPosition.EngineGuid));
    }
}
