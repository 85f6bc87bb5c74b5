/*
 * Keeps one row for each offered entity and derives count, total and button state from the ticked
 * rows. Setup makes the rows, Show opens the cart and Close destroys them. A change of a tick
 * locks the cart and is reported to the owner, whose Unlock makes it usable again. Buying checks
 * the balance, then calls the owner back. Refresh redraws the sums after each lock, unlock and
 * balance update.
 */
using System.Collections;
using Modules.Amplitude;
using Ravura.Models.Common;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem;

namespace Common.ShoppingCart;

/// <summary>
/// Lists what a character wears and the user does not own, and checks balance and season level. Its owner does the buying, and takes
/// off what the user unticks.
/// </summary>
public sealed class ShoppingCart : Component
{
    /// <summary>
    /// How long the cart holds the user after a purchase request before it can be closed again.
    /// </summary>
    private const float PATIENCE_SECONDS = 5;

    [Expected] private CanvasGroup _canvasGroup = null!;
    [Expected] private ShoppingCartItem _itemPrefab = null!;
    [Expected] private Transform _container = null!;
    [Expected] private CartTotals _totals = null!;
    [Expected] private Button _buyButton = null!;
    [Expected] private Label _buyButtonText = null!;
    [Expected] private Button _closeButton = null!;
    [Expected] private Button _outsideClickButton = null!;
    [Optional] private bool _closeOnBuy = true;
    [Optional] private bool _restoreItemsOnClose = true;

    [Inject] private IRavura _ravura = null!;
    [Inject] private AmplitudeManager _amplitudeManager = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private LocalUserDataHolder _userData = null!;
    [Inject] private ShoppingCartLocalization _localization = null!;

    private readonly List<ShoppingCartItem> _cartItems = [];
    private Action? _itemsPurchasingRequested;
    private bool _isOnboarding;
    private bool _isLocked;
    /// <summary>
    /// Starts at -1, which no frame count equals, so the first input is accepted.
    /// </summary>
    private long _handledFrame = -1;

    /// <summary>The cart stays locked until its owner has applied the change and calls <see cref="Unlock"/>.</summary>
    public event Action<IEntity, bool>? ItemSelectionChanged;

    public event Action? ShoppingCartClosed;

    public event Action? PurchasingItemsRequested;

    public bool IsShown => SceneObject.IsActiveInHierarchy;

    private IEnumerable<ShoppingCartItem> SelectedItems => _cartItems.Where(item => item.IsSelected);

    private Money Total => SelectedItems.Sum(item => item.AssetOffer.Price);

    /// <summary>
    /// Adds to the rows already there, since only Close empties the list. New rows start ticked.
    /// </summary>
    public void Setup<T>(ICollection<T> entities, Action? onComplete) where T : IThumbnailOwner, IMinLevelRequirable, IPurchasable, INamed
    {
        _itemsPurchasingRequested = onComplete;
        foreach (var entity in entities)
        {
            var item = _itemPrefab.SceneObject.Copy(_container).GetComponent<ShoppingCartItem>()!;
            item.Init(_ravura);
            item.Setup(entity);
            item.SelectionChanged += (_, isSelected) => OnItemSelectionChanged(item, isSelected);
            _cartItems.Add(item);
        }

        Unlock();
        Report("open_cart");
    }

    public void Show(bool isOnboarding = false, Action? onShown = null)
    {
        _isOnboarding = isOnboarding;
        SceneObject.SetActive(true);
        SetClosable(true);
        // The callback is handed over with a frame's delay and does not run inside this call.
        RoutineSource.Instance.ExecuteWithFrameDelay(onShown);
    }

    /// <summary>
    /// Also ends a waiting OfferWayOut. The rows are gone before the event is raised, so its
    /// listeners find an empty cart.
    /// </summary>
    public void Close()
    {
        StopAllRoutines();
        Entrance.LeaveAll(SceneObject);
        SceneObject.SetActive(false);
        foreach (var item in _cartItems) item.SceneObject.Destroy();
        _cartItems.Clear();
        ShoppingCartClosed?.Invoke();
    }

    public void Lock() => SetLocked(true);

    public void Unlock()
    {
        // Refresh reads the user data, so nothing can be redrawn before it is there.
        if (_userData is not null) SetLocked(false);
    }

    /// <summary>Ends a change: a tick says what is worn, also when a piece could not be taken off.</summary>
    public void Unlock(IReadOnlyCollection<IEntity> worn)
    {
        // Set silently, or each corrected tick would come back as a new change and lock the cart
        // again. The ticks come before Unlock so that its Refresh counts them.
        foreach (var item in _cartItems) item.SetSelectedSilently(worn.Any(entity => entity.Id == item.Entity.Id));
        Unlock();
    }

    protected override void OnCreated()
    {
        _buyButton.OnClick += OnBuyClicked;
        _closeButton.OnClick += Close;
        _outsideClickButton.OnClick += RestoreAndClose;
    }

    protected override void OnEnabled()
    {
        _userData.UserBalanceUpdated += Refresh;
        // Catches up with balance changes that came while the cart was disabled and not listening.
        Refresh();
    }

    protected override void OnDisabled() => _userData.UserBalanceUpdated -= Refresh;

    private void SetLocked(bool isLocked)
    {
        _isLocked = isLocked;
        _canvasGroup.Interactable = !isLocked;
        foreach (var item in _cartItems) item.SetInteractable(!isLocked);
        Refresh();
    }

    private void SetClosable(bool isClosable) => _closeButton.Interactable = _outsideClickButton.Interactable = isClosable;

    private void Refresh()
    {
        _totals.Show(SelectedItems.Count(), Total);
        // Unticked rows don't count: at level 4 a ticked item of level 5 blocks buying, and
        // unticking it frees the button. A balance that is too low doesn't block here;
        // OnBuyClicked deals with it.
        var lacksLevel = SelectedItems.Any(item => item.MinRequiredLevel > _userData.CurrentLevel);
        _buyButton.Interactable = !lacksLevel && !_isLocked;
        if (lacksLevel) _buyButtonText.Text = _localization.BuyButtonLocked;
        else _buyButtonText.Text = Total == default ? _localization.BuyButtonDone : _localization.BuyButtonBuy;
    }

    /// <summary>Two fingers can land in one frame; only the first counts.</summary>
    private bool TryTakeFrame()
    {
        if (_handledFrame == Time.FrameCount) return false;

        _handledFrame = Time.FrameCount;
        return true;
    }

    private void OnItemSelectionChanged(ShoppingCartItem item, bool isSelected)
    {
        if (!TryTakeFrame())
        {
            // The toggle has already flipped by now, so the ignored tap is undone without raising
            // another change.
            item.SetSelectedSilently(!isSelected);
            return;
        }

        // Locked first, since the owner may be done at once.
        Lock();
        ItemSelectionChanged?.Invoke(item.Entity, isSelected);
    }

    private void OnBuyClicked()
    {
        if (!TryTakeFrame()) return;

        if (_userData.UserBalance.Money.Covers(Total)) RequestPurchase();
        else if (_isOnboarding) _popupManagerHelper.ShowNotEnoughFundsPopup(Total, showOnboardingText: true);
        else _popupManagerHelper.OfferStoreForMissingFunds(Total);
    }

    private void RequestPurchase()
    {
        // Reported and requested while the rows still exist, because Close clears them.
        Report("purchase_items");
        _itemsPurchasingRequested?.Invoke();
        PurchasingItemsRequested?.Invoke();
        SetClosable(false);
        // The owner may have closed the cart in a callback, in which case there is nothing left to
        // wait for.
        if (_closeOnBuy) Close();
        else if (IsShown) StartRoutine(OfferWayOut());
    }

    /// <summary>What is being bought comes all the same.</summary>
    private IEnumerator OfferWayOut()
    {
        yield return Wait.RealSeconds(PATIENCE_SECONDS);
        // If the owner has locked the cart, the whole group takes no input, and the close buttons
        // need it back. _isLocked stays set, so the buy button remains off.
        _canvasGroup.Interactable = true;
        SetClosable(true);
    }

    /// <summary>
    /// Runs on a tap outside; the close button calls Close directly and restores nothing.
    /// </summary>
    private void RestoreAndClose()
    {
        // FindAll makes a separate list, so an owner that changes the cart from its handler does
        // not disturb the loop.
        foreach (var item in _cartItems.FindAll(item => _restoreItemsOnClose && !item.IsSelected))
        {
            item.SetSelectedSilently(true);
            ItemSelectionChanged?.Invoke(item.Entity, true);
        }

        Close();
    }

    /// <summary>
    /// An item without a value leaves an empty place: prices 5, none and 8 give "5,,8".
    /// </summary>
    private void Report(string eventName) => _amplitudeManager.LogEventWithEventProperties(eventName, new Dictionary<string, object>
    {
        ["Asset IDS"] = string.Join(",", SelectedItems.Select(item => item.AssetOffer?.AssetId)),
        ["Hard Currency Price"] = string.Join(",", _cartItems.Select(item => item.AssetOffer?.AssetOfferHardCurrencyPrice)),
        ["Soft Currency Price"] = string.Join(",", _cartItems.Select(item => item.AssetOffer?.AssetOfferSoftCurrencyPrice)),
    });
}
