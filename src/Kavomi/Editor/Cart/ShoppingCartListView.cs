/*
 * Draws the cart's list model as rows in a recycling scroller. When a model is set, OnInitialized
 * makes the view the scroller's source and reloads it; the scroller then asks for the count, sizes
 * and cells by index in Items. Asset rows and header rows have their own templates and fill
 * themselves through Show.
 */
using Common.UI;
using UIManaging.Common;

namespace UIManaging.Pages.LevelEditor.Cart;

/// <summary>The rows of the cart.</summary>
public sealed class ShoppingCartListView : BaseContextDataView<ShoppingCartListModel>, ICellSource
{
    [Expected] private RecyclingScroller _list = null!;
    [Expected] private ShoppingCartAssetView _assetRow = null!;
    [Expected] private ShoppingCartHeaderView _headerRow = null!;
    [Expected] private SceneObject _noItemsText = null!;

    /// <summary>
    /// Zero before a model is set, so the other two methods, which need the model, have no index to
    /// be asked for.
    /// </summary>
    public int GetNumberOfCells(RecyclingScroller scroller) => ContextData?.Items.Count ?? 0;

    public float GetCellViewSize(RecyclingScroller scroller, int dataIndex) =>
        ContextData!.Items[dataIndex] is ShoppingCartAssetModel ? _assetRow.Rect.Height : _headerRow.Rect.Height;

    /// <summary>
    /// Anything that is not an asset must be a header, or the cast throws. A new kind of row needs
    /// a case both here and in GetCellViewSize, or its height will not match its template.
    /// </summary>
    public CellView GetCellView(RecyclingScroller scroller, int dataIndex, int cellIndex) => ContextData!.Items[dataIndex] switch
    {
        ShoppingCartAssetModel asset => scroller.GetCellView(_assetRow).Show(asset),
        var header => scroller.GetCellView(_headerRow).Show((ShoppingCartHeaderModel)header),
    };

    protected override void OnInitialized()
    {
        _list.Source = this;
        _list.ReloadData();
        _noItemsText.SetActive(ContextData!.Items.Count == 0);
    }
}

/// <summary>An asset in the cart; one that no take uses yet is dimmed.</summary>
public sealed class ShoppingCartAssetView : CellView
{
    private const float SELECTED_ALPHA = 0.5f;

    [Expected] private CanvasGroup _canvasGroup = null!;
    [Expected] private Label _ordinalText = null!;
    [Expected] private AssetThumbnail _thumbnail = null!;
    [Expected] private Label _nameText = null!;
    [Expected] private PriceHolder _price = null!;

    public CellView Show(ShoppingCartAssetModel model)
    {
        // Set in both cases, because a reused row may still carry the alpha of its last asset.
        _canvasGroup.Alpha = model.IsConfirmed ? 1 : SELECTED_ALPHA;
        _ordinalText.Text = model.Ordinal.ToString();
        _nameText.Text = model.Name;
        // The managers gather only assets the user does not own, so the price is shown as not
        // owned.
        _price.SetCost(model.Asset.AssetOffer, isOwned: false);
        _thumbnail.Show(model.ThumbnailOwner);
        // Returned so that GetCellView can fetch and fill a row in one expression.
        return this;
    }
}

public sealed class ShoppingCartHeaderView : CellView
{
    [Expected] private Label _titleText = null!;

    public CellView Show(ShoppingCartHeaderModel model)
    {
        _titleText.Text = model.Title;
        return this;
    }
}
