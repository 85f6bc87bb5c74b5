/*
 * Runs the panel for one selector model at a time. Opening settles the tab, subscribes to the
 * model, the level manager, the animator and the search field, sets up the folded form and then
 * starts the first load; cleanup detaches first and folds afterwards. Expanding and shrinking only
 * start the animator, whose events save the scroll position, swap the strip for the grid or back,
 * and reload. Changes of selection and finished asset updates refresh the revert button, which
 * depends on how the model compares with the default event.
 */
using Extensions;
using Models;
using Modules.Amplitude;
using Modules.AssetsStoraging.Core;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.LevelManagement;
using UIManaging.Common;
using UIManaging.Common.Abstract.Tabs;
using UIManaging.Common.SearchPanel;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>The panel at the bottom of an editor. It shows one selector, as a strip that unfolds into a grid.</summary>
public sealed partial class AssetSelectorView : BaseContextDataView<MainAssetSelectorModel>
{
    private const int ITEMS_PER_ROW = 4;
    private const int INITIAL_PAGE_SIZE = 8;
    /// <summary>
    /// Seven full rows of the grid.
    /// </summary>
    private const int EXPANDED_PAGE_SIZE = 28;
    private const float DEFAULT_SHRINK_SIZE = 550;
    private const float CHARACTER_SHRINK_SIZE = 650;

    [Expected] private AssetSelectorAnimator _animator = null!;
    [Expected] private AssetSelectorSidePanels _sidePanels = null!;
    [Expected] private AssetCategoryTabsManagerView _tabsManagerView = null!;
    [Expected] private SearchPanelView _searchPanel = null!;
    [Expected] private ExpandSelectionViewButton _expandButton = null!;
    [Expected] private Button _revertToDefaultButton = null!;
    [Expected] private ContentStates _states = null!;
    [Expected] private SelectableRecyclingScrollerGridSpawner _mainGridSpawner = null!;
    [Expected] private RecyclingScroller _collapsedScroller = null!;
    [Expected] private RecyclingScroller _expandedScroller = null!;
    [Expected] private RowData _assetRow = null!;
    [Expected] private RowData _pricedAssetRow = null!;
    [Expected] private RowData _bodyAnimationRow = null!;
    [Expected] private RowData _characterRow = null!;
    [Expected] private RowData _switchableCharacterRow = null!;
    [Expected] private RowData _outfitRow = null!;

    [Inject] private ILevelManager _levelManager = null!;
    [Inject] private AmplitudeManager _amplitudeManager = null!;
    [Inject] private ITemplateProvider _templateProvider = null!;
    [Inject] private IDataFetcher _dataFetcher = null!;

    /// <summary>What the revert button goes back to.</summary>
    private Event? _defaultEvent;
    /// <summary>
    /// While set, RefreshRevertButton leaves the button alone, so it stays disabled from the start
    /// of an update until that update completes, fails or is cancelled.
    /// </summary>
    private bool _isUpdatingAsset;

    /// <summary>
    /// When the retry fires, forgetting the checked position makes the next late update look at the
    /// ends of the list again, even if the list has not moved.
    /// </summary>
    public AssetSelectorView() => _nextPageRetry = new DelayedRetry(this, () => _checkedPosition = null);

    private MainAssetSelectorModel Model => ContextData!;

    /// <summary>The grid stays until the panel has folded.</summary>
    private bool ShowsGrid => _mainGridSpawner.RecyclingScroller == _expandedScroller;

    private RowData Row => Model switch
    {
        BodyAnimationAssetSelector => _bodyAnimationRow,
        SetLocationAssetSelector or VfxAssetSelector or CameraFilterAssetSelector => _pricedAssetRow,
        CharacterAssetSwitchSelector => _switchableCharacterRow,
        CharacterAssetSelector => _characterRow,
        OutfitAssetSelector => _outfitRow,
        _ => _assetRow,
    };

    /// <summary>
    /// A panel still unfolding counts as expanded, so a second Expand does nothing and a tap on the
    /// button folds it.
    /// </summary>
    public bool IsExpandedOrExpanding() => _animator.IsExpanded || _animator.IsExpanding;

    public void Expand()
    {
        if (IsInitialized && !IsExpandedOrExpanding()) _animator.PlayExpandAnimation();
    }

    public void PlayShrinkAnimation(bool instant = false)
    {
        _searchPanel.Deselect();
        if (IsInitialized) _animator.PlayShrinkAnimation(instant);
    }

    public void HideAdvancedAssetSettingsView() => _sidePanels.HideAdvancedSettings();

    protected override void OnCreated()
    {
        // Attached when the view is created and not in Subscribe, so these handlers outlast a
        // single showing.
        _expandButton.Button.OnClick += OnExpandButtonClicked;
        _revertToDefaultButton.OnClick += RevertToDefault;
        _states.RetryRequested += () => Reload(force: true);
        _tabsManagerView.TabSelectionStarted += OnTabSelectionStarted;
        _tabsManagerView.TabSelectionCompleted += _ => Reload(force: false);
        _mainGridSpawner.SetAmountOfItemsPerRowSilent(ITEMS_PER_ROW);
    }

    protected override void OnInitialized()
    {
        Model.UpdateRequestValues();
        if (Model.RequestScrollPositionUpdate) Model.SetTabToSelection(allowAutoSwitchToRecommended: true);
        // The tab has to be settled before the tabs view gets its arguments.
        Model.LeaveHiddenTab();
        _tabsManagerView.Init(Model.TabsManagerArgs);
        Subscribe();
        _isUpdatingAsset = false;
        // Has to exist before the calls below: RefreshRevertButton takes null to mean a closed
        // panel, and LoadInitialPage reads the token from it.
        _loads = new CancellationTokenSource();

        // Covers the setup up to the revert button, so that a newly opened panel takes its state
        // without visible transitions.
        _animator.AlwaysInstantAnimations = true;
        _animator.SetShrinkedAndExpandedSizes(Model.AssetType == DbModelType.Character ? CHARACTER_SHRINK_SIZE : DEFAULT_SHRINK_SIZE);
        _mainGridSpawner.SetRow(Row);
        _mainGridSpawner.Initialize(Model.GridSpawnerModel);
        SwitchForm(isExpanded: false);
        RestoreSearch();
        RefreshRevertButton();
        _animator.AlwaysInstantAnimations = false;

        _sidePanels.Initialize(Model);
        // Not awaited: the panel opens at once, and the revert button stays disabled until a
        // default event is there.
        FetchDefaultEvent();
        ScrollToSelection(allowAutoSwitchToRecommended: true);
        Model.OnOpened();
    }

    protected override void BeforeCleanup()
    {
        if (ContextData is null) return;

        // Comes first so that the instant fold below no longer reaches OnShrinkStarted and
        // OnShrinkCompleted, which would reload a closing panel.
        Detach();
        // Needs the list while it still has its cells, hence before the spawner is cleaned up.
        RememberScrollPosition();
        _mainGridSpawner.CleanUp();
        PlayShrinkAnimation(instant: true);
        _sidePanels.CleanUp();
        Model.OnClosed();
    }

    /// <summary>The panel's parts go with the scene, and are left as they are.</summary>
    protected override void OnDestroyed()
    {
        if (IsInitialized) Detach();
    }

    private void Detach()
    {
        _loads.CancelAndDispose();
        _loads = null;
        // Reset by hand, because a cancelled load leaves the flag as it is.
        _isLoading = false;
        _nextPageRetry.Reset();
        Unsubscribe();
    }

    /// <summary>
    /// Each line needs its counterpart in Unsubscribe. A handler left behind would react after
    /// closing and run twice after the next opening.
    /// </summary>
    private void Subscribe()
    {
        Model.OnSelectedItemChangedEvent += OnSelectedItemChanged;
        Model.OnSelectionChangedByCodeEvent += OnSelectionChangedByCode;
        Model.ItemsAdded += OnItemsAdded;
        _levelManager.AssetUpdateStarted += OnAssetUpdateStarted;
        _levelManager.AssetUpdateCompleted += OnAssetUpdateEnded;
        _levelManager.AssetUpdateFailed += OnAssetUpdateEnded;
        _levelManager.AssetUpdateCancelled += OnAssetUpdateEnded;
        _animator.OnExpandAnimationStartedEvent += OnExpandStarted;
        _animator.OnShrinkAnimationStartedEvent += OnShrinkStarted;
        _animator.OnShrinkAnimationCompletedEvent += OnShrinkCompleted;
        _searchPanel.InputCompleted += OnSearchChanged;
        _searchPanel.InputCleared += OnSearchCleared;
        _searchPanel.OnSelect += OnSearchFocused;
        _searchPanel.OnDeselect += OnSearchUnfocused;
        _searchPanel.ClearInputButtonClicked += OnClearSearchClicked;
    }

    private void Unsubscribe()
    {
        Model.OnSelectedItemChangedEvent -= OnSelectedItemChanged;
        Model.OnSelectionChangedByCodeEvent -= OnSelectionChangedByCode;
        Model.ItemsAdded -= OnItemsAdded;
        _levelManager.AssetUpdateStarted -= OnAssetUpdateStarted;
        _levelManager.AssetUpdateCompleted -= OnAssetUpdateEnded;
        _levelManager.AssetUpdateFailed -= OnAssetUpdateEnded;
        _levelManager.AssetUpdateCancelled -= OnAssetUpdateEnded;
        _animator.OnExpandAnimationStartedEvent -= OnExpandStarted;
        _animator.OnShrinkAnimationStartedEvent -= OnShrinkStarted;
        _animator.OnShrinkAnimationCompletedEvent -= OnShrinkCompleted;
        _searchPanel.InputCompleted -= OnSearchChanged;
        _searchPanel.InputCleared -= OnSearchCleared;
        _searchPanel.OnSelect -= OnSearchFocused;
        _searchPanel.OnDeselect -= OnSearchUnfocused;
        _searchPanel.ClearInputButtonClicked -= OnClearSearchClicked;
    }

    private void OnExpandButtonClicked()
    {
        if (IsExpandedOrExpanding()) PlayShrinkAnimation();
        else Expand();
    }

    private void OnExpandStarted()
    {
        // Saved before SwitchForm, which empties the list and changes the form under which the
        // position is stored.
        RememberScrollPosition();
        _sidePanels.SetCovered(true);
        SwitchForm(isExpanded: true);
        Reload(force: true);
    }

    private void OnShrinkStarted()
    {
        // The grid is still the current form while the panel folds, so this position is stored for
        // the grid. The strip takes over only when the animation has completed.
        RememberScrollPosition();
        _sidePanels.SetCovered(false);
    }

    private void OnShrinkCompleted()
    {
        SwitchForm(isExpanded: false);
        Reload(force: true);
    }

    private void SwitchForm(bool isExpanded)
    {
        _animator.PlayScrollersVisibilityState(isExpanded);
        // ShowsGrid is derived from this assignment, and with it the current list, the items per
        // cell and the form used for saved positions.
        _mainGridSpawner.RecyclingScroller = isExpanded ? _expandedScroller : _collapsedScroller;
        _mainGridSpawner.SetGridScrollable(isExpanded);
        _mainGridSpawner.SetRowsScrollable(!isExpanded);
        // ScrollToSelection does not empty the list itself, so on opening it is this that makes
        // the first load show the loading state.
        Model.GridSpawnerModel.SetItems([]);
        Model.SetDefaultPageSize(isExpanded ? EXPANDED_PAGE_SIZE : INITIAL_PAGE_SIZE);
    }

    private void OnTabSelectionStarted(int tabIndex)
    {
        // Positions are stored under the model's current tab, so this one is saved when the
        // selection starts and not when it has completed.
        RememberScrollPosition();
        Model.InterruptDownload();
    }

    private void OnSelectedItemChanged(AssetSelectionItemModel item)
    {
        // Only a selection in the fully unfolded grid counts here. The strip is then scrolled to
        // it by the forced reload after folding.
        if (item.IsSelected && _animator.IsExpanded)
        {
            RememberScrollPosition();
            _scrollsOtherFormToSelection = true;
            if (_searchPanel.HasInput) _searchSelectedItemId = item.ItemId;
        }

        RefreshRevertButton();
    }

    private void OnAssetUpdateStarted(DbModelType type, long id)
    {
        _isUpdatingAsset = true;
        _revertToDefaultButton.Interactable = false;
    }

    private void OnAssetUpdateEnded(DbModelType type)
    {
        _isUpdatingAsset = false;
        RefreshRevertButton();
    }

    private async void FetchDefaultEvent()
    {
        // The answer may come after the panel has closed; RefreshRevertButton then returns early
        // because _loads is null.
        _defaultEvent = await _templateProvider.GetTemplateEvent(_dataFetcher.DefaultTemplateId);
        RefreshRevertButton();
    }

    private void RefreshRevertButton()
    {
        // Tested before the model is touched, since a closed panel may have none.
        if (_isUpdatingAsset || _loads is null) return;

        // Reverting is offered only if the model allows it, the default event has arrived and the
        // selection differs from it.
        var canRevert = Model.ShouldShowRevertButton()
            && _defaultEvent is not null && !Model.AreSelectedItemsAsInEvent(_levelManager, _defaultEvent);
        _revertToDefaultButton.Interactable = canRevert;
        _animator.ChangeRevertButtonState(canRevert);
    }

    private void RevertToDefault()
    {
        // Nothing is reverted while an asset is changing or before the default event has arrived.
        if (_levelManager.IsChangingAsset || _defaultEvent is null) return;

        Model.SetSelectedItemsAsInEvent(_levelManager, _defaultEvent, _dataFetcher);
        // The sub-selector holds a selection of its own, which setting the main one is not relied
        // on to change.
        Model.SubSelector?.SetSelectedItemsAsInEvent(_levelManager, _defaultEvent, _dataFetcher);
        RefreshRevertButton();
    }
}
