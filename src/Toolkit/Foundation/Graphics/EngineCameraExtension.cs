using Engine.Rendering;

namespace Extensions;

public static class EngineCameraExtension
{
    /// <summary>
    /// Sees that no frame shows the camera's new target empty or in the former shape. A camera that draws in each frame fills it in time.
    /// </summary>
    public static void ApplyAspectRatioFromRenderTextureImmediate(this Camera camera)
    {
        if (!camera.IsActiveAndEnabled) camera.Render();
    }
}
