using System.Numerics;
using Models;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing;

namespace Kavomi.Tests;

public class SpawnFormationTests
{
    [Theory]
    [InlineData(2, 0.6f)]
    [InlineData(3, 1f)]
    public void Three_people_move_up_on_a_seat_and_stand_apart_elsewhere(long movementTypeId, float distance)
    {
        using var world = new AppWorld();
        var point = new SceneObject("Bench").Transform;
        (point.Position, point.EulerAngles) = (new Vector3(4, 0, 2), new Vector3(0, 90, 0));
        var place = StandIn<ISetLocationAsset>.Create().On(nameof(ISetLocationAsset.Attach), _ => null)
            .On(nameof(ISetLocationAsset.ResetPosition), _ => null)
            .On(nameof(ISetLocationAsset.GetCharacterSpawnPositionTransform), _ => point).Object;
        var bodies = Enumerable.Range(0, 3).Select(_ => new SceneObject("Body")).ToArray();
        ICharacterAsset[] characters = [.. bodies.Select((body, index) => StandIn<ICharacterAsset>.Create()
            .OnGet(nameof(ICharacterAsset.Id), () => (long)index).OnGet(nameof(ICharacterAsset.SceneObject), () => body)
            .On(nameof(ICharacterAsset.ResetHairPosition), _ => null).Object)];
        CharacterController[] controllers =
            [.. bodies.Select((_, index) => new CharacterController { CharacterId = index, ControllerSequenceNumber = index })];
        var changer = new CharacterSpawnFormationChanger(null!, [new TrioLineFormation()]);

        changer.Run(FormationType.TrioLine.GetId(), characters, controllers, place, new() { MovementTypeId = movementTypeId });

        Assert.Equal([distance, 0, distance], bodies.Select(body => MathF.Round(Vector3.Distance(body.Transform.Position, point.Position), 3)));
    }
}
