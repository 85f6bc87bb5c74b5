using Common.ShoppingCart;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Localization;
using UIManaging.Pages.UmaEditorPage.Ui;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Lets the user buy, or take off, what his characters wear in the dress-up view and he does not own.</summary>
public sealed class ShoppingCartHelper : Component
{
    [Expected] private ShoppingCart _shoppingCart = null!;

    [Inject] private UmaLevelEditor _dressUpView = null!;
    [Inject] private ShoppingCartController _controller = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private UmaEditorPageLocalization _localization = null!;

    private TaskCompletionSource? _closed;

    public bool HasNotPurchasedItems => NotOwned.Count > 0;

    private List<WardrobeShortInfo> NotOwned => _dressUpView.ShoppingCartInfoModel.GetNotOwnedWardrobes();

    /// <summary>Shows the cart, if there is anything to pay for, until it is closed.</summary>
    /// <returns>Whether nothing is left unpaid.</returns>
    public async Task<bool> TryPurchaseAllAsync()
    {
        if (!HasNotPurchasedItems) return true;

        if (!_shoppingCart.IsShown)
        {
            _closed = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
            _shoppingCart.Show();
            _shoppingCart.Setup(NotOwned, Buy);
        }

        await _closed!.Task;

        // A tap outside puts on again what was unticked, and that is still to be paid for.
        while (_dressUpView.IsWardrobeChangeInProgress)
        {
            await Task.Yield();
            if (IsDestroyed) return false;
        }

        return !HasNotPurchasedItems;
    }

    protected override void OnCreated()
    {
        _shoppingCart.ShoppingCartClosed += () => _closed?.TrySetResult();
        _shoppingCart.ItemSelectionChanged += (item, _) => _dressUpView.OnWardrobeSelected(item);
        _dressUpView.WardrobeChanged += () => _shoppingCart.Unlock(NotOwned);
    }

    private async void Buy()
    {
        _shoppingCart.Lock();
        try
        {
            if (!await _controller.PurchaseAssetsAsync(NotOwned)) _snackBarHelper.ShowPurchaseFailedSnackBar(_localization.PurchaseFailed);
        }
        finally
        {
            if (!IsDestroyed)
            {
                _dressUpView.ShoppingCartInfoModel.RefreshState();
                _shoppingCart.Close();
            }
        }
    }
}
