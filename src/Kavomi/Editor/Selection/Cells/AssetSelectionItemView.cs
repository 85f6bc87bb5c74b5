/*
 * Binds one selector entry to its cell and keeps the ring and the loading wheel in step with the
 * entry and the level. A tap only asks the entry to toggle; ring and wheel react later, when the
 * entry's own events report the selection. Level events start the wheel by type and id, but stop
 * it by type alone, or on an outfit update or a character replacement. BeginLoading and EndLoading
 * share _isAwaited, which is true while the wheel is wanted. OnInitialized and BeforeCleanup must
 * stay mirror images, or an unbound cell would go on answering events.
 */
using Engine.Tweens;
using Extensions;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.LevelManagement;
using UIManaging.Common;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>A cell of a selector: it shows its entry, turns a wheel while the asset loads, and passes a tap on.</summary>
public abstract class AssetSelectionItemView : BaseContextDataButton<AssetSelectionItemModel>
{
    private const double LOADING_FADE_SECONDS = 0.3;

    [Expected] protected AssetCell Cell = null!;

    [Inject] protected ILevelManager LevelManager = null!;

    /// <summary>The entry's asset is on its way into the scene.</summary>
    private bool _isAwaited;

    /// <summary>A change of the scene has begun with the entry, which may still have to be fetched before anything loads.</summary>
    private bool _isBeingApplied;

    protected AssetSelectionItemModel Item => ContextData!;

    protected DbModelType ItemType => Item.RepresentedObject.GetModelType();

    protected virtual bool CanBeTapped => true;

    protected override void OnInitialized()
    {
        LevelManager.AssetUpdateStarted += OnAssetUpdateStarted;
        LevelManager.StartUpdatingAsset += OnStartUpdatingAsset;
        LevelManager.StopUpdatingAsset += OnStopUpdatingAsset;
        LevelManager.AssetUpdateCompleted += OnAssetUpdateEnded;
        LevelManager.AssetUpdateFailed += OnAssetUpdateEnded;
        LevelManager.AssetUpdateCancelled += OnAssetUpdateEnded;
        LevelManager.CharactersOutfitsUpdated += EndLoading;
        LevelManager.CharacterReplaced += OnCharacterReplaced;
        Item.OnIsSelectedChangedSilentEvent += OnSelectionSet;
        Item.OnIsSelectedChangedEvent += OnSelectionChanged;
        Item.OnModelApplied += OnApplied;

        Cell.Title.Text = Item.DisplayName;
        Cell.NewBadge?.SetActive(Item.IsNew);
        Cell.Thumbnail.Show(Item.ThumbnailOwner, Item.Resolution);
        (_isAwaited, _isBeingApplied) = (false, false);
        // A reused cell may still be fading its wheel for the previous entry; that motion would go
        // on changing the circle under the new one.
        MotionRunner.KillAllOf(Cell.LoadingCircle);
        Cell.LoadingCircle.SceneObject.SetActive(false);
        ShowSelection(isAnimated: false);
        RefreshState();
    }

    protected override void BeforeCleanup()
    {
        // Without an entry, Item would be null and detaching from its events would throw.
        if (ContextData is null) return;

        LevelManager.AssetUpdateStarted -= OnAssetUpdateStarted;
        LevelManager.StartUpdatingAsset -= OnStartUpdatingAsset;
        LevelManager.StopUpdatingAsset -= OnStopUpdatingAsset;
        LevelManager.AssetUpdateCompleted -= OnAssetUpdateEnded;
        LevelManager.AssetUpdateFailed -= OnAssetUpdateEnded;
        LevelManager.AssetUpdateCancelled -= OnAssetUpdateEnded;
        LevelManager.CharactersOutfitsUpdated -= EndLoading;
        LevelManager.CharacterReplaced -= OnCharacterReplaced;
        Item.OnIsSelectedChangedSilentEvent -= OnSelectionSet;
        Item.OnIsSelectedChangedEvent -= OnSelectionChanged;
        Item.OnModelApplied -= OnApplied;
    }

    protected override void OnUIInteracted()
    {
        base.OnUIInteracted();
        // Ignores the tap while an asset of the same type loads, whichever entry it belongs to.
        if (IsInitialized && CanBeTapped && !LevelManager.IsLoadingAssetsOfType(ItemType)) OnClicked();
    }

    protected virtual void OnClicked() => Item.TrySetIsSelectedByUser();

    protected virtual void ShowSelection(bool isAnimated) => Cell.Ring.SetActive(Item.IsSelected);

    /// <summary>Runs at each binding and whenever a load in the level has begun or ended.</summary>
    protected virtual void RefreshState() { }

    private void OnSelectionSet(AssetSelectionItemModel item) => ShowSelection(isAnimated: true);

    private void OnSelectionChanged(AssetSelectionItemModel item)
    {
        // A silent selection does not raise this event, so it moves the ring without starting the
        // wheel. Deselecting starts nothing either.
        if (IsShowing(item) && item.IsSelected) BeginLoading();
    }

    /// <summary>Most kinds count as applied as soon as their load has begun.</summary>
    private void OnApplied(AssetSelectionItemModel item)
    {
        // SetIsSelected can raise this right after the change event that started the wheel. While
        // a load is pending the wheel has to stay, or it would vanish at once; a deselected entry,
        // or one with nothing loading, ends it.
        var isLoading = _isBeingApplied || LevelManager.IsLoadingAssetsOfType(ItemType);
        if (IsShowing(item) && !(item.IsSelected && isLoading)) EndLoading();
    }

    private void OnAssetUpdateStarted(DbModelType type, long id)
    {
        if (!IsInitialized || type != ItemType || id != Item.ItemId) return;

        _isBeingApplied = true;
        BeginLoading();
    }

    private void OnStartUpdatingAsset(DbModelType type, long id)
    {
        if (!IsInitialized) return;

        if (type == ItemType && id == Item.ItemId) BeginLoading();
        RefreshState();
    }

    private void OnStopUpdatingAsset(DbModelType type, long id) => OnAssetUpdateEnded(type);

    private void OnAssetUpdateEnded(DbModelType type)
    {
        if (!IsInitialized) return;

        // Compares no id: the end of any load of this type stops the cell's wheel. EndLoading
        // refreshes the state itself, so either path refreshes once.
        if (type == ItemType) EndLoading();
        else RefreshState();
    }

    private void OnCharacterReplaced(ICharacterAsset character) => EndLoading();

    private void BeginLoading()
    {
        // Both start events can arrive for one load; the flag keeps the second from restarting the
        // fade at zero.
        if (_isAwaited || LevelManager.IsAssetLoaded(Item.RepresentedObject)) return;

        _isAwaited = true;
        // A fade-out still under way would switch the circle off when it completes.
        MotionRunner.KillAllOf(Cell.LoadingCircle);
        Cell.LoadingCircle.Alpha = 0;
        Cell.LoadingCircle.SceneObject.SetActive(true);
        Cell.LoadingCircle.FadeTo(1, LOADING_FADE_SECONDS).InRealTime().Play();
    }

    private void EndLoading()
    {
        if (!IsInitialized) return;

        // Comes before the check of _isAwaited, so that cells without a wheel refresh their state
        // too.
        _isBeingApplied = false;
        RefreshState();
        if (!_isAwaited) return;

        _isAwaited = false;
        MotionRunner.KillAllOf(Cell.LoadingCircle);
        Cell.LoadingCircle.FadeTo(0, LOADING_FADE_SECONDS).InRealTime()
            .OnComplete(() => Cell.LoadingCircle.SceneObject.SetActive(false)).Play();
    }
}
