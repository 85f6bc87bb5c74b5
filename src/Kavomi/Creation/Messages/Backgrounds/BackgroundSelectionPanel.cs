using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using UIManaging.Pages.LevelEditor.Selection;

namespace UIManaging.Pages.VideoMessage;

/// <summary>A strip of backgrounds for the message. Its first cell takes a picture or a film of the user's own.</summary>
public sealed class BackgroundSelectionPanel : Component, ICellSource
{
    private const int STATIC_CELLS_COUNT = 1;
    private const int THRESHOLD_TO_LOAD_NEXT_PAGE = 8;

    [Expected] private CellView _uploadCell = null!;
    [Expected] private BackgroundView _backgroundView = null!;
    [Expected] private RecyclingScroller _recyclingScroller = null!;
    [Expected] private BackgroundGenerationPanel _backgroundGenerationPanel = null!;

    [Inject] private ILevelManager _levelManager = null!;
    [Inject] private SetLocationBackgroundListProvider _backgroundsProvider = null!;
    [Inject] private SetLocationBackgroundThumbnailProvider _thumbnailProvider = null!;

    private readonly HashSet<BackgroundView> _views = [];
    private readonly List<IBackgroundOption> _options = [];
    private (long Id, BackgroundOptionType Type)? _selected;
    private int _pageIndex;
    private int? _loadingPageIndex;

    /// <summary>Shows what is known already, and more as the user scrolls.</summary>
    public async void Init()
    {
        _options.AddRange(_backgroundsProvider.HasCached
            ? _backgroundsProvider.CachedBackgrounds
            : await _backgroundsProvider.GetSetLocationBackgrounds(_pageIndex));
        if (IsDestroyed) return;

        _pageIndex = (_options.Count + _backgroundsProvider.PageSize - 1) / _backgroundsProvider.PageSize - 1;
        if (_levelManager.GetRequiredTargetEvent().GetKavomiBackgroundId() is { } id) _selected = (id, BackgroundOptionType.Image);
        _recyclingScroller.Source = this;
        _recyclingScroller.ReloadData();
        _recyclingScroller.JumpToDataIndex(_options.FindIndex(IsSelected) + STATIC_CELLS_COUNT, scrollerOffset: 0.5f, cellOffset: 0.5f);
        _recyclingScroller.ScrollerScrolled += OnScrolled;
        _levelManager.AssetUpdateCompleted += OnAssetUpdated;
    }

    int ICellSource.GetNumberOfCells(RecyclingScroller scroller) => _options.Count + STATIC_CELLS_COUNT;

    float ICellSource.GetCellViewSize(RecyclingScroller scroller, int dataIndex) =>
        (dataIndex < STATIC_CELLS_COUNT ? _uploadCell : _backgroundView).Rect.Width;

    CellView ICellSource.GetCellView(RecyclingScroller scroller, int dataIndex, int cellIndex)
    {
        if (dataIndex < STATIC_CELLS_COUNT)
        {
            var upload = scroller.GetCellView(_uploadCell);
            upload.GetComponentInChildren<UploadingPanel>(includeInactive: true)!.RefreshState(autoOpenGallery: false);
            return upload;
        }

        var view = scroller.GetCellView(_backgroundView);
        if (_views.Add(view)) view.Clicked += Pick;
        view.Init(_options[dataIndex - STATIC_CELLS_COUNT], _thumbnailProvider);
        view.SetSelected(IsSelected(view.Background!));
        return view;
    }

    protected override void OnDestroyed()
    {
        _levelManager.AssetUpdateCompleted -= OnAssetUpdated;
        _thumbnailProvider.Cleanup();
    }

    private bool IsSelected(IBackgroundOption option) => (option.Id, option.Type) == _selected;

    private void Pick(IBackgroundOption option)
    {
        switch (option)
        {
            case SetLocationBackgroundSettings recipe:
                _backgroundGenerationPanel.OpenGenerationPopup(recipe);
                break;
            case SetLocationBackground picture:
                _levelManager.ApplySetLocationBackground(picture);
                break;
            default:
                Log.Warning("Unsupported background type: " + option.Type);
                break;
        }

        Select((option.Id, option.Type));
    }

    private void Select((long Id, BackgroundOptionType Type)? option)
    {
        _selected = option;
        foreach (var view in _views.Where(view => view.IsInView)) view.SetSelected(IsSelected(view.Background!));
    }

    /// <summary>A picture or film that isn't in the strip has taken the place of the chosen one.</summary>
    private void OnAssetUpdated(DbModelType type)
    {
        if (type is DbModelType.UserPhoto or DbModelType.VideoClip) Select(null);
    }

    private async void OnScrolled(RecyclingScroller scroller, float value, float position)
    {
        var nextPage = _pageIndex + 1;
        if (scroller.GetCellIndexAt(position) < _options.Count - THRESHOLD_TO_LOAD_NEXT_PAGE || _loadingPageIndex == nextPage) return;

        _loadingPageIndex = nextPage;
        var options = await _backgroundsProvider.GetSetLocationBackgrounds(nextPage);
        _loadingPageIndex = null;
        if (options is [] || IsDestroyed) return;

        _pageIndex = nextPage;
        _options.AddRange(options);
        _recyclingScroller.Resize();
    }
}
