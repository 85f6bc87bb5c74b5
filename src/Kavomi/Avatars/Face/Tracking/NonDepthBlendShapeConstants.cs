/*
 * Fixes which slot of the array handed to NonTrueDepthBlendShapeVisualizer.SetBlendShapes holds
 * which expression. The visualizer pairs each slot with one or more shape names of the mesh and
 * reads the array at that slot. The slots run from 0 to 38 without a gap, so a renumbering here
 * must be matched by whoever fills the array.
 */
namespace Modules.FaceAndVoice.Face.Tracking;

/// <summary>Places in the array of measured expressions.</summary>
public static class NonDepthBlendShapeConstants
{
    public const int JAW_OPEN = 0;
    public const int JAW_FORWARD = 1;
    public const int JAW_RIGHT = 2;
    public const int JAW_LEFT = 3;
    public const int NOSE_SNEER_LEFT = 4;
    public const int NOSE_SNEER_RIGHT = 5;
    public const int CHEEK_SQUINT_LEFT = 6;
    public const int CHEEK_SQUINT_RIGHT = 7;
    /// <summary>
    /// One measurement for the whole raised brow: the visualizer copies it to the inner shape and
    /// to both outer ones.
    /// </summary>
    public const int BROW_UP = 8;
    /// <summary>
    /// Likewise drives the left and the right shape with one value.
    /// </summary>
    public const int BROW_DOWN = 9;
    public const int EYE_BLINK_LEFT = 10;
    public const int EYE_BLINK_RIGHT = 11;
    public const int EYE_WIDE_LEFT = 12;
    public const int EYE_WIDE_RIGHT = 13;
    public const int EYE_SQUINT_LEFT = 14;
    public const int EYE_SQUINT_RIGHT = 15;
    public const int MOUTH_SMILE_LEFT = 16;
    public const int MOUTH_SMILE_RIGHT = 17;
    public const int MOUTH_CLOSE = 18;
    public const int MOUTH_FUNNEL = 19;
    public const int MOUTH_PUCKER = 20;
    public const int MOUTH_ROLL_UPPER = 21;
    public const int MOUTH_ROLL_LOWER = 22;
    public const int MOUTH_LEFT = 23;
    public const int MOUTH_RIGHT = 24;
    public const int MOUTH_DIMPLE_LEFT = 25;
    public const int MOUTH_DIMPLE_RIGHT = 26;
    public const int MOUTH_STRETCH_LEFT = 27;
    public const int MOUTH_STRETCH_RIGHT = 28;
    public const int MOUTH_UPPER_UP_LEFT = 29;
    public const int MOUTH_UPPER_UP_RIGHT = 30;
    public const int MOUTH_LOWER_DOWN_LEFT = 31;
    public const int MOUTH_LOWER_DOWN_RIGHT = 32;
    public const int MOUTH_FROWN_LEFT = 33;
    public const int MOUTH_FROWN_RIGHT = 34;
    public const int MOUTH_SHRUG_LOWER = 35;
    public const int MOUTH_SHRUG_UPPER = 36;
    public const int MOUTH_PRESS_LEFT = 37;
    public const int MOUTH_PRESS_RIGHT = 38;
}
