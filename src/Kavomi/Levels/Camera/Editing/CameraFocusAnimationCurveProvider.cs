namespace Modules.LevelManaging.Editing.CameraManaging;

public interface ICameraFocusAnimationCurveProvider
{
    /// <summary>Metres from the character to metres by which the camera aims above its look-at point.</summary>
    AnimationCurve GetAnimationCurve(long raceId);
}

/// <summary>Keeps a race's face in the picture from near, and its whole body from afar.</summary>
public sealed class CameraFocusAnimationCurveProvider : DataAsset, ICameraFocusAnimationCurveProvider
{
    [Expected] private RaceAnimationCurve[] _focusAnimationCurves = [];

    public AnimationCurve GetAnimationCurve(long raceId) => _focusAnimationCurves.First(entry => entry.RaceId == raceId).AnimationCurve;
}

public sealed class RaceAnimationCurve
{
    [Expected] public long RaceId { get; set; }

    [Expected] public AnimationCurve AnimationCurve { get; set; } = null!;
}
