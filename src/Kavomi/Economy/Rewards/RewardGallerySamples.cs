/*
 * Supplies a gallery with popup configurations filled with fixed amounts. The two task entries use
 * different constructors and so open different popup types: a TaskFullInfo gives
 * TaskCompletedPopup, while bare amounts give QuestCompletedPopup.
 */
using Ravura.Models.ClientServer.CreatorScore;
using Ravura.Models.ClientServer.Gamification;
using Ravura.Models.ClientServer.Tasks;
using UIManaging.PopupSystem.Configurations;

namespace Kavomi.Gallery;

internal sealed class RewardGallerySamples : IGallerySamples
{
    public IEnumerable<PopupConfiguration> CreatePopups() =>
    [
        new LevelUpPopupConfiguration(4, 6),
        new CreatorScoreLevelUpPopupConfiguration(2, 3, 5, null, [new CreatorBadgeReward { SoftCurrency = 200, HardCurrency = 10 }]),
        new TaskCompletedPopupConfiguration(new TaskFullInfo { SoftCurrencyPayout = 50, XpPayout = 20 }),
        new TaskCompletedPopupConfiguration(0, 25, 0),
        new SeasonUnclaimedRewardsPopupConfiguration(new ClaimPastRewardsResult { RewardCount = 3, SoftCurrency = 450, HardCurrency = 30 }),
    ];
}
