using System.Numerics;

namespace Engine.CameraRig;

/// <summary>Where a rig wants the real camera to be.</summary>
public readonly record struct CameraState(Vector3 Position, Quaternion Rotation);

/// <summary>Works out a camera pose without drawing anything. Brains follow the one that was enabled last.</summary>
public abstract class RigCamera : Component
{
    private const float NARROWEST_VIEW = 1;
    private const float WIDEST_VIEW = 179;

    [Optional] public Transform? Follow { get; set; }

    [Optional] public Transform? LookAt { get; set; }

    /// <summary>From the lower to the upper edge, in degrees.</summary>
    [Optional] public float FieldOfView { get; set => field = Math.Clamp(value, NARROWEST_VIEW, WIDEST_VIEW); } = 40;

    /// <summary>The roll, in degrees.</summary>
    [Optional] public float Dutch { get; set; }

    [Optional] public float Near { get; set; } = 0.1f;

    [Optional] public float Far { get; set; } = 1000;

    /// <summary>The final pose, with roll, shake and what obstacles demand.</summary>
    public CameraState State { get; protected set; } = new(Vector3.Zero, Quaternion.Identity);

    /// <summary>Whether the brains follow it.</summary>
    public bool IsLive => CameraRigs.Current.Live == this;

    /// <summary>Of the picture that the pose was last made for.</summary>
    internal float Aspect { get; set; } = (float)Screen.WIDTH / Screen.HEIGHT;

    /// <summary>A time step of 0 follows the targets and settings without letting shake and damping go on.</summary>
    public abstract void UpdateState(float deltaTime);

    protected override void OnEnabled() => CameraRigs.Current.Add(this);

    protected override void OnDisabled() => CameraRigs.Current.Remove(this);

    protected Quaternion Roll(Quaternion rotation) => rotation * Rotations.FromEuler(0, 0, Dutch);
}
