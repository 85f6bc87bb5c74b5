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
        if (cameraSystem.GetCurrentCameraSetting() is { } setting) ZoomOutTo(new Vector2(setting.FoVStart, setting.OrbiRadiusStart), null);
    }

    public void ZoomOutToGroup(Action onArrived)
    {
        if (cameraSystem.FindDistanceToGroup() is { } distance)
            ZoomOutTo(new Vector2(cameraSystem.GetCurrentCameraSetting()!.FoVStart, distance), onArrived);
    }

    public void ReturnToOriginalZoom()
    {
        _zoomOutRoutine?.Stop();
        if (_origin is { } origin) Apply(origin);
    }

    /// <summary>Comes back from where a group was in view to the start distance.</summary>
    public void LeaveGroup()
    {
        _zoomOutRoutine?.Stop();
        if (cameraSystem.GetCurrentCameraSetting() is not { } setting) return;
        if (cameraSystem.GetValueOf(CameraAnimationProperty.OrbitRadius) > setting.OrbiRadiusStart)
            Apply(new Vector2(setting.FoVStart, setting.OrbiRadiusStart));
    }

    private void ZoomOutTo(Vector2 goal, Action? onArrived)
    {
        _zoomOutRoutine?.Stop();
        var origin = new Vector2(
            cameraSystem.GetValueOf(CameraAnimationProperty.FieldOfView), cameraSystem.GetValueOf(CameraAnimationProperty.OrbitRadius));
        _origin = origin;
        if (goal.Y > origin.Y) _zoomOutRoutine = RoutineSource.Instance.StartRoutine(Zoom(origin, goal, onArrived));
    }

    /// <summary>Each frame adds all the time that has passed, so the zoom speeds up.</summary>
    private IEnumerator Zoom(Vector2 from, Vector2 to, Action? onArrived)
    {
        for (float progress = 0, elapsed = 0; progress < 1; elapsed += Time.DeltaTime)
        {
            progress += elapsed / ZOOM_OUT_TIME;
            Apply(Vector2.Lerp(from, to, Math.Min(progress, 1)));
            yield return null;
        }

        onArrived?.Invoke();
    }

    private void Apply(Vector2 zoom)
    {
        cameraSystem.Set(CameraAnimationProperty.FieldOfView, zoom.X);
        cameraSystem.Set(CameraAnimationProperty.OrbitRadius, zoom.Y);
    }
}
