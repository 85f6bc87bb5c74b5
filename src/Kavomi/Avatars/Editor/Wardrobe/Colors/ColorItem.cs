/*
 * Turns a shared colour into a set of swatches and reports taps on them. A panel calls CopyFor on
 * its template, which clones it for each colour, fills the clones through Setup and subscribes the
 * panel's callback to ItemSelected. The panel later passes the chosen colours to UpdateSelection,
 * and the Selected setter of UIItem redraws the mark.
 */
using Extensions;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>One swatch. A clear one leaves a garment in the colours that it was made in.</summary>
public sealed class ColorItem : UIItem
{
    [Expected] private Button _button = null!;
    [Expected] private Image _colorImage = null!;
    [Expected] private SceneObject _selectionImage = null!;
    [Expected] private SceneObject _originalMark = null!;

    public event Action<string, Color32>? ItemSelected;

    public string ColorName { get; private set; } = "";
    public Color32 Color { get; private set; }

    /// <summary>Makes a copy of this template for each of the colours.</summary>
    public List<ColorItem> CopyFor(UmaSharedColor sharedColor, int maxCount, Transform parent, Action<string, Color32> onSelected) =>
    [
        .. sharedColor.Colors.Take(maxCount).Select(value =>
        {
            var item = SceneObject.Copy(parent).GetComponent<ColorItem>()!;
            item.Setup(sharedColor.Name, default(Color32).ConvertFromIntColor(value));
            item.ItemSelected += onSelected;
            return item;
        }),
    ];

    public void Setup(string colorName, Color32 color)
    {
        (ColorName, Color, _colorImage.Color) = (colorName, color, color);
        // Alpha 0 is what makes a swatch count as clear; an alpha of 1 already hides the mark.
        _originalMark.SetActive(color.A == 0);
    }

    public void UpdateSelection(IReadOnlyDictionary<string, Color32> selectedColors)
    {
        // Swatches of one shared colour carry the same ColorName, so only the colour tells them
        // apart. Without an entry for that name Selected keeps its value.
        if (selectedColors.TryGetValue(ColorName, out var selected)) Selected = selected == Color;
    }

    protected override void OnCreated() => _button.OnClick += () => ItemSelected?.Invoke(ColorName, Color);

    protected override void ChangeSelectionVisual() => _selectionImage.SetActive(Selected);
}
