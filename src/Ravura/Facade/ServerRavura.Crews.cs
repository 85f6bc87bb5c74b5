/*
 * Forwards crew requests, from membership and invitations to the crew's own chat, to one crews
 * service. A public method gives Ask the service field and a lambda with the matching call; reads
 * add the caller's token to both, while changes and the name check take no token.
 * BuildCrewServices fills the field and needs the request helper and serializer but nothing from
 * BuildFileServices, so its place relative to that method is free.
 */
using Ravura.Authorization;
using Ravura.Authorization.Models;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.ClientServer.Crews;
using Ravura.Results;
using Ravura.Services.Crews;

namespace Ravura;

/// <summary>Crews.</summary>
public sealed partial class ServerRavura
{
    /// <summary>
    /// Null until BuildCrewServices has run. Each public method reads it anew, so a rebuilt service
    /// is picked up by the next call.
    /// </summary>
    private ICrewsService? _crewsService;

    public Task<ArrayResult<LanguageInfo>> GetAvailableLanguages(CancellationToken token = default) =>
        Ask(_crewsService, service => service.GetAvailableLanguages(token), token);

    public Task<Result<CrewModel>> GetCrew(long crewId, CancellationToken token = default) =>
        Ask(_crewsService, service => service.GetCrew(crewId, token), token);

    public Task<ArrayResult<CrewMember>> GetCrewMembersTopList(long crewId, CancellationToken token = default) =>
        Ask(_crewsService, service => service.GetCrewMembersTopList(crewId, token), token);

    /// <summary>
    /// Count first, then offset: (null, 20, 40) takes 20 crews after skipping 40, with no filter.
    /// The headers are handed on as given, and stay null when left out.
    /// </summary>
    public Task<ArrayResult<CrewShortInfo>> GetCrewsList(
        string? filter, int takeNext, int skip, IDictionary<string, string>? headers = null, CancellationToken token = default) =>
        Ask(_crewsService, service => service.GetCrewsList(filter, takeNext, skip, headers, token), token);

    /// <summary>
    /// Has date between skip and headers, so a positional argument list from GetCrewsList does not
    /// carry over once headers are given.
    /// </summary>
    public Task<ArrayResult<CrewTopInfo>> GetCrewsTopList(
        string? filter, int takeNext, int skip, string? date, IDictionary<string, string>? headers = null,
        CancellationToken token = default) =>
        Ask(_crewsService, service => service.GetCrewsTopList(filter, takeNext, skip, date, headers, token), token);

    public Task<ArrayResult<CrewMemberRequest>> GetJoinRequests(long crewId, CancellationToken token = default) =>
        Ask(_crewsService, service => service.GetJoinRequests(crewId, token), token);

    /// <summary>
    /// Takes no crew id and yields plain numbers rather than crew models. GetInvitedUsers is the
    /// counterpart that starts from a given crew.
    /// </summary>
    public Task<ArrayResult<long>> GetInvitations(CancellationToken token = default) =>
        Ask(_crewsService, service => service.GetInvitations(token), token);

    public Task<Result> SendJoinRequest(long crewId, string? userPitch) =>
        Ask(_crewsService, service => service.SendJoinRequest(crewId, userPitch));

    /// <summary>
    /// Passes newLeaderId on even when it is null; no check is made here on whether a successor is
    /// needed.
    /// </summary>
    public Task<Result> LeaveCrew(long crewId, long? newLeaderId) =>
        Ask(_crewsService, service => service.LeaveCrew(crewId, newLeaderId));

    /// <summary>
    /// Accepting or ignoring an invitation needs the crew id alone. The two join request methods
    /// below also take the id of the user whose request is answered.
    /// </summary>
    public Task<Result> AcceptCrewInvitation(long crewId) => Ask(_crewsService, service => service.AcceptCrewInvitation(crewId));

    public Task<Result> IgnoreCrewInvitation(long crewId) => Ask(_crewsService, service => service.IgnoreCrewInvitation(crewId));

    public Task<Result> AcceptJoinCrewRequest(long crewId, long userId) =>
        Ask(_crewsService, service => service.AcceptJoinCrewRequest(crewId, userId));

    public Task<Result> IgnoreJoinCrewRequest(long crewId, long userId) =>
        Ask(_crewsService, service => service.IgnoreJoinCrewRequest(crewId, userId));

    public Task<Result> InviteUsersToCrew(long crewId, long[] userIds) =>
        Ask(_crewsService, service => service.InviteUsersToCrew(crewId, userIds));

    public Task<Result> UpdateCrewMemberRole(long crewId, long userId, long roleId) =>
        Ask(_crewsService, service => service.UpdateCrewMemberRole(crewId, userId, roleId));

    /// <summary>
    /// Takes a parameter called userGroupId, whereas UpdateCrewMemberRole takes userId. Both are
    /// longs, so the compiler will not notice if one kind of id is passed for the other.
    /// </summary>
    public Task<Result> RemoveCrewMember(long crewId, long userGroupId) =>
        Ask(_crewsService, service => service.RemoveCrewMember(crewId, userGroupId));

    public Task<Result<CrewModel>> CreateCrew(SaveCrewModel model) => Ask(_crewsService, service => service.CreateCrew(model));

    public Task<Result> SetMessageOfTheDay(long crewId, string message) =>
        Ask(_crewsService, service => service.SetMessageOfTheDay(crewId, message));

    public Task<Result<CrewModel>> UpdateCrewData(long crewId, SaveCrewModel model) =>
        Ask(_crewsService, service => service.UpdateCrewData(crewId, model));

    public Task<ArrayResult<long>> GetInvitedUsers(long crewId, CancellationToken token = default) =>
        Ask(_crewsService, service => service.GetInvitedUsers(crewId, token), token);

    /// <summary>
    /// Takes no token although it asks for a verdict and returns one, so an outdated check cannot
    /// be cancelled by the caller through this method.
    /// </summary>
    public Task<Result<ValidationResponse>> ValidateCrewName(string name) =>
        Ask(_crewsService, service => service.ValidateCrewName(name));

    /// <summary>
    /// Returns a chat model, yet runs through the crews service, so it depends on BuildCrewServices
    /// and not on BuildChatServices.
    /// </summary>
    public Task<Result<ChatShortInfo>> GetMyCrewChat(CancellationToken token = default) =>
        Ask(_crewsService, service => service.GetMyCrewChat(token), token);

    private void BuildCrewServices(IHostProvider hosts)
    {
        _crewsService = new CrewsService(hosts.ClientServerHost, _requestHelper, _serializer);
    }
}
