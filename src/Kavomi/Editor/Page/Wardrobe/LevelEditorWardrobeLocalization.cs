/*
 * Supplies the messages with which LevelEditorPageWardrobeHelper reports opening and saving.
 */
namespace UIManaging.Localization;

public class LevelEditorWardrobeLocalization : LocalizedTexts
{
    public string OpeningFailed => Text();
    public string SavingFailed => Text();
    public string FavouriteSaved => Text();
}
