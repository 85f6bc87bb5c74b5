/*
 * Sets the horizontal axis to the sum of two angles: the one that shows the focused character from
 * the front, and the offset its formation asks for. Without a target character or its loaded
 * asset, the camera stays as it is.
 */
using Extensions;
using Modules.AssetsManaging;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Assets;

namespace Modules.LevelManaging.Editing.CameraManaging;

/// <summary>Turns the camera to the side from which the focused character of a formation is best seen.</summary>
internal sealed class CameraSpawnFormationControl(
    ICameraSystem cameraSystem, EventChanges changes, IAssetManager assetManager, ISpawnFormationCameraAngleProvider angleProvider)
{
    public void PutCameraOnDefaultPosition(long spawnFormationId, int focusedCharacterSeqNumber)
    {
        if (changes.Target?.GetTargetCharacterController() is not { } controller) return;
        if (assetManager.GetActiveAssetOfType<ICharacterAsset>(controller.CharacterId) is not { } character) return;

        var front = cameraSystem.GetXAxisValueToFocusOnPoint(character.SceneObject.Transform);
        // With the front at 30 and a view angle of 40 from the right, the axis becomes 30 - 40 =
        // -10.
        cameraSystem.Set(CameraAnimationProperty.AxisX, front + angleProvider.GetAngle(spawnFormationId, focusedCharacterSeqNumber));
    }
}
