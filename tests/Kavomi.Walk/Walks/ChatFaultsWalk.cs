/*
 * Walks two users through a chat in which things fail. In sunny's visit a word is refused, the
 * server stops just before a message is sent, an oversized text is posted, and a half-written text
 * has to survive a trip to another chat; in robin's visit he blocks sunny and then tries to write.
 * BeRefused and LoseServer type into the field that has the cursor, so Run taps MessageInput
 * before it calls them.
 */
using UIManaging.Pages.Chats;
using UIManaging.PopupSystem.Popups.ChatSettings;

namespace Kavomi.Walk;

/// <summary>The server refuses, goes away and comes back, and the partner blocks: nothing is lost or sent twice.</summary>
internal sealed class ChatFaultsWalk : Walk
{
    /// <summary>
    /// Mixes markup, Hebrew letters and a right-to-left override that is not closed. One copy has
    /// 43 characters, so the twelve that are sent make 516.
    /// </summary>
    private const string WALL = "<size=300>THE <b>wall</b></size> שלום \u202Eabc ";

    protected override void Run()
    {
        VisitAs("sunny", user =>
        {
            var chats = new ChatUser(user);
            chats.OpenInbox();
            chats.Open("robin");
            user.Tap(Target.Named("MessageInput"));
            BeRefused(user);
            LoseServer(user, chats);

            user.Type(string.Concat(Enumerable.Repeat(WALL, 12)));
            user.PressEnter();
            user.WaitFor<UserMessageView>(view => view.ContextData?.ChatMessage.Text.Contains("wall") == true);
            user.TakePicture("wall-of-text");

            user.Type("not sent yet");
            user.GoBack();
            chats.Open("Friday trio");
            Expect(!user.Sees("not sent yet"), "an empty field in another chat");
            user.GoBack();
            chats.Open("robin");
            user.WaitFor("not sent yet");
        });

        VisitAs("robin", user =>
        {
            var chats = new ChatUser(user);
            chats.OpenInbox();
            chats.Open("sunny");
            user.Tap(Target.Named("Options"));
            user.Tap<ChatMemberView>(row => row.ContextData?.UserInfo.Nickname == "sunny");
            user.TakePicture("member");
            user.Tap(Target.Named("Block"));
            user.Tap("Block");
            user.WaitUntilGone(Target.Of<ChatMemberView>());
            user.Tap(Target.Named("MessageInput"));
            user.Type("still there?");
            user.PressEnter();
            user.WaitFor("You can't write to this person");
            user.TakePicture("blocked");
        });
    }

    private static void BeRefused(User user)
    {
        user.Type("forbiddenword");
        user.PressEnter();
        user.WaitFor("That isn't friendly enough. Try other words");
        user.TakePicture("refused");
        // The refused text has to be back in the field, because the next line erases exactly its
        // 13 characters.
        user.WaitFor("forbiddenword");
        user.Erase("forbiddenword".Length);
    }

    private static void LoseServer(User user, ChatUser chats)
    {
        user.ExpectErrors("Unable to load chat messages");
        user.Type("can you hear me?");
        user.StopServer();
        user.PressEnter();
        user.WaitFor("Something went wrong. Try sending again");
        user.TakePicture("no-server");
        // Each round presses Enter again without retyping, so this succeeds only if the field kept
        // the text through the failure.
        user.WaitUntil(() =>
        {
            user.PressEnter();
            user.Watch(1);
            return chats.Messages.Any(item => item.ChatMessage.Text == "can you hear me?");
        }, "the message");
        // Leaves time for a late duplicate to arrive; counting at once could miss it.
        user.Watch(3);
        Expect(chats.Messages.Count(item => item.ChatMessage.Text == "can you hear me?") == 1, "the message once");
    }
}
