/*
 * Supplies the message for an event that could not be loaded.
 */
namespace UIManaging.Localization;

public sealed class PostRecordEditorLocalization : LocalizedTexts
{
    public string ClipNotLoaded => Text();
}
