namespace Engine;

/// <summary>The camera for face tracking runs while this and the <see cref="ARCameraManager"/> are enabled.</summary>
public sealed class ARSession : Component
{
    /// <summary>Asks the device to renew outdated tracking software. Here it comes with the program, and is never outdated.</summary>
    public bool AttemptUpdate { get; set; }
}
