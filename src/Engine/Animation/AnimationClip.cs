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

    /// <summary>How far the whole figure has gone since the start, past loops included.</summary>
    internal Vector3 RootPlaceAt(float seconds)
    {
        if (RootPlaces.Length == 0) return default;

        var loops = IsLooping ? MathF.Floor(seconds / Length) : 0;
        var at = Math.Clamp((seconds - loops * Length) * FRAMES_PER_SECOND, 0, RootPlaces.Length - 1);
        var from = Math.Min((int)at, RootPlaces.Length - 2);
        return RootPlaces[^1] * loops + Vector3.Lerp(RootPlaces[from], RootPlaces[from + 1], at - from);
    }
}

/// <summary>One bone's local turn, and its place where that changes, at every step. A single entry holds throughout.</summary>
public sealed record BoneTrack(string Bone, Quaternion[] Rotations, Vector3[] Places);

public sealed record ValueTrack(string Name, float[] Values);
