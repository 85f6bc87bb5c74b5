/*
 * Builds a mesh from the resting face when created, then hands it to the renderer at the start and
 * places one copy of the marker template per vertex. SetVertices overwrites the positions of that
 * same mesh and moves the markers, so marker i has to stay with vertex i. Separately, each update
 * can carry the whole object along with a scene object found by name. SetVertices and
 * RecalculateMesh need the mesh that OnCreated makes.
 */
using System.Numerics;
using Engine.Rendering;

namespace Modules.FaceAndVoice.Face.Tracking;

/// <summary>Shows a face mesh with a marker on each vertex, beside whatever it follows. For developers.</summary>
public sealed class ARCoreMeshDebugger : Component
{
    private const float FOLLOW_DISTANCE = 0.2f;

    [Expected] public MeshRenderer filter = null!;
    [Expected] public SceneObject vertexMarkerTemplate = null!;
    [Optional] public string followName = "";

    private Mesh _mesh = null!;
    private Transform[] _markers = [];
    private SceneObject? _followObject;
    private Vector3 _lastFollowPosition;

    /// <summary>True when it is shown afterwards.</summary>
    public bool ToggleMeshDebugger()
    {
        SceneObject.SetActive(!SceneObject.IsActive);
        return SceneObject.IsActive;
    }

    /// <summary>Call it after the vertices have moved.</summary>
    public void RecalculateMesh()
    {
        _mesh.RecalculateNormals();
        _mesh.RecalculateBounds();
    }

    public void SetVertices(Vector3[] vertices)
    {
        // The triangles refer to the existing positions by index, so the array is refilled, not
        // resized; vertices beyond its length are dropped.
        vertices.AsSpan(0, Math.Min(vertices.Length, _mesh.Positions.Length)).CopyTo(_mesh.Positions);
        RecalculateMesh();
        for (var i = 0; i < _markers.Length; i++) _markers[i].LocalPosition = vertices[i];
    }

    protected override void OnCreated()
    {
        var face = RestingFace.Read(RestingFace.Folder);
        // Here the face looks along z, as objects of a scene do.
        _mesh = new Mesh { Positions = [.. face.Vertices.Select(vertex => vertex with { Z = -vertex.Z })], Parts = [face.Triangles] };
        RecalculateMesh();
    }

    protected override void OnStarted()
    {
        filter.Mesh = _mesh;
        _markers = [.. _mesh.Positions.Select(PlaceMarker)];
    }

    protected override void OnUpdate()
    {
        if (followName.Length == 0) return;
        if (_followObject == null) _followObject = FindFollowed();
        if (_followObject == null) return;

        var position = _followObject.Transform.Position;
        // Position and turn both stay as they are until the object is more than 0.2 away from the
        // place last taken over.
        if (Vector3.Distance(position, _lastFollowPosition) <= FOLLOW_DISTANCE) return;

        _lastFollowPosition = Transform.Position = position;
        // Only the turn about the Y axis is taken, so the mesh stays upright when the followed
        // object nods or tilts.
        Transform.Rotation = Rotations.FromEuler(new Vector3(0, _followObject.Transform.Rotation.ToEuler().Y, 0));
    }

    /// <summary>
    /// Roots are tested lazily, so the search ends at the first active match; OnUpdate repeats it
    /// until there is one.
    /// </summary>
    private SceneObject? FindFollowed() => SceneObject.Scene.Roots
        .Select(root => root.Name == followName ? root : root.Transform.FindDeep(followName)?.SceneObject)
        .FirstOrDefault(found => found is { IsActiveInHierarchy: true });

    private Transform PlaceMarker(Vector3 position)
    {
        var marker = vertexMarkerTemplate.Copy(Transform).Transform;
        marker.LocalPosition = position;
        return marker;
    }
}
