/// <summary>Sub-categories of the wardrobe that offer no colours.</summary>
public sealed class ColorPalletHidingConfiguration : DataAsset
{
    [Optional]
    public List<long> SubCategoryIDs { get; set; } = [];
}
