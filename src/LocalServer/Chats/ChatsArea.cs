using LocalServer.Web;
using Ravura.Models.ClientServer.Chat;

namespace LocalServer.Chats;

/// <summary>Chats between people.</summary>
public static class ChatsArea
{
    public static void MapChats(this IEndpointRouteBuilder routes)
    {
        var chats = routes.MapArea("/chats/api");
        chats.MapGet("chat/my", () => new List<ChatShortInfo>());
        chats.MapGet("chat/message/unread/count", () => 0);
    }
}
