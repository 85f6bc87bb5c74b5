namespace Engine;

/// <summary>Something that a figure can wear: hair, clothes, shoes. Its mesh bends with the figure's own bones.</summary>
[Downloadable]
public sealed class Garment : Component
{
    /// <summary>The bone on which hair hangs.</summary>
    public const string SWINGS_FROM = "HairRoot";

    /// <summary>A figure wears one garment in each slot, such as "Shirts".</summary>
    [Expected]
    public string Slot { get; set; } = "";

    /// <summary>The vertices of the figure's face and body that lie under it: for each mesh a bit a vertex, in base 64.</summary>
    [Optional]
    public string[] Covers { get; set; } = [];

    /// <summary>The part of the figure that it takes the place of, by its material, as other brows do.</summary>
    [Optional]
    public string Replaces { get; set; } = "";

    /// <summary>Moves with every expression, as a beard does.</summary>
    [Optional]
    public bool IsOnFace { get; set; }

    /// <summary>Bones of its own, for hair that swings.</summary>
    [Optional]
    public SceneObject? Swing { get; set; }
}
