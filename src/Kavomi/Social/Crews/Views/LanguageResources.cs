/*
 * Maps language ids to emoji through a list filled in as data.
 */
namespace UIManaging.Pages.Crews;

/// <summary>The emoji beside the name of a crew's language.</summary>
public sealed class LanguageResources : DataAsset
{
    [Expected] public List<LanguageEmojiMapping> LanguageToEmojiMapping { get; set; } = [];

    /// <summary>
    /// The first entry with the id wins; a null or unlisted id gives an empty string, so callers
    /// need no check.
    /// </summary>
    public string FindEmoji(long? languageId) => LanguageToEmojiMapping.Find(entry => entry.LanguageId == languageId)?.LanguageEmoji ?? "";
}

public sealed class LanguageEmojiMapping
{
    [Expected] public long LanguageId { get; set; }

    [Expected] public string LanguageEmoji { get; set; } = "";
}
