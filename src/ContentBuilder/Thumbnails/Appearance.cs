/*
 * Reads how characters look and builds dressed, coloured and scaled figures from that. ReadAll
 * joins each look with its body record, which supplies build, sizes and eye colour; Make then
 * loads the body, puts on the clothes and applies the rest. Clothes may be variants, which borrow
 * the garment of another item and add a tint of their own. The map of variants is read from the
 * wardrobe file on first use and shared by all looks.
 */
using System.Globalization;
using System.Numerics;
using Engine;
using Engine.Avatars;
using Engine.Files;
using Engine.Rendering;
using Newtonsoft.Json;

namespace ContentBuilder.Thumbnails;

/// <summary>
/// How a character of the sample world looks. Clothes are named by their records, with the colours of their parts:
/// "11201 Cloth=#FFC94A".
/// </summary>
internal sealed record Appearance(long CharacterId, string[] Wears, Dictionary<string, string> Colors, float Scale = 0)
{
    private const int BODY = 1;
    private const float USUAL_HEIGHT = 1.64f;

    /// <summary>Small people have large heads, which begin at this height of a usual body.</summary>
    private const float HEAD_SCALE = 1.5f;
    private const float NECK = 1.225f;

    /// <summary>Which item each variant is cut from.</summary>
    private static readonly Lazy<Dictionary<long, long>> VARIANTS = new(() => JsonConvert
        .DeserializeObject<Item[]>(File.ReadAllText(ContentFolder.PathOf("world/wardrobe/items.json")))!
        .Where(item => item.VariantOf is not null).ToDictionary(item => item.Id, item => item.VariantOf!.Value));

    /// <summary>
    /// Body.Shape fills this and Build from the body record when looks are read through ReadAll.
    /// </summary>
    public Dictionary<string, float> Sizes { get; init; } = [];

    /// <summary>The kind of body, as the races have it.</summary>
    public string Build { get; init; } = "";

    /// <summary>
    /// A scale of 0 means a usual body. Otherwise the part above the neck counts one and a half
    /// times: (1.225 + 0.415 * 1.5) * Scale, so scale 0.5 gives about 0.92.
    /// </summary>
    public float Height => Scale > 0 ? (NECK + (USUAL_HEIGHT - NECK) * HEAD_SCALE) * Scale : USUAL_HEIGHT;

    public static Appearance Of(string content, long characterId) => ReadAll(content).Find(look => look.CharacterId == characterId)
        ?? throw new InvalidDataException($"Nothing says how character {characterId} looks.");

    public static List<Appearance> ReadAll(string content)
    {
        // Each look needs exactly one body: a missing one fails at the lookup below, a second one
        // for the same character fails here.
        var bodies = WorldRecords.Read<Body>(content, "people/bodies").ToDictionary(body => body.CharacterId);
        return [.. WorldRecords.Read<Appearance>(content, "people/looks").Select(look => bodies[look.CharacterId].Shape(look))];
    }

    public Figure Make(Transform? parent)
    {
        var figure = WorldBundles.Load("UmaBundle", BODY).Copy(parent).GetComponent<Figure>()!;
        foreach (var worn in Wears)
        {
            var words = worn.Split(' ');
            var garment = PutOn(figure, long.Parse(words[0], CultureInfo.InvariantCulture));
            // These colours come after those that PutOn took from a variant's tint, so they win
            // where both name the same surface.
            foreach (var color in words[1..]) Paint(garment, color);
        }
        foreach (var (name, color) in Colors) figure.SetColor(name, Color.Parse(color));
        figure.SetBuild(Build);
        foreach (var (name, amount) in Sizes) figure.SetSize(name, amount);
        if (Scale > 0)
        {
            figure.Transform.LocalScale = new Vector3(Scale);
            // The head is scaled on top of the whole figure, so it ends up at Scale * HEAD_SCALE.
            // Height counts on the same two factors.
            figure.Transform.FindDeep("Head")!.LocalScale = new Vector3(HEAD_SCALE);
        }

        // Taking the seed from the id gives a character the same seed whenever it is made.
        figure.GetComponentInChildren<LivelyFace>()!.Seed = (int)CharacterId;
        return figure;
    }

    /// <summary>A variant is the cloth of another item in colours or with prints of its own.</summary>
    private static Garment PutOn(Figure figure, long id)
    {
        // An item that is no variant has a garment in its own bundle.
        if (!VARIANTS.Value.TryGetValue(id, out var original)) return figure.Wear(WorldBundles.Load("UmaBundle", id));

        var garment = figure.Wear(WorldBundles.Load("UmaBundle", original));
        // A variant's own bundle supplies the tint, while the garment comes from the original's
        // bundle. It must hold at least one tint, or the index fails.
        var tint = WorldBundles.Open("UmaBundle", id).LoadAll<GarmentTint>()[0];
        tint.Cover(garment);
        foreach (var color in tint.Colors) Paint(garment, color);
        return garment;
    }

    private static void Paint(Garment garment, string color)
    {
        // The text must split into exactly two pieces at the equals sign; "Cloth" alone or a
        // second equals sign throws.
        var (name, value) = color.Split('=') is [var surface, var text]
            ? (surface, Color.Parse(text))
            : throw new FormatException($"'{color}' is no colour.");
        foreach (var renderer in garment.GetComponentsInChildren<SkinnedMeshRenderer>(true))
        {
            // Several renderers may share a surface name, and each match is coloured. A name that
            // fits no material changes nothing and raises no error.
            foreach (var material in renderer.Materials.Where(material => material.Name == name)) material.Color = value;
        }
    }

    private sealed record Item(long Id, long? VariantOf);

    private sealed record Body(long CharacterId, string Build, string Eyes)
    {
        public Dictionary<string, float> Dna { get; init; } = [];

        /// <summary>
        /// Copies the colours before adding the eyes, so the dictionary of the look that was read
        /// stays unchanged. An "Iris" already named there is replaced by the body's eye colour.
        /// </summary>
        public Appearance Shape(Appearance look) => look with { Build = Build, Sizes = Dna, Colors = new(look.Colors) { ["Iris"] = Eyes } };
    }
}
