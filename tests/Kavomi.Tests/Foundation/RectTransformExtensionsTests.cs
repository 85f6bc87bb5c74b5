/*
 * Checks the arithmetic of the RectTransform extensions on one fixed layout: a parent of 400 by
 * 200 and in it a rectangle of 100 by 50, centred on the parent. Both are built anew for each test
 * through Rect, and the expected numbers follow from these sizes.
 */
using System.Numerics;
using Engine.Tests;
using Extensions;

namespace Kavomi.Tests.Foundation;

public sealed class RectTransformExtensionsTests : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly RectTransform _parent;
    private readonly RectTransform _rect;

    public RectTransformExtensionsTests()
    {
        _parent = Rect("Parent", null, 400, 200);
        _rect = Rect("Rect", _parent, 100, 50);
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void A_rectangle_grows_away_from_its_pivot()
    {
        // Pivot (0, 1) is the upper left corner, so going from 100 to 200 in width moves the right
        // edge alone, by 100.
        _rect.Pivot = new Vector2(0, 1);
        var (min, max) = (_rect.OffsetMin, _rect.OffsetMax);

        _rect.SetSizeX(200);

        Assert.Equal(min, _rect.OffsetMin);
        Assert.Equal(max + new Vector2(100, 0), _rect.OffsetMax);
    }

    [Fact]
    public void Margins_count_inwards_on_every_side()
    {
        _rect.FillParent();

        _rect.SetRight(10);
        _rect.SetTop(20);

        // A margin of 10 on the right is stored as the offset -10. What remains is 400 - 10 = 390
        // by 200 - 20 = 180.
        Assert.Equal(-10, _rect.OffsetMax.X);
        Assert.Equal((10, 20), (_rect.GetRight(), _rect.GetTop()));
        Assert.Equal(new Vector2(390, 180), _rect.GetSize());
    }

    [Fact]
    public void Changing_the_pivot_moves_nothing_on_the_screen()
    {
        var before = _rect.GetWorldRect();

        // The pivot goes from the centre to the lower left corner, so the local position has to
        // follow by half the size, (-50, -25).
        _rect.ChangePivotWithKeepingPosition(Vector2.Zero);

        Assert.Equal(before, _rect.GetWorldRect());
        Assert.Equal(new Vector3(-50, -25, 0), _rect.LocalPosition);
    }

    [Theory]
    [InlineData(200, 100, 1, 1)]
    [InlineData(-200, 0, 0, 0.5f)]
    [InlineData(900, -900, 1, 0)]
    public void A_place_in_the_parent_reads_as_a_fraction(float x, float y, float expectedX, float expectedY)
    {
        // Places are measured from the parent's centre: 200 of 400 lies on the right edge and
        // gives 1, 0 gives 0.5, and 900 is cut off at 1.
        _rect.AnchoredPosition = new Vector2(x, y);

        Assert.Equal(new Vector2(expectedX, expectedY), _rect.GetNormalizedLocalPosition());
    }

    [Fact]
    public void A_rectangle_without_parent_has_no_place()
    {
        // The missing parent is logged as an error and answered with zero instead of an exception.
        Assert.Equal(Vector2.Zero, _parent.GetNormalizedLocalPosition());
        Assert.Single(_world.Errors);
    }

    [Fact]
    public void Rectangles_that_touch_overlap()
    {
        var neighbour = Rect("Neighbour", _parent, 100, 50);
        // The rectangles reach from -50 to 50 and from 50 to 150, so they share an edge; at 101 a
        // gap of 1 opens.
        neighbour.SetAnchoredX(100);
        Assert.True(_rect.Overlaps(neighbour));

        neighbour.SetAnchoredX(101);
        Assert.False(_rect.Overlaps(neighbour));
    }

    private static RectTransform Rect(string name, Transform? parent, float width, float height)
    {
        var rect = SceneObject.CreateRect(name, parent).Rect!;
        rect.SetSizeDelta(new Vector2(width, height));
        return rect;
    }
}
