using LocalServer.Identity;
using LocalServer.Storage;
using Microsoft.AspNetCore.Authorization;
using Microsoft.AspNetCore.Routing.Patterns;

namespace LocalServer.Web;

/// <summary>Runs around the handlers of an area.</summary>
public delegate ValueTask<object?> Filter(EndpointFilterInvocationContext context, EndpointFilterDelegate next);

/// <summary>
/// Routes of one host of the backend: each request is one transaction, and what a handler returns becomes the answer. The code
/// that fits a handler to its route is made when the route is first asked for; making it for all would hold up the first answer.
/// </summary>
public sealed class Area
{
    private readonly RouteGroupBuilder _routes;
    private readonly List<Filter> _filters;

    private Area(RouteGroupBuilder routes, List<Filter> filters) => (_routes, _filters) = (routes, filters);

    public Area(IEndpointRouteBuilder routes, string path) : this(routes.MapGroup(path), [AnswerOnceAsync])
    {
    }

    public Area AllowAnonymous()
    {
        _routes.WithMetadata(new AllowAnonymousAttribute());
        return this;
    }

    public Area AddFilter(Filter filter)
    {
        _filters.Add(filter);
        return this;
    }

    public Area MapGroup(string path) => new(_routes.MapGroup(path), _filters);

    public IEndpointConventionBuilder MapGet(string path, Delegate handler) => Map([HttpMethods.Get], path, handler);

    public IEndpointConventionBuilder MapPost(string path, Delegate handler) => Map([HttpMethods.Post], path, handler);

    public IEndpointConventionBuilder MapPut(string path, Delegate handler) => Map([HttpMethods.Put], path, handler);

    public IEndpointConventionBuilder MapPatch(string path, Delegate handler) => Map([HttpMethods.Patch], path, handler);

    public IEndpointConventionBuilder MapDelete(string path, Delegate handler) => Map([HttpMethods.Delete], path, handler);

    public IEndpointConventionBuilder Map(string[] methods, string path, Delegate handler)
    {
        var run = new Lazy<RequestDelegate>(() => Fit(handler));
        return _routes.MapMethods(path, methods, context => run.Value(context)).WithMetadata(handler.Method);
    }

    private RequestDelegate Fit(Delegate handler)
    {
        var endpoint = new RouteEndpointBuilder(null, RoutePatternFactory.Parse(""), 0);
        foreach (var filter in _filters) endpoint.FilterFactories.Add((_, next) => context => filter(context, next));
        return RequestDelegateFactory.Create(handler, new RequestDelegateFactoryOptions
        {
            ServiceProvider = ((IEndpointRouteBuilder)_routes).ServiceProvider,
            EndpointBuilder = endpoint,
            DisableInferBodyFromParameters = true,
            // A value that can't be read is refused like any other.
            ThrowOnBadRequest = true,
        }).RequestDelegate;
    }

    private static async ValueTask<object?> AnswerOnceAsync(EndpointFilterInvocationContext context, EndpointFilterDelegate next)
    {
        var repeats = context.HttpContext.RequestServices.GetRequiredService<Repeats>();
        return await repeats.AnswerOnceAsync(context.HttpContext, () => AnswerInTransactionAsync(context, next));
    }

    private static async Task<IResult> AnswerInTransactionAsync(EndpointFilterInvocationContext context, EndpointFilterDelegate next)
    {
        var http = context.HttpContext;
        var session = http.RequestServices.GetRequiredService<Session>();
        await session.BeginAsync(TransactionKind.Of(http).Writes);

        // Looked for first: whoever asks again whether his account is gone is signed in no more.
        var key = http.KeepsAnswers() ? Repeats.KeyOf(http) : null;
        var kept = http.RequestServices.GetRequiredService<KeptAnswers>();
        if (key is not null && kept.Find(key) is { } former)
        {
            session.Commit();
            return former;
        }

        var caller = http.RequestServices.GetRequiredService<Caller>();
        if (http.NeedsCaller() && !http.RequestServices.GetRequiredService<AccountStore>().IsSignedIn(caller.Id, caller.Login))
            throw Refusal.NotSignedIn();

        var answer = Answers.Of(await next(context), http.Request);
        if (key is not null && answer is Answer made) kept.Keep(key, made);
        session.Commit();
        return answer;
    }
}

/// <summary>Whether a route may write, where its method doesn't tell.</summary>
/// <param name="Writes">Into the database.</param>
/// <param name="HasEffect">It makes a difference whether it is done once or twice.</param>
/// <param name="AnswersSecret">The answer must not lie in the database.</param>
public sealed record TransactionKind(bool Writes, bool HasEffect, bool AnswersSecret = false)
{
    public static TransactionKind Of(HttpContext context)
    {
        var isChange = !HttpMethods.IsGet(context.Request.Method);
        return context.GetEndpoint()?.Metadata.GetMetadata<TransactionKind>() ?? new TransactionKind(isChange, isChange);
    }
}

public static class AreaExtensions
{
    public static Area MapArea(this IEndpointRouteBuilder routes, string path) => new(routes, path);

    /// <summary>For a GET that changes something.</summary>
    public static IEndpointConventionBuilder Writing(this IEndpointConventionBuilder route) =>
        route.WithMetadata(new TransactionKind(Writes: true, HasEffect: true));

    /// <summary>For a POST that only asks.</summary>
    public static IEndpointConventionBuilder ReadingOnly(this IEndpointConventionBuilder route) =>
        route.WithMetadata(new TransactionKind(Writes: false, HasEffect: false));

    /// <summary>For a POST that changes nothing in the database, but sends a code or uses one up.</summary>
    public static IEndpointConventionBuilder HandlingCodes(this IEndpointConventionBuilder route) =>
        route.WithMetadata(new TransactionKind(Writes: false, HasEffect: true));

    /// <summary>For a change that answers what nobody else may ever read.</summary>
    public static IEndpointConventionBuilder AnsweringSecret(this IEndpointConventionBuilder route) =>
        route.WithMetadata(new TransactionKind(Writes: true, HasEffect: true, AnswersSecret: true));

    /// <summary>Whoever isn't signed in asks for tokens.</summary>
    public static bool KeepsAnswers(this HttpContext context) =>
        context.NeedsCaller() && TransactionKind.Of(context) is { Writes: true, AnswersSecret: false };
}
