/*
 * Runs the physics simulation in fixed steps and answers ray casts. Physics is the public front
 * and passes its calls to the PhysicsWorld of the current World, where colliders and rigidbodies
 * enlist when enabled. Each frame, Advance turns the elapsed time into steps of 0.02 seconds.
 * Within a step the order matters: FixedStep listeners act first, bodies then follow their
 * objects, the simulation moves them, objects follow their bodies, and triggers look last, at the
 * final places.
 */
using System.Numerics;
using Jitter2;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Engine;

public readonly record struct RaycastHit(Vector3 Point, Vector3 Normal, float Distance, Collider Collider)
{
    public int Layer => Collider.SceneObject.Layer;
}

/// <summary>Bodies that fall and bump, areas that notice who enters, and rays that find what lies in their way.</summary>
public static class Physics
{
    public const float LONGEST_RAY = 1000;

    /// <summary>Raised before each fixed step.</summary>
    public static event Action FixedStep
    {
        add => PhysicsWorld.Current.FixedStep += value;
        remove => PhysicsWorld.Current.FixedStep -= value;
    }

    /// <summary>
    /// A value set here is not noted for any scene, so it lasts only until SetGravity or
    /// RestoreGravity puts another in its place.
    /// </summary>
    public static Vector3 Gravity
    {
        get => PhysicsWorld.Current.Bodies.Gravity.ToVector();
        set => PhysicsWorld.Current.Bodies.Gravity = value.ToJitter();
    }

    /// <summary>Changes the gravity of the whole world until a scene is unloaded.</summary>
    public static void SetGravity(Vector3 gravity, Scene during) => PhysicsWorld.Current.SetGravity(gravity, during);

    /// <summary>Takes back what was set for a scene.</summary>
    public static void ResetGravity(Scene during) => PhysicsWorld.Current.RestoreGravity(during);

    /// <summary>Seconds of one step.</summary>
    public static float FixedDeltaTime => PhysicsWorld.STEP;

    /// <summary>The nearest thing in the way of a ray; null when the way is free.</summary>
    public static RaycastHit? Raycast(Vector3 origin, Vector3 direction, float distance = LONGEST_RAY, int layerMask = -1) =>
        PhysicsWorld.Current.Raycast(origin, Vector3.Normalize(direction), MathF.Min(distance, LONGEST_RAY), layerMask);
}

internal sealed class PhysicsWorld : IDisposable
{
    public const float STEP = 0.02f;

    private const int MOST_STEPS = 8;
    private const float EARTH = -9.81f;

    private readonly List<Collider> _colliders = [];
    private readonly List<Collider> _triggers = [];
    /// <summary>
    /// The copy of _colliders that triggers walk through, kept as a field so that its memory is
    /// used again in each step.
    /// </summary>
    private readonly List<Collider> _noticeable = [];
    private readonly List<Rigidbody> _moving = [];
    private readonly Dictionary<Scene, Vector3> _gravities = [];
    /// <summary>
    /// Seconds that have passed but were not yet simulated; less than one step remains after
    /// Advance.
    /// </summary>
    private float _left;

    // Fields instead of a closure: the camera casts rays in every frame.
    private DynamicTree.RayCastFilterPre? _rayFilter;
    private Collider? _rayException;
    private int _rayMask;

    public PhysicsWorld()
    {
        World.Current.Frame.Add(FramePhase.Physics, Advance);
        World.Current.Scenes.Unloaded += RestoreGravity;
    }

    public event Action? FixedStep;

    public static PhysicsWorld Current => World.Current.Get<PhysicsWorld>();

    public Jitter2.World Bodies { get; } = new() { AllowDeactivation = false };

    public void Add(Collider collider) => (collider.IsTrigger ? _triggers : _colliders).Add(collider);

    public void Remove(Collider collider)
    {
        _colliders.Remove(collider);
        _triggers.Remove(collider);
        // Triggers must not hold on to a collider that has gone; this raises no TriggerExited.
        foreach (var trigger in _triggers) trigger.Forget(collider);
    }

    public void SetGravity(Vector3 gravity, Scene during)
    {
        _gravities[during] = gravity;
        Bodies.Gravity = gravity.ToJitter();
    }

    /// <summary>
    /// Runs for each unloaded scene, and changes nothing if that scene had set no gravity. When no
    /// scene's value is left, gravity returns to 9.81 downwards.
    /// </summary>
    public void RestoreGravity(Scene scene)
    {
        if (_gravities.Remove(scene))
            Bodies.Gravity = _gravities.Count > 0 ? _gravities.Values.Last().ToJitter() : new JVector(0, EARTH, 0);
    }

    public void Add(Rigidbody body) => _moving.Add(body);

    public void Remove(Rigidbody body) => _moving.Remove(body);

    /// <summary>
    /// The direction must have length 1, as reach counts in lengths of it; Physics.Raycast and
    /// CapsuleWalker normalize beforehand.
    /// </summary>
    public RaycastHit? Raycast(Vector3 origin, Vector3 direction, float distance, int layerMask = -1, Collider? except = null)
    {
        // Objects may have moved since the last step, and the ray should meet them where they are
        // now.
        foreach (var collider in _colliders) collider.FollowObject();
        (_rayMask, _rayException) = (layerMask, except);
        var isHit = Bodies.DynamicTree.RayCast(
            origin.ToJitter(), direction.ToJitter(), distance, _rayFilter ??= IsWantedByRay, null, out var proxy, out var normal,
            out var reach);
        return isHit && ColliderOf(proxy) is { } found ? new RaycastHit(origin + direction * reach, normal.ToVector(), reach, found) : null;
    }

    public void Dispose() => Bodies.Dispose();

    private void NoticeVisitors()
    {
        if (_triggers.Count == 0) return;

        // A listener that failed may have left some.
        _noticeable.Clear();
        _noticeable.AddRange(_colliders);
        // Going backwards, a trigger that removes itself does not make the loop skip another. If
        // listeners cut five triggers down to two, indexes 3 and 2 are passed over and the loop
        // goes on at 1.
        for (var i = _triggers.Count - 1; i >= 0; i--)
        {
            // A listener may have taken several away.
            if (i < _triggers.Count) _triggers[i].Notice(_noticeable);
        }

        _noticeable.Clear();
    }

    private static Collider? ColliderOf(IDynamicTreeProxy? proxy) => (proxy as RigidBodyShape)?.RigidBody?.Tag as Collider;

    /// <summary>
    /// Each layer is one bit: layer 3 gives 1 &lt;&lt; 3 = 8, so a mask of 8 finds only that layer,
    /// and -1 has every bit set.
    /// </summary>
    private bool IsWantedByRay(IDynamicTreeProxy candidate) =>
        ColliderOf(candidate) is { } collider && collider != _rayException && (_rayMask & (1 << collider.SceneObject.Layer)) != 0;

    private void Advance()
    {
        // A frame of 0.05 seconds gives two steps and leaves about 0.01 for the next. After a long
        // pause at most 0.16 seconds count and the rest is dropped, so slow frames cannot pile up
        // ever more steps.
        _left = MathF.Min(_left + Time.DeltaTime, STEP * MOST_STEPS);
        while (_left >= STEP)
        {
            // Taken off before the listeners run, so a step in which one throws is not repeated.
            _left -= STEP;
            FixedStep?.Invoke();
            foreach (var collider in _colliders) collider.FollowObject();
            // Without a Rigidbody nothing needs simulating; triggers still work, because
            // FollowObject has placed the bodies.
            if (_moving.Count > 0) Bodies.Step(STEP, multiThread: false);
            foreach (var body in _moving) body.MoveObject();
            NoticeVisitors();
        }
    }
}

/// <summary>
/// Copies number by number with no change of axes or units, so both sides share one coordinate
/// system.
/// </summary>
internal static class JitterConversions
{
    public static JVector ToJitter(this Vector3 vector) => new(vector.X, vector.Y, vector.Z);

    public static Vector3 ToVector(this JVector vector) => new(vector.X, vector.Y, vector.Z);

    public static JQuaternion ToJitter(this Quaternion turn) => new(turn.X, turn.Y, turn.Z, turn.W);

    public static Quaternion ToQuaternion(this JQuaternion turn) => new(turn.X, turn.Y, turn.Z, turn.W);
}
