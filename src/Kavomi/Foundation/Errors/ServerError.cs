namespace Common;

/// <summary>What the message of a failed backend answer holds, where the server gave a reason.</summary>
public class ServerError
{
    public string? ErrorCode { get; set; }
}
