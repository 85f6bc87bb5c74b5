/*
 * Takes the user from a closed loot box to a claimed prize. OnConfigure fills the views and resets
 * them to the closed state, with only the open button to press. Opening looks up the won asset's
 * index and hands it to the scroller, whose end of spin calls OnSpinCompleted to bring the confirm
 * button. Confirm leaves a snack bar with the winner's picture and closes the popup.
 */
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.Crews.TrophyHunt;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;
using UIManaging.SnackBarSystem.Configurations;

namespace UIManaging.PopupSystem.Popups.Lootbox;

/// <summary>Opens a loot box. The server has chosen the prize already; the roulette only shows it.</summary>
public sealed class LootboxClaimedPopup : BasePopup<LootboxClaimedPopupConfiguration>
{
    [Expected] private LootboxRewardsScroller _rewardsScroller = null!;
    [Expected] private UIParticleEffect _confettiVfx = null!;
    [Expected] private Image _lootboxThumbnail = null!;
    [Expected] private Label _lootboxRarityText = null!;
    [Expected] private SceneObject _openButton = null!;
    [Expected] private SceneObject _confirmButton = null!;

    [Inject] private SnackBarManager _snackBarManager = null!;
    [Inject] private LootboxPopupLocalization _texts = null!;

    public void OnOpenLootboxButton()
    {
        // Hidden first, so a second tap cannot start another spin; GoBack also reads this button
        // to tell whether the box was opened.
        _openButton.SetActive(false);
        // The index is -1 when no listed asset has the reward's id. The roulette would have
        // nowhere to stop, so the confetti and the confirm button come at once.
        var won = Config!.PossibleRewards.FindIndex(asset => asset.Id == Config.Reward?.Id);
        if (won < 0)
        {
            OnSpinCompleted();
            return;
        }

        _lootboxThumbnail.SceneObject.SetActive(false);
        _rewardsScroller.SceneObject.SetActive(true);
        _rewardsScroller.Spin(won, OnSpinCompleted);
    }

    public void Confirm()
    {
        // Winner stays null when no spin was started, and the snack bar then gets no picture.
        _snackBarManager.Show(new AssetSnackBarConfiguration(
            _texts.AssetClaimedSnackbarTitle, _texts.AssetClaimedSnackbarMessage, _rewardsScroller.Winner?.HandOverPicture()));
        Hide();
    }

    /// <summary>Whoever has not seen what is in the box sees it first. Nobody has to wait for the roulette: the prize is the user's.</summary>
    internal override void GoBack()
    {
        if (_openButton.IsActiveInHierarchy) OnOpenLootboxButton();
        else Confirm();
    }

    protected override void OnConfigure(LootboxClaimedPopupConfiguration configuration)
    {
        _lootboxThumbnail.Sprite = configuration.Thumbnail;
        _lootboxThumbnail.SceneObject.SetActive(configuration.Thumbnail is not null);
        _lootboxRarityText.Text = string.Format(_texts.OpenLootboxDescriptionFormat, _texts.GetRarityLocalized(configuration.LootboxTitle));
        _rewardsScroller.Initialize(configuration.PossibleRewards);
        _rewardsScroller.SceneObject.SetActive(false);
        _openButton.SetActive(true);
        _confirmButton.SetActive(false);
    }

    private void OnSpinCompleted()
    {
        _confettiVfx.Play();
        _confirmButton.SetActive(true);
    }
}
