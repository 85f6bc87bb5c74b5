using Newtonsoft.Json;
using UIManaging.Localization;

namespace Common;

/// <summary>What the message of a failed backend answer holds, where the server gave a reason.</summary>
public class ServerError
{
    /// <summary>The code for a text that others must not read.</summary>
    public const string MODERATION_FAILED = "ModerationFailed";

    /// <summary>The code for a video that the user would send, and that is gone or closed to him.</summary>
    public const string VIDEO_NOT_FOUND = "VideoNotFound";

    private static readonly ServerReasonLocalization REASONS = new();

    public string? ErrorCode { get; set; }

    /// <summary>The reason in words.</summary>
    public string? Message { get; set; }

    public static string? ReadCode(string? answer) => Read(answer)?.ErrorCode;

    /// <summary>In the user's language.</summary>
    public static string? ReadMessage(string? answer) => Read(answer)?.Message is { } reason ? REASONS.GetLocalized(reason) : null;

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

/// <summary>Why the server refuses something, which it says in English.</summary>
public sealed class ServerReasonLocalization : LocalizationMapping;
