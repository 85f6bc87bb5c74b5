/*
 * Shows a wardrobe item or outfit as a tile and leads the user through selecting and buying it. A
 * tap passes through the input handler and comes out as ItemSelected. While the tile is selected,
 * for sale and not loading it offers a buy button, which gives way to a confirm button that raises
 * PurchaseRequested. The tile only reports these wishes; what it shows is worked out from Entity,
 * IsOwned, IsLoading and Selected. The variant for worn items narrows HasTier, and price and tier
 * background follow.
 */
using Common.UI;
using Extensions;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using UIManaging.Common;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>The tile of a wardrobe item or outfit, with its price. Buying takes two taps.</summary>
public class WardrobeUIItem : ImagedWardrobeUIItem<IThumbnailOwner>
{
    [Expected] private SceneObject _selectionFrame = null!;
    [Expected] private SceneObject _loadingCircle = null!;
    [Expected] private PriceHolder _priceHolder = null!;
    [Expected] private BadgeRequirementUI _badgeRequirementUI = null!;
    [Expected] private TierBackgroundUI _tierBackgroundUI = null!;
    [Expected] private Button _selectBtn = null!;
    [Expected] private Button _buyBtn = null!;
    [Expected] private Button _confirmBtn = null!;

    [Inject] private LocalUserDataHolder _dataHolder = null!;

    private WardrobesInputHandler? _wardrobesInputHandler;

    public Action<IEntity>? ItemSelected { get; set; }
    public Action<IEntity>? PurchaseRequested { get; set; }

    /// <summary>Shows with the next set-up.</summary>
    public bool IsOwned { get; set; }

    public override bool IsLoading
    {
        get => base.IsLoading;
        set => _loadingCircle.SetActive(base.IsLoading = value);
    }

    /// <summary>
    /// Null when the entity is not a WardrobeShortInfo; the tile then has no badge, tier or price.
    /// </summary>
    protected WardrobeShortInfo? Wardrobe => Entity as WardrobeShortInfo;

    protected override bool IsNew => Wardrobe is { IsNew: true };

    protected virtual bool HasTier => Wardrobe is { } item && (IsOwned || item.AssetTier is not null || item.AssetOffer is not null);

    /// <summary>
    /// Nothing is for sale to a user who has not finished onboarding or who is a star creator,
    /// whatever the offer says.
    /// </summary>
    private bool IsForSale => (Wardrobe?.AssetOffer).HasPrice && !IsOwned && _dataHolder is { IsOnboardingCompleted: true, IsStarCreator: false };

    public override void Setup(IThumbnailOwner entity)
    {
        base.Setup(entity);
        _badgeRequirementUI.SetActive(Wardrobe?.SeasonLevel is not null);
        if (Wardrobe?.SeasonLevel is { } level) _badgeRequirementUI.SetLevelRequirement(level);
        // HasTier is asked as well, so that a subclass that hides the price also hides the tier
        // background.
        _tierBackgroundUI.SetActive(HasTier && Wardrobe!.AssetTier is not null);
        if (Wardrobe?.AssetTier is { } tier) _tierBackgroundUI.SetTier(tier.Id);
        SetupPrice();
        ChangeSelectionVisual();
    }

    public void SetupInputHandler(WardrobesInputHandler wardrobesInputHandler) => _wardrobesInputHandler = wardrobesInputHandler;

    public void UpdateOwnershipAnimated(bool isOwned)
    {
        // An unchanged state returns early, so the owned icon is not animated again. Otherwise
        // IsOwned must be set first, because both the price and the purchase buttons are worked
        // out from it.
        if (IsOwned == isOwned) return;

        IsOwned = isOwned;
        SetupPrice();
        ChangeSelectionVisual();
        if (isOwned) _priceHolder.AnimateOwnedIcon();
    }

    protected override void OnCreated()
    {
        // Until SetupInputHandler has supplied a handler, taps on the tile do nothing.
        _selectBtn.OnClick += () => _wardrobesInputHandler?.Process(OnItemSelected);
        _buyBtn.OnClick += () => ShowPurchaseStep(_confirmBtn);
        _confirmBtn.OnClick += () =>
        {
            ShowPurchaseStep(null);
            PurchaseRequested?.Invoke(Entity);
        };
    }

    protected override void ChangeSelectionVisual()
    {
        _selectionFrame.SetActive(Selected);
        // Each refresh starts again at the first step, so tapping a selected tile that waits for
        // confirmation brings back the buy button.
        ShowPurchaseStep(Selected && IsForSale && !IsLoading ? _buyBtn : null);
    }

    private void SetupPrice()
    {
        _priceHolder.SetActive(HasTier);
        if (HasTier) _priceHolder.SetCost(Wardrobe!.AssetOffer, IsOwned);
    }

    private void ShowPurchaseStep(Button? step)
    {
        // With null neither button matches, so both are hidden.
        _buyBtn.SetActive(step == _buyBtn);
        _confirmBtn.SetActive(step == _confirmBtn);
    }

    private void OnItemSelected()
    {
        if (IsLoading) return;

        ChangeSelectionVisual();
        ItemSelected?.Invoke(Entity);
    }
}

/// <summary>A tile in the list of worn items, where what is free carries no price.</summary>
public sealed class EquippedWardrobeUIItem : WardrobeUIItem
{
    /// <summary>
    /// The base test comes first because it guarantees that Wardrobe is not null.
    /// </summary>
    protected override bool HasTier => base.HasTier && !IsFree(Wardrobe!.AssetOffer);

    public static bool IsFree(AssetOfferInfo? offerInfo) => offerInfo.Price == default;
}
