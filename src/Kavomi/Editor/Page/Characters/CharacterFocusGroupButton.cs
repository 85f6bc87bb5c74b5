using Extensions;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Editing.LevelManagement;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Frames all characters together.</summary>
public sealed class CharacterFocusGroupButton : CharacterFocusButtonBase
{
    [Inject] private ICameraTemplatesManager _templatesManager = null!;

    private CameraZoomOutHelper ZoomOutHelper => field ??= new CameraZoomOutHelper(CameraSystem);

    public override int TargetSequenceNumber => EventExtensions.GROUP;

    public override void FocusOnTarget() => CameraSystem.SetGroupTargets(recenter: false);

    public override void SetSelected(bool isSelected)
    {
        base.SetSelected(isSelected);
        if (isSelected) ZoomOutHelper.ZoomOut();
    }

    /// <summary>Steps back until all are in the picture; the next take begins there.</summary>
    public void FrameGroup()
    {
        if (!IsSelected) return;

        GroupView.Show(CameraSystem);
        _templatesManager.SaveCurrentCameraStateAsStartFrameForTemplates();
    }

    public void UpdateTargetGroups() => LevelManager.RefreshCameraGroupFocus();

    /// <summary>A group has no front of its own, so it takes that of the spawn position.</summary>
    public void UpdateGroupTargetRotation()
    {
        if (LevelManager.GetTargetEventSetLocationAsset() is not { } setLocation) return;

        var spawnPosition = LevelManager.GetRequiredTargetEvent().CurrentCharacterSpawnPosition();
        if (setLocation.GetCharacterSpawnPositionTransform(spawnPosition.EngineGuid) is not { } anchor) return;

        CameraSystem.GetRigLookAtTargetGroup().Transform.Rotation = anchor.Rotation;
        CameraSystem.GetRigFollowTargetGroup().Transform.Rotation = anchor.Rotation;
    }
}
