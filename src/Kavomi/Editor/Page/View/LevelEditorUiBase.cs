/*
 * Follows the level manager's load events so that the asset selectors show what the target event
 * holds, and tells the user when a chosen asset fails to load. OnCreated subscribes and
 * OnDestroyed undoes it. A completed load touches the spawn position or body animation selector,
 * while a failed or cancelled one starts a recovery routine. That routine waits until loading has
 * ended, unlocks and refreshes the selectors through OnChangesSettled, and shows one message for
 * the failures gathered in _failedKinds. A selector is null until it is built, and the refresh
 * methods skip it then.
 */
using System.Collections;
using Common.Hyperlinks;
using Extensions;
using Models;
using Modules.Amplitude;
using Modules.AssetsStoraging.Core;
using Modules.CameraSystem.CameraSystemCore;
using Modules.CharacterManagement;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.LevelManagement;
using Navigation.Core;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;
using UIManaging.Localization;
using UIManaging.Pages.LevelEditor.Selection;

namespace UIManaging.Pages.LevelEditor;

/// <summary>
/// What the views of all editors share: the asset selectors, and keeping their selection in step with the target event.
/// A subclass decides which selectors exist and when their panels open.
/// </summary>
public abstract partial class LevelEditorUiBase : Component
{
    [Inject] protected ILevelManager LevelManager = null!;
    [Inject] protected OutfitsManager OutfitsManager = null!;
    [Inject] protected ICameraTemplatesManager CameraTemplatesManager = null!;
    [Inject] protected TemplateCameraAnimationSpeedUpdater TemplateCameraAnimationSpeedUpdater = null!;
    [Inject] protected AmplitudeAssetEventLogger AmplitudeAssetEventLogger = null!;
    [Inject] private IDataFetcher _dataFetcher = null!;
    [Inject] private UmaEditorPageLocalization _itemTexts = null!;

    /// <summary>
    /// Kinds whose load failed and that the user has not been told of yet. Being a set, it turns
    /// several failures of one kind into one entry, and a later completed load of that kind takes
    /// the entry out again.
    /// </summary>
    private readonly HashSet<DbModelType> _failedKinds = [];

    /// <summary>The user knows already why the character that he has chosen doesn't come.</summary>
    private bool _isRefusalTold;

    /// <summary>
    /// The running or last SettleWhenIdle; when it is null or ended, the next aborted change may
    /// start another.
    /// </summary>
    private Routine? _recovery;

    protected SpawnPositionAssetSelector? SpawnPositionAssetSelector { get; private set; }

    protected SetLocationAssetSelector? SetLocationAssetSelector { get; private set; }

    protected BodyAnimationAssetSelector? BodyAnimationsAssetSelector { get; private set; }

    protected CameraFilterVariantAssetSelector? CameraFilterVariantAssetSelector { get; private set; }

    protected CameraFilterAssetSelector? CameraFilterAssetSelector { get; private set; }

    protected VfxAssetSelector? VFXAssetSelector { get; private set; }

    protected CameraAssetSelector? CameraAssetSelector { get; private set; }

    protected VoiceFilterAssetSelector? VoiceFilterAssetSelector { get; set; }

    protected OutfitAssetSelector? OutfitAssetSelector { get; set; }

    protected AssetSelectorsHolder? CameraFiltersHolder { get; private set; }

    protected abstract BaseEditorPageModel PageModel { get; }

    protected MetadataStartPack MetaData => _dataFetcher.MetadataStartPack!;

    protected Universe Universe => PageModel.Universe;

    /// <summary>
    /// Searches the children on each read, inactive ones too, so that the panel is found while it
    /// is hidden.
    /// </summary>
    protected UploadingPanel UploadingPanel => GetComponentInChildren<UploadingPanel>(includeInactive: true)!;

    /// <summary>Those that were built.</summary>
    protected IEnumerable<AssetSelectorModel> Selectors => new AssetSelectorModel?[]
    {
        BodyAnimationsAssetSelector, VFXAssetSelector, VoiceFilterAssetSelector, SetLocationAssetSelector, SpawnPositionAssetSelector,
        CameraAssetSelector, OutfitAssetSelector, CameraFilterAssetSelector, CameraFilterVariantAssetSelector,
    }.OfType<AssetSelectorModel>();

    /// <summary>Marks the assets of an event as selected; move and camera template are left to the subclass.</summary>
    public virtual void SetupSelectedItems(Event targetEvent, bool silent) => RefreshPlainSelectors(targetEvent, silent);

    /// <summary>Whoever leaves the editor misses nothing in it any more.</summary>
    public void ForgetFailures() => _failedKinds.Clear();

    /// <summary>
    /// An override has to call the base method, or the selectors no longer follow the loads. Each
    /// subscription here has its counterpart in OnDestroyed; without it the level manager would
    /// keep calling a destroyed view.
    /// </summary>
    protected override void OnCreated()
    {
        LevelManager.AssetUpdateStarted += OnAssetUpdateStarted;
        LevelManager.AssetUpdateCompleted += OnAssetUpdateCompleted;
        LevelManager.AssetUpdateCompleted += ForgetFailure;
        LevelManager.AssetUpdateFailed += OnAssetUpdateFailed;
        LevelManager.AssetUpdateCancelled += OnAssetUpdateAborted;
        PageModel.CharacterRefused += TellRefusal;
        LevelManager.CharacterSpawned += OnCharacterSpawned;
        LevelManager.CharacterDestroyed += ResetBodyAnimationListCache;
    }

    protected override void OnDestroyed()
    {
        LevelManager.CharacterDestroyed -= ResetBodyAnimationListCache;
        LevelManager.CharacterSpawned -= OnCharacterSpawned;
        PageModel.CharacterRefused -= TellRefusal;
        LevelManager.AssetUpdateCancelled -= OnAssetUpdateAborted;
        LevelManager.AssetUpdateFailed -= OnAssetUpdateFailed;
        LevelManager.AssetUpdateCompleted -= ForgetFailure;
        LevelManager.AssetUpdateCompleted -= OnAssetUpdateCompleted;
        LevelManager.AssetUpdateStarted -= OnAssetUpdateStarted;
    }

    protected void RefreshSelectedBodyAnimation(Event ev, bool silent) =>
        BodyAnimationsAssetSelector?.SetSelectedItemsAsInEvent(LevelManager, ev, _dataFetcher, silent);

    protected void RefreshSelectedOutfit(Event ev, bool silent) =>
        OutfitAssetSelector?.SetSelectedItemsAsInEvent(LevelManager, ev, _dataFetcher, silent);

    /// <summary>Also applies the event's template again, silent or not.</summary>
    protected void RefreshSelectedCameraAnimationTemplate(Event ev, bool silent)
    {
        CameraAssetSelector?.SetSelectedItemsAsInEvent(LevelManager, ev, _dataFetcher, silent);
        TemplateCameraAnimationSpeedUpdater.UpdateSpeedUIStateWithEvent(ev);
    }

    protected void RefreshSelectedSetLocation() =>
        Refresh(LevelManager.GetRequiredTargetEvent(), silent: true, SetLocationAssetSelector, SpawnPositionAssetSelector);

    /// <summary>
    /// Outfits for whoever is now chosen are requested without waiting, and the selection is
    /// refreshed at once, possibly before the answer has come. OfferOutfits needs
    /// OutfitAssetSelector to exist, unlike Refresh, which skips null.
    /// </summary>
    protected void OnTargetCharacterSequenceNumberChanged()
    {
        _ = OfferOutfits();
        Refresh(LevelManager.GetRequiredTargetEvent(), silent: true, BodyAnimationsAssetSelector, OutfitAssetSelector);
    }

    protected void OnCharactersSwapped() => RefreshSelectedBodyAnimation(LevelManager.GetRequiredTargetEvent(), silent: true);

    protected void SetupSelectorScrollPositions(AssetSelectionViewManager manager)
    {
        foreach (var selector in Selectors.OfType<MainAssetSelectorModel>()) manager.SetSelectedItemScrollPositions(selector);
    }

    protected void ResetBodyAnimationListCache() => BodyAnimationsAssetSelector?.ResetCache();

    protected void LockAllItems()
    {
        foreach (var selector in Selectors) selector.LockItems();
    }

    protected void UnlockAllItems()
    {
        foreach (var selector in Selectors) selector.UnlockItems();
    }

    /// <summary>A change that failed or was overtaken has ended, and nothing else loads: the selectors show what the event has.</summary>
    protected virtual void OnChangesSettled()
    {
        // A failed or cancelled load does not pass through OnAssetUpdateCompleted, so spawn
        // positions that were locked when a location began to load would stay locked without this.
        UnlockAllItems();
        HideAssetLoadingSnackBar();
        RefreshPlainSelectors(LevelManager.GetRequiredTargetEvent(), silent: true);
        RefreshSelectedBodyAnimation(LevelManager.GetRequiredTargetEvent(), silent: true);
    }

    private void RefreshPlainSelectors(Event ev, bool silent)
    {
        Refresh(ev, silent, SetLocationAssetSelector, SpawnPositionAssetSelector, OutfitAssetSelector);
        Refresh(ev, silent, CameraFilterAssetSelector, CameraFilterVariantAssetSelector, VFXAssetSelector);
        // Kept out of the shared loop because it is passed no data fetcher.
        VoiceFilterAssetSelector?.SetSelectedItemsAsInEvent(LevelManager, ev, dataFetcher: null, silent);
    }

    private void Refresh(Event ev, bool silent, params AssetSelectorModel?[] selectors)
    {
        foreach (var selector in selectors) selector?.SetSelectedItemsAsInEvent(LevelManager, ev, _dataFetcher, silent);
    }

    private void OnCharacterSpawned(ICharacterAsset character) => ResetBodyAnimationListCache();

    private void OnAssetUpdateStarted(DbModelType type, long id)
    {
        if (type == DbModelType.SetLocation) SpawnPositionAssetSelector?.LockItems();
        // A new character load may fail for another reason, so an earlier refusal must not silence
        // it.
        if (type == DbModelType.Character) _isRefusalTold = false;
    }

    private void OnAssetUpdateCompleted(DbModelType type)
    {
        // With two locations chosen in quick succession, the first to complete finds the second
        // still loading and leaves the lock on; the completion of the second takes it off.
        if (type == DbModelType.SetLocation && !LevelManager.IsLoadingAssetsOfType(type)) SpawnPositionAssetSelector?.UnlockItems();
        if (type != DbModelType.BodyAnimation || BodyAnimationsAssetSelector is not { } moves) return;

        var ev = LevelManager.GetRequiredTargetEvent();
        // Refreshed only when the two differ: with 12 selected and 15 in the event the selector is
        // set again, while with 15 in both nothing is done. Having no selected item counts as
        // different from any id.
        if (moves.SelectedItem?.ItemId != moves.GetCurrentBodyAnimationId(LevelManager, ev)) RefreshSelectedBodyAnimation(ev, silent: true);
    }

    /// <summary>The user has got another one of the kind since.</summary>
    private void ForgetFailure(DbModelType type) => _failedKinds.Remove(type);

    private void OnAssetUpdateFailed(DbModelType type)
    {
        // A refused character has already been explained by TellRefusal, so the general message is
        // not added to it. This relies on CharacterRefused being raised before the failure. The
        // recovery below still runs, since the selectors must go back to what the event has.
        if (type != DbModelType.Character || !_isRefusalTold) _failedKinds.Add(type);
        OnAssetUpdateAborted(type);
    }

    /// <summary>Unlike after other failures, another try can't help.</summary>
    private void TellRefusal(CharacterInfo character)
    {
        _isRefusalTold = true;
        // The name is shown as rich text, so tags in it have to be escaped; null becomes an empty
        // name.
        var name = RichTextTags.Escape(character.Name ?? "");
        SnackBarHelper.ShowInformationSnackBar(string.Format(_selectorTexts.NoCharacterAccessFormat, name));
    }

    /// <summary>Such a change calls none of the callbacks that would unlock its selector.</summary>
    private void OnAssetUpdateAborted(DbModelType type)
    {
        // One recovery serves all changes that end while it waits: if a filter and an effect fail
        // together, the second finds the routine running and just leaves its kind in _failedKinds.
        // An inactive component starts none.
        if (IsActiveAndEnabled && _recovery is not { IsEnded: false }) _recovery = StartRoutine(SettleWhenIdle());
    }

    private IEnumerator SettleWhenIdle()
    {
        // The load that overtook this one may begin only after it has been cancelled.
        yield return Wait.Frames(1);
        yield return Wait.While(() => LevelManager.IsLoadingAssets() || LevelManager.IsDeletingEvent);

        // OnChangesSettled reads the required target event, so it must not run when there is none.
        if (LevelManager.TargetEvent is not null) OnChangesSettled();

        // Until the next page is there, this one still hears of what leaving it has broken off.
        if (_failedKinds.Count > 0 && GetComponent<Page>() is { IsInitialized: true, IsDisplayed: true }) ShowFailure();
        // Cleared whether shown or not, so that a failure left untold on a page that was going
        // away does not turn up after the next recovery.
        _failedKinds.Clear();
    }

    private void ShowFailure() => SnackBarHelper.ShowFailSnackBar(_itemTexts.ItemFailed);
}
