/*
 * Makes sample configurations of the chat popups for the gallery, all built from fixed, made-up
 * data around one group chat with four members.
 */
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Chat;
using UIManaging.PopupSystem.Configurations;

namespace Kavomi.Gallery;

internal sealed class ChatGallerySamples : IGallerySamples
{
    public IEnumerable<PopupConfiguration> CreatePopups()
    {
        // The ids run from 0 to 3 and equal the indexes. The samples below use members[1] and the
        // ids 1 and 2, so a shorter range would break them.
        List<GroupShortInfo> members =
            [.. Enumerable.Range(0, 4).Select(id => new GroupShortInfo { Id = id, Nickname = GalleryPeople.NameOf(id) })];
        // An end at DateTime.MaxValue is what DescribeMute words as muted forever.
        var chat = new ChatInfo { Id = 1, Title = "Rooftop plans", Type = ChatType.Group, Members = members, MutedUntilTime = DateTime.MaxValue };
        return
        [
            new StartChatPopupConfiguration(null),
            new AddMembersPopupConfiguration(chat.Id, [1, 2], null),
            new ConfirmAddMembersPopupConfiguration(null, null),
            new ChatSettingsPopupConfiguration(chat, 20, null),
            new ChatChangeNamePopupConfiguration(chat.Id, [1, 2], null),
            new ChatUserInfoPopupConfiguration(members[1], null),
            new ReportMessagePopupConfiguration(chat.Id, 1),
        ];
    }
}
