using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;
using Ravura.Models.AsseManager;

namespace Ravura.AssetManagerServer;

/// <summary>How entities are written for the entity server.</summary>
internal static class EntityJson
{
    /// <param name="ignoredProperties">Left out of every object, whatever its class.</param>
    public static JsonSerializerSettings GetSettings<T>(params string[] ignoredProperties) => new()
    {
        ContractResolver = new IgnoreFieldsContractorResolver(ignoredProperties),
        Converters = typeof(T) == typeof(Wardrobe) ? [new WardrobeGenderGroupConverter()] : [],
    };
}

/// <summary>Writes names in camel case, also where a class sets them or they are keys, and leaves out some properties.</summary>
internal sealed class IgnoreFieldsContractorResolver : DefaultContractResolver
{
    private readonly string[] _ignoredProperties;

    public IgnoreFieldsContractorResolver(string[] ignoredProperties)
    {
        _ignoredProperties = ignoredProperties;
        NamingStrategy = new CamelCaseNamingStrategy(processDictionaryKeys: true, overrideSpecifiedNames: true);
    }

    protected override IList<JsonProperty> CreateProperties(Type type, MemberSerialization memberSerialization) =>
        [.. base.CreateProperties(type, memberSerialization).Where(property => !_ignoredProperties.Contains(property.UnderlyingName))];
}

/// <summary>Writes a group of wardrobe items as its id and theirs; the server knows the rest.</summary>
internal sealed class WardrobeGenderGroupConverter : JsonConverter<WardrobeGenderGroup>
{
    public override bool CanRead => false;

    public override void WriteJson(JsonWriter writer, WardrobeGenderGroup? value, JsonSerializer serializer)
    {
        if (value is null)
        {
            writer.WriteNull();
            return;
        }

        writer.WriteStartObject();
        writer.WritePropertyName("id");
        writer.WriteValue(value.Id);
        writer.WritePropertyName(nameof(WardrobeGenderGroup.Wardrobe));
        serializer.Serialize(writer, value.Wardrobe?.Select(item => new { item.Id }) ?? []);
        writer.WriteEndObject();
    }

    public override WardrobeGenderGroup ReadJson(
        JsonReader reader, Type objectType, WardrobeGenderGroup? existingValue, bool hasExistingValue, JsonSerializer serializer) =>
        throw new NotImplementedException();
}
