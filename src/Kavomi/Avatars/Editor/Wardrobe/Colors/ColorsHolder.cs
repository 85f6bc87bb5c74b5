/*
 * Fills a grid with every colour of the shared colour that a sub-category names, and relays taps
 * through ColorPicked. ShowColorsForSubCategory makes new swatches, so UpdateSelections has to
 * follow it to mark the chosen one.
 */
using Extensions;
using Modules.WardrobeManaging;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>The picker with all colours of a sub-category.</summary>
public sealed class ColorsHolder : BaseWardrobePanelUIHolder
{
    [Expected] private RectTransform _colorsGrid = null!;
    [Expected] private ColorItem _itemTemplate = null!;

    private List<ColorItem> _items = [];

    public event Action<string, Color32>? ColorPicked;

    public void ShowColorsForSubCategory(WardrobeSubCategory targetSubCategory)
    {
        Clear();
        // A sub-category without a shared colour, or with an id that the cabinet does not know,
        // adds no swatches and logs nothing here.
        if (targetSubCategory.UmaSharedColorId is { } id && ClothesCabinet.GetUmaSharedColor(id) is { } sharedColor)
            _items = _itemTemplate.CopyFor(sharedColor, int.MaxValue, _colorsGrid, (name, color) => ColorPicked?.Invoke(name, color));
    }

    public void UpdateSelections(IReadOnlyDictionary<string, Color32> selectedColors) =>
        _items.ForEach(item => item.UpdateSelection(selectedColors));

    public override void Clear() => DestroyAll(_items);
}
