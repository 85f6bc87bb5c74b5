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
    /// <summary>The files that belong to the record.</summary>
    protected abstract ICollection<FileInfo> CollectFiles(TSendModel model);

    /// <summary>Calls <see cref="SaveFileAsync{T}"/> for each file, with the saved record that has its counterpart.</summary>
    protected abstract Task MoveUploadedFilesToCache(TSendModel sendModel, TResponse response);

    protected async Task<Result<TResponse>> SendModel(TSendModel model, string endPoint)
    {
        var upload = await UploadFiles(CollectFiles(model));
        if (!upload.IsSuccess) return Result<TResponse>.Error(upload.ErrorMessage);

        var answer = await SendAsync(HttpMethod.Post, ConcatUrl(Host, endPoint), model, protobuf: true);
        if (!answer.IsSuccess) return Result<TResponse>.Error(answer.DataAsText);

        var response = Serializer.DeserializeProtobuf<TResponse>(answer.Data);
        await MoveUploadedFilesToCache(model, response);
        return Result<TResponse>.Success(response);
    }

    protected Task<Result> UploadFiles(ICollection<FileInfo> files) =>
        filesUploader.UploadFiles([.. files.Where(file => file.State != FileState.SyncedWithServer)]);

    /// <summary>Does nothing for files that the server had before.</summary>
    protected async Task SaveFileAsync<T>(T respModel, FileInfo? fileInfo) where T : IFilesAttachedEntity
    {
        if (!NeedToSave(fileInfo)) return;

        fileInfo.Version = respModel.Files.First(saved => saved.FileType == fileInfo.FileType && saved.Resolution == fileInfo.Resolution).Version;
        await SaveFileAsync(respModel.Id, respModel.GetType(), fileInfo);
    }

    protected async Task SaveFileAsync(long entityId, Type entityType, FileInfo? fileInfo)
    {
        if (!NeedToSave(fileInfo)) return;

        await assetsCache.SaveToCacheAsync(entityId, entityType, fileInfo);
        fileInfo.TagAsSyncedWithServer();
        fileInfo.ReleaseAssetRawDataFromRAM();
    }

    protected static bool NeedToSave([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] FileInfo? fileInfo) =>
        fileInfo?.State is FileState.PreUploaded or FileState.ShouldBeCopiedFromSource;
}
