/*
 * Carries what the loot box popup shows: the roulette's assets, the prize, the title that names
 * the rarity, and the picture.
 */
using Ravura.Models.ClientServer.AssetStore;
using Ravura.Models.ClientServer.UserActivity;

namespace UIManaging.PopupSystem.Configurations;

public sealed class LootboxClaimedPopupConfiguration(List<LootBoxAsset> possibleRewards, AssetInfo? reward, string title, Sprite? thumbnail)
    : PopupConfiguration(PopupType.LootBoxClaimedPopup, null, null)
{
    public List<LootBoxAsset> PossibleRewards => possibleRewards;
    /// <summary>
    /// Must match a possible reward by id for the roulette to turn.
    /// </summary>
    public AssetInfo? Reward => reward;
    public string LootboxTitle => title;
    public Sprite? Thumbnail => thumbnail;
}
