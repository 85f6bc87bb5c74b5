/*
 * Checks that the part of a shadow map which ShadowArea picks for a view is large enough for what
 * the camera sees, yet smaller than the whole map. Both tests build a view, let ShadowMap.Cover
 * fit the light's projection to it, and pass both to ShadowArea.SeenBy.
 */
using System.Numerics;
using Engine.Rendering;

namespace Engine.Tests.Rendering;

public class ShadowAreaTests
{
    private const int SIZE = 640;

    [Theory]
    [InlineData(0, 0, 0.3f, -1, 0.5f)]
    [InlineData(20, 130, 0.3f, -1, 0.5f)]
    [InlineData(-10, 250, 0, -0.2f, 1)]
    [InlineData(80, 40, 0, -1, 0.01f)]
    public void Whatever_the_camera_sees_finds_its_shadow(float pitch, float yaw, float x, float y, float z)
    {
        // The fixed seed gives the same points in each run, so a failure can be repeated.
        var random = new Random(1);
        var rotation = Rotations.FromEuler(new Vector3(pitch, yaw, 0));
        var view = View.Perspective(new Vector3(2, 1.5f, -3), rotation, 40, 9 / 16f, 0.1f, 1000);
        var projection = ShadowMap.Cover(view, Bounds.EMPTY, new Vector3(x, y, z), 9, SIZE);

        var area = ShadowArea.SeenBy(view, projection, SIZE);

        for (var i = 0; i < 2000; i++)
        {
            var depth = random.NextSingle() * 40;
            // A point at depth 1 inside the picture: a random value of 1 gives 1 / M11, the right
            // edge. Multiplying by the depth keeps it at the same place in the picture.
            var side = new Vector3(
                (random.NextSingle() * 2 - 1) / view.Projection.M11, (random.NextSingle() * 2 - 1) / view.Projection.M22, 1);
            var onMap = Vector3.Transform(view.Position + Vector3.Transform(side * depth, rotation), projection);
            // Points beyond the map have no shadow in it to find.
            if (MathF.Abs(onMap.X) >= 1 || MathF.Abs(onMap.Y) >= 1) continue;

            // Turns -1 to 1 into texels: 0 becomes 320.
            Assert.InRange((onMap.X + 1) / 2 * SIZE, area.X, area.X + area.Width);
            Assert.InRange((onMap.Y + 1) / 2 * SIZE, area.Y, area.Y + area.Height);
        }
    }

    [Fact]
    public void A_narrow_view_leaves_a_part_of_the_map_alone()
    {
        var view = View.Perspective(new Vector3(0, 1, -4.5f), Quaternion.Identity, 40, 9 / 16f, 0.1f, 1000);
        var projection = ShadowMap.Cover(view, Bounds.EMPTY, new Vector3(0.3f, -1, 0.1f), 9, SIZE);

        var area = ShadowArea.SeenBy(view, projection, SIZE);

        Assert.True(area.Width * area.Height < SIZE * SIZE * 0.7f, $"{area}");
    }
}
