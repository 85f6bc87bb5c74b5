using System.Numerics;
using Engine.Rendering;
using SharedAssetBundleScripts.Runtime.SetLocationScripts;

namespace Modules.LevelManaging.Editing.CameraBackgroundMediaPlayer;

/// <summary>Shows a user's photo or video over the whole picture, behind everything in the scene.</summary>
[Downloadable]
public sealed class CanvasBackgroundMediaPlayer : UserPhotoVideoPlayer
{
    private const string DEPTH_OF_FIELD_OBJECT = "CameraDepthOfFieldVolume";

    [Expected] private CameraCanvas _canvas = null!;
    [Expected] private RawImage _image = null!;

    private SceneObject? _dofVolume;

    public override void Init(Camera camera)
    {
        _canvas.Camera = camera;
        TextureShown += UpdateAspect;
        VideoShown += UpdateAspect;
    }

    /// <summary>Depth of field would blur the background, which lies as far away as the sky.</summary>
    protected override void OnEnabled()
    {
        _dofVolume = World.Current.Scenes.Lasting.Roots.FirstOrDefault(root => root.Name == DEPTH_OF_FIELD_OBJECT);
        _dofVolume?.SetActive(false);
    }

    protected override void OnDisabled()
    {
        if (_dofVolume != null && !IsAnotherShown()) _dofVolume.SetActive(true);
    }

    /// <summary>The sky shows until there is something else.</summary>
    protected override void SetRendererMaterial() => SetSurfaceTexture(null);

    protected override void SetSurfaceTexture(Texture? texture) => (_image.Texture, _canvas.Enabled) = (texture, texture != null);

    /// <summary>A set location goes only when the next one stands.</summary>
    private bool IsAnotherShown() => World.Current.Scenes.All
        .SelectMany(scene => scene.Roots)
        .SelectMany(root => root.GetComponentsInChildren<CanvasBackgroundMediaPlayer>())
        .Any(player => player != this && player.IsActiveAndEnabled);

    private void UpdateAspect(Vector2 size) => _image.SceneObject.GetOrAddComponent<AspectFitter>().AspectRatio = size.X / size.Y;
}
