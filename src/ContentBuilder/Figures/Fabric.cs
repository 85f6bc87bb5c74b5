using System.Globalization;
using System.Numerics;
using ContentBuilder.Bundles;
using ContentBuilder.Shapes;
using Engine;

namespace ContentBuilder.Figures;

/// <summary>What a part of a garment is made of: "Cloth #FFC94A rough .8 print star at 0 .985 .085".</summary>
public sealed class Fabric(Row row)
{
    public const string SKIN_SCATTER = "_Scatter 0.42 0.26 0.2 0";
    private const string CLOTH_SCATTER = "_Scatter 0.3 0.3 0.3 0";

    public string Name { get; } = row.Word();

    public Color Color { get; } = Color.Parse(row.Word());

    public float Roughness { get; } = row.Option("rough", 0.75f);

    /// <summary>A drawing on the cloth; empty when it has none.</summary>
    public string Print { get; } = row.TextOption("print");

    public bool IsHair => Name == "Hair";

    /// <summary>One looks into cloth at its openings.</summary>
    public bool IsTwoSided { get; set; }

    public bool CastsShadow { get; set; }

    /// <summary>How wide a drawing is that repeats, in metres; 0 for one that is seen once.</summary>
    private float Every { get; } = row.Option("every");

    /// <summary>The square that a single drawing covers: its middle and half its side.</summary>
    private Vector3 Area { get; } = row.VectorOption("at", new Vector3(0, 1, 0.1f));

    /// <summary>Adds the material with its pictures, and tells its name.</summary>
    public string AddTo(BundleParts parts, string folder)
    {
        var lines = new List<string> { Name == "Skin" ? SKIN_SCATTER : CLOTH_SCATTER };
        if (IsTwoSided) lines.Add("two-sided");
        if (!CastsShadow) lines.Add("no-shadow");
        if (IsHair) lines.Add("_BaseMap " + AddPicture("strands"));
        if (Print.Length > 0)
        {
            lines.Add("_PrintMap " + AddPicture(Print));
            var scale = Every > 0 ? 1 / Every : 0.5f / Area.Z;
            var start = Every > 0 ? Vector2.Zero : new Vector2(0.5f) - new Vector2(Area.X, Area.Y) * scale;
            lines.Add(string.Create(CultureInfo.InvariantCulture,
                $"_BaseMap_ST {scale:0.####} {scale:0.####} {start.X:0.####} {start.Y:0.####}"));
            if (Every > 0) lines.Add("_PrintsAround 1");
        }

        return parts.AddMaterial(Name, Color, Roughness, [.. lines]);

        string AddPicture(string name) => parts.AddPicture(Path.Combine(folder, "prints"), name, 256);
    }
}
