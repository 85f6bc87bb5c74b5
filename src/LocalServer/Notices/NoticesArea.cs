/*
 * Registers the notice services, one instance per scope, and maps two routes: a GET that
 * NoticeReader answers with the list, and a PUT by which NoticeBoard marks the given ids as read.
 */
using LocalServer.Web;
using LocalServer.World;
using Microsoft.AspNetCore.Mvc;

namespace LocalServer.Notices;

/// <summary>What happened while somebody was away.</summary>
public static class NoticesArea
{
    public static IServiceCollection AddNotices(this IServiceCollection services) =>
        services.AddScoped<NoticeBoard>().AddScoped<NoticeReader>().AddScoped<ISamples, SampleNotices>();

    public static void MapNotices(this IEndpointRouteBuilder routes)
    {
        var notices = routes.MapArea("/notices/api");
        // The name is given explicitly because a C# parameter can't be called $top.
        notices.MapGet("notifications", ([FromQuery(Name = "$top")] int? top, NoticeReader reader) => Answers.InJson(reader.List(top)));
        notices.MapPut("notifications/mark-as-read", (Body<List<long>> ids, NoticeBoard board) => board.MarkAsRead(ids.Value));
    }
}
