/*
 * Routes touches on the caption rectangles to the captions panel. A click or drag arrives with a
 * caption id from the projection manager; a rotate or scale gesture has no caption of its own, so
 * the rectangle nearest to its focus point is looked up. The recognizers are registered with the
 * dispatcher while this component is enabled.
 */
using System.Numerics;

namespace UIManaging.Pages.PostRecordEditor.Captions;

/// <summary>Opens the captions panel: a tap on a caption to write, a drag or two fingers near it to move, turn and scale.</summary>
public sealed class CaptionPanelActivator : Component
{
    private const float TARGET_CAPTION_DISTANCE_THRESHOLD = Screen.WIDTH * 0.2f;

    [Expected] private CaptionsPanel _captionsPanel = null!;
    [Expected] private CaptionProjectionManager _captionProjectionManager = null!;

    private readonly GestureRecognizer[] _twoFingerGestures = [new RotateGestureRecognizer(), new ScaleGestureRecognizer()];

    /// <summary>While off, the captions cannot be touched.</summary>
    public void Enable(bool isEnabled) => SceneObject.SetActive(isEnabled);

    protected override void OnCreated()
    {
        _captionProjectionManager.ProjectionClicked += _captionsPanel.StartCaptionTextEditing;
        _captionProjectionManager.ProjectionDragBegin += _captionsPanel.StartTransformEditing;
        foreach (var gesture in _twoFingerGestures)
        {
            // Two fingers may begin both gestures at once; the second request finds the panel
            // shown and is ignored.
            gesture.AllowTogetherWithAll();
            gesture.StateUpdated += OnGestureUpdated;
        }
    }

    protected override void OnEnabled() => Array.ForEach(_twoFingerGestures, GestureDispatcher.Current.Add);

    protected override void OnDisabled() => Array.ForEach(_twoFingerGestures, GestureDispatcher.Current.Remove);

    private void OnGestureUpdated(GestureRecognizer gesture)
    {
        if (gesture.State == GestureState.Began && FindCaptionNear(gesture.FocusPoint) is { } projection)
            _captionsPanel.StartTransformEditing(projection.CaptionId);
    }

    /// <summary>
    /// The distance is 0 inside a rectangle, so overlapping ones tie and the first in the list
    /// wins. With nothing nearer than a fifth of the screen's width the result is null.
    /// </summary>
    private CaptionProjection? FindCaptionNear(Vector2 point) => _captionProjectionManager.CurrentProjections
        .Where(projection => projection.IsActiveAndEnabled && projection.DistanceTo(point) < TARGET_CAPTION_DISTANCE_THRESHOLD)
        .MinBy(projection => projection.DistanceTo(point));
}
