namespace Engine.Rendering;

/// <summary>Something with materials that cameras show.</summary>
public abstract class Renderer : Component, IDrawable
{
    private Material[] _materials = [];
    private bool _areOwn;

    /// <summary>One for each part of the mesh, shared by all who were given the same. The last one serves the rest.</summary>
    [Optional]
    public Material[] SharedMaterials
    {
        get => _materials;
        set => (_materials, _areOwn) = (value, false);
    }

    /// <summary>Materials of this renderer alone: copied when first asked for, free to be changed.</summary>
    public Material[] Materials
    {
        get
        {
            if (!_areOwn) _materials = [.. _materials.Select(material => new Material(material))];
            _areOwn = true;
            return _materials;
        }
    }

    [Optional]
    public bool CastsShadow { get; set; } = true;

    /// <summary>The box in the world that holds all of it.</summary>
    public abstract Bounds Bounds { get; }

    void IDrawable.AddTo(DrawList list)
    {
        if (_materials.Length > 0) AddTo(list);
    }

    private protected abstract void AddTo(DrawList list);

    protected override void OnEnabled() => SceneDrawing.Current.Add(this);

    protected override void OnDisabled() => SceneDrawing.Current.Remove(this);
}

/// <summary>Shows a mesh that moves only as a whole.</summary>
[Element("mesh", Is3D = true)]
[Downloadable]
public sealed class MeshRenderer : Renderer
{
    [Optional]
    public Mesh? Mesh { get; set; }

    public override Bounds Bounds => Mesh?.Bounds.Transformed(Transform.LocalToWorld) ?? new Bounds(Transform.Position, Transform.Position);

    private protected override void AddTo(DrawList list)
    {
        if (Mesh is not { } mesh) return;
        list.Add(new DrawItem
        {
            Mesh = mesh,
            Materials = SharedMaterials,
            Matrix = Transform.LocalToWorld,
            Bounds = Bounds,
            Layer = SceneObject.Layer,
            CastsShadow = CastsShadow
        });
    }
}
