/*
 * Holds the tab titles and field placeholders that DiscoverySearchView sets as its tabs change;
 * the default placeholder stands while no tab is open, and the Sounds texts belong to the
 * Templates tab.
 */
namespace UIManaging.Localization;

/// <summary>"Sounds" are templates here.</summary>
public sealed class DiscoveryPageLocalization : LocalizedTexts
{
    public string UsersSearchTab => Text();
    public string SoundsSearchTab => Text();
    public string HashtagsSearchTab => Text();
    public string CrewsSearchTab => Text();
    public string DefaultSearchInputPlaceholder => Text();
    public string UsersSearchInputPlaceholder => Text();
    public string SoundsSearchInputPlaceholder => Text();
    public string HashtagsSearchInputPlaceholder => Text();
    public string CrewsSearchInputPlaceholder => Text();
    public string SoundUsedCounterTextFormat => Text();
}
