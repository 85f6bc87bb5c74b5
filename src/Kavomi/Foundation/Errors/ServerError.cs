using Newtonsoft.Json;

namespace Common;

/// <summary>What the message of a failed backend answer holds, where the server gave a reason.</summary>
public class ServerError
{
    public string? ErrorCode { get; set; }

    /// <summary>Null when there was no answer, or none with a reason.</summary>
    public static string? ReadCode(string? answer)
    {
        try
        {
            return answer is null ? null : JsonConvert.DeserializeObject<ServerError>(answer)?.ErrorCode;
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
