/*
 * Offers the localized texts of the music page as properties, each of which asks for its text anew
 * whenever it is read.
 */
namespace UIManaging.Localization;

public sealed class MusicGalleryLocalization : LocalizedTexts
{
    /// <summary>
    /// The calls to Text() pass no argument and differ only in the property they come from, so
    /// treat a rename as a possible change of the text that is found.
    /// </summary>
    public string MoodsCategoryHeader => Text();
    public string UploadsCategoryHeader => Text();
    public string FavoritesCategoryHeader => Text();
    public string UploadsPublicSoundsTab => Text();
    public string UploadsMySoundsTab => Text();
    public string UserSoundSettingsHeader => Text();
    public string UserSoundSettingsErrorMessage => Text();
    public string UserSoundSettingsNotUniqueErrorMessage => Text();
    public string SearchTrendingTab => Text();
    public string SearchMoodTab => Text();
    public string SearchUserSoundsTab => Text();
    public string SearchCommercialTab => Text();
    public string AllSounds => Text();
    public string CommercialSounds => Text();
    public string StartFrom => Text();
    public string PlaybackFailedMessage => Text();
    public string FavoriteAddedMessage => Text();
    public string FavoriteRemovedMessage => Text();
    public string FavoriteFailedMessage => Text();
    public string UsageCount => Text();
    public string SingleUsageCount => Text();
}
