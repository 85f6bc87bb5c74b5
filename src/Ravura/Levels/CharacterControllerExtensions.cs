/*
 * Helpers that read and change one character of an event: who it is, what it wears, how it moves
 * and how its face and voice behave. The body animation and the face and voice settings sit in
 * child collections, which the two controller getters reduce to their first element; the narrower
 * getters go through those two. The two controller setters go through ReplaceWith, which leaves at
 * most one child. SetVoiceFilter creates a missing child, while SetBodyAnimation and
 * SetVoiceVolume expect it to be attached already. Some methods work on a whole sequence of
 * controllers, to filter it or to compare its members.
 */
using Engine;
using Models;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace Extensions;

/// <summary>Reads and changes a character of an event; a record and its id are always set together.</summary>
public static class CharacterControllerExtensions
{
    public static void SetCharacter(this CharacterController characterController, CharacterFullInfo character)
    {
        ArgumentNullException.ThrowIfNull(characterController);
        ArgumentNullException.ThrowIfNull(character);
        characterController.Character = character;
        characterController.CharacterId = character.Id;
    }

    /// <summary>
    /// A null outfit clears both the record and the id, after which GetUsedWardrobes falls back to
    /// the character's own clothes.
    /// </summary>
    public static void SetOutfit(this CharacterController characterController, OutfitFullInfo? outfit)
    {
        ArgumentNullException.ThrowIfNull(characterController);
        characterController.Outfit = outfit;
        characterController.OutfitId = outfit?.Id;
    }

    /// <summary>
    /// A null sequence is logged and skipped, not thrown. A null element still throws in SetOutfit,
    /// and the controllers before it keep their new outfit.
    /// </summary>
    public static void SetOutfitForAllControllers(this IEnumerable<CharacterController>? characterControllers, OutfitFullInfo? outfit)
    {
        if (characterControllers is null)
        {
            Log.Error("characterControllers is null!");
            return;
        }

        foreach (var controller in characterControllers) controller.SetOutfit(outfit);
    }

    /// <summary>
    /// Changes the attached body animation controller and does not create one, so
    /// SetBodyAnimationController has to come first.
    /// </summary>
    public static void SetBodyAnimation(this CharacterController characterController, BodyAnimationInfo bodyAnimation) =>
        characterController.GetBodyAnimationController()!.SetBodyAnimation(bodyAnimation);

    /// <summary>
    /// Null leaves the character without a body animation controller. The result is assigned back
    /// because ReplaceWith makes a new list when the collection was null.
    /// </summary>
    public static void SetBodyAnimationController(
        this CharacterController characterController, CharacterControllerBodyAnimation? bodyAnimationController)
    {
        ArgumentNullException.ThrowIfNull(characterController);
        characterController.CharacterControllerBodyAnimation =
            characterController.CharacterControllerBodyAnimation.ReplaceWith(bodyAnimationController);
    }

    public static void SetFaceVoiceController(
        this CharacterController characterController, CharacterControllerFaceVoice? faceVoiceController)
    {
        ArgumentNullException.ThrowIfNull(characterController);
        characterController.CharacterControllerFaceVoice =
            characterController.CharacterControllerFaceVoice.ReplaceWith(faceVoiceController);
    }

    /// <summary>
    /// Works on a character that has no face and voice controller yet, by attaching an empty one
    /// first. The local variable and the collection then hold the same object, so the filter set
    /// last is seen through both.
    /// </summary>
    public static void SetVoiceFilter(this CharacterController characterController, VoiceFilterFullInfo voiceFilter)
    {
        var faceVoice = characterController.GetCharacterControllerFaceVoiceController();
        if (faceVoice is null)
        {
            faceVoice = new CharacterControllerFaceVoice();
            characterController.SetFaceVoiceController(faceVoice);
        }

        faceVoice.SetVoiceFilter(voiceFilter);
    }

    /// <summary>
    /// Needs a face and voice controller to be attached; it throws when there is none.
    /// </summary>
    public static void SetVoiceVolume(this CharacterController characterController, int volume) =>
        characterController.GetCharacterControllerFaceVoiceController()!.VoiceSoundVolume = volume;

    /// <summary>
    /// Null when the collection is missing or empty. Elements after the first are ignored.
    /// </summary>
    public static CharacterControllerBodyAnimation? GetBodyAnimationController(this CharacterController characterController)
    {
        ArgumentNullException.ThrowIfNull(characterController);
        return characterController.CharacterControllerBodyAnimation?.FirstOrDefault();
    }

    public static CharacterControllerFaceVoice? GetCharacterControllerFaceVoiceController(this CharacterController characterController)
    {
        ArgumentNullException.ThrowIfNull(characterController);
        return characterController.CharacterControllerFaceVoice?.FirstOrDefault();
    }

    /// <summary>
    /// Null has two causes: no body animation controller, or a controller whose BodyAnimation
    /// record is not set.
    /// </summary>
    public static BodyAnimationInfo? GetBodyAnimation(this CharacterController characterController) =>
        characterController.GetBodyAnimationController()?.BodyAnimation;

    /// <summary>
    /// Reads the id stored on the controller, so the BodyAnimation record need not be set, but the
    /// controller itself must exist.
    /// </summary>
    public static long GetBodyAnimationId(this CharacterController characterController) =>
        characterController.GetBodyAnimationController()!.BodyAnimationId;

    public static FaceAnimationFullInfo? GetFaceAnimation(this CharacterController characterController) =>
        characterController.GetCharacterControllerFaceVoiceController()?.FaceAnimation;

    public static VoiceFilterFullInfo? GetVoiceFilter(this CharacterController characterController) =>
        characterController.GetCharacterControllerFaceVoiceController()?.VoiceFilter;

    public static VoiceTrackFullInfo? GetVoiceTrack(this CharacterController characterController) =>
        characterController.GetCharacterControllerFaceVoiceController()?.VoiceTrack;

    /// <summary>
    /// The null check runs at the call, the filter only when the result is enumerated. Matches come
    /// in the order of the controllers, not of the ids, and a character that occurs twice is
    /// returned twice. Without ids the result is empty.
    /// </summary>
    public static IEnumerable<CharacterController> GetControllersByCharacterId(
        this IEnumerable<CharacterController> characterControllers, params long[] characterIds)
    {
        ArgumentNullException.ThrowIfNull(characterControllers);
        return characterControllers.Where(controller => characterIds.Contains(controller.CharacterId));
    }

    public static CharacterAndOutfit GetCharacterAndOutfitData(this CharacterController characterController) =>
        new(characterController.Character, characterController.Outfit);

    /// <summary>
    /// Which pairs count as equal is decided by the equality of CharacterAndOutfit, since Distinct
    /// gets no comparer.
    /// </summary>
    public static IEnumerable<CharacterAndOutfit> GetCharacterAndOutfitDataUnique(
        this IEnumerable<CharacterController> characterControllers) =>
        characterControllers.Select(controller => controller.GetCharacterAndOutfitData()).Distinct();

    /// <summary>What the character wears: the outfit, or else its own clothes.</summary>
    public static WardrobeFullInfo[] GetUsedWardrobes(this CharacterController characterController) =>
        characterController.Outfit is { } outfit
            ? outfit.GetWardrobesFor(characterController.Character)
            : characterController.Character.Wardrobes?.ToArray() ?? [];

    /// <summary>
    /// The outfit itself comes last, after the wardrobes it consists of; without an outfit there
    /// are only wardrobes.
    /// </summary>
    public static IEntity[] GetUsedWardrobeEntities(this CharacterController characterController) =>
        characterController.Outfit is { } outfit
            ? [.. characterController.GetUsedWardrobes(), outfit.ToShortInfo()]
            : [.. characterController.GetUsedWardrobes()];

    /// <summary>
    /// Two characters that both lack a body animation count as the same, because null equals null
    /// here. A null compare gives false.
    /// </summary>
    public static bool HasSameBodyAnimation(this CharacterController target, CharacterController? compare)
    {
        ArgumentNullException.ThrowIfNull(target);
        return compare is not null && target.GetBodyAnimation()?.Id == compare.GetBodyAnimation()?.Id;
    }

    /// <summary>
    /// Position ids 5, 5 leave one distinct value and give true; 5, 7 leave two and give false. An
    /// empty sequence also gives true.
    /// </summary>
    public static bool HasSameSpawnPosition(this IEnumerable<CharacterController> controllers)
    {
        ArgumentNullException.ThrowIfNull(controllers);
        return controllers.Select(controller => controller.CharacterSpawnPositionId).Distinct().Count() < 2;
    }

    /// <summary>Whether all characters play parts of one animation made for several.</summary>
    public static bool HaveTheSameMultiCharacterAnimation(this ICollection<CharacterController> characterControllers)
    {
        // Null stays in as a value of its own, so one character outside the group breaks the
        // match. Groups 7, 7 reduce to a single 7 and give true; 7, null keep two entries and give
        // false; only nulls, or no characters, give false too.
        var groups = characterControllers.Select(controller => controller.GetBodyAnimation()?.BodyAnimationGroupId).Distinct().ToArray();
        return groups is [not null];
    }

    /// <summary>Leaves the controller as the only one, or none at all.</summary>
    internal static ICollection<T> ReplaceWith<T>(this ICollection<T>? controllers, T? controller) where T : class
    {
        // An existing collection is emptied and reused, so whoever else holds it sees the change.
        // Only a null one is replaced by a new list, which is why callers must store the return
        // value.
        controllers ??= new List<T>();
        controllers.Clear();
        if (controller is not null) controllers.Add(controller);
        return controllers;
    }
}
