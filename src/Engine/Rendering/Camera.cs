using System.Numerics;
using Engine.UI;
using Engine.Windowing;

namespace Engine.Rendering;

/// <summary>Shows the scene from where its object stands: in a texture, or behind the UI of the window.</summary>
[Element("camera", Is3D = true)]
[Downloadable]
public sealed class Camera : Component
{
    private readonly DrawList _overlay = new();
    private float? _aspect;

    /// <summary>Raised before any camera draws. Meshes can be handed over now.</summary>
    public static event Action<Camera> AnyDrawing
    {
        add => SceneDrawing.Current.CameraDrawing += value;
        remove => SceneDrawing.Current.CameraDrawing -= value;
    }

    /// <summary>Where the picture goes; null is the window.</summary>
    [Optional]
    public RenderTexture? Target { get; set; }

    /// <summary>From the lower to the upper edge, in degrees.</summary>
    [Optional]
    public float FieldOfView { get; set; } = 40;

    [Optional]
    public float Near { get; set; } = 0.1f;

    [Optional]
    public float Far { get; set; } = 1000;

    /// <summary>A bit for each layer that is shown.</summary>
    [Optional]
    public int CullingMask { get; set; } = -1;

    /// <summary>One colour behind everything; null shows the sky.</summary>
    [Optional]
    public Color? Background { get; set; }

    /// <summary>Cameras with lower numbers draw first.</summary>
    [Optional]
    public int Depth { get; set; }

    [Optional]
    public bool HasPostProcessing { get; set; } = true;

    [Optional]
    public float Glow { get; set; } = 0.5f;

    [Optional]
    public float Vignette { get; set; } = 0.35f;

    /// <summary>Metres at which the picture is sharp; 0 keeps all of it sharp.</summary>
    [Optional]
    public float FocusDistance { get; set; }

    /// <summary>Longer lenses blur more, 0 to 250.</summary>
    [Optional]
    public float FocalLength { get; set; } = 50;

    /// <summary>Width by height. Follows the target until it is set.</summary>
    public float Aspect
    {
        get => _aspect ?? (float)Width / Height;
        set => _aspect = value;
    }

    /// <summary>How wide its picture is at one metre before it.</summary>
    internal float Breadth => 2 * MathF.Tan(float.DegreesToRadians(FieldOfView) / 2) * Aspect;

    public int Width => Target?.Width ?? ScreenPicture.Size.Width;

    public int Height => Target?.Height ?? ScreenPicture.Size.Height;

    public Matrix4x4 ViewProjection => DescribeView() is var view ? view.Matrix * view.Projection : default;

    /// <summary>The cameras that are enabled.</summary>
    public static IReadOnlyList<Camera> All => SceneDrawing.Current.Cameras;

    /// <summary>How finely all cameras draw; exchange it to switch between preview and recording.</summary>
    public static RenderQuality Quality
    {
        get => SceneDrawing.Current.Quality;
        set => SceneDrawing.Current.Quality = value;
    }

    /// <summary>Shows a mesh in this frame's pictures of all cameras, without an object for it.</summary>
    public static void DrawMesh(Mesh mesh, Material[] materials, in Matrix4x4 matrix, int layer) =>
        SceneDrawing.Current.AddOnce(new DrawItem
        {
            Mesh = mesh,
            Materials = materials,
            Matrix = matrix,
            Bounds = mesh.Bounds.Transformed(matrix),
            Layer = layer
        });

    /// <summary>Shows a mesh many times with one call to the graphics device. The material's shader places each by its number.</summary>
    public static void DrawMeshInstanced(Mesh mesh, Material[] materials, int count, in Bounds bounds, int layer)
    {
        if (count <= 0) return;

        SceneDrawing.Current.AddOnce(new DrawItem
        {
            Mesh = mesh,
            Materials = materials,
            Matrix = Matrix4x4.Identity,
            Bounds = bounds,
            Layer = layer,
            Instances = count
        });
    }

    /// <summary>Draws a picture at once, as things stand now.</summary>
    public void Render()
    {
        SceneDrawing.Current.AnnounceDrawing(this);
        SceneDrawing.Current.Draw(this, SceneDrawing.Current.Collect(this));
    }

    /// <summary>Draws one picture of its own, as for a thumbnail, and leaves the camera as it was.</summary>
    public Texture TakePicture(int width, int height, int? cullingMask = null, float renderScale = 2)
    {
        var (target, aspect, mask, quality) = (Target, _aspect, CullingMask, Quality);
        var picture = new RenderTexture(width, height);
        try
        {
            (Target, _aspect, CullingMask) = (picture, null, cullingMask ?? CullingMask);
            Quality = new RenderQuality { RenderScale = renderScale, Samples = quality.Samples, ShadowSize = quality.ShadowSize };
            Render();
            var copy = new Texture(width, height);
            copy.SetPixels(picture.GetPixels());
            return copy;
        }
        finally
        {
            (Target, _aspect, CullingMask, Quality) = (target, aspect, mask, quality);
            picture.DestroyNow();
        }
    }

    /// <summary>Goes from 0, 0 in the lower left to 1, 1 in the upper right corner; z is the distance in metres.</summary>
    public Vector3 WorldToViewport(Vector3 world)
    {
        var clip = Vector4.Transform(new Vector4(world, 1), ViewProjection);
        return new Vector3(clip.X / clip.W / 2 + 0.5f, clip.Y / clip.W / 2 + 0.5f, clip.W);
    }

    /// <summary>The direction in which a point of the picture lies.</summary>
    public Vector3 ViewportToDirection(Vector2 point)
    {
        var up = MathF.Tan(float.DegreesToRadians(FieldOfView) / 2);
        return Vector3.Normalize(Transform.TransformDirection(new Vector3((point.X * 2 - 1) * up * Aspect, (point.Y * 2 - 1) * up, 1)));
    }

    internal void Draw(DrawList list)
    {
        if (GameWindow.Current is not { } window) return;

        var target = Target ?? ScreenPicture.Current.Take();
        var area = new RenderArea(target.GetFramebuffer(window), 0, 0, target.Width, target.Height);
        var renderer = SceneRenderer.Of(window);
        var view = DescribeView();
        var drawing = SceneDrawing.Current;
        var canvases = CanvasList.Current;
        var backdrop = canvases.Has(this, isBehindScene: true) ? RenderTexturePool.Take(target.Width, target.Height) : null;
        if (backdrop is not null) canvases.DrawOnto(backdrop, this, isBehindScene: true);
        view.Backdrop = backdrop;
        renderer.Render(list, view, drawing.Settings, DescribeEffects(), drawing.Quality, area);
        if (backdrop is not null) RenderTexturePool.GiveBack(backdrop);
        _overlay.Clear();
        if (drawing.Passes.Count > 0)
        {
            foreach (var passes in drawing.Passes.Values)
            {
                foreach (var pass in passes) pass.Fill(this, _overlay);
            }

            renderer.DrawOver(_overlay, view, drawing.Settings, area);
        }

        if (canvases.Has(this, isBehindScene: false)) canvases.DrawOnto(target, this, isBehindScene: false);
        foreach (var material in _overlay.Overlays) renderer.DrawOverlay(material, drawing.Settings, area);
        target.RaiseChanged();
    }

    protected override void OnEnabled() => SceneDrawing.Current.Add(this);

    protected override void OnDisabled() => SceneDrawing.Current.Remove(this);

    private View DescribeView()
    {
        var view = View.Perspective(Transform.Position, Transform.Rotation, FieldOfView, Aspect, Near, Far);
        (view.CullingMask, view.Background) = (CullingMask, Background);
        return view;
    }

    private PostEffects DescribeEffects()
    {
        if (!HasPostProcessing) return default;

        var volume = SceneDrawing.Current.Volumes is [.., var last] ? last : null;
        var lens = SceneDrawing.Current.DepthOfField?.Profile;
        return new PostEffects
        {
            Glow = Glow,
            Vignette = Vignette,
            Contrast = SceneDrawing.Current.Settings.Contrast,
            FocusDistance = lens?.FocusDistance ?? FocusDistance,
            FocalLength = lens?.FocalLength ?? FocalLength,
            Dimming = lens?.Dimming ?? 0,
            ColorLookup = volume?.ColorLookup,
            Contribution = Math.Clamp(volume?.Contribution ?? 0, 0, 1)
        };
    }
}
