/*
 * Controls a character editing visit from OnInitialized, which loads the character into the panel,
 * to BeforeCleanup, which releases what the visit used. A token from _opening marks the visit, so
 * a load that ends too late changes nothing. Saving goes through PayAnd, which shows the cart if
 * something is not owned, and then to FinishEditing or SaveOutfit. The panel's latest edit is
 * compared with the last one sent and the last one stored to tell whether leaving would lose work.
 * As a save can outlast its visit, its result reaches the panel only while the same arguments are
 * shown.
 */
using Common.UndoRedo;
using Extensions;
using Modules.AssetsManaging;
using Modules.CharacterManagement;
using Modules.KavomiUMA;
using Modules.WardrobeManaging;
using Navigation.Args;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>Runs one visit of the character editor: opens the character, and ends by saving or by leaving.</summary>
public sealed class UmaEditor : BaseContextDataView<UmaEditorArgs>
{
    private const string BACKGROUND_SCENE = "app/scenes/character-editor-background";

    /// <summary>A slider that is dragged changes the character at each frame.</summary>
    private const double QUIET_SECONDS = 0.3;

    [Expected] private UmaEditorPanel _umaEditorPanel = null!;
    [Expected] private OnboardingSteps _onboardingSteps = null!;
    [Expected] private List<SceneObject> _nonOnboardingElements = [];
    [Expected] private Button _closeButton = null!;
    [Expected] private Button _storeButton = null!;
    [Expected] private Button _saveCharacterButton = null!;
    [Expected] private Label _saveButtonText = null!;
    [Expected] private Button _saveCharacterOnboardingButton = null!;
    [Expected] private Label _onboardingSaveButtonText = null!;
    [Expected] private Color _saveButtonColorActive;
    [Expected] private Color _saveButtonColorInactive;
    [Expected] private UmaEditorLoadingOverlay _loadingOverlay = null!;
    [Expected] private WelcomeGift _welcomeGift = null!;

    [Inject] private CharacterManager _characterManager = null!;
    [Inject] private OutfitsManager _outfitsManager = null!;
    [Inject] private CharacterSaver _saver = null!;
    [Inject] private ClothesCabinet _clothesCabinet = null!;
    [Inject] private AvatarHelper _avatarHelper = null!;
    [Inject] private IAssetManager _assetManager = null!;
    [Inject] private WardrobesResponsesCache _responsesCache = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private WardrobePrompts _prompts = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private UmaEditorPageLocalization _localization = null!;

    private readonly LatestAttempt _opening = new();
    /// <summary>
    /// Kept so that cleanup can unload the scene even if it is still loading by then.
    /// </summary>
    private Task<Scene>? _background;
    /// <summary>
    /// True only between a successful load and cleanup. Saving and reporting depend on it.
    /// </summary>
    private bool _isCharacterShown;
    /// <summary>
    /// The change time that was last reported, so that the check in each frame does not report the
    /// same change again.
    /// </summary>
    private double _reportedChange;

    /// <summary>The last edits that were sent to the server, and that it has stored. None for the character as it was opened.</summary>
    private UserCommand? _sentEdit, _storedEdit;

    public bool IsOnboarding => ContextData?.ConfirmActionType == CharacterEditorConfirmActionType.Onboarding;
    public bool HasStartGift => _welcomeGift.IsDue(Args, _umaEditorPanel.SelectedGenderId);
    public bool IsWardrobeChangeInProgress => _umaEditorPanel.IsWardrobeChangeInProgress;

    /// <summary>None when there is nothing to save. Until the character is there, it is still that of the earlier visit.</summary>
    public CharacterLook? UnsavedLook
    {
        get
        {
            if (!_isCharacterShown) return ContextData?.UnsavedLook;
            // Compares edits, not looks: an undo that returns to the stored edit leaves nothing to
            // save.
            return _umaEditorPanel.LatestEdit == _storedEdit ? null : _umaEditorPanel.GetLook();
        }
    }

    /// <summary>
    /// Only for code that runs during a visit, as there is no context outside one.
    /// </summary>
    private UmaEditorArgs Args => ContextData!;

    /// <summary>A body that did not load as the character must never be stored in its place.</summary>
    private bool CanSave => _isCharacterShown && !IsSaveAwaited && !_umaEditorPanel.IsChangingAvatar && !_umaEditorPanel.AreItemsLocked;

    /// <summary>
    /// Also while clothes load, and while a save that nobody waits for is on its way: it may fail, or bring back what was undone
    /// meanwhile.
    /// </summary>
    private bool HasUnsavedChanges =>
        IsWardrobeChangeInProgress || (_umaEditorPanel.LatestEdit is var shown && (shown != _storedEdit || shown != _sentEdit));

    /// <summary>
    /// The popup itself is the sign. Once the user closes it, the save goes on but editing and
    /// saving are possible again.
    /// </summary>
    private bool IsSaveAwaited => _popupManager.IsPopupOpen(PopupType.ContentSaving);

    /// <summary>
    /// These handlers are attached once for the life of the view, whereas those on the shared
    /// services are attached for each visit and removed in BeforeCleanup.
    /// </summary>
    protected override void OnCreated()
    {
        _closeButton.OnClick += ShowExitPopup;
        _onboardingSteps.ExitRequested += ShowExitPopup;
        _storeButton.OnClick += () => _popupManagerHelper.ShowStorePopup(showRewardsButton: false);
        _saveCharacterButton.OnClick += () => PayAnd(FinishEditing);
        _saveCharacterOnboardingButton.OnClick += () => PayAnd(FinishEditing);
        _umaEditorPanel.SaveOutfitClicked += () => PayAnd(SaveOutfit);
        _umaEditorPanel.DeleteOutfitClicked += outfit => _prompts.DeleteOutfit(outfit, Args.OutfitsUsedInLevel);
        _umaEditorPanel.WardrobeChanged += UpdateDoneButtonText;
        _umaEditorPanel.DNAPanelShown += OnDnaPanelShown;
    }

    protected override async void OnInitialized()
    {
        // Both are kept in locals, because after the await the view may already belong to another
        // visit.
        var (args, token) = (Args, _opening.Begin());
        _outfitsManager.OutfitAdded += OnOutfitSaved;
        _outfitsManager.OutfitDeleted += OnOutfitDeleted;
        _clothesCabinet.PurchasedItemsUpdated += OnPurchasedItemsUpdated;
        _localUser.UserBalanceUpdated += UpdateDoneButtonText;
        // Not awaited, so opening does not wait for it. The handler is attached above, so an
        // update raised by this call is not missed.
        _ = _clothesCabinet.UpdatePurchasedWardrobes();
        _responsesCache.Invalidate();

        _loadingOverlay.Show(args.OnCancelLoadingRequested);
        _umaEditorPanel.Setup(args);
        if (args is { ShowTaskInfo: true, TaskFullInfo: { } task }) _popupManagerHelper.ShowTaskInfoPopup(task);
        SetupButtonsAndOnboardingElements();
        if (IsOnboarding) _onboardingSteps.Begin(canLeave: args.IsNewCharacter);
        // Loads beside the character; the editor can open before the background is there.
        _background = World.Current.Scenes.LoadInBackground(BACKGROUND_SCENE).Completion;

        var isShown = await ShowEditor(args, token);
        // After a cancel, cleanup has already reset the state and a newer visit may own the
        // overlay, so nothing more is touched.
        if (token.IsCancellationRequested) return;

        _isCharacterShown = isShown;
        _loadingOverlay.Hide();
        args.HideLoadingPopup?.Invoke();
        if (!isShown)
        {
            _snackBarHelper.ShowCharacterLoadingFailedSnackBar();
            args.OnCancelLoadingRequested();
            return;
        }

        // Only asked now, because the gift depends on the gender selected in the panel, which has
        // the character only after loading.
        if (HasStartGift) _welcomeGift.HandOut(args.WelcomeGiftReceivedAction);
        args.LoadCompleteAction?.Invoke();
    }

    protected override void BeforeCleanup()
    {
        // Without a finished setup there are no handlers to remove and no background to unload.
        if (!IsInitialized) return;

        _localUser.UserBalanceUpdated -= UpdateDoneButtonText;
        _clothesCabinet.PurchasedItemsUpdated -= OnPurchasedItemsUpdated;
        _outfitsManager.OutfitDeleted -= OnOutfitDeleted;
        _outfitsManager.OutfitAdded -= OnOutfitSaved;
        // Cancelled before the panel is cleared, so a load that is still running finds its token
        // cancelled when it goes on.
        _opening.Cancel();
        (_isCharacterShown, _umaEditorPanel.IsSavingOutfit, _sentEdit, _storedEdit) = (false, false, null, null);
        _umaEditorPanel.Clear();
        _assetManager.UnloadAll();
        _avatarHelper.UnloadAllUmaBundles();
        _responsesCache.Invalidate();
        UnloadWhenLoaded(_background!);
    }

    protected override void OnUpdate()
    {
        // Polled, because the answer depends on the popup and on several states of the panel that
        // can change at any time.
        _saveCharacterButton.Interactable = _saveCharacterOnboardingButton.Interactable = CanSave;
        // Each change starts the wait anew: changes at 10.0, 10.1 and 10.2 seconds lead to one
        // report at about 10.5.
        if (Time.UnscaledNow - _umaEditorPanel.ChangeTime >= QUIET_SECONDS) ReportLook();
    }

    /// <summary>Whoever closes the window right after a change keeps that one too.</summary>
    protected override void OnApplicationQuit() => ReportLook();

    private void ReportLook()
    {
        var change = _umaEditorPanel.ChangeTime;
        // A change that cannot be saved yet is not marked as reported, so it goes out in a later
        // frame, once saving is possible.
        if (change == _reportedChange || !CanSave) return;

        _reportedChange = change;
        Args.LookChanged?.Invoke(UnsavedLook);
    }

    /// <summary>
    /// Waits for a load that is still running, since the scene would otherwise appear after the
    /// visit and stay.
    /// </summary>
    private static async void UnloadWhenLoaded(Task<Scene> loading)
    {
        if (await loading is { IsLoaded: true } scene) World.Current.Scenes.Unload(scene);
    }

    /// <summary>
    /// Gives false when there is no character, when loading fails and when the visit was cancelled;
    /// the caller tells the last case apart by the token.
    /// </summary>
    private async Task<bool> ShowEditor(UmaEditorArgs args, CancellationToken token)
    {
        try
        {
            // A new character with a style starts from that style, other visits from the selected
            // character. The id matters only when the arguments bring no character.
            var id = args is { IsNewCharacter: true, Style: { } style } ? style.Id : _characterManager.SelectedCharacterId;
            var character = args.Character ?? await _characterManager.GetCharacterAsync(id, token);
            if (character is null || token.IsCancellationRequested) return false;
            if (!await _umaEditorPanel.Show(_saver.GetNewest(character), args.Outfit, token)) return false;

            // Must follow Show, as the look is put on the character that the panel then holds.
            if (args.UnsavedLook is { } look) await _umaEditorPanel.ChangeLook(look);
            return !token.IsCancellationRequested;
        }
        catch (Exception exception)
        {
            // Errors after a cancel are a normal end of the visit and are not logged.
            if (!token.IsCancellationRequested) Log.Warning($"The editor could not show its character: {exception}");
            return false;
        }
    }

    private void SetupButtonsAndOnboardingElements()
    {
        _onboardingSteps.SetActive(IsOnboarding);
        foreach (var element in _nonOnboardingElements) element.SetActive(!IsOnboarding);
        _closeButton.SetActive(Args.BackButtonAction is not null);
        // Only an explicit false hides the button; missing settings leave it visible.
        _saveCharacterButton.SetActive(Args.CharacterEditorSettings?.SavingCharacterSettings?.AllowSaveCharacter != false);
        _storeButton.Interactable = Args.EnableStoreButton;
    }

    private void OnDnaPanelShown(bool isShown)
    {
        // Closing the DNA panel sets the visibility of the buttons anew. The setup reads Args,
        // hence the check for a running visit.
        if (!isShown && IsInitialized) SetupButtonsAndOnboardingElements();
    }

    private void OnOutfitSaved(IEntity outfit) => _umaEditorPanel.OnOutfitSaved();

    private void OnOutfitDeleted(IEntity outfit) => _umaEditorPanel.OnOutfitDeleted();

    private void OnPurchasedItemsUpdated()
    {
        _responsesCache.Invalidate();
        UpdateDoneButtonText();
    }

    /// <summary>
    /// The two save buttons differ: with an item that is not owned and too little money, the main
    /// one offers to buy while the onboarding one says that funds are missing. Saving an automatic
    /// outfit changes the text of the main one only.
    /// </summary>
    private void UpdateDoneButtonText()
    {
        var saveOrBuy = _umaEditorPanel.HasNotOwnedWardrobes ? _localization.SaveOutfitBuyButton : _localization.SaveButton;
        var savesOnlyOutfit = Args.ConfirmActionType == CharacterEditorConfirmActionType.SaveOutfitAsAutomatic;
        _saveButtonText.Text = savesOnlyOutfit ? _localization.SaveOutfitButton : saveOrBuy;

        var canPay = _umaEditorPanel.CheckSufficientFunds();
        _onboardingSaveButtonText.Text = canPay ? saveOrBuy : _localization.SaveOutfitNotEnoughFundsButton;
        // Only the colour shows that money is missing. The button still reacts, and a click opens
        // the cart through PayAnd.
        _saveCharacterOnboardingButton.GetComponent<Image>()!.Color = canPay ? _saveButtonColorActive : _saveButtonColorInactive;
        _umaEditorPanel.UpdateShoppingCartIcons();
    }

    private void ShowExitPopup()
    {
        if (IsSaveAwaited) return;

        // The context is read when the user answers, and with a null check, as the visit may have
        // ended while the prompt was open.
        if (HasUnsavedChanges) _prompts.AskToExit(() => ContextData?.BackButtonAction?.Invoke());
        else Args.BackButtonAction?.Invoke();
    }

    /// <summary>What the user does not own goes through the cart first; the save itself buys it.</summary>
    private void PayAnd(Action save)
    {
        if (!CanSave) return;

        if (_umaEditorPanel.HasNotOwnedWardrobes) _umaEditorPanel.ShowShoppingCart(save);
        else save();
    }

    private async void SaveOutfit()
    {
        // Asked again after PayAnd, because the state may have changed while the cart was open.
        // The flag keeps a second click from starting another save of the outfit.
        if (!CanSave || _umaEditorPanel.IsSavingOutfit) return;

        var args = Args;
        _umaEditorPanel.IsSavingOutfit = true;
        await _saver.SaveOutfit(_umaEditorPanel);
        // Cleanup has already reset the flag of an ended visit, and a newer visit may have set it
        // for its own save.
        if (IsShowing(args)) _umaEditorPanel.IsSavingOutfit = false;
    }

    private async void FinishEditing()
    {
        // The cart may have been open since PayAnd asked the same.
        if (!CanSave) return;

        // The edit is noted before the await, so what the user changes during the save still
        // counts as unsaved afterwards.
        var (args, edit, isAwaited) = (Args, _umaEditorPanel.LatestEdit, true);
        // With A stored and B sent, an undo back to A still counts as unsaved, because the save of
        // B may yet replace it.
        _sentEdit = edit;
        _popupManager.ShowPopup(new ContentSavingPopupConfiguration
        {
            PopupType = PopupType.ContentSaving,
            ProgressMessage = args.ExistingCharacter is null
                ? _localization.SavingCharacterLoadingTitle : _localization.UpdatingCharacterLoadingTitle,
            OnClose = _ => isAwaited = false,
        });

        var saved = await _saver.Save(_umaEditorPanel, args);
        // Done before the test below, so a save whose popup was closed is recorded too.
        if (IsShowing(args)) EndSave(edit, saved?.Character);
        // The user closed the popup and edits on, so a finished save must not confirm and end the
        // visit.
        if (!isAwaited) return;

        _popupManager.ClosePopupByType(PopupType.ContentSaving);
        // After a failed save there is no output, and the editor stays open with its edits.
        if (saved is { } output && IsShowing(args)) Confirm(args, output);
    }

    /// <summary>
    /// With A stored and B sent, success makes B the stored edit. Failure sets the sent edit back
    /// to A, unless a later save has already sent C, whose mark must stay.
    /// </summary>
    private void EndSave(UserCommand? edit, CharacterFullInfo? stored)
    {
        if (stored is not null)
        {
            _storedEdit = edit;
            _umaEditorPanel.OnCharacterSaved(stored);
        }
        else if (_sentEdit == edit) _sentEdit = _storedEdit;
    }

    private static void Confirm(UmaEditorArgs args, CharacterEditorOutput output)
    {
        // The action that takes the output goes first; the plain one is called only without it.
        if (args.ConfirmAction is { } confirm) confirm(output);
        else args.ConfirmButtonAction?.Invoke();
    }
}
