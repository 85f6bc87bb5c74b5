using System.Text.RegularExpressions;
using UIManaging.Localization;

namespace Common.Hyperlinks;

/// <summary>Turns the mentions and hashtags of a stored text into links that a label shows.</summary>
public static partial class HyperlinkParser
{
    public const string HASHTAG_REGEX = @"#\w{1,25}";
    public const string MENTION_REGEX = "@([0-9]+)";
    public const string HASHTAG_LINK_FORMAT = "<link=\"hashtag:{0}\"><b>{1}</b></link>";
    public const string MENTION_LINK_FORMAT = "<link=\"mention:{0}\"><style=\"{2}\">@{1}</style></link>";
    public const string SIMPLE_LINK_FORMAT = "<link=\"{0}\">{1}</link>";
    public const string MENTION_STYLE_DEFAULT = "Mention";
    public const string MENTION_STYLE_PINK = "MentionPink";

    /// <summary>Tags that stand in the text show as they were typed, and those in a nickname are taken out: other people wrote them.</summary>
    /// <param name="text">The text as stored: mentions as "@" and a group id, hashtags as "#" and the tag.</param>
    /// <param name="mentions">The nicknames by group id; none for people whom the reader can't visit.</param>
    /// <param name="hashtagToIdMapping">The ids of the hashtags.</param>
    /// <param name="mentionStyle">The text style that mentions are shown in.</param>
    public static string ParseHyperlinks(
        string text, IDictionary<long, string>? mentions, IDictionary<string, long>? hashtagToIdMapping, string mentionStyle)
    {
        text = RichTextTags.Escape(text);
        if (hashtagToIdMapping is not null) text = Hashtags().Replace(text, match => LinkHashtag(match, hashtagToIdMapping));
        if (mentions is not null) text = Mentions().Replace(text, match => LinkMention(match, mentions, mentionStyle));
        return text;
    }

    public static string ParseMentionHyperLink(string name, long id) => string.Format(SIMPLE_LINK_FORMAT, id, name);

    private static string LinkHashtag(Match match, IDictionary<string, long> ids) =>
        ids.TryGetValue(match.Value[1..], out var id) ? string.Format(HASHTAG_LINK_FORMAT, id, match.Value) : match.Value;

    private static string LinkMention(Match match, IDictionary<long, string> nicknames, string style)
    {
        var digits = match.Groups[1].Value;
        if (!long.TryParse(digits, out var id) || !nicknames.TryGetValue(id, out var nickname)) return match.Value;

        return string.IsNullOrEmpty(nickname)
            ? "@" + Terms.Current.Get("MENTION_OF_HIDDEN_USER")
            : string.Format(MENTION_LINK_FORMAT, digits, RichTextTags.Remove(nickname), style);
    }

    [GeneratedRegex(HASHTAG_REGEX)]
    private static partial Regex Hashtags();

    [GeneratedRegex(MENTION_REGEX)]
    private static partial Regex Mentions();
}
