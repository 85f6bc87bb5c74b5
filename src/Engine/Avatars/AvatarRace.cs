namespace Engine.Avatars;

/// <summary>A kind of avatar: which body it has, in what size.</summary>
[Downloadable]
public sealed class AvatarRace : DataAsset
{
    /// <summary>The bundle that holds the body.</summary>
    [Expected]
    public string Body { get; set; } = "";

    [Optional]
    public float Scale { get; set; } = 1;

    /// <summary>How much larger the head is than on other bodies of that size.</summary>
    [Optional]
    public float HeadScale { get; set; } = 1;

    /// <summary>The kind of body; empty for the one that was modelled.</summary>
    [Optional]
    public string Build { get; set; } = "";

    /// <summary>Bundles with what the body wears below all clothes, unless these cover it.</summary>
    [Optional]
    public string[] Overlays { get; set; } = [];

    /// <summary>Colours whose name differs from that of the surface they are for, such as "Eyebrow=Brow".</summary>
    [Optional]
    public string[] Surfaces { get; set; } = [];

    internal string SurfaceOf(string color) =>
        Surfaces.Select(entry => entry.Split('=')).FirstOrDefault(entry => entry[0] == color)?[1] ?? color;
}
