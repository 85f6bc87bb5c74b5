/*
 * Shows a first gift of coins and gems over a grey overlay and claims it once the user confirms. A
 * caller checks IsDue first, then calls HandOut, which makes sure the balance is known and passes
 * Claim to the gift overlay as its callback. Claim adds a paid gift to the local balance and plays
 * the reward animation; End then hides the grey overlay and calls the caller back. Disabling the
 * component hides both overlays.
 */
using Extensions;
using Modules.AssetsStoraging.Core;
using Navigation.Args;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Services.UserProfile;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.Tasks.TaskRewardFlow;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>Hands a new account its first coins and gems, once.</summary>
public sealed class WelcomeGift : Component
{
    [Expected] private GiftOverlay _giftOverlay = null!;
    [Expected] private SceneObject _greyOverlay = null!;
    [Expected] private RewardFlowManager _rewardFlowManager = null!;

    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private ISocialRavura _ravura = null!;
    [Inject] private RewardClaimer _claimer = null!;
    [Inject] private IMetadataProvider _metadataProvider = null!;

    /// <summary>
    /// Also false when no initial balance has been loaded, because a null does not match the
    /// pattern.
    /// </summary>
    public bool IsDue(UmaEditorArgs args, long genderId) =>
        args.ConfirmActionType != CharacterEditorConfirmActionType.Onboarding
        && _localUser.InitialAccountBalance is { IsAdded: false }
        && _metadataProvider.MetadataStartPack!.GetUniverseByGenderId(genderId) is { AllowStartGift: true };

    /// <summary>
    /// Calls back when the gift has arrived in the wallet, or could not be claimed; then it is offered again the next time.
    /// </summary>
    public async void HandOut(Action? onEnded)
    {
        if (!_localUser.IsBalanceKnown) await _localUser.UpdateBalance();
        // Loading the balance takes time, and the user may have left meanwhile. Then nothing is
        // shown and onEnded is not called.
        if (IsDestroyed || !IsActiveAndEnabled) return;

        if (!_localUser.IsBalanceKnown)
        {
            onEnded?.Invoke();
            return;
        }

        var gift = _localUser.InitialAccountBalance!;
        _greyOverlay.SetActive(true);
        _giftOverlay.Show(gift.SoftCurrency, gift.HardCurrency, () => Claim(gift, onEnded));
    }

    protected override void OnDisabled()
    {
        _giftOverlay.SetActive(false);
        _greyOverlay.SetActive(false);
    }

    private async void Claim(InitialAccountBalanceInfo gift, Action? onEnded)
    {
        _rewardFlowManager.Initialize(_localUser.UserBalance, xpInfo: null);
        var outcome = await _claimer.Claim(() => _ravura.ClaimWelcomeGift());
        // Only a refusal keeps the gift due. The currencies are added locally for a paid claim
        // alone.
        gift.IsAdded = outcome != ClaimOutcome.Refused;
        if (outcome == ClaimOutcome.Paid)
        {
            _localUser.AddSoftCurrency(gift.SoftCurrency);
            _localUser.AddHardCurrency(gift.HardCurrency);
        }

        // Checked only after the balance is updated, so a paid gift counts even when the view has
        // gone.
        if (IsDestroyed) return;

        if (outcome == ClaimOutcome.Paid)
        {
            _rewardFlowManager.FlowCompleted = _ => End(onEnded);
            _rewardFlowManager.StartAnimation(xpReward: 0, gift.SoftCurrency, gift.HardCurrency);
            return;
        }

        _rewardFlowManager.ReleaseWallet();
        End(onEnded);
    }

    private void End(Action? onEnded)
    {
        _greyOverlay.SetActive(false);
        onEnded?.Invoke();
    }
}
