namespace UIManaging.Pages.LevelEditor;

/// <summary>What the level editor is busy with; each control knows in which states it shows.</summary>
public enum LevelEditorState
{
    None = 0,
    TemplateSetup = 50,
    Dressing = 75,
    Default = 100,
    Recording = 150,
    Preview = 200,
    AssetSelection = 300,
    PurchasableAssetSelection = 325,
    Wardrobe = 340,
    SongSelection = 350,
    ShoppingCart = 400,
    FocusCharacterSelection = 450,
}
