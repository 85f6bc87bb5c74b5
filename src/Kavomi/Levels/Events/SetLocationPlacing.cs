using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Editing;

/// <summary>The ways in which an event's assets are put into its set location.</summary>
internal static class SetLocationPlacing
{
    /// <summary>Attaches the characters, and puts those that were attached already back on the spawn position's origin.</summary>
    public static void Place(
        this ISetLocationAsset setLocation, CharacterSpawnPositionInfo spawnPosition, params ICharacterAsset[] characters)
    {
        IAttachableAsset[] assets = [.. characters];
        setLocation.Attach(spawnPosition, assets);
        setLocation.ResetPosition(assets);
    }

    /// <summary>Puts each character on the spawn position of its own controller.</summary>
    public static void PlaceEach(this ISetLocationAsset setLocation, Event ev, ICharacterAsset[] characters)
    {
        foreach (var character in characters)
        {
            if (ev.GetCharacterControllerByCharacterId(character.Id) is not { } controller) continue;

            var spawnPosition = setLocation.RepresentedModel.GetSpawnPosition(controller.CharacterSpawnPositionId);
            setLocation.Place(spawnPosition ?? ev.CurrentCharacterSpawnPosition(), character);
        }
    }

    /// <summary>Another event may have left its time of day behind, or a day that passes quickly.</summary>
    public static void ResetDay(this ISetLocationAsset setLocation)
    {
        if (setLocation.DayNightController is not { } day) return;

        day.SetTime(day.StartTime);
        day.SetSpeed(0);
    }

    public static void DetachFromOtherSetLocations(
        this IAssetManager assetManager, ISetLocationAsset setLocation, IReadOnlyCollection<IAttachableAsset> assets)
    {
        foreach (var other in assetManager.GetAllLoadedAssets<ISetLocationAsset>().Where(other => other.Id != setLocation.Id))
        {
            foreach (var asset in assets.Where(other.IsAttached)) other.Detach(asset);
        }
    }
}
