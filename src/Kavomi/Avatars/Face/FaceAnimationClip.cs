namespace Modules.FaceAndVoice.Face.Core;

/// <summary>One face recording with its length and the paths of its file.</summary>
public sealed class FaceAnimationClip(FaceAnimationData faceAnimationData)
{
    public FaceAnimationClip() : this(new FaceAnimationData()) { }

    /// <summary>In seconds.</summary>
    public float Duration { get; set; }

    public string? FullSavePath { get; set; }

    /// <summary>Below the app's data folder.</summary>
    public string? RelativePath { get; set; }

    public FaceAnimationData? FaceAnimationData { get; private set; } = faceAnimationData;

    /// <summary>The time of the frame that was added first.</summary>
    public float TimeCurveStartValue => FaceAnimationData is { Frames: [var first, ..] }
        ? first.FrameTime
        : throw new InvalidOperationException("The face animation has no frames.");

    public void AddFrame(FaceAnimFrame frame) => FaceAnimationData!.AddFrame(frame);

    /// <summary>A cleared clip is an empty one.</summary>
    public float GetValueAtTime(BlendShape blendShape, float time) => FaceAnimationData?.GetValueAtTime(blendShape, time) ?? 0;

    public void Clear() => FaceAnimationData = null;
}
