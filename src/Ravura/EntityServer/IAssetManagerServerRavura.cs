using Ravura.Models.Common;
using Ravura.Results;

namespace Ravura.AssetManagerServer;

/// <summary>Reads and changes the entities of the asset manager, whatever their type.</summary>
public interface IAssetManagerServerRavura
{
    Task<SingleEntityResult<T>> GetAsync<T>(long id, CancellationToken cancellationToken = default);
    Task<EntitiesResult<T>> GetAsync<T>(Query<T> query, CancellationToken cancellationToken = default);

    /// <summary>Creates the entity with its new files. Afterwards <paramref name="target"/> has the ids that the server gave.</summary>
    Task<SingleEntityResult<T>> PostAsync<T>(T target, bool cacheFiles = true, CancellationToken cancellationToken = default) where T : IEntity;

    Task<SingleEntityResult<T>> UpdateAsync<T>(
        T target, bool updateFiles = false, bool cacheFiles = true, CancellationToken cancellationToken = default) where T : IEntity;

    /// <summary>Replaces the files of an entity, of which at least one must be new.</summary>
    Task<FileUpdateResult> UpdateFilesAsync<T>(long id, List<FileInfo> files, CancellationToken cancellationToken = default)
        where T : IFilesAttachedEntity, new();

    /// <summary>Sends only what changed, and nothing at all when nothing did.</summary>
    Task<SingleObjectResult<T>> UpdateAsync<T>(
        OptimizedUpdateReqBase<T> partialUpdateRequest, bool updateFiles = false, CancellationToken cancellationToken = default)
        where T : IEntity;

    Task<DeleteResult<T>> DeleteAsync<T>(long id, CancellationToken cancellationToken = default);

    /// <summary>Uploads new files ahead of the save that will name them.</summary>
    Task<Result> PreUploadFiles(IEntity target, bool withChildModels, CancellationToken cancellationToken = default);
}
