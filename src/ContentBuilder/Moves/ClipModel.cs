/*
 * Samples a table of key poses into an animation clip, frame by frame. Build calls Pose for a
 * frame, which fills the shared turns and places from the hips outwards: back and head, then arms
 * and legs by Limb, then the joints left over. These turns are relative to the whole figure; Build
 * makes them relative to the parent before storing them. Hips-turn, chest, head, shoulders and
 * hands go through FollowThrough, while hip places, feet, elbows and knees are read straight from
 * the table. Face adds the tracks for the face, with a blink where it fits.
 */
using System.Numerics;
using ContentBuilder.Figures;
using Engine;

namespace ContentBuilder.Moves;

/// <summary>Turns key poses into a clip: hips lead, chest and hands follow and swing out, feet stay where they were put.</summary>
public sealed class ClipModel
{
    /// <summary>Swings a second: what is loose comes later and goes farther beyond its aim.</summary>
    private const float HIPS = 5, CHEST = 3.6f, HEAD = 3, HANDS = 2.8f;
    private const float ANKLE_TO_BALL = 0.1f;
    /// <summary>
    /// The last 4% of the arm's length is approached ever more slowly, so the elbow does not snap
    /// straight.
    /// </summary>
    private const float ARM_SLACK = 0.04f;

    /// <summary>Where faces find their shapes.</summary>
    private const string SHAPE = "blendShape1.";

    private static readonly string[] LIDS = ["eyeBlinkLeft", "eyeBlinkRight"];

    private static readonly string[] FINGERS = ["Index", "Middle", "Ring", "Pinky"];

    private readonly Skeleton _skeleton;
    private readonly MoveTable _move;
    private readonly Limb _leftArm, _rightArm, _leftLeg, _rightLeg;
    /// <summary>
    /// One simulated track per name, kept for the whole clip. The first request fixes its frequency
    /// and its default; later ones only read frames.
    /// </summary>
    private readonly Dictionary<string, FollowThrough> _swings = [];
    /// <summary>
    /// Turns relative to the whole figure, not to the parent. Emptied for each frame, because a
    /// missing entry marks a joint that is still to be posed.
    /// </summary>
    private readonly Dictionary<string, Quaternion> _turns = [];
    private readonly Dictionary<string, Vector3> _places = [];

    public ClipModel(Skeleton skeleton, MoveTable move)
    {
        (_skeleton, _move) = (skeleton, move);
        (_leftArm, _rightArm) = (Arm("Left"), Arm("Right"));
        (_leftLeg, _rightLeg) = (Leg("Left"), Leg("Right"));

        // The vector is where the joint points at rest: elbows backwards, knees forwards. Limb
        // measures its turns from it.
        Limb Arm(string side) => new(skeleton, side + "Arm", side + "ForeArm", side + "Hand", -Vector3.UnitZ, ARM_SLACK);
        Limb Leg(string side) => new(skeleton, side + "UpLeg", side + "Leg", side + "Foot", Vector3.UnitZ);
    }

    public AnimationClip Build()
    {
        // FollowThrough rounds the same length in the same way, so each frame here has its entry
        // there.
        var frames = (int)MathF.Round(_move.Length * AnimationClip.FRAMES_PER_SECOND);
        Joint[] joints = [.. _skeleton.Joints.Where(joint => joint.Parent.Length > 0)];
        var rotations = joints.ToDictionary(joint => joint.Name, _ => new Quaternion[frames]);
        var hips = new Vector3[frames];
        for (var frame = 0; frame < frames; frame++)
        {
            Pose(frame);
            // All else hangs on the hips and turns with them.
            var turnOfAll = Rotations.FromEuler(_move.At("turn", BeatAt(frame / (float)AnimationClip.FRAMES_PER_SECOND)));
            // Hips are stored as a place, so the turn must also swing that place around the
            // origin.
            hips[frame] = Vector3.Transform(_places["Hips"], turnOfAll);
            foreach (var joint in joints)
            {
                var turn = Quaternion.Normalize(
                    Quaternion.Conjugate(_turns.GetValueOrDefault(joint.Parent, Quaternion.Identity)) * _turns[joint.Name]);
                if (joint.Name == "Hips") turn = turnOfAll * turn;
                // A quaternion and its negative are the same turn; taking the sign nearer to the
                // last frame keeps blending on the short way. In frame 0 this reads the still
                // empty entry, whose dot product is 0, so the sign stays.
                var before = rotations[joint.Name][Math.Max(frame - 1, 0)];
                rotations[joint.Name][frame] = Quaternion.Dot(turn, before) < 0 ? Quaternion.Negate(turn) : turn;
            }
        }

        // Bones that stay within about half a degree of no turn in all frames are left out; the
        // hips always stay, as they carry the places. Root places have one entry more than there
        // are frames, so the way up to the loop's end is included.
        return new AnimationClip
        {
            Name = _move.Name,
            FrameCount = frames,
            Bones = [.. joints.Where(joint => joint.Name == "Hips" || rotations[joint.Name].Any(turn => MathF.Abs(turn.W) < 0.99999f))
                .Select(joint => new BoneTrack(joint.Name, rotations[joint.Name], joint.Name == "Hips" ? hips : []))],
            Values = [.. Face(frames)],
            RootPlaces = _move.Speed == 0
                ? []
                : [.. Enumerable.Range(0, frames + 1)
                    .Select(frame => new Vector3(0, 0, _move.Speed * frame / AnimationClip.FRAMES_PER_SECOND))]
        };
    }

    private IEnumerable<ValueTrack> Face(int frames)
    {
        var shapes = _move.FaceShapes.ToArray();
        foreach (var shape in shapes)
        {
            yield return new ValueTrack(SHAPE + shape,
                [.. Enumerable.Range(0, frames).Select(frame => _move.FaceAt(shape, BeatAt(frame / (float)AnimationClip.FRAMES_PER_SECOND)))]);
        }

        // A blink is added only to a face that moves and leaves both lids alone.
        if (shapes.Length == 0 || shapes.Intersect(LIDS).Any()) yield break;

        // Once in each round the eyes blink.
        foreach (var lid in LIDS)
            yield return new ValueTrack(SHAPE + lid, [.. Enumerable.Range(0, frames).Select(frame => LidAt(frame - frames / 2))]);
    }

    /// <summary>
    /// Gives 100 at the middle frame, about 67 and 33 one and two frames away, and 0 from three on.
    /// </summary>
    private static float LidAt(int frame) => MathF.Max(0, 1 - MathF.Abs(frame) / 3f) * 100;

    private float BeatAt(float seconds) => seconds * _move.Tempo / 60;

    private Vector3 Swing(string track, int frame, float frequency, Vector3 otherwise = default)
    {
        if (!_swings.TryGetValue(track, out var swing))
            _swings[track] = swing = new FollowThrough(seconds => _move.At(track, BeatAt(seconds), otherwise), _move.Length, frequency);
        return swing[frame];
    }

    private void Pose(int frame)
    {
        var beat = BeatAt(frame / (float)AnimationClip.FRAMES_PER_SECOND);
        _turns.Clear();
        var hipsTurn = Rotations.FromEuler(Swing("hips-turn", frame, HIPS));
        // The track holds offsets from the rest place, so a table without it leaves the hips where
        // they stand.
        var hips = _skeleton["Hips"].Place + _move.At("hips", beat);
        _places["Hips"] = hips;
        _turns["Hips"] = hipsTurn;

        // The back bends in three places, neck and head share their turn.
        var chest = Swing("chest", frame, CHEST) / 3;
        // Turns add up along the chain: 30 for the chest bends each of three bones by 10, 20 for
        // the head gives neck and head 10 each.
        var head = Swing("head", frame, HEAD) / 2;
        foreach (var (bone, bend) in (ReadOnlySpan<(string, Vector3)>)[("Spine", chest), ("Spine1", chest), ("Spine2", chest),
            ("Neck", head), ("Head", head)])
        {
            Follow(bone, Rotations.FromEuler(bend));
        }
        PoseArm("left", "Left", _leftArm, frame, hips);
        PoseArm("right", "Right", _rightArm, frame, hips);
        PoseLeg("left", "Left", _leftLeg, beat);
        PoseLeg("right", "Right", _rightLeg, beat);
        // Joints without a pose of their own keep their rest turn to the parent. Parents must be
        // listed before their children, or Follow would take the parent as unturned.
        foreach (var joint in _skeleton.Joints)
        {
            if (!_turns.ContainsKey(joint.Name)) Follow(joint.Name, Quaternion.Identity);
        }
    }

    /// <summary>Places a bone by its parent's present pose, with a turn of its own.</summary>
    private void Follow(string name, Quaternion turn)
    {
        var joint = _skeleton[name];
        var parentTurn = _turns.GetValueOrDefault(joint.Parent, Quaternion.Identity);
        // A place is known only where the parent's is; limbs need it for their start, so shoulder
        // and upper leg are followed first.
        if (joint.Parent.Length > 0 && _places.TryGetValue(joint.Parent, out var parent))
            _places[name] = parent + Vector3.Transform(_skeleton.LocalPlace(joint), parentTurn);
        _turns[name] = parentTurn * turn;
    }

    private void PoseArm(string track, string side, Limb arm, int frame, Vector3 hips)
    {
        var beat = BeatAt(frame / (float)AnimationClip.FRAMES_PER_SECOND);
        var outwards = side == "Left" ? -1 : 1;
        var hand = Swing(track + "-hand", frame, HANDS, new Vector3(-0.235f, 0.83f, 0.03f));
        // Raised arms take the shoulder along.
        var raise = Math.Clamp((hand.Y - 1.1f) / 0.35f, 0, 1);
        // Raise is 0 up to a height of 1.1 and 1 from 1.45: a hand at 1.275 lifts the shoulder by
        // 12, plus the shrug.
        var shrug = Swing("shoulders", frame, HIPS).X;
        Follow(side + "Shoulder", Rotations.FromEuler(0, 0, (raise * 24 + shrug) * outwards));
        Follow(side + "Arm", Quaternion.Identity);
        var elbow = _move.At(track + "-elbow", beat, new Vector3(-0.45f, -0.4f, -0.8f));
        // Hand targets are written for hips at rest, so the hips' shift is added; feet get none
        // and stay planted.
        var moved = hips - _skeleton["Hips"].Place;
        (_turns[side + "Arm"], var lower) = arm.Reach(_places[side + "Arm"], hand + moved, elbow);
        _places.Remove(side + "ForeArm");
        // Reach already answers relative to the whole figure, so its turns are stored without the
        // parent's.
        _turns[side + "ForeArm"] = lower;
        _turns[side + "Hand"] = lower * Rotations.FromEuler(Swing(track + "-hand-turn", frame, HANDS));

        // Fingers curl around the axis that goes from the index to the little finger; the second number bends the outer two more.
        var curls = _move.At(track + "-curl", beat, new Vector3(0.22f, 0, 0));
        var axis = Vector3.Normalize(_skeleton[side + "HandPinky1"].Place - _skeleton[side + "HandIndex1"].Place);
        foreach (var finger in FINGERS)
        {
            // Mirroring a missing right track negates X, hence the absolute value.
            var curl = MathF.Abs(curls.X) + (finger is "Ring" or "Pinky" ? curls.Y : 0);
            var bend = Quaternion.CreateFromAxisAngle(axis, curl * 1.35f * outwards);
            _turns[$"{side}Hand{finger}1"] = _turns[side + "Hand"] * bend;
            // Twice the bend from the hand is one more bend from the first joint: 0.22 gives about
            // 17 degrees, then 34.
            _turns[$"{side}Hand{finger}2"] = _turns[side + "Hand"] * bend * bend;
        }
    }

    private void PoseLeg(string track, string side, Limb leg, float beat)
    {
        Follow(side + "UpLeg", Quaternion.Identity);
        var rest = _skeleton[side + "Foot"].Place;
        var foot = _move.At(track + "-foot", beat, new Vector3(-MathF.Abs(rest.X), 0, 0));
        // Turn: x lifts the heel while the ball of the foot stays, y turns the toes outwards.
        var turn = _move.At(track + "-foot-turn", beat, new Vector3(0, -8, 0));
        var rotation = Rotations.FromEuler(turn);
        var ball = new Vector3(0, -rest.Y, ANKLE_TO_BALL);
        // Moves the ankle so that the ball stays put: ankle plus turned ball is foot + (0, 0,
        // rest.Z + 0.1) for any turn.
        var ankle = foot + new Vector3(0, rest.Y, rest.Z) + ball - Vector3.Transform(ball, rotation);
        // Knees point where the toes do; as all that is missing in a table this is said for the left side.
        var outwards = side == "Left" ? -1 : 1;
        // The default turn is -8 on the left and 8 on the right; the sign makes both -8, and At
        // then mirrors X for the right knee.
        var ahead = Vector3.Transform(Vector3.UnitZ, Rotations.FromEuler(0, -outwards * turn.Y, 0));
        var knee = _move.At(track + "-knee", beat, ahead - new Vector3(0.08f, 0, 0));
        (_turns[side + "UpLeg"], _turns[side + "Leg"]) = leg.Reach(_places[side + "UpLeg"], ankle, knee);
        // Set without the leg's turn, so the sole keeps its angle to the floor however the knee
        // bends.
        _turns[side + "Foot"] = rotation;
        // Toes stay flat under a lifted heel, and go up with the rest.
        _turns[side + "ToeBase"] = turn.X > 0 ? Rotations.FromEuler(0, turn.Y, 0) : rotation;
    }
}
