using Navigation.Args;
using Navigation.Bar;
using UIManaging.Pages.Chats;

namespace Kavomi.Walk;

/// <summary>Two users write to each other, with a reply and a like.</summary>
internal sealed class ChatWalk : Walk
{
    private const string QUESTION = "Dance tonight?";

    protected override void Run()
    {
        VisitAs("sunny", user =>
        {
            OpenChatWith(user, "robin");
            WaitForMessage(user, "excuses 👟");
            user.Tap(Target.Named("MessageInput"));
            Send(user, QUESTION);
            user.TakePicture("sent");

            user.Tap<UIManaging.Common.UserProfileButton>(button => button.GetComponentInParent<UserMessageView>() is
                { ContextData.ChatMessage.Text: "excuses 👟" });
            user.WaitForPage(PageId.UserProfile);
            user.WaitFor<SendMessageButton>(button => button.IsInitialized);
            user.Tap<SendMessageButton>();
            user.WaitForPage(PageId.ChatPage);
            WaitForMessage(user, QUESTION);
        });

        VisitAs("robin", user =>
        {
            OpenChatWith(user, "sunny");
            var question = WaitForMessage(user, QUESTION);
            var questionId = question.ContextData!.ChatMessage.Id;
            user.Tap(Target.Named("Like").Inside(question));
            user.Tap(Target.Named("Bubble").Inside(question));
            user.WaitFor("Replying to sunny");
            var answer = Send(user, "Sure!").ContextData!.ChatMessage;
            Expect(answer.ReplyToMessage?.Id == questionId, "a reply to the question");
            user.TakePicture("reply");
            user.GoBack();
            user.WaitForPage(PageId.Inbox);
        });
    }

    private static void OpenChatWith(User user, string name)
    {
        user.Tap<NavBarInboxButton>();
        user.WaitForPage(PageId.Inbox);
        user.WaitFor<ChatItemView>();
        user.TakePicture("inbox");
        user.Tap<ChatItemView>(row => row.ContextData?.Title == name);
        user.WaitForPage(PageId.ChatPage);
    }

    private static UserMessageView Send(User user, string text)
    {
        user.Type(text);
        user.PressEnter();
        return WaitForMessage(user, text);
    }

    private static UserMessageView WaitForMessage(User user, string text) =>
        user.WaitFor<UserMessageView>(view => view.ContextData?.ChatMessage.Text == text);
}
