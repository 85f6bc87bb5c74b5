using Newtonsoft.Json;

namespace Common;

/// <summary>What the message of a failed backend answer holds, where the server gave a reason.</summary>
public class ServerError
{
    /// <summary>The code for a text that others must not read.</summary>
    public const string MODERATION_FAILED = "ModerationFailed";

    /// <summary>The code for a video that the user would send, and that is gone or closed to him.</summary>
    public const string VIDEO_NOT_FOUND = "VideoNotFound";

    public string? ErrorCode { get; set; }

    /// <summary>The reason in words.</summary>
    public string? Message { get; set; }

    public static string? ReadCode(string? answer) => Read(answer)?.ErrorCode;

    public static string? ReadMessage(string? answer) => Read(answer)?.Message;

    /// <summary>Null when there was no answer, or none with a reason.</summary>
    private static ServerError? Read(string? answer)
    {
        try
        {
            return answer is null ? null : JsonConvert.DeserializeObject<ServerError>(answer);
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
