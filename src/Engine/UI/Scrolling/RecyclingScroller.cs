using System.Numerics;
using Engine.Tweens;

namespace Engine.UI;

/// <summary>Which way a looping list takes to an entry.</summary>
public enum LoopJump
{
    Closest,
    Up,
    Down,
}

/// <summary>
/// A list of any length whose cells have known sizes. Its source tells how many there are and fills those that come into view.
/// </summary>
[Element("list")]
public sealed class RecyclingScroller : RecycledList<CellView>
{
    private readonly Dictionary<CellView, Stack<CellView>> _spare = new(ReferenceEqualityComparer.Instance);
    private ICellSource? _source;
    private CellView? _handedOut;
    private Padding _padding;
    private float _spacing;
    private bool _isLoaded;

    [Optional]
    public float Spacing
    {
        get => _spacing;
        set
        {
            _spacing = value;
            if (_isLoaded) Resize();
        }
    }

    [Optional]
    public Padding Padding
    {
        get => _padding;
        set
        {
            _padding = value;
            if (_isLoaded) Resize();
        }
    }

    /// <summary>Begins anew behind the last entry, and ends before the first.</summary>
    [Optional] public bool IsLooping { get; set; }

    /// <summary>Comes to rest with a cell at the snap point whenever the finger lets go.</summary>
    [Optional] public bool SnapsToCells { get; set; }

    /// <summary>The point of the view, from 0 to 1, whose cell is chosen.</summary>
    [Optional] public float SnapWatchOffset { get; set; } = 0.5f;

    /// <summary>The point of the view to which that cell goes.</summary>
    [Optional] public float SnapJumpToOffset { get; set; } = 0.5f;

    /// <summary>The point of the cell that is put there.</summary>
    [Optional] public float SnapCellCenterOffset { get; set; } = 0.5f;

    [Optional] public bool SnapUsesSpacing { get; set; } = true;

    [Optional] public Ease SnapEase { get; set; } = Ease.OutQuad;

    [Optional] public float SnapTime { get; set; } = 0.25f;

    /// <summary>Setting it reloads nothing; a list that was never loaded loads in its next frame. Without one there are no cells.</summary>
    public ICellSource? Source
    {
        get => _source;
        set
        {
            _source = value;
            if (value is null && _isLoaded) Resize();
            else if (!_isLoaded) MarkStale();
        }
    }

    public Action<RecyclingScroller, CellView>? CellViewInstantiated { get; set; }

    public Action<RecyclingScroller, CellView>? CellViewReused { get; set; }

    public Action<RecyclingScroller, CellView>? CellViewWillRecycle { get; set; }

    /// <summary>A cell came into view with its content, or left it.</summary>
    public Action<CellView>? CellViewVisibilityChanged { get; set; }

    /// <summary>Called with the normalized position and the scroll position.</summary>
    public Action<RecyclingScroller, float, float>? ScrollerScrolled { get; set; }

    /// <summary>Called with cell index, data index and cell when the list has come to rest at a cell.</summary>
    public Action<RecyclingScroller, int, int, CellView?>? ScrollerSnapped { get; set; }

    public bool IsTweening => View.IsTweening;

    /// <summary>The cell chosen by the last snap.</summary>
    public int SnappedCellIndex { get; private set; }

    public int SnappedDataIndex => DataIndexOf(SnappedCellIndex);

    /// <summary>-1 when nothing is in view.</summary>
    public int FirstVisibleIndex => Shown.Count > 0 ? DataIndexOf(FirstShown) : -1;

    public int LastVisibleIndex => Shown.Count > 0 ? DataIndexOf(LastShown) : -1;

    protected override int LowestIndex => IsLooping ? int.MinValue : base.LowestIndex;

    protected override int HighestIndex => IsLooping ? int.MaxValue : base.HighestIndex;

    protected override (float Start, float End) Margin => IsVertical ? (_padding.Left, _padding.Right) : (_padding.Top, _padding.Bottom);

    /// <summary>The length after which a looping list repeats itself.</summary>
    private float Period => Math.Max(Places.Length + _spacing, 1);

    /// <summary>A cell of this template: one that is free again, else a new one. It is active when it is handed out.</summary>
    public T GetCellView<T>(T template) where T : CellView
    {
        if (_spare.TryGetValue(template, out var spare))
        {
            while (spare.TryPop(out var free))
            {
                if (free == null) continue;

                free.SceneObject.SetActive(true);
                _handedOut = free;
                CellViewReused?.Invoke(this, free);
                return (T)free;
            }
        }

        var cell = template.SceneObject.Copy(Container).GetComponent<T>()!;
        cell.SceneObject.SetActive(true);
        cell.Template = template;
        _handedOut = cell;
        CellViewInstantiated?.Invoke(this, cell);
        return cell;
    }

    /// <summary>Asks for every cell anew, and scrolls to a part of the way: 0 is the start, 1 the end.</summary>
    public void ReloadData(float position = 0)
    {
        View.Stop();
        GiveBackAll();
        Measure();
        if (IsActiveAndEnabled) LayoutQueue.RebuildAll();
        PlaceShown();
        ScrollPosition = position * ScrollSize;
        ShowVisible();
    }

    /// <summary>Asks anew for the cells from an entry on, and stays where it is.</summary>
    public void ReloadFrom(int dataIndex)
    {
        GiveBackFrom(dataIndex);
        Resize();
    }

    /// <summary>Takes number and sizes of the cells anew. The position stays, and so does what the cells show.</summary>
    public void Resize()
    {
        Measure();
        if (!IsLooping) GiveBackFrom(NumberOfCells);
        PlaceShown();
        if (!IsLooping && !View.IsDragging && ScrollPosition > ScrollSize) ScrollPosition = ScrollSize;
        ShowVisible();
    }

    /// <summary>Entries were put before the first. The cells in view keep their content and their place on the screen.</summary>
    public void ResizeAfterPrepend(int addedCells)
    {
        var formerLength = Places.Length;
        Measure();
        MoveIndexes(addedCells);
        foreach (var cell in Shown) (cell.DataIndex, cell.CellIndex) = (cell.DataIndex + addedCells, cell.CellIndex + addedCells);
        View.Shift(At(ScrollPosition + Places.Length - formerLength) - View.Position);
        Resize();
    }

    /// <summary>Lets the cells in view show changes of their data; none is bound again.</summary>
    public void RefreshActive()
    {
        foreach (var cell in Shown.ToArray()) cell.RefreshCellView();
    }

    /// <summary>Puts all cells back; the list shows them again when it is next resized, reloaded or scrolled.</summary>
    public void RecycleAll() => GiveBackAll();

    /// <summary>Removes all cells, also those kept for later, until the list is resized or reloaded.</summary>
    public void ClearAll()
    {
        View.Stop();
        GiveBackAll();
        foreach (var cell in _spare.Values.SelectMany(static spare => spare))
        {
            if (cell != null) cell.SceneObject.Destroy();
        }

        _spare.Clear();
        Places.Clear();
        PlaceShown();
        ScrollPosition = 0;
    }

    /// <summary>The cell that shows an entry, if it is in view.</summary>
    public CellView? GetCellViewAt(int dataIndex)
    {
        foreach (var cell in Shown)
        {
            if (cell.DataIndex == dataIndex) return cell;
        }

        return null;
    }

    /// <summary>The cell at a distance from the start of the list.</summary>
    public int GetCellIndexAt(float position) => NumberOfCells == 0 ? -1 : IndexAt(position);

    /// <summary>
    /// The scroll position at which a cell stands at the start of the view, after it when its index is the number of cells.
    /// </summary>
    public float GetPositionOf(int cellIndex)
    {
        if (NumberOfCells == 0 || (cellIndex <= 0 && !IsLooping)) return 0;
        return cellIndex >= NumberOfCells && !IsLooping ? Places.Length : StartOf(cellIndex);
    }

    /// <summary>Moves an entry to a point of the view.</summary>
    /// <param name="dataIndex">The entry; the number of cells means the end of the list.</param>
    /// <param name="scrollerOffset">The point of the view, from 0 to 1.</param>
    /// <param name="cellOffset">The point of the cell that goes there.</param>
    /// <param name="useSpacing">Counts the room around the cell as part of it.</param>
    /// <param name="ease">How the way is spread over the time.</param>
    /// <param name="seconds">0 jumps at once.</param>
    /// <param name="onComplete">Called on arrival; not when a touch stops the list before.</param>
    /// <param name="loopJump">The way that a looping list takes.</param>
    public void JumpToDataIndex(
        int dataIndex, float scrollerOffset = 0, float cellOffset = 0, bool useSpacing = true, Ease ease = default, float seconds = 0,
        Action? onComplete = null, LoopJump loopJump = LoopJump.Closest)
    {
        var cellIndex = NearestCell(dataIndex, loopJump);
        View.ScrollTo(() => At(RestingPlace(cellIndex, scrollerOffset, cellOffset, useSpacing)), seconds, ease, onComplete);
    }

    /// <summary>Draws the cell at the watched point of the view to its place, by the list's own settings.</summary>
    public void Snap()
    {
        if (NumberOfCells == 0) return;

        var cellIndex = SnappedCellIndex = IndexAt(ScrollPosition + VisibleLength * SnapWatchOffset);
        View.ScrollTo(() => At(SnapPlace(cellIndex)), SnapTime, SnapEase, () => ReportSnapped(cellIndex));
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        View.IsEndless = IsLooping;
        View.Arrived = () =>
        {
            if (SnapsToCells) ReportSnapped(SnappedCellIndex);
        };
        View.ChooseRest = ChooseRest;
    }

    protected override CellView Take(int index)
    {
        var dataIndex = DataIndexOf(index);
        var cell = Fill(dataIndex, index);
        (cell.DataIndex, cell.CellIndex) = (dataIndex, index);
        return cell;
    }

    /// <summary>An entry that its cell cannot show stays half empty; it does not keep those behind it from being shown.</summary>
    private CellView Fill(int dataIndex, int cellIndex)
    {
        _handedOut = null;
        try
        {
            return _source!.GetCellView(this, dataIndex, cellIndex);
        }
        catch (Exception exception) when (_handedOut is { } cell)
        {
            Log.Exception(exception);
            return cell;
        }
    }

    protected override void OnShown(CellView cell, int index) => CellViewVisibilityChanged?.Invoke(cell);

    protected override void GiveBack(CellView cell)
    {
        if (cell == null) return;

        CellViewWillRecycle?.Invoke(this, cell);
        (cell.DataIndex, cell.CellIndex) = (-1, -1);
        CellViewVisibilityChanged?.Invoke(cell);
        cell.SceneObject.SetActive(false);
        cell.Transform.SetAsLastSibling();
        if (cell.Template is not { } template) return;

        if (!_spare.TryGetValue(template, out var spare)) _spare[template] = spare = new Stack<CellView>();
        spare.Push(cell);
    }

    protected override RectTransform RectOf(CellView cell) => cell.Rect;

    protected override void Renew()
    {
        if (!_isLoaded && _source is not null) ReloadData();
        else Resize();
    }

    protected override void OnScrolled() => ScrollerScrolled?.Invoke(this, NormalizedPosition, ScrollPosition);

    protected override float StartOf(int index)
    {
        if (!IsLooping) return Places.StartOf(index);

        var dataIndex = DataIndexOf(index);
        return Places.StartOf(dataIndex) + (index - dataIndex) / NumberOfCells * Period;
    }

    protected override float SizeOf(int index) => Places.SizeOf(DataIndexOf(index));

    protected override int IndexAt(float place)
    {
        if (!IsLooping) return Places.IndexAt(place);

        var round = (int)MathF.Floor(place / Period);
        return Places.IndexAt(place - round * Period) + round * NumberOfCells;
    }

    private int DataIndexOf(int cellIndex) =>
        IsLooping && NumberOfCells > 0 ? (cellIndex % NumberOfCells + NumberOfCells) % NumberOfCells : cellIndex;

    private void Measure()
    {
        _isLoaded = true;
        Places.Clear();
        (Places.Spacing, Places.Before, Places.Behind) =
            (_spacing, IsVertical ? _padding.Top : _padding.Left, IsVertical ? _padding.Bottom : _padding.Right);
        if (_source is not null)
            Places.Insert(0, Enumerable.Range(0, _source.GetNumberOfCells(this)).Select(index => _source.GetCellViewSize(this, index)));
        View.WheelStep = SnapsToCells && NumberOfCells > 0 ? Places.SizeOf(0) + _spacing : ScrollView.USUAL_WHEEL_STEP;
    }

    private Vector2? ChooseRest(Vector2 rest)
    {
        if (!SnapsToCells || NumberOfCells == 0) return null;

        SnappedCellIndex = IndexAt(Along(rest) + VisibleLength * SnapWatchOffset);
        return At(SnapPlace(SnappedCellIndex));
    }

    private float SnapPlace(int cellIndex) => RestingPlace(cellIndex, SnapJumpToOffset, SnapCellCenterOffset, SnapUsesSpacing);

    private void ReportSnapped(int cellIndex) =>
        ScrollerSnapped?.Invoke(this, cellIndex, DataIndexOf(cellIndex), FindShown(cellIndex));

    private float RestingPlace(int cellIndex, float scrollerOffset, float cellOffset, bool useSpacing)
    {
        if (NumberOfCells == 0) return 0;

        var place = Places.Length;
        if (IsLooping || cellIndex < NumberOfCells)
        {
            var (before, behind) = useSpacing ? RoomAround(cellIndex) : (0, 0);
            place = StartOf(cellIndex) - before + cellOffset * (before + SizeOf(cellIndex) + behind);
        }

        place -= scrollerOffset * VisibleLength;
        return IsLooping ? place : Math.Clamp(place, 0, ScrollSize);
    }

    private (float Before, float Behind) RoomAround(int cellIndex) =>
        IsLooping
            ? (_spacing, _spacing)
            : (cellIndex == 0 ? Places.Before : _spacing, cellIndex == NumberOfCells - 1 ? Places.Behind : _spacing);

    private int NearestCell(int dataIndex, LoopJump loopJump)
    {
        if (!IsLooping || NumberOfCells == 0) return dataIndex;

        var here = ScrollPosition;
        var around = (int)MathF.Floor(here / Period) * NumberOfCells + DataIndexOf(dataIndex);
        int[] candidates = [around - NumberOfCells, around, around + NumberOfCells];
        return loopJump switch
        {
            LoopJump.Up => candidates.Last(cell => cell == candidates[0] || StartOf(cell) <= here),
            LoopJump.Down => candidates.First(cell => cell == candidates[2] || StartOf(cell) >= here),
            _ => candidates.MinBy(cell => Math.Abs(StartOf(cell) - here)),
        };
    }
}
