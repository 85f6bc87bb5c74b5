/*
 * Runs one visit to the avatar editor: Setup takes the page's arguments, Show spawns an avatar,
 * fills the wardrobe panel and loads the character, and Clear takes it all down again. Edits by
 * the user are checked against CanEdit, which refuses them until the character is loaded and while
 * a change, a build or a photograph is under way. A wardrobe or outfit change makes the selection
 * gate busy in UpdateLoadingState; the CharacterChanged event ends that in OnCharacterChanged,
 * which checks the result and starts an item that has waited. Events tell the surrounding page
 * what has begun, ended or been asked for.
 */
using System.Diagnostics;
using Common.ShoppingCart;
using Common.UndoRedo;
using Engine.Avatars;
using Extensions;
using Modules.Amplitude;
using Modules.AssetsStoraging.Core;
using Modules.KavomiUMA;
using Modules.PhotoBooth;
using Modules.WardrobeManaging;
using Navigation.Args;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.Common;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>The working area of the editor: turns what the user does in the wardrobe panel into edits of the avatar in the room.</summary>
public sealed class UmaEditorPanel : Component, IWardrobeChangesPublisher
{
    [Expected] private EditorUtilityView _utilityView = null!;
    [Expected] private ZoomButton _zoomButton = null!;
    [Expected] private CharacterEditorWardrobePanelUI _wardrobePanel = null!;
    [Expected] private CanvasGroup _sliders = null!;
    [Expected] private RectTransform _characterViewRect = null!;
    [Expected] private float _minZoom;
    [Expected] private float _maxZoom;
    [Expected] private ShoppingCart _shoppingCart = null!;
    [Expected] private WardrobePanelPurchaseHelper _wardrobePanelPurchaseHelper = null!;
    [Expected] private CharacterEditorZoomingSettings _characterEditorZoomingSettings = null!;

    [Inject] private UMACharacterEditorRoom _editorRoom = null!;
    [Inject] private ICharacterEditor _characterEditor = null!;
    [Inject] private AvatarHelper _avatarHelper = null!;
    [Inject] private ClothesCabinet _clothesCabinet = null!;
    [Inject] private IMetadataProvider _metadataProvider = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private RoomAnimations _animations = null!;
    [Inject] private WardrobePrompts _prompts = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private SignalBus _signalBus = null!;
    [Inject] private UmaEditorPageLocalization _localization = null!;

    /// <summary>
    /// Busy from Begin in UpdateLoadingState until End in OnCharacterChanged. End may hand back a
    /// selection that has waited meanwhile.
    /// </summary>
    private readonly WardrobeSelectionGate _gate = new();
    private readonly Stopwatch _stopwatch = new();
    private Avatar? _avatar;
    /// <summary>
    /// The item whose change is under way, otherwise null. OnCharacterChanged also runs for
    /// outfits, and this tells the two apart.
    /// </summary>
    private WardrobeShortInfo? _loadingWardrobe;
    /// <summary>
    /// Whether that item was worn before the change. A tap toggles it, so the same answer
    /// afterwards means that nothing happened.
    /// </summary>
    private bool _wasLoadingWardrobeWorn;
    private OutfitShortInfo? _loadingOutfit;
    private bool _isOnboarding;
    private bool _isAvatarBuilding;
    private bool _isCharacterLoaded;

    public event Action? WardrobeStartChanging;
    public event Action? WardrobeChanged;
    public event Action<bool>? DNAPanelShown;
    public event Action<bool>? ShoppingCartShown;
    public event Action? SaveOutfitClicked;
    public event Action<OutfitShortInfo>? DeleteOutfitClicked;

    public long SelectedGenderId { get; private set; }
    public bool IsWardrobeChangeInProgress => _gate.IsBusy;

    /// <summary>Also while an undo or a reset is still being shown.</summary>
    public bool IsChangingAvatar => _gate.IsBusy || _isAvatarBuilding;

    /// <summary>When the character last began to look different.</summary>
    public double ChangeTime { get; private set; }

    /// <summary>While the character is photographed.</summary>
    public bool AreItemsLocked { get; private set; }

    /// <summary>One at a time: whoever taps again on a slow line wants no second one.</summary>
    public bool IsSavingOutfit { get; set; }

    public bool CanSaveOutfit => CanEdit && !IsSavingOutfit;

    public UserCommand? LatestEdit => _characterEditor.LatestEdit;
    public bool HasNotOwnedWardrobes => _wardrobePanelPurchaseHelper.HasToPay;

    /// <summary>
    /// The common condition for edits. It turns true only when Show has loaded the character, and
    /// Clear makes it false again; in between, a photograph, a busy gate or an avatar build
    /// suspends it.
    /// </summary>
    private bool CanEdit => _isCharacterLoaded && !AreItemsLocked && !IsChangingAvatar;

    /// <summary>
    /// Has to run before Show, which hands _isOnboarding on to the wardrobe panel.
    /// </summary>
    public void Setup(UmaEditorArgs args)
    {
        _isOnboarding = args.ConfirmActionType == CharacterEditorConfirmActionType.Onboarding;
        _wardrobePanel.SetSettings(args);
    }

    /// <summary>False when the character could not be loaded, and the room shows at most a bare body.</summary>
    public async Task<bool> Show(CharacterFullInfo character, OutfitFullInfo? outfit, CancellationToken token)
    {
        // Subscribed before the first await, so that builds during spawning and loading are
        // counted. The handlers stay attached even when Show returns false, so each Show needs a
        // Clear after it; a second Show without one would run them twice.
        _characterEditor.CharacterChanged += OnCharacterChanged;
        _avatarHelper.StartedProcessingAvatar += OnAvatarBuildStarted;
        _avatarHelper.FinishedProcessingAvatar += OnAvatarBuildFinished;
        SelectedGenderId = character.GenderId;
        _characterEditor.SetGenderId(SelectedGenderId);

        await SpawnCharacter(SelectedGenderId, token);
        if (token.IsCancellationRequested) return false;

        // Setup makes the tabs, and the panel's Show picks one of them, so this order matters.
        _wardrobePanel.Setup(_isOnboarding, SelectedGenderId);
        _wardrobePanel.SetGenderId(SelectedGenderId);
        _wardrobePanel.Show();
        _wardrobePanel.SetDefaultDNAs(_metadataProvider.MetadataStartPack!.GetGenderById(SelectedGenderId)!);
        var isLoaded = await _characterEditor.LoadCharacter(character, outfit, token);
        if (token.IsCancellationRequested || !isLoaded) return false;

        _isCharacterLoaded = true;
        _editorRoom.ResetZoomingSilent();
        _localUser.RefreshUserInfo();
        // Clear leaves AreItemsLocked alone, so a lock from an earlier visit ends here.
        UnlockItems();
        return true;
    }

    /// <summary>
    /// Takes down a finished Show as well as one that stopped halfway, hence the checks on what may
    /// not exist yet. The handlers go first, so that nothing the character editor raises while it
    /// is being cleared comes back into this panel.
    /// </summary>
    public void Clear()
    {
        _avatarHelper.FinishedProcessingAvatar -= OnAvatarBuildFinished;
        _avatarHelper.StartedProcessingAvatar -= OnAvatarBuildStarted;
        _characterEditor.CharacterChanged -= OnCharacterChanged;
        if (_avatar != null) _avatarHelper.ReleaseAvatarResources(_avatar);
        (_avatar, _loadingWardrobe, _loadingOutfit, _isCharacterLoaded, _isAvatarBuilding) = (null, null, null, false, false);
        _gate.Reset();
        if (_shoppingCart != null && _shoppingCart.IsShown) _shoppingCart.Close();
        _characterEditor.Clear();
        _wardrobePanel.Clear();
        // Without a room there is nothing left to hide or despawn.
        if (_editorRoom == null) return;

        _editorRoom.Hide();
        _editorRoom.DespawnAvatar();
    }

    /// <summary>
    /// Copies the wardrobes into an array of its own, so later changes to the editor's list do not
    /// alter a look that was kept.
    /// </summary>
    public CharacterLook GetLook()
    {
        var (recipe, wardrobes) = GetCharacterRecipeAndWardrobes();
        return new CharacterLook(recipe, [.. wardrobes]);
    }

    public Task ChangeLook(CharacterLook look) => _characterEditor.ChangeLook(look.Recipe, look.Wardrobes);

    public void LockItems() => AreItemsLocked = true;

    public void UnlockItems() => AreItemsLocked = false;

    public void SwitchCategoryType(WardrobeCategoryType type) => _wardrobePanel.SwitchCategoryType(type);

    public Task<Texture?> GetSnapshotAsync(BodyDisplayMode mode) => _editorRoom.GetSnapshot(mode);

    public string GetCharacterRecipe() => GetCharacterRecipeAndWardrobes().Recipe;

    public (string Recipe, List<WardrobeFullInfo> Wardrobes) GetCharacterRecipeAndWardrobes() =>
        _characterEditor.GetCharacterRecipeAndWardrobes();

    public List<KeyValuePair<long, int>> GetCharacterColorsInt() => _characterEditor.GetCharacterColorsInt();

    /// <summary>From now on "Go back to last saved" leads to this one.</summary>
    public void OnCharacterSaved(CharacterFullInfo character) => _characterEditor.SetEditingCharacterModel(character);

    public void OnOutfitSaved()
    {
        _wardrobePanel.UpdateOutfitList();
        _localUser.RefreshUserInfo();
    }

    public void OnOutfitDeleted() => _wardrobePanel.UpdateOutfitList();

    public void ShowShoppingCart(Action onPurchaseRequested)
    {
        _shoppingCart.Show(_isOnboarding, onShown: null);
        _shoppingCart.Setup(GetNotOwnedWardrobes(), onPurchaseRequested);
        ShoppingCartShown?.Invoke(true);
        // Shows the whole body for the cart. An item changed while the cart is open leaves this
        // view alone, see OnWardrobeLoaded.
        _editorRoom.BodyDisplayMode = BodyDisplayMode.FullBody;
    }

    public List<WardrobeShortInfo> GetNotOwnedWardrobes() => _wardrobePanelPurchaseHelper.GetNotOwnedWardrobes();

    public bool CheckSufficientFunds() => _wardrobePanelPurchaseHelper.CheckSufficientFunds();

    public void UpdateShoppingCartIcons() => _wardrobePanelPurchaseHelper.UpdateShoppingCartIcons();

    /// <param name="applied">What was not owned when it was saved. By now something else may be on.</param>
    public void MarkAppliedWardrobesAsBought(List<WardrobeShortInfo> applied) =>
        applied.ForEach(item => _clothesCabinet.SetItemAsPurchased(item.Id));

    protected override void OnCreated()
    {
        _utilityView.UndoButton.OnClick += () => Edit(() => _characterEditor.Undo());
        _utilityView.RedoButton.OnClick += () => Edit(() => _characterEditor.Redo());
        // Edit is inside the callbacks, so the state is checked when an option is chosen and not
        // when the prompt opens.
        _utilityView.ResetButton.OnClick += () =>
            _prompts.ShowResetOptions(
                () => Edit(() => _characterEditor.UndressCharacter()), () => Edit(() => _characterEditor.ResetCharacter()));

        _zoomButton.Setup(_minZoom, _maxZoom);
        _zoomButton.ZoomClicked += _editorRoom.SetZoom;
        _editorRoom.ZoomChanged += _zoomButton.SetZoom;

        // Taps in the cart take the same way as taps in the wardrobe panel, including the gate and
        // the failure check.
        _shoppingCart.ItemSelectionChanged += (entity, _) => OnWardrobeSelected(entity);
        _shoppingCart.ShoppingCartClosed += () => ShoppingCartShown?.Invoke(false);

        _wardrobePanel.ItemSelected += OnWardrobeSelected;
        _wardrobePanel.PurchaseRequested += entity => Edit(() => _wardrobePanelPurchaseHelper.Purchase(entity));
        // A drag arrives here in steps, each with the new value, and then once below with its
        // start and end. A drag from 0.5 to 0.7 may send 0.6 and 0.7, then the pair 0.5 and 0.7.
        _wardrobePanel.AdjustmentChanged += (adjustment, value) => Edit(() => _characterEditor.EditCharacterDNA(adjustment.Key, value));
        _wardrobePanel.AdjustmentChangedDiff += (adjustment, start, end) =>
            Edit(() => _characterEditor.EndCharacterDNAEdit(adjustment.Key, start, end));
        _wardrobePanel.ColorPicked += (name, color) =>
            Edit(() => _characterEditor.EditCharacterColor(name, color, _characterEditor.GetCharacterWardrobes()));
        // Only moves the view, so it does not go through Edit. Without a current category, 0 is
        // looked up.
        _wardrobePanel.SubCategorySelected += id => Frame(_wardrobePanel.CurrentCategory?.Id ?? 0, [id]);
        _wardrobePanel.DnaPanelShown += isShown => DNAPanelShown?.Invoke(isShown);
        _wardrobePanel.SaveOutfitClicked += () => SaveOutfitClicked?.Invoke();
    }

    /// <summary>A slider shows what the character has, so it stays while that cannot change.</summary>
    protected override void OnUpdate() => _sliders.Interactable = CanEdit;

    private async Task SpawnCharacter(long genderId, CancellationToken token)
    {
        var avatar = await _characterEditor.CreateNewAvatar(genderId, token);
        // The visit may have ended during the await. The avatar is not in _avatar yet, so Clear
        // could not have released it, and it has to be destroyed here.
        if (avatar == null || token.IsCancellationRequested)
        {
            avatar?.SceneObject.Destroy();
            return;
        }

        _avatar = avatar;
        _characterEditor.SetTargetAvatar(avatar);
        // Attached to the avatar itself, so each spawned avatar needs its own handler.
        avatar.CharacterUpdated += _ => OnAvatarUpdated();
        _editorRoom.BodyDisplayMode = BodyDisplayMode.FullBody;
        _editorRoom.SetRawImageRect(_characterViewRect);
        _editorRoom.Show(avatar, _metadataProvider.MetadataStartPack!.GetRaceByGenderId(genderId), disablePinchZoom: false);
        PlayIdleAnimation(avatar, token);
    }

    /// <summary>
    /// Not awaited, so that loading the character does not wait for the animation. The controller
    /// is in place at once and the idle clip follows when it has arrived, unless the visit is over
    /// by then.
    /// </summary>
    private async void PlayIdleAnimation(Avatar avatar, CancellationToken token)
    {
        var overrides = avatar.GetComponent<Animator>()!.Overrides = new AnimatorOverrideController(_editorRoom.RoomCharacterController);
        var idle = await _animations.GetBodyAnimation(RoomAnimations.IDLE_ID);
        if (!token.IsCancellationRequested) _animations.Override(overrides, UMACharacterEditorRoom.IDLE_STATE, idle);
    }

    /// <summary>
    /// Drops the edit when it is not allowed; nothing is kept for later.
    /// </summary>
    private void Edit(Action edit)
    {
        if (CanEdit) edit();
    }

    private void OnWardrobeSelected(IEntity entity)
    {
        // The gate is asked first, also while CanEdit is false because of a running change: a
        // selection that has to wait is handed back by End.
        if (!_gate.Admit(entity) || !CanEdit) return;

        // An item is changed at once, while an outfit first asks the user what to do. The
        // character may begin to change while that prompt is open, so Edit checks again before the
        // outfit is applied.
        if (entity is WardrobeShortInfo wardrobe) ChangeWardrobe(wardrobe);
        if (entity is OutfitShortInfo outfit)
            _prompts.ShowOutfitOptions(outfit, () => Edit(() => SelectOutfit(outfit)), () => DeleteOutfitClicked?.Invoke(outfit));
    }

    /// <summary>
    /// Also called by OnCharacterChanged for an item that has waited. The worn state is noted
    /// before the change starts, as it cannot be told afterwards, and the stopwatch restarts here,
    /// so the time spent waiting is not measured.
    /// </summary>
    private void ChangeWardrobe(WardrobeShortInfo wardrobe)
    {
        (_loadingWardrobe, _wasLoadingWardrobeWorn) = (wardrobe, IsWorn(wardrobe));
        _stopwatch.Restart();
        UpdateLoadingState(wardrobe);
        _characterEditor.ChangeWardrobeItem(wardrobe.Id);
    }

    /// <summary>
    /// The outfit is remembered before it is applied, so that OnCharacterChanged can look for it in
    /// the result.
    /// </summary>
    private void SelectOutfit(OutfitShortInfo outfit)
    {
        _loadingOutfit = outfit;
        UpdateLoadingState(outfit);
        _characterEditor.ApplyOutfit(outfit, SelectedGenderId);
    }

    /// <summary>
    /// Shared start of both kinds of change. The gate is busy before the event goes out, so its
    /// listeners already see IsWardrobeChangeInProgress as true.
    /// </summary>
    private void UpdateLoadingState(IEntity entity)
    {
        _gate.Begin();
        WardrobeStartChanging?.Invoke();
        _wardrobePanel.UpdateLoadingState(entity);
    }

    /// <summary>
    /// Compares ids, not objects. An applied entry without a wardrobe matches nothing.
    /// </summary>
    private bool IsWorn(WardrobeShortInfo wardrobe) => _characterEditor.AppliedWardrobeItems.Any(item => item.Wardrobe?.Id == wardrobe.Id);

    /// <summary>
    /// Ends whatever change was under way. The order counts: the result is judged first, then the
    /// gate is released, then listeners hear of the end, and only then may the next item start and
    /// raise WardrobeStartChanging again.
    /// </summary>
    private void OnCharacterChanged(IEntity[] applied)
    {
        ChangeTime = Time.UnscaledNow;
        if (_loadingWardrobe is { } wardrobe) OnWardrobeLoaded(wardrobe);
        // The outfit must be among the entities that were applied; if it is missing, the user is
        // told.
        if (_loadingOutfit is { } outfit && !applied.Contains(outfit)) _snackBarHelper.ShowFailSnackBar(_localization.ItemFailed);
        _loadingOutfit = null;
        var next = _gate.End();
        UpdateUndoRedoButtonsState();
        WardrobeChanged?.Invoke();
        // The cart is unlocked only when no further item follows, with the list of what is not
        // owned by then.
        if (next is WardrobeShortInfo waiting) ChangeWardrobe(waiting);
        else _shoppingCart.Unlock(GetNotOwnedWardrobes());
    }

    private void OnWardrobeLoaded(WardrobeShortInfo wardrobe)
    {
        _loadingWardrobe = null;
        // Example: an item that was off and is still off gives false == false and the failure
        // message. One that was worn and is now off gives false against true, which is a success.
        if (IsWorn(wardrobe) == _wasLoadingWardrobeWorn)
        {
            _snackBarHelper.ShowFailSnackBar(_localization.ItemFailed);
            return;
        }

        // With the cart open the view stays on the whole body.
        if (!_shoppingCart.IsShown) Frame(wardrobe.WardrobeCategoryId, wardrobe.WardrobeSubCategoryIds);
        // Reached only by changes that worked, so failed ones are not reported.
        var loadingTime = _stopwatch.ElapsedMilliseconds.ToSecondsClamped();
        _signalBus.Fire(new AmplitudeEventSignal(new WardrobeSelectedAmplitudeEvent(wardrobe.Id, loadingTime)));
    }

    private void Frame(long categoryId, IReadOnlyCollection<long>? subCategoryIds) =>
        _editorRoom.BodyDisplayMode = _characterEditorZoomingSettings.GetDisplayMode(categoryId, subCategoryIds);

    private void OnAvatarBuildStarted() => _isAvatarBuilding = true;

    private void OnAvatarBuildFinished() => _isAvatarBuilding = false;

    /// <summary>
    /// Follows the avatar's own updates, so the undo buttons and colour selections match what it
    /// shows.
    /// </summary>
    private void OnAvatarUpdated()
    {
        ChangeTime = Time.UnscaledNow;
        UpdateUndoRedoButtonsState();
        _wardrobePanel.UpdateColorSelections();
    }

    private void UpdateUndoRedoButtonsState()
    {
        _utilityView.UndoButton.Interactable = _characterEditor.IsCharacterModified;
        _utilityView.RedoButton.Interactable = !_characterEditor.IsRedoEmpty;
    }
}
