using Ravura.Models.ClientServer.AssetStore;
using Ravura.Models.Common;
using Ravura.Results;

namespace UIManaging.Common;

/// <summary>Shows the picture of an asset, a character or whatever else has one.</summary>
public sealed class ThumbnailLoader : DownloadedThumbnail<IThumbnailOwner>
{
    [Optional] private FileType _fileType = FileType.Thumbnail;
    [Optional] private Resolution _resolution = Resolution._256x256;

    [Inject] private IStorageRavura _ravura = null!;

    /// <summary>Some have only one file, whatever its size, and it may be the thing itself.</summary>
    protected override async Task<Texture?> Download(IThumbnailOwner model, CancellationToken token)
    {
        if (model.Files is not [var first, ..]) return null;

        var result = model.Files.Exists(file => file.Resolution == _resolution)
            ? await Ask(model, _fileType, _resolution, token)
            : await Ask(model, first.FileType, first.Resolution ?? Resolution._256x256, token);
        return result.Object as Texture;
    }

    private Task<GetAssetResult> Ask(IThumbnailOwner owner, FileType fileType, Resolution resolution, CancellationToken token)
    {
        if (owner is AssetInfo asset) return _ravura.GetThumbnailAsync(asset, resolution, cacheFile: true, token);

        return fileType == FileType.MainFile
            ? _ravura.GetAssetAsync(owner, cacheFile: true, token)
            : _ravura.GetThumbnailAsync((IFilesAttachedEntity)owner, resolution, cacheFile: true, token);
    }
}
