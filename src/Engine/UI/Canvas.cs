using System.Numerics;
using Engine.Rendering;
using SkiaSharp;

namespace Engine.UI;

/// <summary>
/// Draws the rectangles below it. What did not change since the last frame is kept as a recorded picture,
/// so a canvas of its own also spares the rest of a page from parts that move all the time.
/// </summary>
[Element("canvas")]
public class Canvas : Component
{
    private SKPicture? _picture;
    private int _sortingOrder;
    private bool _overridesSorting;

    /// <summary>Higher ones lie on top. Counts for canvases without another one above, and for those that override.</summary>
    [Optional]
    public int SortingOrder
    {
        get => _sortingOrder;
        set
        {
            _sortingOrder = value;
            CanvasList.Current.Sort();
        }
    }

    /// <summary>Takes a canvas inside another one out of it, so that its own order counts.</summary>
    [Optional]
    public bool OverridesSorting
    {
        get => _overridesSorting;
        set
        {
            _overridesSorting = value;
            CanvasList.Current.Sort();
            ParentCanvas?.Redraw();
        }
    }

    /// <summary>Draws the canvas over the finished picture of a camera instead of over the screen, at the same place and size.</summary>
    public Camera? Camera { get; set; }

    /// <summary>True when the canvas lies on the screen itself and not inside another one.</summary>
    public bool IsRoot => OverridesSorting || ParentCanvas is null;

    public RectTransform Rect => (RectTransform)Transform;

    internal virtual bool IsOnScreen => Camera == null;

    private Canvas? ParentCanvas => Rect.ParentRect?.FindCanvas();

    /// <summary>Has this canvas drawn anew in the next frame.</summary>
    public void Redraw()
    {
        if (_picture is null) return;

        _picture.Dispose();
        _picture = null;
        CanvasList.Current.HasChanged = true;
        if (!IsRoot) ParentCanvas?.Redraw();
    }

    /// <summary>Draws onto a picture of the screen's size, upper left corner at the origin.</summary>
    public void Draw(SKCanvas target)
    {
        _picture ??= CanvasPainter.Record(this);
        target.DrawPicture(_picture);
    }

    protected override void OnReset() => Rect.Stretch();

    protected override void OnEnabled()
    {
        Rect.Canvas = this;
        CanvasList.Current.Add(this);
        Rect.ParentRect?.FindCanvas()?.Redraw();
    }

    protected override void OnDisabled()
    {
        Rect.Canvas = null;
        CanvasList.Current.Remove(this);
        Rect.FindCanvas()?.Redraw();
        _picture?.Dispose();
        _picture = null;
    }
}

/// <summary>All canvases of the screen, the lowest first.</summary>
public sealed class CanvasList
{
    private readonly List<Canvas> _all = [];
    private Canvas[] _sorted = [];
    private bool _isUnsorted;

    public static CanvasList Current => World.Current.Get<CanvasList>();

    /// <summary>Something looks different since the last time the screen was drawn.</summary>
    public bool HasChanged { get; set; } = true;

    /// <summary>The canvases that lie on the screen itself, in drawing order.</summary>
    public IReadOnlyList<Canvas> Sorted
    {
        get
        {
            if (!_isUnsorted) return _sorted;

            _isUnsorted = false;
            return _sorted = [.. _all.Where(canvas => canvas.IsRoot).OrderBy(canvas => canvas.SortingOrder)];
        }
    }

    /// <summary>Draws the whole screen: 1080 × 1920 units, upper left corner at the origin.</summary>
    public void Draw(SKCanvas target)
    {
        HasChanged = false;
        foreach (var canvas in Sorted)
        {
            if (canvas.IsOnScreen) canvas.Draw(target);
        }
    }

    internal bool Has(Camera camera, bool isBehindScene)
    {
        foreach (var canvas in _all)
        {
            if (BelongsTo(canvas, camera, isBehindScene)) return true;
        }

        return false;
    }

    /// <summary>Draws a camera's canvases in their own shape: fitted into the picture, or covering it behind the scene.</summary>
    internal void DrawOnto(RenderTexture picture, Camera camera, bool isBehindScene) => picture.DrawOver(target =>
    {
        if (isBehindScene) target.Clear(SKColors.Black);
        target.Translate(picture.Width / 2f, picture.Height / 2f);
        target.Scale(ScaleOn(picture, isCovering: isBehindScene));
        target.Translate(-Screen.WIDTH / 2f, -Screen.HEIGHT / 2f);
        foreach (var canvas in Sorted)
        {
            if (BelongsTo(canvas, camera, isBehindScene)) canvas.Draw(target);
        }
    });

    /// <summary>All touch targets under a point of the screen, the topmost first. Nobody sees those beside the screen.</summary>
    public void FindHits(Vector2 point, List<Hit> hits)
    {
        hits.Clear();
        if (point.X < 0 || point.X >= Screen.WIDTH || point.Y <= 0 || point.Y > Screen.HEIGHT) return;

        for (var i = Sorted.Count - 1; i >= 0; i--)
        {
            if (Sorted[i].IsOnScreen) HitTest.Collect(Sorted[i], point, hits);
        }

        for (var i = Sorted.Count - 1; i >= 0; i--)
        {
            if (Sorted[i].Camera is { IsActiveAndEnabled: true, Target: null }) HitTest.Collect(Sorted[i], point, hits);
        }
    }

    /// <summary>The touch targets of the canvases over a camera's texture, at a point of it from 0, 0 to 1, 1 with y up.</summary>
    internal void CollectHitsOn(Texture picture, Vector2 share, List<Hit> hits)
    {
        var fromMiddle = (share - new Vector2(0.5f)) * new Vector2(picture.Width, picture.Height);
        var point = Screen.SIZE / 2 + fromMiddle / ScaleOn(picture, isCovering: false);
        foreach (var canvas in Sorted)
        {
            if (canvas.Camera is { IsActiveAndEnabled: true } camera && camera.Target == picture)
                HitTest.CollectUpwards(canvas, point, hits);
        }
    }

    private static bool BelongsTo(Canvas canvas, Camera camera, bool isBehindScene) =>
        canvas.Camera == camera && canvas is CameraCanvas { IsBehindScene: true } == isBehindScene;

    private static float ScaleOn(Texture picture, bool isCovering)
    {
        var (across, down) = (picture.Width / (float)Screen.WIDTH, picture.Height / (float)Screen.HEIGHT);
        return isCovering ? MathF.Max(across, down) : MathF.Min(across, down);
    }

    internal void Add(Canvas canvas)
    {
        _all.Add(canvas);
        Sort();
    }

    internal void Remove(Canvas canvas)
    {
        _all.Remove(canvas);
        Sort();
    }

    internal void Sort() => (_isUnsorted, HasChanged) = (true, true);
}
