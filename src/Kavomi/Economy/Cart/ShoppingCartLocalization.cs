/*
 * Supplies the cart's buy button labels, its item count format and the text for a zero price.
 */
namespace UIManaging.Localization;

public sealed class ShoppingCartLocalization : LocalizedTexts
{
    public string BuyButtonBuy => Text();
    public string BuyButtonLocked => Text();
    public string BuyButtonDone => Text();
    public string ItemsCounterTextFormat => Text();
    public string FreePriceText => Text();
}
