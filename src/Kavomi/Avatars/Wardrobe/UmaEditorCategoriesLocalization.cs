namespace UIManaging.Localization;

public sealed class UmaEditorCategoriesLocalization : LocalizedTexts
{
    public string FavouriteOutfitsTab => Text();
    public string RecentOutfitsTab => Text();
}
