namespace Engine.UI;

/// <summary>One cell of a recycled list. The list copies it from a template and binds it to ever new data.</summary>
public class CellView : Component
{
    /// <summary>Which entry the cell shows; -1 while it waits to be used again.</summary>
    public int DataIndex { get; internal set; } = -1;

    /// <summary>Like the data index, but goes on counting when a looping list begins anew.</summary>
    public int CellIndex { get; internal set; } = -1;

    public bool IsInView => DataIndex >= 0;

    public RectTransform Rect => (RectTransform)Transform;

    internal CellView? Template { get; set; }

    /// <summary>The data behind the cell changed in place. Cells that can show this without being bound again do it here.</summary>
    public virtual void RefreshCellView() { }
}

/// <summary>Tells a recycled list what it shows.</summary>
public interface ICellSource
{
    int GetNumberOfCells(RecyclingScroller scroller);

    /// <summary>The length of a cell in the direction of the list.</summary>
    float GetCellViewSize(RecyclingScroller scroller, int dataIndex);

    /// <summary>Asks the scroller for a cell of some template and fills it.</summary>
    CellView GetCellView(RecyclingScroller scroller, int dataIndex, int cellIndex);
}
