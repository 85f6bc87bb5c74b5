using System.Globalization;
using LocalServer.Web;

namespace LocalServer.Safety;

/// <summary>
/// Keeps what others see short enough to be sent to each of them. The app's own limits are lower; it counts a mention as one word.
/// </summary>
public static class TextLength
{
    public const int NAME = 100;
    public const int STORY = 2000;

    /// <summary>Of a video. A draft keeps each tag as a link, and an emoji may be a dozen characters.</summary>
    public const int DESCRIPTION = 20_000;

    private const int MOST_LINKS = 20;
    private const int LONGEST_LETTER = 16;

    /// <summary>An emoji is one letter for whoever types it, however many characters it has.</summary>
    public static bool Fits(string text, int longest) => text.Length <= longest
        || text.Length <= longest * LONGEST_LETTER && new StringInfo(text).LengthInTextElements <= longest;

    public static void Require(string? text, int longest)
    {
        if (text is not null && !Fits(text, longest)) throw Refusal.Invalid("TextTooLong", $"Use at most {longest} characters.");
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
