/*
 * Ties a body animation button to one character, set through Init. A click makes that character
 * the edited and targeted one, points the camera at it and then lets the base class open the
 * selector and log its own event.
 */
using Modules.Amplitude;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Editing.LevelManagement;

namespace UIManaging.Pages.LevelEditor.AssetButtons;

/// <summary>Turns the camera to one character, and opens the moves for that one.</summary>
public sealed class CharacterAnimationButton : BodyAnimationAssetButton
{
    [Inject] private ILevelCharactersManager _levelManager = null!;
    [Inject] private ICameraSystem _cameraSystem = null!;

    private int _characterSequenceNumber;

    public void Init(int characterSequenceNumber) => _characterSequenceNumber = characterSequenceNumber;

    protected override void OnClickHandler()
    {
        _levelManager.EditingCharacterSequenceNumber = _characterSequenceNumber;
        _levelManager.TargetCharacterSequenceNumber = _characterSequenceNumber;
        AmplitudeManager.LogCharacterFocusChanged(_characterSequenceNumber);
        SwitchCharacterCameraFocus();
        base.OnClickHandler();
    }

    private void SwitchCharacterCameraFocus()
    {
        // Read after the click handler has set the target number. Without an asset, or without one
        // of its two objects, the camera's group target fills that gap.
        var character = _levelManager.TargetCharacterAsset;
        _cameraSystem.SetTargets(
            character?.LookAtBoneSceneObject ?? _cameraSystem.GetLookAtTargetGroupSceneObject(),
            character?.SceneObject ?? _cameraSystem.GetFollowTargetGroupSceneObject(),
            recenter: false);
    }
}
