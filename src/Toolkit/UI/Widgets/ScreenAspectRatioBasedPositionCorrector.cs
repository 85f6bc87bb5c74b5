/*
 * Shifts the rectangle once, at the start, by the first listed correction whose proportions match
 * the screen's; without a match it stays where it is.
 */
using System.Numerics;

namespace UIManaging.Common;

/// <summary>Nudges its rectangle on screens of certain proportions.</summary>
public sealed class ScreenAspectRatioBasedPositionCorrector : Component
{
    private const float TOLERANCE = 0.001f;

    [Expected] private List<PositionCorrectionData> _positionCorrectionData = [];

    protected override void OnStarted()
    {
        var correction = _positionCorrectionData.Find(data => Math.Abs(data.AspectRatio - Screen.SIZE.X / Screen.SIZE.Y) < TOLERANCE);
        if (correction is not null) SceneObject.Rect!.AnchoredPosition += correction.AdjustPosition;
    }

    public sealed class PositionCorrectionData
    {
        [Expected] public int ScreenRelativeWidth { get; set; }

        [Expected] public int ScreenRelativeHeight { get; set; }

        [Expected] public Vector2 AdjustPosition { get; set; }

        /// <summary>
        /// The cast comes before the division, as whole numbers would turn 9 / 16 into 0 instead of
        /// 0.5625. A height of zero gives infinity or NaN, which matches no screen.
        /// </summary>
        public float AspectRatio => (float)ScreenRelativeWidth / ScreenRelativeHeight;
    }
}
