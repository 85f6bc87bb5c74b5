using System.Numerics;
using Engine.Rendering;
using Engine.Windowing;

namespace Engine.Tests.Rendering;

[Collection("Graphics")]
public class CameraTests
{
    [Fact]
    public void A_picture_taken_at_once_has_the_targets_aspect_and_begins_with_the_bottom_row()
    {
        using var window = new GameWindow("test", 100, 100, offscreen: true);
        using var test = new TestWorld();
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        camera.Target = new RenderTexture(400, 300);
        camera.Background = new Color(0, 0, 1);
        AddFloor();

        camera.Render();

        var pixels = camera.Target.GetPixels();
        Assert.Equal(4f / 3f, camera.Aspect);
        Assert.True(pixels[200 * 4] > pixels[200 * 4 + 2], "the red floor is in the first row");
        Assert.True(pixels[^(200 * 4)] < pixels[^(200 * 4 - 2)], "the blue sky is in the last one");
    }

    [Fact]
    public void Layers_are_shown_and_lit_only_where_masks_hold_them()
    {
        using var window = new GameWindow("test", 100, 100, offscreen: true);
        using var test = new TestWorld();
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        camera.Target = new RenderTexture(64, 64);
        camera.Background = Color.BLACK;
        AddFloor().Layer = Layers.Find("Character1");

        byte RedWith(int mask)
        {
            camera.CullingMask = mask;
            camera.Render();
            return camera.Target.GetPixels()[32 * 4];
        }

        Assert.True(RedWith(Layers.MaskOf("Character1")) > 50);
        Assert.Equal(0, RedWith(~Layers.MaskOf("Character1")));
    }

    private static SceneObject AddFloor()
    {
        var floor = new SceneObject("Floor").AddComponent<MeshRenderer>();
        floor.Mesh = new Mesh { Positions = [new(-50, -1, 0.5f), new(0, -1, 90), new(50, -1, 0.5f)], Normals = [.. Enumerable.Repeat(Vector3.UnitY, 3)], Parts = [[0, 1, 2]] };
        floor.SharedMaterials = [new Material { Color = new Color(1, 0, 0) }];
        return floor.SceneObject;
    }
}
