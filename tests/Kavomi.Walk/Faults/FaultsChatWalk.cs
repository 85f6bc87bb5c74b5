using Navigation.Args;
using UIManaging.Pages.Chats;

namespace Kavomi.Walk;

internal sealed class FaultsChatWalk : FaultSearch
{
    private int _messages;

    protected override Deed[] PlanDeeds(User user)
    {
        var chats = new ChatUser(user);
        return
        [
            new Deed("open the inbox", chats.OpenInbox, () => user.Pages!.IsCurrentPage(PageId.Inbox) && user.Sees("robin"))
            {
                Prepare = () => new RandomUser(user).ReturnToFeed(),
            },
            new Deed("send a message", () => Send(user), () => chats.Messages.Any(item => item.ChatMessage.Text == Text)) { Prepare = OpenChat },
        ];

        void OpenChat()
        {
            _messages++;
            if (user.Pages!.IsCurrentPage(PageId.ChatPage)) return;

            new RandomUser(user).ReturnToFeed();
            chats.OpenInbox();
            chats.Open("robin");
        }
    }

    private string Text => $"Message {_messages}";

    private void Send(User user)
    {
        user.Tap(Target.Named("MessageInput"));
        if (!user.Sees(Text)) user.Type(Text);
        user.PressEnter();
    }
}
