/*
 * Plans the deeds of a chat between the user and robin: writing, sending pictures and videos,
 * replying, liking, deleting, reporting and blocking. Preparations start from NextMessage where a
 * fresh text is needed; it raises _messages, which changes Text, and opens the chat anew. The user
 * acts on the screen, while robin writes through a connection of his own. Checks look at the
 * messages held by the list on the screen (Shown, Own), and counts at those the server has
 * (Stored, CountOwn), so that a message lost or sent twice shows.
 */
using Modules.Chat;
using Navigation.Args;
using Ravura.Models.ClientServer.Chat;
using UIManaging.Common;
using UIManaging.Common.InputFields;
using UIManaging.Pages.Chats;
using UIManaging.Pages.Common.UsersManagement.BlockedUsersManaging;
using UIManaging.PopupSystem.Popups;
using UIManaging.PopupSystem.Popups.ChatSettings;

namespace Kavomi.Walk;

/// <summary>Two friends write to each other, until one has had enough.</summary>
internal sealed class FaultsChatWalk : FaultSearch
{
    /// <summary>
    /// Has to be the chat that the inbox lists as "robin", as some steps find it by this title and
    /// others by the id.
    /// </summary>
    private const long CHAT = 201;
    /// <summary>
    /// Stands for robin's group in messages and blocked profiles, and for his profile when he is
    /// unblocked.
    /// </summary>
    private const long ROBIN = 3;
    /// <summary>
    /// The counts see no more messages than this.
    /// </summary>
    private const int MANY = 20;
    private const int LONG_MESSAGES = 3;
    /// <summary>
    /// Line breaks in one filling message: 20 of them between the number and the full stop make 21
    /// lines.
    /// </summary>
    private const int LINES = 20;

    private static readonly string PHOTO = Path.Combine(WorldSettings.FindContent(), "storage/loading_background_0.jpg");

    private int _messages;

    protected override Deed[] PlanDeeds(User user)
    {
        var (chats, server, robin) = (new ChatUser(user), user.Get<IRavura>(), new Friend(user));
        var partner = robin.Server;
        var deletesMessage = robin.Does("deletes the message", async () =>
        {
            // In the reply this is the message BeAsked has just posted, so the one being answered
            // can vanish. The index needs at least one message in the chat.
            var latest = (await partner.GetChatMessages(CHAT, null, 1, 0)).Models![0];
            return await partner.DeleteMessage(CHAT, latest.Id);
        });
        return
        [
            new Deed("open the inbox", chats.OpenInbox, () => user.Pages!.IsCurrentPage(PageId.Inbox) && user.Sees("robin"))
            {
                Prepare = () => new RandomUser(user).ReturnToFeed(),
            },
            new Deed("open a chat", () => user.Tap<ChatItemView>(row => row.ContextData?.Title == "robin"), IsChatOpen)
            {
                Prepare = OpenInbox,
            },
            new Deed("send a message", SendText, () => Own(Text).Any())
            {
                Prepare = NextMessage,
                Count = CountOwn,
                IsFoundAgain = IsInField,
                Meanwhile = [robin.Blocks, robin.DeletesAccount],
            },
            new Deed("send a photo", SendPhoto, () => Own(Text).Any(message => message.Files is { Count: > 0 }))
            {
                Prepare = NextMessage,
                Count = CountOwn,
            },
            new Deed("send a video", SendVideo, () => Own(Text).Any(message => message.VideoId is not null))
            {
                Prepare = NextMessage,
                Count = CountOwn,
            },
            new Deed("reply", Reply,
                () => Own(Text).Any(message => message.ReplyToMessage is not null) && !user.Sees(Target.Named("CancelReply")))
            {
                Prepare = BeAsked,
                Count = CountOwn,
                Meanwhile = [deletesMessage],
            },
            new Deed("like", () => chats.Like(Text), () => Shown().Any(message => message.Text == Text && message.IsLikedByCurrentUser))
            {
                Prepare = BeAsked,
                Count = () => Stored().Count(message => message.IsLikedByCurrentUser),
            },
            new Deed("delete a message", Delete, () => !Own(Text).Any()) { Prepare = WriteAndKeep, Count = CountOwn, Growth = -1 },
            new Deed("report a message", Report, () => user.Sees("Ok")) { Prepare = BeAsked },
            new Deed("block", Block,
                () => !user.Sees(Target.Of<ChatMemberView>()) && user.Get<IBlockedAccountsManager>().IsUserBlocked(ROBIN))
            {
                Prepare = Unblock,
                Count = () => IsBlocked() ? 1 : 0,
            },
        ];

        // The page alone is not enough; messages must have been listed, too, before anything looks
        // for them.
        bool IsChatOpen() => user.IsAt(PageId.ChatPage) && chats.Messages.Count > 0;

        void OpenInbox()
        {
            user.GoTo(new InboxPageArgs());
            user.WaitFor<ChatItemView>(row => row.ContextData?.Title == "robin");
        }

        // Each deed finds the same page, also after one whose answer comes late: the field would still show its message. Pictures from
        // before would be parts of it only for those that are done soon after.
        void OpenChat()
        {
            user.WaitUntil(() => user.Get<ChatDrafts>().OnTheirWay(CHAT).Count == 0, "the answer to the last message");
            for (var i = 0; i < LONG_MESSAGES; i++)
                user.Await(partner.PostMessage(CHAT, new AddMessageModel { Text = $"{i}{new string('\n', LINES)}." }));
            user.GoTo(new InboxPageArgs());
            user.GoTo(new ChatPageArgs(user.Await(server.GetChatById(CHAT)).Model!));
            user.WaitUntil(IsChatOpen, "the chat");
        }

        bool IsInField()
        {
            // Opens the chat again, so that what is found in the field was kept and not merely
            // left standing.
            user.GoTo(new ChatPageArgs(user.Await(server.GetChatById(CHAT)).Model!));
            user.WaitUntil(IsChatOpen, "the chat");
            user.Watch(1); // what is known to have arrived is no draft any more
            return Target.All<TextField>().Any(field => field.Text.Contains(Text));
        }

        void NextMessage()
        {
            // Must come before the rest, so that Text is new when the chat opens and no older
            // message can pass for it.
            _messages++;
            OpenChat();
        }

        void BeAsked()
        {
            NextMessage();
            // Robin's message has the same text that the user will answer with. Own and CountOwn
            // leave it out by its group, so they find nothing until the reply is there.
            user.Await(partner.PostMessage(CHAT, new AddMessageModel { Text = Text }));
            chats.WaitForMessage(Text);
        }

        void WriteAndKeep()
        {
            NextMessage();
            // Sent by the user on the screen, since Delete is checked and counted on own messages
            // only.
            SendText();
            chats.WaitForMessage(Text);
        }

        void SendText()
        {
            user.Fill(Target.Named("MessageInput"), Text);
            user.PressEnter();
        }

        void SendPhoto()
        {
            // A photo still attached from an earlier attempt is sent as it is, not picked a second
            // time.
            if (!user.Sees(Target.Named("AttachedPhoto")))
            {
                OpenMedia();
                // The answer has to be ready before the tap that opens the picker.
                user.AnswerNextPicker(PHOTO);
                user.Tap(Target.Named("Photo"));
                user.WaitFor(Target.Named("AttachedPhoto"));
            }

            SendText();
        }

        void SendVideo()
        {
            // Enters at the step that is left: with a video attached only the text is missing, and
            // with the list open a video is still to be chosen.
            if (!user.Sees(Target.Named("AttachedVideo")))
            {
                if (!user.Sees(Target.Of<VideoListItem>()))
                {
                    OpenMedia();
                    user.Tap(Target.Named("OwnVideo"));
                }

                user.Tap<VideoListItem>();
                user.WaitFor(Target.Named("AttachedVideo"));
            }

            SendText();
        }

        void OpenMedia()
        {
            // Does nothing where the button is not shown, so callers need not check.
            if (user.Sees(Target.Named("MoreMedia"))) user.Tap(Target.Named("MoreMedia"));
        }

        void Reply()
        {
            // "CancelReply" shows that a reply has been begun, and then the message needs no
            // further tap.
            if (!user.Sees(Target.Named("CancelReply"))) user.Tap(chats.Find(Text));
            SendText();
        }

        void Delete()
        {
            // The message is held for 0.8 seconds, which brings up the menu with the next choice.
            user.Hold(chats.Find(Text), () => user.Watch(0.8));
            user.Tap("Delete message");
            user.Tap("Delete");
        }

        void Report()
        {
            if (!user.Sees(Target.Of<ReportMessagePopup>()))
            {
                user.Hold(chats.Find(Text), () => user.Watch(0.8));
                user.Tap("Report message");
            }

            if (user.Sees("Choose a reason"))
            {
                user.Tap("Choose a reason");
                // Only a toggle within the dropdown is a reason; others on the screen are passed
                // over.
                user.Tap(Target.Of<Toggle>(toggle => toggle.GetComponentInParent<RichTextDropdown>() is not null));
            }

            user.Tap(Target.Named("SendReport"));
        }

        void Block()
        {
            if (!user.Sees(Target.Named("Block")))
            {
                if (!user.Sees(Target.Of<ChatMemberView>())) user.Tap(Target.Named("Options"));
                user.Tap<ChatMemberView>(row => row.ContextData?.UserInfo.Nickname == "robin");
            }

            user.Tap(Target.Named("Block"));
            // The popup about the member is left out, so that the tap meets the confirmation and
            // not the button tapped just before.
            user.Tap(((Target)"Block").Inside(Target.Of<BasePopup>(popup => popup is not ChatUserInfoPopup)));
        }

        void Unblock()
        {
            // Unblocks only if needed, and before the chat is opened, so that the deed starts with
            // robin unblocked.
            if (IsBlocked()) user.Await(user.Get<IBlockedAccountsManager>().UnblockAccount(user.Await(server.GetProfile(ROBIN)).Profile!));
            OpenChat();
        }

        bool IsBlocked() => user.Await(server.GetBlockedProfiles()).Profiles!.Any(profile => profile.MainGroupId == ROBIN);

        IEnumerable<ChatMessage> Shown() =>
            Target.All<MessagesListAdapter>().SelectMany(list => list.Items).Select(item => item.ChatMessage);

        // A message without a group counts as the user's own, as null differs from robin's id.
        IEnumerable<ChatMessage> Own(string text) => Shown().Where(message => message.Text == text && message.Group?.Id != ROBIN);

        ChatMessage[] Stored() => user.Await(server.GetChatMessages(CHAT, null, MANY, 0)).Models!;

        // The same rule as in Own, applied to what the server has: a message sent twice gives 2,
        // though the check on the screen is content with one.
        int CountOwn() => Stored().Count(message => message.Text == Text && message.Group?.Id != ROBIN);
    }

    /// <summary>
    /// Read anew at each use, so that the deeds, planned only once, follow the current number.
    /// </summary>
    private string Text => $"Message {_messages}";
}
