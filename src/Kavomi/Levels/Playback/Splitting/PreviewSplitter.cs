using Extensions;
using Models;

namespace Modules.LevelManaging.Editing.Players.PreviewSplitting;

internal enum SplitType
{
    KeepAssetsInRamFromOneEventMax = 0,
    KeepAssetAsMuchAsAllowedByRam = 1,
}

/// <summary>Events that follow each other, and whose assets are loaded together.</summary>
internal sealed record PreviewPiece(Event[] Events);

/// <summary>Cuts the next piece off the front of the events that are still to be played.</summary>
internal sealed class PreviewSplitter(SplitLevelByAvailableRam byAvailableRam)
{
    public PreviewPiece GetNextPiece(ICollection<Event> events, SplitType splitType)
    {
        var ordered = events.OrderBy(ev => ev.LevelSequence).ToArray();
        return splitType == SplitType.KeepAssetAsMuchAsAllowedByRam
            ? byAvailableRam.GetNextPreviewPiece(ordered)
            : new PreviewPiece([.. ordered.TakeWhile(ev => HasSameHeaviestAssets(ev, ordered[0]))]);
    }

    private static bool HasSameHeaviestAssets(Event ev, Event other) =>
        ev.GetSetLocationId() == other.GetSetLocationId() && DressedCharacter.AllOf(ev).SetEquals(DressedCharacter.AllOf(other));
}

/// <summary>Each outfit of a character is a body of its own in memory.</summary>
internal readonly record struct DressedCharacter(long CharacterId, long? OutfitId)
{
    public static HashSet<DressedCharacter> AllOf(Event ev) =>
        [.. ev.CharacterController.Select(controller => new DressedCharacter(controller.CharacterId, controller.OutfitId))];
}
