using Engine.Rendering;

namespace Extensions;

public static class EngineCameraExtension
{
    /// <summary>Fills the camera's new target now, so that no frame shows it empty or in the former shape.</summary>
    public static void ApplyAspectRatioFromRenderTextureImmediate(this Camera camera) => camera.Render();
}
