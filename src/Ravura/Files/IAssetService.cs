using Engine;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Models.Common;
using Ravura.Results;
using Ravura.Services.Advertising;

namespace Ravura.Files;

/// <summary>
/// The files of one login: downloads through the cache, and uploads. No download throws; its result tells what went wrong.
/// </summary>
public interface IAssetService
{
    /// <summary>Loads a file as a texture, a sound, a bundle or a text, or gives its bytes.</summary>
    Task<GetAssetResult> GetAssetAsync(IFilesAttachedEntity target, FileInfo fileInfo, bool cacheFile, CancellationToken cancellationToken);

    /// <summary>Brings a file into the cache without loading it.</summary>
    Task<FetchResult> Fetch(IFilesAttachedEntity target, FileInfo fileInfo, CancellationToken cancellationToken);

    void CancelAllFileLoadingProcesses();

    /// <summary>A picture that the backend keeps under a name of its own.</summary>
    Task<Result<Texture>> GetImageAsync(string key, bool cache, CancellationToken cancellationToken);

    Task<Result> FetchImageAsync(string key, CancellationToken cancellationToken);

    Result<Texture> GetImageFromCache(string key);

    /// <summary>A thumbnail that is cached, at once.</summary>
    Result<Texture> GetImageFromCache(IThumbnailOwner thumbnailOwner, FileInfo targetImage);

    bool HasImageCached(string key);

    Task<FileUploadResult[]> UploadFilesAsync(FileInfo[] fileInfos, CancellationToken cancellationToken = default);

    /// <summary>Asks for the addresses that a conversion of a media file needs.</summary>
    Task<ConvertingUrlResponse> InitConverting(string fileExtension);

    /// <summary>For players that stream a file from the server.</summary>
    string GetUrl(IEntity model, FileInfo fileInfo);

    Task<BannerTextureResult> GetBanner(SongAdData songData, bool cache);

    /// <summary>Brings the main files of the pack into the cache, and reports progress from 0 to 1.</summary>
    Task<Result> FetchAssets(
        PreFetchPack pack, int maxConcurrentRequests, Action<float>? progressCallback, CancellationToken token = default);

    /// <summary>The pictures of a chat message.</summary>
    Task<ChatMessageFilesResult> GetMessageFiles(ChatMessage chatMessage, CancellationToken token = default);
}
