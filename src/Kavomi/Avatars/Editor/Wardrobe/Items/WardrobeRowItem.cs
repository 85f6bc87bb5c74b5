/*
 * Shows one row of the wardrobe list: a tile for each entity that fits, and the button that may
 * stand before them. A holder calls Setup when it binds a row; Setup stores the arguments, fills
 * the tiles and ends in RefreshCellView, which rereads ownership, loading and selection without
 * binding again. While enabled, the row also follows the cabinet's purchase event.
 */
using Ravura.Models.ClientServer.Assets;
using Extensions;
using Modules.WardrobeManaging;
using Ravura.Models.Common;

namespace UIManaging.Pages.UmaEditorPage.Ui;

public enum AdditionalButtonStyle
{
    Nothing = 0,
    CreateOutfit = 2,
    Clear = 3,
}

/// <summary>What one row shows, and whom it tells of taps.</summary>
public sealed record WardrobeRowArgs(IEntity[] Items, WardrobeRowsHolder Holder)
{
    public AdditionalButtonStyle AdditionalButtonStyle { get; init; }
    public Action? OnAdditionalPressed { get; init; }
    public Resolution ThumbnailResolution { get; init; } = Resolution._128x128;
}

/// <summary>A row of tiles, which may begin with a button.</summary>
public sealed class WardrobeRowItem : CellView
{
    [Expected] private List<WardrobeUIItem> _wardrobeUIItems = [];
    [Optional] private SceneObject? _createOutfitButton;
    [Optional] private Button? _saveOutfitButton;
    [Optional] private SceneObject? _clearButton;

    [Inject] private ClothesCabinet _clothesCabinet = null!;

    private WardrobeRowArgs? _args;

    public void Setup(WardrobeRowArgs rowArgs)
    {
        _args = rowArgs;
        _createOutfitButton?.SetActive(rowArgs.AdditionalButtonStyle == AdditionalButtonStyle.CreateOutfit);
        _clearButton?.SetActive(rowArgs.AdditionalButtonStyle == AdditionalButtonStyle.Clear);
        foreach (var (index, cell) in _wardrobeUIItems.Index())
        {
            // Rows are reused, so tiles beyond the item count are switched off. They may still
            // hold an entity from an earlier binding, which is why the later loops stop at
            // Items.Length.
            cell.SetActive(index < rowArgs.Items.Length);
            if (index >= rowArgs.Items.Length) continue;

            cell.ThumbnailResolution = rowArgs.ThumbnailResolution;
            // Ownership is set outright while binding, and the callbacks below are assigned
            // instead of added, so a reused tile reports only to its present holder.
            cell.IsOwned = IsOwned(rowArgs.Items[index]);
            (cell.ItemSelected, cell.PurchaseRequested) = (rowArgs.Holder.OnItemSelected, rowArgs.Holder.OnPurchaseRequested);
            cell.SetupInputHandler(rowArgs.Holder.InputHandler);
            cell.Setup((IThumbnailOwner)rowArgs.Items[index]);
        }

        RefreshCellView();
    }

    public override void RefreshCellView()
    {
        if (_args is null) return;

        UpdateOwnership();
        foreach (var cell in _wardrobeUIItems.Take(_args.Items.Length))
        {
            cell.IsLoading = _args.Holder.IsLoading(cell.Entity);
            cell.Selected = _args.Holder.IsSelected(cell.Entity);
        }
    }

    public void OnAdditionalPressed() => _args?.OnAdditionalPressed?.Invoke();

    protected override void OnEnabled()
    {
        _clothesCabinet.PurchasedItemsUpdated += UpdateOwnership;
        // Catches up with purchases made while the row was disabled and not subscribed.
        UpdateOwnership();
    }

    protected override void OnDisabled() => _clothesCabinet.PurchasedItemsUpdated -= UpdateOwnership;

    protected override void OnUpdate()
    {
        if (_saveOutfitButton != null && _args is not null) _saveOutfitButton.Interactable = _args.Holder.InputHandler.CanSaveOutfit;
    }

    private void UpdateOwnership()
    {
        foreach (var cell in _wardrobeUIItems.Take(_args?.Items.Length ?? 0)) cell.UpdateOwnershipAnimated(IsOwned(cell.Entity));
    }

    /// <summary>
    /// An item that is being bought already counts as owned. An outfit does not, even if its id
    /// equals that of a purchased item.
    /// </summary>
    private bool IsOwned(IEntity entity) =>
        entity is WardrobeShortInfo && (_clothesCabinet.IsWardrobePurchased(entity.Id) || _clothesCabinet.IsBeingBought(entity.Id));
}
