using System.Numerics;
using Models;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing;

namespace Kavomi.Tests;

public class SpawnFormationTests
{
    /// <summary>
    /// Movement type 3 gives 1 with category 1 but 0.5 with category 4, so there the animation
    /// decides; type 2 gives 0.6 with category 1.
    /// </summary>
    [Theory]
    [InlineData(2, 1, 0.6f)]
    [InlineData(3, 1, 1f)]
    [InlineData(3, 4, 0.5f)]
    public void Small_people_move_up_on_a_seat_and_to_dance_together_and_stand_apart_otherwise(
        long movementTypeId, long moveCategoryId, float distance)
    {
        using var world = new AppWorld();
        // The point lies off the origin and is turned, so positions that ignore it would give
        // other distances.
        var point = new SceneObject("Bench").Transform;
        (point.Position, point.EulerAngles) = (new Vector3(4, 0, 2), new Vector3(0, 90, 0));
        var place = StandIn<ISetLocationAsset>.Create().On(nameof(ISetLocationAsset.Attach), _ => null)
            .On(nameof(ISetLocationAsset.ResetPosition), _ => null)
            .On(nameof(ISetLocationAsset.GetCharacterSpawnPositionTransform), _ => point).Object;
        var bodies = Enumerable.Range(0, 3).Select(_ => new SceneObject("Body")).ToArray();
        // One hip transform serves all three, which makes them equally small.
        var hips = new SceneObject("Hips").Transform;
        hips.LocalScale = new Vector3(0.5f);
        ICharacterAsset[] characters = [.. bodies.Select((body, index) => StandIn<ICharacterAsset>.Create()
            .OnGet(nameof(ICharacterAsset.Id), () => (long)index).OnGet(nameof(ICharacterAsset.SceneObject), () => body)
            .OnGet(nameof(ICharacterAsset.HipTransform), () => hips).On(nameof(ICharacterAsset.ResetHairPosition), _ => null).Object)];
        var move = new CharacterControllerBodyAnimation { BodyAnimation = new() { BodyAnimationCategoryId = moveCategoryId } };
        CharacterController[] controllers = [.. bodies.Select((_, index) => new CharacterController
        {
            CharacterId = index, ControllerSequenceNumber = index, CharacterControllerBodyAnimation = [move],
        })];
        var changer = new CharacterSpawnFormationChanger(null!, [new TrioLineFormation()]);

        changer.Run(FormationType.TrioLine.GetId(), characters, controllers, place, new() { MovementTypeId = movementTypeId });

        // The character with number 0 stands beside the point, number 1 on it and number 2 beside
        // it again. Rounding to three decimals hides float error.
        Assert.Equal([distance, 0, distance], bodies.Select(body => MathF.Round(Vector3.Distance(body.Transform.Position, point.Position), 3)));
    }
}
