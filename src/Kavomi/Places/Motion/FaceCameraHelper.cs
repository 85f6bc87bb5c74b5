/*
 * Turns the object to the camera's position in each frame, using the assigned camera or else the
 * first one in the list.
 */
using Engine.Rendering;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Keeps a flat thing turned towards the camera.</summary>
[Downloadable]
public sealed class FaceCameraHelper : Component
{
    [Optional] private Camera? _camera;

    public Camera? GetCamera()
    {
        // A camera once found is kept; while there is none, the search is repeated at the next
        // call.
        if (_camera == null) _camera = Camera.All is [var main, ..] ? main : null;
        return _camera;
    }

    protected override void OnUpdate()
    {
        if (GetCamera() is { } camera) Transform.LookAt(camera.Transform.Position);
    }
}
