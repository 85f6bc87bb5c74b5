/*
 * Picks the file of an entity that a caller wants, such as the main file for this platform or a
 * thumbnail of a given resolution, and passes entity and file on to the asset service. Loading
 * calls travel through Ask or AskForUser and return tasks, while the cache checks, cached images
 * and video URLs are answered synchronously. The overloads for levels, groups and loose asset data
 * first reduce their input to an id with its files, then join the same path. The static helpers at
 * the end hold the selection rules.
 */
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

/// <summary>Which file of an entity is meant; the file service brings it.</summary>
public sealed partial class ServerRavura
{
    /// <summary>
    /// The main file is chosen inside the lambda, so GetMainFileInfo, which throws when no file
    /// fits, runs only when AskForUser invokes it. Callers who already hold the FileInfo use the
    /// next overload and skip the selection.
    /// </summary>
    public Task<GetAssetResult> GetAssetAsync(IFilesAttachedEntity target, bool cacheFile = true, CancellationToken token = default) =>
        AskForUser(_assetService, (files, _) => files.GetAssetAsync(target, GetMainFileInfo(target), cacheFile, token), token);

    public Task<GetAssetResult> GetAssetAsync(
        IFilesAttachedEntity target, FileInfo fileInfo, bool cacheFile = true, CancellationToken token = default) =>
        Ask(_assetService, files => files.GetAssetAsync(target, fileInfo, cacheFile, token), token);

    public Task<GetAssetResult> GetThumbnailAsync(
        IFilesAttachedEntity target, Resolution resolution, bool cacheFile = true, CancellationToken token = default) =>
        AskForUser(_assetService, (files, _) => files.GetAssetAsync(target, GetThumbnailInfo(target, resolution), cacheFile, token), token);

    /// <summary>
    /// A level shows the thumbnail of its first event, so the request is made with FirstEventId and
    /// not with the level's own id. Files are matched by resolution alone. A missing list or
    /// resolution gives a GetAssetResult with a message, unlike the entity overload, whose helper
    /// throws.
    /// </summary>
    public Task<GetAssetResult> GetThumbnailAsync(
        LevelShortInfo target, Resolution resolution, bool cacheFile = true, CancellationToken token = default) =>
        target.FirstEventFiles?.Find(file => file.Resolution == resolution) is { } thumbnail
            ? GetEventThumbnailAsync(target.FirstEventId, thumbnail, cacheFile, token)
            : Task.FromResult(new GetAssetResult($"Level {target.Id} has no thumbnail {resolution}"));

    public Task<GetAssetResult> GetThumbnailAsync(
        GroupShortInfo target, Resolution resolution, bool cacheFile = true, CancellationToken token = default)
    {
        // A group is pictured by its main character, so without a character id there is nothing to
        // ask for, whatever MainCharacterFiles holds.
        if (target.MainCharacterId is not { } character) return Task.FromResult(new GetAssetResult("User does not have thumbnail"));

        return target.MainCharacterFiles?.Find(file => file.Resolution == resolution) is { } thumbnail
            ? GetCharacterThumbnailAsync(character, thumbnail, cacheFile, token)
            : Task.FromResult(new GetAssetResult($"User does not have thumbnail with resolution: {resolution}"));
    }

    public Task<GetAssetResult> GetThumbnailAsync(
        AssetInfo assetInfo, Resolution resolution, bool cacheFile = true, CancellationToken token = default) =>
        GetThumbnailAsync(assetInfo.ToAssetModel(), resolution, cacheFile, token);

    public Task<GetAssetResult> GetThumbnailAsync(
        AssetStoreAssetType assetType, long assetId, List<FileInfo> filesInfos, Resolution resolution, bool cacheFile = true,
        CancellationToken token = default) =>
        GetThumbnailAsync(new AssetInfo { AssetType = assetType, Id = assetId, Files = filesInfos }, resolution, cacheFile, token);

    /// <summary>
    /// Answers at once and starts no download. The three checks run in order: the service exists,
    /// the entity lists a thumbnail of this resolution, and that file is cached. Failing any of
    /// them gives the same error result. FindThumbnailInfo is used here because GetThumbnailInfo
    /// would throw for an absent resolution.
    /// </summary>
    public Result<Texture> GetThumbnailFromCacheImmediate(IThumbnailOwner target, Resolution resolution) =>
        _assetService is { } files && FindThumbnailInfo(target, resolution) is { } thumbnail && HasCached(target, thumbnail)
            ? files.GetImageFromCache(target, thumbnail)
            : Result<Texture>.Error("File is not in the cache");

    public bool HasCached(IFilesAttachedEntity entity, FileInfo targetFile) => GetCachedFileData(entity, targetFile) is not null;

    public void CancelAllFileLoadingProcesses() => _assetService?.CancelAllFileLoadingProcesses();

    public Task<Result<Texture>> GetImageAsync(string key, bool cache = true, CancellationToken token = default) =>
        Ask(_assetService, files => files.GetImageAsync(key, cache, token), token);

    public Task<Result> FetchImageAsync(string key, CancellationToken token = default) =>
        Ask(_assetService, files => files.FetchImageAsync(key, token), token);

    /// <summary>
    /// Comparing with true turns the null of an absent service into false.
    /// </summary>
    public bool HasImageCached(string key) => _assetService?.HasImageCached(key) == true;

    public Result<Texture> GetImageFromCache(string key) =>
        _assetService?.GetImageFromCache(key) ?? Result<Texture>.Error("File is not in the cache");

    /// <summary>
    /// A bare Event with just the id and this one file stands in for the full entity, so a
    /// thumbnail can be loaded by callers who know no more than that.
    /// </summary>
    public Task<GetAssetResult> GetEventThumbnailAsync(
        long eventId, FileInfo fileInfo, bool cacheFile = true, CancellationToken token = default) =>
        GetAssetAsync(new Models.AsseManager.Event { Id = eventId, Files = [fileInfo] }, fileInfo, cacheFile, token);

    public Task<GetAssetResult> GetCharacterThumbnailAsync(
        long characterId, FileInfo fileInfo, bool cacheFile = true, CancellationToken token = default) =>
        AskForUser(_assetService, (files, _) => files.GetAssetAsync(
            new CharacterInfo { Id = characterId, Files = [fileInfo] }, fileInfo, cacheFile, token), token);

    public Task<GetAssetResult> GetCharacterBakedView(
        BakedView model, FileInfo fileInfo, bool cacheFile = true, CancellationToken token = default) =>
        GetAssetAsync(model, fileInfo, cacheFile, token);

    /// <summary>
    /// Applies the same main file rule as GetAssetAsync, but calls Fetch, so the caller gets a
    /// FetchResult and not a GetAssetResult.
    /// </summary>
    public Task<FetchResult> FetchMainAssetAsync(IFilesAttachedEntity target, CancellationToken token = default) =>
        Ask(_assetService, files => files.Fetch(target, GetMainFileInfo(target), token), token);

    public Task<FetchResult> FetchMainAssetAsync(IFilesAttachedEntity target, FileInfo fileInfo, CancellationToken token = default) =>
        Ask(_assetService, files => files.Fetch(target, fileInfo, token), token);

    public Task<FetchResult> FetchThumbnailAsync(IFilesAttachedEntity target, Resolution resolution, CancellationToken token = default) =>
        Ask(_assetService, files => files.Fetch(target, GetThumbnailInfo(target, resolution), token), token);

    public Task<ChatMessageFilesResult> GetMessageFiles(ChatMessage chatMessage, CancellationToken token = default) =>
        Ask(_assetService, files => files.GetMessageFiles(chatMessage, token), token);

    public string GetTemplateVideoUrl(TemplateInfo template) => GetVideoUrl(template);

    public string GetTemplateVideoUrl(TemplateChallenge template) => GetVideoUrl(template);

    /// <summary>
    /// Takes the first entry of Files without looking at its type or resolution, so the order of
    /// the list matters. A null or empty list, or an absent asset service, gives an empty string,
    /// which callers should check for before playing.
    /// </summary>
    private string GetVideoUrl(IFilesAttachedEntity template) =>
        _assetService is { } files && template.Files is [var video, ..] ? files.GetUrl(template, video) : "";

    /// <summary>Either there is one for each platform, or one for all.</summary>
    private static FileInfo GetMainFileInfo(IFilesAttachedEntity target)
    {
        var files = (target.Files ?? []).Where(file => file.FileType == FileType.MainFile).ToArray();
        // An exact platform match wins. Without one, the first main file is taken, but only if
        // none of them names a platform. Two files without a platform give the first; one without
        // a platform beside one for another platform gives an exception, because the set then
        // counts as platform-specific. With no main files at all, TrueForAll is true but
        // FirstOrDefault yields null, so that case throws as well.
        return Array.Find(files, file => file.Platform == FILES_PLATFORM)
            ?? (Array.TrueForAll(files, file => file.Platform is null) ? files.FirstOrDefault() : null)
            ?? throw new InvalidOperationException($"{target.GetType().Name} {target.Id} has no main file for {FILES_PLATFORM}");
    }

    /// <summary>
    /// Returns null for a missing list or resolution, which suits callers with a fallback;
    /// GetThumbnailInfo turns that same null into an exception.
    /// </summary>
    private static FileInfo? FindThumbnailInfo(IFilesAttachedEntity target, Resolution resolution) =>
        target.Files?.Find(file => file.FileType == FileType.Thumbnail && file.Resolution == resolution);

    private static FileInfo GetThumbnailInfo(IFilesAttachedEntity target, Resolution resolution) =>
        FindThumbnailInfo(target, resolution)
        ?? throw new InvalidOperationException($"{target.GetType().Name} {target.Id} has no thumbnail {resolution}");
}
