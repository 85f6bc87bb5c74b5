namespace UIManaging.Pages.PostRecordEditor.Captions;

/// <summary>Holds an angle on a multiple of 45 degrees until it has gone a little beyond, and shows a line meanwhile.</summary>
public sealed class RotationAdjuster : Component
{
    private const float ADJUSTED_ROTATION_ANGLE_INTERVAL = 45;
    private const float ADJUSTING_THRESHOLD_DEGREES = 4;

    [Expected] private RotationLine _rotationLine = null!;

    private float _rawRotation;

    public bool ShouldAdjustRotation => IsHeld(_rawRotation);

    public float AdjustedRotation => Adjust(_rawRotation);

    public static float Adjust(float degrees) =>
        IsHeld(degrees) ? MathF.Round(degrees / ADJUSTED_ROTATION_ANGLE_INTERVAL) * ADJUSTED_ROTATION_ANGLE_INTERVAL : degrees;

    public void SetInitialRotation(float rotation) => _rawRotation = rotation;

    public void AddRotation(float deltaAngle)
    {
        _rawRotation += deltaAngle;
        _rotationLine.Switch(ShouldAdjustRotation);
    }

    private static bool IsHeld(float degrees) => Math.Abs(degrees % ADJUSTED_ROTATION_ANGLE_INTERVAL) <= ADJUSTING_THRESHOLD_DEGREES;
}

/// <summary>Lies under the caption's copy, and turns with it.</summary>
public sealed class RotationLine : FadingGuide;
