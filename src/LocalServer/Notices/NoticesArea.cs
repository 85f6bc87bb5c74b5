using LocalServer.Web;

namespace LocalServer.Notices;

/// <summary>What happened while somebody was away.</summary>
public static class NoticesArea
{
    public static void MapNotices(this IEndpointRouteBuilder routes)
    {
        var notices = routes.MapArea("/notices/api");
        notices.MapGet("notifications", () => Array.Empty<object>());
    }
}
