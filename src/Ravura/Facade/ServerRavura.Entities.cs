/*
 * Forwards generic create, read, update and delete calls to the asset manager service, with the
 * entity type given as a type parameter. Unlike the character and chat methods, the changing calls
 * here also accept a cancellation token, which goes to the service and to Ask. BuildEntityServices
 * creates the service and needs the assets cache and uploader, so it follows BuildFileServices.
 */
using Ravura.AssetManagerServer;
using Ravura.Authorization;
using Ravura.Models.Common;
using Ravura.Results;

namespace Ravura;

/// <summary>Entities of the asset manager, whatever their type.</summary>
public sealed partial class ServerRavura
{
    private IAssetManagerServerRavura? _assetManagerServer;

    public long PublicGroupId => 1;

    /// <summary>
    /// T has to be written out, since an id alone does not tell the type; in the query overload the
    /// compiler infers it from Query&lt;T&gt;.
    /// </summary>
    public Task<SingleEntityResult<T>> GetAsync<T>(long id, CancellationToken cancellationToken = default) =>
        Ask(_assetManagerServer, server => server.GetAsync<T>(id, cancellationToken), cancellationToken);

    public Task<EntitiesResult<T>> GetAsync<T>(Query<T> query, CancellationToken cancellationToken = default) =>
        Ask(_assetManagerServer, server => server.GetAsync(query, cancellationToken), cancellationToken);

    /// <summary>
    /// The first flag here is cacheFiles, but in UpdateAsync it is updateFiles. A positional true
    /// therefore means something different in each, so name the argument.
    /// </summary>
    public Task<SingleEntityResult<T>> PostAsync<T>(T target, bool cacheFiles = true, CancellationToken cancellationToken = default)
        where T : IEntity =>
        Ask(_assetManagerServer, server => server.PostAsync(target, cacheFiles, cancellationToken), cancellationToken);

    /// <summary>
    /// Takes a whole entity and leaves updateFiles off unless asked. The overload further down
    /// takes a partial update request, has no cacheFiles flag and returns SingleObjectResult.
    /// </summary>
    public Task<SingleEntityResult<T>> UpdateAsync<T>(
        T target, bool updateFiles = false, bool cacheFiles = true, CancellationToken cancellationToken = default)
        where T : IEntity =>
        Ask(_assetManagerServer, server => server.UpdateAsync(target, updateFiles, cacheFiles, cancellationToken), cancellationToken);

    public Task<FileUpdateResult> UpdateFilesAsync<T>(long id, List<FileInfo> files, CancellationToken cancellationToken = default)
        where T : IFilesAttachedEntity, new() =>
        Ask(_assetManagerServer, server => server.UpdateFilesAsync<T>(id, files, cancellationToken), cancellationToken);

    public Task<SingleObjectResult<T>> UpdateAsync<T>(
        OptimizedUpdateReqBase<T> partialUpdateRequest, bool updateFiles = false, CancellationToken cancellationToken = default)
        where T : IEntity =>
        Ask(_assetManagerServer, server => server.UpdateAsync(partialUpdateRequest, updateFiles, cancellationToken), cancellationToken);

    public Task<DeleteResult<T>> DeleteAsync<T>(long id, CancellationToken cancellationToken = default) =>
        Ask(_assetManagerServer, server => server.DeleteAsync<T>(id, cancellationToken), cancellationToken);

    public Task<Result> PreUploadFiles(IEntity target, bool withChildModels, CancellationToken cancellationToken = default) =>
        Ask(_assetManagerServer, server => server.PreUploadFiles(target, withChildModels, cancellationToken), cancellationToken);

    /// <summary>
    /// Passes cache and uploader with !, which checks nothing at run time; both have to be set by
    /// then.
    /// </summary>
    private void BuildEntityServices(IHostProvider hosts) => _assetManagerServer =
        new AssetManagerServerRavura(hosts.AssetManagerServerHost, _requestHelper, _assetsCache!, _serializer, _filesUploader!);
}
