/*
 * Checks over HTTP what the members of crew 1 may do and what outsiders may see. Each test starts
 * its own server and signs in the sample user, who is person 2. Roles are set directly in
 * CrewStore, so that one test can go through several of them without needing the rights that the
 * API demands for it. Blocks are written by SQL for the same reason. The answers are then judged
 * by their status codes and by reading the crew again.
 */
using System.Net;
using LocalServer.Crews;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.ClientServer.Crews;

namespace LocalServer.Tests;

public class CrewRightsTests
{
    private const string CREW = "client/api/crew/1";

    /// <summary>
    /// A coordinator is refused these although he may give member 14 role 4 and remove member 13.
    /// So what counts is also which role is given and to whom, not just the kind of request.
    /// </summary>
    private static readonly (string Method, string Path, object? Body)[] FOR_LEADERS =
    [
        ("POST", $"{CREW}/member/14/role/1", null), ("POST", $"{CREW}/member/4/role/4", null), ("DELETE", $"{CREW}/member/4", null),
    ];

    /// <summary>
    /// These change the crew when they succeed, so they are sent only once with success: a second
    /// round would find request 47 approved and member 13 gone.
    /// </summary>
    private static readonly (string Method, string Path, object? Body)[] FOR_COORDINATORS =
    [
        ("PUT", CREW, new { Name = "Noon Waffles" }), ("POST", $"{CREW}/message-of-day", "hello"), ("GET", $"{CREW}/requests", null),
        ("POST", $"{CREW}/request/47/approve", null), ("POST", $"{CREW}/request/48/ignore", null),
        ("POST", $"{CREW}/invitations", new[] { 3 }),
        ("POST", $"{CREW}/member/14/role/4", null), ("DELETE", $"{CREW}/member/13", null),
    ];

    [Fact]
    public async Task Nobody_does_more_than_their_role_allows()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();

        await server.ChangeAsync<CrewStore>(crews => crews.SetRole(1, 2, CrewRole.Elder));
        // The elder goes first, while the crew is still as the sample world made it. A request
        // that was refused but took effect all the same would show in the name or the number of
        // members read next.
        Assert.All(await TryAsync([.. FOR_LEADERS, .. FOR_COORDINATORS]), status => Assert.Equal(HttpStatusCode.Forbidden, status));
        var untouched = await server.ReadAsync<CrewModel>(CREW, token);

        await server.ChangeAsync<CrewStore>(crews => crews.SetRole(1, 2, CrewRole.Coordinator));
        Assert.All(await TryAsync(FOR_LEADERS), status => Assert.Equal(HttpStatusCode.Forbidden, status));
        Assert.All(await TryAsync(FOR_COORDINATORS), status => Assert.Equal(HttpStatusCode.OK, status));
        var changed = await server.ReadAsync<CrewModel>(CREW, token);

        Assert.Equal(("Midnight Waffles", 12), (untouched.Name, untouched.MembersCount));
        // There are 12 members as before, since request 47 brings one in and the removal of 13
        // takes one out. The invitation of 3 adds nobody by itself.
        Assert.Equal(("Noon Waffles", "hello", 12), (changed.Name, changed.MessageOfDay, changed.MembersCount));
        // The crew's chat bears the name of the crew, so renaming one must rename the other.
        Assert.Equal("Noon Waffles", (await server.ReadAsync<ChatShortInfo>("client/api/crew/my/chat", token)).Title);
        Assert.Equal((true, false, false, 4L), (Has(47), Has(48), Has(13), changed.Members.Single(member => member.Group.Id == 14).RoleId));

        bool Has(long person) => changed.Members.Exists(member => member.Group.Id == person);

        // Sends the requests one after another, as they all change the same crew, and returns the
        // status codes in the order of the requests.
        async Task<List<HttpStatusCode>> TryAsync((string Method, string Path, object? Body)[] requests)
        {
            var answers = new List<HttpStatusCode>();
            foreach (var (method, path, body) in requests) answers.Add(await server.StatusOfAsync(method, path, body, token));
            return answers;
        }
    }

    [Fact]
    public async Task What_a_crew_keeps_among_its_members_is_not_shown_to_others()
    {
        await using var server = await TestServer.StartAsync();
        var (sunny, robin) = (await server.SignInSampleUserAsync(), await server.SignInAsAsync("robin"));
        await server.AskAsync("POST", $"{CREW}/invitations", new[] { 3 }, sunny);

        Assert.Equal(3, (long)Assert.Single(await server.AskAsync("GET", $"{CREW}/invited/groups", credential: sunny)));
        // Outsiders get NotFound instead of Forbidden, and so does an elder of the crew at the end
        // of this test.
        Assert.Equal(HttpStatusCode.NotFound, await server.StatusOfAsync("GET", $"{CREW}/invited/groups", null, robin));
        Assert.NotNull((await server.ReadAsync<CrewModel>(CREW, sunny)).MessageOfDay);
        Assert.Null((await server.ReadAsync<CrewModel>(CREW, robin)).MessageOfDay);

        await server.ChangeAsync<CrewStore>(crews => crews.SetRole(1, 2, CrewRole.Elder));
        Assert.Equal(HttpStatusCode.NotFound, await server.StatusOfAsync("GET", $"{CREW}/invited/groups", null, sunny));
    }

    [Fact]
    public async Task A_crew_keeps_a_leader_whom_nobody_escapes()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();
        await server.ChangeAsync<CrewStore>(crews => crews.SetRole(1, 2, CrewRole.Leader));
        // A block between 13 and the leader must not put 13 out of his reach: the removal below
        // still has to succeed.
        await server.ChangeAsync<Storage.Session>(session => session.Run($"insert into blocks values (13, 2, 0)"));

        // A leader who names himself as his successor would leave the crew without one, so this is
        // refused.
        Assert.Equal(HttpStatusCode.BadRequest,
            await server.StatusOfAsync("POST", "client/api/crew/leave", new { CrewId = 1, NewLeaderGroupId = 2 }, token));
        Assert.Equal(HttpStatusCode.OK, await server.StatusOfAsync("DELETE", $"{CREW}/member/13", null, token));
    }

    [Fact]
    public async Task A_leader_who_sees_nobody_else_can_leave_and_the_next_one_leads()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();
        await server.ChangeAsync<CrewStore>(crews =>
        {
            // Only the leader and 13 stay, so that a single block is enough to leave the leader
            // with nobody he can see.
            crews.SetRole(1, 2, CrewRole.Leader);
            foreach (var member in crews.MembersOf(1).Where(member => member.PersonId is not (2 or 13))) crews.RemoveMember(1, member.PersonId, "");
        });
        // Names no successor. That is refused as long as the leader can see 13 and could choose
        // him, and accepted once the block hides the only candidate.
        var leave = new { CrewId = 1 };
        Assert.Equal(HttpStatusCode.BadRequest, await server.StatusOfAsync("POST", "client/api/crew/leave", leave, token));

        await server.ChangeAsync<Storage.Session>(session => session.Run($"insert into blocks values (13, 2, 0)"));
        Assert.Equal(HttpStatusCode.OK, await server.StatusOfAsync("POST", "client/api/crew/leave", leave, token));

        // Asks the store directly, because the sample user is no longer in the crew. 13 has become
        // its leader without being named.
        await server.ChangeAsync<CrewStore>(crews => Assert.Equal(new CrewMembership(1, 13, CrewRole.Leader), Assert.Single(crews.MembersOf(1))));
    }
}
