using System.Numerics;
using Common;
using Engine.Input;

namespace UIManaging.Pages.PostRecordEditor.Captions;

/// <summary>Moves the caption's copy with one finger, and turns and scales it with two, until the last one is lifted.</summary>
public sealed class CaptionTransformEditor : Component
{
    [Expected] private EditableCaptionView _captionView = null!;
    [Expected] private CaptionPositionControl _captionPositionControl = null!;
    [Expected] private PositionAdjuster _positionAdjuster = null!;
    [Expected] private RotationAdjuster _rotationAdjuster = null!;

    private Vector2 _touchToCaptionStartDistance;
    private Vector2 _previousSpan;
    private int _previousTouchCount;
    private bool _isRunning;

    public event Action? Completed;

    public void Run()
    {
        (_previousTouchCount, _isRunning) = (0, true);
        _rotationAdjuster.SetInitialRotation(_captionView.RotationEulerAngle);

        // Most of a single step of the wheel is over by the time that it is known as a pinch.
        if (InputQueue.Current.Touches is [{ IsFromWheel: true } first, var second])
            (_previousTouchCount, _previousSpan) = (2, first.PressPosition - second.PressPosition);
    }

    public void Stop() => _isRunning = false;

    protected override void OnLateUpdate()
    {
        if (!_isRunning) return;

        var touches = InputQueue.Current.Touches.Where(touch => !touch.IsOver).ToArray();
        var hasSameFingers = touches.Length == _previousTouchCount;
        _previousTouchCount = touches.Length;
        switch (touches)
        {
            case []:
                Stop();
                Completed?.Invoke();
                break;
            case [var finger]:
                Move(finger.Position, hasSameFingers);
                break;
            case [var first, var second]:
                TurnAndScale(first.Position - second.Position, hasSameFingers);
                break;
        }
    }

    /// <summary>A finger that has just become the only one takes hold where it is, so that the caption does not jump.</summary>
    private void Move(Vector2 finger, bool isContinued)
    {
        if (isContinued)
            _captionPositionControl.TryToSetPosition(_positionAdjuster.GetAdjustedPosition(finger - _touchToCaptionStartDistance));
        else _touchToCaptionStartDistance = finger - _captionPositionControl.CurrentPosition;
    }

    private void TurnAndScale(Vector2 span, bool isContinued)
    {
        (var before, _previousSpan) = (_previousSpan, span);
        if (!isContinued || span == before || before.Length() < 1 || span.Length() < 1) return;

        var radians = MathF.Atan2(before.X * span.Y - before.Y * span.X, Vector2.Dot(before, span));
        _rotationAdjuster.AddRotation(float.RadiansToDegrees(radians));
        _captionView.SetRotation(_rotationAdjuster.AdjustedRotation);

        var size = Math.Min(_captionView.FontSize * span.Length() / before.Length(), _captionPositionControl.LargestFontSize);
        _captionView.SetFontSize(Math.Clamp(size, Constants.Captions.FONT_SIZE_MIN, Constants.Captions.FONT_SIZE_MAX));
        _captionPositionControl.TryToSetPosition(_captionPositionControl.CurrentPosition); // it may have grown beyond the edge
    }
}

/// <summary>Keeps the caption's copy inside the picture.</summary>
public sealed class CaptionPositionControl : Component
{
    private const float MOST_OF_PICTURE = 0.95f;

    [Expected] private EditableCaptionView _captionView = null!;
    [Expected] private RectTransform _dragArea = null!;

    public Vector2 CurrentPosition => _captionView.Transform.Position.AsVector2();

    /// <summary>With a larger one the caption would reach over the edge of the picture.</summary>
    public float LargestFontSize
    {
        get
        {
            var room = MOST_OF_PICTURE * _dragArea.Size / _captionView.RectTransform.Size;
            return _captionView.FontSize * Math.Min(room.X, room.Y);
        }
    }

    public void TryToSetPosition(Vector2 position)
    {
        var area = _dragArea.GetWorldRect();
        var halfSize = Vector2.Min(_captionView.RectTransform.Size * _dragArea.WorldScale.X, area.Size) / 2;
        _captionView.Transform.Position = new Vector3(Vector2.Clamp(position, area.Min + halfSize, area.Min + area.Size - halfSize), 0);
    }
}
