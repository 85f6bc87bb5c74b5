using Common.Exceptions;
using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.LevelManaging.Assets;
using Modules.MemoryManaging;

namespace Modules.LevelManaging.Editing.Players.PreviewSplitting;

/// <summary>Takes as many events as fit into the free memory, by an estimate for each set location and character not yet loaded.</summary>
internal sealed class SplitLevelByAvailableRam(IMemoryManager memoryManager, IAssetManager assetManager)
{
    private const int MB_PER_SET_LOCATION = 150;
    private const int MB_PER_CHARACTER = 100;
    private const int MB_FOR_ENGINE_OVERHEAD = 100;
    private const int MB_FOR_BUILDING_AVATARS = 100;

    public PreviewPiece GetNextPreviewPiece(Event[] ordered)
    {
        var free = memoryManager.GetFreeRamSizeMb();
        if (SelectEventsToFitAvailableMemory(free, ordered) is { Length: > 0 } fitting) return new PreviewPiece(fitting);

        DebugHelper.LogSilentError("There is no enough RAM for next event loading. "
            + $"We'll include the 1st event and hope to not have a crash. Available RAM: {free}");
        var first = ordered.First();
        return new PreviewPiece([.. ordered.TakeWhile(ev => NeedsNoMoreThan(ev, first))]);
    }

    private static bool NeedsNoMoreThan(Event ev, Event first) =>
        ev.GetSetLocationId() == first.GetSetLocationId() && DressedCharacter.AllOf(ev).IsSubsetOf(DressedCharacter.AllOf(first));

    private Event[] SelectEventsToFitAvailableMemory(int availableRamMb, Event[] ordered)
    {
        var characters = assetManager.GetAllLoadedAssets<ICharacterAsset>()
            .Select(character => new DressedCharacter(character.Id, character.OutfitId))
            .ToHashSet();
        var setLocations = assetManager.GetAllLoadedAssets(DbModelType.SetLocation).Select(asset => asset.Id).ToHashSet();
        var remaining = availableRamMb - MB_FOR_ENGINE_OVERHEAD - MB_FOR_BUILDING_AVATARS;
        foreach (var (index, ev) in ordered.Index())
        {
            remaining -= DressedCharacter.AllOf(ev).Count(characters.Add) * MB_PER_CHARACTER;
            if (setLocations.Add(ev.GetSetLocationId())) remaining -= MB_PER_SET_LOCATION;
            if (remaining < 0) return ordered[..index];
        }

        return ordered;
    }
}
