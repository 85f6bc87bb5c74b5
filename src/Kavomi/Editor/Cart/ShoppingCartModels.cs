/*
 * Turns the confirmed and selected assets into the rows that the cart shows. ShoppingCartListModel
 * builds both of its lists once, in the constructor, so a changed cart needs a new model. Items
 * includes the header and is meant for drawing, while AssetItems has assets only and is right for
 * counting.
 */
using Ravura.Models.Common;
using UIManaging.Localization;

namespace UIManaging.Pages.LevelEditor.Cart;

/// <summary>A row of the cart.</summary>
public abstract record ShoppingCartItemModel;

public sealed record ShoppingCartHeaderModel(string Title) : ShoppingCartItemModel;

public sealed record ShoppingCartAssetModel(IPurchasable Asset, bool IsConfirmed, int Ordinal) : ShoppingCartItemModel
{
    /// <summary>
    /// The asset must implement INamed, and IThumbnailOwner for the property below; otherwise the
    /// read throws.
    /// </summary>
    public string Name => ((INamed)Asset).Name.Localized();

    public IThumbnailOwner ThumbnailOwner => (IThumbnailOwner)Asset;
}

/// <summary>The confirmed assets, then under a header those of the event being prepared. The numbers run through both.</summary>
public sealed class ShoppingCartListModel
{
    private static string SelectedAssetsTitle => Terms.Current.Get("CART_SELECTED_ASSETS");

    public ShoppingCartListModel(IReadOnlyList<IPurchasable> confirmedAssets, IReadOnlyList<IPurchasable> selectedAssets)
    {
        AssetItems =
        [
            .. confirmedAssets.Concat(selectedAssets)
                .Select((asset, index) => new ShoppingCartAssetModel(asset, index < confirmedAssets.Count, index + 1)),
        ];
        List<ShoppingCartItemModel> items = [.. AssetItems];
        // Two confirmed assets and one selected give asset 1, asset 2, header, asset 3: four Items
        // but three AssetItems. With nothing confirmed the header comes first, and with nothing
        // selected there is none.
        if (selectedAssets.Count > 0) items.Insert(confirmedAssets.Count, new ShoppingCartHeaderModel(SelectedAssetsTitle));
        Items = items;
    }

    public IReadOnlyList<ShoppingCartItemModel> Items { get; }

    public IReadOnlyList<ShoppingCartAssetModel> AssetItems { get; }
}
