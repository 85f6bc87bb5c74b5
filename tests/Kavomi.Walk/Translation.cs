using System.Text.RegularExpressions;
using Engine.Files;
using UIManaging.Localization;

namespace Kavomi.Walk;

/// <summary>Walks speak English, whatever language they run in. This tells what a text on the screen says in English.</summary>
internal sealed partial class Translation
{
    private static readonly Dictionary<string, Translation> OPENED = [];

    private readonly Dictionary<string, string> _shown;
    private readonly Dictionary<string, string> _english;
    private readonly ILookup<string, string> _texts;
    private readonly (Regex Shown, string English)[] _formats;
    private readonly Dictionary<string, string[]> _known = [];

    private Translation(string language)
    {
        var texts = new TextTable(ContentFolder.PathOf("texts"));
        (_shown, _english) = (texts.In(language), texts.In(TextTable.ENGLISH));
        _texts = _shown.SelectMany(text => text.Value.Split('|').Zip(_english[text.Key].Split('|'))) // one term names all ranks
            .ToLookup(text => WithoutTags(text.First), text => WithoutTags(text.Second));
        _formats =
        [
            .. _shown.Where(text => Placeholder().IsMatch(text.Value))
                .Select(text => (ToPattern(WithoutTags(text.Value)), WithoutTags(_english[text.Key]))),
            (TextWithNumber(), "{0}{1}"),
        ];
    }

    /// <summary>Such as "de", for any walk. Null stands for English.</summary>
    public static string? Choice => Environment.GetEnvironmentVariable("IN") is { Length: > 0 } language ? language : null;

    public static bool Says(string? shown, string english) => shown is not null && ToEnglish(shown).Contains(english);

    /// <summary>A label that names its term says only that, though others may be written alike.</summary>
    public static string[] ToEnglish(Label label) =>
        Current is { } own && label.GetComponent<LocalizedText>() is { Term: var term } && own._shown.GetValueOrDefault(term) == label.Text
            ? [WithoutTags(own._english[term])]
            : ToEnglish(label.ShownText);

    /// <summary>Several texts can be the same in a language that differ in English. What isn't the program's own stays as it is.</summary>
    public static string[] ToEnglish(string shown) => Current?.Find(shown) ?? [shown];

    /// <summary>Null in English.</summary>
    private static Translation? Current
    {
        get
        {
            var language = Terms.Current.Language;
            if (language == TextTable.ENGLISH) return null;

            return OPENED.TryGetValue(language, out var known) ? known : OPENED[language] = new Translation(language);
        }
    }

    private string[] Find(string shown) => _known.TryGetValue(shown, out var known) ? known : _known[shown] =
    [
        shown, .. _texts[shown],
        .. _formats.SelectMany(format => format.Shown.Match(shown) is { Success: true } match ? Fill(format.English, match) : []),
    ];

    /// <summary>What stands in a placeholder can be a text of the program, too.</summary>
    private IEnumerable<string> Fill(string format, Match match) => match.Groups.Values.Skip(1).Aggregate(
        (IEnumerable<string>)[format],
        (texts, part) => texts.SelectMany(text => Find(part.Value).Select(english => text.Replace($"{{{part.Name[1..]}}}", english))));

    /// <summary>A group's name can't be a mere 0, since that is the whole text.</summary>
    private static Regex ToPattern(string format) => new(
        $"^{Placeholder().Replace(Regex.Escape(format), "(?<_$1>.+)")}$", RegexOptions.Singleline | RegexOptions.CultureInvariant);

    private static string WithoutTags(string text) => Tag().Replace(text, "");

    [GeneratedRegex(@"\\?\{(\d)[^}]*\}")]
    private static partial Regex Placeholder();

    /// <summary>As in "Members 3/20".</summary>
    [GeneratedRegex(@"^(?<_0>.*\p{L})(?<_1>\P{L}+)$", RegexOptions.Singleline)]
    private static partial Regex TextWithNumber();

    [GeneratedRegex("</?[a-z][^>]*>")]
    private static partial Regex Tag();
}
