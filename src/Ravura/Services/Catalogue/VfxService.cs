/*
 * Fetches lists of visual effects, either from the whole catalogue or from the user's own. The
 * overload with separate arguments fills a VfxFilterModel and calls the overload that takes one,
 * so catalogue requests leave from a single place. The user's own list sends just its paging
 * values to a path of its own.
 */
using Ravura.Http;
using Ravura.Models.ClientServer.Assets;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.ClientServer.Assets;

/// <summary>Which visual effects are asked for.</summary>
public class VfxFilterModel
{
    public long RaceId { get; set; }
    public long? VfxCategoryId { get; set; }
    public string? Name { get; set; }
    public long? TaskId { get; set; }
    public long[]? TagIds { get; set; }
    public string? EngineVersion { get; set; }
    public long? Target { get; set; }
    public int TakePrevious { get; set; }
    /// <summary>
    /// Holds only for filters built by hand; the overload with separate arguments replaces it with
    /// its takeNext.
    /// </summary>
    public int TakeNext { get; set; } = 20;
    /// <summary>
    /// Null unless set, whereas the overload with separate arguments sends false when its caller
    /// says nothing.
    /// </summary>
    public bool? WithAnimationOnly { get; set; }
}

public interface IVfxService
{
    Task<ArrayResult<VfxInfo>> GetVfxListAsync(
        long? target, int takeNext, int takePrevious, long raceId, string? filter = null, long? categoryId = null, long? taskId = null,
        bool? withAnimationOnly = false, CancellationToken token = default);
    Task<ArrayResult<VfxInfo>> GetVfxListAsync(VfxFilterModel filterModel, CancellationToken token = default);
    Task<ArrayResult<VfxInfo>> GetMyVfxListAsync(long? target, int takeNext, int takePrevious, CancellationToken token = default);
}

public sealed class VfxService(string host, IRequestHelper requestHelper, ISerializer serializer)
    : AssetServiceBase(host, requestHelper, serializer), IVfxService
{
    /// <summary>
    /// Adds the engine version, which callers of the other overload must set themselves. Tags are
    /// not among the arguments and stay null.
    /// </summary>
    public Task<ArrayResult<VfxInfo>> GetVfxListAsync(
        long? target, int takeNext, int takePrevious, long raceId, string? filter = null, long? categoryId = null, long? taskId = null,
        bool? withAnimationOnly = false, CancellationToken token = default) =>
        GetVfxListAsync(new VfxFilterModel
        {
            Target = target,
            TakeNext = takeNext,
            TakePrevious = takePrevious,
            RaceId = raceId,
            Name = filter,
            VfxCategoryId = categoryId,
            TaskId = taskId,
            WithAnimationOnly = withAnimationOnly,
            EngineVersion = EngineConstants.EngineVersion,
        }, token);

    /// <summary>
    /// Passes the filter on unchanged, without checks or defaults of its own.
    /// </summary>
    public Task<ArrayResult<VfxInfo>> GetVfxListAsync(VfxFilterModel filterModel, CancellationToken token = default) =>
        SendRequestForListModels<VfxInfo>(BuildUrl("Vfx"), token, filterModel);

    /// <summary>
    /// Takes neither race nor engine version, so the request names no limits beyond the page around
    /// the target.
    /// </summary>
    public Task<ArrayResult<VfxInfo>> GetMyVfxListAsync(long? target, int takeNext, int takePrevious, CancellationToken token = default) =>
        SendRequestForListModels<VfxInfo>(
            BuildUrl("Vfx/my"), token, new { Target = target, TakeNext = takeNext, TakePrevious = takePrevious });
}
