/*
 * Picks the leading events of a level whose assets should fit into the free memory together. It
 * subtracts a fixed estimate for each set location and dressed character that is neither loaded
 * nor counted yet, and stops before the event that goes below zero. If not even the first event
 * fits, it is taken anyway, with the followers that need nothing heavier.
 */
using Common.Exceptions;
using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.LevelManaging.Assets;
using Modules.MemoryManaging;
using static Common.Constants.Memory;

namespace Modules.LevelManaging.Editing.Players.PreviewSplitting;

/// <summary>Takes as many events as fit into the free memory, by an estimate for each set location and character not yet loaded.</summary>
internal sealed class SplitLevelByAvailableRam(IMemoryManager memoryManager, IAssetManager assetManager)
{
    /// <summary>
    /// The events must be in playing order, and there must be at least one, as First throws on an
    /// empty array.
    /// </summary>
    public PreviewPiece GetNextPreviewPiece(Event[] ordered)
    {
        var free = memoryManager.GetFreeRamSizeMb();
        if (SelectEventsToFitAvailableMemory(free, ordered) is { Length: > 0 } fitting) return new PreviewPiece(fitting);

        DebugHelper.LogSilentError("There is no enough RAM for next event loading. "
            + $"We'll include the 1st event and hope to not have a crash. Available RAM: {free}");
        var first = ordered.First();
        // The first event passes its own test, so the piece is never empty and playing can move
        // on.
        return new PreviewPiece([.. ordered.TakeWhile(ev => NeedsNoMoreThan(ev, first))]);
    }

    /// <summary>
    /// A subset is enough: an event with fewer of the same characters adds no body.
    /// </summary>
    private static bool NeedsNoMoreThan(Event ev, Event first) =>
        ev.GetSetLocationId() == first.GetSetLocationId() && DressedCharacter.AllOf(ev).IsSubsetOf(DressedCharacter.AllOf(first));

    private Event[] SelectEventsToFitAvailableMemory(int availableRamMb, Event[] ordered)
    {
        // Both sets start with what is loaded, which already takes up memory and costs nothing
        // more.
        var characters = assetManager.GetAllLoadedAssets<ICharacterAsset>()
            .Select(character => new DressedCharacter(character.Id, character.OutfitId))
            .ToHashSet();
        var setLocations = assetManager.GetAllLoadedAssets(DbModelType.SetLocation).Select(asset => asset.Id).ToHashSet();
        // May be below zero from the start; then even an event that needs nothing new is refused.
        var remaining = availableRamMb - RESERVED_MEMORY_BY_ENGINE_MB - RESERVED_MEMORY_FOR_UMA_BUILD_PROCESS_MB;
        foreach (var (index, ev) in ordered.Index())
        {
            // Add is true only for a newcomer, so it counts and remembers in one step. With A and
            // B loaded, an event with B and C costs one character, and a later one with C costs
            // none.
            remaining -= DressedCharacter.AllOf(ev).Count(characters.Add) * RESERVED_MEMORY_PER_CHARACTER_MB;
            if (setLocations.Add(ev.GetSetLocationId())) remaining -= RESERVED_MEMORY_PER_SETLOCATION_MB;
            // The slice leaves out the event that did not fit; a remainder of exactly 0 still
            // fits.
            if (remaining < 0) return ordered[..index];
        }

        return ordered;
    }
}
