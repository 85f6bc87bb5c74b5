/*
 * Applies a shuffle result to the target event as a move to another set location, a move within
 * the present one, or new body animations alone. RunShuffle chooses the path and returns the kinds
 * that changed. Shuffle catches what it throws and still calls back, then with no kinds.
 */
using Extensions;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Shuffle;

namespace Modules.LevelManaging.Editing;

internal sealed partial class EventEditor
{
    public async void Shuffle(
        ShuffleAssets assetTypesFlag, EventShuffleResult shuffleResult, SetLocationFullInfo[] setLocations,
        BodyAnimationInfo[] bodyAnimations, SetLocationChanged? callback)
    {
        DbModelType[] types;
        try
        {
            types = await RunShuffle(assetTypesFlag, shuffleResult, setLocations, bodyAnimations);
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            types = [];
        }

        callback?.Invoke(types.Contains(DbModelType.SetLocation) ? FindSetLocationAsset() : null, types);
    }

    /// <returns>The kinds that were shuffled; none when that has failed or was dropped.</returns>
    private async Task<DbModelType[]> RunShuffle(
        ShuffleAssets kinds, EventShuffleResult result, SetLocationFullInfo[] setLocations, BodyAnimationInfo[] bodyAnimations)
    {
        var ev = Target;
        animationModels.Remember(bodyAnimations);
        Func<SelectedAnimations>? selectAnimations = kinds.HasFlag(ShuffleAssets.BodyAnimation) ? Select : null;
        // The position of the first character stands for the whole event. An empty list throws
        // here, which Shuffle logs.
        var spawnPositionId = result.Characters[0].CharacterSpawnPositionId;
        var staysHere = result.SetLocationId == ev.GetSetLocationId();
        // Without the SetLocation flag, or with location and position both unchanged, only
        // animations are left to change. If the BodyAnimation flag is missing too, nothing runs
        // and the result is empty.
        if (!kinds.HasFlag(ShuffleAssets.SetLocation) || (staysHere && spawnPositionId == ev.CharacterSpawnPositionId))
        {
            var isWritten = selectAnimations is not null && await bodyAnimationChanger.Run(selectAnimations);
            return isWritten ? [DbModelType.BodyAnimation] : [];
        }

        var setLocation = staysHere ? ev.GetSetLocation() : setLocations.First(each => each.Id == result.SetLocationId);
        RequireSpawnPositions(setLocation);
        var spawnPosition = setLocation.GetSpawnPositions().First(each => each.Id == spawnPositionId);
        var alsoChanged = staysHere
            ? await spawnPointChanger.Run(spawnPosition, selectAnimations)
            : await setLocationChanger.Run(setLocation, spawnPosition, selectAnimations) is ({ }, var others) ? others : null;
        // SetLocation is listed even when only the position within it changed, so Shuffle looks up
        // the asset for the callback in both cases.
        return alsoChanged is null ? [] : [DbModelType.SetLocation, .. alsoChanged];

        SelectedAnimations Select()
        {
            shuffleSelector.Setup(new ShuffleContext(result, ev));
            return shuffleSelector.Select();
        }
    }
}
