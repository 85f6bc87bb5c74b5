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

    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private ISocialRavura _ravura = null!;
    [Inject] private IMetadataProvider _metadataProvider = null!;

    public bool IsDue(UmaEditorArgs args, long genderId) =>
        args.ConfirmActionType != CharacterEditorConfirmActionType.Onboarding
        && _localUser.InitialAccountBalance is { IsAdded: false }
        && _metadataProvider.MetadataStartPack!.GetUniverseByGenderId(genderId) is { AllowStartGift: true };

    /// <summary>Calls back when the gift was claimed, or could not be; then it is offered again the next time.</summary>
    public void HandOut(Action? onEnded)
    {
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
        var result = await _ravura.ClaimWelcomeGift();
        if (result.IsSuccess)
        {
            gift.IsAdded = true;
            // The server's own balance, since a refresh that ran meanwhile may have brought the gift already.
            await _localUser.RefreshUserInfoAsync();
        }
        else Log.Error("Failed to claim welcome gift, reason: " + result.ErrorMessage);

        if (IsDestroyed) return;

        _greyOverlay.SetActive(false);
        onEnded?.Invoke();
    }
}
