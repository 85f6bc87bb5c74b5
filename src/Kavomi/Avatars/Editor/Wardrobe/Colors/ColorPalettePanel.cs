/*
 * Shows a short row of swatches for one shared colour and passes their taps on. UpdateColorsList
 * replaces the swatches with new copies of the template, which stay unmarked until
 * UpdateSelections is called. A separate button raises ColorButtonClicked.
 */
using Extensions;
using Modules.WardrobeManaging;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>The first few colours of a sub-category, and the button that leads to all.</summary>
public sealed class ColorPalettePanel : BaseWardrobePanelUIHolder
{
    [Expected] private RectTransform _holder = null!;
    [Expected] private ColorItem _itemTemplate = null!;
    [Expected] private Button _palletButton = null!;
    [Optional] private int _maxItemsCount = 7;

    private List<ColorItem> _colorItems = [];

    public event Action<string, Color32>? ColorPicked;
    public event Action? ColorButtonClicked;

    public void UpdateColorsList(long sharedColorId)
    {
        Clear();
        // The lambda reads ColorPicked at the moment of the tap, so handlers added after the
        // swatches were made are called too.
        if (ClothesCabinet.GetUmaSharedColor(sharedColorId) is { } sharedColor)
            _colorItems = _itemTemplate.CopyFor(sharedColor, _maxItemsCount, _holder, (name, color) => ColorPicked?.Invoke(name, color));
        else Log.Warning($"Uma color with Id {sharedColorId} not found in Start Pack");
    }

    public void UpdateSelections(IReadOnlyDictionary<string, Color32> selectedColors) =>
        _colorItems.ForEach(item => item.UpdateSelection(selectedColors));

    public override void Clear() => DestroyAll(_colorItems);

    protected override void OnCreated() => _palletButton.OnClick += () => ColorButtonClicked?.Invoke();
}
