/// <summary>Sub-categories of the wardrobe that offer no colours.</summary>
public sealed class ColorPalletHidingConfiguration : DataAsset
{
    [Optional]
    public long[] SubCategoryIDs { get; set; } = [];
}
