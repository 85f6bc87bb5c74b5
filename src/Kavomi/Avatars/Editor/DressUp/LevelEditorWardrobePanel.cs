using Modules.WardrobeManaging;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>The wardrobe panel of the dress-up view. It has no tabs: its host says which type of category it shows.</summary>
public sealed class LevelEditorWardrobePanel : WardrobePanelUIBase
{
    public override void Show()
    {
        SwitchCategoryType(ClothesCabinet.CategoryTypes.First(type => type.Id == StartCategoryTypeId), StartCategoryId);
        base.Show();
    }
}
