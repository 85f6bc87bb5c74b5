/*
 * Describes two analytics events, the choice of a wardrobe item and its purchase, whose
 * constructors fill the properties sent under Name.
 */
using Modules.Amplitude;
using Ravura.Models.ClientServer.Assets;

namespace UIManaging.Pages.UmaEditorPage.Ui;

public sealed class WardrobeSelectedAmplitudeEvent : BaseAmplitudeEvent
{
    public WardrobeSelectedAmplitudeEvent(long wardrobeId, float loadingTime) =>
        (Properties["Asset ID"], Properties["Loading Time"]) = (wardrobeId, loadingTime);

    public override string Name => "wardrobe_selected";
}

public sealed class WardrobeItemPurchasedAmplitudeEvent : BaseAmplitudeEvent
{
    public WardrobeItemPurchasedAmplitudeEvent(WardrobeShortInfo item)
    {
        Properties["Asset ID"] = item.Id;
        // Without a price in this currency the text "null" is sent, so the property is there in
        // either case. Needs an AssetOffer.
        Properties["Soft Currency Price"] = item.AssetOffer.AssetOfferSoftCurrencyPrice ?? (object)"null";
        Properties["Hard Currency Price"] = item.AssetOffer.AssetOfferHardCurrencyPrice ?? (object)"null";
    }

    public override string Name => "purchase_wardrobe_item";
}
