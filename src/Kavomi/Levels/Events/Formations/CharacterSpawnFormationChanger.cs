using System.Numerics;
using Extensions;
using Models;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;
using static Ravura.Models.ServerConstants;

namespace Modules.LevelManaging.Editing;

/// <summary>Gathers characters on one spawn position and arranges them there.</summary>
public sealed class CharacterSpawnFormationChanger(EventAssetsProvider eventAssetsProvider, IFormation[] formations)
{
    /// <summary>Three people fit on a bench when they move up; beside it they would sit on air.</summary>
    private const float HALF_SEAT_WIDTH = 0.6f;

    /// <summary>The category of high fives and the like. To which group a move belongs, levels don't tell.</summary>
    private const long TOGETHER_ANIM_CATEGORY_ID = 4;

    public static bool ActTogether(Event ev) => ev.IsFormationApplied() && ActTogether(ev.CharacterController);

    /// <summary>Stores the formation in the event, and places those of its characters that are loaded.</summary>
    public void Run(long? spawnFormationId, Event ev)
    {
        ev.CharacterSpawnPositionFormationId = spawnFormationId;
        var characters = eventAssetsProvider.GetCharacters(ev);
        if (characters.Length == 0 || eventAssetsProvider.GetSetLocation(ev) is not { } setLocation) return;

        var controllers = ev.GetCharacterControllersByCharactersIds([.. characters.Select(character => character.Id)])!;
        Run(spawnFormationId, characters, controllers, setLocation, ev.CurrentCharacterSpawnPosition());
    }

    public void Run(
        long? spawnFormationId, ICharacterAsset[] characters, CharacterController[] characterControllers,
        ISetLocationAsset setLocation, CharacterSpawnPositionInfo spawnPosition)
    {
        if (characterControllers.Length == 0) return;

        setLocation.Place(spawnPosition, characters);
        foreach (var controller in characterControllers) controller.CharacterSpawnPositionId = spawnPosition.Id;

        var inSequence = characterControllers
            .OrderBy(controller => controller.ControllerSequenceNumber)
            .Select(controller => characters.FirstOrDefault(character => character.Id == controller.CharacterId))
            .ToArray();
        if (characters.Length > 1)
        {
            var point = setLocation.GetCharacterSpawnPositionTransform(spawnPosition.EngineGuid);
            formations.First(formation => formation.Id == spawnFormationId).Run(inSequence, point);
            if (spawnPosition.MovementTypeId == MetaData.SITTING_MOVEMENT_TYPE_ID) MoveUp(characters, point);
            else if (ActTogether(characterControllers)) ComeWithinReach(characters, point);
        }

        foreach (var character in inSequence) character?.ResetHairPosition();
    }

    private static bool ActTogether(IEnumerable<CharacterController> actors) =>
        actors.All(actor => actor.GetBodyAnimation()?.BodyAnimationCategoryId == TOGETHER_ANIM_CATEGORY_ID);

    private static void MoveUp(ICharacterAsset[] characters, Transform seat)
    {
        foreach (var body in characters.Select(character => character.SceneObject.Transform))
        {
            var offset = Vector3.Dot(body.Position - seat.Position, seat.Right);
            body.Position += seat.Right * (Math.Clamp(offset, -HALF_SEAT_WIDTH, HALF_SEAT_WIDTH) - offset);
        }
    }

    /// <summary>Such moves are made for usual bodies: the hands of small people would not reach each other.</summary>
    private static void ComeWithinReach(ICharacterAsset[] characters, Transform point)
    {
        foreach (var character in characters)
        {
            var body = character.SceneObject.Transform;
            body.Position = Vector3.Lerp(point.Position, body.Position, character.HipTransform?.WorldScale.X ?? 1);
        }
    }
}
