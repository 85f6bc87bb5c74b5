/*
 * Draws the child meshes by hand for each camera. Init collects them and switches their renderers
 * off, so that they are not drawn twice; when a camera draws, OnCameraDrawing moves the dome and
 * then draws every cloud with the one shared material. The camera event is held only while
 * enabled.
 */
using System.Numerics;
using Engine.Rendering;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>A dome of clouds that follows each camera, and moves so little against it that it looks far away.</summary>
[Downloadable]
public sealed class CloudManager : Component
{
    private const int LAYER = 8;

    [Optional] private float _scale = 0.1f;
    [Optional] private Material? _material;

    private Cloud[] _clouds = [];
    private Material[] _materials = [];

    protected override void OnEnabled()
    {
        Camera.AnyDrawing += OnCameraDrawing;
        Init();
    }

    protected override void OnDisabled() => Camera.AnyDrawing -= OnCameraDrawing;

    private void Init()
    {
        Transform.LocalScale = new Vector3(_scale);
        _materials = _material is null ? [] : [_material];
        var renderers = Transform.Children.Select(child => child.SceneObject.GetComponent<MeshRenderer>()).OfType<MeshRenderer>().ToArray();
        _clouds = [.. renderers.Where(renderer => renderer.Mesh is not null).Select(renderer => new Cloud(renderer.Transform, renderer.Mesh!))];
        foreach (var renderer in renderers) renderer.Enabled = false;
    }

    private void OnCameraDrawing(Camera camera)
    {
        // At scale 0.1 a camera that moves 10 metres takes the dome 9 along, a shift of 1 between
        // them. This must come before LocalToWorld is read below.
        Transform.Position = camera.Transform.Position * (1 - _scale);
        Log.Debug($"Rendering {_clouds.Length} clouds for camera:{camera.Name}");
        if (_materials.Length == 0) return;

        foreach (var cloud in _clouds) Camera.DrawMesh(cloud.Mesh, _materials, cloud.Transform.LocalToWorld, LAYER);
    }

    private sealed record Cloud(Transform Transform, Mesh Mesh);
}
