using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Files;
using Extensions;
using Ravura.Models.Common;

namespace Common;

/// <summary>Makes thumbnails of one size, saves them and describes the files for the entities that they belong to.</summary>
public abstract class BaseThumbnailCreator(Vector2Int thumbnailsSize, Resolution thumbnailResolution)
{
    // The region stands a little above the point that it is made for.
    private const float RAISED_BY = 0.1f;

    /// <summary>The last thumbnail, for views that show it before it is uploaded.</summary>
    public Texture? CapturedThumbnail { get; private set; }

    protected Vector2Int ThumbnailsSize { get; } = thumbnailsSize;

    protected abstract string SaveDirectoryPath { get; }

    /// <summary>Cuts the thumbnail out of a captured screen.</summary>
    /// <param name="fileName">The file's name; the resolution is added to it.</param>
    /// <param name="screenPosition">Where to cut, from 0 to 1 on both axes.</param>
    /// <param name="screenshotPixels">The screen, its bottom row first.</param>
    /// <param name="screenshotResolution">The size of the screen in pixels.</param>
    public FileInfo CreateThumbnail(
        string fileName, Vector2 screenPosition, ReadOnlySpan<Color32> screenshotPixels, Vector2Int screenshotResolution)
    {
        var region = Fit(GetTextureSize(screenshotResolution), screenshotResolution);
        var x = (int)(screenPosition.X * screenshotResolution.X) - region.X / 2;
        var y = (int)((1 - screenPosition.Y + RAISED_BY) * screenshotResolution.Y) - region.Y;
        x = Math.Clamp(x, 0, screenshotResolution.X - region.X);
        y = Math.Clamp(y, 0, screenshotResolution.Y - region.Y);

        var thumbnail = new Texture(region.X, region.Y);
        for (var row = 0; row < region.Y; row++)
        {
            var pixels = screenshotPixels.Slice((y + row) * screenshotResolution.X + x, region.X);
            thumbnail.SetPixels(0, row, region.X, 1, MemoryMarshal.AsBytes(pixels));
        }

        thumbnail.Scale(ThumbnailsSize.X, ThumbnailsSize.Y);
        return Save(fileName, thumbnail);
    }

    /// <summary>Scales and crops the picture so that it fills the thumbnail.</summary>
    public FileInfo CreateThumbnail(string fileName, Texture texture) => Save(fileName, texture.ScaleAndCrop(ThumbnailsSize));

    public void DestroyCapturedTexture()
    {
        CapturedThumbnail?.Destroy();
        CapturedThumbnail = null;
    }

    /// <summary>The size of the region to cut out of a screen of this size.</summary>
    protected abstract Vector2Int GetTextureSize(Vector2Int screenshotResolution);

    /// <summary>Shrinks a region that is larger than the screen, keeping its shape.</summary>
    private static Vector2Int Fit(Vector2Int region, Vector2Int screen)
    {
        var factor = Math.Min(1, Math.Min((float)screen.X / region.X, (float)screen.Y / region.Y));
        return new Vector2Int((int)(region.X * factor), (int)(region.Y * factor));
    }

    private FileInfo Save(string fileName, Texture thumbnail)
    {
        CapturedThumbnail = thumbnail;
        var path = Path.Combine(SaveDirectoryPath, $"{fileName}_{thumbnailResolution}.png");
        SafeFile.WriteAllBytes(path, thumbnail.EncodePng());
        return new FileInfo(path, FileType.Thumbnail, thumbnailResolution);
    }
}
