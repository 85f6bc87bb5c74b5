/*
 * Listens to pan and zoom events and drives the camera system with them. A begin event copies the
 * property's current value into _changes, the executing events alter that copy, and LateTick
 * writes it to the camera until an end event writes it a last time, empties the dictionary and
 * saves the camera state as the start frame for templates. Steps without a begin before them are
 * ignored. Nothing is heard until Activate(true), called directly or through EnabledStatusChanged
 * of the camera system.
 */
using Modules.CameraSystem.CameraSystemCore;
using Modules.InputHandling;
using static Modules.CameraSystem.CameraSystemCore.CameraAnimationProperty;

namespace Modules.LevelManaging.Editing.CameraManaging;

/// <summary>Turns pans into the rig's two axes and pinches into its radius, and holds them for as long as the gesture lasts.</summary>
public sealed class CameraInputController(
    IInputManager inputManager, ICameraSystem cameraSystem, ICameraTemplatesManager cameraTemplatesManager)
    : ICameraInputController, ILateTickable
{
    private const float MIN_Y_AXIS = 0;
    private const float MAX_Y_AXIS = 1;

    /// <summary>Holds the properties whose gesture is under way.</summary>
    private readonly Dictionary<CameraAnimationProperty, float> _changes = [];

    public event Action<float>? OrbitRadiusUpdated;

    public event Action? OrbitRadiusFinishedUpdating;

    public event Action? CameraModificationStarted;

    public event Action? CameraModificationCompleted;

    public bool AutoActivateOnCameraSystemActivation
    {
        get;
        set
        {
            field = value;
            // Removed before it is added, so setting true twice still leaves one subscription.
            // Setting the property does not itself start or stop the listening.
            cameraSystem.EnabledStatusChanged -= Activate;
            if (value) cameraSystem.EnabledStatusChanged += Activate;
        }
    }

    /// <summary>
    /// Drops a gesture under way without writing it, saving it or raising a completion event.
    /// Handlers are taken off first, so repeated calls with true don't make a step count twice.
    /// </summary>
    public void Activate(bool isOn)
    {
        _changes.Clear();
        StopListening();
        if (isOn) Listen();
    }

    /// <summary>
    /// Writes even when no step came in, so a resting finger still holds its property against an
    /// animation that set it in the same frame.
    /// </summary>
    public void LateTick()
    {
        foreach (var (property, value) in _changes) cameraSystem.Set(property, value);
    }

    private void Listen()
    {
        inputManager.PanHorizontalBegin += OnPanHorizontalBegin;
        inputManager.PanHorizontalExecuting += OnPanHorizontal;
        inputManager.PanHorizontalEnd += OnPanEnd;
        inputManager.PanVerticalBegin += OnPanVerticalBegin;
        inputManager.PanVerticalExecuting += OnPanVertical;
        inputManager.PanVerticalEnd += OnPanEnd;
        inputManager.ZoomBegin += OnZoomBegin;
        inputManager.ZoomExecuting += OnZoom;
        inputManager.ZoomEnd += OnZoomEnd;
    }

    private void StopListening()
    {
        inputManager.PanHorizontalBegin -= OnPanHorizontalBegin;
        inputManager.PanHorizontalExecuting -= OnPanHorizontal;
        inputManager.PanHorizontalEnd -= OnPanEnd;
        inputManager.PanVerticalBegin -= OnPanVerticalBegin;
        inputManager.PanVerticalExecuting -= OnPanVertical;
        inputManager.PanVerticalEnd -= OnPanEnd;
        inputManager.ZoomBegin -= OnZoomBegin;
        inputManager.ZoomExecuting -= OnZoom;
        inputManager.ZoomEnd -= OnZoomEnd;
    }

    private void OnPanHorizontalBegin() => Begin(AxisX);

    private void OnPanVerticalBegin() => Begin(AxisY);

    private void OnZoomBegin() => Begin(OrbitRadius);

    private void Begin(CameraAnimationProperty property)
    {
        _changes[property] = cameraSystem.GetValueOf(property);
        CameraModificationStarted?.Invoke();
    }

    private void OnPanHorizontal(float step)
    {
        // Not clamped like the vertical axis, because the rig wraps this one.
        if (_changes.TryGetValue(AxisX, out var axis)) _changes[AxisX] = axis + step;
    }

    private void OnPanVertical(float step)
    {
        if (_changes.TryGetValue(AxisY, out var axis)) _changes[AxisY] = Math.Clamp(axis + step, MIN_Y_AXIS, MAX_Y_AXIS);
    }

    private void OnZoom(float factor)
    {
        if (!_changes.TryGetValue(OrbitRadius, out var radius) || cameraSystem.GetCurrentCameraSetting() is not { } setting) return;

        // The factor multiplies, so it works from the value reached so far: a radius of 4 with a
        // factor of 0.5 gives 2, which a minimum of 3 raises to 3.
        _changes[OrbitRadius] = Math.Clamp(radius * factor, setting.OrbitRadiusMin, setting.OrbitRadiusMax);
        OrbitRadiusUpdated?.Invoke(_changes[OrbitRadius]);
    }

    private void OnPanEnd()
    {
        Finish();
        CameraModificationCompleted?.Invoke();
    }

    private void OnZoomEnd()
    {
        // The end of a pan empties _changes for the zoom too; a zoom that ends after it has
        // nothing left to write or report.
        if (!_changes.ContainsKey(OrbitRadius)) return;

        Finish();
        OrbitRadiusFinishedUpdating?.Invoke();
        CameraModificationCompleted?.Invoke();
    }

    private void Finish()
    {
        // On a slow frame the last steps, or a whole turn of the mouse wheel, arrive together with the end.
        LateTick();
        // Comes after the last write, which needs the values.
        _changes.Clear();
        cameraTemplatesManager.SaveCurrentCameraStateAsStartFrameForTemplates();
    }
}
