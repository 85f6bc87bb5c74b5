using LocalServer.Web;

namespace LocalServer.Safety;

/// <summary>
/// Keeps what others see short enough to be sent to each of them. The app's own limits are lower; it counts a mention as one word.
/// </summary>
public static class TextLength
{
    public const int NAME = 100;
    public const int STORY = 2000;

    private const int MOST_LINKS = 20;

    public static void Require(string? text, int longest)
    {
        if (text?.Length > longest) throw Refusal.Invalid("TextTooLong", $"Use at most {longest} characters.");
    }

    /// <param name="links">Addresses by the names of their kinds.</param>
    public static void RequireLinks(Dictionary<string, string>? links)
    {
        if (links?.Count > MOST_LINKS) throw Refusal.Invalid("TooManyLinks", $"Use at most {MOST_LINKS} links.");
        foreach (var (name, address) in links ?? [])
        {
            Require(name, NAME);
            Require(address, STORY);
        }
    }
}
