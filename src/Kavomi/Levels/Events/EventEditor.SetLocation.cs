using Extensions;
using Models;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Modules.LevelManaging.Editing;

internal sealed partial class EventEditor
{
    public event Action<long?>? SpawnFormationSetup;

    public event Action<long?>? SpawnFormationChanged;

    public event Action<ISetLocationAsset?>? SetLocationChangeFinished;

    private bool HasDefaultSpawnFormation =>
        Target.CharacterSpawnPositionFormationId == formationProvider.GetDefaultSpawnFormationId(Target);

    public void ChangeSetLocation(
        SetLocationFullInfo nextLocation, long? nextSpawnPointId, SetLocationChanged? onCompleted,
        bool allowChangingAnimations = true, bool recenterCamera = true)
    {
        RequireSpawnPositions(nextLocation);
        var spawnPosition = (nextSpawnPointId is { } id ? nextLocation.GetSpawnPosition(id) : null)
            ?? GetRecommendedSpawnPosition(nextLocation)
            ?? nextLocation.GetDefaultSpawnPosition();
        spawnPositionSelector.Setup(new ChangingSpawnPositionContext(Target, Target.GetSetLocation(), nextLocation, spawnPosition.Id));
        Forget(RunSetLocationChange(nextLocation, spawnPosition, onCompleted, allowChangingAnimations, spawnPositionSelector));
    }

    public void ChangeCharacterSpawnPosition(
        CharacterSpawnPositionInfo spawnPosition, bool allowChangingAnimations, Action<DbModelType[]>? callback = null) =>
        Forget(RunSpawnPositionChange(spawnPosition, allowChangingAnimations, callback));

    public void ApplyCharacterSpawnFormation(CharacterSpawnPositionFormation nextFormation)
    {
        if (Target.CharacterSpawnPositionFormationId == nextFormation.Id && Target.AreCharactersOnTheSameSpawnPosition()) return;

        formationChanger.Run(nextFormation.Id, Target);
        OnSpawnFormationChanged();
    }

    public void RefreshCharactersOnSpawnPosition()
    {
        if (Target.AreCharactersOnTheSameSpawnPosition()) RestoreFormation(Target);
        else FindSetLocationAsset()?.PlaceEach(Target, assetManager.GetAllLoadedAssets<ICharacterAsset>());
    }

    /// <summary>An error of the task reaches the log.</summary>
    private static async void Forget(Task task) => await task;

    private static void RequireSpawnPositions(SetLocationFullInfo setLocation)
    {
        if (setLocation.CharacterSpawnPosition is { Count: > 0 }) return;

        throw new InvalidOperationException($"SetLocation {setLocation.Name} has no spawn positions");
    }

    private Task<bool> RunSetLocationChange(
        SetLocationFullInfo setLocation, CharacterSpawnPositionInfo spawnPosition, SetLocationChanged? onCompleted,
        bool allowChangingAnimations, IBodyAnimationSelector selector)
    {
        var keepFormation = ShouldKeepSpawnFormationOnChangingSpawnPoint(Target.CurrentCharacterSpawnPosition(), spawnPosition);
        Func<SelectedAnimations>? selectAnimations = allowChangingAnimations ? selector.Select : null;
        return setLocationChanger.Run(Target, setLocation, spawnPosition, selectAnimations, keepFormation, (asset, updatedTypes) =>
        {
            FinishMove(keepFormation);
            onCompleted?.Invoke(asset, updatedTypes);
            SetLocationChangeFinished?.Invoke(asset);
        });
    }

    private async Task<bool> RunSpawnPositionChange(
        CharacterSpawnPositionInfo spawnPosition, bool allowChangingAnimations, Action<DbModelType[]>? callback)
    {
        // The user has chosen within the set location that is shown, so one that is still loading is no longer wanted.
        setLocationChanger.Reset();
        if (spawnPosition.Id == Target.CharacterSpawnPositionId)
        {
            callback?.Invoke([]);
            return true;
        }

        var setLocation = Target.GetSetLocation();
        spawnPositionSelector.Setup(new ChangingSpawnPositionContext(Target, setLocation, setLocation, spawnPosition.Id));
        var keepFormation = ShouldKeepSpawnFormationOnChangingSpawnPoint(Target.CurrentCharacterSpawnPosition(), spawnPosition);
        var animations = allowChangingAnimations ? spawnPositionSelector.Select() : null;
        return await spawnPointChanger.RunAsync(spawnPosition, Target, animations, keepFormation, updatedTypes =>
        {
            FinishMove(keepFormation);
            callback?.Invoke(updatedTypes);
        });
    }

    private void FinishMove(bool keepFormation)
    {
        notUsedAssetsUnloader.UnloadNotUsedAssets([Target]);
        if (keepFormation) return;

        Target.CharacterSpawnPositionFormationId = formationProvider.GetDefaultSpawnFormationId(Target);
        if (Target.IsFormationApplied()) RestoreFormation(Target);
    }

    private void RestoreFormation(Event ev)
    {
        if (ev.AreCharactersOnTheSameSpawnPosition()) formationChanger.Run(ev.CharacterSpawnPositionFormationId, ev);
    }

    private void OnSpawnFormationChanged()
    {
        SpawnFormationSetup?.Invoke(Target.CharacterSpawnPositionFormationId);
        SpawnFormationChanged?.Invoke(Target.CharacterSpawnPositionFormationId);
    }

    private ISetLocationAsset? FindSetLocationAsset() =>
        assetManager.GetAllLoadedAssets<ISetLocationAsset>().FirstOrDefault(asset => asset.Id == Target.GetSetLocationId());

    /// <summary>One where the target character can go on with what it does.</summary>
    private CharacterSpawnPositionInfo? GetRecommendedSpawnPosition(SetLocationFullInfo setLocation)
    {
        var movementTypeId = Target.GetTargetCharacterController()?.GetBodyAnimation()?.MovementTypeId
            ?? Target.CurrentCharacterSpawnPosition().MovementTypeId;
        return setLocation.GetSpawnPositions()
            .Where(position => position.AvailableForSelection && position.MovementTypeId == movementTypeId)
            .OrderByDescending(position => position.IsDefault)
            .FirstOrDefault();
    }

    private bool ShouldKeepSpawnFormationOnChangingSpawnPoint(CharacterSpawnPositionInfo previous, CharacterSpawnPositionInfo next)
    {
        if (next.MovementTypeId is not { } nextTypeId) return true;
        if (!GetMovementType(nextTypeId).SupportFormation) return false;
        if (previous.MovementTypeId is not { } previousTypeId) return true;
        if (previousTypeId == nextTypeId && HasDefaultSpawnFormation) return false;

        return GetMovementType(previousTypeId).SupportFormation;
    }

    private MovementType GetMovementType(long id) => metadata.MetadataStartPack!.MovementTypes.First(type => type.Id == id);
}
