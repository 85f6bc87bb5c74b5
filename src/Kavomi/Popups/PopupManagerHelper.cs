/*
 * Turns short calls into popup configurations, with texts from the injected localizations, from
 * Terms.Current or from the caller, and hands them to the popup manager. The methods that show
 * something go through OpenPopup; only the rate-app popup is put into the queue instead. Answers
 * come back through the callbacks that the caller gives, not as return values. The methods that
 * hide something name the type of the popup, as no reference to an open one is kept here.
 */
using Common;
using Modules.Amplitude;
using Ravura.Models.ClientServer.Tasks;
using Ravura.Services.UserProfile;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Popups.Store.SeasonPassProposal;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.PopupSystem;

/// <summary>Opens the popups that are needed in many places, with their texts.</summary>
public sealed class PopupManagerHelper
{
    /// <summary>
    /// Only put into the text of OpenDiskSpacePopup; a new value changes the message and no check
    /// in this class.
    /// </summary>
    private const int NEEDED_DISK_SPACE_GB = 1;

    /// <summary>
    /// These fields are filled by injection. The null! only quiets the compiler, so an instance
    /// made with a plain new fails as soon as it has to open a popup.
    /// </summary>
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private LevelEditorPopupLocalization _levelEditorPopupLocalization = null!;
    [Inject] private LoadingOverlayLocalization _loadingOverlayLocalization = null!;
    [Inject] private CrewPageLocalization _crewPageLocalization = null!;
    [Inject] private ChatLocalization _chatLocalization = null!;
    [Inject] private ProfileLocalization _profileLocalization = null!;
    [Inject] private ISocialRavura _ravura = null!;
    [Inject] private AmplitudeManager _amplitudeManager = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;

    /// <summary>
    /// Asked of the popup manager each time instead of being remembered, so it cannot drift from
    /// what is really open. It goes by the type alone, the same one that HideLoadingOverlay closes.
    /// </summary>
    public bool IsLoadingOverlayShowing => _popupManager.IsPopupOpen(PopupType.SimulatedPageLoading);

    /// <summary>
    /// Takes megabytes. OpenFileSizePopup uses it for both of its numbers, so sizes that callers
    /// format with it look the same as those in the popup.
    /// </summary>
    public static string FormatSize(float currentSizeMb) => SizeUtil.FormatSize(currentSizeMb);

    /// <summary>
    /// The warning index is a position in Variants: 0 is the erasing answer. Whoever reorders the
    /// answers has to move the index with them.
    /// </summary>
    public void OpenLeavePostRecordEditorPopup(Action? onErase, Action? onSaveDraft) => OpenPopup(new ActionSheetPopupConfiguration
    {
        PopupType = PopupType.ActionSheet,
        Title = _levelEditorPopupLocalization.ExitPopupOptionsTitle,
        Variants =
        [
            new(_levelEditorPopupLocalization.ExitPopupEraseChangesAndGoBackOption, onErase),
            new(_levelEditorPopupLocalization.ExitPopupExitSaveDraftOption, onSaveDraft),
        ],
        WarningVariantIndexes = [0],
    });

    /// <summary>For what cannot be kept as a draft.</summary>
    public void OpenLeaveWithoutDraftPopup(Action onExit) => OpenPopup(new ActionSheetPopupConfiguration
    {
        PopupType = PopupType.ActionSheet,
        Title = _levelEditorPopupLocalization.ExitPopupOptionsTitle,
        Variants = [new(_levelEditorPopupLocalization.ExitPopupExitOption, onExit)],
        WarningVariantIndexes = [0],
    });

    /// <summary>Offers only what there is an action for.</summary>
    public void OpenStartOverLevelEditorPopup(Action? onExit, Action? onStartOver, Action? onSaveDraft, Action? onCancel)
    {
        // The order here is the order on the sheet, and the index lists below count on it.
        KeyValuePair<string, Action?>[] all =
        [
            new(_levelEditorPopupLocalization.ExitPopupExitOption, onExit),
            new(_levelEditorPopupLocalization.ExitPopupDeleteStartOverOption, onStartOver),
            new(_levelEditorPopupLocalization.ExitPopupExitSaveDraftOption, onSaveDraft),
        ];
        // Answers without an action drop out, so later ones move up: without onExit, starting over
        // is at 0 and saving the draft at 1.
        List<KeyValuePair<string, Action?>> variants = [.. all.Where(variant => variant.Value is not null)];
        // Leaving loses nothing when there is nothing to keep.
        Action?[] losing = [onSaveDraft is null ? null : onExit, onStartOver];
        // Warnings are found by comparing actions, since positions shift with the filter. With all
        // three actions only starting over is marked, index 1; without onSaveDraft leaving is
        // marked too, so 0 and 1. A null among the losing actions matches nothing, because the
        // filtered list holds no nulls.
        OpenPopup(new ActionSheetPopupConfiguration
        {
            PopupType = PopupType.ActionSheet,
            Title = _levelEditorPopupLocalization.ExitPopupOptionsTitle,
            Variants = variants,
            MainVariantIndexes = [0, 1],
            WarningVariantIndexes = [.. Enumerable.Range(0, variants.Count).Where(i => losing.Contains(variants[i].Value))],
            OnCancel = onCancel,
        }, onTop: true);
    }

    /// <summary>Whoever closes it without discarding cancels.</summary>
    public void OpenDiscardAllRecordingEventsPopup(Action? onDiscard, Action? onCancel) => OpenPopup(new DialogPopupConfiguration
    {
        PopupType = PopupType.DiscardRecordingsPopup,
        Description = _levelEditorPopupLocalization.DiscardRecordingsPopupDescription,
        YesButtonText = _levelEditorPopupLocalization.DiscardRecordingsPopupDiscardButton,
        NoButtonText = _levelEditorPopupLocalization.DiscardRecordingsPopupCancelButton,
        OnYes = onDiscard,
        OnClose = result =>
        {
            // Null, false and any other result count as cancelling. Discarding itself runs through
            // OnYes, so the popup has to close with true after it, or onCancel would be called as
            // well.
            if (result is not true) onCancel?.Invoke();
        },
    });

    /// <summary>
    /// Removes nothing itself; that is left to onRemove. The texts are looked up at each call and
    /// not kept.
    /// </summary>
    public void OpenCaptionRemovingPopup(Action? onRemove) => OpenPopup(new ActionSheetPopupConfiguration
    {
        PopupType = PopupType.ActionSheet,
        Description = Terms.Current.Get("CAPTION_DISCARD_TEXT"),
        Variants = [new(Terms.Current.Get("CAPTION_DISCARD_CONFIRM"), onRemove)],
        WarningVariantIndexes = [0],
    });

    /// <summary>
    /// The yes button borrows the term CREW_LEAVE_CONFIRM, so rewording that term rewords this
    /// button too. The type is not set here but left to the configuration; it has to be the one
    /// that HideStashLevelEditorChangesPopup closes.
    /// </summary>
    public void ShowStashEditorChangesPopup(Action? onConfirm, Action? onCancel) => OpenPopup(new StashEditorChangesPopupConfigs
    {
        Title = Terms.Current.Get("STASH_CHANGES_TITLE"),
        Description = Terms.Current.Get("STASH_CHANGES_TEXT"),
        YesButtonText = Terms.Current.Get("CREW_LEAVE_CONFIRM"),
        YesButtonSetTextColorRed = true,
        NoButtonText = Terms.Current.Get("POPUP_CANCEL"),
        OnYes = onConfirm,
        OnNo = onCancel,
    });

    /// <summary>
    /// Closes by type, as the other hiding methods do, so it needs nothing from the call that
    /// opened the popup.
    /// </summary>
    public void HideStashLevelEditorChangesPopup() => _popupManager.ClosePopupByType(PopupType.StashChangesBeforeExitEditorPopup);

    /// <summary>
    /// Title, button text and action may be left out; they are then passed on as null, and no
    /// default is filled in here.
    /// </summary>
    public void ShowAlertPopup(
        string message, string? title = null, string? buttonText = null, Action? onConfirm = null) => OpenPopup(new AlertPopupConfiguration
    {
        PopupType = PopupType.AlertPopup,
        Title = title,
        Description = message,
        ConfirmButtonText = buttonText,
        OnConfirm = onConfirm,
    });

    /// <summary>
    /// The answer "no" comes before "yes". Both pairs have the same types, so a call that swaps
    /// them still compiles.
    /// </summary>
    public void ShowDialogPopup(
        string? title, string? description, string? noText, Action? onNo, string? yesText, Action? onYes, bool yesRedText = false) =>
        OpenDarkDialog(PopupType.DialogDarkV3, title, description, noText, onNo, yesText, onYes, yesRedText);

    /// <summary>For longer answers, which stand below each other.</summary>
    public void ShowVerticalDialogPopup(string? title, string? description, string? noText, Action? onNo, string? yesText, Action? onYes,
        bool yesRedText = false) =>
        OpenDarkDialog(PopupType.DialogDarkV3Vertical, title, description, noText, onNo, yesText, onYes, yesRedText);

    /// <summary>
    /// Takes its arguments in the same order as ShowDialogPopup; only the popup type differs, so
    /// the texts must not be swapped by the caller to suit the name.
    /// </summary>
    public void ShowReversedDialogPopup(string? title, string? description, string? noText, Action? onNo, string? yesText, Action? onYes,
        bool yesRedText = false) =>
        OpenDarkDialog(PopupType.DialogDarkV3Reversed, title, description, noText, onNo, yesText, onYes, yesRedText);

    /// <summary>
    /// Takes onYes first, while the dialog it calls wants the "no" pair first. Both are of type
    /// Action, so the compiler would not notice a mix-up. "Yes" erases the changes and is therefore
    /// red.
    /// </summary>
    public void ShowEraseChangesPopup(Action? onYes, Action? onNo) => ShowVerticalDialogPopup(
        _crewPageLocalization.EraseSettingChangesPopupTitle,
        _crewPageLocalization.EraseSettingChangesPopupDescription,
        _crewPageLocalization.EraseSettingChangesPopupCancelButton,
        onNo,
        _crewPageLocalization.EraseSettingChangesPopupConfirmButton,
        onYes,
        yesRedText: true);

    /// <summary>
    /// The list is handed over as it is, without a filter for missing actions and without warning
    /// marks; OpenStartOverLevelEditorPopup does both for its own answers.
    /// </summary>
    public void ShowVariantsPopup(List<KeyValuePair<string, Action?>> variants) =>
        OpenPopup(new ActionSheetPopupConfiguration { PopupType = PopupType.ActionSheet, Variants = variants });

    /// <summary>
    /// Only asks. The blocking has to be done by onBlockConfirmed.
    /// </summary>
    public void ShowConfirmBlockingPopup(Profile profile, Action? onBlockConfirmed) => OpenPopup(new ActionSheetUserConfiguration
    {
        PopupType = PopupType.ActionSheetUser,
        Profile = profile,
        Variants = [new(_profileLocalization.BlockUserButton, onBlockConfirmed)],
    });

    public void ShowUserProfileRestrictedPopup() =>
        OpenPopup(new AlertPopupConfiguration { PopupType = PopupType.ProfileAccessRestricted });

    public void ShowInformationMessage(string message) =>
        OpenPopup(new InformationMessageConfiguration { PopupType = PopupType.InformationMessage, Description = message });

    /// <summary>
    /// The type speaks of blocking a user, but the message is the caller's, so it serves for other
    /// successes as well.
    /// </summary>
    public void ShowSuccessNotificationPopup(string message) =>
        OpenPopup(new InformationMessageConfiguration { PopupType = PopupType.UserBlockingSucceed, Description = message });

    public void OpenVideoStillRenderingPopup() =>
        OpenPopup(new InformationMessageConfiguration
        {
            PopupType = PopupType.Success,
            Title = Terms.Current.Get("RENDER_STATUS_TITLE"),
            Description = Terms.Current.Get("RENDER_STATUS_TEXT"),
        });

    /// <summary>
    /// Unlike ShowLoadingOverlay, it has no counterpart here that closes it, and it offers no
    /// action for cancelling.
    /// </summary>
    public void OpenCreatingAccountLoadingPopup() =>
        OpenPopup(new InformationPopupConfiguration { PopupType = PopupType.Loading, Title = Terms.Current.Get("CREATING_ACCOUNT") });

    /// <summary>
    /// The single answer has no action: the popup informs, and choosing a character is not started
    /// from here.
    /// </summary>
    public void OpenMainCharacterIsNotSelectedPopup() => OpenPopup(new QuestionPopupConfiguration
    {
        PopupType = PopupType.Question,
        Title = Terms.Current.Get("NO_CHARACTER_TITLE"),
        Description = Terms.Current.Get("NO_CHARACTER_TEXT"),
        Answers = [new(Terms.Current.Get("POPUP_OK"), null)],
    });

    /// <summary>
    /// Does not measure the disk; the caller decides when space is short. The number of gigabytes
    /// goes into placeholder {0} of the term.
    /// </summary>
    public void OpenDiskSpacePopup() => OpenPopup(new AlertPopupConfiguration
    {
        PopupType = PopupType.FilesInconsistency,
        Title = Terms.Current.Get("DISK_SPACE_TITLE"),
        Description = string.Format(
            Terms.Current.Get("DISK_SPACE_TEXT_FORMAT"),
            NEEDED_DISK_SPACE_GB),
        ConfirmButtonText = Terms.Current.Get("DISK_SPACE_CONFIRM"),
    });

    /// <param name="isVideo">Nobody can shorten a photo.</param>
    public void OpenFileReachMaxSizeExceptionPopup(
        float maxAllowedSizeMb, float currentSizeMb, Action? onClose = null, bool isVideo = true) => OpenFileSizePopup(
        Terms.Current.Get("FILE_TOO_BIG_TITLE"),
        maxAllowedSizeMb,
        currentSizeMb,
        Terms.Current.Get(isVideo ? "FILE_TOO_BIG_ADVICE" : "FILE_TOO_BIG_OTHER_ADVICE"),
        onClose);

    /// <inheritdoc cref="OpenFileReachMaxSizeExceptionPopup"/>
    public void OpenFileReachMinSizeExceptionPopup(
        float minAllowedSizeMb, float currentSizeMb, Action? onClose = null, bool isVideo = true) => OpenFileSizePopup(
        Terms.Current.Get("FILE_TOO_SMALL_TITLE"),
        minAllowedSizeMb,
        currentSizeMb,
        Terms.Current.Get(isVideo ? "FILE_TOO_SMALL_ADVICE" : "FILE_TOO_SMALL_OTHER_ADVICE"),
        onClose);

    /// <summary>
    /// OnClose hands over a result, which is dropped here, so onClose cannot tell how the popup was
    /// closed.
    /// </summary>
    public void ShowNotEnoughFundsPopup(Money price, bool showOnboardingText = false, Action? onClose = null) => OpenPopup(
        new NotEnoughFundsPopupConfiguration { Price = price, IsOnboarding = showOnboardingText, OnClose = _ => onClose?.Invoke() });

    /// <summary>
    /// Buying is left to onBuyClicked, and closing the popup afterwards too:
    /// OfferStoreForMissingFunds does it with the hiding method below.
    /// </summary>
    public void ShowNotEnoughFundsPopupWithBuyOption(Money price, Action? onBuyClicked, Action? onCancelClicked = null) => OpenPopup(
        new NotEnoughFundsWithBuyOptionPopupConfiguration
        {
            Price = price, OnBuyClicked = onBuyClicked, OnCancelClicked = onCancelClicked,
        });

    public void HideShowNotEnoughFundsPopupWithBuyOption() => _popupManager.ClosePopupByType(PopupType.NotEnoughFundsWithBuyOptionPopup);

    /// <summary>Says that the user's funds do not suffice. The store has coins; what brings gems is said instead.</summary>
    public void OfferStoreForMissingFunds(Money price)
    {
        // With the coins set to zero in a copy of the price, only the gems decide. For a price of
        // 100 coins and 5 gems, a balance of 3 gems leads to the plain popup, one of 5 gems and no
        // coins to the store. Price itself keeps its coins for the text.
        if (!_localUser.UserBalance.Money.Covers(price with { Coins = 0 }))
        {
            ShowNotEnoughFundsPopup(price);
            return;
        }

        // Reached whenever the gems suffice, even if the coins do too, so callers have to find out
        // first that the funds fall short.
        ShowNotEnoughFundsPopupWithBuyOption(price, () =>
        {
            // The funds popup is still open when the store is asked for. Closing it by its own
            // type afterwards leaves the store alone.
            ShowStorePopup(showRewardsButton: false);
            HideShowNotEnoughFundsPopupWithBuyOption();
        });
    }

    /// <summary>
    /// An amount of null stays null and does not become "0"; 1500 becomes "1500", without
    /// separators. The hard currency cost comes ready as text, so the caller formats it.
    /// </summary>
    public void ShowConfirmPopup(Action? onConfirm, int? softCurrencyAmount, string hardCurrencyCost) =>
        OpenPopup(new ConfirmCoinPurchasePopupConfiguration
        {
            OnConfirm = onConfirm,
            SoftCurrencyAmount = softCurrencyAmount?.ToString(),
            HardCurrencyCost = hardCurrencyCost,
        });

    public void ShowStorePopup(bool showRewardsButton, Action? onClosed = null) =>
        OpenPopup(new StorePopupConfiguration { ShowSeasonRewardsButtonOnPremiumPassPurchase = showRewardsButton, OnClosed = onClosed });

    public void HideStorePopup() => _popupManager.ClosePopupByType(PopupType.StorePopup);

    /// <summary>
    /// Here the callback gets the result of the popup itself, which may be null, unlike in
    /// ShowTaskInfoPopup, where it is dropped.
    /// </summary>
    public void ShowPremiumPassPopup(Action<object?>? onOverlayClosed = null) =>
        OpenPopup(new PremiumPassPopupConfiguration { OnClose = onOverlayClosed });

    public void HidePremiumPassPopup() => _popupManager.ClosePopupByType(PopupType.PremiumPass);

    public void ShowPremiumPassPurchaseSucceedPopup(
        bool showSeasonRewardsButton, Action? onSeasonRewardsClicked, Action? onExitClicked = null) =>
        OpenPopup(new PremiumPassPurchasedPopupConfiguration
        {
            ShowSeasonRewardsButton = showSeasonRewardsButton,
            OnSeasonRewardsButtonClicked = onSeasonRewardsClicked,
            OnExitClicked = onExitClicked,
        });

    public void HidePremiumPassPurchaseSucceedPopup() => _popupManager.ClosePopupByType(PopupType.PremiumPassPurchaseSuccess);

    public void ShowLockedLevelCreationFeaturePopup(int challengesCountToUnlock) =>
        OpenPopup(new CreationNewLevelLockedPopupConfig(challengesCountToUnlock));

    public void ShowUnLockedLevelCreationFeaturePopup(Action? onExploreLevelEditorClicked) =>
        OpenPopup(new CreationNewLevelUnLockedPopupConfig(onExploreLevelEditorClicked));

    /// <summary>
    /// Localizes name and description at the time of the call; callers with finished texts use the
    /// other overload.
    /// </summary>
    public void ShowTaskInfoPopup(TaskFullInfo taskFullInfo, Action? onHide = null) =>
        ShowTaskInfoPopup(taskFullInfo.Name.Localized(), taskFullInfo.Description.Localized(), onHide);

    public void ShowTaskInfoPopup(string? title, string? description, Action? onHide = null) =>
        OpenPopup(new TaskInfoConfiguration { Title = title, Description = description, OnClose = _ => onHide?.Invoke() });

    /// <summary>Only places that have a word of their own, from first to tenth.</summary>
    public void ShowVotingResultCongratsPopup(int place, bool playParticles, int softRewards, Action? onClose = null) =>
        OpenPopup(new VotingResultCongratsPopupConfiguration
        {
            Place = place, PlayCongratsParticles = playParticles, SoftCurrencyReward = softRewards, OnClose = _ => onClose?.Invoke(),
        });

    /// <summary>
    /// Being async void, it cannot be awaited, and its exceptions do not reach the caller. The
    /// token is the caller's only hold on it.
    /// </summary>
    public async void ShowFollowAccountPopup(long groupId, CancellationToken token)
    {
        var result = await _ravura.GetProfile(groupId, token);
        if (result.IsError) Log.Error($"Failed to load profile for user: {groupId}. Reason: {result.ErrorMessage}");
        // The token is asked again after the wait, because it may have been cancelled while the
        // profile was loading. A result that is neither an error nor a success ends here without
        // popup or log entry.
        if (result.IsSuccess && !token.IsCancellationRequested) OpenPopup(new FollowAccountConfiguration { Profile = result.Profile });
    }

    /// <summary>Waits until no other popup is in the way.</summary>
    public void ShowRateAppPopup()
    {
        // The switch is asked at each call; while it is off nothing is queued for later.
        if (_amplitudeManager.GetInAppReviewEnabled()) _popupManager.PushPopupToQueue(new RateAppPopupConfiguration());
    }

    /// <param name="onClosed">The video is sent, or the user no longer waits for that.</param>
    public void ShowWaitVideoPublishOverlay(Action onClosed) =>
        OpenPopup(new WaitVideoSharingPopupConfiguration { OnClose = _ => onClosed() });

    public void HideWaitVideoPublishOverlay() => _popupManager.ClosePopupByType(PopupType.WaitVideoSharingPopup);

    /// <summary>
    /// Shown on top, like the dark dialogs and the start-over sheet; the other popups here leave
    /// that at false.
    /// </summary>
    public void ShowDirectMessagesLockedPopup() => OpenPopup(new DirectMessagesLockedPopupConfiguration(), onTop: true);

    public void ShowCopyrightFailedPopup() => OpenPopup(new CopyrightFailedPopupConfiguration());

    /// <summary>
    /// The caller's message comes first, the fixed progress text second. Cancelling is only
    /// reported through onCancel, which has to stop the work itself.
    /// </summary>
    public void ShowLoadingOverlay(string message, Action onCancel) =>
        OpenPopup(new SimulatedPageLoadingPopupConfiguration(message, _loadingOverlayLocalization.LoadingProgressMessage)
        {
            CancelActionRequested = onCancel,
        });

    public void HideLoadingOverlay() => _popupManager.ClosePopupByType(PopupType.SimulatedPageLoading);

    /// <summary>
    /// Reporting is up to the action, and so is calling ShowMessageReportedPopup once that has
    /// succeeded; nothing here links the two.
    /// </summary>
    public void ShowChatUserMessageActions(Action? onReportClicked) =>
        OpenMessageActions(_chatLocalization.ReportMessageButton, onReportClicked);

    public void ShowChatOwnMessageActions(Action? onDeletionRequested) =>
        OpenMessageActions(_chatLocalization.DeleteMessageButton, onDeletionRequested);

    /// <summary>Thanks for a report of a message or a whole chat.</summary>
    public void ShowMessageReportedPopup() => ShowDialogPopup(
        _chatLocalization.ReportSuccessPopupTitle, _chatLocalization.ReportSuccessPopupDescription, noText: null, onNo: null,
        _chatLocalization.ReportSuccessPopupConfirmButton, onYes: null);

    /// <summary>
    /// The sheet has a single answer, so index 0 marks it as a warning, for reporting and deleting
    /// alike.
    /// </summary>
    private void OpenMessageActions(string text, Action? action) =>
        OpenPopup(new ActionSheetPopupConfiguration
        {
            PopupType = PopupType.ActionSheetDark,
            Variants = [new(text, action)],
            WarningVariantIndexes = [0],
        });

    /// <summary>
    /// Shared by the three dark dialogs, which differ only in their type. A change here, such as to
    /// onTop, affects them all; missing texts and actions are passed on as null.
    /// </summary>
    private void OpenDarkDialog(
        PopupType type, string? title, string? description, string? noText, Action? onNo, string? yesText, Action? onYes,
        bool yesRedText) =>
        OpenPopup(new DialogDarkPopupConfiguration
        {
            PopupType = type,
            Title = title,
            Description = description,
            NoButtonText = noText,
            OnNo = onNo,
            YesButtonText = yesText,
            OnYes = onYes,
            YesButtonSetTextColorRed = yesRedText,
        }, onTop: true);

    /// <summary>
    /// The term gets the limit as {0}, the actual size as {1} and the advice as {2}. Each
    /// translation has to keep to these numbers: with a {3}, string.Format throws. The same type
    /// and term serve for files that are too small, so only title and advice tell the two cases
    /// apart.
    /// </summary>
    private void OpenFileSizePopup(string title, float limitMb, float sizeMb, string advice, Action? onClose) =>
        OpenPopup(new InformationPopupConfiguration
        {
            PopupType = PopupType.FileSizeReachedLimitError,
            Title = title,
            Description = string.Format(Terms.Current.Get("FILE_SIZE_FORMAT"), FormatSize(limitMb), FormatSize(sizeMb), advice),
            OnClose = _ => onClose?.Invoke(),
        });

    /// <summary>
    /// The common way to the popup manager. A caller that leaves out onTop gets false, so a popup
    /// that must lie above others has to ask for it.
    /// </summary>
    private void OpenPopup(PopupConfiguration configuration, bool onTop = false) => _popupManager.ShowPopup(configuration, onTop);
}
