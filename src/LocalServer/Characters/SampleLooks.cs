using System.Globalization;
using System.Text;
using Engine.Avatars;
using LocalServer.Catalogue;
using LocalServer.World;

namespace LocalServer.Characters;

/// <summary>How the characters of the sample world look until somebody changes them.</summary>
public class SampleLooks(WorldTables tables, StartPack pack, WardrobeItems wardrobe)
{
    private readonly Lazy<Dictionary<long, SampleLook>> _looks =
        new(() => tables.ReadPlain<SampleLook>("people/looks").ToDictionary(look => look.CharacterId));

    private readonly Lazy<Dictionary<long, Body>> _bodies =
        new(() => tables.ReadPlain<Body>("people/bodies").ToDictionary(body => body.CharacterId));

    /// <summary>Gives a character its sample look, unless it has one of its own.</summary>
    public SavedCharacter Dress(SavedCharacter character)
    {
        if (character.Recipe.Length > 0 || !_looks.Value.TryGetValue(character.Id, out var look)) return character;

        var recipe = new AvatarRecipe { Race = pack.Metadata.Genders.Find(gender => gender.Id == character.GenderId)!.UmaRaceKey };
        var body = _bodies.Value[character.Id];
        foreach (var measure in pack.Metadata.UmaAdjustments) recipe.Dna.Add(measure.Key, body.Dna.GetValueOrDefault(measure.Key, 0.5f));
        recipe.Colors.Add("Iris", body.Eyes + "FF");
        // What the body calls its brows is the avatar's "Eyebrow".
        foreach (var (surface, color) in look.Colors) recipe.Colors.Add(surface == "Brow" ? "Eyebrow" : surface, color + "FF");
        foreach (var worn in look.Wears.Select(text => text.Split(' ')))
        {
            var item = wardrobe.Get(long.Parse(worn[0], CultureInfo.InvariantCulture));
            character.WardrobeIds.Add(item.Id);
            foreach (var color in worn[1..].Select(text => text.Split('='))) recipe.Colors.Add($"{item.Name}/{color[0]}", color[1] + "FF");
        }

        character.Recipe = Encoding.ASCII.GetBytes(recipe.Pack());
        return character;
    }

    private sealed record Body(long CharacterId, string Eyes)
    {
        public Dictionary<string, float> Dna { get; init; } = [];
    }
}

/// <param name="CharacterId">Whose look it is.</param>
/// <param name="Wears">Ids of clothes, each with the colours that differ from its own: "11142 Cloth=#E5484D".</param>
/// <param name="Colors">Of skin and hair.</param>
public sealed record SampleLook(long CharacterId, string[] Wears, Dictionary<string, string> Colors)
{
    public IEnumerable<long> WornIds => Wears.Select(text => long.Parse(text.Split(' ')[0], CultureInfo.InvariantCulture));
}
