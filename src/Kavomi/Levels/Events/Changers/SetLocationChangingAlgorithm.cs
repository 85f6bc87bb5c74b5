using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.AssetsManaging.LoadArgs;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Editing;

/// <summary>Swaps the set location of an event. The old one is shown until the new one has loaded and everybody can move over.</summary>
internal sealed class SetLocationChangingAlgorithm(
    EventChanges changes, IAssetManager assetManager, ILayerManager layerManager, BodyAnimationForSpawnPositionLoader animationLoader,
    CharacterSpawnPointChangingAlgorithm spawnPointChanger)
{
    /// <param name="setLocation">The new one.</param>
    /// <param name="spawnPositionId">Where in it; null for where the cast can go on with what it does.</param>
    /// <param name="allowChangingAnimations">False leaves all body animations as they are.</param>
    /// <returns>No asset when the change has failed or was dropped.</returns>
    public Task<(ISetLocationAsset? Asset, DbModelType[] AlsoChanged)> Run(
        SetLocationFullInfo setLocation, long? spawnPositionId, bool allowChangingAnimations)
    {
        if (setLocation.CharacterSpawnPosition is not { Count: > 0 })
            throw new InvalidOperationException($"SetLocation {setLocation.Name} has no spawn positions");

        var spawnPosition = (spawnPositionId is { } id ? setLocation.GetSpawnPosition(id) : null)
            ?? GetRecommendedSpawnPosition(setLocation)
            ?? setLocation.GetDefaultSpawnPosition();
        var selectAnimations = allowChangingAnimations ? spawnPointChanger.SelectAnimationsFor(setLocation, spawnPosition) : null;
        return Run(setLocation, spawnPosition, selectAnimations);
    }

    /// <param name="setLocation">The new one.</param>
    /// <param name="spawnPosition">Where in it.</param>
    /// <param name="selectAnimations">Null leaves all body animations as they are.</param>
    /// <returns>No asset when the change has failed or was dropped.</returns>
    public async Task<(ISetLocationAsset? Asset, DbModelType[] AlsoChanged)> Run(
        SetLocationFullInfo setLocation, CharacterSpawnPositionInfo spawnPosition, Func<SelectedAnimations>? selectAnimations)
    {
        var ev = changes.Target!;
        var shown = assetManager.GetActiveAssetOfType<ISetLocationAsset>(ev.GetSetLocationId());
        if (shown?.Id == setLocation.Id)
        {
            // Another one may still be on its way.
            await changes.Run(DbModelType.SetLocation, setLocation.Id, () => { });
            return (shown, []);
        }

        (ISetLocationAsset? Asset, DbModelType[] AlsoChanged) result = (null, []);
        await changes.Run(DbModelType.SetLocation, setLocation.Id, async change =>
        {
            // The animations are looked up again in the end: somebody may have sat down, or joined, while the set location was loading.
            var expected = animationLoader.Load(change, ev, selectAnimations?.Invoke());
            var args = new SetLocationLoadArgs { PictureInPictureLayerMask = layerManager.GetCharacterLayers() };
            var asset = (ISetLocationAsset)await change.Load(setLocation, args);
            await expected;
            await change.WaitForTurn();
            return (Asset: asset, Animations: await animationLoader.Load(change, ev, selectAnimations?.Invoke()));
        }, next =>
        {
            var formerPosition = ev.CurrentCharacterSpawnPosition();
            WriteRecord(ev, setLocation, next.Asset);
            next.Asset.SetActive(true);
            next.Asset.ResetDay();
            spawnPointChanger.Move(ev, next.Asset, spawnPosition, formerPosition, next.Animations);
            result = (next.Asset, next.Animations.Length > 0 ? [DbModelType.BodyAnimation] : []);
        });
        return result;
    }

    private static void WriteRecord(Event ev, SetLocationFullInfo setLocation, ISetLocationAsset asset)
    {
        ev.SetSetLocation(setLocation);
        ev.ResetSetLocationCue();
        if (!setLocation.AllowPhoto) ev.SetPhoto(null);
        if (!setLocation.AllowVideo) ev.SetVideo(null);
        var controller = ev.GetSetLocationController()!;
        if (asset.IsDayTimeControlSupported) controller.TimeOfDay = asset.DayNightController!.StartTime.ToNearestMilli();
        controller.TimelapseSpeed = null;
    }

    /// <summary>One where the target character can go on with what it does.</summary>
    private CharacterSpawnPositionInfo? GetRecommendedSpawnPosition(SetLocationFullInfo setLocation)
    {
        var ev = changes.Target!;
        var movementTypeId = ev.GetTargetCharacterController()?.GetBodyAnimation()?.MovementTypeId
            ?? ev.CurrentCharacterSpawnPosition().MovementTypeId;
        return setLocation.GetSpawnPositions()
            .Where(position => position.AvailableForSelection && position.MovementTypeId == movementTypeId)
            .OrderByDescending(position => position.IsDefault)
            .FirstOrDefault();
    }
}
