/*
 * Tracks the unowned assets of a level and their prices for the cart's panel, button and balance.
 * ConfirmedAssets is a stored list that only UpdateConfirmedAssets replaces, whereas the selected
 * assets and the sums are worked out at each read. Subclasses say where the assets come from: the
 * editor's manager follows the level manager and its target event, the publish manager a level
 * given to Init. Panel events come back through BuyButtonClicked and OnPanelClosed.
 */
using Extensions;
using Models;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Authorization;
using Ravura.Models.Common;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Pages.LevelEditor.Cart;

/// <summary>Knows which assets of a level the user does not own yet, and what they cost.</summary>
public abstract class ShoppingCartManager : Component
{
    [Expected] private ShoppingCartPanel _shoppingCartPanel = null!;

    [Inject] protected LocalUserDataHolder UserData = null!;

    public event Action? AssetsUpdated;

    public event Action? BuyButtonClicked;

    /// <summary>Those in the level's recorded events.</summary>
    public IReadOnlyList<IPurchasable> ConfirmedAssets { get; private set; } = [];

    /// <summary>
    /// Covers the confirmed assets alone. With 30 coins confirmed and 20 selected this is 30,
    /// GetSoftPriceForSelectedAssets gives 20 and Total holds 50 coins.
    /// </summary>
    public int TotalSoftPrice => PriceOf(ConfirmedAssets).Coins;

    public int TotalHardPrice => PriceOf(ConfirmedAssets).Gems;

    /// <summary>What the level will cost with the event being prepared.</summary>
    public Money Total => PriceOf(ConfirmedAssets) + PriceOf(GetSelectedAssets());

    /// <summary>Those that only the event being prepared uses.</summary>
    public abstract IReadOnlyList<IPurchasable> GetSelectedAssets();

    public int GetSoftPriceForSelectedAssets() => PriceOf(GetSelectedAssets()).Coins;

    public int GetHardPriceForSelectedAssets() => PriceOf(GetSelectedAssets()).Gems;

    public virtual void ShowCart() => _shoppingCartPanel.Show(this);

    public void UpdateConfirmedAssets()
    {
        ConfirmedAssets = GetStoreAssets();
        // Raised after the list is replaced, even if its content is the same, so listeners read
        // the new list.
        AssetsUpdated?.Invoke();
    }

    protected abstract IReadOnlyList<IPurchasable> GetStoreAssets();

    protected virtual void OnPanelClosed() { }

    /// <summary>
    /// The stored list depends on what the user owns, so it is gathered again when the balance
    /// changes, as after a purchase.
    /// </summary>
    protected override void OnEnabled() => UserData.UserBalanceUpdated += UpdateConfirmedAssets;

    protected override void OnDisabled() => UserData.UserBalanceUpdated -= UpdateConfirmedAssets;

    protected override void OnCreated()
    {
        _shoppingCartPanel.BuyButtonClicked += () => BuyButtonClicked?.Invoke();
        _shoppingCartPanel.PanelClosed += OnPanelClosed;
    }

    private static Money PriceOf(IEnumerable<IPurchasable> assets) => assets.Sum(asset => asset.AssetOffer.Price);
}

/// <summary>The cart of an editor, which follows the takes.</summary>
public sealed class ShoppingCartEditorManager : ShoppingCartManager
{
    [Inject] private ILevelManager _levelManager = null!;
    [Inject] private BaseEditorPageModel _pageModel = null!;

    /// <summary>
    /// Leaves out assets already confirmed, so that one used again in the new event is neither
    /// listed nor priced twice. Without a target event the list is empty.
    /// </summary>
    public override IReadOnlyList<IPurchasable> GetSelectedAssets() =>
        _levelManager.TargetEvent?.GetStoreAssets(UserData.PurchasedAssets).FindAll(asset => !IsConfirmed(asset)) ?? [];

    public override void ShowCart()
    {
        // Must come before the panel is shown: the panel reads ConfirmedAssets, and the selected
        // assets are filtered against it. A stale list would put assets under the wrong heading.
        UpdateConfirmedAssets();
        base.ShowCart();
        _pageModel.OnShoppingCartOpened();
    }

    protected override IReadOnlyList<IPurchasable> GetStoreAssets() =>
        _levelManager.CurrentLevel?.GetStoreAssets(UserData.PurchasedAssets) ?? [];

    protected override void OnPanelClosed() => _pageModel.OnShoppingCartClosed();

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // Starting, saving or deleting an event can change which assets the level uses. Each
        // subscription here needs its counterpart in OnDisabled, or enabling again would refresh
        // more than once per event.
        _levelManager.EventStarted += UpdateConfirmedAssets;
        _levelManager.EventSaved += UpdateConfirmedAssets;
        _levelManager.EventDeleted += UpdateConfirmedAssets;
    }

    protected override void OnDisabled()
    {
        _levelManager.EventStarted -= UpdateConfirmedAssets;
        _levelManager.EventSaved -= UpdateConfirmedAssets;
        _levelManager.EventDeleted -= UpdateConfirmedAssets;
        base.OnDisabled();
    }

    /// <summary>Each kind of asset counts its ids by itself.</summary>
    private bool IsConfirmed(IPurchasable asset) =>
        ConfirmedAssets.Any(other => other.GetType() == asset.GetType() && other.AssetOffer.AssetId == asset.AssetOffer.AssetId);
}

/// <summary>The cart of a finished level; its page publishes when the buy button is tapped.</summary>
public sealed class ShoppingCartPublishManager : ShoppingCartManager
{
    [Expected] private SceneObject _balancePanel = null!;

    private Level? _level;

    /// <summary>
    /// Call this before the cart is shown; until then there is no level and the cart is empty.
    /// </summary>
    public void Init(Level levelData)
    {
        _level = levelData;
        UpdateConfirmedAssets();
    }

    /// <summary>
    /// No event is being prepared here, so Total is just the price of the confirmed assets.
    /// </summary>
    public override IReadOnlyList<IPurchasable> GetSelectedAssets() => [];

    public override void ShowCart()
    {
        base.ShowCart();
        _balancePanel.SetActive(true);
    }

    protected override IReadOnlyList<IPurchasable> GetStoreAssets() => _level?.GetStoreAssets(UserData.PurchasedAssets) ?? [];

    /// <summary>
    /// Runs on every way the panel hides, including after the buy button.
    /// </summary>
    protected override void OnPanelClosed() => _balancePanel.SetActive(false);
}
