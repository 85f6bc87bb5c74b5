/*
 * Turns the text of a query condition into a function that tells whether a stored JSON record
 * meets it. Parse splits the text into words once, then one method for each level of binding reads
 * them from left to right: ReadAny for "or", ReadAll for "and", ReadOne for a bracket, a function
 * or a comparison. They share one position in the words, so each has to consume exactly what it
 * understands. The functions they build run later, once per record, and look members up through
 * Find.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using LocalServer.Web;
using Newtonsoft.Json.Linq;

namespace LocalServer.Manager;

/// <summary>Conditions such as "Id gt 5 and (contains(tolower(Name),'boat') or Group/Id eq 2)".</summary>
public sealed partial class EntityFilter
{
    /// <summary>Each bracket within another takes a piece of the stack, and the server ends when none is left.</summary>
    private const int DEEPEST = 100;

    private readonly string[] _words;
    private int _next;
    private int _depth;

    private EntityFilter(string text) => _words = [.. Words().Matches(text).Select(match => match.Value)];

    public static Func<JObject, bool> Parse(string text)
    {
        var filter = new EntityFilter(text);
        var condition = filter.ReadAny();
        // Words left over mean that the text holds more than one condition, as in "Id eq 5 6",
        // where the 6 remains.
        return filter._next == filter._words.Length ? condition : throw Unreadable();
    }

    /// <summary>A member, or the member of a member, whatever the case of its name.</summary>
    public static JToken? Find(JToken entity, string path)
    {
        JToken? found = entity;
        // Once a step meets something that is no object, or lacks the name, the result is null and
        // stays so for the rest of the path.
        foreach (var name in path.Split('/')) found = (found as JObject)?.GetValue(name, StringComparison.OrdinalIgnoreCase);
        return found;
    }

    private static Refusal Unreadable() => Refusal.Invalid("InvalidQuery", "The query can't be read.");

    private string Read() => _next < _words.Length ? _words[_next++] : throw Unreadable();

    private bool Skip(string word)
    {
        if (_next >= _words.Length || !_words[_next].Equals(word, StringComparison.OrdinalIgnoreCase)) return false;
        _next++;
        return true;
    }

    private Func<JObject, bool> ReadAny()
    {
        var first = ReadAll();
        while (Skip("or"))
        {
            // The copy in left is needed: a lambda holds the variable and not its value, so one
            // that used first would end up calling itself.
            var (left, right) = (first, ReadAll());
            first = entity => left(entity) || right(entity);
        }
        return first;
    }

    /// <summary>
    /// Binds tighter than "or", because ReadAny calls this for either side: "A or B and C" means A
    /// or (B and C).
    /// </summary>
    private Func<JObject, bool> ReadAll()
    {
        var first = ReadOne();
        while (Skip("and"))
        {
            var (left, right) = (first, ReadOne());
            first = entity => left(entity) && right(entity);
        }
        return first;
    }

    private Func<JObject, bool> ReadOne()
    {
        if (Skip("("))
        {
            // Subtracting on the way out makes this count nested brackets only: 100 within each
            // other pass, one more is refused, and those side by side don't add up.
            if (++_depth > DEEPEST) throw Unreadable();
            var inner = ReadAny();
            _depth--;
            return Skip(")") ? inner : throw Unreadable();
        }

        var word = Read();
        if (Skip("(")) return ReadFunction(word);

        var (compare, value) = (Read(), ReadValue());
        return entity => Compare(Find(entity, word), value, compare);
    }

    private Func<JObject, bool> ReadFunction(string name)
    {
        var ignoresCase = Skip("tolower");
        if (ignoresCase && !Skip("(")) throw Unreadable();
        var path = Read();
        // The closing bracket is due only where tolower opened one, the comma in both cases.
        if (ignoresCase && !Skip(")") || !Skip(",")) throw Unreadable();
        var text = (string?)ReadValue() ?? "";
        if (!Skip(")")) throw Unreadable();

        var comparison = ignoresCase ? StringComparison.OrdinalIgnoreCase : StringComparison.Ordinal;
        return entity => Find(entity, path) is JValue { Value: not null } member && (string)member! is var value && name.ToLowerInvariant() switch
        {
            "contains" => value.Contains(text, comparison),
            "startswith" => value.StartsWith(text, comparison),
            "endswith" => value.EndsWith(text, comparison),
            _ => throw Unreadable(),
        };
    }

    /// <summary>
    /// Quotes are still on the word here, so '5' is text and 5 a number, and 'it''s' becomes it's.
    /// Times come last, after a word has failed as a number.
    /// </summary>
    private JValue ReadValue() => Read() switch
    {
        "null" => JValue.CreateNull(),
        "true" => new JValue(true),
        "false" => new JValue(false),
        ['\'', .., '\''] text => new JValue(text[1..^1].Replace("''", "'")),
        var number when double.TryParse(number, CultureInfo.InvariantCulture, out var value) => new JValue(value),
        var time when DateTime.TryParse(time, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal, out var value) =>
            new JValue(value),
        _ => throw Unreadable(),
    };

    private static bool Compare(JToken? member, JValue value, string operation)
    {
        // A missing member counts as null: "Group/Id eq null" matches a record without a Group,
        // and "ne null" doesn't.
        if (member is not JValue { Value: not null } known || value.Value is null)
            return (member is null or { Type: JTokenType.Null }) == (value.Value is null) == (operation == "eq");

        var order = Order(known, value);
        return operation.ToLowerInvariant() switch
        {
            "eq" => order == 0,
            "ne" => order != 0,
            "gt" => order > 0,
            "ge" => order >= 0,
            "lt" => order < 0,
            "le" => order <= 0,
            _ => throw Unreadable(),
        };
    }

    private static int Order(JValue known, JValue value)
    {
        try
        {
            // ReadValue makes every number a double, while JSON may hold a whole number or text,
            // so the member is brought to double as well.
            return value.Type == JTokenType.Float ? ((double)known).CompareTo((double)value) : known.CompareTo(value);
        }
        catch (Exception exception) when (exception is FormatException or ArgumentException or InvalidCastException or OverflowException)
        {
            // A name, say, is no number.
            throw Unreadable();
        }
    }

    [GeneratedRegex(@"'(?:[^']|'')*'|[(),]|[^\s(),']+")]
    private static partial Regex Words();
}
