/*
 * Fills a popup from its configuration, plays the claim sounds when shown, and closes the same way
 * from both of its buttons. Closing goes through Answer, which is given the action that shows the
 * snack bar.
 */
using Extensions;
using Modules.Sound;
using UIManaging.Localization;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;
using UIManaging.SnackBarSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>Celebrates an asset that was claimed as a reward, and leaves a snack bar behind.</summary>
public sealed class AssetClaimedPopup : BasePopup<AssetClaimedPopupConfiguration>
{
    [Expected] private Label _assetTierIconText = null!;
    [Expected] private Label _assetTierText = null!;
    [Expected] private Image _thumbnail = null!;
    [Expected] private Button _confirmButton = null!;
    [Expected] private Button _closeButton = null!;

    [Inject] private SnackBarManager _snackBarManager = null!;
    [Inject] private ISoundManager _soundManager = null!;
    [Inject] private AssetClaimedLocalization _localization = null!;

    public override void Show()
    {
        base.Show();
        var soundsTrigger = new ClaimPopupSoundsTrigger(_soundManager);
        soundsTrigger.PlayClaimPopupSound();
        // The claim sound is started directly; the reward sounds follow in a routine on this
        // popup, from the same trigger.
        StartRoutine(soundsTrigger.PlayRewardAnimationSounds());
    }

    protected override void OnCreated()
    {
        _confirmButton.OnClick += Close;
        _closeButton.OnClick += Close;
    }

    protected override void OnConfigure(AssetClaimedPopupConfiguration configuration)
    {
        _thumbnail.Sprite = configuration.Thumbnail;
        // Without a picture the image is switched off, so no empty frame is drawn.
        _thumbnail.SceneObject.SetActive(configuration.Thumbnail is not null);
        _assetTierIconText.Text = configuration.Level?.ToString() ?? "";
        // Hides the parent along with the label, so the label must have one and whatever else sits
        // under it disappears too.
        _assetTierIconText.Transform.Parent!.SceneObject.SetActive(configuration.Level is not null);
        _assetTierText.Text = configuration.Title ?? "";
    }

    /// <summary>
    /// The snack bar reuses the sprite that OnConfigure put into the thumbnail, which may be null.
    /// </summary>
    private void Close() => Answer(() =>
        _snackBarManager.Show(new AssetSnackBarConfiguration(_localization.SnackbarTitle, _localization.SnackbarDescription, _thumbnail.Sprite)));
}

public sealed class AssetClaimedLocalization : LocalizedTexts
{
    public string SnackbarTitle => Text();
    public string SnackbarDescription => Text();
}
