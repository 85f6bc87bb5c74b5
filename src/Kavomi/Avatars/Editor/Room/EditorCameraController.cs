/*
 * Brings the camera's position, turn and field of view a little nearer to stored goals in each
 * frame, and lets a pinch take over the field of view. SetDestination and SetZoom only store
 * goals, which OnUpdate then approaches, while ResetZoom and SetPositionSilent jump at once.
 * UseDest tells who drives the zoom: two touches clear it, a new goal sets it. The turn depends on
 * the current zoom and position, so it is worked out after both.
 */
using System.Numerics;
using Engine.Input;
using Engine.Rendering;
using Extensions;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>Eases the room's camera to a framing and lets two fingers zoom. A zoom is a field of view: smaller is closer.</summary>
public sealed class EditorCameraController : Component
{
    private const float MIN_RATIO = 1.78f;
    private const float MAX_RATIO = 2.16f;
    private const float ZOOM_ARRIVED = 0.05f;
    private const float POSITION_ARRIVED = 0.001f;
    private const float PINCH_POINT_DISTANCE = 10;

    [Expected] private Camera _camera = null!;
    [Optional] private float _zoomSpeed = 2;
    [Optional] private Vector2 _rotationClamp;
    /// <summary>
    /// The names count closeness, not degrees: the minimum zoom is the larger number, so a clamp
    /// takes _maxZoom as its lower bound.
    /// </summary>
    [Optional] private float _minZoom = 60;
    [Optional] private float _maxZoom = 10;

    private RectTransform? _rawImageRect;
    private bool _pinchDisabled;
    private float _currentZoom;
    private float _destZoom;
    private Vector3 _defaultCameraPosition;
    private Vector3 _targetCameraPosition;
    private Quaternion _targetRotation = Quaternion.Identity;
    /// <summary>
    /// The point that a pinch started on. It stays the same while two fingers are down and is
    /// dropped afterwards.
    /// </summary>
    private Vector3? _worldPoint;
    private bool _isMoving;

    public event Action<float>? ZoomChanged;

    /// <summary>
    /// Places the screen's height-to-width ratio between the two limits: a ratio of 2 gives 0.22 /
    /// 0.38, about 0.58, while 1.78 or less gives 0 and 2.16 or more gives 1.
    /// </summary>
    public static float RatioInterpolationCoefficient =>
        Math.Clamp((Screen.SIZE.Y / Screen.SIZE.X - MIN_RATIO) / (MAX_RATIO - MIN_RATIO), 0, 1);

    public bool UseDest { get; private set; }

    /// <summary>Never beyond the goal, however long the frame was.</summary>
    private float EasingStep => Math.Min(Time.DeltaTime * _zoomSpeed, 1);

    public void Setup(RectTransform rect, bool disablePinchZoom)
    {
        (_rawImageRect, _pinchDisabled) = (rect, disablePinchZoom);
        ResetZoom();
    }

    public void ResetZoom()
    {
        UseDest = true;
        Transform.LocalRotation = Quaternion.Identity;
        SetNewFoV(_minZoom);
    }

    public void SetZoom(float value)
    {
        (UseDest, _destZoom) = (true, value);
        // Only the widest zoom turns the goal straight ahead; other values keep the last target.
        if (value == _minZoom) _targetRotation = Quaternion.Identity;
    }

    public void SetDestination(EditorZoomingPreset? preset)
    {
        // Without a preset, or while the object is inactive, the goals stay as they were, so the
        // room must be active before it is framed.
        if (preset is null || !SceneObject.IsActiveInHierarchy) return;

        (UseDest, _isMoving) = (true, true);
        _destZoom = preset.GetInterpolatedZoomValue(RatioInterpolationCoefficient);
        _targetCameraPosition = _defaultCameraPosition + preset.GetInterpolatedCameraOffset(RatioInterpolationCoefficient);
        // The offset is local to the parent but the target is a world position, so both are
        // brought into world space. The direction starts from the goal, not from where the camera
        // is now, and so fits once it has arrived.
        var from = Transform.Parent?.TransformPoint(_targetCameraPosition) ?? _targetCameraPosition;
        if (preset.TargetPosition is { } target) _targetRotation = LookAlong(target - from);
    }

    public void SetPositionSilent(EditorZoomingPreset? preset)
    {
        if (preset is null || !SceneObject.IsActiveInHierarchy) return;

        // Works out the goals, which the next lines apply without easing. ZoomChanged is raised
        // all the same, through SetNewFoV.
        SetDestination(preset);
        SetNewFoV(_destZoom);
        (Transform.LocalPosition, _isMoving) = (_targetCameraPosition, false);
        UpdateRotation();
    }

    protected override void OnCreated()
    {
        _currentZoom = _destZoom = _camera.FieldOfView;
        _defaultCameraPosition = Transform.LocalPosition;
    }

    protected override void OnUpdate()
    {
        if (UseDest && _destZoom != _currentZoom)
        {
            var zoom = float.Lerp(_currentZoom, _destZoom, EasingStep);
            // Easing alone only nears the goal: from 60 to 20 with a step of 0.1 it gives 56, then
            // 52.4. Taking the goal itself within 0.05 ends the easing and its events.
            SetNewFoV(Math.Abs(zoom - _destZoom) < ZOOM_ARRIVED ? _destZoom : zoom);
        }

        if (InputQueue.Current.Touches is [var first, var second, ..])
        {
            // Two fingers stop an easing zoom even when pinching is disabled.
            UseDest = false;
            if (!_pinchDisabled) Pinch(first, second);
        }
        else _worldPoint = null;

        if (_isMoving) UpdatePosition();
        UpdateRotation();
    }

    private static Quaternion LookAlong(Vector3 direction) => Rotations.LookAlong(Vector3.Normalize(direction), Vector3.UnitY);

    /// <summary>
    /// An angle of 350 counts as -10 here; without that it would be clamped to the positive limit.
    /// </summary>
    private static float ClampAngle(float degrees, float limit) => Math.Clamp(degrees > 180 ? degrees - 360 : degrees, -limit, limit);

    private void Pinch(Touch first, Touch second)
    {
        if (_rawImageRect == null) return;

        var area = _rawImageRect.GetWorldRect();
        var middle = (first.Position + second.Position) / 2;
        if (!area.Contains(middle)) return;

        // Positive when the fingers close, which widens the view: 200 apart before and 180 now
        // give 20, and with a step of 0.03 the field grows by 0.6 degrees.
        var closedBy = Vector2.Distance(first.PreviousPosition, second.PreviousPosition) - Vector2.Distance(first.Position,
            second.Position);
        if (_worldPoint is null)
        {
            var direction = _camera.ViewportToDirection((middle - new Vector2(area.XMin, area.YMin)) / new Vector2(area.Width,
                area.Height));
            _worldPoint = Transform.Position + direction * PINCH_POINT_DISTANCE;
            var angles = LookAlong(direction).ToEuler();
            _targetRotation = Rotations.FromEuler(ClampAngle(angles.X, _rotationClamp.X), ClampAngle(angles.Y, _rotationClamp.Y), 0);
        }

        SetNewFoV(Math.Clamp(_currentZoom + closedBy * EasingStep, _maxZoom, _minZoom));
    }

    private void UpdatePosition()
    {
        var position = Vector3.Lerp(Transform.LocalPosition, _targetCameraPosition, EasingStep);
        _isMoving = Vector3.Distance(position, _targetCameraPosition) >= POSITION_ARRIVED;
        Transform.LocalPosition = _isMoving ? position : _targetCameraPosition;
    }

    /// <summary>The closer the view, the more the camera turns to its target; the widest view looks straight ahead.</summary>
    private void UpdateRotation()
    {
        // With the limits 60 and 10, a field of 60 gives 0, 35 gives 0.5 and 10 gives 1.
        var closeness = Math.Clamp(1 - (_currentZoom - _maxZoom) / (_minZoom - _maxZoom), 0, 1);
        // The subtraction binds first and yields null without a pinch point, so the camera's own
        // direction is used then.
        var direction = _worldPoint - Transform.Position ?? Transform.Forward;
        var turned = Quaternion.Lerp(Quaternion.Identity, LookAlong(direction), closeness);
        Transform.LocalRotation = Quaternion.Lerp(turned, _targetRotation, closeness);
    }

    private void SetNewFoV(float zoom)
    {
        _camera.FieldOfView = _currentZoom = zoom;
        ZoomChanged?.Invoke(zoom);
    }
}
