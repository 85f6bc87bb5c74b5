using System.Numerics;
using Engine.UI;
using Navigation.Args;
using Navigation.Bar;
using UIManaging.Common;
using UIManaging.Pages.Chats;

namespace Kavomi.Walk;

/// <summary>Writes and reads in chats.</summary>
internal sealed class ChatUser(User user)
{
    private const int MOST_DRAGS = 50;

    public IReadOnlyList<MessageItemModel> Messages => user.WaitFor<MessagesListAdapter>().Items;

    public void OpenInbox()
    {
        user.Tap<NavBarInboxButton>();
        user.WaitForPage(PageId.Inbox);
        user.WaitFor<ChatItemView>(row => row.GetComponentInParent<ChatListView>() is not null);
    }

    public void Open(string title)
    {
        user.Tap<ChatItemView>(row => row.ContextData?.Title == title);
        user.WaitForPage(PageId.ChatPage);
        user.WaitUntil(() => Messages.Count > 0, "messages");

        // A photo that comes pushes away what stands above it.
        user.WaitUntilGone(Target.Of<MessageMediaView>(IsLoading));
    }

    /// <summary>The cursor has to be in the field.</summary>
    public UserMessageView Send(string text)
    {
        user.Type(text);
        user.PressEnter();
        return WaitForMessage(text);
    }

    /// <summary>Scrolls back until a message stands in view, and answers its bubble.</summary>
    public Target Find(string text)
    {
        var view = user.WaitFor<MessagesListAdapter>().View;
        for (var drag = 1; !user.Sees(text); drag++)
        {
            if (drag > MOST_DRAGS) throw new TimeoutException($"Scrolled back in vain for \"{text}\".");

            // With its swing the list could pass the message between two pictures of a busy machine.
            user.Drag(Target.Of<MessagesListAdapter>(), new Vector2(0, -600));
            view.Stop();
            user.Step();
        }

        return Target.Of<LongPressButton>(bubble => IsPartOf(bubble, text));
    }

    public void Like(string text)
    {
        Find(text);
        user.Tap(Target.Of<Button>(button => button.Name == "Like" && IsPartOf(button, text)));
    }

    public UserMessageView WaitForMessage(string text) =>
        user.WaitFor<UserMessageView>(view => view.ContextData?.ChatMessage.Text == text);

    private static bool IsLoading(MessageMediaView media) =>
        media.ContextData?.Files is { Count: > 0 } && media.GetComponentsInChildren<RawImage>().All(picture => picture.Texture is null);

    private static bool IsPartOf(Component part, string text) =>
        part.GetComponentInParent<UserMessageView>()?.ContextData?.ChatMessage.Text == text;
}
