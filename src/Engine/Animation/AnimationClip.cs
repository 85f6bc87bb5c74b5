using System.Numerics;
using Engine.Files;

namespace Engine;

/// <summary>A movement, stored as poses at even steps so that playing it costs little and allocates nothing.</summary>
public sealed class AnimationClip : EngineObject, IFileAsset<AnimationClip>
{
    public const int FRAMES_PER_SECOND = 30;

    public static string[] Endings => [ClipFile.ENDING];

    /// <summary>Number of steps; a looping clip goes on from the last to the first.</summary>
    public int FrameCount { get; init; }

    public bool IsLooping { get; set; } = true;

    public BoneTrack[] Bones { get; init; } = [];

    /// <summary>Blend shapes and other numbers by name.</summary>
    public ValueTrack[] Values { get; init; } = [];

    /// <summary>Where the figure as a whole has gone by each step, plus one more for the end; empty when it stays.</summary>
    public Vector3[] RootPlaces { get; init; } = [];

    /// <summary>
    /// How far the figure as a whole has turned to the right by each step, in degrees; empty when it only walks straight on.
    /// </summary>
    public float[] RootTurns { get; init; } = [];

    public bool MovesRoot => RootPlaces.Length > 0 || RootTurns.Length > 0;

    public float Length => FrameCount / (float)FRAMES_PER_SECOND;

    public static AnimationClip Read(string fullPath) => ClipFile.Read(File.ReadAllBytes(fullPath));

    public override string ToString() => Name;

    /// <summary>The two stored steps around a moment, and the share of the second.</summary>
    internal (int From, int To, float Share) FindFrames(float seconds)
    {
        var at = seconds * FRAMES_PER_SECOND;
        if (IsLooping) at -= MathF.Floor(at / FrameCount) * FrameCount;
        at = Math.Clamp(at, 0, IsLooping ? FrameCount - 0.0001f : FrameCount - 1);
        var from = (int)at;
        return (from, IsLooping ? (from + 1) % FrameCount : Math.Min(from + 1, FrameCount - 1), at - from);
    }

    /// <summary>
    /// How the whole figure goes on from one moment to another, past loops included, as seen from where it stands at the first.
    /// </summary>
    internal RootPose RootStep(float from, float to)
    {
        var loops = IsLooping ? (int)(MathF.Floor(to / Length) - MathF.Floor(from / Length)) : 0;
        var step = RootPoseAt(from).Inverse;
        for (var i = 0; i < loops; i++) step = step.Then(RootPoseAtFrame(FrameCount));
        for (var i = 0; i > loops; i--) step = step.Then(RootPoseAtFrame(FrameCount).Inverse);
        return step.Then(RootPoseAt(to));
    }

    private RootPose RootPoseAt(float seconds) =>
        RootPoseAtFrame(
            Math.Clamp((IsLooping ? seconds - MathF.Floor(seconds / Length) * Length : seconds) * FRAMES_PER_SECOND, 0, FrameCount));

    private RootPose RootPoseAtFrame(float frame)
    {
        var from = Math.Min((int)frame, FrameCount - 1);
        return new RootPose(
            RootPlaces.Length == 0 ? default : Vector3.Lerp(RootPlaces[from], RootPlaces[from + 1], frame - from),
            RootTurns.Length == 0 ? 0 : float.Lerp(RootTurns[from], RootTurns[from + 1], frame - from));
    }
}

/// <summary>Where a figure stands and how far it has turned to the right, in degrees.</summary>
internal readonly record struct RootPose(Vector3 Place, float Turn)
{
    public Quaternion Rotation => Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(Turn));

    public RootPose Inverse => new(Vector3.Transform(-Place, Quaternion.Conjugate(Rotation)), -Turn);

    public RootPose Then(RootPose next) => new(Place + Vector3.Transform(next.Place, Rotation), Turn + next.Turn);
}

/// <summary>One bone's local turn, and its place where that changes, at every step. A single entry holds throughout.</summary>
public sealed record BoneTrack(string Bone, Quaternion[] Rotations, Vector3[] Places);

public sealed record ValueTrack(string Name, float[] Values);
