using Ravura.Http;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.ClientServer.AdTracking;

/// <summary>The ids by which advertisers know this device, for users who allow it.</summary>
public interface IAdTrackingService
{
    Task<Result> AddTrackingId(string id);
    Task<Result> RemoveAllTrackingIds();
}

public sealed class AdTrackingService(string host, IRequestHelper requestHelper, ISerializer serializer)
    : ServiceBase(host, requestHelper, serializer), IAdTrackingService
{
    public Task<Result> AddTrackingId(string id) => SendPostRequest(ConcatUrl(Host, "me/advertising/tracking/" + id));

    public Task<Result> RemoveAllTrackingIds() => SendDeleteRequest(ConcatUrl(Host, "me/advertising/tracking"));
}
