/*
 * Moves the target event to another set location, spawn position or formation. ChangeSetLocation
 * settles the spawn position first and leaves loading and writing to the changer. The choice of
 * animations is handed over as a function, so it sees the event as it is when the changer calls
 * it. The public methods return nothing to wait for; success shows in the callbacks and the
 * formation events.
 */
using Extensions;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Modules.LevelManaging.Editing;

internal sealed partial class EventEditor
{
    public event Action<long?>? SpawnFormationSetup;

    public event Action<long?>? SpawnFormationChanged;

    public async void ChangeSetLocation(
        SetLocationFullInfo nextLocation, long? nextSpawnPointId, SetLocationChanged? onCompleted, bool allowChangingAnimations = true)
    {
        RequireSpawnPositions(nextLocation);
        // Tried in order: the position asked for, one that suits the movement of the target
        // character, then the default of the location.
        var spawnPosition = (nextSpawnPointId is { } id ? nextLocation.GetSpawnPosition(id) : null)
            ?? GetRecommendedSpawnPosition(nextLocation)
            ?? nextLocation.GetDefaultSpawnPosition();
        var selectAnimations = allowChangingAnimations ? SelectAnimationsFor(nextLocation, spawnPosition) : null;
        if (await setLocationChanger.Run(nextLocation, spawnPosition, selectAnimations) is ({ } asset, var alsoChanged))
            onCompleted?.Invoke(asset, alsoChanged);
    }

    public async void ChangeCharacterSpawnPosition(
        CharacterSpawnPositionInfo spawnPosition, bool allowChangingAnimations, Action<DbModelType[]>? callback = null)
    {
        var selectAnimations = allowChangingAnimations ? SelectAnimationsFor(Target.GetSetLocation(), spawnPosition) : null;
        if (await spawnPointChanger.Run(spawnPosition, selectAnimations) is { } alsoChanged) callback?.Invoke(alsoChanged);
    }

    public async void ApplyCharacterSpawnFormation(CharacterSpawnPositionFormation nextFormation)
    {
        var (ev, isNew) = (Target, false);
        await changes.Run(DbModelType.SpawnFormation, nextFormation.Id, () =>
        {
            isNew = ev.CharacterSpawnPositionFormationId != nextFormation.Id || !ev.AreCharactersOnTheSameSpawnPosition();
            if (isNew) formationChanger.Run(nextFormation.Id, ev);
        });
        // A change dropped before its write step leaves isNew false, so nobody is told of a
        // formation that was not applied.
        if (isNew) OnSpawnFormationChanged();
    }

    /// <summary>
    /// Refuses a null list and an empty one alike. It is called before a changer runs, so the event
    /// is still untouched when it throws.
    /// </summary>
    private static void RequireSpawnPositions(SetLocationFullInfo setLocation)
    {
        if (setLocation.CharacterSpawnPosition is { Count: > 0 }) return;

        throw new InvalidOperationException($"SetLocation {setLocation.Name} has no spawn positions");
    }

    /// <summary>Looks at the event only when it is called.</summary>
    private Func<SelectedAnimations> SelectAnimationsFor(SetLocationFullInfo setLocation, CharacterSpawnPositionInfo spawnPosition)
    {
        // The event is fixed here, but its set location and cast are read on the call. Setup has
        // to come directly before Select, which takes no arguments and works from the context
        // given there.
        var ev = Target;
        return () =>
        {
            spawnPositionSelector.Setup(new ChangingSpawnPositionContext(ev, ev.GetSetLocation(), setLocation, spawnPosition.Id));
            return spawnPositionSelector.Select();
        };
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
        // True sorts before false in descending order, so a default position wins. With A not
        // default and B default, both matching, B is taken; without a default, the first match
        // stays first because the sort is stable. No match gives null, and the caller goes on to
        // the default position.
        return setLocation.GetSpawnPositions()
            .Where(position => position.AvailableForSelection && position.MovementTypeId == movementTypeId)
            .OrderByDescending(position => position.IsDefault)
            .FirstOrDefault();
    }
}
