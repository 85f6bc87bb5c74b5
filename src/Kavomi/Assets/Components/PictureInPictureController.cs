/*
 * Draws a second camera into a texture and shows it on a canvas image. Init connects camera,
 * texture and canvas and can be called again for another resolution. Both position setters end in
 * Move, which places the image, tells the NormalizedPositionKeeper and raises PositionChanged. The
 * keeper uses the remembered share of the canvas to place the image again when its rectangle
 * changes size.
 */
using System.Numerics;
using Engine.Rendering;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Shows what a second camera sees in a rectangle over the scene, which can be moved, scaled and turned.</summary>
[Downloadable]
public sealed class PictureInPictureController : Component
{
    private const float SMALLEST_SIZE_CHANGE = 1e-8f;

    [Expected] private Camera _mainCamera = null!;
    [Expected] private RawImage _image = null!;

    private RenderTexture? _renderTexture;

    /// <summary>Passes the old and the new position on the canvas.</summary>
    public event Action<Vector2, Vector2>? PositionChanged;

    /// <summary>Passes by how much.</summary>
    public event Action<float>? SizeChanged;

    public event Action<float>? RotationChanged;

    [Expected] public Camera PictureInPictureCamera { get; private set; } = null!;

    public RawImage PictureImage => _image;

    public RectTransform PictureRectTransform => (RectTransform)_image.Transform;

    public Canvas PictureCanvas => _image.GetComponentInParent<Canvas>(includeInactive: true)!;

    public float PictureSize
    {
        get => _image.Transform.LocalScale.X;
        set
        {
            // The event passes the difference, not the new size: going from 1 to 1.5 raises it
            // with 0.5. Smaller changes than the limit are dropped without an event.
            var change = value - PictureSize;
            if (MathF.Abs(change) < SMALLEST_SIZE_CHANGE) return;

            _image.Transform.LocalScale = new Vector3(value);
            SizeChanged?.Invoke(change);
        }
    }

    public Vector2 PictureLocalPosition
    {
        get => _image.Transform.LocalPosition.AsVector2();
        set => Move(value, Keeper.LocalToNormalized(value));
    }

    /// <summary>From 0, 0 in the lower left to 1, 1 in the upper right corner of the canvas.</summary>
    public Vector2 PictureNormalizedPosition
    {
        get => Keeper.LocalToNormalized(PictureLocalPosition);
        set => Move(Keeper.NormalizedToLocal(value), value);
    }

    /// <summary>In degrees, 0 to 360.</summary>
    public float Rotation
    {
        // Brings negative angles into range: -90 becomes 270, and 360 becomes 0.
        get => (_image.Transform.LocalEulerAngles.Z + 360) % 360;
        set
        {
            _image.Transform.LocalEulerAngles = _image.Transform.LocalEulerAngles with { Z = value };
            RotationChanged?.Invoke(value);
        }
    }

    /// <summary>
    /// Added to the image on first use and kept, so all moves share one remembered position.
    /// </summary>
    private NormalizedPositionKeeper Keeper => field ??= _image.SceneObject.AddComponent<NormalizedPositionKeeper>();

    public void Init(Vector2Int resolution, int cullingMask)
    {
        // Each call makes a texture of its own, so the one before must be given up first.
        _renderTexture?.Destroy();
        _renderTexture = new RenderTexture(resolution.X, resolution.Y);
        (PictureInPictureCamera.CullingMask, PictureInPictureCamera.Target) = (cullingMask, _renderTexture);
        (PictureCanvas.Camera, _image.Texture) = (_mainCamera, _renderTexture);
        var fitter = _image.SceneObject.GetOrAddComponent<AspectFitter>();
        (fitter.AspectMode, fitter.AspectRatio) = (AspectMode.WidthControlsHeight, (float)resolution.X / resolution.Y);
    }

    /// <summary>The picture keeps its own shape, so that a landscape recording does not squeeze who is in it.</summary>
    protected override void OnLateUpdate() => PictureInPictureCamera.FieldOfView = _mainCamera.FieldOfView;

    protected override void OnDestroyed() => _renderTexture?.DestroyNow();

    private void Move(Vector2 local, Vector2 normalized)
    {
        // Read before the image moves, as the event passes the old position too.
        var former = PictureLocalPosition;
        _image.Transform.LocalPosition = new Vector3(local, 0);
        // Without this the next change of size would put the image back at the position remembered
        // before.
        Keeper.NormalizedPosition = normalized;
        PositionChanged?.Invoke(former, local);
    }
}

/// <summary>Keeps a rectangle at the same relative position on its canvas when sizes change.</summary>
public sealed class NormalizedPositionKeeper : Component
{
    private Vector2? _normalizedPosition;

    public Vector2 NormalizedPosition
    {
        // If nothing was set yet, the first read takes the share from where the rectangle stands.
        get => _normalizedPosition ??= LocalToNormalized(Transform.LocalPosition.AsVector2());
        set => _normalizedPosition = value;
    }

    private Rect CanvasRect => GetComponentInParent<Canvas>(includeInactive: true)!.Rect.Rect;

    public Vector2 LocalToNormalized(Vector2 local)
    {
        var area = CanvasRect;
        return new Vector2(ShareOf(local.X - area.XMin, area.Width), ShareOf(local.Y - area.YMin, area.Height));
    }

    public Vector2 NormalizedToLocal(Vector2 normalized)
    {
        var area = CanvasRect;
        // Shares outside 0 to 1 are pulled to the edge. On a canvas from -400 to 400, a share of
        // 0.25 gives -200.
        var share = Vector2.Clamp(normalized, Vector2.Zero, Vector2.One);
        return new Vector2(area.XMin, area.YMin) + share * new Vector2(area.Width, area.Height);
    }

    protected override void OnRectSizeChanged() => Transform.LocalPosition = new Vector3(NormalizedToLocal(NormalizedPosition), 0);

    /// <summary>
    /// A canvas without extent gives 0 instead of a division by zero, and offsets beyond the canvas
    /// end at 0 or 1.
    /// </summary>
    private static float ShareOf(float offset, float extent) => extent == 0 ? 0 : Math.Clamp(offset / extent, 0, 1);
}
