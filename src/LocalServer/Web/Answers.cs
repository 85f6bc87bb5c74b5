using System.Text;
using Ravura.Modules.Serialization;

namespace LocalServer.Web;

/// <summary>Writes what a handler returned in the form that the client asked for: protobuf when it accepts it, else text.</summary>
public static class Answers
{
    private const string PROTOBUF = "application/vnd.google.protobuf";

    private static readonly Serializer SERIALIZER = new();

    public static IResult Of(object? answer, HttpRequest request) => answer switch
    {
        null => Results.Ok(),
        IResult result => result,
        _ when request.Headers.Accept.ToString().Contains(PROTOBUF, StringComparison.OrdinalIgnoreCase) =>
            Results.Bytes(SERIALIZER.SerializeProtobuf(answer), PROTOBUF),
        string text => Results.Text(text),
        _ => InJson(answer),
    };

    /// <summary>Also for answers that have no protobuf form.</summary>
    public static IResult InJson(object answer) => Results.Text(SERIALIZER.SerializeToJson(answer), "application/json", Encoding.UTF8);
}
