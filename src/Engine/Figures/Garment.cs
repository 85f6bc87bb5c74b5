namespace Engine;

/// <summary>Something that a figure can wear: hair, clothes, shoes. Its mesh bends with the figure's own bones.</summary>
[Downloadable]
public sealed class Garment : Component
{
    /// <summary>A figure wears one garment in each slot, such as "Shirts".</summary>
    [Expected]
    public string Slot { get; set; } = "";

    /// <summary>The triangles of the figure's face and body that it covers: for each mesh a bit a triangle, in base 64.</summary>
    [Optional]
    public string[] Covers { get; set; } = [];
}
