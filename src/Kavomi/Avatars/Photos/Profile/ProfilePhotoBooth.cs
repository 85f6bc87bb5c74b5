using System.Numerics;
using Common;
using Engine.Rendering;
using Modules.CameraCapturing;

namespace Modules.PhotoBooth.Profile;

public enum ProfilePhotoType
{
    Profile = 0,
    Background = 1,
}

/// <summary>How a kind of photo is framed.</summary>
public sealed class ProfilePhotoBoothPreset
{
    [Expected] public ProfilePhotoType PhotoType { get; set; }

    /// <summary>The side of the square picture, in pixels.</summary>
    [Optional] public int Size { get; set; } = 256;

    /// <summary>From the target to the camera; the character looks along z.</summary>
    [Expected] public Vector3 FollowOffset { get; set; }

    /// <summary>From the character's head to the target.</summary>
    [Expected] public Vector3 TargetOffset { get; set; }

    [Expected] public float FieldOfView { get; set; }
}

public static class ProfilePhotoBooth
{
    /// <summary>The middle of what the screen shows, from its left edge to its right one. The texture belongs to the caller.</summary>
    public static async Task<Texture> GetPhotoAsync(Camera camera, int size)
    {
        var height = (int)(size * Screen.HEIGHT / Screen.WIDTH);
        var view = camera.Target;
        var capture = CameraCapture.CaptureIntoTextureAsync(
            camera, new Vector2Int(size, height), changeRenderScale: true,
            renderScale: Constants.ThumbnailSettings.PROFILE_PHOTO_BOOTH_RENDER_SCALE);
        camera.Target = view; // without it the studio would stand still from now on
        var whole = await capture;
        var photo = new Texture(size, size, hasMipmaps: true);
        photo.SetPixels(whole.GetPixels(0, (height - size) / 2, size, size));
        whole.Destroy();
        return photo;
    }
}
