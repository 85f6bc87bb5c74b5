using Ravura.Http;
using System.Net.Mime;
using System.Text.RegularExpressions;
using LocalServer.Identity;
using LocalServer.Storage;
using Microsoft.AspNetCore.Authorization;
using Microsoft.AspNetCore.Http.Features;
using Newtonsoft.Json;
using Ravura.Authorization;

namespace LocalServer.Web;

/// <summary>What holds for every request, whatever it asks.</summary>
public static partial class CommonRules
{
    public static void UseCommonRules(this WebApplication app)
    {
        app.Use(AcceptRepeats);
        app.Use(AnswerRefusals);
        app.Use(KeepWebPagesOut);
        app.Use(DropApiVersion);
        app.Use(DropEmptyParameters);
        app.UseRouting();
        app.Use(RecognizeCaller);
    }

    public static bool NeedsCaller(this HttpContext context) =>
        context.GetEndpoint() is { } endpoint && endpoint.Metadata.GetMetadata<IAllowAnonymous>() is null;

    private static Task AcceptRepeats(HttpContext context, RequestDelegate next)
    {
        context.Response.Headers[Idempotency.SUPPORT_HEADER] = "true";
        return next(context);
    }

    private static async Task AnswerRefusals(HttpContext context, RequestDelegate next)
    {
        try
        {
            await next(context);
        }
        catch (Refusal refusal) when (!context.Response.HasStarted)
        {
            await AnswerAsync(context, refusal);
        }
        catch (BadHttpRequestException bad) when (!context.Response.HasStarted)
        {
            await AnswerAsync(context, new Refusal(bad.StatusCode, "InvalidRequest", "The request can't be read."));
        }
        catch (Exception exception) when (DiskFull.IsReasonOf(exception) && !context.Response.HasStarted)
        {
            await AnswerAsync(context, new Refusal(StatusCodes.Status507InsufficientStorage, "DiskFull",
                "The disk of this server is full. Make some room and try again."));
        }
        catch (Exception exception) when (!context.Response.HasStarted && !context.RequestAborted.IsCancellationRequested)
        {
            // The path alone: queries and bodies may hold what nobody else should read.
            context.RequestServices.GetRequiredService<ILoggerFactory>().CreateLogger("LocalServer")
                .LogError(exception, "{Method} {Path} failed", context.Request.Method, context.Request.Path);
            await AnswerAsync(context,
                new Refusal(StatusCodes.Status500InternalServerError, "Unexpected", "Something went wrong. Try again."));
        }
    }

    private static Task AnswerAsync(HttpContext context, Refusal refusal)
    {
        context.Response.StatusCode = refusal.Status;
        // Some requests of the client show the reason phrase and never read the body.
        context.Features.Get<IHttpResponseFeature>()!.ReasonPhrase = NotPlainText().Replace(refusal.Message, "?");
        context.Response.ContentType = MediaTypeNames.Application.Json;
        return context.Response.WriteAsync(JsonConvert.SerializeObject(
            refusal.Answer ?? new { refusal.Status, refusal.ErrorCode, refusal.Message, RequestId = context.TraceIdentifier }));
    }

    /// <summary>A page in a browser could reach a loopback address, under its own name for it too.</summary>
    private static Task KeepWebPagesOut(HttpContext context, RequestDelegate next)
    {
        var request = context.Request;
        var isOwnHost = request.Host.Host is "127.0.0.1" or "localhost" && request.Host.Port == context.Connection.LocalPort;
        var isFromPage = request.Headers.Origin.Count > 0 || request.Headers["Sec-Fetch-Site"] is { Count: > 0 } site && site != "none";
        if (!isOwnHost || isFromPage) throw Refusal.NotAllowed("Web pages can't use this server.");

        return next(context);
    }

    /// <summary>Some addresses carry the client's version in front ("/1.27/auth/…"); the routes are the same.</summary>
    private static Task DropApiVersion(HttpContext context, RequestDelegate next)
    {
        var path = context.Request.Path.Value!;
        if (ApiVersion().Match(path) is { Success: true } version) context.Request.Path = path[version.Length..];
        return next(context);
    }

    /// <summary>The client writes parameters that it leaves open without a value.</summary>
    private static Task DropEmptyParameters(HttpContext context, RequestDelegate next)
    {
        if (context.Request.QueryString.HasValue)
            context.Request.Query = new QueryCollection(
                context.Request.Query.Where(item => !string.IsNullOrEmpty(item.Value)).ToDictionary(StringComparer.OrdinalIgnoreCase));
        return next(context);
    }

    private static Task RecognizeCaller(HttpContext context, RequestDelegate next)
    {
        const string bearer = "Bearer ";
        var header = context.Request.Headers.Authorization.ToString();
        var caller = context.RequestServices.GetRequiredService<Caller>();
        caller.Device = context.Request.Headers[AuthService.DEVICE_ID_HEADER].ToString();
        caller.Language = context.Request.Headers.AcceptLanguage.ToString();
        if (header.StartsWith(bearer, StringComparison.OrdinalIgnoreCase)
            && context.RequestServices.GetRequiredService<AccessTokens>().ReadOwner(header[bearer.Length..]) is { } owner)
        {
            (caller.Id, caller.Login) = owner;
        }

        if (context.NeedsCaller() && !caller.IsKnown) throw Refusal.NotSignedIn();
        return next(context);
    }

    [GeneratedRegex(@"^/\d+\.\d+(?=/)")]
    private static partial Regex ApiVersion();

    [GeneratedRegex("[^ -~]")]
    private static partial Regex NotPlainText();
}
