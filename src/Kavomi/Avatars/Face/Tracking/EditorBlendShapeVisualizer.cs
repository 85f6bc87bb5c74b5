/*
 * Feeds a character's mesh with expression weights that come from a provider instead of a tracked
 * face. On each face update the provider refills one array of weights, which is written to the
 * mesh before the correction shapes are put to rest. The weights wander at random until
 * UseDataFile is set; then the mouth and eye calculators derive them from recorded landmarks. The
 * developer panel, drawn only when an environment variable asks for it, sets that switch and
 * steers the provider's frame.
 */
using System.Numerics;

namespace Modules.FaceAndVoice.Face.Tracking;

/// <summary>Moves a character's face without a camera, by chance or by a recorded face.</summary>
public sealed class EditorBlendShapeVisualizer : NonTrueDepthBlendShapeVisualizer
{
    private const float DESIGNED_HEIGHT = 1334;
    private const float LEFT = 10;
    private const float TOP = 260;
    private const float STATUS_TOP = 820;

    private readonly TrackedFaceBlendShapersProvider _blendShapesProvider = new();
    private readonly bool _showOnScreenDebug = Environment.GetEnvironmentVariable("KAVOMI_FACE_TOOLS") == "1";

    protected override bool IsFaceDriven => true;

    protected override void UpdateFaceFeatures()
    {
        // Looking up a shape's index dereferences the renderer and its mesh, so both must exist
        // first. The provider isn't asked meanwhile either, so its expressions stand still.
        if (!IsBlendShapeMeshValid()) return;

        SetBlendShapes(_blendShapesProvider.GetFaceBlendShapes());
        UpdateCustomBlendShapes();
    }

    protected override void OnUpdate()
    {
        if (_showOnScreenDebug) DrawDebugger();
    }

    private void DrawDebugger()
    {
        var (gui, provider) = (DeveloperGui.Current, _blendShapesProvider);
        // Set on each update, so while the panel is drawn the face follows the recorded take and
        // not chance.
        provider.UseDataFile = true;
        // A screen 1334 high gives size 24, one twice as high gives 48.
        gui.FontSize = (int)(Screen.HEIGHT / DESIGNED_HEIGHT * 3 * 8);
        (string Text, Action Effect)[] buttons =
        [
            ("Play", provider.PlayFrame),
            ("Stop", provider.StopFrame),
            (">", () => provider.Frame++),
            ("<", () => provider.Frame--),
            (">>", () => provider.Frame += 10),
            ("<<", () => provider.Frame -= 10),
            ("UseCenterCosine Toggle", () => provider.UseCenterCosine = !provider.UseCenterCosine),
        ];
        // Rows are 80 apart: the seventh button starts at 260 + 6 * 80 = 740 and ends at 820,
        // where the status text begins. An eighth would run into it.
        foreach (var (row, button) in buttons.Index())
        {
            if (gui.Button(new Rect(LEFT, TOP + row * 80, 120, row == 0 ? 75 : 80), button.Text)) button.Effect();
        }

        gui.Label(new Rect(LEFT, STATUS_TOP, 350, 80), FormattableString.Invariant(
            $"Frame= {provider.GetDataFrame()}  Using Cosine= {provider.UseCenterCosine} Cosine= {provider.GetCosine()}"));
        gui.Label(new Rect(LEFT, STATUS_TOP, Screen.WIDTH * 0.9f, Screen.HEIGHT * 0.4f), provider.GetDebugText());
    }

    /// <summary>Gives expressions for each frame. A negative frame plays the recorded face, any other holds it there.</summary>
    public sealed class TrackedFaceBlendShapersProvider
    {
        private const float FACE_EXPRESSION_POWER = 10;
        private const float MAX_BLEND_SHAPE_WEIGHT = 100;

        private readonly ARCoreBlendShapeMouth _arCoreBlendShapeMouth = new();
        private readonly ARCoreBlendShapeEyes _arCoreBlendShapeEyes = new() { EnableDebugText = true };
        private readonly ARCoreFaceVertDataEyesClosed _vertsData = new();
        private int _frame = -1;

        public bool UseDataFile { get; set; }

        public bool UseCenterCosine { get; set; } = true;

        /// <summary>
        /// The same array is refilled and handed out each time, so a caller that wants to keep a
        /// frame's weights has to copy them.
        /// </summary>
        public float[] CurrentFrameFaceBlendShapes { get; } =
            [.. Enumerable.Range(0, BlendShapesConstants.BLENDSHAPE_COUNT).Select(_ => Random.Shared.NextSingle() * MAX_BLEND_SHAPE_WEIGHT)];

        public int Frame
        {
            get => _frame;
            // The lower bound keeps stepping back from reaching -1, which would mean playing. With
            // 100 frames, ten on from 95 gives 99. While playing the getter answers -1, so a
            // single step forward leads to frame 0.
            set => _frame = Math.Clamp(value, 0, _vertsData.getDataLength() - 1);
        }

        public void PlayFrame() => _frame = -1;

        /// <summary>
        /// A negative request moves the cursor on after reading, so stopping during play holds the
        /// frame that would have come next.
        /// </summary>
        public void StopFrame() => _frame = GetDataFrame();

        public int GetDataFrame() => _vertsData.GetCurrentFrameIndex();

        /// <summary>
        /// Not a plain read while playing: each call moves the direction's own cursor on by one
        /// frame.
        /// </summary>
        public float GetCosine() => _vertsData.GetCenterTransformZAxisCosineCurrentFrame(_frame);

        public string GetDebugText() => _arCoreBlendShapeEyes.DebugText;

        public float[] GetFaceBlendShapes()
        {
            var shapes = CurrentFrameFaceBlendShapes;
            if (!UseDataFile)
            {
                // The new weight is written back through the reference and is the start of the
                // next step, so the face drifts by at most 10 a round instead of jumping.
                foreach (ref var shape in shapes.AsSpan()) shape = GetNearValueRandom(shape);
                return shapes;
            }

            // Weights of the round before, random ones included, must not remain where the
            // calculators write nothing.
            Array.Clear(shapes);
            var cosine = GetCosine();
            var forward = new Vector3(0, 0, UseCenterCosine ? cosine : 1);
            // The mouth always goes on to the next frame, also while the eyes are held.
            _arCoreBlendShapeMouth.CalculateMouthBlendShapeCoefficients(
                _vertsData.GetVertsCurrentFrame(-1), shapes, forward, default, default, default);
            return _arCoreBlendShapeEyes.CalculateEyeBlendShapeCoefficients(
                _vertsData.GetVertsCurrentFrame(_frame), shapes, forward, default, default, default);
        }

        private static float GetNearValueRandom(float currentValue)
        {
            // The bounds are clamped before the draw, not the result: 95 draws evenly from 85 to
            // 100, so values don't pile up at the limit.
            var lowest = Math.Clamp(currentValue - FACE_EXPRESSION_POWER, 0, MAX_BLEND_SHAPE_WEIGHT);
            var highest = Math.Clamp(currentValue + FACE_EXPRESSION_POWER, 0, MAX_BLEND_SHAPE_WEIGHT);
            return float.Lerp(lowest, highest, Random.Shared.NextSingle());
        }
    }
}
