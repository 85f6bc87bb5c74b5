/*
 * Acts as the data source of a list of 1000 cells and checks which rows exist, when they are bound
 * and where scrolling, jumping and snapping end. The list asks this class for the number, the
 * sizes and the views of its cells; _bound logs each request for a view and _made counts the rows
 * created. Setting the source binds nothing until the first frame, so tests can change _sizes or
 * the spacing before their first Step without a reload. Later changes need Resize or ReloadData.
 */
using System.Numerics;
using Engine.Tweens;
using Engine.UI;

namespace Engine.Tests.UI.Scrolling;

public class RecyclingScrollerTests : UITest, ICellSource
{
    private readonly RecyclingScroller _list;
    private readonly Row _template;
    private readonly List<string> _bound = [];
    private readonly List<float> _sizes = [.. Enumerable.Repeat(100f, 1000)];
    private int _made;
    /// <summary>
    /// The data index whose binding throws; -1 matches no cell.
    /// </summary>
    private int _broken = -1;

    public RecyclingScrollerTests()
    {
        _list = Add<RecyclingScroller>(Page, 540, 960, 1000, 1000);
        _template = SceneObject.CreateRect("row").AddComponent<Row>();
        // The template only serves to make rows from and must not appear itself.
        _template.SceneObject.SetActive(false);
        _list.CellViewInstantiated += (_, _) => _made++;
        _list.Source = this;
    }

    private IEnumerable<int> Visible => _list.Container.Children.Where(child => child.SceneObject.IsActive).Select(
        child => child.SceneObject.GetComponent<Row>()!.DataIndex);

    public int GetNumberOfCells(RecyclingScroller scroller) => _sizes.Count;

    public float GetCellViewSize(RecyclingScroller scroller, int dataIndex) => _sizes[dataIndex];

    public CellView GetCellView(RecyclingScroller scroller, int dataIndex, int cellIndex)
    {
        var row = scroller.GetCellView(_template);
        // Marks a row that is handed out before it was enabled. The expected plain numbers thus
        // also prove that rows are awake when they are bound.
        _bound.Add($"{dataIndex}{(row.Enablings > 0 && row.IsActiveAndEnabled ? "" : " asleep")}");
        // Throws only after a row was taken from the scroller, so the list is left with a row that
        // was never returned to it.
        return dataIndex == _broken ? throw new InvalidOperationException("no name") : row;
    }

    [Fact]
    public void Only_rows_in_view_exist_and_they_are_used_again()
    {
        Assert.Empty(_bound);
        Test.Step();
        Assert.Equal(Enumerable.Range(0, 10), Visible);
        Assert.Equal(Enumerable.Range(0, 10).Select(index => $"{index}"), _bound);

        foreach (var position in new[] { 50f, 5_050, 99_000, 0 }) _list.ScrollPosition = position;

        // The view holds ten rows of 100, and an eleventh when it stands between two, as at 50.
        // Far jumps have to reuse these eleven.
        Assert.Equal(11, _made);
        Assert.Equal(11, _list.Container.ChildCount);
        Assert.Equal((0, 9), (_list.FirstVisibleIndex, _list.LastVisibleIndex));
    }

    [Fact]
    public void An_entry_that_cannot_be_shown_hides_none_behind_it()
    {
        _broken = 3;

        Test.Step();
        _list.ScrollPosition = 10;

        // The broken row keeps its place among the others, and the single error shows that
        // scrolling does not bind it again.
        Assert.Equal(Enumerable.Range(0, 11), Visible);
        Assert.Single(Test.Errors);
    }

    [Fact]
    public void Resizing_binds_nothing_again_and_reloading_all()
    {
        Test.Step();
        _list.ScrollPosition = 500;
        _bound.Clear();

        _sizes[6] = 200;
        _sizes.Add(100);
        _list.Resize();
        // Row 6 now fills the room of two, so fewer rows are needed and none has to be bound.
        Assert.Empty(_bound);
        Assert.Equal(500, _list.ScrollPosition);
        // 1001 cells, one of them twice as high, make 100,200; the view's own 1000 is not
        // scrolled.
        Assert.Equal(100_200 - 1000, _list.ScrollSize);
        Assert.Equal(new Vector2(1000, 200), _list.GetCellViewAt(6)!.Rect.Size);

        _list.ReloadData();
        // From the top, rows 0 to 8 fill the view: eight of 100 and one of 200. They come from the
        // ten rows already made.
        Assert.Equal(9, _bound.Count);
        Assert.Equal((0, 10), (_list.ScrollPosition, _made));

        _list.Source = null;
        Assert.Empty(Visible);
    }

    [Fact]
    public void The_position_is_read_past_the_end_but_never_set_there()
    {
        Test.Step();
        Assert.Equal(1, _list.NormalizedPosition);
        // 1 is the start and 0 the end, so a value below 0 is held at the end. Only a finger can
        // pull the list further.
        _list.NormalizedPosition = -1.5f;
        Assert.Equal(0, _list.NormalizedPosition);

        Finger.Press(new Vector2(540, 800));
        Finger.MoveTo(new Vector2(540, 830));
        Finger.MoveTo(new Vector2(540, 1100));

        Assert.True(_list.NormalizedPosition < 0);
        Assert.Equal(999, _list.LastVisibleIndex);
    }

    [Theory]
    [InlineData(500, 0, 0, true, 50_000 - 10 + 500 * 10)]
    [InlineData(500, 0, 0, false, 50_000 + 500 * 10)]
    [InlineData(500, 0.5f, 0.5f, true, 50_000 + 500 * 10 + 50 - 500)]
    [InlineData(0, 0.5f, 0.5f, true, 0)]
    [InlineData(1000, 0, 0, true, 100_000 + 999 * 10 - 1000)]
    public void Jumping_puts_a_point_of_a_cell_to_a_point_of_the_view(
        int index, float viewPoint, float cellPoint, bool useSpacing, float expected)
    {
        // Each cell takes 110 with its gap, so cell 500 starts at 55,000. With useSpacing the gap
        // before it is shown too, giving 54,990. Joining the middles gives 55,000 + 50 - 500 =
        // 54,550. Index 0 would land below zero and is held at 0, and index 1000, one past the
        // last, stops at the end, 108,990.
        _list.Spacing = 10;
        Test.Step();
        var arrivals = 0;

        _list.JumpToDataIndex(index, viewPoint, cellPoint, useSpacing, Ease.OutQuad, 0.2f, () => arrivals++);
        Test.Step(10);

        Assert.Equal(expected, _list.ScrollPosition, 0.1f);
        Assert.Equal(1, arrivals);
    }

    [Fact]
    public void A_list_that_snaps_rests_with_a_cell_in_the_middle()
    {
        (_list.SnapsToCells, _list.View.Horizontal, _list.View.Vertical) = (true, true, false);
        _sizes.Clear();
        _sizes.AddRange(Enumerable.Repeat(600f, 20));
        Test.Step();
        var snapped = new List<int>();
        // Records -1 if the reported cell is not the one for the reported index, so a mismatch
        // fails the checks below.
        _list.ScrollerSnapped += (_, _, dataIndex, cell) => snapped.Add(cell!.DataIndex == dataIndex ? dataIndex : -1);

        Finger.Drag(new Vector2(900, 960), new Vector2(500, 960));
        Test.Step(4);
        // The tap comes while the list may still be moving. It must neither stop it between two
        // cells nor cause a second report.
        Finger.Tap(new Vector2(500, 960));
        Test.Step(60);
        var index = Assert.Single(snapped);
        Assert.True(index > 0);
        Assert.Equal(540, MiddleOf(index), 0.6f);

        Finger.Scroll(new Vector2(500, 960), -1);
        Test.Step(60);
        Assert.Equal([index, index + 1], snapped);
        Assert.Equal(540, MiddleOf(index + 1), 0.6f);

        float MiddleOf(int cell) => _list.GetCellViewAt(cell)!.Rect.GetWorldRect().Center.X;
    }

    [Theory]
    [InlineData(false, 3)]
    [InlineData(true, 1)]
    public void On_a_touchpad_a_list_that_snaps_follows_the_fingers_and_a_carousel_moves_by_one(bool isCarousel, int expected)
    {
        (_list.SnapsToCells, _list.View.MovesByNotch) = (true, isCarousel);
        Test.Step();
        // At 50 the middle of the view is at 550, the middle of cell 5, so the list starts from a
        // place of rest.
        _list.ScrollPosition = 50;
        var arrivals = 0;
        _list.ScrollerSnapped += (_, _, _, _) => arrivals++;

        // Together about 6.1 steps in one unbroken gesture. The free list follows them for three
        // cells, the carousel takes them as one notch, and both report a single arrival.
        for (var i = 0; i < 29; i++) Finger.Scroll(new Vector2(500, 960), -0.21f);
        Test.Step(60);

        Assert.Equal(50 + expected * 100, _list.ScrollPosition, 0.6f);
        Assert.Equal(1, arrivals);
    }

    [Fact]
    public void A_looping_list_takes_the_shortest_way_round()
    {
        _sizes.RemoveRange(20, _sizes.Count - 20);
        // Both lists would lie in the same place and ask the same source.
        _list.SceneObject.SetActive(false);
        var loop = Add<RecyclingScroller>(Page, 540, 960, 1000, 1000);
        loop.IsLooping = true;
        loop.Source = this;
        Test.Step();

        loop.JumpToDataIndex(18);

        // One round is 20 * 100 = 2000. Cell 18 is 200 back or 1800 ahead, so the list goes back,
        // and the view runs on from 19 to 0.
        Assert.Equal(-200, loop.ScrollPosition);
        Assert.Equal((18, 7), (loop.FirstVisibleIndex, loop.LastVisibleIndex));
        loop.JumpToDataIndex(18, loopJump: LoopJump.Down, seconds: 0);
        // Cell 18 is already at the top, so going down does not mean a whole round.
        Assert.Equal(-200, loop.ScrollPosition);
        loop.JumpToDataIndex(17, loopJump: LoopJump.Down);
        // Going down from -200, cell 17 is next met at 1700, though it lies only 100 away upwards.
        Assert.Equal(1700, loop.ScrollPosition);
    }

    [Fact]
    public void A_foreign_object_stays_on_top_of_the_cells()
    {
        Test.Step();
        var bar = SceneObject.CreateRect("bar", _list.Container);

        // Shows eleven rows where there were ten, so a row is added after the bar exists. The bar
        // must still come last among the active children.
        _list.ScrollPosition = 450;

        Assert.Equal(_list.Container.Children.Count(child => child.SceneObject.IsActive) - 1, bar.Transform.SiblingIndex);
    }

    private sealed class Row : CellView
    {
        public int Enablings { get; private set; }

        protected override void OnEnabled() => Enablings++;
    }
}
