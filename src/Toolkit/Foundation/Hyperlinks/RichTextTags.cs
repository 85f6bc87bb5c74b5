using System.Text.RegularExpressions;

namespace Common.Hyperlinks;

/// <summary>Knows the tags that a label understands, and takes them out of texts that other people wrote.</summary>
public static partial class RichTextTags
{
    public const string TAGS_REGEX =
        @"<\/?align.*?>|<\/?allcaps>|<\/?alpha.*?>|<\/?b>|<\/?b=.*?>|<\/?color.*?>|<\/?cspace.*?>|<\/?font.*?>|<\/?font-weight.*?>"
        + @"|<\/?gradient.*?>|<\/?i>|<\/?indent.*?>|<\/?line-height.*?>|<\/?line-indent.*?>|<\/?line-indent.*?>|<\/?link.*?>"
        + @"|<\/?lowercase>|<\/?margin.*?>|<\/?mark.*?>|<\/?mspace.*?>|<\/?nobr>|<\/?noparse>|<\/?page>|<\/?pos.*?>|<\/?rotate.*?>"
        + @"|<\/?s>|<\/?size.*?>|<\/?smallcaps>|<\/?space.*?>|<\/?sprite.*?>|<\/?style.*?>|<\/?sup>|<\/?u>|<\/?uppercase>"
        + @"|<\/?voffset.*?>|<\/?width.*?>";

    /// <summary>Other spellings that a label takes for tags.</summary>
    private const string LOOSE_TAGS_REGEX = @"|<\/?(b|i|u|s|nobr|br)[ =][^<>]*>|<br>|<#[0-9a-f]{3,8}(\/[0-9]+)?>";

    /// <summary>Repeats, since taking out a tag can leave another one: "&lt;&lt;b&gt;b&gt;".</summary>
    public static string Remove(string text)
    {
        while (true)
        {
            var stripped = Tags().Replace(text, "");
            if (stripped.Length == text.Length) return text;

            text = stripped;
        }
    }

    /// <summary>For names and texts of other people inside ours: no tag and no new line begins with this invisible letter.</summary>
    public static string Escape(string text) => text.Replace("<", "<\u2060");

    [GeneratedRegex(TAGS_REGEX + LOOSE_TAGS_REGEX, RegexOptions.IgnoreCase | RegexOptions.Singleline)]
    private static partial Regex Tags();
}
