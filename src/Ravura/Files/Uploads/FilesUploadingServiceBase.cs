using Ravura.Http;
using Ravura.Models.Common;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.Files;

/// <summary>
/// Base of the services that save records with files: the files go up first, then the record that names them, and at last they
/// move into the cache under the saved record, so that nobody downloads what was made here.
/// </summary>
internal abstract class FilesUploadingServiceBase<TResponse, TSendModel>(
    string host, IRequestHelper requestHelper, ISerializer serializer, ModelsFileUploader filesUploader, AssetsCache assetsCache)
    : AssetServiceBase(host, requestHelper, serializer)
    where TSendModel : notnull
{
    private readonly ModelsToCacheSaver _cacheSaver = new(assetsCache);

    /// <summary>The files that belong to the record.</summary>
    protected abstract ICollection<FileInfo> CollectFiles(TSendModel model);

    /// <summary>Calls <see cref="SaveFilesAsync{T}"/> for each record with files, with what was saved of it.</summary>
    protected abstract Task MoveUploadedFilesToCache(TSendModel sendModel, TResponse response);

    /// <param name="isNew">Whether the server adds a record, rather than changing one.</param>
    protected Task<Result<TResponse>> SendModel(
        TSendModel model, string endPoint, bool isNew, IDictionary<string, string>? headers = null) =>
        SendWithFiles(model, endPoint, CollectFiles(model), response => MoveUploadedFilesToCache(model, response), isNew, headers);

    protected async Task<Result<TResponse>> SendWithFiles(
        object body, string endPoint, ICollection<FileInfo> files, Func<TResponse, Task> moveUploadedFilesToCache,
        bool isNew = false, IDictionary<string, string>? headers = null)
    {
        // Each try uploads the files anew.
        var change = DescribeChange(body);
        var upload = await UploadFiles(files);
        if (!upload.IsSuccess) return Result<TResponse>.Error(upload.ErrorMessage, upload.HttpStatusCode);

        var url = ConcatUrl(Host, endPoint);
        var answer = isNew
            ? await SendOnceAsync(url, body, change, protobuf: true)
            : await SendAsync(HttpMethod.Post, url, body, protobuf: true, headers: headers);
        if (!answer.IsSuccess) return Result<TResponse>.Error(answer.DataAsText, answer.StatusCode);

        var response = Serializer.DeserializeProtobuf<TResponse>(answer.Data);
        await moveUploadedFilesToCache(response);
        return Result<TResponse>.Success(response);
    }

    protected Task<Result> UploadFiles(ICollection<FileInfo> files) =>
        filesUploader.UploadFiles([.. files.Where(file => file.State != FileState.SyncedWithServer)]);

    protected async Task SaveFilesAsync<T>(T respModel, IEnumerable<FileInfo>? files) where T : IFilesAttachedEntity
    {
        foreach (var file in files ?? []) await SaveFileAsync(respModel, file);
    }

    /// <summary>Does nothing for files that the server had before.</summary>
    protected async Task SaveFileAsync<T>(T respModel, FileInfo fileInfo) where T : IFilesAttachedEntity
    {
        if (!ModelsToCacheSaver.CanSaveFile(fileInfo)) return;

        fileInfo.Version = FindCounterpart(respModel.Files, fileInfo).Version;
        await SaveFileAsync(respModel.Id, respModel.GetType(), fileInfo);
    }

    protected Task SaveFileAsync(long entityId, Type entityType, FileInfo fileInfo) => _cacheSaver.SaveFile(entityId, entityType, fileInfo);

    protected static FileInfo FindCounterpart(IEnumerable<FileInfo> files, FileInfo file) =>
        files.First(other => other.FileType == file.FileType && other.Resolution == file.Resolution);
}
