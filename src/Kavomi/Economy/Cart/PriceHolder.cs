/*
 * Writes a price into one label, with the currency sign as an inline sprite, or hides that label
 * and shows the tick when the item is owned. The overload for an offer picks amount and currency
 * and passes them to the other.
 */
using System.Numerics;
using Engine.Tweens;
using Ravura.Models.Common;
using UIManaging.Localization;

namespace Common.UI;

/// <summary>A price with the sign of its currency, or a tick for what the user owns.</summary>
public sealed class PriceHolder : Component
{
    public const int SOFT_CURRENCY_ICON_INDEX = 0;
    public const int HARD_CURRENCY_ICON_INDEX = 1;

    private const int CURRENCY_ICON_SCALE = 110;

    [Expected] private Label _priceText = null!;
    [Optional] private SceneObject? _ownedIcon;

    [Inject] private ShoppingCartLocalization _localization = null!;

    /// <summary>An offer in both currencies shows its gems.</summary>
    public void SetCost(AssetOfferInfo? assetOffer, bool isOwned)
    {
        var hardPrice = assetOffer?.AssetOfferHardCurrencyPrice;
        // Without an offer, or with no price in it, the cost is 0 and the free text appears.
        SetCost(hardPrice ?? assetOffer?.AssetOfferSoftCurrencyPrice ?? 0, hardPrice.HasValue, isOwned);
    }

    public void SetCost(int cost, bool inHardCurrency, bool isOwned)
    {
        _ownedIcon?.SetActive(isOwned);
        _priceText.SceneObject.SetActive(!isOwned);
        if (isOwned) return;

        var icon = inHardCurrency ? HARD_CURRENCY_ICON_INDEX : SOFT_CURRENCY_ICON_INDEX;
        // A cost of 25 in gems becomes sprite 1 followed by 25.
        _priceText.Text = cost == 0 ? _localization.FreePriceText : $"<size={CURRENCY_ICON_SCALE}%><sprite index={icon}></size> {cost}";
    }

    /// <summary>
    /// Only scales the tick up from nothing; SetCost with isOwned has to switch it on.
    /// </summary>
    public void AnimateOwnedIcon() =>
        _ownedIcon?.Transform.ScaleTo(1, Look.Current.GetNumber("slow")).From(Vector3.Zero).With(Look.Current.GetEase("spring")).Play();
}
