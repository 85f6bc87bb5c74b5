/*
 * Feeds recycling scrollers with sample cells: numbered people in GalleryList, five equal cards in
 * GalleryCards. Each sets itself as the scroller's source in OnCreated and then answers its
 * questions about count, size and cell. Portraits are drawn as textures, and the component that
 * had them drawn destroys them.
 */
namespace Kavomi.Gallery;

/// <summary>A very long list of people, to see how lists feel under the finger.</summary>
public sealed class GalleryList : Component, ICellSource
{
    private const int PORTRAITS = 56;

    [Expected] private RecyclingScroller _scroller = null!;
    [Expected] private GalleryRow _row = null!;
    [Optional] private int _count = 10_000;

    private Texture[] _portraits = [];

    public int GetNumberOfCells(RecyclingScroller scroller) => _count;

    /// <summary>
    /// All rows are as high as the template, so no row has to be built to learn its size.
    /// </summary>
    public float GetCellViewSize(RecyclingScroller scroller, int dataIndex) => _row.Rect.Height;

    public CellView GetCellView(RecyclingScroller scroller, int dataIndex, int cellIndex)
    {
        // The row may have been used for another person before, so Show sets all that it displays.
        var row = scroller.GetCellView(_row);
        // The portraits repeat after 56 people: index 57 shows portrait 1 and the number 58.
        row.Show(dataIndex + 1, GalleryPeople.NameOf(dataIndex), GalleryPeople.HobbyOf(dataIndex), _portraits[dataIndex % PORTRAITS]);
        return row;
    }

    protected override void OnCreated()
    {
        // Drawn before the source is set, because GetCellView picks from this array and would fail
        // on an empty one.
        _portraits = [.. Enumerable.Range(0, PORTRAITS).Select(GalleryPeople.DrawPortrait)];
        _scroller.Source = this;
    }

    protected override void OnDestroyed()
    {
        foreach (var portrait in _portraits) portrait.Destroy();
    }
}

/// <summary>One person in the list.</summary>
public sealed class GalleryRow : CellView
{
    [Expected] private Label _name = null!;
    [Expected] private Label _hobby = null!;
    [Expected] private RawImage _portrait = null!;

    /// <summary>
    /// The number is written with grouped digits in the current culture, so 1234 becomes "1,234" in
    /// English.
    /// </summary>
    public void Show(int number, string name, string hobby, Texture portrait)
    {
        (_name.Text, _hobby.Text) = (name, $"{number:N0} · {hobby}");
        _portrait.Texture = portrait;
    }
}

/// <summary>Gives a portrait in the gallery a face.</summary>
public sealed class GalleryPortrait : Component
{
    [Expected] private RawImage _picture = null!;
    [Optional] private int _number;

    /// <summary>
    /// The texture is drawn for this component alone, so OnDestroyed can destroy it without taking
    /// it from another.
    /// </summary>
    protected override void OnCreated() => _picture.Texture = GalleryPeople.DrawPortrait(_number);

    protected override void OnDestroyed() => _picture.Texture?.Destroy();
}

/// <summary>Cards that are swiped one by one.</summary>
public sealed class GalleryCards : Component, ICellSource
{
    [Expected] private RecyclingScroller _scroller = null!;
    [Expected] private CellView _card = null!;

    public int GetNumberOfCells(RecyclingScroller scroller) => 5;

    public float GetCellViewSize(RecyclingScroller scroller, int dataIndex) => _card.Rect.Width;

    /// <summary>
    /// The index is not used, since all cards look the same.
    /// </summary>
    public CellView GetCellView(RecyclingScroller scroller, int dataIndex, int cellIndex) => scroller.GetCellView(_card);

    protected override void OnCreated() => _scroller.Source = this;
}
