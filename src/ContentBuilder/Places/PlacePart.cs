using System.Numerics;
using ContentBuilder.Bundles;
using ContentBuilder.Shapes;
using Engine;

namespace ContentBuilder.Places;

/// <summary>Solids of one material.</summary>
public sealed class PlacePart
{
    public PlacePart(Row row, BundleParts bundle, string folder)
    {
        (Name, Color) = (row.Word(), Color.Parse(row.Word()));
        TurnSeconds = row.Option("turns-in");
        Pivot = TurnSeconds > 0 ? row.VectorOption("about") : default;
        HaloRadius = row.Option("halo", 0.25f);
        (Cell, Triangles, IsFar) = (row.Option("cell", 0.03f), (int)row.Option("triangles", 600), row.Has("distant"));
        Base = row.TextOption("on");
        (IsStored, IsStill) = (row.Has("stored"), row.Has("still"));
        Turned = row.Has("turned") ? new TurnedSolids(row.Option("detail", 1)) : null;
        var lines = new List<string> { "_Scatter 0.2 0.2 0.2 0" };
        if (IsFar) lines.Add("FAR");
        if (IsFar || row.Has("no-shadow")) lines.Add("no-shadow");
        // Lit windows have the colours of their drawing.
        var shine = row.TextOption("lights").Length > 0 ? Color.WHITE : Color;
        if (row.Option("glow") is > 0 and var glow)
            lines.AddRange(["_EMISSION", $"_EmissionColor {BundleParts.Write(shine)} {BundleParts.Write(glow)}"]);
        foreach (var (word, value) in (ReadOnlySpan<(string, string)>)[("picture", "_BaseMap"), ("lights", "_EmissionMap")])
        {
            if (row.TextOption(word) is not { Length: > 0 } picture) continue;
            lines.Add(value + " " + bundle.AddPicture(Path.Combine(folder, "pictures"), picture, 512));
        }

        Material = bundle.AddMaterial(Name, Color, row.Option("rough", 0.8f), [.. lines]);
    }

    public string Name { get; }

    public string Material { get; }

    public Color Color { get; }

    /// <summary>0 for a part that stands still.</summary>
    public float TurnSeconds { get; }

    public Vector3 Pivot { get; }

    public float HaloRadius { get; }

    /// <summary>Where light hangs in the air.</summary>
    public List<Vector3> Lamps { get; } = [];

    public float Cell { get; }

    public int Triangles { get; }

    /// <summary>A part whose surface comes first in this one's mesh, with a material of its own; empty for none.</summary>
    public string Base { get; }

    /// <summary>Only in the scenery: in the app something that moves takes its place.</summary>
    public bool IsStill { get; }

    /// <summary>Only put into the bundle, for the objects that name its mesh.</summary>
    public bool IsStored { get; }

    /// <summary>Too far away to darken anything.</summary>
    public bool IsFar { get; }

    public Form Form { get; } = new();

    /// <summary>The surface of a part that is made on a lathe; others are modelled like clay.</summary>
    internal TurnedSolids? Turned { get; }

    public void AddWire(Vector3 from, Vector3 to, float thickness)
    {
        Form.Apply(Change.Add, new Cone(from, to, thickness, thickness));
        Turned?.AddCone(from, to, thickness, thickness);
    }

    /// <summary>A bulb below the point from which it hangs.</summary>
    public void AddHangingLamp(Vector3 top, float size)
    {
        var (middle, radii) = (top - new Vector3(0, size * 1.3f, 0), new Vector3(size, size * 1.2f, size));
        Form.Apply(Change.Add, new Ball(middle, radii, Quaternion.Identity));
        Turned?.AddBall(middle, radii, Quaternion.Identity);
        Lamps.Add(middle);
    }
}
