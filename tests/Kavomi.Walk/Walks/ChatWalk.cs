/*
 * Plays a conversation from both ends, one visit after the other. sunny writes to robin, sends a
 * photo and a video, reads far back in a group chat and then founds, renames, extends, mutes and
 * leaves a group of her own. robin then likes, answers and reports the question she left, and
 * deletes his answer. The helpers hand the screen on to each other: WatchVideo, ScrollFarBack and
 * LeadGroup all end in the inbox, where the next step begins. ChatUser does the opening, sending
 * and finding of messages.
 */
using System.Numerics;
using Engine.UI;
using Navigation.Args;
using UIManaging.Common;
using UIManaging.Common.SearchPanel;
using UIManaging.Pages.Chats;
using UIManaging.PopupSystem.Popups.ChatSettings;

namespace Kavomi.Walk;

/// <summary>Two users write to each other and send what they have; one of them leads a group through its short life.</summary>
internal sealed class ChatWalk : Walk
{
    /// <summary>
    /// Sent in the first visit and looked up by exact text in the second, so both have to use the
    /// same constant.
    /// </summary>
    private const string QUESTION = "Dance tonight?";
    private const string GROUP_NAME = "Rooftop plans";

    protected override void Run()
    {
        SetServerSetting("SampleUsers:Active", "false"); // robin would also answer by himself, and each answer scrolls his chat to its end
        VisitAs("sunny", user =>
        {
            var chats = new ChatUser(user);
            chats.OpenInbox();
            user.TakePicture("inbox");
            chats.Open("robin");
            user.Tap(Target.Named("CloseNotice"));
            user.Tap(Target.Named("MessageInput"));
            chats.Send(QUESTION);
            chats.Send("Bring your hat!");
            SendPhoto(user);
            SendVideo(user);
            user.TakePicture("photo-and-video");
            WatchVideo(user);
            // Opens its chat from an inbox row, and so has to come after WatchVideo, which goes
            // back to the inbox.
            ScrollFarBack(user, chats);
            LeadGroup(user, chats);
        });

        VisitAs("robin", user =>
        {
            var chats = new ChatUser(user);
            chats.OpenInbox();
            chats.Open("sunny");
            chats.Like(QUESTION);
            // Tapping the bubble starts a reply. Find is called again because it answers a target
            // for the bubble, while Like answers nothing.
            user.Tap(chats.Find(QUESTION));
            user.WaitFor("Replying to sunny");
            // Send waits for a bubble whose ContextData has this text, so ContextData is set here.
            var answer = chats.Send("Sure!").ContextData!.ChatMessage;
            Expect(answer.ReplyToMessage?.Text == QUESTION, "a reply to the question");
            user.TakePicture("reply");
            DeleteMessage(user, chats.Find("Sure!"), "Sure!");
            ReportMessage(user, chats.Find(QUESTION));
            user.Tap(Target.Named("Create"));
            user.TakePicture("create");
            user.PressEscape();
            user.GoBack();
            user.WaitForPage(PageId.Inbox);
        });
    }

    private static void SendPhoto(User user)
    {
        user.Tap(Target.Named("MoreMedia"));
        // The answer is laid down before the tap that opens the picker.
        user.AnswerNextPicker(Path.Combine(WorldSettings.FindContent(), "storage/loading_background_0.jpg"));
        user.Tap(Target.Named("Photo"));
        user.WaitFor(Target.Named("AttachedPhoto"));
        user.TakePicture("attached");
        user.Tap(Target.Named("Send"));
        user.WaitUntilGone(Target.Named("AttachedPhoto"));
        // A message with files appears before its picture does, so this waits for a texture as
        // well.
        user.WaitFor<MessageMediaView>(media => media.ContextData?.Files is { Count: > 0 }
            && media.GetComponentsInChildren<RawImage>().Any(picture => picture.Texture is not null));
        user.WaitUntil(() => user.WaitFor<MessagesListAdapter>().IsAtEnd, "the whole photo");
        user.TakePicture("photo");
        // The button that picked the photo has the same name, "Photo", so the search is narrowed
        // to the message that has files.
        user.Tap(Target.Named("Photo").Inside(user.WaitFor<MessageMediaView>(media => media.ContextData?.Files is { Count: > 0 })));
        user.TakePicture("preview");
        user.Tap(Target.Named("ClosePhoto"));
    }

    private static void SendVideo(User user)
    {
        // The button is tapped only if it is in sight; otherwise OwnVideo is looked for directly.
        if (user.Sees(Target.Named("MoreMedia"))) user.Tap(Target.Named("MoreMedia"));
        user.Tap(Target.Named("OwnVideo"));
        user.WaitFor<VideoListItem>();
        user.TakePicture("own-videos");
        user.Tap<VideoListItem>();
        user.WaitFor(Target.Named("AttachedVideo"));
        user.Tap(Target.Named("MessageInput"));
        user.Type("my new one");
        user.PressEnter();
        user.WaitUntilGone(Target.Named("AttachedVideo"));
    }

    private static void WatchVideo(User user)
    {
        // The video is recognised by the text that SendVideo sent along with it.
        var message = user.WaitFor<UserMessageView>(view => view.ContextData?.ChatMessage.Text == "my new one");
        user.Tap(Target.Named("Video").Inside(message));
        user.WaitForPage(PageId.Feed);
        user.GoBack();
        user.WaitForPage(PageId.ChatPage);
        user.GoBack();
        user.WaitForPage(PageId.Inbox);
    }

    /// <summary>What one is reading stays where it is while older messages come in above it.</summary>
    private static void ScrollFarBack(User user, ChatUser chats)
    {
        chats.Open("Friday trio");
        user.TakePicture("group");
        while (!user.Sees("mila.moves made this chat")) user.Drag(Target.Of<MessagesListAdapter>(), new Vector2(0, -600));
        user.TakePicture("far-back");
        var ids = chats.Messages.Select(item => item.ChatMessage.Id).ToArray();
        // The right side is sorted and without repeats, so the lists match only if the IDs rise
        // strictly: 3, 5, 5, 8 fails by its length and 5, 3, 8 by its order.
        Expect(ids.SequenceEqual(ids.Distinct().Order()), "each message once, the oldest first");
        user.GoBack();
        user.WaitForPage(PageId.Inbox);
    }

    /// <summary>
    /// Starts and ends in the inbox. Each round through the options returns to the chat page before
    /// the next one opens them again.
    /// </summary>
    private static void LeadGroup(User user, ChatUser chats)
    {
        user.Tap(Target.Named("StartChat"));
        PickFriends(user, 2);
        user.TakePicture("new-chat");
        user.Tap(Target.Named("Save"));
        user.WaitForPage(PageId.ChatPage);
        user.Tap(Target.Named("MessageInput"));
        chats.Send("Welcome, everybody");

        user.Tap(Target.Named("Options"));
        user.WaitFor<ChatMemberView>();
        user.TakePicture("settings");
        user.Tap(Target.Named("Rename"));
        user.Type(GROUP_NAME);
        user.TakePicture("rename");
        user.PressEnter();
        user.WaitFor(GROUP_NAME);
        user.WaitForPage(PageId.ChatPage);

        user.Tap(Target.Named("Options"));
        user.Tap(Target.Named("AddMembers"));
        PickFriends(user, 1);
        user.Tap(Target.Named("Add"));
        user.Tap("Add to this chat");
        user.WaitUntilGone(Target.Of<ChatMemberView>());
        user.WaitForPage(PageId.ChatPage);

        user.Tap(Target.Named("Options"));
        user.Tap(Target.Named("Mute"));
        user.Tap("For 8 hours");
        user.WaitFor(Target.Containing("Muted until"));
        user.TakePicture("muted");
        user.Tap(Target.Named("Leave"));
        user.Tap("Leave");
        user.WaitForPage(PageId.Inbox);
        // Waits for a known row first, since a list that is still empty would also be without the
        // group.
        user.WaitFor<ChatItemView>(row => row.ContextData?.Title == "robin");
        Expect(!user.Sees(GROUP_NAME), "an inbox without the group");
    }

    /// <summary>
    /// Picks the first rows of the list in order, one per round.
    /// </summary>
    private static void PickFriends(User user, int count)
    {
        for (var i = 0; i < count; i++)
        {
            // A for loop has one variable for all its rounds, so the lambdas get a copy that stays
            // the same.
            var place = i;
            // Row 1 exists only once there are at least two rows, hence "more than place".
            user.WaitUntil(() => Target.All<SearchUserBaseItemView>().Count() > place, "friends");
            user.Tap(Target.Of<SearchUserBaseItemView>(row =>
                row == Target.All<SearchUserBaseItemView>().ElementAt(place)));
        }
    }

    private static void DeleteMessage(User user, Target message, string text)
    {
        // The menu opens on a long press, so the finger stays down for 0.8 seconds.
        user.Hold(message, () => user.Watch(0.8));
        user.Tap("Delete message");
        user.Tap("Delete");
        user.WaitUntilGone(text);
    }

    private static void ReportMessage(User user, Target message)
    {
        user.Hold(message, () => user.Watch(0.8));
        user.Tap("Report message");
        user.Tap("Choose a reason");
        user.TakePicture("report");
        // Takes a toggle by its place inside the dropdown; which reason it stands for doesn't
        // matter here.
        user.Tap(Target.Of<Toggle>(toggle => toggle.GetComponentInParent<RichTextDropdown>() is not null));
        user.Tap(Target.Named("SendReport"));
        user.Tap("Ok");
    }
}
