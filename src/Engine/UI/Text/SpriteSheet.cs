namespace Engine.UI;

/// <summary>A small picture that stands in a line of text like a letter.</summary>
public sealed class SpriteGlyph
{
    [Optional]
    public string Name { get; set; } = "";

    /// <summary>An icon, drawn in the colour of the text.</summary>
    [Optional]
    public string Symbol { get; set; } = "";

    /// <summary>A picture, drawn in its own colours.</summary>
    [Optional]
    public Sprite? Sprite { get; set; }

    /// <summary>The colour of the icon, if it has one of its own.</summary>
    [Optional]
    public Color? Color { get; set; }

    /// <summary>Height in fractions of the font size.</summary>
    [Optional]
    public float Scale { get; set; } = 1.15f;
}

/// <summary>The small pictures that texts can name by number or by name.</summary>
public sealed class SpriteSheet : DataAsset
{
    [Optional]
    public List<SpriteGlyph> Glyphs { get; set; } = [];

    public SpriteGlyph? Find(string nameOrIndex) =>
        int.TryParse(nameOrIndex, out var index)
            ? index >= 0 && index < Glyphs.Count ? Glyphs[index] : null
            : Glyphs.Find(glyph => glyph.Name == nameOrIndex);
}
