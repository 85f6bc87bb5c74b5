using Common;
using Ravura.Models.Common;

namespace UIManaging.Common;

/// <summary>Makes the thumbnails of a photo that the user has picked.</summary>
public sealed class FileThumbnailCreator(Vector2Int size, Resolution resolution) : BaseThumbnailCreator(size, resolution)
{
    protected override string SaveDirectoryPath => Path.Combine(World.Current.Settings.DataFolder, "TmpFileThumbnails");

    protected override Vector2Int GetTextureSize(Vector2Int screenshotResolution) => ThumbnailsSize;
}
