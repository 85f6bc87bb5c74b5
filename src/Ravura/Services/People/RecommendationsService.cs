using Ravura.Http;
using Ravura.Models.ClientServer.Recommendations;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.ClientServer.Recommendations;

/// <summary>Whom the user may want to follow. The headers name the experiments that the user takes part in.</summary>
public interface IRecommendationsService
{
    Task<ArrayResult<FollowRecommendation>> GetFollowRecommendations(
        IDictionary<string, string>? headers = null, CancellationToken token = default);
    Task<ArrayResult<FollowRecommendation>> GetFollowBackRecommendations(
        IDictionary<string, string>? headers = null, CancellationToken token = default);
}

public sealed class RecommendationsService(string host, IRequestHelper requestHelper, ISerializer serializer)
    : ServiceBase(host, requestHelper, serializer), IRecommendationsService
{
    private const string END_POINT = "group";

    public Task<ArrayResult<FollowRecommendation>> GetFollowRecommendations(
        IDictionary<string, string>? headers = null, CancellationToken token = default) =>
        SendRequestForListModels<FollowRecommendation>(ConcatUrl(Host, $"{END_POINT}/follow-recommendations"), token, headers: headers);

    public Task<ArrayResult<FollowRecommendation>> GetFollowBackRecommendations(
        IDictionary<string, string>? headers = null, CancellationToken token = default) =>
        SendRequestForListModels<FollowRecommendation>(
            ConcatUrl(Host, $"{END_POINT}/follow-back-recommendations"), token, headers: headers);
}
