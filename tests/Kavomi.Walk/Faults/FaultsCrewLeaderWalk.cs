/*
 * Plans what the leader of a crew does with robin, a friend: inviting, answering requests,
 * changing roles, removing, writing, muting, renaming and handing over. FindCrew supplies the
 * crew, and its id is used in all later server calls. Every Prepare passes through OpenSidebar,
 * which puts the friend in or out of the crew by server calls and then opens the member list. The
 * friend's side of this goes through robin's own server connection. Each deed has a check on the
 * screen and a Count taken from the server.
 */
using Modules.Crew;
using Navigation.Args;
using Ravura.Models.ClientServer.Crews;
using UIManaging.Pages.Crews;
using UIManaging.Pages.Crews.Sidebar;
using UIManaging.PopupSystem.Popups;

namespace Kavomi.Walk;

/// <summary>Somebody runs a crew with a friend in it.</summary>
internal sealed class FaultsCrewLeaderWalk : FaultSearch
{
    /// <summary>
    /// The user's own id. The friend passes it to UpdateCrewMemberRole to give the lead back.
    /// </summary>
    private const long SUNNY = 2;
    private const long ROBIN = 3;
    private const long SAMPLE_CREW = 1;

    /// <summary>
    /// Raised by OpenSidebar, so each preparation brings a new Text. Were it the same, the Count
    /// for the message or the name would already be 1 before the deed. A crew founded as "Kites 0"
    /// is thus renamed to a higher number.
    /// </summary>
    private int _changes;

    private string Text => $"Kites {_changes}";

    protected override Deed[] PlanDeeds(User user)
    {
        var (server, robin) = (user.Get<IRavura>(), new Friend(user));
        // The id is settled once, while planning, so the crew has to last through all the deeds.
        var (friend, id) = (robin.Server, FindCrew());
        var leaves = robin.Does("leaves the crew", () => friend.LeaveCrew(id, SUNNY));
        return
        [
            new Deed("invite a friend", Invite, () => user.Sees(((Target)"Invited").Inside(Target.Of<CrewInviteListItem>(IsFriend))))
            {
                Prepare = () => OpenSidebar(isFriendIn: false),
                Count = () => user.Await(server.GetInvitedUsers(id)).Models!.Length,
            },
            new Deed("accept a request", () => Answer("Accept"), () => user.Sees("No requests"))
            {
                Prepare = BeAsked,
                Count = CountMembers,
                Meanwhile = [robin.DeletesAccount],
            },
            new Deed("decline a request", () => Answer("Decline"), () => user.Sees("No requests"))
            {
                Prepare = BeAsked,
                Count = CountRequests,
                Growth = -1,
            },
            new Deed("change a role", () => OpenMember("Elder"), () => user.Sees("Elder – 1") || !user.Sees("robin"))
            {
                Prepare = () => OpenSidebar(isFriendIn: true),
                Count = () => FindFriend()?.RoleId == (long)Role.Elder ? 1 : 0,
                Meanwhile = [leaves],
            },
            new Deed("remove a member", Remove, () => !user.Sees(Target.Of<ManageCrewMemberPopup>()) && !user.Sees("robin"))
            {
                // The friend is put in first, so CountMembers falls by one when the deed works,
                // which is the Growth of -1.
                Prepare = () => OpenSidebar(isFriendIn: true),
                Count = CountMembers,
                Growth = -1,
            },
            new Deed("write the message of the day", WriteMessage, () => user.Sees("Message of the day posted"))
            {
                Prepare = () => OpenSidebar(isFriendIn: false),
                Count = () => Read().MessageOfDay == Text ? 1 : 0,
            },
            new Deed("mute the crew", Mute, () => user.Sees(Target.Containing("Muted until")))
            {
                // Unmute clears MutedUntilTime, so Count goes from 0 to 1 even if an earlier try
                // has already muted the crew.
                Prepare = Unmute,
                Count = () => user.Await(server.GetChatById(Read().ChatId)).Model!.MutedUntilTime is null ? 0 : 1,
            },
            new Deed("rename the crew", Rename, () => user.Sees("Name updated"))
            {
                Prepare = OpenEditor,
                Count = () => Read().Name == Text ? 1 : 0,
            },
            new Deed("hand the crew over", HandOver, () => user.Sees("robin now leads the crew"))
            {
                Prepare = () => OpenSidebar(isFriendIn: true),
                Count = () => FindFriend()?.RoleId == (long)Role.Leader ? 1 : 0,
                Meanwhile = [leaves, robin.DeletesAccount],
            },
        ];

        // The same after each start.
        long FindCrew()
        {
            var crew = user.Await(server.GetMyProfile()).Profile!.CrewProfile;
            // A crew with id 7 is returned at once. The sample crew with id 1 falls through, is
            // left and replaced by a new one. Without a crew only the founding remains.
            if (crew is not (null or { Id: SAMPLE_CREW })) return crew.Id;

            if (crew is not null) user.Await(server.LeaveCrew(crew.Id, null));
            return user.Await(server.CreateCrew(new SaveCrewModel { Name = Text, IsPublic = false, LanguageId = 1, Files = [] })).Model!.Id;
        }

        CrewModel Read() => user.Await(server.GetCrew(id)).Model!;

        // Gives null while the friend isn't a member, so the Counts that compare his role give 0
        // then.
        CrewMember? FindFriend() => Read().Members!.Find(member => member.Group.Id == ROBIN);

        int CountMembers() => Read().Members!.Count;

        int CountRequests() => user.Await(server.GetJoinRequests(id)).Models!.Length;

        // Whatever was done before, the friend has no invitation, no request and no power.
        void OpenSidebar(bool isFriendIn)
        {
            _changes++;
            // After "hand the crew over" the friend leads. The lead must come back before the next
            // line, where the user removes him.
            if (FindFriend()?.RoleId == (long)Role.Leader) user.Await(friend.UpdateCrewMemberRole(id, SUNNY, (long)Role.Leader));
            // Done even when isFriendIn is true, so that he comes in anew and doesn't simply keep
            // the role an earlier deed gave him.
            if (FindFriend() is not null) user.Await(server.RemoveCrewMember(id, ROBIN));
            user.Await(server.IgnoreJoinCrewRequest(id, ROBIN));
            user.Await(friend.IgnoreCrewInvitation(id));
            if (isFriendIn)
            {
                // Has to follow the ignoring above, which would drop this request too. He asks and
                // the user accepts, all on the server, so the screen plays no part in getting him
                // in.
                user.Await(friend.SendJoinRequest(id, ""));
                user.Await(server.AcceptJoinCrewRequest(id, ROBIN));
            }

            user.GoTo(new CrewPageArgs());
            user.Tap(Target.Named("Options"));
            user.WaitFor<SidebarMemberList>();
        }

        void BeAsked()
        {
            OpenSidebar(isFriendIn: false);
            // Sent only after OpenSidebar, which ignores whatever request the friend has open.
            user.Await(friend.SendJoinRequest(id, ""));
            user.Tap("Requests");
            user.WaitFor(Target.Named("Accept"));
        }

        void Answer(string button) => user.Tap(Target.Named(button));

        // Each opening tap is skipped when its popup is already on screen, so the act can go on
        // from where an earlier try stopped.
        void Invite()
        {
            if (!user.Sees(Target.Of<CrewInviteFriendsPopup>())) user.Tap("Invite");
            if (!user.Sees(Target.Of<CrewInviteFriendsSearchView>())) user.Tap("One by one");
            user.Tap(((Target)"Invite").Inside(Target.Of<CrewInviteListItem>(IsFriend)));
        }

        // Opens the member's popup only if it isn't shown yet, and picks a row that has options.
        // The choice is looked for inside the popup, so the same word elsewhere on the page isn't
        // tapped.
        void OpenMember(string choice)
        {
            if (!user.Sees(Target.Of<ManageCrewMemberPopup>()))
                user.Tap<CrewMemberRow>(row => row.ContextData is { HasOptions: true, Group.Nickname: "robin" });
            user.Tap(((Target)choice).Inside(Target.Of<ManageCrewMemberPopup>()));
        }

        void Remove()
        {
            OpenMember("Remove");
            Confirm("Remove");
        }

        void HandOver()
        {
            OpenMember("Transfer ownership");
            Confirm("Confirm");
        }

        // The question comes up over other popups, and "Remove" is both the choice in the member
        // popup and the answer here. Leaving out the member popup and the sidebar makes sure that
        // the answer is tapped.
        void Confirm(string answer) =>
            user.Tap(((Target)answer).Inside(Target.Of<BasePopup>(popup => popup is not (ManageCrewMemberPopup or CrewSidebarPopup))));

        void WriteMessage()
        {
            user.Tap(((Target)"Message").Inside(Target.Of<CrewSidebarPopup>()));
            user.Fill(Target.Of<InputField>().Inside(Target.Of<SidebarMotdPanel>()), Text);
            user.Tap("Save");
        }

        void Unmute()
        {
            OpenSidebar(isFriendIn: false);
            user.Await(server.MuteChatNotifications(Read().ChatId, Ravura.Scripts.ClientServer.Chat.MuteChatTimeOptions.None));
        }

        void Mute()
        {
            // With the choice of times already open, the way through the settings is skipped.
            if (!user.Sees("For 1 hour"))
            {
                user.Tap("Settings");
                user.Tap("Notifications");
            }

            user.Tap("For 1 hour");
        }

        void OpenEditor()
        {
            OpenSidebar(isFriendIn: false);
            user.Tap("Settings");
            user.Tap("Edit crew");
            user.Tap("Name");
        }

        void Rename()
        {
            // If the popup has gone, OpenEditor starts over and raises _changes through
            // OpenSidebar. Text is read only afterwards, so the name filled in and the name that
            // Count compares still agree.
            if (!user.Sees(Target.Of<EditCrewPopup>())) OpenEditor();
            user.Fill(Target.Of<InputField>().Inside(Target.Of<EditCrewPopup>()), Text);
            user.Tap("Done");
        }
    }

    /// <summary>
    /// A row without data gives null, which doesn't equal ROBIN, so it's passed over.
    /// </summary>
    private static bool IsFriend(CrewInviteListItem row) => row.ContextData?.MainGroupId == ROBIN;
}
