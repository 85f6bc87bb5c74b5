using LocalServer.Web;

namespace LocalServer.Safety;

/// <summary>
/// Keeps what others see short enough to be sent to each of them. The app's own limits are lower; it counts a mention as one word.
/// </summary>
public static class TextLength
{
    public const int NAME = 100;
    public const int STORY = 2000;

    public static void Require(string? text, int longest)
    {
        if (text?.Length > longest) throw Refusal.Invalid("TextTooLong", $"Use at most {longest} characters.");
    }
}
