/*
 * Tests rotations, parenting and rectangle layout through the values that transforms report. Most
 * tests set one view of a transform, such as local values or offsets, and read another, such as
 * world position or world rectangle, so a mistake in the conversion between them shows up.
 */
using System.Numerics;

namespace Engine.Tests.Objects;

public class TransformTests
{
    [Fact]
    public void A_quarter_turn_about_the_upright_axis_turns_forward_to_the_right()
    {
        using var test = new TestWorld();
        var turned = new SceneObject("turned").Transform;

        turned.EulerAngles = new Vector3(0, 90, 0);

        AssertNear(Vector3.UnitX, turned.Forward);
    }

    [Theory]
    [InlineData(10, 20, 30)]
    [InlineData(350, 181, 5)]
    [InlineData(45, 300, 270)]
    public void Angles_read_as_they_were_set(float x, float y, float z)
    {
        // Angles must come back in the range they were given in: 350 has to read as 350 and not as
        // -10.
        AssertNear(new Vector3(x, y, z), Rotations.FromEuler(x, y, z).ToEuler(), 0.01f);
    }

    [Fact]
    public void Hanging_an_object_elsewhere_keeps_its_place_in_the_world()
    {
        using var test = new TestWorld();
        var parent = new SceneObject("parent").Transform;
        (parent.LocalPosition, parent.LocalScale, parent.LocalEulerAngles) = (new Vector3(5, 0, 0), new Vector3(2), new Vector3(0, 90, 0));
        var child = new SceneObject("child").Transform;
        child.Position = new Vector3(1, 2, 3);

        child.SetParent(parent);
        AssertNear(new Vector3(1, 2, 3), child.Position);
        // The child was at height 2 and has to follow to 3. The parent's scale of 2 must not
        // double this step, since it is made in the world.
        parent.Position += Vector3.UnitY;

        AssertNear(new Vector3(1, 3, 3), child.Position);
    }

    [Fact]
    public void The_ways_to_read_a_rectangle_follow_each_other()
    {
        using var test = new TestWorld();
        var screen = SceneObject.CreateRect("screen").Rect!;
        screen.Pivot = Vector2.Zero;
        screen.Stretch();
        var panel = SceneObject.CreateRect("panel", screen).Rect!;

        panel.Stretch(left: 40, bottom: 100, right: 60, top: 20);
        // The screen is 1080 by 1920 here: 1080 - 40 - 60 = 980 and 1920 - 100 - 20 = 1800.
        Assert.Equal(new Rect(40, 100, 980, 1800), panel.GetWorldRect());

        // The right margin grows from 60 to 80, so the width is 1080 - 40 - 80 = 960, while the
        // lower left corner stays.
        panel.OffsetMax = new Vector2(-80, -20);
        Assert.Equal(960, panel.Width);
        Assert.Equal(new Vector2(40, 100), panel.OffsetMin);

        screen.SetSize(new Vector2(500, 1000));
        // The margins hold when the parent shrinks: 500 - 40 - 80 = 380 and 1000 - 100 - 20 = 880.
        Assert.Equal(new Rect(40, 100, 380, 880), panel.GetWorldRect());

        panel.SetPivotInPlace(Vector2.Zero);
        Assert.Equal(new Rect(40, 100, 380, 880), panel.GetWorldRect());
        // With the pivot in the lower left corner, the position is that corner, though the
        // rectangle has not moved.
        Assert.Equal(new Vector3(40, 100, 0), panel.Position);
    }

    private static void AssertNear(Vector3 expected, Vector3 actual, float tolerance = 1e-4f) =>
        Assert.True(Vector3.Distance(expected, actual) < tolerance, $"expected {expected}, was {actual}");
}
