/*
 * Registers the crew services and binds the HTTP routes under /client/api/crew to them. Views come
 * mostly from CrewReader, while changes, and the lists of requests and invited people, go through
 * CrewEditor, which checks the caller's role. Creating and editing a crew answer with its new
 * state: the editor stores it first, then the reader loads it afresh.
 */
using LocalServer.Chats;
using LocalServer.People;
using LocalServer.Storage;
using LocalServer.Web;
using LocalServer.World;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Crews;

namespace LocalServer.Crews;

/// <summary>Crews: small teams with a chat of their own and a competition every week.</summary>
public static class CrewsArea
{
    /// <summary>
    /// SampleCrews can be asked for by its class and is also one of the ISamples, each registration
    /// with its own instance per scope.
    /// </summary>
    public static IServiceCollection AddCrews(this IServiceCollection services) => services
        .AddScoped<CrewStore>().AddScoped<CrewReader>().AddScoped<CrewEditor>().AddScoped<TrophyHunt>()
        .AddScoped<SampleCrews>().AddScoped<ISamples, SampleCrews>();

    public static void MapCrews(this IEndpointRouteBuilder routes)
    {
        // The languages lie outside the crew prefix, so they need an area of their own.
        routes.MapArea("/client/api").MapGet("language/crew", (WorldTables tables) => tables.All<LanguageInfo>("people/crew-languages"));

        var crews = routes.MapArea("/client/api/crew");
        crews.MapGet("", (string? filter, int take, int skip, CrewReader reader) => reader.List(filter, take, skip));
        crews.MapGet("top", (string? filter, int take, int skip, DateTime? date, CrewReader reader) =>
            reader.Top(filter, take, skip, date));
        // The long constraint keeps this route apart from words in the same place, such as top or
        // invitations.
        crews.MapGet("{id:long}", (long id, CrewReader reader) => reader.Describe(id));
        crews.MapGet("{id:long}/members/top-list", (long id, CrewReader reader) => reader.GetTopMembers(id));
        // Goes from the caller to his membership and from there to the chat. Without a membership
        // the id is null, and the refusal is thrown before ChatOf runs.
        crews.MapGet("my/chat", (CrewStore store, ChatReader chats, Caller caller) =>
            chats.Describe(store.ChatOf(store.MembershipOf(caller.Id)?.CrewId ?? throw Refusal.NotFound("Your crew"))));
        crews.MapGet("invitations", (Session session, Caller caller) =>
            session.Values<long>($"select crew from crew_invitations where person = {caller.Id} order by crew"));
        crews.MapGet("{id:long}/requests", (long id, CrewEditor editor, Profiles profiles) => editor.GetRequests(id, profiles));
        crews.MapGet("{id:long}/invited/groups", (long id, CrewEditor editor) => editor.GetInvited(id));

        // The inner call runs first: Create returns the new id, and Describe shows the crew under
        // it.
        crews.MapPost("", (Body<SaveCrewModel> model, CrewEditor editor, CrewReader reader) => reader.Describe(editor.Create(model)));
        crews.MapPut("{id:long}", (long id, Body<SaveCrewModel> model, CrewEditor editor, CrewReader reader) =>
        {
            editor.Change(id, model);
            return reader.Describe(id);
        });
        // A POST that changes nothing, hence the ReadingOnly mark. No crew id is passed, so the
        // name is compared with those of all crews.
        crews.MapPost("validate", (string? name, CrewEditor editor) => editor.Validate(name)).ReadingOnly();
        crews.MapPost("join", (Body<JoinCrewRequest> request, CrewEditor editor) => editor.Join(request));
        crews.MapPost("leave", (Body<LeaveCrewRequest> request, CrewEditor editor) => editor.Leave(request));
        crews.MapPost("{id:long}/invitations", (long id, Body<List<long>> people, CrewEditor editor) => editor.Invite(id, people));
        // Approve and ignore share one method and differ only in the flag; the requests below work
        // the same way.
        crews.MapPost("{id:long}/invitation/approve", (long id, CrewEditor editor) => editor.AnswerInvitation(id, accepts: true));
        crews.MapPost("{id:long}/invitation/ignore", (long id, CrewEditor editor) => editor.AnswerInvitation(id, accepts: false));
        crews.MapPost("{id:long}/request/{person:long}/approve", (long id, long person, CrewEditor editor) =>
            editor.AnswerRequest(id, person, isWelcome: true));
        crews.MapPost("{id:long}/request/{person:long}/ignore", (long id, long person, CrewEditor editor) =>
            editor.AnswerRequest(id, person, isWelcome: false));
        // Numbers outside 1 to 5 don't match the route. This matters because the cast would turn
        // any int into a CrewRole without complaint.
        crews.MapPost("{id:long}/member/{person:long}/role/{role:int:range(1,5)}", (long id, long person, int role, CrewEditor editor) =>
            editor.SetRole(id, person, (CrewRole)role));
        crews.MapDelete("{id:long}/member/{person:long}", (long id, long person, CrewEditor editor) => editor.Remove(id, person));
        crews.MapPost("{id:long}/message-of-day", (long id, Body<string> message, CrewEditor editor) =>
            editor.SetMessageOfDay(id, message));
    }
}
