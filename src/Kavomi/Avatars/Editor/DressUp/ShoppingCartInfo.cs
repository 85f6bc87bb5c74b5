/*
 * Keeps the number of worn items that are not owned and whether the user can pay for them, and
 * shows both. RefreshState reads the two values from the purchase helper; the model does not watch
 * for changes itself, so it must be called after the outfit or the balance changes. The panel
 * follows the model's events between initialization and clean-up.
 */
using Extensions;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Common;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>How many of the items worn in the dress-up view are still to be bought, and whether the user can pay for them.</summary>
public sealed class ShoppingCartInfoModel(WardrobePanelPurchaseHelper purchaseHelper)
{
    public event Action<int>? ItemsCountChanged;

    public event Action<bool>? SufficientFundsChanged;

    public int ItemsCount { get; private set; }

    public bool HasSufficientFunds { get; private set; } = true;

    public List<WardrobeShortInfo> GetNotOwnedWardrobes() => purchaseHelper.GetNotOwnedWardrobes();

    public void RefreshState()
    {
        // Both properties are set before either event is raised, so a handler sees a matching
        // pair. Going from 2 items to 2 raises nothing.
        var (formerCount, hadFunds) = (ItemsCount, HasSufficientFunds);
        (ItemsCount, HasSufficientFunds) = (GetNotOwnedWardrobes().Count, purchaseHelper.CheckSufficientFunds());
        if (ItemsCount != formerCount) ItemsCountChanged?.Invoke(ItemsCount);
        if (HasSufficientFunds != hadFunds) SufficientFundsChanged?.Invoke(HasSufficientFunds);
    }
}

public sealed class ShoppingCartInfo : BaseContextPanel<ShoppingCartInfoModel>
{
    [Expected] private ShoppingBagCounterUI _shoppingBagCounter = null!;
    [Expected] private SceneObject _insufficientFundsPanel = null!;

    protected override void OnInitialized()
    {
        ContextData!.ItemsCountChanged += _shoppingBagCounter.SetBagNumber;
        ContextData.SufficientFundsChanged += ShowFunds;
        // The events report only later changes, so the present values are shown by hand.
        _shoppingBagCounter.SetBagNumber(ContextData.ItemsCount);
        ShowFunds(ContextData.HasSufficientFunds);
    }

    protected override void BeforeCleanUp()
    {
        ContextData!.ItemsCountChanged -= _shoppingBagCounter.SetBagNumber;
        ContextData.SufficientFundsChanged -= ShowFunds;
    }

    private void ShowFunds(bool isSufficient) => _insufficientFundsPanel.SetActive(!isSufficient);
}
