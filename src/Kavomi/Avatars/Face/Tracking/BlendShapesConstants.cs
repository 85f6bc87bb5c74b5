/*
 * Holds the strings by which expressions are found on a character's mesh.
 * BlendShapeVisualizer.GetBlendShapeIndex puts a prefix before such a string, asks the mesh for
 * the shape and remembers the index, so a changed string here changes which shape is looked up.
 * There are 52 names outside the nested class but only 39 measured expressions, so a name's place
 * in this list can't serve as its index in an array of BLENDSHAPE_COUNT weights.
 */
namespace Modules.FaceAndVoice.Face.Tracking;

/// <summary>Names of the face mesh's expressions, without their prefix.</summary>
public static class BlendShapesConstants
{
    /// <summary>How many expressions live tracking measures.</summary>
    public const int BLENDSHAPE_COUNT = 39;

    /// <summary>
    /// GetBlendShapeIndex takes its prefix from FaceBlendShapeMap, so a change to this constant
    /// alone doesn't reach that lookup.
    /// </summary>
    public const string BLENDSHAPES_PREFIX = "blendShape1";

    public const string BROW_DOWN_LEFT = "browDownLeft";
    public const string BROW_DOWN_RIGHT = "browDownRight";
    /// <summary>
    /// One shape for both brows: unlike the outer brows, the inner ones can't be raised separately
    /// by name.
    /// </summary>
    public const string BROW_INNER_UP = "browInnerUp";
    public const string BROW_OUTER_UP_LEFT = "browOuterUpLeft";
    public const string BROW_OUTER_UP_RIGHT = "browOuterUpRight";
    public const string CHEEK_PUFF = "cheekPuff";
    public const string CHEEK_SQUINT_LEFT = "cheekSquintLeft";
    public const string CHEEK_SQUINT_RIGHT = "cheekSquintRight";
    public const string EYE_BLINK_LEFT = "eyeBlinkLeft";
    public const string EYE_BLINK_RIGHT = "eyeBlinkRight";
    public const string EYE_LOOK_DOWN_LEFT = "eyeLookDownLeft";
    public const string EYE_LOOK_DOWN_RIGHT = "eyeLookDownRight";
    /// <summary>
    /// In and out are seen from the nose, so a glance to one side needs opposite names for the two
    /// eyes: to the face's left it is EYE_LOOK_OUT_LEFT with EYE_LOOK_IN_RIGHT.
    /// </summary>
    public const string EYE_LOOK_IN_LEFT = "eyeLookInLeft";
    public const string EYE_LOOK_IN_RIGHT = "eyeLookInRight";
    public const string EYE_LOOK_OUT_LEFT = "eyeLookOutLeft";
    public const string EYE_LOOK_OUT_RIGHT = "eyeLookOutRight";
    public const string EYE_LOOK_UP_LEFT = "eyeLookUpLeft";
    public const string EYE_LOOK_UP_RIGHT = "eyeLookUpRight";
    public const string EYE_SQUINT_LEFT = "eyeSquintLeft";
    public const string EYE_SQUINT_RIGHT = "eyeSquintRight";
    public const string EYE_WIDE_LEFT = "eyeWideLeft";
    public const string EYE_WIDE_RIGHT = "eyeWideRight";
    public const string JAW_FORWARD = "jawForward";
    /// <summary>
    /// Left is a direction here, not a side: the whole jaw shifts. The same holds for MOUTH_LEFT,
    /// whereas MOUTH_SMILE_LEFT moves the left corner only.
    /// </summary>
    public const string JAW_LEFT = "jawLeft";
    public const string JAW_OPEN = "jawOpen";
    public const string JAW_RIGHT = "jawRight";
    public const string MOUTH_CLOSE = "mouthClose";
    public const string MOUTH_DIMPLE_LEFT = "mouthDimpleLeft";
    public const string MOUTH_DIMPLE_RIGHT = "mouthDimpleRight";
    public const string MOUTH_FROWN_LEFT = "mouthFrownLeft";
    public const string MOUTH_FROWN_RIGHT = "mouthFrownRight";
    public const string MOUTH_FUNNEL = "mouthFunnel";
    public const string MOUTH_LEFT = "mouthLeft";
    public const string MOUTH_LOWER_DOWN_LEFT = "mouthLowerDownLeft";
    public const string MOUTH_LOWER_DOWN_RIGHT = "mouthLowerDownRight";
    public const string MOUTH_PRESS_LEFT = "mouthPressLeft";
    public const string MOUTH_PRESS_RIGHT = "mouthPressRight";
    public const string MOUTH_PUCKER = "mouthPucker";
    public const string MOUTH_RIGHT = "mouthRight";
    public const string MOUTH_ROLL_LOWER = "mouthRollLower";
    public const string MOUTH_ROLL_UPPER = "mouthRollUpper";
    public const string MOUTH_SHRUG_LOWER = "mouthShrugLower";
    public const string MOUTH_SHRUG_UPPER = "mouthShrugUpper";
    public const string MOUTH_SMILE_LEFT = "mouthSmileLeft";
    public const string MOUTH_SMILE_RIGHT = "mouthSmileRight";
    public const string MOUTH_STRETCH_LEFT = "mouthStretchLeft";
    public const string MOUTH_STRETCH_RIGHT = "mouthStretchRight";
    public const string MOUTH_UPPER_UP_LEFT = "mouthUpperUpLeft";
    public const string MOUTH_UPPER_UP_RIGHT = "mouthUpperUpRight";
    public const string NOSE_SNEER_LEFT = "noseSneerLeft";
    public const string NOSE_SNEER_RIGHT = "noseSneerRight";
    public const string TONGUE_OUT = "tongueOut";

    /// <summary>Corrections for expressions that disturb each other.</summary>
    public static class CustomBlendShapes
    {
        /// <summary>
        /// BlendShapeVisualizer lists the four names of this class and sets their weights to 0
        /// whenever it updates the custom shapes, so a weight written elsewhere lasts only until
        /// then. A name added here is not reset until it is added to that list too.
        /// </summary>
        public const string EYE_BLINK_SQUINT_CORR_RIGHT = "eyeBlinkSquintCorrRight";
        public const string EYE_BLINK_SQUINT_CORR_LEFT = "eyeBlinkSquintCorrLeft";
        public const string MOUTH_UPPER_SMILE_CORR_LEFT = "mouthUpperSmileCorrLeft";
        public const string MOUTH_UPPER_SMILE_CORR_RIGHT = "mouthUpperSmileCorrRight";
    }
}
