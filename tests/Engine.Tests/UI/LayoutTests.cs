/*
 * Builds small trees of rows, columns and fitters on the page, lets LayoutQueue.RebuildAll settle
 * them, and compares the resulting sizes and edges with sums worked out by hand. Sizes are read
 * only after a rebuild, so a test that changes a wish or a size calls it again before it asserts.
 */
using System.Numerics;
using Engine.UI;

namespace Engine.Tests.UI;

public class LayoutTests : UITest
{
    /// <summary>
    /// The row is centred at 540 and 1000 wide, so it runs from 40 to 1040, and its padding leaves
    /// 960. An inactive child takes neither width nor spacing: 960 - 100 - 10 = 850 for the
    /// flexible name. Once shown, it costs 300 and a second gap: 960 - 100 - 300 - 20 = 540.
    /// </summary>
    [Fact]
    public void A_row_shares_its_room_by_wish_and_flexibility()
    {
        var row = Add<RowLayout>(Page, 540, 960, 1000, 100);
        (row.Padding, row.Spacing) = (new Padding(20, 0, 20, 0), 10);
        var icon = Add<Image>(row.Transform, 0, 0, 100, 60).Rect;
        var name = Add<LayoutElement>(row.Transform, 0, 0, 0, 60);
        name.FlexibleWidth = 1;
        var hidden = Add<Image>(row.Transform, 0, 0, 300, 60).Rect;
        hidden.SceneObject.SetActive(false);

        LayoutQueue.RebuildAll();
        Assert.Equal(850, ((RectTransform)name.Transform).Width);

        hidden.SceneObject.SetActive(true);
        LayoutQueue.RebuildAll();

        Assert.Equal(540, ((RectTransform)name.Transform).Width);
        Assert.Equal(60, icon.GetWorldRect().XMin);
        Assert.Equal(1020, hidden.GetWorldRect().XMax);
    }

    /// <summary>
    /// The wishes add up to 400 in a row of 300. With KeepsWidth set, the missing 100 comes wholly
    /// from the other element, although both have a minimum of 0.
    /// </summary>
    [Fact]
    public void In_a_row_that_is_too_full_others_make_room_for_what_keeps_its_width()
    {
        var row = Add<RowLayout>(Page, 540, 960, 300, 100);
        var (kept, other) = (Add<LayoutElement>(row.Transform, 0, 0, 0, 60), Add<LayoutElement>(row.Transform, 0, 0, 0, 60));
        (kept.MinWidth, kept.PreferredWidth, kept.KeepsWidth) = (0, 200, true);
        (other.MinWidth, other.PreferredWidth) = (0, 200);

        LayoutQueue.RebuildAll();

        Assert.Equal((200, 100), (((RectTransform)kept.Transform).Width, ((RectTransform)other.Transform).Width));
    }

    [Fact]
    public void A_column_grows_with_its_content_through_all_levels()
    {
        var list = Add<ColumnLayout>(Page, 540, 960, 600, 0);
        list.Spacing = 10;
        list.SceneObject.AddComponent<SizeFitter>().FitHeight = Fit.Preferred;
        var row = Add<RowLayout>(list.Transform, 0, 0, 0, 0);
        var tile = Add<LayoutElement>(row.Transform, 0, 0, 50, 80);
        Add<Image>(list.Transform, 0, 0, 100, 200);
        LayoutQueue.RebuildAll();
        // The row is as high as its tile: 80 + 10 + 200 = 290. With the tile at 300 it becomes
        // 510, so the new wish has to climb through the row to the list.
        Assert.Equal(290, list.Rect.Height);

        tile.PreferredHeight = 300;
        LayoutQueue.RebuildAll();

        Assert.Equal(510, list.Rect.Height);
        Assert.Equal(600, row.Rect.Width);
    }

    [Fact]
    public void A_picture_that_fits_into_its_parent_shrinks_with_it()
    {
        var frame = Add<Image>(Page, 540, 960, 400, 400).Rect;
        var picture = Add<AspectFitter>(frame, 0, 0, 10, 10);
        (picture.AspectMode, picture.AspectRatio) = (AspectMode.FitInParent, 0.5f);
        LayoutQueue.RebuildAll();
        // The ratio is width to height: a height of 400 gives a width of 200, and a height of 100
        // gives 50.
        Assert.Equal(new Vector2(200, 400), picture.Rect.Size);

        frame.SetSize(new Vector2(400, 100));
        LayoutQueue.RebuildAll();

        Assert.Equal(new Vector2(50, 100), picture.Rect.Size);
    }

    [Fact]
    public void An_element_grown_by_its_row_shrinks_again_with_it()
    {
        var row = Add<RowLayout>(Page, 540, 960, 1000, 100);
        row.Stretch = true;
        var tile = Add<Image>(row.Transform, 0, 0, 200, 60).Rect;
        tile.SceneObject.AddComponent<LayoutElement>().FlexibleWidth = 1;
        LayoutQueue.RebuildAll();

        row.Rect.SizeDelta = new Vector2(400, 50);
        LayoutQueue.RebuildAll();

        Assert.Equal(new Vector2(400, 50), tile.Size);
        // The wish still comes from the tile's own 200, not from the 1000 it was stretched to;
        // otherwise the row could not shrink it again.
        Assert.Equal(200, row.GetWish(Axis.Horizontal).Preferred);
    }

    [Fact]
    public void An_object_added_while_the_layout_runs_does_not_end_it_for_good()
    {
        var outer = Add<ColumnLayout>(Page, 540, 960, 600, 1000);
        var inner = Add<ColumnLayout>(outer.Transform, 0, 0, 0, 0);
        Add<Spawner>(inner.Transform, 0, 0, 100, 80).Parent = outer.Transform;
        LayoutQueue.RebuildAll();

        outer.Spacing = 10;
        LayoutQueue.RebuildAll();

        // Child 1 is the late object, created in the outer column during the first rebuild. Its
        // width of 600 shows that the second rebuild reached it.
        Assert.Equal(600, ((RectTransform)outer.Transform.GetChild(1)).Width);
    }

    private sealed class Spawner : Component
    {
        public Transform? Parent { get; set; }

        protected override void OnRectSizeChanged()
        {
            // Parent is cleared after the first spawn, so later size changes add no more objects
            // and GetChild(1) stays unambiguous.
            if (Parent is null) return;

            SceneObject.CreateRect("late", Parent);
            Parent = null;
        }
    }
}
