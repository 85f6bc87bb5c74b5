using System.Xml.Linq;
using ContentBuilder.Figures;
using ContentBuilder.Shapes;
using Engine.Avatars;
using Newtonsoft.Json.Linq;

namespace ContentBuilder.Bundles;

/// <summary>Writes what avatars need besides figures and garments.</summary>
public static class AvatarBundles
{
    /// <summary>The races, and recipes to begin with.</summary>
    public static byte[] PackRaces(Table table, string world)
    {
        var measures = JObject.Parse(File.ReadAllText(Path.Combine(world,
            "start-pack/avatars.json")))["UmaAdjustments"]!.Select(adjustment => (string)adjustment["Key"]!).ToArray();
        var parts = new BundleParts();
        foreach (var row in table.Rows)
        {
            switch (row.Word())
            {
                case "race":
                    parts.Add($"races/{row.Word().Replace('_', ' ')}.xml", new XElement("asset", new XAttribute("is", nameof(AvatarRace)),
                        new XAttribute("body", row.Word()), new XAttribute("scale", row.Word()),
                        new XAttribute("head-scale", row.Word()), new XAttribute("build", row.Word()),
                        new XAttribute("overlays", row.Rest()), new XAttribute("surfaces", "Eyebrow=Brow")).ToString());
                    break;
                case "recipe":
                    var name = row.Word();
                    var recipe = new AvatarRecipe { Race = row.Word().Replace('_', ' ') };
                    foreach (var color in (string[])["Skin", "Hair", "Eyebrow"]) recipe.Colors.Add(color, row.Word() + "FF");
                    foreach (var measure in measures) recipe.Dna.Add(measure, 0.5f);
                    while (!row.IsAtEnd) recipe.Dna[row.Word().Replace('_', ' ')] = row.Number();
                    parts.Add($"recipes/{name}.txt", recipe.Pack());
                    break;
                default:
                    throw row.Wrong("it begins with neither 'race' nor 'recipe'");
            }
        }

        return parts.Pack();
    }

    /// <summary>Measures such as "noseWidth=.8". A preset lists them twice: for the first race, and for all others.</summary>
    public static byte[] PackPreset(string name, string measures)
    {
        var items = measures.Split(' ').Select(measure => measure.Split('='))
            .Select(pair => new XElement("item", new XAttribute("name", pair[0].Replace('_', ' ')), new XAttribute("value", pair[1])));
        var presets = new XElement("set", new XAttribute("field", "presets"), items, items);
        var parts = new BundleParts();
        parts.Add(name + ".xml", new XElement("asset", new XAttribute("is", "KavomiDNAPreset"), presets).ToString());
        return parts.Pack();
    }

    /// <summary>
    /// A variant of another garment: colours of its surfaces, and after a bar other cloth: "Trim=#FFFFFF | Cloth #1E1533 print moon".
    /// That cloth shows only its outside, so the garment must be lined.
    /// </summary>
    public static byte[] PackTint(string name, string wanted, string folder)
    {
        var (colors, cloth) = wanted.Split('|', StringSplitOptions.TrimEntries) is [var first, .. var others] ? (first, others) : ("", []);
        var parts = new BundleParts();
        var surfaces = Table.Parse(name, cloth)
            .Rows.Select(row => new Fabric(row) { CastsShadow = true }.AddTo(parts, folder));
        parts.Add("tints/tint.xml", new XElement("asset", new XAttribute("is", nameof(GarmentTint)), new XAttribute("colors", colors),
            new XAttribute("surfaces", string.Join(' ', surfaces))).ToString());
        return parts.Pack();
    }
}
