/*
 * Checks that the scene's fog follows the Surroundings applied last: removing an earlier one
 * changes nothing.
 */
using Engine.Rendering;

namespace Engine.Tests.Rendering;

public sealed class SurroundingsTests
{
    [Fact]
    public void The_newest_place_keeps_its_air_when_the_former_one_goes()
    {
        using var world = new TestWorld();
        var (former, newest) = (Air(fog: 1), Air(fog: 2));

        former.SceneObject.DestroyNow();
        Assert.Equal(2, SceneDrawing.Current.Settings.FogDensity);

        // With the former place destroyed, no other is left to take over, so the density falls to
        // 0.
        newest.Enabled = false;
        Assert.Equal(0, SceneDrawing.Current.Settings.FogDensity);
    }

    private static Surroundings Air(float fog)
    {
        var air = new SceneObject("Air").AddComponent<Surroundings>();
        air.FogDensity = fog;
        air.Apply();
        return air;
    }
}
