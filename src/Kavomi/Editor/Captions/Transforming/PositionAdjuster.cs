/*
 * Snaps a dragged caption to guide lines. The caller passes the unsnapped position to
 * GetAdjustedPosition, which pulls it onto each line within reach and remembers those lines in
 * _sticking. OnLateUpdate fades the lines in or out from that set, and RulersEnabled sets off the
 * haptic feedback.
 */
using System.Numerics;
using Modules.Haptics;

namespace UIManaging.Pages.PostRecordEditor.Captions;

public enum LineAxis
{
    Vertical = 0,
    Horizontal = 1,
}

/// <summary>Pulls the caption onto the middle lines of the picture, and shows the line that holds it.</summary>
public sealed class PositionAdjuster : Component
{
    [Expected] private AdjustPositionLine[] _lines = [];
    [Expected] private DeleteCaptionArea _deleteCaptionArea = null!;

    private readonly HashSet<AdjustPositionLine> _sticking = [];

    public event Action? RulersEnabled;
    public event Action? RulersDisabled;

    public Vector2 GetAdjustedPosition(Vector2 rawPosition)
    {
        var position = rawPosition;
        foreach (var line in _lines)
        {
            // Tested on the raw position, so the caption can be dragged free, but pulled from the
            // position so far, so two lines can hold at once. With lines at x = 500 and y = 900
            // and a threshold of 25, (510, 890) becomes (500, 900), and (540, 890) becomes (540,
            // 900).
            var sticks = line.ShouldStick(rawPosition);
            if (sticks) position = line.PullOnto(position);
            // Add and Remove return true only on a change, so each line raises its event once as
            // it catches or lets go, not at every move.
            if (sticks && _sticking.Add(line)) RulersEnabled?.Invoke();
            if (!sticks && _sticking.Remove(line)) RulersDisabled?.Invoke();
        }

        return position;
    }

    protected override void OnLateUpdate()
    {
        foreach (var line in _lines) line.Switch(_sticking.Contains(line) && !_deleteCaptionArea.IsCaptionInsideArea);
    }

    protected override void OnDisabled() => _sticking.Clear();
}

public sealed class AdjustPositionLine : FadingGuide
{
    [Optional] private float _thresholdDistance = 25;

    [Optional] public LineAxis Axis { get; private set; }

    public bool ShouldStick(Vector2 nextRawPosition) => Vector2.Distance(nextRawPosition, PullOnto(nextRawPosition)) <= _thresholdDistance;

    /// <summary>
    /// A horizontal line fixes Y and leaves X free; a vertical one does the reverse. The distance
    /// in ShouldStick is therefore measured straight across the line, wherever along it the point
    /// lies.
    /// </summary>
    public Vector2 PullOnto(Vector2 point) =>
        Axis == LineAxis.Horizontal ? point with { Y = Transform.Position.Y } : point with { X = Transform.Position.X };
}

public sealed class CaptionPositionHapticFeedback : EventBasedHapticFeedback<PositionAdjuster>
{
    protected override void Subscribe() => Source.RulersEnabled += PlayFeedback;

    protected override void Unsubscribe() => Source.RulersEnabled -= PlayFeedback;
}
