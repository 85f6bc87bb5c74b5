/*
 * Presents one badge reward with its requirement and claim button, and slides in or out on
 * request. Initializing fills the view from its model: a milestone shows the rank medal, any other
 * badge its first reward. A tap on the button passes the view and the badge to the model's
 * callback, which does the claiming. The owner of the view starts the show and hide animations.
 */
using System.Numerics;
using Engine.Tweens;
using Ravura.Models.ClientServer.CreatorScore;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.SeasonPage;

namespace UIManaging.Pages.CreatorScore;

/// <summary>
/// ClaimReward receives the view as well, so that it can set the button or play an animation on the
/// view that was tapped.
/// </summary>
public sealed record CreatorBadgeRewardModel(
    CreatorBadge Badge, bool CanBeClaimed, bool IsMilestone, Action<CreatorBadgeRewardItemView, CreatorBadge> ClaimReward);

/// <summary>The next reward of a creator. Two of these take turns: one rises into place while the other rises away.</summary>
public sealed class CreatorBadgeRewardItemView : BaseContextDataView<CreatorBadgeRewardModel>
{
    private const double ANIMATION_DURATION = 0.45;
    private const float ANIM_TRANSLATE_Y = 100;

    [Expected] private CanvasGroup _canvasGroup = null!;
    [Expected] private Label _headerText = null!;
    [Expected] private Label _descriptionText = null!;
    [Expected] private RankMedal _badgeImage = null!;
    [Expected] private SceneObject _softCurrencyIcon = null!;
    [Expected] private SceneObject _hardCurrencyIcon = null!;
    [Expected] private AssetRewardItem _rewardAssetIcon = null!;
    [Expected] private Label _rewardAmountText = null!;
    [Expected] private Button _claimButton = null!;
    [Expected] private SceneObject _checkMarkImage = null!;

    [Inject] private CreatorScorePageLocalization _localization = null!;
    [Inject] private CreatorScoreHelper _creatorScoreHelper = null!;

    private RectTransform Rect => (RectTransform)Transform;

    /// <summary>
    /// Claim switches the button off and does not switch it on again; that takes this method or a
    /// new initialization.
    /// </summary>
    public void SetClaimButtonState(bool isActive) => _claimButton.Interactable = isActive;

    public void PlayShowAnimation() => Play(isShown: true, new Vector2(0, -ANIM_TRANSLATE_Y), Vector2.Zero);

    public void PlayHideAnimation() => Play(isShown: false, Vector2.Zero, new Vector2(0, ANIM_TRANSLATE_Y));

    protected override void OnCreated() => _claimButton.OnClick += Claim;

    protected override void OnInitialized()
    {
        var (badge, canBeClaimed, isMilestone, _) = ContextData!;
        var rank = _creatorScoreHelper.GetBadgeRank(badge.Level);
        SceneObject.SetActive(true);
        _headerText.Text = isMilestone ? _localization.GetRankNameLocalized(rank - 1) : _localization.BonusRewardTitle;
        _descriptionText.Text = string.Format(_localization.RewardUnlockRequirementFormat, badge.CreatorScoreRequired);
        _checkMarkImage.SetActive(canBeClaimed);
        SetClaimButtonState(canBeClaimed);

        _badgeImage.SceneObject.SetActive(isMilestone);
        _badgeImage.Show(rank);
        // Null hides the icons and empties the amount. That is the case for a milestone, and for a
        // badge without rewards.
        ShowReward(isMilestone ? null : badge.Rewards.FirstOrDefault());
    }

    private void ShowReward(CreatorBadgeReward? reward)
    {
        // A reward without either currency counts as an asset; null does not match the pattern.
        // Soft currency goes before hard: with 200 soft and 10 hard, only 200 and the soft icon
        // appear.
        var isAsset = reward is { SoftCurrency: null, HardCurrency: null };
        _softCurrencyIcon.SetActive(reward?.SoftCurrency is not null);
        _hardCurrencyIcon.SetActive(reward is { SoftCurrency: null, HardCurrency: not null });
        _rewardAmountText.SceneObject.SetActive(reward is not null && !isAsset);
        _rewardAmountText.Text = (reward?.SoftCurrency ?? reward?.HardCurrency)?.ToString() ?? "";
        _rewardAssetIcon.SceneObject.SetActive(isAsset);
        // The reward's own files take precedence; the asset is used when there are none.
        if (isAsset) _rewardAssetIcon.Initialize(reward!.Files is [_, ..] ? reward : reward.Asset);
    }

    private void Claim()
    {
        // Switched off before the callback runs, so that a second tap cannot claim again and a
        // callback that enables the button at once is not overruled.
        SetClaimButtonState(isActive: false);
        ContextData!.ClaimReward(this, ContextData.Badge);
    }

    private void Play(bool isShown, Vector2 from, Vector2 to)
    {
        if (!SceneObject.IsActiveInHierarchy) return;

        // A show and a hide both write position and alpha, so the earlier one must end first.
        MotionRunner.KillAllOf(this);
        // While the two views overlap, the leaving one must not take touches meant for the one
        // coming in.
        _canvasGroup.Interactable = _canvasGroup.BlocksTouches = isShown;
        if (isShown) Transform.SetAsLastSibling();
        var progress = 0f;
        Tween.To(() => progress, Move, 1, ANIMATION_DURATION).For(this).Play();

        // At a value of 0.25 a view being shown stands at -75 with alpha 0.25, and one being
        // hidden at 25 with alpha 0.75.
        void Move(float value)
        {
            progress = value;
            Rect.AnchoredPosition = Vector2.Lerp(from, to, value);
            _canvasGroup.Alpha = isShown ? value : 1 - value;
        }
    }
}
