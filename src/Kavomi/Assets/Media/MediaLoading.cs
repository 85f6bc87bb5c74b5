/*
 * Loads photos and video clips by way of FileAssetLoader, which gets the file, checks its type and
 * fills Target, which InitAsset then wraps in an asset. Each profile hands out a new loader per
 * call, since a loader holds the state of a single load.
 */
using Modules.AssetsManaging.LoadArgs;
using Modules.AssetsManaging.Loaders;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;

namespace Modules.AssetsManaging.LoadingProfiles;

public sealed class PhotoLoadProfile(IStorageRavura ravura) : AssetLoadProfile<PhotoFullInfo, PhotoLoadArgs>
{
    public override AssetLoader<PhotoFullInfo, PhotoLoadArgs> GetAssetLoader() => new UserPhotoLoader(ravura);
}

public sealed class UserPhotoLoader(IStorageRavura ravura) : FileAssetLoader<PhotoFullInfo, PhotoLoadArgs, Texture>(ravura)
{
    protected override void InitAsset()
    {
        var asset = new PhotoAsset();
        asset.Init(Model, Target);
        Asset = asset;
    }
}

public sealed class VideoClipLoadProfile(IStorageRavura ravura) : AssetLoadProfile<VideoClipFullInfo, VideoClipLoadArgs>
{
    public override AssetLoader<VideoClipFullInfo, VideoClipLoadArgs> GetAssetLoader() => new VideoClipLoader(ravura);
}

/// <summary>A video is played from disk, so its path is all that is taken.</summary>
public sealed class VideoClipLoader(IStorageRavura ravura) : FileAssetLoader<VideoClipFullInfo, VideoClipLoadArgs, string>(ravura)
{
    /// <summary>
    /// Gives the path instead of the loaded object. On failure the path is replaced by null, which
    /// leaves Target null, so the base class fails the load with the error message unless it was
    /// cancelled.
    /// </summary>
    protected override async Task<(object? Content, string? Error)> Download(CancellationToken cancellationToken)
    {
        var result = await GetFile(cancellationToken);
        return (result.IsSuccess ? result.FilePath : null, result.ErrorMessage);
    }

    protected override void InitAsset()
    {
        var asset = new VideoClipAsset();
        asset.Init(Model, Target);
        Asset = asset;
    }
}
