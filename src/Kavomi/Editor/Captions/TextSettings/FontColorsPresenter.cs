/*
 * Offers caption text colours as a scrolling row and reports the one the user taps. Initialize
 * marks the starting colour and makes the presenter the scroller's source; the scroller then asks
 * it for cells, each set up with a model and a callback. A tap travels from the cell through that
 * callback to the presenter, which moves the mark, refreshes the row and raises ColorPicked, which
 * also sets off the haptic feedback. The selection lives in the models, not in the cells, so a
 * cell can be reused for another colour.
 */
using Extensions;
using Modules.AssetsStoraging.Core;
using Modules.Haptics;

namespace UIManaging.Pages.PostRecordEditor.Captions;

public sealed class FontColorModel(Color color)
{
    public Color Color => color;

    /// <summary>
    /// Only exact white gets a black check mark; any other colour gets a white one.
    /// </summary>
    public Color CheckmarkColor => color == Color.WHITE ? Color.BLACK : Color.WHITE;

    public bool IsSelected { get; set; }
}

/// <summary>The row of text colours that the server offers.</summary>
public sealed class FontColorsPresenter : Component, ICellSource
{
    [Expected] private RecyclingScroller _scroller = null!;
    [Expected] private FontColorView _cellTemplate = null!;

    [Inject] private IMetadataProvider _metadata = null!;

    public event Action<Color>? ColorPicked;

    /// <summary>
    /// Built at the first use and then kept, so the start pack must be loaded by then, and later
    /// changes to it do not reach the row.
    /// </summary>
    private FontColorModel[] Models => field ??= CreateModels();

    /// <summary>A colour that is not on offer leaves all unmarked; none marks the first.</summary>
    public void Initialize(string? selectedColorHex)
    {
        // The mark is set without raising ColorPicked, and before the reload, because cells read
        // IsSelected while they are set up.
        Select(string.IsNullOrEmpty(selectedColorHex)
            ? Models.FirstOrDefault()
            : Array.Find(Models, model => model.Color == selectedColorHex.HexToColor()));
        _scroller.Source = this;
        _scroller.ReloadData();
    }

    public int GetNumberOfCells(RecyclingScroller scroller) => Models.Length;

    public float GetCellViewSize(RecyclingScroller scroller, int dataIndex) => _cellTemplate.Rect.Width;

    public CellView GetCellView(RecyclingScroller scroller, int dataIndex, int cellIndex)
    {
        var cell = scroller.GetCellView(_cellTemplate);
        cell.Setup(Models[dataIndex], OnColorPicked);
        return cell;
    }

    private FontColorModel[] CreateModels()
    {
        var colors = _metadata.MetadataStartPack!.CaptionMetadata?.Colors ?? [];
        return [.. colors.Select(color => new FontColorModel(color.ColorPairs[0].Font.HexToColor()))];
    }

    private void OnColorPicked(FontColorModel model)
    {
        Select(model);
        _scroller.RefreshActive();
        ColorPicked?.Invoke(model.Color);
    }

    private void Select(FontColorModel? selected)
    {
        // Models are compared by reference, so at most one is marked even if a colour is offered
        // twice, and null clears them all.
        foreach (var model in Models) model.IsSelected = model == selected;
    }
}

public sealed class FontColorView : CellView
{
    [Expected] private Button _button = null!;
    [Expected] private Image _image = null!;
    [Expected] private Icon _checkMarkImage = null!;

    private Action<FontColorModel>? _onSelected;

    public FontColorModel Model { get; private set; } = null!;

    public void Setup(FontColorModel model, Action<FontColorModel> onSelected)
    {
        (Model, _onSelected) = (model, onSelected);
        (_image.Color, _checkMarkImage.Color) = (model.Color, model.CheckmarkColor);
        RefreshCellView();
    }

    public override void RefreshCellView() => _checkMarkImage.SetActive(Model.IsSelected);

    /// <summary>
    /// The handler is attached once and reads the current Model, so setting the cell up again does
    /// not stack handlers. A tap on the marked colour does nothing.
    /// </summary>
    protected override void OnCreated() => _button.OnClick += () =>
    {
        if (!Model.IsSelected) _onSelected?.Invoke(Model);
    };
}

public sealed class ColorPickingHapticFeedback : EventBasedHapticFeedback<FontColorsPresenter>
{
    protected override void Subscribe() => Source.ColorPicked += OnColorPicked;

    protected override void Unsubscribe() => Source.ColorPicked -= OnColorPicked;

    private void OnColorPicked(Color color) => PlayFeedback();
}
