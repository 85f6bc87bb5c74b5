/*
 * Feeds a recycling scroller with one cell for each style and, if the model asks for it, a selfie
 * cell at index Styles.Length. New data, a call of Select and the snapping's own event all end in
 * OnScrollerSnapped, which saves the index, updates the indicator and raises SelectionChanged.
 * That event carries no value, so listeners read SelectedStyle.
 */
using Extensions;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Common;

namespace UIManaging.Pages.CharacterStyleSelection;

public sealed record StyleSelectionListModel(
    CharacterInfo[] StylePresets, IReadOnlyDictionary<CharacterInfo, Texture> PresetThumbnails, bool ContainsSelfieButton);

/// <summary>A carousel of styles that may end with the offer to take a selfie. It keeps its place when it gets other styles.</summary>
public sealed class CharacterStyleSelectionList : BaseContextDataView<StyleSelectionListModel>, ICellSource
{
    private const float CELL_SIZE = 850;

    [Expected] private RecyclingScroller _scroller = null!;
    [Expected] private ScrollRectRecyclingScrollerSnapping _snapping = null!;
    [Expected] private ListPositionIndicator _positionIndicator = null!;
    [Expected] private StyleSelectionElement _cellViewItem = null!;
    [Expected] private SelfieSelectionElement _selfieCellViewItem = null!;

    /// <summary>
    /// Outlives a change of model; JumpTo fits it to the new number of cells, and Clear thereby
    /// sets it to 0.
    /// </summary>
    private int _savedCellIndex;

    public event Action? SelectionChanged;

    public event Action? SelfieButtonClicked;

    /// <summary>Null on the selfie's cell.</summary>
    public CharacterInfo? SelectedStyle => Styles.ElementAtOrDefault(_savedCellIndex);

    private CharacterInfo[] Styles => ContextData?.StylePresets ?? [];

    private int CellCount => Styles.Length + (ContextData?.ContainsSelfieButton == true ? 1 : 0);

    public void Clear() => Initialize(new StyleSelectionListModel([], new Dictionary<CharacterInfo, Texture>(), false));

    /// <summary>The first style when there is none with that id.</summary>
    public void Select(long? styleId, bool prefersSelfie) =>
        JumpTo(prefersSelfie && CellCount > Styles.Length ? Styles.Length : Array.FindIndex(Styles, style => style.Id == styleId));

    public int GetNumberOfCells(RecyclingScroller scroller) => CellCount;

    public float GetCellViewSize(RecyclingScroller scroller, int dataIndex) => CELL_SIZE;

    public CellView GetCellView(RecyclingScroller scroller, int dataIndex, int cellIndex)
    {
        // Reached only with a selfie button, as the indices otherwise end at Styles.Length - 1.
        if (dataIndex == Styles.Length)
        {
            var selfie = scroller.GetCellView(_selfieCellViewItem);
            selfie.Initialize(() => SelfieButtonClicked?.Invoke(), () => _snapping.Snap(dataIndex));
            return selfie;
        }

        var cell = scroller.GetCellView(_cellViewItem);
        // Each style needs an entry in PresetThumbnails, because the indexer throws for a missing
        // key.
        cell.Initialize(ContextData!.PresetThumbnails[Styles[dataIndex]], () => _snapping.Snap(dataIndex));
        return cell;
    }

    protected override void OnCreated() => _snapping.Snapping += OnScrollerSnapped;

    protected override void OnInitialized()
    {
        _scroller.Source = this;
        _scroller.ReloadData();
        JumpTo(_savedCellIndex);
    }

    private void JumpTo(int index)
    {
        // An unknown id arrives as -1 and becomes 0. With three styles and the selfie, 7 becomes
        // 3. The inner Max keeps the upper limit at 0 for an empty list, where Clamp would throw
        // for a limit of -1.
        index = Math.Clamp(index, 0, Math.Max(0, CellCount - 1));
        if (CellCount > 0) _snapping.SnapSilently(index);
        // Called directly so that listeners hear of the selection even when there is no cell to
        // snap to.
        OnScrollerSnapped(index);
    }

    private void OnScrollerSnapped(int index)
    {
        _savedCellIndex = index;
        _positionIndicator.Refresh(CellCount, CellCount > 0 ? index : -1);
        SelectionChanged?.Invoke();
    }
}

public sealed class StyleSelectionElement : CellView
{
    [Expected] private RawImage _thumbnail = null!;
    [Expected] private Button _button = null!;

    /// <summary>
    /// Cells are reused, so Initialize swaps this action while the button keeps its one handler
    /// from OnCreated. Adding a handler in Initialize instead would let a tap run the actions of
    /// earlier styles too.
    /// </summary>
    private Action? _onClick;

    public void Initialize(Texture thumbnail, Action onClick) => (_thumbnail.Texture, _onClick) = (thumbnail, onClick);

    protected override void OnCreated() => _button.OnClick += () => _onClick?.Invoke();
}

/// <summary>
/// The selfie button makes the offer's choice, while a tap on the background only snaps to the
/// cell.
/// </summary>
public sealed class SelfieSelectionElement : CellView
{
    [Expected] private Button _selfieButton = null!;
    [Expected] private Button _backgroundButton = null!;

    private Action? _onClick;
    private Action? _onBackgroundClick;

    public void Initialize(Action onClick, Action onBackgroundClick) => (_onClick, _onBackgroundClick) = (onClick, onBackgroundClick);

    protected override void OnCreated()
    {
        _selfieButton.OnClick += () => _onClick?.Invoke();
        _backgroundButton.OnClick += () => _onBackgroundClick?.Invoke();
    }
}
