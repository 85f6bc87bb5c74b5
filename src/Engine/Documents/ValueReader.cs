/*
 * Parses attribute text through one delegate per type, built by Make at first need and kept in
 * PARSERS. Read strips Nullable, lets the current look replace names for the types in NAMED, then
 * runs the delegate; CanRead asks for the same delegate without running it. Make handles some
 * types itself, builds arrays from the parser of their items, and leaves the rest to their own
 * IParsable.
 */
using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using System.Reflection;

namespace Engine.Documents;

/// <summary>Turns the text of an attribute into a value of the member's type.</summary>
internal static class ValueReader
{
    /// <summary>
    /// Null is kept as well, so a type without a parser is not examined again.
    /// </summary>
    private static readonly ConcurrentDictionary<Type, Func<string, object>?> PARSERS = new();

    /// <summary>Values for which a document can write a name that the look defines.</summary>
    private static readonly HashSet<Type> NAMED =
    [
        typeof(int), typeof(float), typeof(double), typeof(Vector2), typeof(Color), typeof(UI.Corners), typeof(UI.Padding),
        typeof(UI.Shadow), typeof(Tweens.Ease),
    ];

    public static bool CanRead(Type type) => ParserOf(Nullable.GetUnderlyingType(type) ?? type) is not null;

    public static object Read(string text, Type type)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        // Goes by the whole type: the items of a Color[] reach their parser without this step, so
        // names are not looked up for them.
        if (NAMED.Contains(type)) text = UI.Look.Current.Resolve(text);
        var parse = ParserOf(type) ?? throw new FormatException($"a {type.Name} cannot be written as text");
        try
        {
            return parse(text);
        }
        catch (Exception exception) when (exception is FormatException or OverflowException or ArgumentException)
        {
            // Gives the bare exception from Numbers a message too. The text quoted is the one
            // after Resolve.
            throw new FormatException($"'{text}' is no {type.Name}");
        }
    }

    private static Func<string, object>? ParserOf(Type type) => PARSERS.GetOrAdd(type, static key => Make(key));

    private static Func<string, object>? Make(Type type)
    {
        if (type == typeof(string)) return static text => text;
        if (type == typeof(bool)) return static text => bool.Parse(text);
        if (type == typeof(Vector2)) return static text => Numbers(text, 2) is var n ? new Vector2(n[0], n[1]) : default;
        if (type == typeof(Vector3)) return static text => Numbers(text, 3) is var n ? new Vector3(n[0], n[1], n[2]) : default;
        if (type == typeof(Vector4)) return static text => Numbers(text, 4) is var n ? new Vector4(n[0], n[1], n[2], n[3]) : default;
        if (type == typeof(Quaternion)) return static text => Numbers(text, 4) is var n ? new Quaternion(n[0], n[1], n[2], n[3]) : default;
        // Hyphens go, and spaces become the commas by which Enum.Parse combines names: "top-left
        // bold" is parsed as "topleft,bold".
        if (type.IsEnum) return text => Enum.Parse(type, text.Replace("-", "").Replace(' ', ','), ignoreCase: true);
        if (type.IsArray && ParserOf(type.GetElementType()!) is { } parseItem)
            return text => ReadArray(text, type.GetElementType()!, parseItem);

        var isParsable = type.GetInterfaces().Any(each => each.IsGenericType && each.GetGenericTypeDefinition() == typeof(IParsable<>));
        if (!isParsable) return null;

        // Reflection is needed once to fill in T; the delegate that comes back calls T.Parse
        // directly.
        return typeof(ValueReader).GetMethod(nameof(ParserFor), BindingFlags.NonPublic | BindingFlags.Static)!
            .MakeGenericMethod(type).CreateDelegate<Func<Func<string, object>>>()();
    }

    private static Func<string, object> ParserFor<T>() where T : IParsable<T> => static text => T.Parse(text, CultureInfo.InvariantCulture);

    private static Array ReadArray(string text, Type itemType, Func<string, object> parseItem)
    {
        // Whitespace parts the items, so vectors in an array need commas inside: "1,2 3,4" gives a
        // Vector2[] of two. Blank text gives an empty array.
        var parts = text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
        var array = Array.CreateInstance(itemType, parts.Length);
        for (var i = 0; i < parts.Length; i++) array.SetValue(parseItem(parts[i]), i);
        return array;
    }

    /// <summary>The numbers of a vector; a single one stands for all.</summary>
    private static float[] Numbers(string text, int count)
    {
        var numbers = text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries)
            .Select(part => float.Parse(part, CultureInfo.InvariantCulture)).ToArray();
        if (numbers.Length == 1) return [.. Enumerable.Repeat(numbers[0], count)];
        return numbers.Length == count ? numbers : throw new FormatException();
    }
}
