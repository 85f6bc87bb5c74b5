using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Ravura.Results;

namespace Extensions;

public static class ResultExtensions
{
    /// <summary>The error code that the server put into the message; empty for texts of gateways and time-outs, which have none.</summary>
    public static string GetErrorCodeFromErrorMessage(this Result result)
    {
        if (ReadObject(result.ErrorMessage) is not { } message) return "";

        var code = (message["errorCode"] as JValue)?.Value as string;
        return string.IsNullOrEmpty(code) ? (message["ErrorCode"] as JValue)?.Value as string ?? "" : code;
    }

    private static JObject? ReadObject(string? text)
    {
        try
        {
            return string.IsNullOrEmpty(text) ? null : JToken.Parse(text) as JObject;
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
