/*
 * Passes the wishes of an editor page's controls on as events, and keeps the little state that
 * their listeners share. Opening a selector goes through OpenSelector, which records the kind of
 * asset and a copy of the target event around the events it raises. Outfit methods ask the
 * optional feature control for leave, and a new outfit is let through once until
 * EnableOutfitChange is called. Subclasses decide what the shopping cart does and may override the
 * outfit checks, the camera angle and the song selection hooks.
 */
using Extensions;
using Models;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;
using UIManaging.Pages.MusicSelection;

namespace UIManaging.Pages.LevelEditor;

/// <summary>The hub of an editor page: a control calls one method, and whoever cares hears the event.</summary>
public abstract class BaseEditorPageModel(ILevelManager levelManager, IOutfitFeatureControl? outfitFeatureControl)
{
    protected readonly ILevelManager LevelManager = levelManager;

    /// <summary>
    /// True from an accepted request for a new outfit until EnableOutfitChange; meanwhile further
    /// requests are dropped.
    /// </summary>
    private bool _isNewOutfitRequested;

    public event Action? BodyAnimationsButtonClicked;
    public event Action? VfxButtonClicked;
    public event Action? VoiceButtonClicked;
    public event Action? SetLocationsButtonClicked;
    public event Action? CameraButtonClicked;
    public event Action? CameraFilterClicked;
    public event Action? SwitchCharacterButtonClicked;
    public event Action? OutfitPanelOpened;
    /// <summary>
    /// Raised last by OpenSelector, when CurrentAssetType and TargetEventOriginal both belong to
    /// the new selector.
    /// </summary>
    public event Action? AnyAssetButtonClicked;
    /// <summary>
    /// Raised before OpenOutfitPanel does its work, so CurrentAssetType still names the selector
    /// opened before.
    /// </summary>
    public event Action? OutfitButtonPressed;
    public event Action? OutfitChangingBegun;
    public event Action? OutfitChangingEnded;
    public event Action<string>? InformationMessageRequested;
    public event Action? PostRecordEditorRemoveCameraTexture;
    public event Action? PostRecordEditorSetCameraTexture;
    public event Action? CharacterToSwitchClicked;
    public event Action<long>? CharacterButtonClicked;
    public event Action<long>? CharacterSwitchableButtonClicked;
    public event Action<VoiceFilterFullInfo>? VoiceFilterClicked;
    public event Action<object>? CharacterItemClicked;
    public event Action<Event>? PostRecordEditorEventSelectionChanged;
    public event Action? PostRecordEditorUnsubscribe;
    public event Action? PostRecordEditorSubscribe;
    public event Action? ChangeCameraAngleRequested;
    /// <summary>With a title, and with what is to be done when the user no longer waits.</summary>
    public event Action<string, Action?>? ShowLoadingIconOverlay;
    public event Action? ShowPageLoadingOverlayRequested;
    public event Action? HideLoadingIconOverlay;
    public event Action? SongSelectionOpened;
    public event Action? SongSelectionClosed;
    public event Action? CharacterLoaded;

    /// <summary>Its owner has locked or deleted it since it was listed. The choice fails right after.</summary>
    public event Action<CharacterInfo>? CharacterRefused;

    /// <summary>With the wardrobe category and subcategory to begin in.</summary>
    public event Action<long, long?>? CreateNewOutfitRequested;

    /// <summary>
    /// Built together with the page model, but it has no target event selected by this class until
    /// InitializePreviewTimeline is called.
    /// </summary>
    public EventsTimelineModel PreviewEventsTimelineModel { get; } = new(levelManager);

    /// <summary>The level as it was when the editor opened.</summary>
    public Level? OriginalEditorLevel { get; set; }

    /// <summary>The character that the switch panel replaces.</summary>
    public long SwitchTargetCharacterId { get; private set; }

    /// <summary>The kind of asset whose selector was opened last.</summary>
    public DbModelType CurrentAssetType { get; private set; }

    /// <summary>A copy of the target event from when that selector opened.</summary>
    public Event? TargetEventOriginal { get; private set; }

    /// <summary>
    /// Only subclasses can set it; nothing in this base class changes it.
    /// </summary>
    public bool IsPostRecordEditorOpened { get; protected set; }

    /// <summary>Set by the page at each display.</summary>
    public Universe Universe { get; set; } = null!;

    public void OnBodyAnimationsButtonClicked() => OpenSelector(DbModelType.BodyAnimation, BodyAnimationsButtonClicked);

    public void OnVfxButtonClicked() => OpenSelector(DbModelType.Vfx, VfxButtonClicked);

    public void OnVoiceButtonClicked() => OpenSelector(DbModelType.VoiceFilter, VoiceButtonClicked);

    public void OnSetLocationsButtonClicked() => OpenSelector(DbModelType.SetLocation, SetLocationsButtonClicked);

    public void OnCameraButtonClicked() => OpenSelector(DbModelType.CameraAnimation, CameraButtonClicked);

    public void OnFilterClicked() => OpenSelector(DbModelType.CameraFilterVariant, CameraFilterClicked);

    public void OpenOutfitPanel() => OpenSelector(DbModelType.Outfit, OutfitPanelOpened);

    public void OnSwitchCharacterButtonClicked()
    {
        var ev = LevelManager.GetRequiredTargetEvent();
        // With the focus on the group there is no single target, so the first controller in order
        // is taken; otherwise the targeted one, which must exist.
        var target = ev.IsGroupFocus() ? ev.GetOrderedCharacterControllers()[0] : ev.GetTargetCharacterController()!;
        // Set before the selector opens, so that listeners to SwitchCharacterButtonClicked already
        // read the right id.
        SwitchTargetCharacterId = target.CharacterId;
        OpenSelector(DbModelType.Character, SwitchCharacterButtonClicked);
    }

    public void OnOutfitButtonPressed()
    {
        // One press raises OutfitButtonPressed, OutfitPanelOpened and AnyAssetButtonClicked, in
        // that order.
        OutfitButtonPressed?.Invoke();
        OpenOutfitPanel();
    }

    public void OnOutfitChangingBegun() => OutfitChangingBegun?.Invoke();

    public void OnOutfitChangingEnded() => OutfitChangingEnded?.Invoke();

    public void ShowInformationMessage(string message) => InformationMessageRequested?.Invoke(message);

    public void RemovePostRecordEditorCameraTexture() => PostRecordEditorRemoveCameraTexture?.Invoke();

    public void SetPostRecordEditorCameraTexture() => PostRecordEditorSetCameraTexture?.Invoke();

    public void OnCharacterToSwitchClicked() => CharacterToSwitchClicked?.Invoke();

    public void OnCharacterButtonClicked(long characterId) => CharacterButtonClicked?.Invoke(characterId);

    public void OnCharacterSwitchableButtonClicked(long characterId)
    {
        // Unlike OnCharacterButtonClicked, this also makes the character the one to be replaced,
        // and does so before listeners are told.
        SwitchTargetCharacterId = characterId;
        CharacterSwitchableButtonClicked?.Invoke(characterId);
    }

    /// <summary>
    /// Changes the character to be replaced without raising an event.
    /// </summary>
    public void SetSwitchTargetCharacterId(long characterId) => SwitchTargetCharacterId = characterId;

    public void OnVoiceFilterClicked(VoiceFilterFullInfo voiceFilter) => VoiceFilterClicked?.Invoke(voiceFilter);

    /// <param name="character">A <see cref="CharacterInfo"/> or a <see cref="CharacterFullInfo"/>.</param>
    public void OnCharacterItemClicked(object character) => CharacterItemClicked?.Invoke(character);

    public void ConfirmCharacterLoaded() => CharacterLoaded?.Invoke();

    public void OnCharacterRefused(CharacterInfo character) => CharacterRefused?.Invoke(character);

    public void OnPostRecordEditorEventSelectionChanged(Event ev) => PostRecordEditorEventSelectionChanged?.Invoke(ev);

    public void PostRecordEditorUnsubscribeFromEvents() => PostRecordEditorUnsubscribe?.Invoke();

    public void PostRecordEditorSubscribeToEvents() => PostRecordEditorSubscribe?.Invoke();

    public virtual void OnChangeCameraAngleClicked() => ChangeCameraAngleRequested?.Invoke();

    /// <param name="title">Says what is being done.</param>
    /// <param name="onLeft">What the way out does. Null only for what needs no network.</param>
    public void ShowLoadingOverlay(string title, Action? onLeft) => ShowLoadingIconOverlay?.Invoke(title, onLeft);

    public void ShowPageLoadingOverlay() => ShowPageLoadingOverlayRequested?.Invoke();

    public void HideLoadingOverlay() => HideLoadingIconOverlay?.Invoke();

    public void InitializePreviewTimeline()
    {
        // The timeline is initialized first, then the target event is selected in it.
        PreviewEventsTimelineModel.Initialize();
        PreviewEventsTimelineModel.SelectTargetEvent();
    }

    /// <summary>
    /// Call it once for each music model: the handlers are added on each call, and a second one
    /// would make them run twice for one opening.
    /// </summary>
    public void SetupSongSelection(MusicSelectionPageModel musicSelectionPageModel)
    {
        musicSelectionPageModel.PageOpened += OnSongSelectionOpened;
        musicSelectionPageModel.PageCloseRequested += OnSongSelectionCloseRequested;
    }

    public abstract void OnShoppingCartOpened();

    public abstract void OnShoppingCartClosed();

    public virtual bool CanChangeOutfitForTargetCharacter(out string message)
    {
        // Needs a value before it can be passed by ref, and stays empty when there is no feature
        // control. In that case the answer is false, because null == true is false.
        message = "";
        return outfitFeatureControl?.CanChangeOutfitForTargetCharacter(ref message) == true;
    }

    /// <summary>
    /// As with the overload that gives a message, no feature control means no change of outfit.
    /// </summary>
    public virtual bool CanChangeOutfitForTargetCharacter() => outfitFeatureControl?.CanChangeOutfitForTargetCharacter() == true;

    public virtual bool CanCreateNewOutfitForTargetCharacter()
    {
        // The pattern also fails for a missing feature control. The check for changing an outfit
        // is virtual, so a subclass that narrows it narrows the creation of outfits too.
        if (outfitFeatureControl is not { CreationOutfitAllowed: true } || !CanChangeOutfitForTargetCharacter()) return false;

        // A new outfit has to wait while another change of outfit or any loading of assets is
        // under way.
        return !LevelManager.IsChangingOutfit && !LevelManager.IsLoadingAssets();
    }

    /// <summary>Counts once, until <see cref="EnableOutfitChange"/> says that the wardrobe has closed.</summary>
    public void OnCreateNewOutfitClicked(long categoryId, long subcategoryId)
    {
        // A refused request leaves the flag untouched, so the user can try again as soon as the
        // conditions hold.
        if (_isNewOutfitRequested || !CanCreateNewOutfitForTargetCharacter()) return;

        // Set before the event is raised, so a second click that arrives while listeners open the
        // wardrobe is ignored.
        _isNewOutfitRequested = true;
        // Asked for ahead of the event, so that the warm-up is requested before any listener
        // begins with the wardrobe.
        LevelManager.WarmupUmaBundlesForWardrobesModification();
        CreateNewOutfitRequested?.Invoke(categoryId, subcategoryId);
    }

    /// <summary>
    /// Must be called when the wardrobe closes, however it closes; otherwise
    /// OnCreateNewOutfitClicked ignores later clicks.
    /// </summary>
    public void EnableOutfitChange() => _isNewOutfitRequested = false;

    protected virtual void OnSongSelectionOpened() => SongSelectionOpened?.Invoke();

    protected virtual void OnSongSelectionCloseRequested() => SongSelectionClosed?.Invoke();

    /// <summary>
    /// The order matters to listeners. The asset type is set first, so those of the selector's own
    /// event can read it, but TargetEventOriginal is still the copy from the selector before. With
    /// Vfx opened after SetLocation, a VfxButtonClicked listener sees CurrentAssetType Vfx and the
    /// older copy, while an AnyAssetButtonClicked listener sees both renewed.
    /// </summary>
    private void OpenSelector(DbModelType assetType, Action? requested)
    {
        CurrentAssetType = assetType;
        // Null when nobody listens to that selector's event; the type, the copy and the general
        // event still follow.
        requested?.Invoke();
        // Cloned so that later edits of the target event can be compared with, or taken back to,
        // this state. What listeners changed in the event during the call above is already part of
        // the copy.
        TargetEventOriginal = LevelManager.GetRequiredTargetEvent().Clone();
        AnyAssetButtonClicked?.Invoke();
    }
}
