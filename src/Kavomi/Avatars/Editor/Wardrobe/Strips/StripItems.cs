/*
 * Holds the three kinds of toggle tile used to move through the wardrobe: category, sub-category
 * and category type. In each, Setup fills the tile from its entity and ties Selected to the
 * toggle, and the change of selection then recolours the tile.
 */
using Ravura.Models.ClientServer.StartPack.Metadata;
using UIManaging.Localization;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>A category in its strip. With an icon in place of a picture it loads no thumbnail.</summary>
public sealed class CategoryItem : ImagedWardrobeUIItem<WardrobeCategory>
{
    [Expected] private Label _name = null!;
    [Expected] private Color _selectedColor;
    [Expected] private Color _unselectedColor;

    [Inject] private UmaEditorCategoriesLocalization _localization = null!;

    [Expected] public Toggle Toggle { get; set; } = null!;

    protected override bool IsNew => Entity.HasNew;

    public override void Setup(WardrobeCategory entity)
    {
        base.Setup(entity);
        _name.Text = _localization.GetLocalized(entity.Name);
        // Setup adds a handler on each call, so a tile is meant to be set up once, right after it
        // is made.
        Toggle.OnValueChanged += isOn => Selected = isOn;
        Selected = false;
    }

    /// <summary>
    /// Picture and name get the same colour in one assignment, so they cannot drift apart.
    /// </summary>
    protected override void ChangeSelectionVisual() => Thumbnail.Color = _name.Color = Selected ? _selectedColor : _unselectedColor;
}

public sealed class SubCategoryItem : TextWardrobeUIItem<WardrobeSubCategory>
{
    [Expected] public Toggle Toggle { get; set; } = null!;

    protected override bool IsNew => Entity.HasNew;

    public override void Setup(WardrobeSubCategory entity)
    {
        base.Setup(entity);
        Toggle.OnValueChanged += isOn => Selected = isOn;
        Selected = false;
    }
}

/// <summary>The tab of a category type.</summary>
public sealed class CategoryTypeToggle : TextWardrobeUIItem<WardrobeCategoryType>
{
    [Expected] private Icon _image = null!;

    /// <summary>The icon of each type, from the one with id 1 on.</summary>
    [Expected] private string[] _imageById = [];

    [Expected] public Toggle Toggle { get; set; } = null!;

    public WardrobeCategoryType CategoryType => Entity;

    public override void Setup(WardrobeCategoryType entity)
    {
        base.Setup(entity);
        // Id 1 takes entry 0 and id 3 takes entry 2. An id of 0 or one past the end finds nothing,
        // and the icon keeps the symbol it already has.
        _image.Symbol = _imageById.ElementAtOrDefault((int)entity.Id - 1) ?? _image.Symbol;
        Toggle.OnValueChanged += isOn => Selected = isOn;
        Selected = false;
    }

    protected override void ChangeSelectionVisual()
    {
        // The base goes first, so that the icon copies the text colour that belongs to the new
        // selection.
        base.ChangeSelectionVisual();
        _image.Color = TextColor;
    }
}
