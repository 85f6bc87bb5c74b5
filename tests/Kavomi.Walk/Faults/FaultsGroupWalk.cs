/*
 * Plans the deeds of a chat group, from starting it to leaving it. Except for the start, which
 * begins in the inbox, Prepare creates a new group through the server and opens its page, so no
 * deed depends on what another did to its group. The actions first look at which popup is open and
 * go on from there, so they can be repeated after a failure halfway. Success is read from the
 * screen, and most deeds also count something on the server.
 */
using Navigation.Args;
using Ravura.Models.ClientServer.Chat;
using Ravura.Scripts.ClientServer.Chat;
using UIManaging.Common;
using UIManaging.Common.SearchPanel;
using UIManaging.Pages.Chats;
using UIManaging.PopupSystem.Popups;
using UIManaging.PopupSystem.Popups.ChatSettings;

namespace Kavomi.Walk;

/// <summary>Somebody leads a group through its short life.</summary>
internal sealed class FaultsGroupWalk : FaultSearch
{
    /// <summary>
    /// The number of items asked for by CountChats and CountMessages; their counts are exact as
    /// long as there are fewer than this.
    /// </summary>
    private const int MANY = 1000;

    private static readonly long[] MEMBERS = [2, 4, 5];

    /// <summary>
    /// Raised by both OpenInbox and OpenGroup, so names don't recur: the second preparation gives
    /// "Group 2" and "Plan 2". A leftover of an earlier round can't be taken for the present one.
    /// </summary>
    private int _groups;

    /// <summary>Also known after a start.</summary>
    private long _group;

    private string Group => $"Group {_groups}";

    /// <summary>
    /// Serves both as the text of the message and as the new title. It is worked out on reading, so
    /// it changes as soon as the counter does.
    /// </summary>
    private string NewName => $"Plan {_groups}";

    protected override Deed[] PlanDeeds(User user)
    {
        var (chats, server) = (new ChatUser(user), user.Get<IRavura>());
        var (isSaved, isConfirmed) = (false, false);
        return
        [
            new Deed("start a group", Start, IsChatOpen) { Prepare = OpenInbox, Count = CountChats },
            new Deed("write to the group", Write, () => chats.Messages.Any(item => item.ChatMessage.Text == NewName))
            {
                Prepare = OpenGroup,
                Count = () => CountMessages(NewName),
            },
            new Deed("rename a group", Rename, () => IsChatOpen() && user.Sees(NewName))
            {
                Prepare = OpenGroup,
                Count = () => Read().Title == NewName ? 1 : 0,
            },
            new Deed("add a member", Add, () => isConfirmed && IsChatOpen())
            {
                Prepare = () =>
                {
                    // The chat is already open when Prepare ends, so an open chat alone would pass
                    // as success. The flag has to be cleared here and is set again after the last
                    // tap in Add.
                    isConfirmed = false;
                    OpenGroup();
                },
                Count = () => Read().Members!.Count,
            },
            new Deed("mute a group", Mute, () => user.Sees(Target.Containing("Muted until")))
            {
                Prepare = OpenGroup,
                Count = () => Read().MutedUntilTime is null ? 0 : 1,
            },
            new Deed("unmute a group", () => OpenOption("Mute"),
                () => user.Sees(Target.Of<ChatMemberView>()) && !user.Sees(Target.Containing("Muted until")))
            {
                // Begins muted, so the count falls from 1 to 0, hence the growth of -1. The check
                // also wants the members in sight, since "Muted until" is missing on other pages
                // too.
                Prepare = OpenMuted,
                Count = () => Read().MutedUntilTime is null ? 0 : 1,
                Growth = -1,
            },
            new Deed("report a group", Report, () => user.Sees("Ok")) { Prepare = OpenGroup },
            new Deed("leave a group", Leave, () => user.Pages!.IsCurrentPage(PageId.Inbox) && !user.Sees(Group))
            {
                Prepare = OpenGroup,
                Count = CountChats,
                Growth = -1,
            },
        ];

        void OpenInbox()
        {
            // Left over from an earlier round, a true value would make Start return without doing
            // anything.
            isSaved = false;
            _groups++;
            user.GoTo(new InboxPageArgs());
        }

        void OpenGroup()
        {
            // The counter goes up before the title is read. The greeting is posted before the page
            // opens, and seeing it tells that the messages have loaded.
            _groups++;
            _group = user.Await(server.CreateChat(new SaveChatModel { Title = Group, GroupIds = [.. MEMBERS] })).CreatedChatId;
            user.Await(server.PostMessage(_group, new AddMessageModel { Text = "Hello" }));
            user.GoTo(new ChatPageArgs(Read()));
            user.WaitFor("Hello");
        }

        void OpenMuted()
        {
            OpenGroup();
            user.Await(server.MuteChatNotifications(_group, MuteChatTimeOptions.For8Hours));
            OpenSettings();
            // The deed succeeds when this text is gone, so it must have been there first.
            user.WaitFor(Target.Containing("Muted until"));
        }

        void Start()
        {
            // An open popup means that an earlier attempt stopped before it was done, so the
            // attempt goes on within it.
            var isAsked = user.Sees(Target.Of<StartChatPopup>());
            if (isSaved && !isAsked) return; // it opens as soon as the line allows, and only its messages or the other chats have failed
            if (!isAsked) user.Tap(Target.Named("StartChat"));
            Pick(2, "Save");
            user.Tap(Target.Named("Save"));
            isSaved = true;
        }

        void Write()
        {
            user.Fill(Target.Named("MessageInput"), NewName);
            user.PressEnter();
        }

        void OpenSettings()
        {
            // A member in sight means that the settings are already open.
            if (!user.Sees(Target.Of<ChatMemberView>())) user.Tap(Target.Named("Options"));
        }

        void OpenOption(string name)
        {
            OpenSettings();
            user.Tap(Target.Named(name));
        }

        void Rename()
        {
            // If the popup is still open, the name has been typed already and just the saving is
            // repeated.
            if (!user.Sees(Target.Of<ChatChangeNamePopup>()))
            {
                OpenOption("Rename");
                user.Type(NewName);
            }

            user.Tap(Target.Named("SaveName"));
        }

        void Add()
        {
            // Goes on from wherever the last attempt stopped: the popup, the picked person and the
            // final question are each checked before the step that leads to them.
            if (!user.Sees(Target.Of<AddMembersPopup>())) OpenOption("AddMembers");
            Pick(1, "Add");
            if (!user.Sees("Add to this chat")) user.Tap(Target.Named("Add"));
            user.Tap("Add to this chat");
            isConfirmed = true;
        }

        void Mute()
        {
            if (!user.Sees("For 8 hours")) OpenOption("Mute");
            user.Tap("For 8 hours");
        }

        void Report()
        {
            OpenOption("Report");
            // The settings offer the same word, so the tap is bound to the popup that asks for
            // confirmation. Leave does the same.
            user.Tap(((Target)"Report").Inside(Target.Of<BasePopup>(popup => popup is not ChatSettingsPopup)));
        }

        void Leave()
        {
            OpenOption("Leave");
            user.Tap(((Target)"Leave").Inside(Target.Of<BasePopup>(popup => popup is not ChatSettingsPopup)));
        }

        void Pick(int count, string button)
        {
            // The button accepts a tap once enough people are picked. Otherwise the first rows are
            // tapped: a count of 2 takes places 0 and 1.
            if (user.WaitFor<Button>(found => found.Name == button).CanInteract) return; // they are still picked

            for (var place = 0; place < count; place++) user.Tap(Target.Of<SearchUserBaseItemView>().At(place));
        }

        // Needs the chat page, no popup above it, and a message list that has finished loading.
        // Empty counts as well, since a group just started may have no messages yet.
        bool IsChatOpen() => user.IsAt(PageId.ChatPage) && !user.Sees(Target.Of<BasePopup>())
            && user.WaitFor<ContentStates>(states => states.GetComponent<MessagesListView>() is not null).State
                is ContentState.Content or ContentState.Empty;

        // Reads the group whose id OpenGroup stored last, so OpenGroup must have run before.
        ChatInfo Read() => user.Await(server.GetChatById(_group)).Model!;

        int CountChats() => user.Await(server.GetMyChats(0, MANY)).Models!.Length;

        int CountMessages(string text) =>
            user.Await(server.GetChatMessages(_group, null, MANY, 0)).Models!.Count(message => message.Text == text);
    }
}
