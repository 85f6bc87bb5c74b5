namespace Engine.Rendering;

/// <summary>Something that a camera can show.</summary>
internal interface IDrawable
{
    void AddTo(DrawList list);
}

/// <summary>Knows all that the world's cameras can show, and has each camera draw once a frame.</summary>
internal sealed class SceneDrawing
{
    private readonly DrawList _list = new();
    private readonly List<IDrawable> _drawables = [];
    private readonly List<DrawItem> _ofThisFrame = [];
    private readonly List<(Camera Camera, DrawItem Item)> _ofOneCamera = [];
    private readonly List<Camera> _cameras = [];
    private RenderQuality? _quality;
    private Camera? _announced;

    public SceneDrawing()
    {
        World.Current.Frame.Add(FramePhase.Input, _ofThisFrame.Clear);
        World.Current.Frame.Add(FramePhase.DrawScene, DrawCameras);
    }

    public event Action<Camera>? CameraDrawing;

    public static SceneDrawing Current => World.Current.Get<SceneDrawing>();

    public RenderSettings Settings { get; set; } = new();

    public RenderQuality Quality
    {
        get => _quality ??= Windowing.GameWindow.Current is { } window ? RenderQuality.SuitedTo(window) : new RenderQuality();
        set => _quality = value;
    }

    public IReadOnlyList<Camera> Cameras => _cameras;

    public List<Surroundings> Surroundings { get; } = [];

    public List<PostVolume> Volumes { get; } = [];

    public DepthOfFieldVolume? DepthOfField { get; set; }

    public SortedList<int, List<CameraPass>> Passes { get; } = [];

    public List<ReflectionProbe> Probes { get; } = [];

    /// <summary>
    /// Shows something in all pictures of this frame; what is added while a camera announces itself, in its picture alone.
    /// </summary>
    public void AddOnce(in DrawItem item)
    {
        if (_announced is null) _ofThisFrame.Add(item);
        else _ofOneCamera.Add((_announced, item));
    }

    public void Add(IDrawable drawable) => _drawables.Add(drawable);

    public void Remove(IDrawable drawable) => _drawables.Remove(drawable);

    public void Add(Camera camera) => _cameras.Add(camera);

    public void Remove(Camera camera) => _cameras.Remove(camera);

    public void AnnounceDrawing(Camera camera)
    {
        _announced = camera;
        try
        {
            CameraDrawing?.Invoke(camera);
        }
        finally
        {
            _announced = null;
        }
    }

    /// <summary>Lists what all cameras can see right now.</summary>
    public DrawList Collect(Camera seenBy)
    {
        _list.Clear();
        (_list.Eye, _list.Breadth) = (seenBy.Transform.Position, seenBy.Breadth);
        foreach (var drawable in _drawables) drawable.AddTo(_list);
        foreach (var item in _ofThisFrame) _list.Add(item);
        return _list;
    }

    /// <summary>Has a camera draw what is listed, and what was added for it alone.</summary>
    public void Draw(Camera camera, DrawList list)
    {
        var shared = list.Items.Length;
        for (var i = 0; i < _ofOneCamera.Count;)
        {
            var (owner, item) = _ofOneCamera[i];
            if (owner != camera)
            {
                i++;
                continue;
            }

            list.Add(item);
            _ofOneCamera.RemoveAt(i);
        }

        camera.Draw(list);
        list.KeepItems(shared);
    }

    private void DrawCameras()
    {
        if (_cameras.Count == 0 || Windowing.GameWindow.Current is null)
        {
            // The last picture must not hold on to the meshes and textures of a scene that is gone.
            _list.Clear();
            return;
        }

        _cameras.Sort(static (a, b) => a.Depth.CompareTo(b.Depth));
        foreach (var camera in _cameras) AnnounceDrawing(camera);
        var list = Collect(_cameras[0]);
        foreach (var camera in _cameras) Draw(camera, list);
    }
}

/// <summary>Draws over a camera's finished picture, for captions and watermarks.</summary>
/// <param name="draw">Adds what is to be drawn for this camera.</param>
public sealed class CameraPass(Action<Camera, DrawList> draw)
{
    /// <summary>After everything else.</summary>
    public const int AFTER_RENDERING = 1000;

    /// <summary>Runs the pass for every camera from now on, those with lower numbers first.</summary>
    public void Start(int order)
    {
        var passes = SceneDrawing.Current.Passes;
        if (!passes.TryGetValue(order, out var list)) passes[order] = list = [];
        list.Add(this);
    }

    public void Stop()
    {
        foreach (var list in SceneDrawing.Current.Passes.Values) list.Remove(this);
    }

    internal void Fill(Camera camera, DrawList list) => draw(camera, list);
}
