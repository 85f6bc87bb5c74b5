/*
 * Supplies the captions of two outfit tabs, each through Text().
 */
namespace UIManaging.Localization;

public sealed class UmaEditorCategoriesLocalization : LocalizationMapping
{
    public string FavouriteOutfitsTab => Text();
    public string RecentOutfitsTab => Text();
}
