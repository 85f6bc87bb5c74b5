/*
 * Frees loaded assets and character views by working out what must stay: whatever the given events
 * use, plus whatever is locked. The general methods hand that list to the asset manager and then
 * clear outfits, while UnloadNotUsed goes through a given set one by one. Locks are counted, so
 * each LockFromUnloading needs its own UnlockForUnloading.
 */
using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.KavomiUMA.ViewManagement;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.Players.AssetPlayers;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>Unloads the assets and character views that some events do not use, but for those that are locked.</summary>
public sealed class NotUsedAssetsUnloader(
    EventAssetsProvider eventAssetsProvider, IPlayableTypesProvider playableTypesProvider, IAssetManager assetManager,
    CharacterViewContainer characterViewContainer)
{
    /// <summary>One entry for each lock, so that locks of the same asset add up.</summary>
    private readonly List<(DbModelType Type, long Id)> _lockedFromUnloading = [];

    /// <summary>
    /// With no events given, only locked assets are kept.
    /// </summary>
    public void UnloadNotUsedAssets(params Event[] keepEvents)
    {
        assetManager.UnloadAllExceptFor(GetAssetsToKeep(keepEvents, [.. playableTypesProvider.PlayableTypes]));
        UnloadNotUsedOutfits(keepEvents);
    }

    /// <summary>
    /// Only assets of this type are unloaded, but unused outfits are cleared whatever the type is.
    /// </summary>
    public void UnloadNotUsedAssets(DbModelType targetType, params Event[] keepEvents)
    {
        assetManager.UnloadAll(targetType, GetAssetsToKeep(keepEvents, [targetType]));
        UnloadNotUsedOutfits(keepEvents);
    }

    /// <summary>Of some assets, unloads those that the event does not use.</summary>
    public void UnloadNotUsed(IEnumerable<IAsset> assets, Event? keepEvent)
    {
        var loaded = assetManager.GetAllLoadedAssets();
        // Compared by reference, so an asset that is no longer loaded is skipped even if another
        // instance with the same id is.
        foreach (var asset in assets.Where(asset => loaded.Contains(asset, ReferenceEqualityComparer.Instance)))
        {
            var isUsed = keepEvent is not null && eventAssetsProvider.GetLoadedAssets(keepEvent, asset.AssetType).Contains(asset);
            if (!isUsed && !IsLocked(asset.AssetType, asset.Id)) assetManager.Unload(asset);
        }
    }

    public void UnloadNotUsedOutfits(params Event[] keepEvents)
    {
        // Character and outfit count as a pair. If character 5 wears outfit 12, its view with
        // outfit 12 stays and its view with outfit 9 goes, unless character 5 is locked, which
        // keeps all its views.
        var worn = keepEvents.SelectMany(ev => ev.CharacterController).Select(actor => (actor.CharacterId, actor.OutfitId)).ToHashSet();
        var views = characterViewContainer.GetLoadedViewsList();
        var unused = views
            .Where(view => !worn.Contains((view.CharacterId, view.OutfitId)) && !IsLocked(DbModelType.Character, view.CharacterId))
            .ToArray();
        if (unused.Length > 0) characterViewContainer.Unload(unused);

        // A character asset without a view takes one of the same character from the list, or is
        // unloaded when there is none.
        foreach (var character in assetManager.GetAllLoadedAssets<ICharacterAsset>().Where(character => !character.HasView))
        {
            if (views.FirstOrDefault(view => view.CharacterId == character.Id) is { } otherView) character.ChangeView(otherView);
            else assetManager.Unload(character);
        }
    }

    public void LockFromUnloading(DbModelType modelType, params long[] ids) =>
        _lockedFromUnloading.AddRange(ids.Select(id => (modelType, id)));

    public void UnlockForUnloading(DbModelType modelType, params long[] ids)
    {
        // Removes one entry per id: after two locks and one unlock the asset is still locked. An
        // id that is not locked changes nothing.
        foreach (var id in ids) _lockedFromUnloading.Remove((modelType, id));
    }

    private IAsset[] GetAssetsToKeep(Event[] events, DbModelType[] types)
    {
        var used = events.SelectMany(ev => eventAssetsProvider.GetLoadedAssets(ev, types));
        // Locked assets of other types are included too, not only those of the requested types.
        var locked = assetManager.GetAllLoadedAssets().Where(asset => IsLocked(asset.AssetType, asset.Id));
        return [.. used.Union(locked)];
    }

    private bool IsLocked(DbModelType type, long id) => _lockedFromUnloading.Contains((type, id));
}
