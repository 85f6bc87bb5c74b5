using Ravura.Http;
using Ravura.Models.ClientServer.Invitation;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.ClientServer.Invitation;

/// <summary>The codes by which users invite others, and those of star creators, whose users count as their supporters.</summary>
public interface IInvitationService
{
    Task<Result<InvitationCode>> GetInvitationCode(CancellationToken token = default);
    Task<Result<InviteeReward>> UseInvitationCode(Guid invitationGuid);
    Task<Result> SaveInvitationCode(string code);
    Task<Result<InviteeReward>> GetUnclaimedInviteeReward(CancellationToken token = default);
    Task<Result<string>> GetCreatorCode(CancellationToken token = default);
    Task<Result<StarCreator>> UseCreatorCode(string code);
    Task<Result> DeleteCreatorCode();
    Task<CountResult> GetCreatorAcceptedInvitationsCount(CancellationToken token = default);
}

public sealed class InvitationService(string host, IRequestHelper requestHelper, ISerializer serializer)
    : ServiceBase(host, requestHelper, serializer), IInvitationService
{
    private const string INVITATION_END_POINT = "invitation-code";
    private const string CREATOR_CODE_END_POINT = "creator-code";

    public Task<Result<InvitationCode>> GetInvitationCode(CancellationToken token = default) =>
        SendRequestForSingleModel<InvitationCode>(ConcatUrl(Host, $"{INVITATION_END_POINT}/my"), token);

    public Task<Result<InviteeReward>> UseInvitationCode(Guid invitationGuid) =>
        SendPostRequest<InviteeReward>(ConcatUrl(Host, $"{INVITATION_END_POINT}/usage/{invitationGuid}"));

    public Task<Result> SaveInvitationCode(string code) =>
        SendPostRequest(ConcatUrl(Host, $"{INVITATION_END_POINT}/my/{Uri.EscapeDataString(code)}"));

    public Task<Result<InviteeReward>> GetUnclaimedInviteeReward(CancellationToken token = default) =>
        SendRequestForSingleModel<InviteeReward>(ConcatUrl(Host, $"{INVITATION_END_POINT}/invitee/reward"), token);

    public Task<Result<string>> GetCreatorCode(CancellationToken token = default) =>
        SendRequestForSingleModel<string>(ConcatUrl(Host, $"{CREATOR_CODE_END_POINT}/my"), token);

    public Task<Result<StarCreator>> UseCreatorCode(string code) =>
        SendPostRequest<StarCreator>(ConcatUrl(Host, $"{CREATOR_CODE_END_POINT}/usage/{Uri.EscapeDataString(code)}"));

    public Task<Result> DeleteCreatorCode() => SendDeleteRequest(ConcatUrl(Host, $"{CREATOR_CODE_END_POINT}/usage"));

    public Task<CountResult> GetCreatorAcceptedInvitationsCount(CancellationToken token = default) =>
        SendRequestForCountModel(ConcatUrl(Host, $"{CREATOR_CODE_END_POINT}/my/supporters/count"), token);
}
