/*
 * Drives the scrolling wardrobe list: owned items first and then the general list, or a single
 * list of outfits. ShowItems clears everything, loads the owned items and the first general page,
 * and then sets _isListed, which lets the scroller see rows. Binding a row near the end calls
 * RequestMore, which appends further pages. A load keeps the token it began with; ClearItems
 * cancels that token, so an outdated load stops after its await without touching the new list. The
 * ids, GenderId and filters have to be set before ShowItems.
 */
using Extensions;
using Filtering;
using Modules.CharacterManagement;
using Modules.WardrobeManaging;
using Ravura.ClientServer.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using UIManaging.Common;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>The items of a sub-category or collection, first those that the user owns and then all; or the user's outfits.</summary>
public sealed class WardrobeItemsHolder : WardrobeRowsHolder
{
    private const int PRELOAD_ROW_COUNT = 7;
    private const float AUTOSCROLL_DURATION = 0.5f;
    private const float SCROLLER_THRESHOLD = 10;

    [Expected] private ContentStates _states = null!;
    [Expected] private SceneObject _outfitHintText = null!;
    [Expected] private SceneObject _noAssetsAvailableText = null!;
    [Expected] private Toggle _myAssetsToggle = null!;
    [Expected] private Toggle _allAssetsToggle = null!;
    [Expected] private SceneObject _assetsTogglePanel = null!;
    [Optional] private float _sizeWithoutPrices = 245;
    [Optional] private float _sizeWithPrices = 288;

    [Inject] private OutfitsManager _outfitsManager = null!;

    private readonly List<IEntity> _mySubCategoryEntities = [];
    private readonly List<IEntity> _currentSubCategoryEntities = [];
    private WardrobeRequests _requests = null!;
    private MyWardrobeListInfoProvider _myWardrobeListInfoProvider = null!;
    private CategoryType _categoryType;
    private Action? _additionalButtonAction;
    /// <summary>
    /// Starts as the count that the server reports, and can exceed the number of items loaded into
    /// _mySubCategoryEntities.
    /// </summary>
    private int _ownedCount;
    private bool _isListed;
    private bool _isLoadingAhead;
    private bool _hasAllOutfits;

    public enum CategoryType
    {
        Regular = 0,
        Outfit = 1,
        ThemeCollection = 2,
    }

    /// <summary>A negative id stands for the whole category of that number.</summary>
    public long? CurrentSubCategoryId { get; set; }

    public long? CurrentThemeCollectionId { get; set; }
    public long? TaskId { get; set; }
    public FilteringSetting FilteringSetting { get; set; }

    private int PageSize => CountInRow * PRELOAD_ROW_COUNT;
    private int ButtonCells => _additionalButtonAction is null ? 0 : 1;
    /// <summary>
    /// The button shares the first row of this section: with four in a row, 4 owned items and a
    /// button make 5 cells and so 2 rows. Without owned items the section has no rows, and the
    /// button moves to the second section.
    /// </summary>
    private int MyRows => _mySubCategoryEntities.Count == 0 ? 0 : RowsFor(_mySubCategoryEntities.Count + ButtonCells);

    /// <summary>
    /// In theme collection mode the sub-category is ignored. Otherwise an id of -5 asks for
    /// category 5, and null falls to the last case, which leaves the sub-category open.
    /// </summary>
    private WardrobeListKey Key => CurrentSubCategoryId switch
    {
        _ when _categoryType == CategoryType.ThemeCollection => new(null, null, CurrentThemeCollectionId, GenderId),
        < 0 => new(-CurrentSubCategoryId, null, null, GenderId),
        _ => new(null, CurrentSubCategoryId, null, GenderId),
    };

    [Inject]
    public void Construct(IWardrobeService ravura, WardrobesResponsesCache cache) =>
        (_requests, _myWardrobeListInfoProvider) = (new WardrobeRequests(ravura, cache), new MyWardrobeListInfoProvider(ravura));

    /// <param name="categoryType">The kind of list.</param>
    /// <param name="additionalButtonAction">With it the list begins with a button: to clear, or to save an outfit.</param>
    public async void ShowItems(CategoryType categoryType, Action? additionalButtonAction = null)
    {
        // Comes before the token is read, because ClearItems cancels the running loads and puts a
        // fresh token in place.
        ClearItems();
        (_categoryType, _additionalButtonAction) = (categoryType, additionalButtonAction);
        if (categoryType == CategoryType.ThemeCollection && CurrentThemeCollectionId is null)
        {
            Log.Error("Invalid theme collection id");
            return;
        }

        _states.Show(ContentState.Loading);
        var token = _requests.Token;
        if (categoryType != CategoryType.Outfit) await LoadOwnedItems(token);
        if (token.IsCancellationRequested) return;

        var isLoaded = await LoadNextPage(token);
        if (token.IsCancellationRequested) return;

        // Set before ReloadRows, since GetNumberOfCells returns 0 while it is false. A failed
        // first page leaves it false, so no rows are listed in the failed state.
        _isListed = isLoaded;
        ChangeAssetsToggleVisibility(isLoaded && _ownedCount > 0);
        ReloadRows();
        ShowSection(isMy: _ownedCount > 0);
        _outfitHintText.SetActive(categoryType == CategoryType.Outfit);
        _noAssetsAvailableText.SetActive(categoryType != CategoryType.Outfit);
        var isEmpty = _currentSubCategoryEntities.Count + _ownedCount == 0;
        _states.Show(!isLoaded ? ContentState.Failed : isEmpty ? ContentState.Empty : ContentState.Content);
    }

    public void CancelLoading() => _requests.CancelRunningRequests();

    public void ChangeAssetsToggleVisibility(bool visible) => _assetsTogglePanel.SetActive(visible);

    public void ScrollToMy() => Scroller.JumpToDataIndex(0, seconds: AUTOSCROLL_DURATION);

    /// <summary>
    /// MyRows is also the index of the first general row. It is capped at the last row, as the
    /// general section may be empty.
    /// </summary>
    public void ScrollToAll() => Scroller.JumpToDataIndex(Math.Min(MyRows, Scroller.NumberOfCells - 1), seconds: AUTOSCROLL_DURATION);

    public void UpdateAfterPurchase(IEntity entity)
    {
        UpdateLoadingItem(null);
        // Drops the cached counts, so that the next ShowItems asks the server again.
        _myWardrobeListInfoProvider.Clear();
        var item = entity.ToListed();
        var subCategories = (entity as ISubCategorizable)?.SubCategories ?? [];
        // AddNewItemsRange stands last because it changes the list: it runs only when the item
        // belongs to the shown sub-category. It returns false for an item that is already there,
        // which keeps _ownedCount from being raised twice.
        if (CurrentSubCategoryId is { } shown && subCategories.Contains(shown) && AddNewItemsRange(_mySubCategoryEntities, [item]))
        {
            _ownedCount++;
            ChangeAssetsToggleVisibility(true);
            Scroller.ReloadFrom(0);
        }

        Scroller.RefreshActive();
    }

    public override int GetNumberOfCells(RecyclingScroller scroller) =>
        _isListed ? MyRows + RowsFor(_currentSubCategoryEntities.Count + (MyRows == 0 ? ButtonCells : 0)) : 0;

    /// <summary>
    /// One item that ShowsPrice accepts is enough to give its whole row the size with prices.
    /// </summary>
    public override float GetCellViewSize(RecyclingScroller scroller, int dataIndex) =>
        Array.Exists(GetRowEntities(dataIndex), ShowsPrice) ? _sizeWithPrices : _sizeWithoutPrices;

    public override CellView GetCellView(RecyclingScroller scroller, int dataIndex, int cellIndex)
    {
        var isOutfits = _categoryType == CategoryType.Outfit;
        var style = isOutfits ? AdditionalButtonStyle.CreateOutfit : AdditionalButtonStyle.Clear;
        var row = scroller.GetCellView(RowTemplate);
        row.Setup(new WardrobeRowArgs(GetRowEntities(dataIndex), this)
        {
            AdditionalButtonStyle = dataIndex == 0 && ButtonCells > 0 ? style : AdditionalButtonStyle.Nothing,
            OnAdditionalPressed = _additionalButtonAction,
            ThumbnailResolution = isOutfits ? Resolution._256x256 : Resolution._128x128,
        });
        // Loads ahead once fewer than PageSize items remain from the start of this row. With four
        // in a row PageSize is 28, so of 28 items row 0 leaves 28 and asks for nothing, while row
        // 1 leaves 24 and calls RequestMore.
        if (_mySubCategoryEntities.Count + _currentSubCategoryEntities.Count - dataIndex * CountInRow < PageSize) RequestMore();
        return row;
    }

    protected override void ClearItems()
    {
        // Cancels first, so that a load still waiting on the old token cannot refill the lists.
        _requests.CancelRunningRequests();
        _mySubCategoryEntities.Clear();
        _currentSubCategoryEntities.Clear();
        (_ownedCount, _isListed, _isLoadingAhead, _hasAllOutfits) = (0, false, false, false);
        ReloadRows();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _states.RetryRequested += () => ShowItems(_categoryType, _additionalButtonAction);
        Scroller.ScrollerScrolled += (_, _, position) => CheckMyOnScreen(position);
        _myAssetsToggle.OnValueChanged += isOn => (isOn ? (Action)ScrollToMy : ScrollToAll)();
    }

    protected override void OnDisabled()
    {
        _myWardrobeListInfoProvider.Clear();
        base.OnDisabled();
    }

    protected override void OnDestroyed() => _requests.CancelRunningRequests();

    private static bool AddNewItemsRange(List<IEntity> baseCollection, IEnumerable<IEntity> entities)
    {
        // ExceptBy skips ids that the list already holds and also repeats within the new page, so
        // ids stay unique within a section.
        IEntity[] added = [.. entities.ExceptBy(baseCollection.Select(known => known.Id), entity => entity.Id)];
        baseCollection.AddRange(added);
        return added.Length > 0;
    }

    private bool ShowsPrice(IEntity entity) =>
        entity is WardrobeShortInfo item
            && (item.AssetOffer is not null || item.AssetTier is not null || ClothesCabinet.IsWardrobePurchased(item.Id));

    /// <summary>The button takes the first cell of the first section, and the second section begins a new row.</summary>
    private IEntity[] GetRowEntities(int row)
    {
        var (section, firstRow) = row < MyRows ? (_mySubCategoryEntities, 0) : (_currentSubCategoryEntities, MyRows);
        // With four in a row and a button, row 0 starts at -1: Take(3) and a Skip of -1, which
        // skips nothing, give 3 items. Row 1 starts at 3 and gives items 3 to 6. When MyRows is 0
        // the second section also has firstRow 0 and so makes room for the button.
        var start = (row - firstRow) * CountInRow - (firstRow == 0 ? ButtonCells : 0);
        return [.. section.Take(start + CountInRow).Skip(start)];
    }

    private void CheckMyOnScreen(float position)
    {
        // During a jump the toggles are left alone. Otherwise the owned section counts as shown
        // until its last row lies more than 10 before the position: at position 500 a row at 490
        // still counts and one at 489 does not.
        if (_isListed && MyRows > 0 && !Scroller.IsTweening)
            ShowSection(isMy: Scroller.GetPositionOf(MyRows - 1) >= position - SCROLLER_THRESHOLD);
    }

    /// <summary>
    /// Setting the toggle without notifying keeps its handler from starting a jump in answer to the
    /// user's scrolling.
    /// </summary>
    private void ShowSection(bool isMy) => (isMy ? _myAssetsToggle : _allAssetsToggle).SetIsOnWithoutNotify(true);

    private async Task LoadOwnedItems(CancellationToken token)
    {
        var info = await _myWardrobeListInfoProvider.GetMyWardrobeListInfo(Key, token);
        if (token.IsCancellationRequested || info is not { WardrobesCount: > 0 }) return;

        _ownedCount = info.WardrobesCount;
        await LoadMyPage(takeNext: _ownedCount, takePrevious: 0, token);
    }

    private async Task LoadMyPage(int takeNext, int takePrevious, CancellationToken token)
    {
        var page = await _requests.GetMyWardrobeList(Key, _mySubCategoryEntities.FirstOrDefault()?.Id, takeNext, takePrevious);
        if (page.IsSuccess && !token.IsCancellationRequested) AddNewItemsRange(_mySubCategoryEntities, page.Models);
    }

    /// <summary>False when no page came.</summary>
    private async Task<bool> LoadNextPage(CancellationToken token)
    {
        var page = _categoryType == CategoryType.Outfit ? await GetOutfits(token) : await GetWardrobes();
        if (page is null || token.IsCancellationRequested) return false;

        // An outfit page shorter than PageSize marks the end and stops RequestMore; for the other
        // lists this stays false.
        _hasAllOutfits = _categoryType == CategoryType.Outfit && page.Length < PageSize;
        AddNewItemsRange(_currentSubCategoryEntities, page);
        return true;
    }

    private async Task<IEntity[]?> GetWardrobes()
    {
        var startId = _currentSubCategoryEntities.LastOrDefault()?.Id;
        return (await _requests.GetWardrobeList(Key, startId, PageSize, TaskId, FilteringSetting)).Models;
    }

    private async Task<IEntity[]?> GetOutfits(CancellationToken token)
    {
        // A list with the additional button asks for manually saved outfits, one without it for
        // automatically saved ones.
        var method = ButtonCells > 0 ? SaveOutfitMethod.Manual : SaveOutfitMethod.Automatic;
        return (await _outfitsManager.GetOutfitShortInfoList(PageSize, _currentSubCategoryEntities.Count, method, GenderId,
            token))?.ToArray();
    }

    private async void RequestMore()
    {
        if (_isLoadingAhead || _hasAllOutfits) return;

        _isLoadingAhead = true;
        var token = _requests.Token;
        // The list is in the middle of binding a row, and a page from the cache would come at once.
        await Task.Yield();
        if (token.IsCancellationRequested) return;

        var (myCount, allCount, rows) = (_mySubCategoryEntities.Count, _currentSubCategoryEntities.Count, Scroller.NumberOfCells);
        await LoadNextPage(token);
        if (_ownedCount > myCount && !token.IsCancellationRequested) await LoadMyPage(0, Math.Min(PageSize, _ownedCount - myCount), token);
        // A cancelled run leaves _isLoadingAhead alone, because after ClearItems the flag may
        // already belong to a newer run.
        if (token.IsCancellationRequested) return;

        _isLoadingAhead = false;
        // New owned items shift the general section, so everything is reloaded. Otherwise only the
        // tail has changed, and reloading starts at the last old row, which may have been partly
        // filled.
        if (_mySubCategoryEntities.Count > myCount) Scroller.ReloadFrom(0);
        else if (_currentSubCategoryEntities.Count > allCount) Scroller.ReloadFrom(rows - 1);
    }
}
