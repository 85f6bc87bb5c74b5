/*
 * Fetches camera filters from the backend, from the whole catalogue or from the user's own. Each
 * method packs its arguments into an anonymous object and hands it, with an address from BuildUrl,
 * to the inherited SendRequestForListModels, whose ArrayResult it returns unchanged.
 */
using Ravura.Http;
using Ravura.Models.ClientServer.Assets;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.ClientServer.Assets;

public interface ICameraFilterService
{
    Task<ArrayResult<CameraFilterInfo>> GetCameraFilterListAsync(
        long? target, int takeNext, int takePrevious, string? filter = null, long? categoryId = null, long? taskId = null,
        CancellationToken token = default);
    Task<ArrayResult<CameraFilterInfo>> GetMyCameraFilterListAsync(
        long? target, int takeNext, int takePrevious, CancellationToken token = default);
}

public sealed class CameraFilterService(string host, IRequestHelper requestHelper, ISerializer serializer)
    : AssetServiceBase(host, requestHelper, serializer), ICameraFilterService
{
    /// <summary>
    /// The anonymous object takes the place of a filter model, so its member names matter: filter
    /// goes out as Name. The last member has no name written out; C# takes EngineVersion from the
    /// expression, so renaming that constant would rename the member too.
    /// </summary>
    public Task<ArrayResult<CameraFilterInfo>> GetCameraFilterListAsync(
        long? target, int takeNext, int takePrevious, string? filter = null, long? categoryId = null, long? taskId = null,
        CancellationToken token = default) =>
        SendRequestForListModels<CameraFilterInfo>(BuildUrl("CameraFilter"), token, new
        {
            Target = target,
            TakeNext = takeNext,
            TakePrevious = takePrevious,
            Name = filter,
            CameraFilterCategoryId = categoryId,
            TaskId = taskId,
            EngineConstants.EngineVersion,
        });

    /// <summary>
    /// Passes the paging values only, so name, category and task can't narrow this list.
    /// </summary>
    public Task<ArrayResult<CameraFilterInfo>> GetMyCameraFilterListAsync(
        long? target, int takeNext, int takePrevious, CancellationToken token = default) =>
        SendRequestForListModels<CameraFilterInfo>(
            BuildUrl("CameraFilter/My"), token, new { Target = target, TakeNext = takeNext, TakePrevious = takePrevious });
}
