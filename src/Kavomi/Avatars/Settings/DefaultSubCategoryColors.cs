namespace Configs;

/// <summary>Which of its colours a shared colour begins with.</summary>
public sealed class DefaultSubCategoryColors : DataAsset
{
    [Expected]
    public List<DefaultColor> DefaultColors { get; set; } = [];

    /// <summary>−1 when nothing is set for the colour.</summary>
    public int GetDefaultColorIndex(string sharedColor) => DefaultColors.Find(color => color.SharedColor == sharedColor)?.Index ?? -1;

    public sealed class DefaultColor
    {
        [Expected]
        public string SharedColor { get; set; } = "";

        [Expected]
        public int Index { get; set; }
    }
}
