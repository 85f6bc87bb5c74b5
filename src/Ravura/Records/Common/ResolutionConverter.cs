/*
 * Converts Resolution to JSON text and back; the enumeration itself names this converter in its
 * attribute. Writing cuts off the leading underscore and FindByName restores it, so _512x512
 * travels as "512x512". Reading also accepts null and the number of a member, and other input ends
 * in an exception that names its place in the JSON.
 */
using Newtonsoft.Json;

namespace Ravura.Models.Common;

/// <summary>Writes a resolution as "512x512", since an enumeration name cannot begin with a digit.</summary>
internal class ResolutionConverter : JsonConverter
{
    /// <summary>
    /// FileInfo.Resolution is nullable, so the type is unwrapped before it is compared.
    /// </summary>
    public override bool CanConvert(Type objectType) => (Nullable.GetUnderlyingType(objectType) ?? objectType) == typeof(Resolution);

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) =>
        writer.WriteValue(value?.ToString()!.TrimStart('_'));

    public override object? ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer)
    {
        if (existingValue is not null) return existingValue;

        switch (reader.TokenType)
        {
            case JsonToken.Null:
                return null;
            case JsonToken.Integer:
                return (Resolution)Convert.ToInt32(reader.Value);
            // A text that FindByName does not know fails this guard and falls through to the
            // exception below.
            case JsonToken.String when FindByName((string)reader.Value!) is { } resolution:
                return resolution;
            default:
                throw new JsonSerializationException($"\"{reader.Value}\" at {reader.Path} is no resolution.");
        }
    }

    private static Resolution? FindByName(string text)
    {
        var name = text.Length > 0 && char.IsAsciiDigit(text[0]) ? "_" + text : text;
        // Enum.Parse would throw its own exception on an unknown name, so the names are searched
        // first. Case counts: "512X512" is not found.
        return Enum.GetNames<Resolution>().Contains(name) ? Enum.Parse<Resolution>(name) : null;
    }
}
