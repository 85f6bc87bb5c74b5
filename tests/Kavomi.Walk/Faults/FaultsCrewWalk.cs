/*
 * Plans what a user does about belonging to a crew: searching, joining, asking, accepting an
 * invitation, writing, founding, leaving and deleting. Two crews of others serve for this: a
 * public one with a fixed id, and robin's, which is found or created while planning. Every Prepare
 * passes through BeFree, which takes the user out of any crew and raises _crews, so that Name is
 * new. Further server calls then bring about the state a deed starts from, and most deeds have a
 * Count that reads membership, request or messages back from the server.
 */
using Modules.Crew;
using Navigation.Args;
using Ravura.Models.ClientServer.Crews;
using UIManaging.Pages.Crews;
using UIManaging.Pages.Crews.Sidebar;
using UIManaging.PopupSystem.Popups;

namespace Kavomi.Walk;

/// <summary>Somebody joins crews and leaves them, and founds one.</summary>
internal sealed class FaultsCrewWalk : FaultSearch
{
    private const long SUNNY = 2;
    private const long PUBLIC_CREW = 5;
    /// <summary>
    /// Number of steps in the founding form. It has to match the "1 of 6" label on screen, by which
    /// Found tells where it is.
    /// </summary>
    private const int STEPS = 6;

    private static readonly string PHOTO = Path.Combine(WorldSettings.FindContent(), "storage/loading_background_0.jpg");

    /// <summary>
    /// Part of Name, which serves as the name of a founded crew and as the text of messages, so
    /// neither can be mistaken for one from an earlier attempt.
    /// </summary>
    private int _crews;

    private string Name => $"Paper Comets {_crews}";

    protected override Deed[] PlanDeeds(User user)
    {
        var (chats, server, robin) = (new ChatUser(user), user.Get<IRavura>(), new Friend(user));
        var leader = robin.Server;
        // Settled once for all deeds: the crew robin is already in, or else a new one.
        var closedCrew = FindCrewOf(leader)?.Id ?? CreateClosedCrew();
        var deletesCrew = robin.Does("deletes her crew", async () =>
        {
            // The user is taken out while robin is still in the crew; once she has left, she could
            // no longer do it.
            await leader.RemoveCrewMember(closedCrew, SUNNY);
            return await leader.LeaveCrew(closedCrew, null);
        });
        user.ExpectErrors("Failed to fetch crew"); // she leaves crews behind the program's back
        return
        [
            new Deed("look for a crew", () => user.Pages!.MoveNext(new CrewSearchPageArgs()),
                () => user.Sees("The Umbrellas") && user.Sees("Create crew"))
            {
                Prepare = BeFree,
            },
            new Deed("join a crew", () => Enter("Join crew"), IsInCrew) { Prepare = () => OpenCrew(PUBLIC_CREW), Count = CountMembership },
            new Deed("ask to join", () => user.Tap("Ask to join"), () => user.Sees("Request sent"))
            {
                Prepare = BeUnknown,
                Count = CountRequest,
                Meanwhile = [deletesCrew, robin.Blocks],
            },
            new Deed("accept an invitation", () => Enter("Accept invitation"), IsInCrew)
            {
                Prepare = BeInvited,
                Count = CountMembership,
                Meanwhile = [deletesCrew, robin.DeletesAccount],
            },
            new Deed("write to a friend's crew", Write, () => chats.Messages.Any(item => item.ChatMessage.Text == Name))
            {
                Prepare = OpenFriendsChat,
                Times = 0,
                Count = CountMessages,
                Meanwhile = [robin.Does("removes the user from her crew", () => leader.RemoveCrewMember(closedCrew, SUNNY))],
            },
            new Deed("found a crew", Found, () => IsInCrew() && user.Sees(Name)) { Prepare = BeginToFound, Count = CountMembership },
            new Deed("write to the crew", Write, () => chats.Messages.Any(item => item.ChatMessage.Text == Name))
            {
                Prepare = OpenChat,
                Count = CountMessages,
            },
            new Deed("leave a crew", () => Leave("Leave crew", "Leave"), HasLeft) { Prepare = Join, Count = CountMembership, Growth = -1 },
            new Deed("delete a crew", () => Leave("Delete crew", "Delete"), HasLeft)
            {
                Prepare = OpenOwn,
                Count = CountMembership,
                Growth = -1,
            },
        ];

        // Asks for the message input besides the page, so a crew page that doesn't show its chat
        // yet isn't taken for being in.
        bool IsInCrew() => user.IsAt(PageId.CrewPage) && user.Sees(Target.Named("MessageInput"));

        // Holds only when no page change is running, another page is shown and the CrewService has
        // dropped its model. A page that is just closing therefore gives false.
        bool HasLeft() =>
            user.Pages is { IsChangingPage: false } pages && !pages.IsCurrentPage(PageId.CrewPage) && user.Get<CrewService>().Model is null;

        // Goes to the inbox before leaving on the server, so that no crew page is open when the
        // membership ends.
        void BeFree()
        {
            _crews++;
            user.GoTo(new InboxPageArgs());
            if (FindCrewOf(server) is { } crew) user.Await(server.LeaveCrew(crew.Id, null));
        }

        // BeFree comes first because a member would be offered "Open your crew" instead of a way
        // in.
        void OpenCrew(long id)
        {
            BeFree();
            user.GoTo(new CrewInfoPageArgs(user.Await(server.GetCrew(id)).Model!.ToCrewShortInfo()));
        }

        // Who has joined may only have failed to get in.
        void Enter(string offer) => user.Tap(user.Sees("Open your crew") ? "Open your crew" : offer);

        // Clears both the request and the invitation that earlier deeds may have left, so that the
        // page can offer "Ask to join" and CountRequest starts at 0.
        void BeUnknown()
        {
            user.Await(leader.IgnoreJoinCrewRequest(closedCrew, SUNNY));
            user.Await(server.IgnoreCrewInvitation(closedCrew));
            OpenCrew(closedCrew);
        }

        // BeFree runs here and again in OpenCrew, so _crews goes up by 2, say from 3 to 5. That
        // does no harm, as Name has to be new but not consecutive.
        void BeInvited()
        {
            BeFree();
            user.Await(leader.IgnoreJoinCrewRequest(closedCrew, SUNNY));
            user.Await(leader.InviteUsersToCrew(closedCrew, [SUNNY]));
            OpenCrew(closedCrew);
        }

        // For the public crew a request is enough to get in; nobody has to accept it. OpenPage
        // then waits until the user is inside.
        void Join()
        {
            BeFree();
            user.Await(server.SendJoinRequest(PUBLIC_CREW, ""));
            OpenPage();
        }

        void OpenOwn()
        {
            BeFree();
            user.Await(server.CreateCrew(new SaveCrewModel { Name = Name, IsPublic = true, LanguageId = 1, Files = [] }));
            OpenPage();
        }

        void OpenPage()
        {
            user.GoTo(new CrewPageArgs());
            user.WaitUntil(IsInCrew, "the crew");
        }

        void OpenChat()
        {
            Join();
            user.Tap(Target.Named("MessageInput"));
        }

        // Robin's crew isn't public, so the user gets in by her invitation and his acceptance,
        // both on the server.
        void OpenFriendsChat()
        {
            BeFree();
            user.Await(leader.IgnoreJoinCrewRequest(closedCrew, SUNNY));
            user.Await(leader.InviteUsersToCrew(closedCrew, [SUNNY]));
            user.Await(server.AcceptCrewInvitation(closedCrew));
            OpenPage();
            user.Tap(Target.Named("MessageInput"));
        }

        void Write()
        {
            user.Fill(Target.Named("MessageInput"), Name);
            user.PressEnter();
        }

        void Leave(string option, string answer)
        {
            // An open sidebar popup is taken to show the settings already, so the way there is
            // skipped.
            if (!user.Sees(Target.Of<CrewSidebarPopup>()))
            {
                user.Tap(Target.Named("Options"));
                user.Tap("Settings");
            }

            user.Tap(option);
            // The option lies in the sidebar popup and the answer in the one above it. Leaving the
            // sidebar out keeps "Leave" from being looked for beside "Leave crew".
            user.Tap(((Target)answer).Inside(Target.Of<BasePopup>(popup => popup is not CrewSidebarPopup)));
        }

        void BeginToFound()
        {
            BeFree();
            user.GoTo(new CrewCreatePageArgs());
        }

        void Found()
        {
            if (!user.Pages!.IsCurrentPage(PageId.CrewCreate)) BeginToFound();
            // Starts with the step on screen: a try that stopped at "3 of 6" goes on with 3, 4, 5
            // and 6. First throws if no step label is shown.
            for (var step = Enumerable.Range(1, STEPS).First(step => user.Sees($"{step} of {STEPS}")); step <= STEPS; step++)
            {
                // The label must have changed before anything is entered, or the input would go to
                // the step that is just being left.
                user.WaitFor($"{step} of {STEPS}");
                if (step == 1) user.Fill(Target.Of<InputField>(), Name);
                if (step == 3) user.Tap("English");
                if (step == 5) ChoosePhoto();
                user.Tap(step == STEPS ? "Create crew" : "Continue");
            }
        }

        void ChoosePhoto()
        {
            // A button that can be pressed means that this step already has its photo, as after an
            // earlier try.
            if (user.WaitFor<ProgressButton>().Interactable) return;

            // The answer has to be ready before the tap below opens the picker.
            user.AnswerNextPicker(PHOTO);
            user.Tap(Target.Named("Photo"));
            // Found taps "Continue" right after this, so the photo must be taken in and the button
            // no longer busy.
            user.WaitFor<ProgressButton>(button => button is { Interactable: true, IsBusy: false });
        }

        // Also one that an earlier visit has left.
        CrewProfile? FindCrewOf(IRavura member) => user.Await(member.GetMyProfile()).Profile!.CrewProfile;

        long CreateClosedCrew() =>
            user.Await(leader.CreateCrew(new SaveCrewModel { Name = "Back Row", IsPublic = false, LanguageId = 1, Files = [] })).Model!.Id;

        int CountMembership() => FindCrewOf(server) is null ? 0 : 1;

        // Robin may delete the crew meanwhile, so a missing model counts as 0 instead of throwing.
        int CountRequest() => user.Await(server.GetCrew(closedCrew)).Model?.IsJoinRequested == true ? 1 : 0;

        int CountMessages()
        {
            // Without a crew or a chat there is nothing to read, as when robin has removed the
            // user, and the count is 0.
            if (FindCrewOf(server)?.ChatId is not { } chat) return 0;

            // Searches the 20 messages it asks for, and only the exact Name counts, so messages of
            // earlier attempts are left out.
            return user.Await(server.GetChatMessages(chat, null, 20, 0)).Models!.Count(message => message.Text == Name);
        }
    }
}
