/*
 * Texts of the share popup, each looked up by Text() whenever it is read.
 */
namespace UIManaging.Localization;

public sealed class ShareToPopupLocalization : LocalizedTexts
{
    public string FriendsCategory => Text();

    public string ChatsCategory => Text();

    public string DoneButton => Text();

    public string SendButton => Text();
}
