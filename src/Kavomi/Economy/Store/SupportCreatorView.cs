/*
 * Shows the supported creator as the server knows it, and lets the user name or drop one.
 * Initialize is the single way to load: StorePopup calls it at each Show, and the view calls it
 * again after a code was accepted or the support was cancelled. No change is applied locally; the
 * new state is always read back from the server. A load that is overtaken by OnDisabled must not
 * touch the view.
 */
using Extensions;
using Ravura.Models.ClientServer.Invitation;
using Ravura.Results;
using UIManaging.Common.Portraits;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.Popups.Store;

/// <summary>The creator whom the user supports, or the way to name one.</summary>
public sealed class SupportCreatorView : Component
{
    [Expected] private UserPortraitView _creatorAvatar = null!;
    [Expected] private Label _creatorNameText = null!;
    [Expected] private Button _confirmSupportButton = null!;
    [Expected] private Button _cancelSupportButton = null!;
    [Expected] private Button _infoPanelButton = null!;
    [Expected] private Button _closeInfoPanelButton = null!;
    [Expected] private SceneObject _supportActiveGroup = null!;
    [Expected] private SceneObject _description = null!;
    [Expected] private SceneObject _infoPanel = null!;

    [Inject] private ISocialRavura _ravura = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private StorePageLocalization _localization = null!;

    /// <summary>
    /// Gives each load a token, by which Initialize knows after its wait whether the answer is
    /// still wanted.
    /// </summary>
    private readonly LatestAttempt _load = new();

    public async void Initialize()
    {
        var token = _load.Begin();
        _infoPanel.SetActive(false);
        // No creator is shown until the answer is there, and it stays so if the request fails.
        ShowCreator(null);

        var result = await Persistently.Ask(() => _ravura.GetCurrentUserInfo(), isWanted: () => !token.IsCancellationRequested);
        // Checked again, as the load may have been cancelled between the request and its answer.
        if (!token.IsCancellationRequested && result.IsSuccess) ShowCreator(result.Profile.SupportedStarCreator);
    }

    protected override void OnCreated()
    {
        _popupManager.PopupShown += OnPopupShown;
        _confirmSupportButton.OnClick += AskForCode;
        _cancelSupportButton.OnClick += AskToCancel;
        _infoPanelButton.OnClick += () => _infoPanel.SetActive(true);
        _closeInfoPanelButton.OnClick += () => _infoPanel.SetActive(false);
    }

    /// <summary>
    /// A load left behind by a closed store is given up; the next Show starts a fresh one.
    /// </summary>
    protected override void OnDisabled() => _load.Cancel();

    protected override void OnDestroyed() => _popupManager.PopupShown -= OnPopupShown;

    /// <summary>The server has accepted a code, which may have been a while on its way.</summary>
    private void OnPopupShown(PopupType type)
    {
        // An inactive view skips this, because it loads anyway when the store is shown again.
        if (type == PopupType.SupportCreatorSuccess && IsActiveAndEnabled) Initialize();
    }

    private void ShowCreator(StarCreator? creator)
    {
        _supportActiveGroup.SetActive(creator is not null);
        _description.SetActive(creator is not null);
        // The old portrait and name may stay as they are, since the group around them has just
        // been hidden.
        if (creator is null) return;

        _creatorAvatar.Initialize(new UserPortraitModel { UserGroupId = creator.GroupId });
        _creatorNameText.Text = creator.GroupNickName;
    }

    /// <summary>
    /// Ends here for this view: the code popup does the sending, and OnPopupShown hears of its
    /// success.
    /// </summary>
    private void AskForCode() => _popupManager.ShowPopup(new InformationPopupConfiguration { PopupType = PopupType.SupportCreator });

    private void AskToCancel() => _popupManager.ShowPopup(new DialogDarkPopupConfiguration
    {
        PopupType = PopupType.DialogDark,
        Title = _localization.CancelSupportTitle,
        Description = _localization.CancelSupportDescription,
        YesButtonText = _localization.CancelSupportConfirm,
        NoButtonText = _localization.CancelSupportCancel,
        OnYes = CancelSupport,
    });

    /// <summary>
    /// Runs once the user has confirmed. After a success or a lost answer the creator is loaded
    /// again, so the view shows what the server holds: no creator if the cancelling got through,
    /// the same one if it didn't.
    /// </summary>
    private async void CancelSupport()
    {
        var result = await _ravura.CancelSupportCreator();
        if (result.IsError) _snackBarHelper.ShowInformationSnackBar(_localization.CancelSupportFailedMessage);

        // Only the answer may be lost.
        if ((result.IsSuccess || result.IsLost) && IsActiveAndEnabled) Initialize();
    }
}
