/*
 * Celebrates either a rise in creator rank or the claim of a reward, and lists the coins, gems and
 * asset that came with it. OnConfigure fills in the content from the configuration, and Show then
 * starts the rank animation if there is a new rank.
 */
using Extensions;
using Ravura.Files;
using UIManaging.Animated;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.SeasonPage;
using UIManaging.Pages.Tasks.RewardPopUp;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.Pages.Tasks;

/// <summary>Shows a new creator rank, or a claimed reward, with what it has paid.</summary>
public sealed class CreatorScoreLevelUpPopup : BasePopup<CreatorScoreLevelUpPopupConfiguration>
{
    [Expected] private Button _closeButton = null!;
    [Expected] private Label _headerText = null!;
    [Expected] private AnimatedCreatorScoreLevel _levelAnimation = null!;
    [Expected] private RankBadgeView _rankBadge = null!;
    [Expected] private Image _badgeImage = null!;
    [Expected] private TaskCompletedPopupRewardElement _softCurrencyReward = null!;
    [Expected] private TaskCompletedPopupRewardElement _hardCurrencyReward = null!;
    [Expected] private AssetRewardItem _assetReward = null!;

    [Inject] private CreatorScorePageLocalization _localization = null!;

    /// <summary>
    /// Decides between the two uses of the popup. Milestones 3 and 4 mean a new rank, while 4 and 4
    /// mean a claimed reward.
    /// </summary>
    private bool IsNewRank => Config!.Milestone < Config.NextMilestone;

    public override void Show()
    {
        base.Show();
        if (IsNewRank) _levelAnimation.Animate(Config!.Milestone, Config.NextMilestone);
    }

    protected override void OnCreated() => _closeButton.OnClick += Hide;

    protected override void OnConfigure(CreatorScoreLevelUpPopupConfiguration configuration)
    {
        var rewards = configuration.Rewards.ToList();
        // Several rewards are added up into one amount of coins and one of gems.
        var money = rewards.Sum(reward => reward.Money);
        _softCurrencyReward.ShowIfPositive(money.Coins);
        _hardCurrencyReward.ShowIfPositive(money.Gems);

        // There is room for one asset, so the last reward that has one is shown.
        var withAsset = rewards.FindLast(reward => reward.Asset is not null);
        _assetReward.SetActive(withAsset is not null);
        // A reward with files of its own supplies the thumbnail; otherwise its asset does.
        if (withAsset is not null) _assetReward.Initialize(withAsset.Files is [_, ..] ? withAsset : withAsset.Asset);

        _headerText.Text = IsNewRank ? _localization.LevelUpHeader : _localization.RewardClaimedHeader;
        _badgeImage.Sprite = IsNewRank ? null : configuration.BadgeSprite;
        _badgeImage.SetActive(_badgeImage.Sprite is not null);
        // Either the image or the rank badge carries the rank: the badge gets 0 when a sprite is
        // shown. For a new rank it starts at the old milestone, from which Show animates.
        _rankBadge.ShowRank(_badgeImage.Sprite is null ? configuration.Milestone : 0);
    }
}
