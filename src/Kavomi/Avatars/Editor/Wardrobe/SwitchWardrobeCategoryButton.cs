using Modules.WardrobeManaging;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>Leads to one category of the wardrobe, whatever type the panel shows; useless, and dimmed, while that is open.</summary>
public sealed class SwitchWardrobeCategoryButton : Component
{
    [Expected] private Button _button = null!;
    [Expected] private WardrobeCategoryData _categoryData = null!;
    [Expected] private WardrobePanelUIBase _wardrobePanel = null!;

    protected override void OnCreated() =>
        _button.OnClick += () => _wardrobePanel.SwitchCategory(_categoryData.CategoryId, _categoryData.SubCategoryId);

    protected override void OnEnabled()
    {
        _wardrobePanel.SubCategorySelected += RefreshState;
        RefreshState(0);
    }

    protected override void OnDisabled() => _wardrobePanel.SubCategorySelected -= RefreshState;

    private void RefreshState(long subCategoryId) => _button.Interactable = _wardrobePanel.CurrentCategory?.Id != _categoryData.CategoryId;
}
