/*
 * Runs the dress-up view: it borrows the level's camera, shows the wardrobe panel and turns taps
 * into changes of the character. Items and outfits go through Change, which holds the selection
 * gate while the level manager works and ends in EndChange, where a waiting item may start the
 * next round. Undo, redo and reset go through Edit, which does nothing while the gate is busy.
 * UpdateSelected then brings the panel, the undo buttons and the shopping cart in line with what
 * is worn. The view needs its context before Show, and Hide gives the camera back.
 */
using Common;
using System.Diagnostics;
using Extensions;
using Models;
using Modules.Amplitude;
using Modules.AssetsStoraging.Core;
using Modules.CharacterManagement;
using Modules.KavomiUMA;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.PhotoBooth;
using Modules.PhotoBooth.Character;
using Navigation.Args;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>
/// Dresses the character of an event in the level's own scene. Every change goes through the level manager; saving and buying the
/// outfit are the page's business.
/// </summary>
public sealed class UmaLevelEditor : BaseContextDataView<UmaEditorArgs>, IWardrobeChangesPublisher
{
    [Expected] private CharacterEditorZoomingSettings _characterEditorZoomingSettings = null!;
    [Expected] private Button _backButton = null!;
    [Expected] private Button _doneButton = null!;
    [Expected] private QuickClickDetector _quickClickDetector = null!;
    [Expected] private WardrobePanelUIBase _wardrobePanel = null!;
    [Expected] private WardrobePanelPurchaseHelper _wardrobePanelPurchaseHelper = null!;
    [Expected] private DressUpCamera _camera = null!;
    [Expected] private CharacterPhotoBooth _photoBoothTemplate = null!;
    [Expected] private EditorUtilityView _utilityView = null!;
    [Expected] private ShoppingCartInfo _shoppingCartInfo = null!;
    [Expected] private WelcomeGift _welcomeGift = null!;

    [Inject] private ILevelManager _levelManager = null!;
    [Inject] private IClientServerRavura _ravura = null!;
    [Inject] private ICharacterEditor _characterEditor = null!;
    [Inject] private OutfitsManager _outfitsManager = null!;
    [Inject] private IMetadataProvider _metadataProvider = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private UmaLevelEditorPanelModel _panelModel = null!;
    [Inject] private WardrobePrompts _prompts = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private SignalBus _signalBus = null!;
    [Inject] private UmaEditorPageLocalization _localization = null!;

    /// <summary>
    /// Busy from Begin to End. End may return an item, which EndChange then switches.
    /// </summary>
    private readonly WardrobeSelectionGate _gate = new();

    public event Action? WardrobeStartChanging;

    /// <summary>
    /// Raised after a failed change too, whereas WardrobeEntityChanged and OutfitSelected follow
    /// only a successful one. Undo, redo and reset raise none of them.
    /// </summary>
    public event Action? WardrobeChanged;

    public event Action<IEntity>? WardrobeEntityChanged;

    public event Action<OutfitFullInfo>? OutfitSelected;

    public bool IsWardrobeChangeInProgress => _gate.IsBusy;

    /// <summary>One at a time: whoever leaves meanwhile would lose a second one.</summary>
    public bool IsSavingOutfit { get; set; }

    public bool CanSaveOutfit => !_gate.IsBusy && !IsSavingOutfit;

    /// <summary>
    /// Made on first use, because the purchase helper is not yet set when the component is
    /// constructed. The same instance is kept, so that OnDisabled unsubscribes what OnEnabled
    /// subscribed.
    /// </summary>
    public ShoppingCartInfoModel ShoppingCartInfoModel => field ??= new ShoppingCartInfoModel(_wardrobePanelPurchaseHelper);

    /// <summary>
    /// Looked up anew at each call, so it can be another character after an await. Without an
    /// edited character it is the first one of the target event.
    /// </summary>
    private CharacterController Actor =>
        _levelManager.EditingCharacterController ?? _levelManager.GetRequiredTargetEvent().GetOrderedCharacterControllers()[0];

    private ICharacterAsset ActorAsset => _levelManager.EditingTargetCharacterAsset ?? _levelManager.TargetCharacterAsset!;

    /// <summary>
    /// A mask with only the character's layer: layer 8 gives 1 &lt;&lt; 8 = 256.
    /// </summary>
    private int ActorMask => 1 << ActorAsset.View!.SceneObject.Layer;

    public void Show(long categoryId, long? subcategoryId)
    {
        // Not every category has something for every character.
        var category = _wardrobePanel.GetWardrobeCategoryById(categoryId);
        // Comes first because UpdateSelected returns early while the object is inactive.
        SceneObject.SetActive(true);
        _camera.Borrow(ActorAsset, ActorMask);
        _wardrobePanel.SetGenderId(Actor.Character.GenderId);
        // An unknown category falls back to the clothes type with no category preselected.
        _wardrobePanel.SetStartCategories(
            category?.WardrobeCategoryTypeId ?? Constants.Wardrobes.CLOTHES_CATEGORY_TYPE_ID, category?.Id, subcategoryId);
        _wardrobePanel.Show();
        // Uses the subcategory the panel has settled on, so it must follow the panel's Show; 0
        // stands for none.
        Frame(_wardrobePanel.CurrentSubCategory?.Id ?? 0);
        _shoppingCartInfo.Initialize(ShoppingCartInfoModel);
        UpdateSelected();
        _panelModel.OnPanelOpened();
        if (_welcomeGift.IsDue(ContextData!, Actor.Character.GenderId)) _welcomeGift.HandOut(ShoppingCartInfoModel.RefreshState);
    }

    public void Hide()
    {
        SceneObject.SetActive(false);
        // Otherwise undo on the next visit could reach back into this one.
        _levelManager.ClearCharacterModificationHistory();
        _camera.GiveBack();
        _shoppingCartInfo.CleanUp();
        _panelModel.OnPanelClosed();
    }

    /// <summary>Marks what the character wears now.</summary>
    public void UpdateSelected()
    {
        // Outfit updates also arrive while the view is hidden. Skipping them loses nothing, since
        // Show calls this method again.
        if (!SceneObject.IsActiveInHierarchy) return;

        _wardrobePanel.UpdateSelected(Actor.GetUsedWardrobeEntities(), updateEquippedItems: true);
        UpdateUndoRedoButtonsState();
        ShoppingCartInfoModel.RefreshState();
    }

    public void UpdateAfterPurchase(IEntity item) => _wardrobePanel.UpdateAfterPurchase(item);

    /// <summary>
    /// Serves added and deleted outfits alike, as the list is refreshed as a whole whichever outfit
    /// it was.
    /// </summary>
    public void OnOutfitAdded(IEntity outfit) => _wardrobePanel.UpdateOutfitList();

    /// <summary>Puts an item on or takes it off; for an outfit the user is asked what to do with it.</summary>
    public void OnWardrobeSelected(IEntity entity)
    {
        if (!_gate.Admit(entity)) return;

        if (entity is not OutfitShortInfo outfit) Change(entity, () => SwitchWardrobe(entity));
        else _prompts.ShowOutfitOptions(outfit, () =>
            SelectOutfit(outfit), () => _prompts.DeleteOutfit(outfit, ContextData!.OutfitsUsedInLevel));
    }

    /// <summary>Gives an outfit that is still to be saved its pictures.</summary>
    public async Task UpdateOutfitThumbnail()
    {
        // The outfit is checked before the photo is taken, so one with Id 12 or without wardrobes
        // costs no capture.
        if (Actor.Outfit is not { Id: <= 0, Wardrobes.Count: > 0 } outfit || await CaptureOutfitThumbnail() is not { } photo) return;

        outfit.Files = OutfitThumbnails.Make(photo);
        photo.Destroy();
    }

    /// <summary>The texture belongs to the caller.</summary>
    public async Task<Texture?> CaptureOutfitThumbnail()
    {
        await Task.Yield();
        var body = ActorAsset.View!.SceneObject.Transform;
        var raceId = _metadataProvider.MetadataStartPack!.GetRaceByGenderId(Actor.Character.GenderId)!.Id;
        // Each photo gets its own copy of the template, which the finally block destroys even when
        // the photo fails.
        var booth = _photoBoothTemplate.SceneObject.Copy().GetComponent<CharacterPhotoBooth>()!;
        try
        {
            // Keeps the scenery and characters on other layers out of the picture.
            booth.CullingMask = ActorMask;
            booth.Transform.Rotation = body.Rotation * Rotations.FromEuler(0, 180, 0); // it turns by itself only in a room with a light
            body.GetComponentInChildren<LivelyFace>()?.OpenEyes();
            return await booth.GetPhotoAsync(raceId, BodyDisplayMode.FullBody, body.Position, body.Rotation, changeRenderScale: false);
        }
        finally
        {
            booth.SceneObject.Destroy();
        }
    }

    protected override void OnCreated()
    {
        // The handlers read ContextData at the click, so wiring them once serves each later
        // context. Back and Done need no idle check, because Change disables both buttons while it
        // runs.
        _backButton.OnClick += () => ContextData!.BackButtonAction?.Invoke();
        _doneButton.OnClick += () => ContextData!.ConfirmAction?.Invoke(new CharacterEditorOutput());
        _quickClickDetector.Clicked += () => WhenIdle(() => ContextData!.ClickedOutside?.Invoke());
        _utilityView.UndoButton.OnClick += () => Edit(_levelManager.UndoLastCharacterOutfitChange);
        _utilityView.RedoButton.OnClick += () => Edit(_levelManager.RedoLastCharacterOutfitChange);
        _utilityView.ResetButton.OnClick += () =>
            WhenIdle(() => _prompts.ShowResetOptions(
                () => Edit(_levelManager.UndressCharacter), () => Edit(_levelManager.ResetCharacterToInitialState)));
        _wardrobePanel.ItemSelected += OnWardrobeSelected;
        _wardrobePanel.PurchaseRequested += _wardrobePanelPurchaseHelper.Purchase;
        _wardrobePanel.ColorPicked += async (name, color) =>
        {
            await _levelManager.EditCharacterColor(name, color);
            // The view may have been destroyed during the await. A colour changes neither the worn
            // items nor the cart, so refreshing the undo buttons is enough.
            if (!IsDestroyed) UpdateUndoRedoButtonsState();
        };
        _wardrobePanel.SubCategorySelected += Frame;
        _wardrobePanel.SaveOutfitClicked += () => ContextData!.SaveOutfitAsFavouriteAction?.Invoke();
    }

    /// <summary>
    /// A new balance can change whether the funds suffice. Changes missed while disabled are caught
    /// up by the refresh in Show.
    /// </summary>
    protected override void OnEnabled() => _localUser.UserBalanceUpdated += ShoppingCartInfoModel.RefreshState;

    protected override void OnDisabled() => _localUser.UserBalanceUpdated -= ShoppingCartInfoModel.RefreshState;

    protected override void OnInitialized()
    {
        _wardrobePanel.SetSettings(ContextData!);
        _wardrobePanel.Setup(isOnboarding: false, ContextData!.Gender!.Id);
        // Whatever is subscribed here must be unsubscribed in BeforeCleanup, or a second context
        // would have the handlers run twice.
        _outfitsManager.OutfitAdded += OnOutfitAdded;
        _outfitsManager.OutfitDeleted += OnOutfitAdded;
        _levelManager.OnOutfitUpdated += OnOutfitUpdated;
    }

    protected override void BeforeCleanup()
    {
        // Without a context OnInitialized has not subscribed anything.
        if (ContextData is null) return;

        _levelManager.OnOutfitUpdated -= OnOutfitUpdated;
        _outfitsManager.OutfitDeleted -= OnOutfitAdded;
        _outfitsManager.OutfitAdded -= OnOutfitAdded;
        _wardrobePanel.Clear();
        _gate.Reset();
    }

    private void OnOutfitUpdated(WardrobeFullInfo[]? wardrobes) => UpdateSelected();

    /// <summary>
    /// An action that comes while a change is running is dropped, not kept for later.
    /// </summary>
    private void WhenIdle(Action action)
    {
        if (!_gate.IsBusy) action();
    }

    /// <summary>For changes in place, which the level manager does not report.</summary>
    private void Edit(Action change) => WhenIdle(() =>
    {
        change();
        UpdateSelected();
    });

    private void UpdateUndoRedoButtonsState()
    {
        _utilityView.UndoButton.Interactable = !_characterEditor.IsUndoEmpty;
        _utilityView.RedoButton.Interactable = !_characterEditor.IsRedoEmpty;
    }

    private void Frame(long subCategoryId) =>
        _camera.Frame(_characterEditorZoomingSettings.GetDisplayMode(_wardrobePanel.CurrentCategory?.Id ?? 0, [subCategoryId]));

    /// <summary>
    /// Checked for idleness again, because another change may have begun while the options were
    /// open. A failed load throws an IOException, which Change reports to the user.
    /// </summary>
    private void SelectOutfit(OutfitShortInfo outfit) => WhenIdle(() => Change(outfit, async () =>
    {
        var full = await _outfitsManager.GetFullOutfit(outfit) ?? throw new IOException($"Failed to load outfit {outfit.Id}");
        await _levelManager.ChangeOutfit(full);
        OutfitSelected?.Invoke(full);
    }));

    private async Task SwitchWardrobe(IEntity entity)
    {
        var stopwatch = Stopwatch.StartNew();
        var item = entity as WardrobeFullInfo ?? (await _ravura.GetWardrobe(entity.Id)).Model
            ?? throw new IOException($"Failed to load wardrobe {entity.Id}");
        // Held in a local so that both IsWorn checks ask the same character, even if the edited
        // one changes during the await.
        var actor = Actor;
        var wasWorn = IsWorn();
        await _levelManager.SwitchWardrobe(actor.CharacterId, item);
        // A switch must flip the worn state. If the item was not worn before and is not worn
        // after, nothing happened, and the exception makes Change show the failure.
        if (IsWorn() == wasWorn) throw new InvalidOperationException($"Wardrobe {item.Id} could not be changed.");

        var seconds = stopwatch.ElapsedMilliseconds.ToSecondsClamped();
        // The two differ only when the full item had to be fetched, so an entity that already was
        // a full item sends no event. The time covers both loading and switching.
        if (entity != item) _signalBus.Fire(new AmplitudeEventSignal(new WardrobeSelectedAmplitudeEvent(item.Id, seconds)));
        WardrobeEntityChanged?.Invoke(entity);

        bool IsWorn() => actor.GetUsedWardrobes().Any(worn => worn.Id == item.Id);
    }

    /// <summary>Also a change that fails ends, so that the next one can begin.</summary>
    private async void Change(IEntity entity, Func<Task> change)
    {
        // Runs before the first await, so the gate is already busy when the next tap arrives.
        _gate.Begin();
        _backButton.Interactable = _doneButton.Interactable = false;
        WardrobeStartChanging?.Invoke();
        _wardrobePanel.UpdateLoadingState(entity);
        try
        {
            await change();
        }
        catch (Exception exception) when (exception is IOException or InvalidOperationException or TimeoutException)
        {
            // Other kinds of exception are not reported here, but the finally block still ends the
            // change for them.
            Log.Warning(exception.Message);
            if (!IsDestroyed) _snackBarHelper.ShowFailSnackBar(_localization.ItemFailed);
        }
        finally
        {
            if (!IsDestroyed) EndChange();
        }
    }

    private void EndChange()
    {
        // The gate is released before the events, so listeners of WardrobeChanged find no change
        // in progress.
        var next = _gate.End();
        _backButton.Interactable = _doneButton.Interactable = true;
        _wardrobePanel.UpdateLoadingState(null);
        UpdateSelected();
        WardrobeChanged?.Invoke();
        // Comes last, so that listeners hear of the finished change before the next one starts and
        // disables the buttons again. What the gate returns is switched as a single item, not as
        // an outfit.
        if (next is not null) Change(next, () => SwitchWardrobe(next));
    }
}
