using System.Collections;
using Modules.CameraSystem.CameraSystemCore;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Pulls the camera back to its start distance, so that the whole group is in view, and puts it back afterwards.</summary>
public sealed class CameraZoomOutHelper(ICameraSystem cameraSystem)
{
    private const float ZOOM_OUT_TIME = 2;

    private Routine? _zoomOutRoutine;

    /// <summary>Before the zoom.</summary>
    private GroupView? _origin;

    public void ZoomOut()
    {
        if (cameraSystem.GetCurrentCameraSetting() is not { } setting) return;

        _zoomOutRoutine?.Stop();
        var origin = GroupView.Of(cameraSystem);
        _origin = origin;
        if (setting.OrbiRadiusStart <= origin.Distance) return;

        var start = new GroupView(setting.FoVStart, setting.OrbiRadiusStart);
        _zoomOutRoutine = RoutineSource.Instance.StartRoutine(Zoom(origin, start));
    }

    public void ReturnToOriginalZoom()
    {
        _zoomOutRoutine?.Stop();
        _origin?.Apply(cameraSystem);
    }

    /// <summary>Each frame adds all the time that has passed, so the zoom speeds up.</summary>
    private IEnumerator Zoom(GroupView from, GroupView to)
    {
        for (float progress = 0, elapsed = 0; progress < 1; elapsed += Time.DeltaTime)
        {
            progress += elapsed / ZOOM_OUT_TIME;
            var share = Math.Min(progress, 1);
            var (lens, distance) = (float.Lerp(from.FieldOfView, to.FieldOfView, share), float.Lerp(from.Distance, to.Distance, share));
            new GroupView(lens, distance).Apply(cameraSystem);
            yield return null;
        }
    }
}
