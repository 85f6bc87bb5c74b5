/*
 * Carries an array of measured expressions over to the blend shapes of a face mesh. A subclass
 * calls SetBlendShapes with one value per slot; the method checks that the mesh has a jaw shape
 * and that the array has the expected length, then walks the SHAPES table and sets one weight per
 * pair. The table stays as it is, so what changes is the state of the renderer. The mesh is
 * addressed by index, which is looked up by shape name on each call.
 */
using static Modules.FaceAndVoice.Face.Tracking.BlendShapesConstants;

namespace Modules.FaceAndVoice.Face.Tracking;

/// <summary>For cameras that see no depth: they measure fewer expressions than a face mesh has.</summary>
public abstract class NonTrueDepthBlendShapeVisualizer : BlendShapeVisualizer
{
    /// <summary>
    /// Pairs a slot of the measured array with a shape name on the mesh. The qualified names are
    /// numbers and the bare ones strings, so the prefix tells which side is meant. A slot may occur
    /// more than once: 39 slots feed 42 shapes, because BROW_UP goes to three and BROW_DOWN to two.
    /// A value of 60 in slot 8 thus sets three weights to 60.
    /// </summary>
    private static readonly (int Place, string Shape)[] SHAPES =
    [
        (NonDepthBlendShapeConstants.JAW_OPEN, JAW_OPEN),
        (NonDepthBlendShapeConstants.JAW_FORWARD, JAW_FORWARD),
        (NonDepthBlendShapeConstants.JAW_RIGHT, JAW_RIGHT),
        (NonDepthBlendShapeConstants.JAW_LEFT, JAW_LEFT),
        (NonDepthBlendShapeConstants.NOSE_SNEER_LEFT, NOSE_SNEER_LEFT),
        (NonDepthBlendShapeConstants.NOSE_SNEER_RIGHT, NOSE_SNEER_RIGHT),
        (NonDepthBlendShapeConstants.CHEEK_SQUINT_LEFT, CHEEK_SQUINT_LEFT),
        (NonDepthBlendShapeConstants.CHEEK_SQUINT_RIGHT, CHEEK_SQUINT_RIGHT),
        (NonDepthBlendShapeConstants.BROW_UP, BROW_INNER_UP),
        (NonDepthBlendShapeConstants.BROW_UP, BROW_OUTER_UP_LEFT),
        (NonDepthBlendShapeConstants.BROW_UP, BROW_OUTER_UP_RIGHT),
        (NonDepthBlendShapeConstants.BROW_DOWN, BROW_DOWN_LEFT),
        (NonDepthBlendShapeConstants.BROW_DOWN, BROW_DOWN_RIGHT),
        (NonDepthBlendShapeConstants.EYE_BLINK_LEFT, EYE_BLINK_LEFT),
        (NonDepthBlendShapeConstants.EYE_BLINK_RIGHT, EYE_BLINK_RIGHT),
        (NonDepthBlendShapeConstants.EYE_WIDE_LEFT, EYE_WIDE_LEFT),
        (NonDepthBlendShapeConstants.EYE_WIDE_RIGHT, EYE_WIDE_RIGHT),
        (NonDepthBlendShapeConstants.EYE_SQUINT_LEFT, EYE_SQUINT_LEFT),
        (NonDepthBlendShapeConstants.EYE_SQUINT_RIGHT, EYE_SQUINT_RIGHT),
        (NonDepthBlendShapeConstants.MOUTH_SMILE_LEFT, MOUTH_SMILE_LEFT),
        (NonDepthBlendShapeConstants.MOUTH_SMILE_RIGHT, MOUTH_SMILE_RIGHT),
        (NonDepthBlendShapeConstants.MOUTH_CLOSE, MOUTH_CLOSE),
        (NonDepthBlendShapeConstants.MOUTH_FUNNEL, MOUTH_FUNNEL),
        (NonDepthBlendShapeConstants.MOUTH_PUCKER, MOUTH_PUCKER),
        (NonDepthBlendShapeConstants.MOUTH_ROLL_UPPER, MOUTH_ROLL_UPPER),
        (NonDepthBlendShapeConstants.MOUTH_ROLL_LOWER, MOUTH_ROLL_LOWER),
        (NonDepthBlendShapeConstants.MOUTH_LEFT, MOUTH_LEFT),
        (NonDepthBlendShapeConstants.MOUTH_RIGHT, MOUTH_RIGHT),
        (NonDepthBlendShapeConstants.MOUTH_DIMPLE_LEFT, MOUTH_DIMPLE_LEFT),
        (NonDepthBlendShapeConstants.MOUTH_DIMPLE_RIGHT, MOUTH_DIMPLE_RIGHT),
        (NonDepthBlendShapeConstants.MOUTH_STRETCH_LEFT, MOUTH_STRETCH_LEFT),
        (NonDepthBlendShapeConstants.MOUTH_STRETCH_RIGHT, MOUTH_STRETCH_RIGHT),
        (NonDepthBlendShapeConstants.MOUTH_UPPER_UP_LEFT, MOUTH_UPPER_UP_LEFT),
        (NonDepthBlendShapeConstants.MOUTH_UPPER_UP_RIGHT, MOUTH_UPPER_UP_RIGHT),
        (NonDepthBlendShapeConstants.MOUTH_LOWER_DOWN_LEFT, MOUTH_LOWER_DOWN_LEFT),
        (NonDepthBlendShapeConstants.MOUTH_LOWER_DOWN_RIGHT, MOUTH_LOWER_DOWN_RIGHT),
        (NonDepthBlendShapeConstants.MOUTH_FROWN_LEFT, MOUTH_FROWN_LEFT),
        (NonDepthBlendShapeConstants.MOUTH_FROWN_RIGHT, MOUTH_FROWN_RIGHT),
        (NonDepthBlendShapeConstants.MOUTH_SHRUG_LOWER, MOUTH_SHRUG_LOWER),
        (NonDepthBlendShapeConstants.MOUTH_SHRUG_UPPER, MOUTH_SHRUG_UPPER),
        (NonDepthBlendShapeConstants.MOUTH_PRESS_LEFT, MOUTH_PRESS_LEFT),
        (NonDepthBlendShapeConstants.MOUTH_PRESS_RIGHT, MOUTH_PRESS_RIGHT),
    ];

    /// <param name="blendShapeValues">From 0 to 100, in the order of <see cref="NonDepthBlendShapeConstants"/>.</param>
    protected void SetBlendShapes(float[] blendShapeValues)
    {
        // Without a jaw it is no face.
        if (GetBlendShapeIndex(JAW_OPEN) < 0) return;
        // Checked after the jaw, so a mesh without one returns quietly whatever the length. A
        // mismatch throws before this method sets any weight.
        if (blendShapeValues.Length != BLENDSHAPE_COUNT)
            throw new InvalidOperationException($"Blendshapes count need to match amount: {BLENDSHAPE_COUNT}");

        // Values go through unscaled; the shape name gives the mesh's index, the place gives the
        // array's.
        foreach (var (place, shape) in SHAPES) FaceMeshRenderer!.SetBlendShapeWeight(GetBlendShapeIndex(shape), blendShapeValues[place]);
    }
}
