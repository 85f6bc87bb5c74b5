using System.Numerics;

namespace Engine;

/// <summary>Lets a chain of bones swing after its root, as hair and skirts do.</summary>
[Downloadable]
public sealed class SpringBones : Component
{
    private const float STEP = 1 / 60f;

    /// <summary>After so many steps a swing has died away.</summary>
    private const int STEPS_TO_SETTLE = 90;

    private readonly List<Joint> _joints = [];
    private float _left;
    private Vector3 _lastRootPosition;
    private bool _isToSettle;

    /// <summary>The first bone; it turns, but stays in its place.</summary>
    [Optional]
    public SceneObject? Root { get; set; }

    /// <summary>How fast a swing dies away, 0 to 1.</summary>
    [Optional]
    public float Damping { get; set; } = 0.12f;

    /// <summary>How strongly bones are drawn back to their own pose.</summary>
    [Optional]
    public float Elasticity { get; set; } = 0.08f;

    /// <summary>How little bones may leave their own pose.</summary>
    [Optional]
    public float Stiffness { get; set; } = 0.6f;

    /// <summary>How much of the root's way the bones take along without swinging.</summary>
    [Optional]
    public float Inert { get; set; } = 0.2f;

    [Optional]
    public float Radius { get; set; }

    /// <summary>Factors from the root (0) to the tip (1) of each chain.</summary>
    public AnimationCurve? DampingCurve { get; set; }

    public AnimationCurve? ElasticityCurve { get; set; }

    public AnimationCurve? StiffnessCurve { get; set; }

    public AnimationCurve? InertCurve { get; set; }

    public AnimationCurve? RadiusCurve { get; set; }

    /// <summary>Where the last bone ends, in its own axes, so that it can swing too.</summary>
    [Optional]
    public Vector3 EndOffset { get; set; }

    [Optional]
    public Vector3 Gravity { get; set; }

    [Optional]
    public Vector3 Force { get; set; }

    [Optional]
    public List<SpringCollider> Colliders { get; set; } = [];

    /// <summary>Bones that do not swing, with all below them.</summary>
    [Optional]
    public List<SceneObject> Exclusions { get; set; } = [];

    /// <summary>Finds the bones anew, after the skeleton or a member was changed.</summary>
    public void Recompute()
    {
        _joints.Clear();
        if (Root is not { } root) return;

        _lastRootPosition = root.Transform.Position;
        AddJoint(root.Transform, -1, 0);
        var longest = MathF.Max(_joints.Max(joint => joint.Along), 1e-5f);
        foreach (var joint in _joints) joint.Along /= longest;
    }

    /// <summary>Puts all bones to rest in their own pose. The next frame shows them as they hang on the body's pose by then.</summary>
    public void ResetPose()
    {
        _isToSettle = true;
        foreach (var joint in _joints)
        {
            if (joint.Bone is { } bone) (bone.LocalPosition, bone.LocalRotation) = (joint.RestPosition, joint.RestRotation);
        }

        foreach (var joint in _joints) joint.Position = joint.FormerPosition = TargetOf(joint);
        if (_joints is [{ Bone: { } root }, ..]) _lastRootPosition = root.Position;
    }

    protected override void OnEnabled()
    {
        if (_joints.Count == 0) Recompute();
        ResetPose();
    }

    protected override void OnDisabled() => ResetPose();

    protected internal override void OnLateUpdate()
    {
        if (_joints.Count == 0 || _joints[0].Bone is not { } root) return;

        foreach (var joint in _joints)
        {
            if (joint.Bone is { } bone) bone.LocalRotation = joint.RestRotation;
        }

        if (_isToSettle) Settle(root);
        var moved = root.Position - _lastRootPosition;
        _lastRootPosition = root.Position;
        _left = MathF.Min(_left + Time.DeltaTime, STEP * 4);
        var steps = (int)(_left / STEP);
        _left -= steps * STEP;
        for (var step = 0; step < steps; step++) Swing(moved / steps);
        if (steps == 0) Carry(moved);
        TurnBones();
    }

    private static float Shaped(float value, AnimationCurve? curve, float along) => curve is null ? value : value * curve.Evaluate(along);

    private void AddJoint(Transform bone, int parent, float along)
    {
        if (Exclusions.Contains(bone.SceneObject)) return;

        var index = _joints.Count;
        var reach = parent < 0 ? 0 : along + bone.LocalPosition.Length();
        _joints.Add(new Joint(bone, parent, bone.LocalPosition, bone.LocalRotation, bone.Position) { Along = reach });
        foreach (var child in bone.Children) AddJoint(child, index, reach);
        if (bone.ChildCount > 0 || EndOffset == default) return;

        var end = bone.TransformPoint(EndOffset);
        _joints.Add(new Joint(null, index, EndOffset, Quaternion.Identity, end) { Along = reach + EndOffset.Length() });
    }

    /// <summary>Where the joint would be without any swing.</summary>
    private Vector3 TargetOf(Joint joint) => joint.Bone?.Position ?? _joints[joint.Parent].Bone!.TransformPoint(joint.RestPosition);

    private void Settle(Transform root)
    {
        _isToSettle = false;
        _lastRootPosition = root.Position;
        foreach (var joint in _joints) joint.Position = joint.FormerPosition = TargetOf(joint);
        for (var step = 0; step < STEPS_TO_SETTLE; step++) Swing(default);
        foreach (var joint in _joints) joint.FormerPosition = joint.Position;
    }

    private void Swing(Vector3 moved)
    {
        foreach (var joint in _joints)
        {
            if (joint.Parent < 0)
            {
                (joint.FormerPosition, joint.Position) = (joint.Position, joint.Bone!.Position);
                continue;
            }

            var speed = joint.Position - joint.FormerPosition;
            var along = moved * Shaped(Inert, InertCurve, joint.Along);
            joint.FormerPosition = joint.Position + along;
            joint.Position += speed * (1 - Shaped(Damping, DampingCurve, joint.Along)) + (Gravity + Force) * STEP + along;
        }

        foreach (var joint in _joints)
        {
            if (joint.Parent < 0) continue;

            var parent = _joints[joint.Parent];
            var rest = TargetOf(joint) - parent.Bone!.Position;
            var target = parent.Position + rest;
            joint.Position += (target - joint.Position) * Shaped(Elasticity, ElasticityCurve, joint.Along);

            var reach = rest.Length() * (1 - Shaped(Stiffness, StiffnessCurve, joint.Along)) * 2;
            var off = joint.Position - target;
            if (off.Length() > reach) joint.Position = target + Vector3.Normalize(off) * reach;
            foreach (var collider in Colliders) joint.Position = collider.PushOut(joint.Position, Shaped(Radius, RadiusCurve, joint.Along));

            var way = joint.Position - parent.Position;
            if (way.LengthSquared() > 1e-10f) joint.Position = parent.Position + Vector3.Normalize(way) * rest.Length();
        }
    }

    /// <summary>A frame that is too short for a step leaves the swing as it is, or hair would stay behind and catch up.</summary>
    private void Carry(Vector3 moved)
    {
        foreach (var joint in _joints)
        {
            joint.FormerPosition += moved;
            joint.Position += moved;
        }
    }

    private void TurnBones()
    {
        foreach (var joint in _joints)
        {
            if (joint.Parent < 0 || _joints[joint.Parent].Bone is not { } parent || parent.ChildCount > 1) continue;

            var from = Vector3.Normalize(TargetOf(joint) - parent.Position);
            var to = Vector3.Normalize(joint.Position - parent.Position);
            var axis = Vector3.Cross(from, to);
            var sine = axis.Length();
            if (sine > 1e-5f)
                parent.Rotation = Quaternion.CreateFromAxisAngle(axis / sine, MathF.Atan2(sine, Vector3.Dot(from, to))) * parent.Rotation;
        }
    }

    private sealed class Joint(Transform? bone, int parent, Vector3 restPosition, Quaternion restRotation, Vector3 position)
    {
        public Transform? Bone => bone;

        public int Parent => parent;

        public Vector3 RestPosition => restPosition;

        public Quaternion RestRotation => restRotation;

        /// <summary>From the root (0) to the farthest tip (1).</summary>
        public float Along { get; set; }

        public Vector3 Position { get; set; } = position;

        public Vector3 FormerPosition { get; set; } = position;
    }
}

/// <summary>A capsule along its object's y axis that springing bones do not enter.</summary>
[Downloadable]
public sealed class SpringCollider : Component
{
    [Optional]
    public Vector3 Center { get; set; }

    [Optional]
    public float Radius { get; set; } = 0.1f;

    [Optional]
    public float Height { get; set; }

    internal Vector3 PushOut(Vector3 point, float radius)
    {
        var half = MathF.Max(Height / 2 - Radius, 0);
        var local = Transform.InverseTransformPoint(point);
        var nearest = Transform.TransformPoint(Center + new Vector3(0, Math.Clamp(local.Y - Center.Y, -half, half), 0));
        var way = point - nearest;
        var reach = Radius + radius;
        return way.LengthSquared() >= reach * reach || way.LengthSquared() < 1e-10f ? point : nearest + Vector3.Normalize(way) * reach;
    }
}
