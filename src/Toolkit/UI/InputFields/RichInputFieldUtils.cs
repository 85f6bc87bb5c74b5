using System.Text.RegularExpressions;
using Common.Hyperlinks;
using Ravura.Models.VideoServer;
using Ravura.VideoServer;

namespace UIManaging.Common.InputFields;

/// <summary>How mentions and hashtags are written into texts, and how rich input fields know them.</summary>
public static partial class RichInputFieldUtils
{
    public const string MENTION_PATTERN = """<link="mention:([0-9]+)"><style="Mention">(@[\w-._@+]+)</style></link>""";
    public const string HASHTAG_PATTERN = """<link="hashtag:([0-9]+)"><b>(#\w{1,25})</b></link>""";

    private const string WORD_JOINER = "\u2060";
    private const string MENTION_LINK_PATTERN = """<link="mention:([0-9]+)">\s*(.+?)\s*</link>""";

    /// <summary>The text without its tags; what a link shows stays.</summary>
    public static string GetParsedText(string input) => Tags().Replace(input, "");

    public static TextBinding GetHashtagBindingData(HashtagInfo hashtagInfo)
    {
        var name = "#" + hashtagInfo.Name;
        return TextBindings.Current.Add(name, $"""<link="hashtag:{hashtagInfo.Id}"><b>{name}</b></link>""");
    }

    public static TextBinding GetMentionBindingData(Mention mention)
    {
        var name = "@" + Unsafe().Replace(RichTextTags.Remove(mention.Name), "").ToLowerInvariant();
        return TextBindings.Current.Add(name, $"""<link="mention:{mention.GroupId}"><style="Mention">{name}</style></link>""");
    }

    /// <summary>Makes the links of a stored text known, so that fields show them as tags again.</summary>
    public static void AddBindingsFromText(string? text)
    {
        if (string.IsNullOrEmpty(text)) return;

        foreach (var match in StoredMentions().Matches(text).Concat(StoredHashtags().Matches(text)))
        {
            if (long.TryParse(match.Groups[1].ValueSpan, out _)) TextBindings.Current.Add(match.Groups[2].Value, match.Value);
        }
    }

    /// <summary>
    /// Mentions as "@" and the user's id, hashtags as "#" and the tag. What the user typed stays, also in angle brackets: an invisible
    /// letter keeps "See you @8" from being a mention, and "1st" behind a mention from being a part of its id.
    /// </summary>
    public static string ToPublishedText(string text)
    {
        text = TypedNumbers().Replace(Marks().Replace(text, ""), WORD_JOINER);
        return StoredHashtags().Replace(MentionLinks().Replace(text, "@$1"), "$2");
    }

    /// <summary>Where a typed number begins that readers would take for the id of a mention, or for its end.</summary>
    [GeneratedRegex("(?<=@|</style></link>)(?=[0-9])")]
    private static partial Regex TypedNumbers();

    [GeneratedRegex(RichTextTags.TAGS_REGEX)]
    private static partial Regex Tags();

    /// <summary>Room, and what could begin a tag of somebody's own.</summary>
    [GeneratedRegex(@"[\s<>]+")]
    private static partial Regex Unsafe();

    [GeneratedRegex(MENTION_PATTERN, RegexOptions.Multiline)]
    private static partial Regex StoredMentions();

    [GeneratedRegex(HASHTAG_PATTERN, RegexOptions.Multiline)]
    private static partial Regex StoredHashtags();

    /// <summary>Fields mark with them what is too long.</summary>
    [GeneratedRegex("<mark=[^>]*>|</mark>")]
    private static partial Regex Marks();

    [GeneratedRegex(MENTION_LINK_PATTERN)]
    private static partial Regex MentionLinks();
}
