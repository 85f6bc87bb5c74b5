using Newtonsoft.Json;

namespace Engine.Avatars;

/// <summary>All that makes an avatar, as a text of plain letters that can be kept and sent.</summary>
public sealed class AvatarRecipe
{
    private static readonly JsonSerializerSettings FORMAT = new()
    {
        StringEscapeHandling = StringEscapeHandling.EscapeNonAscii,
        ObjectCreationHandling = ObjectCreationHandling.Reuse,
        MaxDepth = 8,
    };

    public string Race { get; set; } = "";

    /// <summary>The build of the body: 0 is least, 1 most, 0.5 as the body was made.</summary>
    public SortedDictionary<string, float> Dna { get; } = new(StringComparer.Ordinal);

    /// <summary>Written "#RRGGBBAA".</summary>
    public SortedDictionary<string, string> Colors { get; } = new(StringComparer.Ordinal);

    public List<WardrobeSetting> Wardrobe { get; } = [];

    /// <exception cref="InvalidDataException">The text is no recipe.</exception>
    public static AvatarRecipe Unpack(string text)
    {
        try
        {
            return JsonConvert.DeserializeObject<AvatarRecipe>(text, FORMAT)
                ?? throw new InvalidDataException("The avatar's recipe is empty.");
        }
        catch (JsonException exception)
        {
            throw new InvalidDataException("The avatar's recipe is damaged.", exception);
        }
    }

    public string Pack() => JsonConvert.SerializeObject(this, FORMAT);
}

/// <summary>What is worn in one slot.</summary>
public sealed record WardrobeSetting(string Slot, string Recipe);
