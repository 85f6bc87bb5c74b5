namespace Engine;

/// <summary>Passes on what the front camera sees. Without a camera it stays silent, so nothing may wait for it.</summary>
public sealed class ARCameraManager
{
    /// <summary>The picture is upright, not mirrored, and stays the camera's.</summary>
    public event Action<Texture>? FrameReceived;

    public void Report(Texture picture) => FrameReceived?.Invoke(picture);
}
