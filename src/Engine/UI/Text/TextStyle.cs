namespace Engine.UI;

/// <summary>How a stretch of text looks.</summary>
public readonly record struct TextStyle
{
    public string Font { get; init; }

    /// <summary>400 is regular, 700 is bold.</summary>
    public int Weight { get; init; }

    public float Size { get; init; }

    /// <summary>Null takes the colour of the label.</summary>
    public Color? Color { get; init; }

    /// <summary>The colour of the paper behind the letters.</summary>
    public Color Mark { get; init; }

    public bool IsSlanted { get; init; }

    public bool IsUnderlined { get; init; }

    public bool IsStruck { get; init; }

    /// <summary>Lines do not break here.</summary>
    public bool KeepsTogether { get; init; }

    /// <summary>Lines begin this far from the edge.</summary>
    public float Indent { get; init; }
}
