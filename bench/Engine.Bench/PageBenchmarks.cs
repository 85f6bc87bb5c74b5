/*
 * Compares a still page drawn by the engine with the same boxes and texts drawn straight through
 * Skia, and with a page on which one label changes. SetUp fills the arrays for ByHand and builds
 * matching scene objects in one loop, so that both sides show 250 boxes and 250 texts. StillPage
 * steps the world and draws its canvases; OneLabelChanges alters a text and then does the same.
 * Both sides draw to one half-size surface, whose scale is set once in SetUp.
 */
using System.Numerics;
using BenchmarkDotNet.Attributes;
using Engine;
using Engine.UI;
using SkiaSharp;

/// <summary>
/// A page of 500 elements in which nothing changes, against the same Skia calls written by hand. Goal: at most 1.3 times,
/// and nothing allocated.
/// </summary>
[MemoryDiagnoser]
public class PageBenchmarks
{
    private const int COLUMNS = 10;
    private const int ROWS = 25;

    private readonly SKSurface _surface = SKSurface.Create(new SKImageInfo(Screen.WIDTH / 2, Screen.HEIGHT / 2));
    private readonly SKPaint _boxPaint = new() { IsAntialias = true, Color = SKColors.DarkSlateBlue };
    private readonly SKPaint _textPaint = new() { IsAntialias = true, Color = SKColors.White };
    private readonly SKRoundRect[] _boxes = new SKRoundRect[COLUMNS * ROWS];
    private readonly SKTextBlob[] _texts = new SKTextBlob[COLUMNS * ROWS];
    private readonly SKPoint[] _places = new SKPoint[COLUMNS * ROWS];
    private World _world = null!;
    private Label _label = null!;
    private int _changes;

    [GlobalSetup]
    public void SetUp()
    {
        _surface.Canvas.Scale(0.5f);
        _world = new World(new WorldSettings(WorldSettings.FindContent(), Path.GetTempPath(), new FixedTimeSource(1 / 60.0)));
        var page = SceneObject.CreateRect("Page").AddComponent<Canvas>().Rect;
        using var font = new SKFont(SKTypeface.FromFile(Path.Combine(WorldSettings.FindContent(), "look/fonts/Nunito_600SemiBold.ttf")), 30) { Subpixel = true };
        for (var i = 0; i < COLUMNS * ROWS; i++)
        {
            // Whole division gives the row: element 23 lies in column 3 and row 2, at x 328 and y
            // 162.
            var (x, y) = (i % COLUMNS * 106 + 10, i / COLUMNS * 76 + 10);
            var text = $"Row {i}";
            _boxes[i] = new SKRoundRect(SKRect.Create(x, y, 96, 66), 16);
            _texts[i] = SKTextBlob.Create(text, font)!;
            _places[i] = new SKPoint(x, y + 44);

            // The engine's y grows upwards from the top left anchor while Skia's grows downwards,
            // hence the minus sign below.
            var box = SceneObject.CreateRect("Box", page).AddComponent<Image>();
            (box.Rect.Anchors, box.Color, box.Radius) = (Anchors.Parse("top left"), _boxPaint.Color, 16);
            (box.Rect.AnchoredPosition, box.Rect.SizeDelta) = (new Vector2(x, -y), new Vector2(96, 66));
            // After the loop the field holds the last label, the one that OneLabelChanges
            // rewrites.
            _label = SceneObject.CreateRect("Text", box.Transform).AddComponent<Label>();
            _label.Rect.Stretch();
            (_label.Text, _label.FontSize, _label.Wraps) = (text, 30, false);
        }

        // Three frames pass before measuring, so that building the page does not count as drawing
        // it still.
        for (var frame = 0; frame < 3; frame++) StillPage();
    }

    [Benchmark(Baseline = true)]
    public void ByHand()
    {
        var canvas = _surface.Canvas;
        for (var i = 0; i < _boxes.Length; i++)
        {
            canvas.DrawRoundRect(_boxes[i], _boxPaint);
            canvas.DrawText(_texts[i], _places[i].X, _places[i].Y, _textPaint);
        }
    }

    [Benchmark]
    public void StillPage()
    {
        _world.Step();
        CanvasList.Current.Draw(_surface.Canvas);
    }

    /// <summary>Only this label is laid out and drawn anew.</summary>
    [Benchmark]
    public void OneLabelChanges()
    {
        // Alternates between two texts so that each call brings a change; the lowest bit keeps
        // alternating even after the counter overflows.
        _label.Text = (_changes++ & 1) == 0 ? "Row 1" : "Row 2";
        StillPage();
    }
}
