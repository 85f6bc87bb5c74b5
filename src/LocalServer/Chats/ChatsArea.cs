/*
 * Registers the chat services and binds the HTTP routes under /chats/api/chat to them. Each
 * handler is a thin lambda that takes ids and bodies from the request, hands them to a service and
 * returns that service's result. ChatReader answers the reads of chats and messages, ChatWriter
 * makes the changes, and ChatReports deals with reported messages. Two routes, opening a private
 * chat and posting to one chat, write first and pass the result on to the reader.
 */
using LocalServer.Web;
using LocalServer.World;
using Ravura.Models.ClientServer.Chat;

namespace LocalServer.Chats;

/// <summary>Chats between people.</summary>
public static class ChatsArea
{
    /// <summary>
    /// SampleChats is registered twice: as itself, for code that asks for the class, and as one of
    /// the ISamples. The two registrations yield separate instances within a scope.
    /// </summary>
    public static IServiceCollection AddChats(this IServiceCollection services) => services
        .AddScoped<ChatStore>().AddScoped<ChatReader>().AddScoped<ChatWriter>().AddScoped<ChatReports>()
        .AddScoped<SampleChats>().AddScoped<ISamples, SampleChats>();

    public static void MapChats(this IEndpointRouteBuilder routes)
    {
        var chats = routes.MapArea("/chats/api/chat");
        // The query names skip first, but the reader wants take first. Both are ints, so the
        // compiler would not notice a swap.
        chats.MapGet("my", (int skip, int take, ChatReader reader) => reader.List(take, skip));
        chats.MapGet("{id:long}", (long id, ChatReader reader) => reader.Get(id));
        // Though a GET, this calls the writer to get the id of the chat that the reader then
        // shows, hence the Writing mark.
        chats.MapGet("private/{person:long}", (long person, ChatWriter writer, ChatReader reader) => reader.Get(writer.OpenPrivate(person)))
            .Writing();
        chats.MapPost("", (Body<SaveChatModel> model, ChatWriter writer) => writer.Open(model));
        chats.MapPut("{id:long}", (long id, Body<SaveChatModel> model, ChatWriter writer) => writer.Rename(id, model));
        chats.MapDelete("{id:long}", (long id, ChatWriter writer) => writer.Leave(id));
        chats.MapPost("invites", (Body<InviteMembersModel> model, ChatWriter writer) => writer.Invite(model));

        // A count left out of the query becomes 0, while a missing target goes on as null.
        chats.MapGet("{id:long}/message", (long id, long? target, int? takeOlder, int? takeNewer, ChatReader reader) =>
            reader.ReadAsync(id, target, takeOlder ?? 0, takeNewer ?? 0));
        chats.MapGet("message/unread/count", (ChatReader reader) => reader.CountUnread());
        chats.MapPost("{id:long}/message", (long id, Body<AddMessageModel> message, ChatWriter writer, ChatReader reader) =>
            reader.Find(writer.Post(id, message)));
        chats.MapPost("message", (Body<SendMessageToGroupsModel> message, ChatWriter writer) => writer.Post(message));
        chats.MapDelete("{id:long}/message/{message:long}", (long id, long message, ChatWriter writer) => writer.Delete(id, message));
        chats.MapPost("{id:long}/message/{message:long}/like", (long id, long message, ChatWriter writer) =>
            writer.Like(id, message, likes: true));
        chats.MapDelete("{id:long}/message/{message:long}/like", (long id, long message, ChatWriter writer) =>
            writer.Like(id, message, likes: false));
        // A length outside 0 to 5 does not match the route, so it never reaches Mute.
        chats.MapPost("{id:long}/mute/{length:int:range(0,5)}", (long id, int length, ChatWriter writer) => writer.Mute(id, length));

        chats.MapGet("report/reasons", (WorldTables tables) => tables.All<ReportReason>("people/chat-report-reasons"));
        chats.MapGet("{id:long}/reports", (long id, int skip, int take, ChatReports reports) => reports.List(id, take, skip));
        chats.MapPost("{id:long}/report", (long id, Body<ReportMessageModel> report, ChatReports reports) => reports.Add(id, report));
        chats.MapPost("{id:long}/report/{report:long}/hidden/{value:bool}", (long id, long report, bool value, ChatReports reports) =>
            reports.SetHidden(id, report, value));
        chats.MapPost("{id:long}/report/{report:long}/closed/{value:bool}", (long id, long report, bool value, ChatReports reports) =>
            reports.SetClosed(id, report, value));
    }
}
