using Modules.WardrobeManaging;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>
/// Leads to one category of the wardrobe, whatever type the panel shows, and is lit while that is open. It goes where there is nothing in
/// the category for the character.
/// </summary>
public sealed class SwitchWardrobeCategoryButton : Component
{
    [Expected] private Button _button = null!;
    [Expected] private Image _ground = null!;
    [Expected] private WardrobeCategoryData _categoryData = null!;
    [Expected] private WardrobePanelUIBase _wardrobePanel = null!;

    /// <summary>Lit for every category of its type: the others have no button of their own.</summary>
    [Optional] private bool _standsForType;

    private Color _unlitColor;

    protected override void OnCreated()
    {
        _unlitColor = _ground.Color;
        _button.DisabledColor = Color.WHITE;
        _button.OnClick += () => _wardrobePanel.SwitchCategory(_categoryData.CategoryId, _categoryData.SubCategoryId);
        _wardrobePanel.SubCategorySelected += RefreshState;
    }

    protected override void OnEnabled() => RefreshState(0);

    protected override void OnDestroyed() => _wardrobePanel.SubCategorySelected -= RefreshState;

    private void RefreshState(long subCategoryId)
    {
        var (own, open) = (_wardrobePanel.GetWardrobeCategoryById(_categoryData.CategoryId), _wardrobePanel.CurrentCategory);
        var isOpen = open is not null
            && (open == own || _standsForType && open.WardrobeCategoryTypeId == own?.WardrobeCategoryTypeId);
        _button.Interactable = open is null || open != own;
        SceneObject.SetActive(open is null || own is not null);
        _ground.Color = isOpen ? Look.Current.GetColor("grape") : _unlitColor;
    }
}
