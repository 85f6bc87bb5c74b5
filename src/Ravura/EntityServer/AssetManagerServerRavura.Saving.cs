/*
 * Saves entities whole, as changes only, or as files for a known id. Where files take part, each
 * save uploads them first, then sends the JSON, copies the server's answer onto the caller's
 * objects and last fills the local cache. A failed upload or request ends the save with its
 * message in the result, before anything is synced or cached. The requests go through SendAsync,
 * CreateStringContent and ReadResult, which the rest of the class shares.
 */
using Engine;
using Ravura.Files;
using Ravura.Models.Common;
using Ravura.Results;

namespace Ravura.AssetManagerServer;

/// <summary>How entities and their files are saved.</summary>
internal sealed partial class AssetManagerServerRavura
{
    private readonly ModelsToCacheSaver _fileCache = new(assetsCache);

    /// <summary>
    /// A token cancelled before the work starts gives a cancelled task, and nothing is sent.
    /// </summary>
    public Task<SingleEntityResult<T>> PostAsync<T>(T target, bool cacheFiles = true, CancellationToken cancellationToken = default)
        where T : IEntity =>
        Task.Run(() => SendRequestAsync(target, withFiles: true, HttpMethod.Post, cacheFiles, cancellationToken), cancellationToken);

    public Task<SingleEntityResult<T>> UpdateAsync<T>(
        T target, bool updateFiles = false, bool cacheFiles = true, CancellationToken cancellationToken = default)
        where T : IEntity =>
        Task.Run(() => SendRequestAsync(target, updateFiles, HttpMethod.Patch, cacheFiles, cancellationToken), cancellationToken);

    public Task<SingleObjectResult<T>> UpdateAsync<T>(
        OptimizedUpdateReqBase<T> partialUpdateRequest, bool updateFiles = false, CancellationToken cancellationToken = default)
        where T : IEntity =>
        Task.Run(() => SendChangesAsync(partialUpdateRequest, updateFiles, cancellationToken), cancellationToken);

    public Task<FileUpdateResult> UpdateFilesAsync<T>(long id, List<FileInfo> files, CancellationToken cancellationToken = default)
        where T : IFilesAttachedEntity, new() =>
        Task.Run(() => PatchFilesAsync<T>(id, files, cancellationToken), cancellationToken);

    /// <summary>
    /// Runs only the upload step of a save. This is no async method, so the exception for a target
    /// without files leaves the call itself and is not stored in the task. With child models, a
    /// target that yields no file models counts as a success.
    /// </summary>
    public Task<Result> PreUploadFiles(IEntity target, bool withChildModels, CancellationToken cancellationToken = default)
    {
        if (withChildModels) return UploadFiles(target.ExtractAllModelWithFiles(), cancellationToken);

        return target is IFilesAttachedEntity model
            ? UploadFiles([model], cancellationToken)
            : throw new InvalidOperationException(
                "You can't preupload files for non file containable model with skipping childs. "
                + $"Entity {target.GetType().Name} does not inherit IFilesAttachedEntity. "
                + "To deploy files for child models, please set second parameter to TRUE");
    }

    private async Task<SingleEntityResult<T>> SendRequestAsync<T>(
        T target, bool withFiles, HttpMethod method, bool cacheFiles, CancellationToken token)
        where T : IEntity
    {
        var sendModel = ModelCleanerProvider.GetCleaner<T>().Clean(target, cleanFromSyncedFilesData: true);
        var fileModels = sendModel.ExtractAllModelWithFiles();
        if (withFiles)
        {
            // Files that the server already has are dropped from the cleaned model, so they are
            // neither uploaded nor named in the body: of three files with two synced, one goes
            // out.
            foreach (var model in fileModels) model.Files = model.Files.FindAll(file => file.State != FileState.SyncedWithServer);
            var upload = await UploadFiles(fileModels, token);
            if (!upload.IsSuccess) return new SingleEntityResult<T>(upload.ErrorMessage);
        }

        var response = await SendAsync(method, GetBaseUrl<T>(), CreateStringContent<T>(sendModel, ignoreFiles: !withFiles), token);
        if (!response.IsSuccess) return new SingleEntityResult<T>(response.DataAsText);

        var saved = ReadResult<T>(response);
        ModelDataSynchronizer.Sync(saved, target);
        // The body named no files, so their states and paths stay as they are, and an unsent file
        // is still unsent for a later save.
        if (!withFiles) return new SingleEntityResult<T>(target);

        // The copy that was sent still has the bytes; it must know under which ids they are cached.
        ModelDataSynchronizer.Sync(saved, sendModel);
        if (cacheFiles) await _fileCache.SaveFiles(fileModels);
        foreach (var model in target.ExtractAllModelWithFiles())
        {
            // This state makes the next save with files leave them out, so it is set only once the
            // request has succeeded.
            model.Files.SetAsSyncedWithServer();
            model.Files.ResetFilePaths();
        }
        return new SingleEntityResult<T>(target);
    }

    private async Task<SingleObjectResult<T>> SendChangesAsync<T>(
        OptimizedUpdateReqBase<T> request, bool updateFiles, CancellationToken token)
        where T : IEntity
    {
        var fileModels = updateFiles ? request.TargetModel.ExtractAllModelWithFiles() : [];
        // Without updateFiles the list is empty, and the upload succeeds at once. It has to
        // precede BuildQueryObject, because the query is made from the file infos as the upload
        // leaves them; HasDataToUpdate can in turn be relied on only after that build.
        var upload = await UploadFiles(fileModels, token);
        if (!upload.IsSuccess) return new SingleObjectResult<T>(upload.ErrorMessage);

        request.BuildQueryObject(updateFiles);
        if (!request.HasDataToUpdate)
        {
            Log.Warning($"There were nothing to update in patch request {request.GetType().Name}");
            return new SingleObjectResult<T>(request.OriginModel);
        }

        var body = CreateStringContent<T>(request.QueryObject!, ignoreFiles: false);
        var response = await SendAsync(HttpMethod.Patch, GetBaseUrl<T>(), body, token);
        if (!response.IsSuccess) return new SingleObjectResult<T>(response.DataAsText);

        var saved = ReadResult<T>(response);
        ModelDataSynchronizer.Sync(saved, request.TargetModel);
        await _fileCache.SaveFiles(fileModels);
        return new SingleObjectResult<T>(saved);
    }

    private async Task<FileUpdateResult> PatchFilesAsync<T>(long id, List<FileInfo>? files, CancellationToken token)
        where T : IFilesAttachedEntity, new()
    {
        // TrueForAll also holds for an empty list, so null, empty and fully synced lists all end
        // here. One modified file is enough to go on, and then the whole list is sent.
        if (files is null || files.TrueForAll(file => file.State == FileState.SyncedWithServer))
        {
            return new FailUpdateResult(
                $"You must attach at least 1 modified file. You have tried to send {files?.Count} files. "
                + $"State of files: {files?.FirstOrDefault()?.State}");
        }

        var upload = await UploadFiles([new T { Files = files }], token);
        if (!upload.IsSuccess) return new FailUpdateResult(upload.ErrorMessage);

        var body = CreateStringContent<T>(new { Id = id, Files = files }, ignoreFiles: false);
        var response = await SendAsync(HttpMethod.Patch, GetBaseUrl<T>(), body, token);
        if (!response.IsSuccess) return new FailUpdateResult(response.DataAsText);

        // Versions are copied before caching, so that the files reach the cache with the versions
        // of the answer.
        SyncFileVersions(ReadResult<T>(response).Files, files);
        await _fileCache.SaveFiles(new T { Id = id, Files = files });
        return new SuccessUpdateResult();
    }

    /// <summary>
    /// Pairs files by type and resolution together, the first match giving its version. A file
    /// without a counterpart keeps the version it had, which is logged but does not fail the save.
    /// </summary>
    private static void SyncFileVersions(List<FileInfo> source, List<FileInfo> dest)
    {
        foreach (var file in dest)
        {
            if (source.Find(saved => saved.FileType == file.FileType && saved.Resolution == file.Resolution) is { } counterpart)
                file.Version = counterpart.Version;
            else
                Log.Error("There is source file info for destination file info. Version can't be synced");
        }
    }

    private async Task<Result> UploadFiles(List<IFilesAttachedEntity> models, CancellationToken token)
    {
        if (models.Count == 0) return new SuccessResult();

        var upload = await modelsFileUploader.UploadFiles([.. models.SelectMany(model => model.Files)], token);
        // After a cancellation the callers get an OperationCanceledException, whatever the upload
        // itself returned.
        token.ThrowIfCancellationRequested();
        return upload;
    }
}
