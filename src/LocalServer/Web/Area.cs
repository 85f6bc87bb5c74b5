using LocalServer.Storage;

namespace LocalServer.Web;

/// <summary>Routes of one host of the backend: each request is one transaction, and what a handler returns becomes the answer.</summary>
public static class Area
{
    private sealed record TransactionKind(bool Writes);

    public static RouteGroupBuilder MapArea(this IEndpointRouteBuilder routes, string path)
    {
        var area = routes.MapGroup(path);
        area.AddEndpointFilter(async (context, next) =>
        {
            var http = context.HttpContext;
            var session = http.RequestServices.GetRequiredService<Session>();
            await session.BeginAsync(Writes(http));
            var answer = await next(context);
            session.Commit();
            return Answers.Of(answer, http.Request);
        });
        return area;
    }

    /// <summary>For a GET that changes something.</summary>
    public static RouteHandlerBuilder Writing(this RouteHandlerBuilder route) => route.WithMetadata(new TransactionKind(true));

    /// <summary>For a POST that only asks.</summary>
    public static RouteHandlerBuilder ReadingOnly(this RouteHandlerBuilder route) => route.WithMetadata(new TransactionKind(false));

    private static bool Writes(HttpContext context) =>
        context.GetEndpoint()?.Metadata.GetMetadata<TransactionKind>()?.Writes ?? !HttpMethods.IsGet(context.Request.Method);
}
