namespace Engine;

/// <summary>The user's face, as the camera of the device tracks it.</summary>
public sealed class ARFace : Component
{
    /// <summary>False keeps the object when the face leaves the picture.</summary>
    public bool DestroyOnRemoval { get; set; } = true;
}
