/*
 * Fetches set locations and their backgrounds through the request helpers of the base class. The
 * methods with separate arguments for the general list and for video messages pack them into a
 * SetLocationFilterModel and hand it to the overload that takes one, which is where the filter is
 * sent. The user's own list goes its own way with a smaller object. Set locations are paged around
 * a target by TakeNext and TakePrevious, while backgrounds are paged by take and skip in the url.
 */
using Ravura.Http;
using Ravura.Models.ClientServer.Assets;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.ClientServer.Assets;

/// <summary>Which set locations are asked for.</summary>
public class SetLocationFilterModel
{
    public long RaceId { get; set; }
    public long? SetLocationCategoryId { get; set; }
    public string? Name { get; set; }
    public long? TaskId { get; set; }
    public long[]? TagIds { get; set; }
    /// <summary>
    /// Has three states: the general list sends false, the video message list sends true, and a
    /// filter built by a caller who leaves it out holds null.
    /// </summary>
    public bool? ForVideoMessageOnly { get; set; }
    /// <summary>
    /// Callers who build the filter themselves must set this themselves; the methods with separate
    /// arguments fill it from EngineConstants.
    /// </summary>
    public string? EngineVersion { get; set; }
    public long? Target { get; set; }
    public int TakePrevious { get; set; }
    /// <summary>
    /// A filter that leaves this out asks for 20 items. The methods with separate arguments
    /// overwrite the 20 with what they are given, even with 0.
    /// </summary>
    public int TakeNext { get; set; } = 20;
}

/// <summary>The places in which videos play, and the pictures behind video messages.</summary>
public interface ISetLocationService
{
    Task<Result<SetLocationFullInfo>> GetSetLocationAsync(long id, CancellationToken token = default);
    Task<ArrayResult<SetLocationFullInfo>> GetSetLocationListAsync(
        long? target, int takeNext, int takePrevious, long raceId, long? setLocationCategoryId = null, string? filter = null,
        long? taskId = null, CancellationToken token = default);
    Task<ArrayResult<SetLocationFullInfo>> GetSetLocationListAsync(SetLocationFilterModel filter, CancellationToken token = default);
    Task<ArrayResult<SetLocationFullInfo>> GetMySetLocationListAsync(
        long? target, int takeNext, int takePrevious, CancellationToken token = default);
    Task<ArrayResult<SetLocationFullInfo>> GetVideoMessageSetLocationListAsync(
        long? target, int takeNext, int takePrevious, long raceId, CancellationToken token = default);
    Task<ArrayResult<SetLocationBackground>> GetSetLocationBackgroundListAsync(int take, int skip, CancellationToken token = default);
    Task<Result<BackgroundOptions>> GetSetLocationBackgroundOptionsAsync(int take, int skip, CancellationToken token = default);
}

public sealed class SetLocationService(string host, IRequestHelper requestHelper, ISerializer serializer)
    : AssetServiceBase(host, requestHelper, serializer), ISetLocationService
{
    private const string END_POINT = "SetLocation";

    public Task<Result<SetLocationFullInfo>> GetSetLocationAsync(long id, CancellationToken token = default) =>
        SendRequestForSingleModel<SetLocationFullInfo>(BuildUrl($"{END_POINT}/{id}"), token);

    /// <summary>
    /// Sets ForVideoMessageOnly to false instead of leaving it null, which keeps this request apart
    /// from the one for video messages. Tags have no argument here and stay null, so a search by
    /// tags needs the overload with the filter.
    /// </summary>
    public Task<ArrayResult<SetLocationFullInfo>> GetSetLocationListAsync(
        long? target, int takeNext, int takePrevious, long raceId, long? setLocationCategoryId = null, string? filter = null,
        long? taskId = null, CancellationToken token = default) =>
        GetSetLocationListAsync(new SetLocationFilterModel
        {
            Target = target,
            TakeNext = takeNext,
            TakePrevious = takePrevious,
            RaceId = raceId,
            SetLocationCategoryId = setLocationCategoryId,
            Name = filter,
            TaskId = taskId,
            ForVideoMessageOnly = false,
            EngineVersion = EngineConstants.EngineVersion,
        }, token);

    /// <summary>
    /// Sends the filter as it stands and fills nothing in, so what the caller left null stays null.
    /// </summary>
    public Task<ArrayResult<SetLocationFullInfo>> GetSetLocationListAsync(
        SetLocationFilterModel filter, CancellationToken token = default) =>
        SendRequestForListModels<SetLocationFullInfo>(BuildUrl(END_POINT), token, filter);

    /// <summary>
    /// The property names of this anonymous object are part of the request, so renaming one changes
    /// what is sent. It carries paging only: no race, category or engine version.
    /// </summary>
    public Task<ArrayResult<SetLocationFullInfo>> GetMySetLocationListAsync(
        long? target, int takeNext, int takePrevious, CancellationToken token = default) =>
        SendRequestForListModels<SetLocationFullInfo>(
            BuildUrl($"{END_POINT}/my"), token, new { Target = target, TakeNext = takeNext, TakePrevious = takePrevious });

    /// <summary>
    /// Differs from the general list in the flag alone. Category, name and task cannot be given
    /// here and stay null.
    /// </summary>
    public Task<ArrayResult<SetLocationFullInfo>> GetVideoMessageSetLocationListAsync(
        long? target, int takeNext, int takePrevious, long raceId, CancellationToken token = default) =>
        GetSetLocationListAsync(new SetLocationFilterModel
        {
            Target = target,
            TakeNext = takeNext,
            TakePrevious = takePrevious,
            RaceId = raceId,
            ForVideoMessageOnly = true,
            EngineVersion = EngineConstants.EngineVersion,
        }, token);

    public Task<ArrayResult<SetLocationBackground>> GetSetLocationBackgroundListAsync(
        int take, int skip, CancellationToken token = default) =>
        SendRequestForListModels<SetLocationBackground>(BuildUrl($"{END_POINT}/background?take={take}&skip={skip}"), token);

    /// <summary>
    /// Take and skip work as in the background list, but the answer is one BackgroundOptions
    /// object, hence the helper for a single model.
    /// </summary>
    public Task<Result<BackgroundOptions>> GetSetLocationBackgroundOptionsAsync(int take, int skip, CancellationToken token = default) =>
        SendRequestForSingleModel<BackgroundOptions>(BuildUrl($"{END_POINT}/background-and-settings?take={take}&skip={skip}"), token);
}
