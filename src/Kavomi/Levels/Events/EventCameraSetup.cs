using Extensions;
using Models;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.CameraManaging;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Editing;

/// <summary>
/// Gives the camera system the camera of an event's set location, and sets it as the event has it. Whatever changes the cast later, it is
/// decided here what the camera looks at then.
/// </summary>
internal sealed class EventCameraSetup(
    ICameraSystem cameraSystem, ICameraTemplatesManager templatesManager, CameraSettingProvider settingProvider,
    CameraAnchorManager anchorManager, CameraFocusManager focusManager, CameraSpawnFormationControl formationControl)
{
    /// <summary>Whoever is there stands elsewhere after each of these.</summary>
    private static readonly DbModelType[] PLACING =
        [DbModelType.SpawnFormation, DbModelType.CharacterSpawnPosition, DbModelType.SetLocation];

    /// <summary>As the camera has shown them last.</summary>
    private Cast _cast;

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
        _cast = Cast.Of(ev);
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
        if (former.SpawnPositionSpaceSizeId == next.SpawnPositionSpaceSizeId) return;

        var setting = settingProvider.GetSettingWithSpawnPositionId(next.SpawnPositionSpaceSizeId);
        cameraSystem.Set(CameraAnimationProperty.OrbitRadius, setting.OrbiRadiusStart);
        if (ev.IsGroupFocus()) cameraSystem.Set(CameraAnimationProperty.FieldOfView, setting.FoVStart);
    }

    /// <summary>The user has chosen somebody else, or all of them.</summary>
    public void ShowFocus(Event ev)
    {
        _cast = Cast.Of(ev);
        ShowGroup(ev);
        TurnToFormation(ev);
    }

    [Inject]
    private void FollowCast(EventChanges changes)
    {
        changes.Written += kind => OnChanged(changes.Target!, kind);
        changes.Arranged += () => OnArranged(changes.Target!);
    }

    /// <summary>Wherever somebody joins, leaves, dresses or goes, the camera looks at those who are there now.</summary>
    private void OnChanged(Event ev, DbModelType kind)
    {
        var former = _cast;
        _cast = Cast.Of(ev);
        if (kind is DbModelType.Character or DbModelType.Outfit) focusManager.UpdateCameraFocus(ev, recenter: false);

        // Of the moves only those for several gather the cast anew.
        var isGathered = kind switch
        {
            DbModelType.BodyAnimation => _cast.FormationId != former.FormationId,
            DbModelType.SpawnFormation => _cast.FormationId != former.FormationId || !former.IsTogether,
            _ => false,
        };

        // One who takes another's place stands where that one stood, and the camera stays as the user has put it.
        if (isGathered || _cast.Count != former.Count || PLACING.Contains(kind)) ShowGroup(ev);
        if (isGathered) TurnToFormation(ev);
        if (_cast.Count < former.Count) ComeNear(ev);
    }

    /// <summary>The camera stays with the number in focus, which another one may have now.</summary>
    private void OnArranged(Event ev)
    {
        var former = _cast;
        _cast = Cast.Of(ev);
        if (_cast.FocusId != former.FocusId) focusManager.UpdateCameraFocus(ev, recenter: false);
        if (_cast.SpawnPositionId == former.SpawnPositionId) return;

        cameraSystem.UpdateFollowingState();
        cameraSystem.RecenterFocus();
    }

    /// <summary>
    /// Whenever a group in focus stands in another way, the camera steps back until nobody is cut off, and its moves begin there.
    /// </summary>
    private void ShowGroup(Event ev)
    {
        if (!ev.IsGroupFocus()) return;

        focusManager.RefreshCameraGroupPosition(ev);
        var former = GroupView.Of(cameraSystem);
        GroupView.Show(cameraSystem);
        if (GroupView.Of(cameraSystem) != former) templatesManager.SaveCurrentCameraStateAsStartFrameForTemplates();
    }

    /// <summary>One in focus is shown from the side that suits the formation.</summary>
    private void TurnToFormation(Event ev)
    {
        if (ev.CharacterSpawnPositionFormationId is { } formationId)
            formationControl.PutCameraOnDefaultPosition(formationId, ev.TargetCharacterSequenceNumber);
    }

    /// <summary>Whoever is left would be small in the picture of the former group, and beside its middle.</summary>
    private void ComeNear(Event ev)
    {
        if (cameraSystem.GetCurrentCameraSetting() is not { } setting) return;

        var view = _cast.Count == 1 ? new GroupView(setting.FoVStart, setting.OrbiRadiusStart)
            : ev.IsGroupFocus() ? GroupView.Find(cameraSystem)
            : null;
        if (view is not { } next) return;

        cameraSystem.RecenterFocus();
        if (GroupView.Of(cameraSystem).Reach > next.Reach) next.PutCamera(cameraSystem);
        templatesManager.SaveCurrentCameraStateAsStartFrameForTemplates();
    }

    private void Apply(CameraController controller)
    {
        cameraSystem.SetPlaybackSpeed(controller.TemplateSpeed.ToKilo());
        cameraSystem.SetFocusDistance(controller.StartFocusDistance.ToKilo());
        cameraSystem.SetNoiseProfile(controller.CameraNoiseSettingsIndex);
        cameraSystem.SetFollow(controller.FollowAll);
        cameraSystem.SetLookAt(controller.IsLookAtOn());
    }

    /// <param name="Count">How many there are.</param>
    /// <param name="FormationId">That of the event, also while they are spread.</param>
    /// <param name="IsTogether">Whether they share one spawn position.</param>
    /// <param name="FocusId">Whom the camera follows; none for the group.</param>
    /// <param name="SpawnPositionId">That of the event.</param>
    private readonly record struct Cast(int Count, long? FormationId, bool IsTogether, long? FocusId, long SpawnPositionId)
    {
        public static Cast Of(Event ev) => new(
            ev.CharactersCount(), ev.CharacterSpawnPositionFormationId, ev.AreCharactersOnTheSameSpawnPosition(),
            ev.GetTargetCharacterController()?.CharacterId, ev.CharacterSpawnPositionId);
    }
}
