using System.Numerics;
using Extensions;
using Modules.LevelViewPort;

namespace UIManaging.Pages.PostRecordEditor.Captions;

/// <summary>
/// Lays a rectangle of the size of a camera's canvas over the level's picture, scaled as the camera scales its own. Inside it,
/// positions and font sizes are the very ones that the film uses.
/// </summary>
public sealed class CaptionProjectionToScreenHelper : Component
{
    [Inject] private LevelViewPort _viewPort = null!;

    private RectTransform Canvas => SceneObject.Rect!;

    /// <summary>Units of the camera's canvas for each unit of the screen.</summary>
    public float ScreenSpaceFontSizeMultiplier { get; private set; } = 1;

    public void Init()
    {
        var picture = _viewPort.RectTransform.GetWorldRect();
        ScreenSpaceFontSizeMultiplier = MathF.Max(Screen.WIDTH / picture.Width, Screen.HEIGHT / picture.Height);
        Canvas.SetSize(Screen.SIZE);
        Canvas.LocalScale = new Vector3(1 / ScreenSpaceFontSizeMultiplier);
        Canvas.Position = _viewPort.RectTransform.GetWorldCenterPosition();
    }

    /// <summary>Where a caption's copy stands, as its record stores it.</summary>
    public Vector2 GetCameraSpaceLocalPositionNormalized(RectTransform copy)
    {
        var local = Canvas.InverseTransformPoint(copy.Position).AsVector2();
        return Vector2.Clamp((local - Canvas.Rect.Min) / Canvas.Size, Vector2.Zero, Vector2.One);
    }
}
