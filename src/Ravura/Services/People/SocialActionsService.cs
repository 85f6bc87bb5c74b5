using Ravura.Http;
using Ravura.Models.ClientServer.SocialActions;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.ClientServer.SocialActions;

/// <summary>Suggestions of what to do next, which the user can follow or dismiss.</summary>
public interface ISocialActionsService
{
    Task<ArrayResult<SocialActionFullInfo>> GetPersonalisedSocialActions(
        string treatmentGroup, IDictionary<string, string>? headers = null, CancellationToken token = default);
    Task<Result> DeleteSocialAction(Guid recommendationId, long actionId);
    Task<Result> MarkActionAsComplete(Guid recommendationId, long actionId);
}

public sealed class SocialActionsService(string host, IRequestHelper requestHelper, ISerializer serializer)
    : ServiceBase(host, requestHelper, serializer), ISocialActionsService
{
    private const string END_POINT = "social-action";

    public Task<ArrayResult<SocialActionFullInfo>> GetPersonalisedSocialActions(
        string treatmentGroup, IDictionary<string, string>? headers = null, CancellationToken token = default) =>
        SendRequestForListModels<SocialActionFullInfo>(
            ConcatUrl(Host, $"{END_POINT}/personal?treatmentGroup={treatmentGroup}"), token, headers: headers);

    public Task<Result> DeleteSocialAction(Guid recommendationId, long actionId) =>
        SendDeleteRequest(ConcatUrl(Host, $"{END_POINT}/cancel/{recommendationId}/{actionId}"));

    public Task<Result> MarkActionAsComplete(Guid recommendationId, long actionId) =>
        SendPostRequest(ConcatUrl(Host, $"{END_POINT}/complete/{recommendationId}/{actionId}"));
}
