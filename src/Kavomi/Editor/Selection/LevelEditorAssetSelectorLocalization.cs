/*
 * Offers the texts of the asset selector as properties: placeholders for empty searches, tab
 * titles and messages. Each read calls Text() again, so this class keeps no text itself.
 */
namespace UIManaging.Localization;

public sealed class LevelEditorAssetSelectorLocalization : LocalizedTexts
{
    public string AssetSearchEmptyPlaceholder => Text();
    public string FriendCharacterSearchEmptyPlaceholder => Text();
    public string OutfitSearchEmptyPlaceholder => Text();
    public string MyCharactersTab => Text();
    public string FriendsTab => Text();
    public string StarsTab => Text();
    public string NoCharacterAccessFormat => Text();
    public string CastFull => Text();
    public string LoadingFailed => Text();
    public string UnsupportedFileFormat => Text();
}
