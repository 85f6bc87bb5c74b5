/*
 * Chooses what the camera follows and looks at by the target sequence number of an event. A
 * negative number stands for the whole group, whose members are set before the group objects
 * become the targets; any other leads through the controller with that number to the character's
 * asset. RefreshCameraGroupPosition renews the members alone and leaves the targets as they are.
 */
using Models;
using Modules.CameraSystem.CameraSystemCore;

namespace Modules.LevelManaging.Editing;

/// <summary>Points the camera at the target character of an event, or at all of its characters.</summary>
public sealed class CameraFocusManager(ICameraSystem cameraSystem, EventAssetsProvider eventAssetsProvider)
{
    public void UpdateCameraFocus(Event targetEvent, bool recenter)
    {
        if (targetEvent.TargetCharacterSequenceNumber < 0)
        {
            RefreshCameraGroupPosition(targetEvent);
            var lookAt = cameraSystem.GetLookAtTargetGroupSceneObject();
            cameraSystem.SetTargets(lookAt, cameraSystem.GetFollowTargetGroupSceneObject(), recenter);
            return;
        }

        var controller = targetEvent.CharacterController
            .First(each => each.ControllerSequenceNumber == targetEvent.TargetCharacterSequenceNumber);
        var character = eventAssetsProvider.GetCharacters(targetEvent).First(each => each.Id == controller.CharacterId);
        cameraSystem.SetTargets(character.LookAtBoneSceneObject, character.SceneObject, recenter);
    }

    public void RefreshCameraGroupPosition(Event ev)
    {
        var characters = eventAssetsProvider.GetCharacters(ev);
        // A character without a look-at bone is looked at through its scene object.
        cameraSystem.SetLookAtGroupMembers([.. characters.Select(each => (each.LookAtBoneSceneObject ?? each.SceneObject).Transform)]);
        cameraSystem.SetFollowGroupMembers([.. characters.Select(each => each.SceneObject.Transform)]);
    }
}
