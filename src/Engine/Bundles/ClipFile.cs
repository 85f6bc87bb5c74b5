/*
 * Turns an animation clip into bytes and back. The bytes carry no field names, so Write and Read
 * must go through the same fields in the same order, and a change to one needs its match in the
 * other. Read takes in all lists first and checks their lengths against the frame count before it
 * makes the clip.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Animation clips as they stand in asset bundles.</summary>
public static class ClipFile
{
    public const string ENDING = ".clip";

    /// <summary>
    /// Frames of 600 seconds; Read refuses a longer clip, while Write does not check.
    /// </summary>
    private const int MAX_FRAMES = AnimationClip.FRAMES_PER_SECOND * 600;

    public static byte[] Write(AnimationClip clip)
    {
        var writer = new PartWriter();
        writer.Write(clip.FrameCount);
        writer.Write(clip.IsLooping ? 1 : 0);
        writer.Write(clip.RootPlaces);
        writer.Write(clip.Bones.Length);
        foreach (var track in clip.Bones)
        {
            writer.Write(track.Bone);
            writer.Write(Array.ConvertAll(track.Rotations, static turn => new ShortTurn(turn)));
            writer.Write(track.Places);
        }

        writer.Write(clip.Values.Length);
        foreach (var track in clip.Values)
        {
            writer.Write(track.Name);
            // A Half keeps about three decimal digits, and values beyond 65504 turn infinite.
            writer.Write(Array.ConvertAll(track.Values, static value => (Half)value));
        }

        // Must stay last: Read knows that it is there only because bytes are left over.
        if (clip.RootTurns.Length > 0) writer.Write(clip.RootTurns);
        return writer.ToArray();
    }

    /// <exception cref="InvalidDataException">The bytes describe no clip that can be played.</exception>
    public static AnimationClip Read(ReadOnlySpan<byte> bytes)
    {
        var reader = new PartReader(bytes);
        var frames = reader.Int32();
        PartReader.Require(frames is > 0 and <= MAX_FRAMES, "A clip has a false length.");
        var isLooping = reader.Int32() != 0;
        var rootPlaces = reader.List<Vector3>();
        var bones = new BoneTrack[reader.Count(sizeof(int))];
        // Arguments are evaluated from left to right, so the name, rotations and places are read
        // in the order in which Write put them.
        for (var i = 0; i < bones.Length; i++)
            bones[i] = new BoneTrack(
                reader.Text(), Array.ConvertAll(reader.List<ShortTurn>(), static turn => turn.ToQuaternion()), reader.List<Vector3>());
        var values = new ValueTrack[reader.Count(sizeof(int))];
        for (var i = 0; i < values.Length; i++)
            values[i] = new ValueTrack(reader.Text(), Array.ConvertAll(reader.List<Half>(), static value => (float)value));

        // Only clips whose figure turns have these.
        var rootTurns = reader.IsAtEnd ? [] : reader.List<float>();

        // Root lists hold one entry more than there are frames, or none: 30 frames need 31.
        PartReader.Require(reader.IsAtEnd && IsRoot(rootPlaces.Length) && IsRoot(rootTurns.Length), "A clip is damaged.");
        PartReader.Require(Array.TrueForAll(bones, IsWhole), "A clip lacks some of its steps.");
        PartReader.Require(Array.TrueForAll(values, track => track.Values.Length == frames), "A clip lacks some of its steps.");
        return new AnimationClip
        {
            FrameCount = frames, IsLooping = isLooping, RootPlaces = rootPlaces, RootTurns = rootTurns, Bones = bones, Values = values
        };

        // A single entry stands for a bone that holds still; places may also be missing, rotations
        // may not.
        bool IsWhole(BoneTrack track) => IsCount(track.Rotations.Length) && (track.Places.Length == 0 || IsCount(track.Places.Length));

        bool IsCount(int count) => count == 1 || count == frames;

        bool IsRoot(int count) => count == 0 || count == frames + 1;
    }

    /// <summary>A turn in 16 bits a number: exact to less than a hundredth of a degree.</summary>
    [StructLayout(LayoutKind.Sequential)]
    private readonly struct ShortTurn(Quaternion turn)
    {
        private readonly short _x = Pack(turn.X), _y = Pack(turn.Y), _z = Pack(turn.Z), _w = Pack(turn.W);

        public Quaternion ToQuaternion()
        {
            // The shorts are not divided by 32767, since normalizing removes the scale: (0, 0, 0,
            // 32767) becomes (0, 0, 0, 1). Four zeros have no direction and would give NaN, hence
            // the identity.
            var turn = new Quaternion(_x, _y, _z, _w);
            return turn.LengthSquared() > 0 ? Quaternion.Normalize(turn) : Quaternion.Identity;
        }

        /// <summary>
        /// Clamping keeps a slightly overlong quaternion within a short: 1.0001 would otherwise
        /// give 32770, above the limit of 32767.
        /// </summary>
        private static short Pack(float value) => (short)MathF.Round(Math.Clamp(value, -1, 1) * short.MaxValue);
    }
}
