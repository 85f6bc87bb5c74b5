/*
 * Offers to send a new video to chats or to share its link, and claims the coins that a shared
 * link earns. OpenSystemShare waits for the share sheet, and if the link was shared and a reward
 * is left, Claim asks the server for it in the background. The model holds what has been shared
 * and claimed, and the panel redraws its count and button from that. After a payment the coins fly
 * first, and the shown balance is refreshed when the first one lands or the panel is disabled.
 */
using Common.Backend;
using Modules.DeepLinking;
using Ravura.Models.VideoServer;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.SharingPage;
using UIManaging.Pages.Tasks.RewardPopUp;
using UIManaging.Pages.Tasks.TaskRewardFlow;

namespace UIManaging.Pages.PublishPage.Success;

/// <summary>How a new video can be shared. Sharing its link pays a few times a day, and once for each popup.</summary>
public sealed class VideoSharingModel(Video video, VideoSharingInfo info)
{
    public Video Video => video;

    public string VideoSharingUrl => info.SharedPlayerUrl;

    public int RewardedShareLimit => info.RewardedShareCount;

    public int SoftCurrencyReward => info.SoftCurrency;

    public bool SharedOnce { get; set; }

    /// <summary>Its reward has been asked for, and no answer has come yet.</summary>
    public bool IsClaiming { get; set; }

    /// <summary>Today's rewarded shares.</summary>
    public int ShareCount => Math.Clamp(info.CurrentShareCount + (SharedOnce ? 1 : 0), 0, RewardedShareLimit);

    /// <summary>
    /// With a limit of 3 and 2 shares today a reward is left; after the claim the count is 3/3 and
    /// none is. With 0 shares today it becomes 1/3, yet no second reward is offered, because
    /// SharedOnce rules it out for this model.
    /// </summary>
    public bool IsRewardAvailable => !SharedOnce && ShareCount < RewardedShareLimit;
}

public sealed class VideoSharingPanel : BaseContextDataView<VideoSharingModel>
{
    [Expected] private Button _shareToButton = null!;
    [Expected] private ProgressButton _systemShareButton = null!;
    [Expected] private Label _systemShareButtonLabel = null!;
    [Expected] private Label _shareCountText = null!;
    [Expected] private FlyingRewardsAnimationController _flyingRewards = null!;

    [Inject] private VideoSharingHelper _videoSharingHelper = null!;
    [Inject] private IVideoRavura _ravura = null!;
    [Inject] private RewardClaimer _claimer = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private PublishSuccessPopupLocalization _localization = null!;

    /// <summary>
    /// True from a payment until the balance is asked for again, so that each payment leads to one
    /// refresh, whichever of the animation and OnDisabled comes first.
    /// </summary>
    private bool _isBalanceBehind;

    /// <summary>The share sheet has opened or closed.</summary>
    public event Action<bool>? LoadingToggled;

    protected override void OnCreated()
    {
        _shareToButton.OnClick += () => _videoSharingHelper.Share(ContextData!.Video);
        _systemShareButton.OnClick += OpenSystemShare;
        _flyingRewards.FirstElementReachedTarget += CatchUpBalance;
    }

    /// <summary>
    /// The panel may go before the first coin has landed, and the balance would then stay old.
    /// </summary>
    protected override void OnDisabled() => CatchUpBalance();

    protected override void OnInitialized()
    {
        // Decided only here, so the count stays visible after a claim and shows the new number.
        _shareCountText.SceneObject.SetActive(ContextData!.IsRewardAvailable);
        ShowReward(ContextData);
    }

    private void ShowReward(VideoSharingModel model)
    {
        _shareCountText.Text = string.Format(_localization.DailyVideoSharingProgress, $"{model.ShareCount}/{model.RewardedShareLimit}");
        _systemShareButtonLabel.Text = model.IsRewardAvailable
            ? string.Format(_localization.ShareAvailableButtonLabel, model.SoftCurrencyReward)
            : _localization.ShareUnavailableButtonLabel;
    }

    private async void OpenSystemShare()
    {
        // Kept for the whole method, since the panel may get another model while the sheet is
        // open, and the reward belongs to the link that was shared.
        var model = ContextData!;
        var isShared = false;
        ToggleLoading(true);
        try
        {
            isShared = await _videoSharingHelper.ShareLinkNativeAsync(model.VideoSharingUrl);
        }
        finally
        {
            // In finally, because the popup would stay blocked if the sheet failed. A destroyed
            // panel has nothing left to unblock.
            if (!IsDestroyed) ToggleLoading(false);
        }

        if (isShared && model.IsRewardAvailable) Claim(model);
    }

    /// <summary>Nobody has to wait for the coins.</summary>
    private async void Claim(VideoSharingModel model)
    {
        // The button works again as soon as the sheet closes, so a second share can end while the
        // first claim is still unanswered. It must not claim again.
        if (model.IsClaiming) return;

        model.IsClaiming = true;
        var outcome = await TryClaimVideoShareReward(model.VideoSharingUrl);
        model.IsClaiming = false;
        // After a refusal SharedOnce stays false, and sharing the link once more tries the claim
        // again.
        if (outcome == ClaimOutcome.Refused || IsDestroyed) return;

        model.SharedOnce = true;
        // Draws the model shown now, which needn't be the one that was claimed for.
        ShowReward(ContextData!);
        // Any other outcome that isn't a refusal uses up the reward too, but no coins fly for it.
        if (outcome == ClaimOutcome.Paid) ShowPayment();
    }

    private void ToggleLoading(bool isOn)
    {
        _systemShareButton.IsBusy = isOn;
        LoadingToggled?.Invoke(isOn);
    }

    /// <summary>
    /// The server wants the share key, not the link. A link without a readable key counts as
    /// refused, and no request is made.
    /// </summary>
    private async Task<ClaimOutcome> TryClaimVideoShareReward(string url)
    {
        if (new WebLinks(BackendLauncher.Current.Settings.WebHost).ReadShareKey(url) is not { } shareKey)
        {
            Log.Error($"[{nameof(VideoSharingPanel)}] Failed to get video GUID # {url}");
            return ClaimOutcome.Refused;
        }

        return await _claimer.Claim(() => _ravura.ClaimVideoShareReward(shareKey));
    }

    private void ShowPayment()
    {
        _isBalanceBehind = true;
        // The animation's first coin calls CatchUpBalance. On an inactive panel no coin would fly,
        // so the balance is refreshed at once.
        if (IsActiveAndEnabled) _flyingRewards.Play(softCurrencyAnimation: true, hardCurrencyAnimation: false, experienceAnimation: false);
        else CatchUpBalance();
    }

    /// <summary>The wallet counts up when the first coin reaches it.</summary>
    private void CatchUpBalance()
    {
        // Not awaited: the flag is cleared right away, so a second call while the refresh runs
        // doesn't start another.
        if (_isBalanceBehind) _ = _localUser.UpdateBalance();
        _isBalanceBehind = false;
    }
}

public sealed class PublishSuccessPopupLocalization : LocalizedTexts
{
    public string ShareAvailableButtonLabel => Text();

    public string ShareUnavailableButtonLabel => Text();

    public string DailyVideoSharingProgress => Text();
}
