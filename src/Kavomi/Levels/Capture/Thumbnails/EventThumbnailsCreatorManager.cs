using System.Numerics;
using Common;
using Engine.Rendering;
using Modules.CameraSystem.CameraSystemCore;
using Ravura.Models.Common;

namespace Modules.CameraCapturing;

/// <summary>Cuts the two pictures of an event, for previews and for the timeline, out of one capture of the camera.</summary>
public sealed class EventThumbnailsCreatorManager(ICameraSystem cameraSystem)
{
    private static readonly Vector2Int PREVIEW_SIZE = new(337, 530);
    private static readonly Vector2Int TIMELINE_SIZE = new(128, 128);

    /// <summary>The camera aims at the face; a square that begins just above it would cut off the hair.</summary>
    private static readonly Vector2 TIMELINE_HEADROOM = new(0, 0.12f);

    private readonly EventThumbnailCreator _previewCreator = new(PREVIEW_SIZE, Resolution._512x512);
    private readonly EventThumbnailCreator _timelineCreator = new(TIMELINE_SIZE, Resolution._128x128);

    public event Action? ThumbnailsCaptured;

    public Texture? TimelineThumbnail => _timelineCreator.CapturedThumbnail;

    /// <summary>The callback gets the preview's file first, then the timeline's.</summary>
    public void CaptureThumbnails(string fileName, Camera? screenshotCamera, Action<FileInfo[]>? onComplete, Action? onFailed = null)
    {
        var camera = (screenshotCamera != null ? screenshotCamera : Camera.All.FirstOrDefault())
            ?? throw new InvalidOperationException("Failed thumbnail capturing. Reason: There is no available camera");
        var focus = cameraSystem.RigComposer.ScreenPosition;
        var size = new Vector2Int(PREVIEW_SIZE.X, (int)(PREVIEW_SIZE.X / camera.Aspect));

        CameraCapture.CaptureFromCamera(camera, size, pixels =>
        {
            var preview = _previewCreator.CreateThumbnail(fileName, focus, pixels, size);
            var timeline = _timelineCreator.CreateThumbnail(fileName, focus - TIMELINE_HEADROOM, pixels, size);
            _previewCreator.DestroyCapturedTexture();
            onComplete?.Invoke([preview, timeline]);
            ThumbnailsCaptured?.Invoke();
        }, onFailed: onFailed);
    }

    /// <summary>Cuts a region of the thumbnail's shape, as wide as the capture.</summary>
    private sealed class EventThumbnailCreator(Vector2Int size, Resolution resolution) : BaseThumbnailCreator(size, resolution)
    {
        protected override string SaveDirectoryPath => Path.Combine(World.Current.Settings.DataFolder, "EventThumbnails");

        protected override Vector2Int GetTextureSize(Vector2Int screenshotResolution) =>
            new(screenshotResolution.X, screenshotResolution.X * ThumbnailsSize.Y / ThumbnailsSize.X);
    }
}
