/*
 * Tells whether an edit has changed one aspect of an event. SaveState keeps the values before the
 * edit, and CheckInternal reads them again in the same way and compares. Single values and tuples
 * go through ValueStateComparer, ordered ids through IdListStateComparer; the sealed classes only
 * name an asset type and how to read it. SaveState must come first, or the comparison is made with
 * a default value or an empty list.
 */
using Extensions;
using Models;

namespace UIManaging.Pages.PostRecordEditor;

/// <summary>Compares one value of an event.</summary>
public abstract class ValueStateComparer<T>(DbModelType type, Func<Event, T> read) : BaseAssetStateComparer(type)
{
    /// <summary>
    /// Holds what read returned, so T should be a plain value; a mutable object shared with the
    /// event would change along with it.
    /// </summary>
    private T? _saved;

    public override void SaveState(Event targetEvent) => _saved = read(targetEvent);

    protected override bool CheckInternal(Event targetEvent) => !EqualityComparer<T>.Default.Equals(_saved, read(targetEvent));
}

/// <summary>Compares ids position by position. One more counts as a change; one fewer does not.</summary>
public abstract class IdListStateComparer(DbModelType type, Func<Event, IEnumerable<long?>> read) : BaseAssetStateComparer(type)
{
    private long?[] _ids = [];

    /// <summary>
    /// Spreading into a new array runs the query now; a lazy sequence kept here would later read
    /// the edited event.
    /// </summary>
    public override void SaveState(Event targetEvent) => _ids = [.. read(targetEvent)];

    /// <summary>
    /// Order counts: saved 5, 7 against 7, 5 is a change. For 5, 7, 9 the index 2 reaches the saved
    /// length, and that test comes first to keep the indexer in range.
    /// </summary>
    protected override bool CheckInternal(Event targetEvent) =>
        read(targetEvent).Where((id, index) => index >= _ids.Length || id != _ids[index]).Any();
}

public sealed class SetLocationStateComparer() : ValueStateComparer<long?>(DbModelType.SetLocation, ev => ev.GetSetLocationId());

/// <summary>Compares in what light the place is shown, and what hangs on its wall.</summary>
public sealed class SetLocationControllerStateComparer() : ValueStateComparer<(long? Time, long? PhotoId, long? VideoId, long? BackgroundId)>(
    DbModelType.SetLocationController, ev => ev.GetSetLocationController() is { } place
        ? (place.TimeOfDay, place.PhotoId, place.VideoClipId, place.SetLocationBackgroundId) : default);

public sealed class CharacterSpawnPositionStateComparer()
    : ValueStateComparer<long>(DbModelType.CharacterSpawnPosition, ev => ev.CharacterSpawnPositionId);

public sealed class CharacterSpawnFormationStateComparer()
    : ValueStateComparer<long?>(DbModelType.SpawnFormation, ev => ev.CharacterSpawnPositionFormationId);

/// <summary>
/// An event without a controller reads as null, so adding or removing an effect counts as a change
/// too.
/// </summary>
public sealed class VfxStateComparer() : ValueStateComparer<long?>(DbModelType.Vfx, ev => ev.GetVfxController()?.VfxId);

public sealed class CameraFilterVariantStateComparer()
    : ValueStateComparer<long?>(DbModelType.CameraFilterVariant, ev => ev.GetCameraFilterController()?.CameraFilterVariantId);

/// <summary>
/// The pair makes a change of intensity count by itself: filter 4 at 50 differs from filter 4 at
/// 80.
/// </summary>
public sealed class CameraFilterStateComparer() : ValueStateComparer<(long? Id, int? Intensity)>(
    DbModelType.CameraFilter, ev => (ev.GetCameraFilter()?.Id, ev.GetCameraFilterController()?.CameraFilterValue));

/// <summary>
/// The cast only fits these ids to the nullable list that outfits need as well.
/// </summary>
public sealed class BodyAnimationStateComparer() : IdListStateComparer(
    DbModelType.BodyAnimation, ev => ev.GetCharacterBodyAnimationControllers().Select(move => (long?)move.BodyAnimationId));

public sealed class OutfitStateComparer()
    : IdListStateComparer(DbModelType.Outfit, ev => ev.CharacterController.Select(actor => actor.OutfitId));

/// <summary>The character that the camera follows comes first.</summary>
public sealed class CharacterStateComparer() : IdListStateComparer(
    DbModelType.Character,
    ev => ev.CharacterController.Select(actor => (long?)actor.CharacterId).Prepend(ev.GetTargetCharacterController()?.CharacterId));
