using System.Text;
using Microsoft.AspNetCore.Http.HttpResults;
using Ravura.Modules.Serialization;

namespace LocalServer.Web;

/// <summary>What is sent back for a request that went well.</summary>
public sealed record Answer(string Type, byte[] Content) : IResult
{
    public Task ExecuteAsync(HttpContext httpContext)
    {
        var response = httpContext.Response;
        response.ContentLength = Content.Length;
        if (Type.Length > 0) response.ContentType = Type;
        return response.Body.WriteAsync(Content, httpContext.RequestAborted).AsTask();
    }
}

/// <summary>Writes what a handler returned in the form that the client asked for: protobuf when it accepts it, else text.</summary>
public static class Answers
{
    private const string PROTOBUF = "application/vnd.google.protobuf";

    private static readonly Serializer SERIALIZER = new();

    public static IResult Of(object? answer, HttpRequest request) => answer switch
    {
        null or EmptyHttpResult => new Answer("", []), // a handler without a result gives the latter
        IResult result => result,
        _ when request.Headers.Accept.ToString().Contains(PROTOBUF, StringComparison.OrdinalIgnoreCase) =>
            new Answer(PROTOBUF, SERIALIZER.SerializeProtobuf(answer)),
        string text => new Answer("text/plain; charset=utf-8", Encoding.UTF8.GetBytes(text)),
        _ => InJson(answer),
    };

    /// <summary>Also for answers that have no protobuf form.</summary>
    public static IResult InJson(object answer) => OfJson(SERIALIZER.SerializeToJson(answer));

    public static IResult OfJson(string json) => new Answer("application/json; charset=utf-8", Encoding.UTF8.GetBytes(json));
}
