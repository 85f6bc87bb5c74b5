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

        var origin = RememberOrigin();
        if (setting.OrbiRadiusStart > origin.Distance) ZoomTo(new GroupView(setting.FoVStart, setting.OrbiRadiusStart), null);
    }

    /// <summary>The group comes to the middle of the picture too, or its outer characters would be cut off all the same.</summary>
    public void ZoomOutToGroup(Action onArrived)
    {
        if (GroupView.Find(cameraSystem) is not { } view) return;

        cameraSystem.RecenterFocus();
        var origin = RememberOrigin();
        if (view.Reach > origin.Reach) ZoomTo(view, onArrived);
    }

    public void ReturnToOriginalZoom()
    {
        _zoomOutRoutine?.Stop();
        _origin?.Apply(cameraSystem);
    }

    /// <summary>Comes back from where a group was in view to the start distance.</summary>
    public void LeaveGroup()
    {
        _zoomOutRoutine?.Stop();
        if (cameraSystem.GetCurrentCameraSetting() is not { } setting) return;

        var start = new GroupView(setting.FoVStart, setting.OrbiRadiusStart);
        if (GroupView.Of(cameraSystem).Reach > start.Reach) start.Apply(cameraSystem);
    }

    private GroupView RememberOrigin()
    {
        _zoomOutRoutine?.Stop();
        var origin = GroupView.Of(cameraSystem);
        _origin = origin;
        return origin;
    }

    private void ZoomTo(GroupView goal, Action? onArrived) =>
        _zoomOutRoutine = RoutineSource.Instance.StartRoutine(Zoom(_origin!.Value, goal, onArrived));

    /// <summary>Each frame adds all the time that has passed, so the zoom speeds up.</summary>
    private IEnumerator Zoom(GroupView from, GroupView to, Action? onArrived)
    {
        for (float progress = 0, elapsed = 0; progress < 1; elapsed += Time.DeltaTime)
        {
            progress += elapsed / ZOOM_OUT_TIME;
            var share = Math.Min(progress, 1);
            var (lens, distance) = (float.Lerp(from.FieldOfView, to.FieldOfView, share), float.Lerp(from.Distance, to.Distance, share));
            new GroupView(lens, distance).Apply(cameraSystem);
            yield return null;
        }

        onArrived?.Invoke();
    }
}
