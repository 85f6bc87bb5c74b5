using System.Runtime.InteropServices;
using Engine.Rendering;

namespace Modules.CameraCapturing;

/// <summary>Takes single pictures of what a camera sees, at any size. The camera and the render scale stay as they were.</summary>
public static class CameraCapture
{
    /// <summary>The caller owns the texture.</summary>
    public static async Task<Texture> CaptureIntoTextureAsync(
        Camera camera, Vector2Int resolution, bool changeRenderScale = false, float renderScale = 1)
    {
        var picture = CaptureIntoRenderTexture(camera, resolution, changeRenderScale, renderScale);
        camera.Target = null;
        var texture = new Texture(resolution.X, resolution.Y);
        texture.SetPixels(await ReadAndRelease(picture));
        return texture;
    }

    /// <summary>The caller releases the texture.</summary>
    public static RenderTexture CaptureIntoRenderTexture(
        Camera camera, Vector2Int resolution, bool changeRenderScale = false, float renderScale = 1)
    {
        if (camera == null) throw new ArgumentException("Frame capturing failed. Camera can not be null");

        var (target, scale) = (camera.Target, Camera.Quality.RenderScale);
        var picture = new RenderTexture(resolution.X, resolution.Y);
        try
        {
            camera.Target = picture;
            if (changeRenderScale) Camera.Quality.RenderScale = renderScale;
            camera.Render();
            return picture;
        }
        finally
        {
            (camera.Target, Camera.Quality.RenderScale) = (target, scale);
        }
    }

    /// <summary>Draws at once; the pixels, bottom row first, come in a later frame and are valid during the callback only.</summary>
    /// <param name="onFailed">For a caller that waits: the pixels could not be read or used.</param>
    public static void CaptureFromCamera(
        Camera camera,
        Vector2Int resolution,
        Action<ReadOnlySpan<Color32>>? onPixelDataRetrieved,
        bool changeRenderScale = false,
        float renderScale = 1,
        Action? onFailed = null)
    {
        Deliver(CaptureIntoRenderTexture(camera, resolution, changeRenderScale, renderScale));

        async void Deliver(RenderTexture picture)
        {
            try
            {
                var pixels = await ReadAndRelease(picture);
                onPixelDataRetrieved?.Invoke(MemoryMarshal.Cast<byte, Color32>(pixels));
            }
            catch
            {
                onFailed?.Invoke();
                throw;
            }
        }
    }

    private static async Task<byte[]> ReadAndRelease(RenderTexture picture)
    {
        try
        {
            return await picture.ReadPixelsAsync();
        }
        catch (InvalidOperationException failure)
        {
            throw new InvalidOperationException("Failed thumbnail capturing. Reason: GPU couldn't provide frame", failure);
        }
        finally
        {
            picture.DestroyNow();
        }
    }
}
