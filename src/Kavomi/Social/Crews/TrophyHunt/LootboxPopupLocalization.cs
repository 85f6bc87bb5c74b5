/*
 * Gives the loot box popup its texts and turns a box's title into a localized rarity.
 */
namespace UIManaging.Localization;

public class LootboxPopupLocalization : LocalizedTexts
{
    public string OpenLootboxDescriptionFormat => Text();
    public string AssetClaimedSnackbarTitle => Text();
    public string AssetClaimedSnackbarMessage => Text();

    /// <summary>The title itself when it names no known rarity.</summary>
    public string GetRarityLocalized(string rarityTitle)
    {
        // A title "Epic" is looked up as "RarityEpic".
        var term = TermOf($"Rarity{rarityTitle}");
        return Terms.Current.Has(term) ? Terms.Current.Get(term) : rarityTitle;
    }
}
