using System.Numerics;
using Engine.Rendering;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Shows a user's photo or video on a surface of a set location.</summary>
[Downloadable]
public class UserPhotoVideoPlayer : Component
{
    private static readonly Vector2Int DEFAULT_VIDEO_SIZE = new(1600, 900);

    /// <summary>The first renderer below this object when left out.</summary>
    [Optional] private Renderer? _surface;

    private Material? _material;
    private RenderTexture? _renderTexture;
    private Texture? _ownTexture;

    /// <summary>Passes the photo's size in pixels.</summary>
    public event Action<Vector2>? TextureShown;

    /// <summary>Passes the video's size in pixels, once it is ready.</summary>
    public event Action<Vector2>? VideoShown;

    public VideoPlayer VideoPlayer => field ??= SceneObject.GetOrAddComponent<VideoPlayer>();

    public virtual void Init(Camera camera) { }

    /// <summary>The texture stays the caller's.</summary>
    public void ShowTexture(Texture? texture)
    {
        // Without its address, the same video is prepared and put on the surface again when it is asked for.
        (VideoPlayer.Enabled, VideoPlayer.Address) = (false, "");
        ReleaseTextures();
        SetSurfaceTexture(texture);
        if (texture != null) TextureShown?.Invoke(new Vector2(texture.Width, texture.Height));
    }

    public void ShowTexture(string path)
    {
        if (File.Exists(path))
        {
            ShowTexture(File.ReadAllBytes(path));
            return;
        }

        Log.Error("File doesn't exist: " + path);
        ShowTexture((Texture?)null);
    }

    public void ShowTexture(byte[] imageData)
    {
        var texture = Texture.Decode(imageData);
        ShowTexture(texture);
        _ownTexture = texture;
    }

    /// <param name="time">Seconds at which it starts.</param>
    public void PlayVideo(string path, double time)
    {
        var isOpen = VideoPlayer.Address == path;
        (VideoPlayer.Enabled, VideoPlayer.Address) = (true, path);
        VideoPlayer.Play();

        // Sought at once: a video that goes on in another event must not flash its first picture.
        if (isOpen || time > 0) VideoPlayer.Position = time;
    }

    protected override void OnCreated()
    {
        VideoPlayer.OnPrepared += OnPrepareCompleted;
        SetRendererMaterial();
    }

    protected override void OnDestroyed()
    {
        VideoPlayer.OnPrepared -= OnPrepareCompleted;
        (TextureShown, VideoShown) = (null, null);
        ReleaseTextures();
        _material?.DestroyNow();
        _material = null;
    }

    protected virtual void SetRendererMaterial()
    {
        _surface ??= GetComponentInChildren<Renderer>(includeInactive: true);
        _material = _surface?.SharedMaterials is [var own, ..] ? new Material(own) : new Material(Material.UNLIT);
        _surface?.SharedMaterials = [_material];
    }

    protected virtual void SetSurfaceTexture(Texture? texture) => _material?.MainTexture = texture;

    private void OnPrepareCompleted()
    {
        _renderTexture ??= RenderTexturePool.Take(DEFAULT_VIDEO_SIZE.X, DEFAULT_VIDEO_SIZE.Y);
        _renderTexture.Draw(VideoPlayer.Texture!);
        VideoPlayer.Target = _renderTexture;
        SetSurfaceTexture(_renderTexture);
        VideoShown?.Invoke(new Vector2(VideoPlayer.Width, VideoPlayer.Height));
    }

    private void ReleaseTextures()
    {
        if (_renderTexture is not null) RenderTexturePool.GiveBack(_renderTexture);
        _ownTexture?.Destroy();
        (VideoPlayer.Target, _renderTexture, _ownTexture) = (null, null, null);
    }
}
