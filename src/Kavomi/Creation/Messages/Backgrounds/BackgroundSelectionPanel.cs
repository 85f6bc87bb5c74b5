/*
 * Shows a strip with the upload cell, then the user's own media, then the options of the server,
 * and applies the tapped one to the message. Init starts from what the event holds; then scrolling
 * loads further pages, taps go through Pick, and the editor's events bring in new media or correct
 * the mark after a failure. Cell positions are computed from _own and _options, so a new entry in
 * _own shifts all that follow and needs a reload.
 */
using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.LevelEditor.Selection;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.VideoMessage;

/// <summary>
/// A strip of backgrounds for the message. Its first cell takes a picture or a film of the user's own, which then comes next to it.
/// </summary>
public sealed class BackgroundSelectionPanel : Component, ICellSource
{
    private const int UPLOAD_CELL = 0;
    private const int OWN_CELL = 1;
    private const int THRESHOLD_TO_LOAD_NEXT_PAGE = 8;

    [Expected] private CellView _uploadCell = null!;
    [Expected] private BackgroundView _backgroundView = null!;
    [Expected] private RecyclingScroller _recyclingScroller = null!;
    [Expected] private BackgroundGenerationPanel _backgroundGenerationPanel = null!;

    [Inject] private ILevelEditor _levelManager = null!;
    [Inject] private SetLocationBackgroundListProvider _backgroundsProvider = null!;
    [Inject] private SetLocationBackgroundThumbnailProvider _thumbnailProvider = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private UmaEditorPageLocalization _itemTexts = null!;

    /// <summary>
    /// The views that already have the click handler, including those out of view at the moment.
    /// </summary>
    private readonly HashSet<BackgroundView> _views = [];
    private readonly List<IBackgroundOption> _options = [];

    /// <summary>The newest first.</summary>
    private readonly List<OwnBackground> _own = [];

    private readonly DelayedRetry _retry;
    /// <summary>
    /// The type belongs to the key, since a photo, a film and a server background may share the
    /// same id.
    /// </summary>
    private (long Id, Type Kind)? _selected;
    /// <summary>
    /// The last page that _options holds, counted from 0.
    /// </summary>
    private int _pageIndex;
    /// <summary>
    /// The page being fetched, which keeps further scroll events from asking for it again.
    /// </summary>
    private int? _loadingPageIndex;

    public BackgroundSelectionPanel() => _retry = new DelayedRetry(this, ShowFirstPages);

    /// <summary>
    /// With two backgrounds of the user's own this is 3: cell 0 uploads, and cells 1 and 2 are
    /// theirs.
    /// </summary>
    private int FirstOption => OWN_CELL + _own.Count;

    /// <summary>What the message has now.</summary>
    private (long Id, Type Kind)? Shown =>
        _levelManager.GetRequiredTargetEvent().GetKavomiBackgroundId() is { } id ? (id, typeof(SetLocationBackground))
        : OwnMedia is { } media ? (media.Id, media.GetType())
        : null;

    /// <summary>
    /// A photo goes before a video; null when the event has neither.
    /// </summary>
    private IFilesAttachedEntity? OwnMedia =>
        _levelManager.GetRequiredTargetEvent() is var ev && ev.GetPhoto() is { } photo ? photo : ev.GetVideo();

    /// <summary>Shows what is known already, and more as the user scrolls.</summary>
    public void Init()
    {
        TakeOwn();
        // Comes after TakeOwn, which selects the media it finds; a server background in the event
        // takes precedence over it.
        _selected = Shown;
        _recyclingScroller.Source = this;
        _recyclingScroller.ScrollerScrolled += OnScrolled;
        _levelManager.AssetUpdateCompleted += OnAssetUpdated;
        _levelManager.AssetUpdateFailed += OnAssetFailed;
        ShowFirstPages();
    }

    int ICellSource.GetNumberOfCells(RecyclingScroller scroller) => _options.Count + FirstOption;

    float ICellSource.GetCellViewSize(RecyclingScroller scroller, int dataIndex) =>
        (dataIndex == UPLOAD_CELL ? _uploadCell : _backgroundView).Rect.Width;

    CellView ICellSource.GetCellView(RecyclingScroller scroller, int dataIndex, int cellIndex)
    {
        if (dataIndex == UPLOAD_CELL)
        {
            var upload = scroller.GetCellView(_uploadCell);
            upload.GetComponentInChildren<UploadingPanel>(includeInactive: true)!.RefreshState(autoOpenGallery: false);
            return upload;
        }

        var view = scroller.GetCellView(_backgroundView);
        // Add is true only for a view not met before, so a reused one does not get the handler
        // twice.
        if (_views.Add(view)) view.Clicked += Pick;
        view.Init(dataIndex < FirstOption ? _own[dataIndex - OWN_CELL] : _options[dataIndex - FirstOption], _thumbnailProvider);
        view.SetSelected(IsSelected(view.Background!));
        return view;
    }

    protected override void OnDestroyed()
    {
        _levelManager.AssetUpdateFailed -= OnAssetFailed;
        _levelManager.AssetUpdateCompleted -= OnAssetUpdated;
        _thumbnailProvider.Cleanup();
    }

    private async void ShowFirstPages()
    {
        // The cache may hold several pages, which is why the page index is worked out from the
        // count below.
        _options.AddRange(_backgroundsProvider.HasCached
            ? _backgroundsProvider.CachedBackgrounds
            : await _backgroundsProvider.GetSetLocationBackgrounds(pageIndex: 0));
        if (IsDestroyed) return;

        if (_options.Count == 0) _retry.Schedule();
        // Rounds up to whole pages: with 20 to a page, 45 options give (45 + 19) / 20 - 1 = 2, the
        // third page. No options give -1.
        _pageIndex = (_options.Count + _backgroundsProvider.PageSize - 1) / _backgroundsProvider.PageSize - 1;
        _recyclingScroller.ReloadData();
        // A selection that is not among the options gives -1: with one background of the user's
        // own that leads to -1 + 2 = 1, its cell, and with none to 0, the upload cell.
        _recyclingScroller.JumpToDataIndex(
            Math.Max(_options.FindIndex(IsSelected) + FirstOption, UPLOAD_CELL), scrollerOffset: 0.5f, cellOffset: 0.5f);
    }

    /// <summary>
    /// KindOf has to agree with the GetType of the media, with which Shown and TakeOwn build their
    /// keys.
    /// </summary>
    private static (long Id, Type Kind) KeyOf(IBackgroundOption option) => (option.Id, OwnBackground.KindOf(option));

    private bool IsSelected(IBackgroundOption option) => KeyOf(option) == _selected;

    private void Pick(IBackgroundOption option)
    {
        switch (option)
        {
            case SetLocationBackgroundSettings recipe:
                _backgroundGenerationPanel.OpenGenerationPopup(recipe);
                return; // the picture before stays until the new one is painted
            case SetLocationBackground picture:
                _levelManager.ApplySetLocationBackground(picture);
                break;
            case OwnBackground { Media: PhotoFullInfo photo }:
                _levelManager.ApplySetLocationBackground(photo);
                break;
            case OwnBackground { Media: VideoClipFullInfo film }:
                _levelManager.ApplySetLocationBackground(film);
                break;
            default:
                Log.Warning("Unsupported background type: " + option.Type);
                break;
        }

        // Marks the option without waiting for the asset; OnAssetFailed corrects the mark if it
        // does not load.
        Mark(KeyOf(option));
    }

    private void Mark((long Id, Type Kind)? option)
    {
        _selected = option;
        // Views out of view are left alone, as GetCellView sets their mark when they are used
        // again.
        foreach (var view in _views.Where(view => view.IsInView)) view.SetSelected(IsSelected(view.Background!));
    }

    private void OnAssetFailed(DbModelType type)
    {
        if (type is not (DbModelType.UserPhoto or DbModelType.VideoClip or DbModelType.SetLocationBackground)) return;

        // Reads the event again, so the mark returns to the background that the message really
        // has.
        Mark(Shown);
        _snackBarHelper.ShowFailSnackBar(_itemTexts.ItemFailed);
    }

    private void OnAssetUpdated(DbModelType type)
    {
        // TakeOwn runs only for a photo or a film, as the check of the type comes first.
        if (type is not (DbModelType.UserPhoto or DbModelType.VideoClip) || !TakeOwn()) return;

        _recyclingScroller.ReloadData();
    }

    /// <summary>False when the event shows no picture or film of the user's that is new here.</summary>
    private bool TakeOwn()
    {
        // An update for media already in the strip ends here, so picking the user's own background
        // again adds no second cell.
        if (OwnMedia is not { } media || _own.Exists(known => KeyOf(known) == (media.Id, media.GetType()))) return false;

        _own.Insert(0, new OwnBackground(media));
        _selected = KeyOf(_own[0]);
        return true;
    }

    private async void OnScrolled(RecyclingScroller scroller, float value, float position)
    {
        if (_options.Count == 0) return;

        var nextPage = _pageIndex + 1;
        // With 40 options the next page is due from cell 32 on, before the end comes into view.
        if (scroller.GetCellIndexAt(position) < _options.Count - THRESHOLD_TO_LOAD_NEXT_PAGE || _loadingPageIndex == nextPage) return;

        _loadingPageIndex = nextPage;
        var options = await _backgroundsProvider.GetSetLocationBackgrounds(nextPage);
        _loadingPageIndex = null;
        // After an empty answer _pageIndex stays, so a later scroll asks for the same page again.
        if (options is [] || IsDestroyed) return;

        _pageIndex = nextPage;
        _options.AddRange(options);
        // New options go to the end and shift no cell, so unlike in OnAssetUpdated no reload is
        // needed.
        _recyclingScroller.Resize();
    }
}
