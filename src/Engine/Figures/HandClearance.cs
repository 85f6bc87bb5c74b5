using System.Numerics;

namespace Engine;

/// <summary>
/// Keeps arms out of heads: many a dance has its arms from one move and its steps from another, and the head comes to lean where a hand
/// is. Small people have large heads and round bellies, too, where a hand that wipes a tear would be inside the cheek.
/// </summary>
internal sealed class HandClearance
{
    /// <summary>The way out of the belly can lead into the head, and both out of reach.</summary>
    private const int ROUNDS = 6;

    /// <summary>The share of its length that an arm stretches to: a straight one has no side to which it bends.</summary>
    private const float STRETCHED = 0.999f;

    /// <summary>Wrists so near to the middle of a usual head belong to hands on it; those so far from it don't.</summary>
    private const float NEAR = 0.27f, FAR = 0.37f;

    /// <summary>Where a forearm is looked at, from the elbow (0) to the wrist (1).</summary>
    private static readonly float[] FOREARM = [0.25f, 0.5f, 0.75f, 1];

    private static readonly Vector3 USUAL_HEAD = new(0, 0.17f, 0);

    /// <summary>Skull, face and belly with hair and clothes, as ellipsoids in the axes of their bones.</summary>
    private static readonly (string Bone, Vector3 Center, Vector3 Radii, Vector3 Heart)[] SOLIDS =
    [
        ("Head", new Vector3(0, 0.200f, -0.012f), new Vector3(0.190f, 0.195f, 0.192f), new Vector3(-0.35f, 0.35f, -0.35f)),
        ("Head", new Vector3(0, 0.115f, 0.030f), new Vector3(0.165f, 0.115f, 0.155f), new Vector3(-0.35f, 0.35f, -0.35f)),
        ("Spine", new Vector3(0, 0.035f, 0.010f), new Vector3(0.190f, 0.230f, 0.215f), new Vector3(-0.2f, 0, -0.4f)),
    ];

    private Arm[] _arms = [];
    private Solid[] _solids = [];
    private Solid[] _headSolids = [];
    private Transform? _head;

    public void FindBones(Transform[] bones)
    {
        _head = Find("Head");
        _solids = _head is null ? [] : [.. SOLIDS.Select(solid => new Solid(Find(solid.Bone)!, solid.Center, solid.Radii, solid.Heart))];
        _headSolids = Array.FindAll(_solids, solid => solid.Bone == _head);
        _arms = _head is null ? [] : [FindArm("Left", -1), FindArm("Right", 1)];

        Transform? Find(string name) => Array.Find(bones, bone => bone.SceneObject.Name == name);

        Arm FindArm(string side, float sign) => new(sign, Find(side + "Arm")!, Find(side + "ForeArm")!, Find(side + "Hand")!,
            [.. new[] { "HandThumb2", "HandIndex2", "HandMiddle1", "HandMiddle2", "HandPinky2" }.Select(name => Find(side + name)!)]);
    }

    /// <summary>Gives back the pose that the move has made, from which the next one fades.</summary>
    public void Release()
    {
        foreach (var arm in _arms) arm.Release();
    }

    public void Keep()
    {
        foreach (var arm in _arms) Keep(arm);
    }

    private void Keep(Arm arm)
    {
        var hand = arm.Hand.Position;
        var isSmall = _head!.LocalScale.X > 1;
        var target = isSmall ? arm.Limit(FindPlaceOnHead(hand)) : hand;
        for (var round = 0; round < ROUNDS; round++)
        {
            var before = target;
            foreach (var solid in isSmall ? _solids : _headSolids)
            foreach (var part in arm.Parts)
                target += solid.FindWayOut(part.Position + target - hand, arm.Side);
            if (target == before) break;

            target = arm.Limit(target);
        }

        if (target != hand) arm.Reach(target);
        KeepForearm(arm);
    }

    /// <summary>A hand can lie on the face while the forearm goes through the cheek, when the head leans on a raised arm.</summary>
    private void KeepForearm(Arm arm)
    {
        for (var round = 0; round < ROUNDS; round++)
        {
            var (shoulder, elbow, wrist) = arm.Joints;
            var (longest, from) = (Vector3.Zero, Vector3.Zero);
            foreach (var share in FOREARM)
            foreach (var solid in _headSolids)
            {
                var point = Vector3.Lerp(elbow, wrist, share);
                var way = solid.FindWayOut(point, arm.Side);
                if (way.LengthSquared() > longest.LengthSquared()) (longest, from) = (way, point);
            }

            if (longest == Vector3.Zero) return;

            arm.Turn(from - shoulder, from + longest - shoulder);
        }
    }

    /// <summary>A hand near the eyes of a usual head belongs near these eyes. Farther off it stays where it is.</summary>
    private Vector3 FindPlaceOnHead(Vector3 hand)
    {
        var place = _head!.InverseTransformPoint(hand) * _head.LocalScale;
        var distance = Vector3.Distance(place, USUAL_HEAD);
        return Vector3.Lerp(hand, _head.TransformPoint(place), Smoothing.SmoothStep((FAR - distance) / (FAR - NEAR)));
    }

    /// <summary>An ellipsoid in the axes of its bone.</summary>
    /// <param name="Heart">
    /// Where ways out begin, for the right hand: far from where hands get, or they would jump from one side to the other.
    /// </param>
    private sealed record Solid(Transform Bone, Vector3 Center, Vector3 Radii, Vector3 Heart)
    {
        public Vector3 FindWayOut(Vector3 point, float side)
        {
            var inside = (Bone.InverseTransformPoint(point) - Center) / Radii;
            if (inside.LengthSquared() >= 1) return Vector3.Zero;

            var heart = Heart with { X = Heart.X * side };
            var way = Vector3.Normalize(inside - heart);
            var along = Vector3.Dot(heart, way);
            var surface = heart + way * (MathF.Sqrt(along * along + 1 - heart.LengthSquared()) - along);
            return Bone.TransformPoint(Center + surface * Radii) - point;
        }
    }

    private sealed class Arm(float side, Transform upper, Transform lower, Transform hand, Transform[] fingers)
    {
        private readonly Transform[] _bones = [upper, lower, hand];
        private readonly Quaternion[] _posed = new Quaternion[3];
        private bool _isMoved;

        /// <summary>-1 for the left one, as its x.</summary>
        public float Side => side;

        public Transform Hand => hand;

        public (Vector3 Shoulder, Vector3 Elbow, Vector3 Wrist) Joints => (upper.Position, lower.Position, hand.Position);

        public Transform[] Parts { get; } = [hand, .. fingers];

        public void Release()
        {
            if (!_isMoved) return;

            _isMoved = false;
            for (var i = 0; i < _bones.Length; i++) _bones[i].LocalRotation = _posed[i];
        }

        /// <summary>The nearest place that the hand can get to.</summary>
        public Vector3 Limit(Vector3 target)
        {
            var (shoulder, elbow) = (upper.Position, lower.Position);
            var length = (Vector3.Distance(shoulder, elbow) + Vector3.Distance(elbow, hand.Position)) * STRETCHED;
            var way = target - shoulder;
            return way.Length() <= length ? target : shoulder + Vector3.Normalize(way) * length;
        }

        /// <summary>Bends the elbow in its plane, then turns the whole arm. The palm goes on facing where it did.</summary>
        public void Reach(Vector3 target)
        {
            Remember();
            var palm = hand.Rotation;
            var (toShoulder, toHand) = (upper.Position - lower.Position, hand.Position - lower.Position);
            var (a, b, distance) = (toShoulder.Length(), toHand.Length(), Vector3.Distance(upper.Position, target));
            var axis = Vector3.Cross(toShoulder, toHand);
            if (axis.LengthSquared() > 1e-10f)
            {
                var bent = MathF.Acos(Math.Clamp(Vector3.Dot(toShoulder, toHand) / (a * b), -1, 1));
                var wanted = MathF.Acos(Math.Clamp((a * a + b * b - distance * distance) / (2 * a * b), -1, 1));
                lower.Rotation = Quaternion.CreateFromAxisAngle(Vector3.Normalize(axis), wanted - bent) * lower.Rotation;
            }

            upper.Rotation = Between(hand.Position - upper.Position, target - upper.Position) * upper.Rotation;
            hand.Rotation = palm;
        }

        public void Turn(Vector3 from, Vector3 to)
        {
            Remember();
            upper.Rotation = Between(from, to) * upper.Rotation;
        }

        private void Remember()
        {
            if (_isMoved) return;

            for (var i = 0; i < _bones.Length; i++) _posed[i] = _bones[i].LocalRotation;
            _isMoved = true;
        }

        private static Quaternion Between(Vector3 from, Vector3 to)
        {
            (from, to) = (Vector3.Normalize(from), Vector3.Normalize(to));
            return Quaternion.Normalize(new Quaternion(Vector3.Cross(from, to), 1 + Vector3.Dot(from, to)));
        }
    }
}
