namespace Engine;

/// <summary>The faces that came, moved and went in one frame. Every tracked face counts as updated in every frame.</summary>
public readonly record struct ARFacesChanged(IReadOnlyList<ARFace> Added, IReadOnlyList<ARFace> Updated, IReadOnlyList<ARFace> Removed);

/// <summary>Passes on the face that is tracked. Without one it stays silent, so nothing may wait for it.</summary>
[Order(-1)]
[Needs(typeof(ARCameraManager))]
public sealed class ARFaceManager : Component
{
    private ARCameraManager _camera = null!;
    private ARFace? _face;
    private ARFace[] _tracked = [];

    public event Action<ARFacesChanged>? FacesChanged;

    /// <summary>Stands in for the camera: a script, for example.</summary>
    public IFaceSource? Source { get; set; }

    public void Report(ARFacesChanged changes)
    {
        if (Enabled) FacesChanged?.Invoke(changes);
    }

    /// <summary>Shows or hides the objects of all tracked faces.</summary>
    public void SetTrackablesActive(bool isActive)
    {
        if (_face != null) _face.SceneObject.SetActive(isActive);
    }

    protected override void OnCreated() => _camera = GetComponent<ARCameraManager>()!;

    protected internal override void OnUpdate()
    {
        var wasTracked = _tracked.Length > 0;
        if (_face == null) _face = CreateFace();
        if (_face.ReadFrom(Source ?? _camera))
        {
            if (!wasTracked) _tracked = [_face];
            Report(new ARFacesChanged(wasTracked ? [] : _tracked, _tracked, []));
        }
        else if (wasTracked)
        {
            RemoveFace();
        }
    }

    protected override void OnDisabled()
    {
        _tracked = [];
        if (_face != null) _face.Lose();
    }

    private ARFace CreateFace()
    {
        var holder = new SceneObject("Tracked face");
        holder.Transform.SetParent(Transform);
        return holder.AddComponent<ARFace>();
    }

    private void RemoveFace()
    {
        var removed = _tracked;
        _tracked = [];
        Report(new ARFacesChanged([], [], removed));
        if (_face is { DestroyOnRemoval: true }) _face.SceneObject.Destroy();
    }
}
