/*
 * Turns crew operations into HTTP requests and hands back their outcome as results. The methods
 * only choose an address and a body; the senders inherited from ServiceBase do the rest. CrewUrl
 * puts the paths under one root, Page adds filter and paging to the two crew lists, and the class
 * adds no state of its own. Reads take a cancellation token, while calls that change something
 * take none, so a caller cannot stop them midway.
 */
using Ravura.Authorization.Models;
using Ravura.Http;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.ClientServer.Crews;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.Services.Crews;

/// <summary>Crews, their members, and who wants to become one.</summary>
public interface ICrewsService
{
    Task<ArrayResult<LanguageInfo>> GetAvailableLanguages(CancellationToken token = default);
    Task<Result<CrewModel>> GetCrew(long crewId, CancellationToken token = default);
    Task<ArrayResult<CrewMember>> GetCrewMembersTopList(long crewId, CancellationToken token = default);
    /// <summary>
    /// A null filter and an empty one give the same request, as both are written as an empty value.
    /// </summary>
    Task<ArrayResult<CrewShortInfo>> GetCrewsList(
        string? filter, int takeNext, int skip, IDictionary<string, string>? headers = null, CancellationToken token = default);

    /// <summary>The crews by their trophies in the week of the date; without one, in this week.</summary>
    Task<ArrayResult<CrewTopInfo>> GetCrewsTopList(
        string? filter, int takeNext, int skip, string? date, IDictionary<string, string>? headers = null,
        CancellationToken token = default);

    Task<ArrayResult<CrewMemberRequest>> GetJoinRequests(long crewId, CancellationToken token = default);

    /// <summary>The ids of the crews that have invited the user.</summary>
    Task<ArrayResult<long>> GetInvitations(CancellationToken token = default);

    Task<Result> SendJoinRequest(long crewId, string? userPitch);

    /// <summary>A leader who leaves others behind names the next one.</summary>
    Task<Result> LeaveCrew(long crewId, long? newLeaderId);

    /// <summary>
    /// Answers an invitation to the caller, so the crew's id is enough; answering a join request
    /// also takes the id of the user who asked.
    /// </summary>
    Task<Result> AcceptCrewInvitation(long crewId);
    Task<Result> IgnoreCrewInvitation(long crewId);
    Task<Result> AcceptJoinCrewRequest(long crewId, long userId);
    Task<Result> IgnoreJoinCrewRequest(long crewId, long userId);
    Task<Result> InviteUsersToCrew(long crewId, long[] userIds);

    /// <summary>A member who gets the leader's role takes the crew over.</summary>
    Task<Result> UpdateCrewMemberRole(long crewId, long userId, long roleId);

    /// <summary>
    /// Takes the member's group id, which stands in the same place of the address as the user id of
    /// a role change.
    /// </summary>
    Task<Result> RemoveCrewMember(long crewId, long userGroupId);
    Task<Result<CrewModel>> CreateCrew(SaveCrewModel model);
    Task<Result> SetMessageOfTheDay(long crewId, string message);
    Task<Result<CrewModel>> UpdateCrewData(long crewId, SaveCrewModel model);
    Task<ArrayResult<long>> GetInvitedUsers(long crewId, CancellationToken token = default);
    /// <summary>
    /// Needs no crew id, so a name can be checked before its crew exists.
    /// </summary>
    Task<Result<ValidationResponse>> ValidateCrewName(string name);
    Task<Result<ChatShortInfo>> GetMyCrewChat(CancellationToken token = default);
}

public sealed class CrewsService(string serviceUrl, IRequestHelper requestHelper, ISerializer serializer)
    : ServiceBase(serviceUrl, requestHelper, serializer), ICrewsService
{
    /// <summary>
    /// The one address here outside the crew root, hence ConcatUrl instead of CrewUrl.
    /// </summary>
    public Task<ArrayResult<LanguageInfo>> GetAvailableLanguages(CancellationToken token = default) =>
        SendRequestForListModels<LanguageInfo>(ConcatUrl(Host, "language/crew"), token);

    public Task<Result<CrewModel>> GetCrew(long crewId, CancellationToken token = default) =>
        SendRequestForSingleModel<CrewModel>(CrewUrl($"/{crewId}"), token);

    public Task<ArrayResult<CrewMember>> GetCrewMembersTopList(long crewId, CancellationToken token = default) =>
        SendRequestForListModels<CrewMember>(CrewUrl($"/{crewId}/members/top-list"), token);

    public Task<ArrayResult<CrewShortInfo>> GetCrewsList(
        string? filter, int takeNext, int skip, IDictionary<string, string>? headers = null, CancellationToken token = default) =>
        SendRequestForListModels<CrewShortInfo>(CrewUrl(Page(filter, takeNext, skip)), token, headers: headers);

    /// <summary>
    /// Page already opens the query, so the date has to follow with an ampersand. It is escaped
    /// because characters such as + have a meaning of their own in a query, and null goes out as an
    /// empty value.
    /// </summary>
    public Task<ArrayResult<CrewTopInfo>> GetCrewsTopList(
        string? filter, int takeNext, int skip, string? date, IDictionary<string, string>? headers = null,
        CancellationToken token = default) =>
        SendRequestForListModels<CrewTopInfo>(
            CrewUrl($"/top{Page(filter, takeNext, skip)}&date={Uri.EscapeDataString(date ?? "")}"), token, headers: headers);

    public Task<ArrayResult<CrewMemberRequest>> GetJoinRequests(long crewId, CancellationToken token = default) =>
        SendRequestForListModels<CrewMemberRequest>(CrewUrl($"/{crewId}/requests"), token);

    public Task<ArrayResult<long>> GetInvitations(CancellationToken token = default) =>
        SendRequestForListModels<long>(CrewUrl("/invitations"), token);

    public Task<ArrayResult<long>> GetInvitedUsers(long crewId, CancellationToken token = default) =>
        SendRequestForListModels<long>(CrewUrl($"/{crewId}/invited/groups"), token);

    public Task<Result<ChatShortInfo>> GetMyCrewChat(CancellationToken token = default) =>
        SendRequestForSingleModel<ChatShortInfo>(CrewUrl("/my/chat"), token);

    public Task<Result> SendJoinRequest(long crewId, string? userPitch) =>
        SendPostRequest(CrewUrl("/join"), new JoinCrewRequest { CrewId = crewId, UserPitch = userPitch });

    /// <summary>
    /// The id travels as NewLeaderGroupId, and null is passed on as it is: whether a new leader is
    /// needed is not decided here.
    /// </summary>
    public Task<Result> LeaveCrew(long crewId, long? newLeaderId) =>
        SendPostRequest(CrewUrl("/leave"), new LeaveCrewRequest { CrewId = crewId, NewLeaderGroupId = newLeaderId });

    public Task<Result> AcceptCrewInvitation(long crewId) => SendPostRequest(CrewUrl($"/{crewId}/invitation/approve"));

    public Task<Result> IgnoreCrewInvitation(long crewId) => SendPostRequest(CrewUrl($"/{crewId}/invitation/ignore"));

    public Task<Result> AcceptJoinCrewRequest(long crewId, long userId) => SendPostRequest(CrewUrl($"/{crewId}/request/{userId}/approve"));

    public Task<Result> IgnoreJoinCrewRequest(long crewId, long userId) => SendPostRequest(CrewUrl($"/{crewId}/request/{userId}/ignore"));

    /// <summary>
    /// The ids are the whole body, a bare array without an object around it.
    /// </summary>
    public Task<Result> InviteUsersToCrew(long crewId, long[] userIds) => SendPostRequest(CrewUrl($"/{crewId}/invitations"), userIds);

    /// <summary>
    /// The request is passed as a delegate, so it starts only when SendInTurn calls it. The key
    /// names the user but neither the crew nor the role: giving user 5 role 2 and then role 3 uses
    /// "role of 5" both times, which ties the two changes together. With the role in the key they
    /// would count as unrelated.
    /// </summary>
    public Task<Result> UpdateCrewMemberRole(long crewId, long userId, long roleId) =>
        SendInTurn($"role of {userId}", () => SendPostRequest(CrewUrl($"/{crewId}/member/{userId}/role/{roleId}")));

    public Task<Result> RemoveCrewMember(long crewId, long userGroupId) => SendDeleteRequest(CrewUrl($"/{crewId}/member/{userGroupId}"));

    /// <summary>
    /// No id exists yet that would tie a repeated creation to the first one, so this goes through
    /// SendOnce; the update below names its crew in the address.
    /// </summary>
    public Task<Result<CrewModel>> CreateCrew(SaveCrewModel model) => SendOnce<CrewModel>(CrewUrl(), model);

    public Task<Result<CrewModel>> UpdateCrewData(long crewId, SaveCrewModel model) =>
        SendPutRequest<CrewModel>(CrewUrl($"/{crewId}"), model);

    public Task<Result> SetMessageOfTheDay(long crewId, string message) => SendPostRequest(CrewUrl($"/{crewId}/message-of-day"), message);

    /// <summary>
    /// The name is part of the query and has to be escaped: A&amp;B goes out as A%26B, while a bare
    /// ampersand would end the name after A.
    /// </summary>
    public Task<Result<ValidationResponse>> ValidateCrewName(string name) =>
        SendPostRequest<ValidationResponse>(CrewUrl("/validate?name=" + Uri.EscapeDataString(name)));

    /// <summary>
    /// The path is appended without a separator, so it must bring its own slash or question mark:
    /// "/7" gives crew/7, and no path gives crew itself, where new crews are posted.
    /// </summary>
    private string CrewUrl(string path = "") => ConcatUrl(Host, "crew" + path);

    /// <summary>
    /// Starts with the question mark, so further parameters can only be added behind it. No filter,
    /// a take of 20 and a skip of 40 give ?filter=&amp;take=20&amp;skip=40.
    /// </summary>
    private static string Page(string? filter, int take, int skip) =>
        $"?filter={Uri.EscapeDataString(filter ?? "")}&take={take}&skip={skip}";
}
