using System.Collections;
using System.Numerics;
using Modules.CameraSystem.CameraSystemCore;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Pulls the camera back to its start distance, so that the whole group is in view, and puts it back afterwards.</summary>
public sealed class CameraZoomOutHelper(ICameraSystem cameraSystem)
{
    private const float ZOOM_OUT_TIME = 2;

    private Routine? _zoomOutRoutine;

    /// <summary>Field of view and orbit radius before the zoom.</summary>
    private Vector2? _origin;

    public void ZoomOut()
    {
        _zoomOutRoutine?.Stop();
        if (cameraSystem.GetCurrentCameraSetting() is not { } setting) return;

        var origin = new Vector2(
            cameraSystem.GetValueOf(CameraAnimationProperty.FieldOfView), cameraSystem.GetValueOf(CameraAnimationProperty.OrbitRadius));
        _origin = origin;
        if (setting.OrbiRadiusStart > origin.Y)
            _zoomOutRoutine = RoutineSource.Instance.StartRoutine(Zoom(origin, new Vector2(setting.FoVStart, setting.OrbiRadiusStart)));
    }

    public void ReturnToOriginalZoom()
    {
        _zoomOutRoutine?.Stop();
        if (_origin is { } origin) Apply(origin);
    }

    /// <summary>Each frame adds all the time that has passed, so the zoom speeds up.</summary>
    private IEnumerator Zoom(Vector2 from, Vector2 to)
    {
        for (float progress = 0, elapsed = 0; progress < 1; elapsed += Time.DeltaTime)
        {
            progress += elapsed / ZOOM_OUT_TIME;
            Apply(Vector2.Lerp(from, to, Math.Min(progress, 1)));
            yield return null;
        }
    }

    private void Apply(Vector2 zoom)
    {
        cameraSystem.Set(CameraAnimationProperty.FieldOfView, zoom.X);
        cameraSystem.Set(CameraAnimationProperty.OrbitRadius, zoom.Y);
    }
}
