/*
 * Covers the screen with the amounts of the welcome gift and runs the caller's action once the
 * claim button is pressed. Show stores that action and fills in the texts, and Close hides the
 * overlay before calling it.
 */
using UIManaging.Localization;
using UIManaging.Pages.Tasks.RewardPopUp;

namespace UIManaging.Pages.Tasks.TaskRewardFlow;

/// <summary>Shows what the welcome gift is worth, until the user claims it.</summary>
public sealed class GiftOverlay : Component
{
    [Expected] private Button _claimButton = null!;
    [Expected] private Label _description = null!;
    [Expected] private TaskCompletedPopupRewardElement _softCurrencyRewardElement = null!;
    [Expected] private TaskCompletedPopupRewardElement _hardCurrencyRewardContainer = null!;

    [Inject] private CharacterEditorLocalization _localization = null!;

    private Action? _onClose;

    public void Show(int softCurrencyAmount, int hardCurrencyAmount, Action onClaimButtonClick)
    {
        _onClose = onClaimButtonClick;
        SceneObject.SetActive(true);
        _softCurrencyRewardElement.ShowIfPositive(softCurrencyAmount);
        _hardCurrencyRewardContainer.ShowIfPositive(hardCurrencyAmount);
        // The sentence is given only the coins; gems appear in their own element.
        _description.Text = string.Format(_localization.WelcomeGiftOverlayDescriptionFormat, softCurrencyAmount);
    }

    protected override void OnCreated() => _claimButton.OnClick += Close;

    private void Close()
    {
        // Taken out and cleared first, so that a second click runs nothing, and an action that
        // calls Show again keeps its new callback and stays visible.
        var onClose = _onClose;
        _onClose = null;
        SceneObject.SetActive(false);
        onClose?.Invoke();
    }
}
