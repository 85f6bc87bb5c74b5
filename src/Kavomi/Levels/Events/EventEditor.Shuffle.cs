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

    /// <returns>The kinds that were shuffled; none when the set location could not be changed.</returns>
    private async Task<DbModelType[]> RunShuffle(
        ShuffleAssets kinds, EventShuffleResult result, SetLocationFullInfo[] setLocations, BodyAnimationInfo[] bodyAnimations)
    {
        shuffleSelector.Setup(new ShuffleContext(result, Target));
        var types = new List<DbModelType>();
        if (kinds.HasFlag(ShuffleAssets.SetLocation))
        {
            if (!await ShuffleSetLocation(result, setLocations)) return [];

            types.Add(DbModelType.SetLocation);
        }

        if (kinds.HasFlag(ShuffleAssets.BodyAnimation))
        {
            await ShuffleBodyAnimations(result, bodyAnimations);
            types.Add(DbModelType.BodyAnimation);
        }

        return [.. types];
    }

    private Task<bool> ShuffleSetLocation(EventShuffleResult result, SetLocationFullInfo[] setLocations)
    {
        var staysHere = result.SetLocationId == Target.GetSetLocationId();
        var setLocation = staysHere ? Target.GetSetLocation() : setLocations.First(each => each.Id == result.SetLocationId);
        RequireSpawnPositions(setLocation);

        var spawnPosition = setLocation.GetSpawnPositions().First(each => each.Id == result.Characters[0].CharacterSpawnPositionId);
        return staysHere
            ? RunSpawnPositionChange(spawnPosition, allowChangingAnimations: false, null)
            : RunSetLocationChange(setLocation, spawnPosition, null, allowChangingAnimations: false, shuffleSelector);
    }

    private async Task ShuffleBodyAnimations(EventShuffleResult result, BodyAnimationInfo[] bodyAnimations)
    {
        foreach (var character in result.Characters)
        {
            var animation = bodyAnimations.First(each => each.Id == character.BodyAnimationId);
            await ChangeBodyAnimation(animation, [.. Target.CharacterController.GetControllersByCharacterId(character.CharacterId)]);
        }
    }
}
