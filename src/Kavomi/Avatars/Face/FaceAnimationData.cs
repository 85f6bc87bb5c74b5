
namespace Modules.FaceAndVoice.Face.Core;

/// <summary>One recorded instant of a face: seconds on the recording's time line, and weights of which 100 is the full shape.</summary>
public readonly record struct FaceAnimFrame(float FrameTime, Dictionary<BlendShape, float> BlendShapesData);

/// <summary>The frames of one face recording, and a curve for each shape to sample them at any time.</summary>
public sealed class FaceAnimationData
{
    private readonly List<FaceAnimFrame> _frames = [];
    private readonly Dictionary<BlendShape, AnimationCurve> _blendShapesAnimationCurves = [];

    public FaceAnimationData() { }

    public FaceAnimationData(IEnumerable<FaceAnimFrame> frames)
    {
        foreach (var frame in frames) AddFrame(frame);
    }

    /// <summary>In the order in which they were added.</summary>
    public IReadOnlyList<FaceAnimFrame> Frames => _frames;

    public void AddFrame(FaceAnimFrame frame)
    {
        _frames.Add(frame);
        foreach (var (shape, weight) in frame.BlendShapesData ?? [])
        {
            if (!_blendShapesAnimationCurves.TryGetValue(shape, out var curve)) _blendShapesAnimationCurves[shape] = curve = new();
            curve.Add(frame.FrameTime, weight);
        }
    }

    /// <summary>0 for a shape that was never recorded.</summary>
    public float GetValueAtTime(BlendShape blendShape, float time) =>
        _blendShapesAnimationCurves.TryGetValue(blendShape, out var curve) ? curve.Evaluate(time) : 0;
}
