using System.Numerics;

namespace Engine.UI;

/// <summary>A long list in a scroll view that keeps only the cells in view alive. Cells that left the view are used again.</summary>
[Needs(typeof(ScrollView))]
public abstract class RecycledList<TCell> : Component, IStaleList where TCell : class
{
    private readonly List<TCell> _shown = [];
    private ScrollView? _view;
    private int _first;
    private bool _isShowing;

    public ScrollView View => _view ??= GetComponent<ScrollView>()!;

    /// <summary>The moved object that holds the cells.</summary>
    public RectTransform Container => View.Content;

    public int NumberOfCells => Places.Count;

    /// <summary>How much of the list is in view at once.</summary>
    public float VisibleLength => Along(((RectTransform)Container.Parent!).Size);

    /// <summary>How far the list can be scrolled.</summary>
    public float ScrollSize => Math.Max(Places.Length - VisibleLength, 0);

    /// <summary>How far the list is scrolled; below 0 or above the scroll size while it is pulled past an end.</summary>
    public float ScrollPosition
    {
        get => Along(View.Position);
        set => View.Position = At(value);
    }

    /// <summary>
    /// From start to end 0 to 1, for a vertical list 1 to 0. It leaves these bounds while the list is pulled past an end.
    /// </summary>
    public float NormalizedPosition
    {
        get => Along(View.NormalizedPosition);
        set => View.NormalizedPosition = IsVertical
            ? View.NormalizedPosition with { Y = value }
            : View.NormalizedPosition with { X = value };
    }

    public bool IsVertical => View.Vertical;

    internal CellPlaces Places { get; } = new();

    /// <summary>The cells in view, in their order; the first one has the index <see cref="FirstShown"/>.</summary>
    protected IReadOnlyList<TCell> Shown => _shown;

    protected int FirstShown => _first;

    protected int LastShown => _first + _shown.Count - 1;

    protected virtual int LowestIndex => 0;

    protected virtual int HighestIndex => NumberOfCells - 1;

    void IStaleList.Renew()
    {
        if (IsDestroyed || !IsActiveAndEnabled) return;

        Renew();
    }

    protected override void OnCreated() => View.OnScrolled += _ =>
    {
        ShowVisible();
        OnScrolled();
    };

    protected override void OnEnabled() => MarkStale();

    protected override void OnRectSizeChanged() => MarkStale();

    /// <summary>Has the cells checked once more before the screen is drawn, when all sizes are known.</summary>
    protected void MarkStale() => World.Current.Get<StaleLists>().Add(this);

    /// <summary>Makes or reuses the cell for an index, with its content.</summary>
    protected abstract TCell Take(int index);

    /// <summary>The cell has left the view.</summary>
    protected abstract void GiveBack(TCell cell);

    protected abstract RectTransform RectOf(TCell cell);

    /// <summary>The view got another size, or the list is shown again.</summary>
    protected virtual void Renew()
    {
        PlaceShown();
        ShowVisible();
    }

    protected virtual void OnScrolled() { }

    protected virtual float StartOf(int index) => Places.StartOf(index);

    protected virtual float SizeOf(int index) => Places.SizeOf(index);

    protected virtual int IndexAt(float place) => Places.IndexAt(place);

    protected float Along(Vector2 pair) => IsVertical ? pair.Y : pair.X;

    protected TCell? FindShown(int index) => index >= _first && index <= LastShown ? _shown[index - _first] : null;

    /// <summary>Gives the container its length and puts the cells in view where they belong now.</summary>
    protected void PlaceShown()
    {
        if (IsVertical) Container.SetHeight(Places.Length);
        else Container.SetWidth(Places.Length);
        for (var i = 0; i < _shown.Count; i++) Place(_shown[i], _first + i);
    }

    protected void PlaceAcross(TCell cell)
    {
        var (axis, breadth) = IsVertical ? (Axis.Horizontal, Container.Width) : (Axis.Vertical, Container.Height);
        RectOf(cell).PlaceInLayout(axis, Margin.Start, breadth - Margin.Start - Margin.End);
    }

    /// <summary>This scroll position, with the other axis as it is.</summary>
    protected Vector2 At(float position) => IsVertical ? View.Position with { Y = position } : View.Position with { X = position };

    /// <summary>Room beside the cells, across the list.</summary>
    protected virtual (float Start, float End) Margin => (0, 0);

    /// <summary>Cells were added or removed before the ones in view.</summary>
    protected void MoveIndexes(int by) => _first += by;

    protected void GiveBackFrom(int index)
    {
        while (_shown.Count > 0 && LastShown >= index) GiveBackAt(_shown.Count - 1);
    }

    protected void GiveBackAll() => GiveBackFrom(int.MinValue);

    /// <summary>Gives back the cells that left the view and takes those that came into it.</summary>
    protected void ShowVisible()
    {
        if (_isShowing || !IsActiveAndEnabled) return;

        _isShowing = true;
        try
        {
            LeaveOut();
            FillIn();
        }
        finally
        {
            _isShowing = false;
        }
    }

    private void Place(TCell cell, int index)
    {
        PlaceAcross(cell);
        RectOf(cell).PlaceInLayout(IsVertical ? Axis.Vertical : Axis.Horizontal, StartOf(index), SizeOf(index));
    }

    private void LeaveOut()
    {
        while (_shown.Count > 0 && StartOf(_first) + SizeOf(_first) <= ScrollPosition) GiveBackAt(0);
        while (_shown.Count > 0 && StartOf(LastShown) >= ScrollPosition + VisibleLength) GiveBackAt(_shown.Count - 1);
    }

    /// <summary>Taking a cell can change its size and so what else is in view; places are read anew after each.</summary>
    private void FillIn()
    {
        if (NumberOfCells == 0 || VisibleLength <= 0) return;

        if (_shown.Count == 0)
        {
            var index = IndexAt(ScrollPosition);
            if (StartOf(index) >= ScrollPosition + VisibleLength || StartOf(index) + SizeOf(index) <= ScrollPosition) return;

            _first = index;
            Show(index, 0);
        }

        while (_shown.Count > 0 && LastShown < HighestIndex && StartOf(LastShown + 1) < ScrollPosition + VisibleLength)
            Show(LastShown + 1, _shown.Count);
        while (_shown.Count > 0 && _first > LowestIndex && StartOf(_first - 1) + SizeOf(_first - 1) > ScrollPosition) Show(_first - 1, 0);
    }

    private void Show(int index, int place)
    {
        var cell = Take(index);
        _first = place == 0 ? index : _first;
        _shown.Insert(place, cell);
        RectOf(cell).SiblingIndex = place;
        Place(cell, index);
        OnShown(cell, index);
    }

    /// <summary>A cell with its content has come into view.</summary>
    protected virtual void OnShown(TCell cell, int index) { }

    private void GiveBackAt(int place)
    {
        var cell = _shown[place];
        _shown.RemoveAt(place);
        if (place == 0) _first++;
        GiveBack(cell);
    }
}

internal interface IStaleList
{
    void Renew();
}

/// <summary>Lists that must look at their cells again once the layout of a frame stands.</summary>
internal sealed class StaleLists
{
    private const int MAX_ROUNDS = 4;

    private HashSet<IStaleList> _waiting = new(ReferenceEqualityComparer.Instance);
    private HashSet<IStaleList> _inWork = new(ReferenceEqualityComparer.Instance);

    public StaleLists() => World.Current.Frame.Add(FramePhase.FinalLayout, RenewAll);

    public void Add(IStaleList list) => _waiting.Add(list);

    private void RenewAll()
    {
        for (var round = 0; round < MAX_ROUNDS && _waiting.Count > 0; round++)
        {
            (_inWork, _waiting) = (_waiting, _inWork);
            foreach (var list in _inWork) Guarded.Run(list, static each => each.Renew());
            _inWork.Clear();
            LayoutQueue.RebuildAll();
        }
    }
}
