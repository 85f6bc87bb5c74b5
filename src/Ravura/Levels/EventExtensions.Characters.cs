/*
 * Finds the characters of an event, collects the assets they use and answers questions about
 * shared animations and spawn positions. Almost all queries start from CharactersOf, which checks
 * the event and hands out its collection of controllers. A controller is addressed by its sequence
 * number, its own id or its character's id, and these are not interchangeable. Spawn positions
 * exist twice: an id on the event, looked up in its set location, and an id on each character,
 * used to tell whether they stand together.
 */
using Engine;
using Models;
using Ravura.Models.ClientServer.Assets;

namespace Extensions;

public static partial class EventExtensions
{
    /// <summary>Stands for all characters where the number of one is asked for.</summary>
    public const int GROUP = -1;

    /// <summary>
    /// First in the order of the collection, which need not be the lowest sequence number;
    /// GetOrderedCharacterControllers sorts by that.
    /// </summary>
    public static CharacterController? GetFirstCharacterController(this Event ev) => CharactersOf(ev).FirstOrDefault();

    /// <summary>
    /// Compares the number literally, so GROUP does not select everyone here as it does in
    /// SelectActors.
    /// </summary>
    public static CharacterController? GetCharacterController(this Event ev, int characterSequenceNumber) =>
        CharactersOf(ev).FirstOrDefault(controller => controller.ControllerSequenceNumber == characterSequenceNumber);

    public static CharacterController? GetCharacterControllerBySequenceNumber(this Event ev, int sequenceNumber) =>
        ev.GetCharacterController(sequenceNumber);

    public static CharacterController? GetCharacterControllerByControllerId(this Event ev, long controllerId) =>
        CharactersOf(ev).FirstOrDefault(controller => controller.Id == controllerId);

    /// <summary>
    /// When the character is in the event several times, only its first controller is returned.
    /// </summary>
    public static CharacterController? GetCharacterControllerByCharacterId(this Event ev, long characterId) =>
        CharactersOf(ev).FirstOrDefault(controller => controller.CharacterId == characterId);

    /// <summary>The controllers of the characters in the order of their ids here; none when there is nothing to look for.</summary>
    public static CharacterController[]? GetCharacterControllersByCharactersIds(this Event ev, long[]? characterIds)
    {
        ev.ThrowExceptionIfEventIsNull();
        if (characterIds is null or [] || ev.CharacterController.IsNullOrEmpty()) return null;

        // Ids without a controller are dropped, so positions in the result need not match those in
        // characterIds. Ids 3, 9, 4 in an event without character 9 give two controllers, for 3
        // and 4.
        return characterIds.Select(ev.GetCharacterControllerByCharacterId).OfType<CharacterController>().ToArray();
    }

    /// <summary>
    /// Compares the id of the BodyAnimation record, so a controller that has only BodyAnimationId
    /// set is not found.
    /// </summary>
    public static CharacterController[] GetCharacterControllersWithBodyAnimationId(this Event ev, long animationId) =>
        CharactersOf(ev).Where(controller => controller.GetBodyAnimation()?.Id == animationId).ToArray();

    public static CharacterController[] GetOrderedCharacterControllers(this Event ev) =>
        CharactersOf(ev).OrderBy(controller => controller.ControllerSequenceNumber).ToArray();

    /// <summary>One character can be in an event more than once; here each time counts.</summary>
    public static int CharactersCount(this Event ev) => CharactersOf(ev).Count;

    /// <summary>
    /// Counts a character once however often it occurs: character ids 3, 3, 8 give 2, where
    /// CharactersCount gives 3.
    /// </summary>
    public static int GetUniqueCharactersCount(this Event ev) => ev.GetUniqueCharacterIds().Length;

    public static int GetCharactersCount(this Event ev) => ev.GetUniqueCharactersCount();

    public static CharacterFullInfo[] GetCharacters(this Event ev) =>
        CharactersOf(ev).Select(controller => controller.Character).ToArray();

    public static long[] GetUniqueCharacterIds(this Event ev) =>
        CharactersOf(ev).Select(controller => controller.CharacterId).Distinct().ToArray();

    /// <summary>
    /// Characters without an outfit are left out. An outfit worn by two characters is listed twice.
    /// </summary>
    public static long[] GetOutfitIds(this Event ev) =>
        CharactersOf(ev).Select(controller => controller.OutfitId).OfType<long>().ToArray();

    /// <summary>
    /// Takes all elements of each character's collection, not just the first as
    /// GetBodyAnimationController does.
    /// </summary>
    public static CharacterControllerBodyAnimation[] GetCharacterBodyAnimationControllers(this Event ev) =>
        CharactersOf(ev).SelectMany(controller => controller.CharacterControllerBodyAnimation).ToArray();

    /// <summary>
    /// Looks at the first body animation controller of each character and compares its stored id,
    /// so the BodyAnimation record need not be set.
    /// </summary>
    public static CharacterControllerBodyAnimation[] GetCharacterBodyAnimationControllersWithAnimationId(this Event ev, long id) =>
        CharactersOf(ev)
            .Select(controller => controller.GetBodyAnimationController())
            .OfType<CharacterControllerBodyAnimation>()
            .Where(controller => controller.BodyAnimationId == id)
            .ToArray();

    public static long[] GetUniqueBodyAnimationIds(this Event ev) =>
        ev.GetCharacterBodyAnimationControllers().Select(controller => controller.BodyAnimationId).Distinct().ToArray();

    /// <summary>
    /// A character whose face and voice collection is null contributes nothing.
    /// </summary>
    public static CharacterControllerFaceVoice[] GetCharacterFaceVoiceControllers(this Event ev) =>
        CharactersOf(ev).SelectMany(controller => controller.CharacterControllerFaceVoice ?? []).ToArray();

    public static FaceAnimationFullInfo[] GetFaceAnimations(this Event ev) =>
        CharactersOf(ev).Select(controller => controller.GetFaceAnimation()).OfType<FaceAnimationFullInfo>().ToArray();

    public static VoiceTrackFullInfo[] GetVoiceTracks(this Event ev) =>
        CharactersOf(ev).Select(controller => controller.GetVoiceTrack()).OfType<VoiceTrackFullInfo>().ToArray();

    public static bool HasFaceAnimation(this Event ev) => ev.GetFaceAnimations().Length > 0;

    /// <summary>
    /// Can hold the same character id more than once, as duplicates are not removed.
    /// </summary>
    public static long[] GetCharacterIdsWithFaceAnimationId(this Event ev, long faceAnimId) =>
        CharactersOf(ev)
            .Where(controller => controller.GetFaceAnimation()?.Id == faceAnimId)
            .Select(controller => controller.CharacterId)
            .ToArray();

    /// <summary>
    /// Reads the character that the camera follows, or the first one under group focus. Throws when
    /// there is no such character; null means that it has no filter.
    /// </summary>
    public static VoiceFilterFullInfo? GetVoiceFilter(this Event ev) => Required(ev.GetTargetCharacterController()).GetVoiceFilter();

    /// <summary>The one of this number, or all for <see cref="GROUP"/>.</summary>
    public static CharacterController[] SelectActors(this Event ev, int sequenceNumber) =>
        [.. CharactersOf(ev).Where(actor => sequenceNumber == GROUP || actor.ControllerSequenceNumber == sequenceNumber)];

    /// <summary>Whether the camera follows all characters at once.</summary>
    public static bool IsGroupFocus(this Event ev)
    {
        ev.ThrowExceptionIfEventIsNull();
        return ev.TargetCharacterSequenceNumber == GROUP;
    }

    /// <summary>Closes gaps in the numbers of the characters; their order stays.</summary>
    public static void UpdateCharacterSequenceNumbers(this Event ev)
    {
        // The controllers are sorted into an array before the loop, so changing their numbers does
        // not disturb the order. Numbers 0, 2, 5 become 0, 1, 2, and equal numbers keep their
        // order in the collection. TargetCharacterSequenceNumber of the event is not changed.
        foreach (var (index, controller) in ev.GetOrderedCharacterControllers().Index()) controller.ControllerSequenceNumber = index;
    }

    public static void SetCharacterSpawnPosition(this Event? ev, CharacterSpawnPositionInfo? spawnPosition)
    {
        if (ev is null)
        {
            Log.Error("event is null!");
            return;
        }

        // Without a position the id becomes 0. The spawn positions stored on the individual
        // characters are not touched.
        ev.CharacterSpawnPositionId = spawnPosition?.Id ?? 0;
    }

    /// <summary>How many characters play parts of the same animation made for several; of the largest such group.</summary>
    public static int GetCharacterCountUsedTheSameMultiCharacterAnimation(this Event ev) =>
        CharactersOf(ev)
            .Select(controller => controller.GetBodyAnimation()!.BodyAnimationGroupId)
            .OfType<long>()
            .CountBy(groupId => groupId)
            .Select(group => group.Value)
            .DefaultIfEmpty()
            .Max();

    /// <summary>
    /// A count of 1 is a single character playing its part alone, which is no shared animation.
    /// Groups 7, 7, null count 2 and give true; when no animation has a group the count is 0. Each
    /// character needs a body animation for the count.
    /// </summary>
    public static bool HasSetupMultiCharacterAnimation(this Event ev) => ev.GetCharacterCountUsedTheSameMultiCharacterAnimation() > 1;

    /// <summary>
    /// Stricter than HasSetupMultiCharacterAnimation: all characters must be in one group. Groups
    /// 7, 7 return 7, but 7, 7, null throw, as do two different groups or an event without
    /// characters.
    /// </summary>
    public static long GetMultiCharacterAnimationGroupId(this Event ev)
    {
        var groupIds = CharactersOf(ev).Select(controller => controller.GetBodyAnimation()?.BodyAnimationGroupId).Distinct().ToArray();
        return groupIds is [{ } groupId]
            ? groupId
            : throw new InvalidOperationException("Event does not have single multiple character animation");
    }

    /// <summary>
    /// Uses the ids on the characters, not the event's own. No characters, or just one, also give
    /// true, which is why IsFormationApplied checks the count first.
    /// </summary>
    public static bool AreCharactersOnTheSameSpawnPosition(this Event ev) => CharactersOf(ev).HasSameSpawnPosition();

    /// <summary>Whether several characters stand around one position.</summary>
    public static bool IsFormationApplied(this Event ev) =>
        ev.GetUniqueCharactersCount() > 1 && ev.AreCharactersOnTheSameSpawnPosition();

    public static List<CharacterSpawnPositionInfo> GetSpawnPositions(this Event ev)
    {
        if (ev is null) throw new InvalidOperationException(nameof(ev));
        return ev.GetSetLocation().GetSpawnPositions();
    }

    /// <summary>
    /// Falls back to the first position of the set location when the event's id finds none there.
    /// The set location must then have at least one position.
    /// </summary>
    public static CharacterSpawnPositionInfo CurrentCharacterSpawnPosition(this Event ev) =>
        ev.GetTargetSpawnPosition() ?? ev.GetSpawnPositions()[0];

    public static CharacterSpawnPositionInfo? GetTargetSpawnPosition(this Event ev) =>
        ev.GetSetLocation().GetSpawnPosition(ev.CharacterSpawnPositionId);

    /// <summary>
    /// Returns the event's own collection, not a copy, so changes made to the controllers through
    /// it are changes to the event.
    /// </summary>
    private static ICollection<CharacterController> CharactersOf(Event ev)
    {
        ev.ThrowExceptionIfEventIsNull();
        return ev.CharacterController;
    }
}
