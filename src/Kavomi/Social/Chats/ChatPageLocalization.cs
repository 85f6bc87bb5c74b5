/*
 * Gives the texts for replying, failed sending or opening, and deleting; ReplyToTitleFormat is
 * filled with the author's name as {0}.
 */
namespace UIManaging.Localization;

public sealed class ChatPageLocalization : LocalizedTexts
{
    public string ReplyToTitleFormat => Text();
    public string SendFailed => Text();
    public string OpenFailed => Text();
    public string NotMember => Text();
    public string DeleteTitle => Text();
    public string DeleteDescription => Text();
    public string DeleteCancel => Text();
    public string DeleteConfirm => Text();
}
