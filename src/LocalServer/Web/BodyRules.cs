using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;
using LocalServer.Safety;
using Microsoft.AspNetCore.Http.Features;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace LocalServer.Web;

/// <summary>What holds for every body, however deep: no gaps in lists, no endless texts, no numbers that an enumeration lacks.</summary>
public static class BodyRules
{
    /// <summary>As much as the longest of all texts may have; most have stricter rules of their own.</summary>
    private const int LONGEST_TEXT = TextLength.DESCRIPTION;

    /// <summary>More than the longest level has. Each may need an id, while everybody else waits to write.</summary>
    private const int MOST_RECORDS = 10_000;

    private static readonly ConcurrentDictionary<Type, Member[]> MEMBERS = new();

    private sealed record Member(PropertyInfo Property, bool IsRequired);

    public static Refusal Unreadable() => Refusal.Invalid("InvalidBody", "The request can't be read.");

    /// <summary>A member that the client's records leave optional, and a route cannot do without.</summary>
    public static T Required<T>(this T? member) where T : class => member ?? throw Unreadable();

    /// <summary>A member of a body that has no record of its own; null where it is absent.</summary>
    public static T? Read<T>(this JToken? body, string name)
    {
        try
        {
            var value = (body as JObject)?[name] is { } member ? member.ToObject<T>() : default;
            return Allow(value) ? value : throw Unreadable();
        }
        catch (Exception exception) when (IsAboutForm(exception))
        {
            throw Unreadable();
        }
    }

    /// <summary>Looks at the text itself, since reading so many would take gigabytes.</summary>
    public static bool HasTooMany(ReadOnlySpan<char> json) => json.Count('{') + json.Count('[') > MOST_RECORDS;

    /// <summary>The last piece of the address as it was typed; routes decode all of it but the slashes.</summary>
    public static string ReadLastPiece(this HttpRequest request)
    {
        var path = request.HttpContext.Features.Get<IHttpRequestFeature>()!.RawTarget.Split('?')[0];
        return Uri.UnescapeDataString(path[(path.LastIndexOf('/') + 1)..]);
    }

    /// <summary>Empty where the body is of another kind.</summary>
    public static async Task<IFormCollection> ReadFieldsAsync(this HttpRequest request)
    {
        try
        {
            return request.HasFormContentType ? await request.ReadFormAsync() : FormCollection.Empty;
        }
        catch (Exception exception) when (exception is InvalidDataException or IOException and not BadHttpRequestException)
        {
            throw Unreadable();
        }
    }

    public static bool IsAboutForm(Exception exception) =>
        exception is JsonException or FormatException or OverflowException or ArgumentException or InvalidCastException;

    public static bool Allow(object? value) => value switch
    {
        null or byte[] => true,
        JToken loose => !loose.SelectTokens("$..[*]").Any(item => item.Type == JTokenType.Null),
        string text => text.Length <= LONGEST_TEXT,
        Enum number => IsKnown(number),
        float or double => double.IsFinite(Convert.ToDouble(value)),
        IEnumerable<string?> texts => texts.All(Allow),
        Dictionary<string, string> texts => texts.Keys.Concat(texts.Values).All(Allow),
        IDictionary entries => Allow(entries.Values),
        IEnumerable items => items.Cast<object?>().All(item => item is not null && Allow(item)),
        ValueType => true,
        _ => MEMBERS.GetOrAdd(value.GetType(), MembersOf).All(member => member.Property.GetValue(value) is { } part ? Allow(part) : !member.IsRequired),
    };

    /// <summary>Flags that can be named have a text; a number without names is shown as that number.</summary>
    private static bool IsKnown(Enum number) =>
        number.ToString() is var names && (names == "0" || char.IsLetter(names[0]) || names[0] == '_');

    /// <summary>The server's own records say by their types what may be missing.</summary>
    private static Member[] MembersOf(Type type)
    {
        var nullability = new NullabilityInfoContext();
        var isOwn = type.Assembly == typeof(BodyRules).Assembly;
        return
        [
            .. type.GetProperties(BindingFlags.Public | BindingFlags.Instance)
                .Where(property => property is { CanRead: true, CanWrite: true } && property.GetIndexParameters().Length == 0)
                .Select(property => new Member(property, isOwn && nullability.Create(property).ReadState == NullabilityState.NotNull)),
        ];
    }
}
