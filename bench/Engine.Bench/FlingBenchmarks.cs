/*
 * Compares drawing a fast-scrolling list of 100 rows with one of 10,000, to show whether the cost
 * depends on the number of rows. Both benchmarks call DrawFrame and differ in their setup, which
 * builds a world with a RecyclingScroller fed by Rows. DrawFrame sets the scroll velocity, steps
 * the world and draws the canvases onto a quarter-size surface. The list swings between its ends,
 * so that it keeps moving however many frames are drawn.
 */
using System.Numerics;
using BenchmarkDotNet.Attributes;
using Engine;
using Engine.UI;
using SkiaSharp;

/// <summary>A drawn frame while a list flies past, with few rows and with many. Goal: at most 1.1 times.</summary>
[MemoryDiagnoser]
public class FlingBenchmarks
{
    private const float SPEED = 6000;

    private readonly SKSurface _surface = SKSurface.Create(new SKImageInfo(Screen.WIDTH / 4, Screen.HEIGHT / 4));
    private World _world = null!;
    private RecyclingScroller _list = null!;
    private float _speed = SPEED;

    [GlobalSetup(Target = nameof(HundredRows))]
    public void SetUpHundred() => SetUp(100);

    [GlobalSetup(Target = nameof(TenThousandRows))]
    public void SetUpTenThousand() => SetUp(10_000);

    [Benchmark(Baseline = true)]
    public void HundredRows() => DrawFrame();

    [Benchmark]
    public void TenThousandRows() => DrawFrame();

    private void SetUp(int rows)
    {
        _world = new World(new WorldSettings("", Path.GetTempPath(), new FixedTimeSource(1 / 60.0)));
        var page = SceneObject.CreateRect("Page").AddComponent<Canvas>().Rect;
        _list = SceneObject.CreateRect("List", page).AddComponent<RecyclingScroller>();
        ((RectTransform)_list.Transform).Stretch();
        _list.Source = new Rows(rows);
        _surface.Canvas.Scale(0.25f);
        _world.Step();
    }

    private void DrawFrame()
    {
        // Turns round at either end and in between keeps the direction of the last frame.
        if (_list.ScrollPosition <= 0) _speed = SPEED;
        else if (_list.ScrollPosition >= _list.ScrollSize) _speed = -SPEED;
        // Set anew in each frame, so that the list does not slow down: 6000 a second at 60 frames
        // is 100 a frame, less than a row of 160.
        _list.View.Velocity = new Vector2(0, _speed);
        _world.Step();
        CanvasList.Current.Draw(_surface.Canvas);
    }

    private sealed class Rows : ICellSource
    {
        private readonly int _count;
        private readonly CellView _template;

        public Rows(int count)
        {
            _count = count;
            var row = SceneObject.CreateRect("Row");
            // The template is a pattern for the cells and stays inactive, so that it is not drawn
            // itself.
            row.SetActive(false);
            _template = row.AddComponent<CellView>();
            row.AddComponent<Image>().Radius = Corners.Parse("24", null);
            for (var i = 0; i < 4; i++)
            {
                var part = SceneObject.CreateRect("Part", row.Transform).AddComponent<Image>();
                part.Color = Color.BLACK;
                part.Rect.AnchoredPosition = new Vector2(i * 150 - 225, 0);
            }
        }

        public int GetNumberOfCells(RecyclingScroller scroller) => _count;

        public float GetCellViewSize(RecyclingScroller scroller, int dataIndex) => 160;

        public CellView GetCellView(RecyclingScroller scroller, int dataIndex, int cellIndex) => scroller.GetCellView(_template);
    }
}
