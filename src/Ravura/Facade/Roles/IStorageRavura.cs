using Engine;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.AssetStore;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.ClientServer.Level;
using Ravura.Models.ClientServer.Template;
using Ravura.Models.Common;
using Ravura.Models.VideoServer;
using Ravura.Results;

namespace Ravura;

/// <summary>The files that the app shows and plays, from the cache or from the server.</summary>
public interface IStorageRavura
{
    /// <summary>The main file of an entity for this platform.</summary>
    Task<GetAssetResult> GetAssetAsync(IFilesAttachedEntity target, bool cacheFile = true, CancellationToken token = default);

    Task<GetAssetResult> GetAssetAsync(
        IFilesAttachedEntity target, FileInfo fileInfo, bool cacheFile = true, CancellationToken token = default);

    Task<GetAssetResult> GetThumbnailAsync(
        IFilesAttachedEntity target, Resolution resolution, bool cacheFile = true, CancellationToken token = default);

    /// <summary>The picture of a level's first event.</summary>
    Task<GetAssetResult> GetThumbnailAsync(
        LevelShortInfo target, Resolution resolution, bool cacheFile = true, CancellationToken token = default);

    /// <summary>The picture of a user: that of their main character.</summary>
    Task<GetAssetResult> GetThumbnailAsync(
        GroupShortInfo target, Resolution resolution, bool cacheFile = true, CancellationToken token = default);

    Task<GetAssetResult> GetThumbnailAsync(
        AssetInfo assetInfo, Resolution resolution, bool cacheFile = true, CancellationToken token = default);

    Task<GetAssetResult> GetThumbnailAsync(
        AssetStoreAssetType assetType, long assetId, List<FileInfo> filesInfos, Resolution resolution, bool cacheFile = true,
        CancellationToken token = default);

    /// <summary>At once, and only when it is cached.</summary>
    Result<Texture> GetThumbnailFromCacheImmediate(IThumbnailOwner target, Resolution resolution);

    bool HasCached(IFilesAttachedEntity entity, FileInfo targetFile);

    void CancelAllFileLoadingProcesses();

    /// <summary>A picture that the backend keeps under a name of its own.</summary>
    Task<Result<Texture>> GetImageAsync(string key, bool cache = true, CancellationToken token = default);

    Task<Result> FetchImageAsync(string key, CancellationToken token = default);
    bool HasImageCached(string key);
    Result<Texture> GetImageFromCache(string key);

    Task<GetAssetResult> GetEventThumbnailAsync(long eventId, FileInfo fileInfo, bool cacheFile = true, CancellationToken token = default);
    Task<GetAssetResult> GetCharacterThumbnailAsync(
        long characterId, FileInfo fileInfo, bool cacheFile = true, CancellationToken token = default);
    Task<GetAssetResult> GetCharacterBakedView(
        BakedView model, FileInfo fileInfo, bool cacheFile = true, CancellationToken token = default);

    /// <summary>Brings the main file into the cache without loading it.</summary>
    Task<FetchResult> FetchMainAssetAsync(IFilesAttachedEntity target, CancellationToken token = default);

    Task<FetchResult> FetchMainAssetAsync(IFilesAttachedEntity target, FileInfo fileInfo, CancellationToken token = default);
    Task<FetchResult> FetchThumbnailAsync(IFilesAttachedEntity target, Resolution resolution, CancellationToken token = default);

    Task<ChatMessageFilesResult> GetMessageFiles(ChatMessage chatMessage, CancellationToken token = default);

    /// <summary>Where a player streams the preview video; empty without one.</summary>
    string GetTemplateVideoUrl(TemplateInfo template);

    string GetTemplateVideoUrl(TemplateChallenge template);
}
