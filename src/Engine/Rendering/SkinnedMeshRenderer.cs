using System.Numerics;

namespace Engine.Rendering;

/// <summary>Shows a mesh that bends with bones and changes its expression by blend shapes.</summary>
[Element("skinned-mesh", Is3D = true)]
[Downloadable]
public sealed class SkinnedMeshRenderer : Renderer
{
    private Mesh? _mesh;
    private Transform[] _bones = [];
    private float[] _weights = [];
    private PosedMesh? _pose;
    private (SkinnedMeshRenderer Face, int[] Shapes)? _lead;

    [Optional]
    public Mesh? Mesh
    {
        get => _mesh;
        set
        {
            if (ReferenceEquals(_mesh, value)) return;

            _mesh = value;
            (_bones, _pose) = ([], null);
            _weights = new float[value?.BlendShapes.Length ?? 0];
        }
    }

    /// <summary>The object that holds the skeleton; null is the object above this one.</summary>
    [Optional]
    public SceneObject? Skeleton { get; set; }

    public IReadOnlyList<Transform> Bones => FindBones();

    /// <summary>As seen from this object. Until it is set, the box follows the bones.</summary>
    public Bounds? LocalBounds { get; set; }

    /// <summary>The box around the bones, with room for what hangs on them.</summary>
    public override Bounds Bounds
    {
        get
        {
            if (LocalBounds is { } own) return own.Transformed(Transform.LocalToWorld);

            var bounds = Bounds.EMPTY;
            foreach (var bone in FindBones()) bounds = bounds.Including(bone.Position);
            return bounds.IsEmpty
                ? new Bounds(Transform.Position, Transform.Position)
                : new Bounds(bounds.Min - new Vector3(0.3f), bounds.Max + new Vector3(0.3f));
        }
    }

    /// <summary>0 to 100, not limited; 0 where there is no such shape.</summary>
    public float GetBlendShapeWeight(int index) => index >= 0 && index < _weights.Length ? _weights[index] : 0;

    public void SetBlendShapeWeight(int index, float weight)
    {
        if (index >= 0 && index < _weights.Length) _weights[index] = weight;
    }

    public void SetBlendShapeWeight(string name, float weight) => SetBlendShapeWeight(_mesh?.FindBlendShape(name) ?? -1, weight);

    /// <summary>Shows another mesh with the same bones and shapes, and keeps the expression.</summary>
    internal void ExchangeMesh(Mesh mesh) => (_mesh, _pose) = (mesh, null);

    /// <summary>Takes over each expression of a face, as a beard does.</summary>
    internal void Follow(SkinnedMeshRenderer face)
    {
        int[] shapes = [.. _mesh?.BlendShapes.Select(shape => face.Mesh?.FindBlendShape(shape.Name) ?? -1) ?? []];
        _lead = (face, shapes);
    }

    /// <summary>Looks for the bones anew, after the skeleton was changed.</summary>
    public void Rebind() => _bones = [];

    private protected override void AddTo(DrawList list)
    {
        if (_mesh is not { } mesh) return;

        var bones = FindBones();
        _pose ??= new PosedMesh(mesh);
        for (var i = 0; i < bones.Length; i++) _pose.Bones[i] = mesh.BindPoses[i] * bones[i].LocalToWorld;
        _pose.MarkMoved();
        if (_lead is var (face, shapes))
        {
            for (var i = 0; i < shapes.Length; i++) _weights[i] = face.GetBlendShapeWeight(shapes[i]);
        }

        _pose.Express(_weights);
        list.Add(new DrawItem
        {
            Mesh = mesh,
            Materials = SharedMaterials,
            Matrix = Matrix4x4.Identity,
            Pose = _pose,
            Bounds = Bounds,
            Layer = SceneObject.Layer,
            CastsShadow = CastsShadow
        });
    }

    private Transform[] FindBones() => _bones.Length > 0 || _mesh is not { } mesh ? _bones : _bones = LookForBones(mesh);

    /// <summary>Apart from <see cref="FindBones"/>, which would else allocate what the search needs at every call.</summary>
    private Transform[] LookForBones(Mesh mesh)
    {
        var root = Skeleton?.Transform ?? Transform.Parent ?? Transform;
        return [.. mesh.BoneNames.Select(name => root.FindDeep(name) ?? root)];
    }
}
