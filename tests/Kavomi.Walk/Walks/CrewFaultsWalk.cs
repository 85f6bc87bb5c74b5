/*
 * Runs a crew from both sides, with a second connection playing the other person or another
 * device. As sunny, the walk claims rewards, moves to a new private crew, invites and removes
 * robin, posts a message, mutes, edits and deletes the crew, and then meets a stopped server while
 * founding another. As robin, it joins a public crew, finds the leader's tools locked, is removed,
 * and tries to join again after the crew has ended. Many steps change the server behind the open
 * page, so that the page acts on old knowledge.
 */
using Modules.Crew;
using Navigation.Args;
using Ravura.Models.ClientServer.Crews;
using UIManaging.Common;
using UIManaging.Common.Rewards;
using UIManaging.Common.SearchPanel;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.Crews;
using UIManaging.Pages.Crews.Sidebar;

namespace Kavomi.Walk;

/// <summary>
/// A leader runs her crew, is refused now and then, and ends it; a recruit may do less, and is thrown out in front of its page.
/// </summary>
internal sealed class CrewFaultsWalk : Walk
{
    /// <summary>
    /// This and the next are reward IDs, not amounts; this one pays 50 coins, as Claim checks.
    /// </summary>
    private const long FIFTY_COINS = 501;
    private const long TWO_GEMS = 502;
    private const string RETRY = "That didn't work. Please try again.";
    private const string RESTRICTED = "Only leaders and coordinators can do that";

    /// <summary>The chat behind the sidebar says "Message" too.</summary>
    private static readonly Target MESSAGE_TAB = ((Target)"Message").Inside(Target.Of<CrewSidebarPopup>());

    protected override void Run()
    {
        SetServerSetting("SampleUsers:Active", "false");
        VisitAs("sunny", user =>
        {
            // "onnection" lacks its first letter, so that it fits the word with a capital or a
            // small one.
            user.ExpectErrors("is used already", "onnection", "Failed", "claim");
            var backend = user.Get<IRavura>();
            user.Pages!.MoveNext(new CrewPageArgs());
            Claim(user, OpenOtherDevice(user, "sunny"));
            // Claim needs the crew she is already in, so she leaves it only afterwards, to found
            // one of her own.
            user.Await(backend.LeaveCrew(1, null));
            var crew = Found(user, backend, "Paper Comets", isPublic: false);
            // The crew was changed through the backend and not through the page, so the page is
            // opened anew.
            user.Pages!.MoveNext(new CrewPageArgs());
            user.Tap(Target.Named("Options"));
            Invite(user, crew.Id);
            WriteMessage(user);
            // Mute, Edit and Delete all start from this settings panel, and Delete comes last
            // because it ends the crew.
            user.Tap("Settings");
            Mute(user);
            Edit(user);
            Delete(user);
            FoundWithoutServer(user);
        });
        VisitAs("robin", user =>
        {
            user.ExpectErrors("Unable to load chat messages"); // of the crew that has removed him
            var leader = OpenOtherDevice(user, "sunny");
            var crew = Found(user, leader, "Second Row", isPublic: true);
            // The crew is public, so robin can join from its page without an invitation.
            user.Pages!.MoveNext(new CrewInfoPageArgs(crew.ToCrewShortInfo()));
            user.Tap("Join crew");
            user.WaitForPage(PageId.CrewPage);
            BeRecruit(user);
            BeRemoved(user, leader, crew.Id);
            // Uses the model from the founding, although robin has joined and been removed since.
            user.Pages!.MoveNext(new CrewInfoPageArgs(crew.ToCrewShortInfo()));
            BeTooLate(user, leader, crew.Id);
        });
    }

    /// <summary>No server, two quick taps, and what another device has claimed already: each reward is paid once.</summary>
    private static void Claim(User user, IRavura other)
    {
        var before = user.Coins;
        var coins = Target.Of<CurrencyRewardView>(tile => tile.Reward?.Id == FIFTY_COINS);
        user.Tap("Trophy hunt");
        // Located while the server still runs, so that the tap after the stop tests the claim and
        // not the loading of the page.
        user.Locate(coins);
        user.StopServer();
        user.Tap(coins);
        user.WaitFor(RETRY);
        user.TakePicture("claim-failed");
        user.WaitForServer();
        // After the failure the reward has to become available again, or the taps below would have
        // nothing to claim.
        user.WaitFor<CurrencyRewardView>(tile => tile.Reward?.Id == FIFTY_COINS && tile.State == RewardState.Available);
        user.WaitUntilGone(RETRY);

        // The place is kept so that both taps fall on it at once, with no wait for the tile in
        // between.
        var place = user.Locate(coins);
        user.Finger.Tap(place);
        user.Finger.Tap(place);
        // Two payments would give before + 100, so the exact sum shows that the second tap paid
        // nothing.
        user.WaitUntil(() => user.Coins == before + 50, "that two taps pay once");
        user.WaitUntil(() => user.Get<LocalUserDataHolder>().UserBalance.SoftCurrencyAmount == before + 50, "the same balance here");

        // The crew is read again after a claim, and would show at once what the other device does next.
        user.WaitUntil(() => user.Get<CrewService>().Model!.Competition.ClaimedRewardIds?.Contains(FIFTY_COINS) == true, "the claim in the crew");

        // The other device claims first while this page still offers the reward, so the tap below
        // sends a claim that comes too late.
        Expect(user.Await(other.ClaimTrophyHuntReward(TWO_GEMS)).IsSuccess, "a claim on the other device");
        user.Tap<CurrencyRewardView>(tile => tile.Reward?.Id == TWO_GEMS);
        user.WaitFor("Claimed already, or the week is over");
        user.WaitFor<CurrencyRewardView>(tile => tile.Reward?.Id == TWO_GEMS && tile.State == RewardState.Claimed);

        user.Tap<LootboxRewardView>(tile => tile.State == RewardState.Available);
        user.Tap("Open");
        user.Watch(0.5);
        // Cuts the opening of the box short after half a second; the reward has to be reported all
        // the same.
        user.PressEscape();
        user.WaitFor("Reward claimed");
        user.TakePicture("loot-box-skipped");
    }

    private static void FoundWithoutServer(User user)
    {
        user.Tap("Claim"); // what a past season has left, at the first visit of the home page
        user.Pages!.MoveNext(new CrewCreatePageArgs());
        user.Tap<InputField>();
        user.Type("Second Kites");
        user.StopServer();
        user.Tap("Continue");
        user.WaitFor(RETRY);
        user.TakePicture("wizard-failed");
        user.WaitForServer();
        // The name isn't typed again, so reaching the second step shows that the wizard kept it
        // through the failure.
        user.Tap("Continue");
        user.WaitFor("2 of 6");
        user.GoBack();
        user.WaitFor("1 of 6");
        user.PressEscape(); // out of the text field
        user.PressEscape();
        user.WaitForPage(PageId.HomePage);
    }

    /// <summary>
    /// Creates the crew directly through the given backend, so its owner is whoever that connection
    /// belongs to. A refusal ends the walk with the server's message.
    /// </summary>
    private static CrewModel Found(User user, IRavura backend, string name, bool isPublic)
    {
        var result = user.Await(backend.CreateCrew(new SaveCrewModel { Name = name, IsPublic = isPublic, LanguageId = 1, Files = [] }));
        Expect(result.IsSuccess, $"a crew: {result.ErrorMessage}");
        return result.Model;
    }

    private static void Invite(User user, long crewId)
    {
        user.Tap("Invite");
        user.Tap(Target.Of<InputField>().Inside(Target.Of<CrewInviteFriendsPopup>()));
        var isAnswered = false; // until then he stands among all friends, in a row that goes
        var search = user.WaitFor<SearchHandler>(handler => handler.GetComponentInParent<CrewInviteFriendsPopup>() is not null);
        // Subscribed before the typing starts, or an early answer could be missed and the wait
        // below would run out.
        search.SearchedProfilesLoaded += () => isAnswered = true;
        user.Type("robin");
        user.WaitUntil(() => isAnswered, "what was searched for");
        user.Tap(((Target)"robin").Inside(Target.Of<SearchUserBaseItemView>()));
        user.TakePicture("invite");
        user.Tap(((Target)"Invite").Inside(Target.Of<CrewInviteFriendsPopup>()));
        user.WaitFor("Invitations sent");
        user.WaitUntilGone(((Target)"robin").Inside(Target.Of<SearchUserBaseItemView>()));
        user.PressEscape();
        user.WaitUntilGone(Target.Of<CrewInviteFriendsPopup>());

        // robin accepts over his own connection while sunny's page stays open, and his row has to
        // appear there.
        var invited = OpenOtherDevice(user, "robin");
        Expect(user.Await(invited.AcceptCrewInvitation(crewId)).IsSuccess, "that robin joins");
        user.Tap<CrewMemberRow>(row => row.ContextData is { HasOptions: true, Group.Nickname: "robin" });
        user.Tap("Remove");
        user.WaitFor("robin will no longer be in the crew.");
        // Cancelled once, to show that the question can be left; the second round goes through
        // with it.
        user.Tap("Cancel");
        user.Tap("Remove");
        // The member's menu and the question above it both say "Remove", so the menu's popup is
        // excluded.
        user.Tap(
            ((Target)"Remove").Inside(Target.Of<UIManaging.PopupSystem.Popups.BasePopup>(popup => popup is not ManageCrewMemberPopup)));
        user.WaitFor("Member removed");
        user.WaitUntil(() => user.Get<CrewService>().Model?.Members.Count == 1, "a crew of one");
        user.TakePicture("removed");
    }

    private static void WriteMessage(User user)
    {
        user.Tap(MESSAGE_TAB);
        user.Tap(Target.Of<InputField>().Inside(Target.Of<SidebarMotdPanel>()));
        user.Type("forbiddenword");
        user.Tap("Save");
        // The check below is for something that must not happen, so the server first gets a second
        // in which it could store the message.
        user.Watch(1);
        Expect(string.IsNullOrEmpty(user.Get<CrewService>().Model!.MessageOfDay), "that the message was refused");
        user.TakePicture("message-refused");
        // Empties the field of the refused word before the next text is typed.
        user.Tap("Clear");
        user.Tap(Target.Of<InputField>().Inside(Target.Of<SidebarMotdPanel>()));
        user.Type("Kites at four");
        user.Tap("Save");
        user.WaitFor("Message of the day posted");
    }

    private static void Mute(User user)
    {
        var chat = user.Get<CrewService>().Model!.ChatId;
        user.Tap("Notifications");
        user.TakePicture("mute");
        user.Tap("For 1 hour");
        // Asks the server about the chat on each try, so it is the stored state that counts and
        // not what the panel shows.
        user.WaitUntil(() => IsMuted(), "silence");
        user.Watch(1);
        user.TakePicture("muted");
        user.Tap("Notifications");
        user.WaitUntil(() => !IsMuted(), "notifications again");

        // The chat counts as muted while the answer has an end time for it.
        bool IsMuted() => user.Await(user.Get<IRavura>().GetChatById(chat)).Model?.MutedUntilTime is not null;
    }

    /// <summary>
    /// Changes photo, name and privacy in one popup. The photo is picked first and is converted
    /// while the name is edited, so its question is answered only after the renaming.
    /// </summary>
    private static void Edit(User user)
    {
        user.Tap("Edit crew");
        user.AnswerNextPicker(Path.Combine(WorldSettings.FindContent(), "storage/loading_background_0.jpg"));
        user.Tap(Target.Named("Photo").Inside(Target.Of<EditCrewPopup>()));
        user.Tap("Name"); // while the photo is being converted
        Rename(user, "Paper Comets", "The Umbrellas");
        user.WaitFor("This name is already taken");
        // The refused name still stands in the field, so that is what has to be erased: 13
        // characters, not the 12 of "Paper Comets".
        Rename(user, "The Umbrellas", "Paper Kites");
        user.WaitFor("Name updated");
        user.WaitFor("Change the photo?");
        user.TakePicture("change-photo");
        user.Tap("Change");
        user.WaitUntilGone("Change the photo?");
        user.Tap("Privacy");
        user.Tap("Open for anyone");
        user.Tap("Done");
        // Waits for all three at once. The message was posted earlier, in WriteMessage, and must
        // not be lost through the edits.
        user.WaitUntil(
            () => user.Get<CrewService>().Model is { Name: "Paper Kites", IsPublic: true, MessageOfDay: "Kites at four" }, "the changes");
        user.WaitFor("Paper Kites");
        user.TakePicture("edited");
        user.PressEscape();
        user.WaitUntilGone(Target.Of<EditCrewPopup>());
    }

    /// <summary>
    /// The field must hold exactly the old name, because Erase goes by its length.
    /// </summary>
    private static void Rename(User user, string from, string to)
    {
        user.Tap(Target.Of<InputField>().Inside(Target.Of<EditCrewPopup>()));
        user.Erase(from.Length);
        user.Type(to);
        user.Tap("Done");
    }

    /// <summary>
    /// Ends on the home page, where FoundWithoutServer then finds its "Claim" button.
    /// </summary>
    private static void Delete(User user)
    {
        user.Tap("Delete crew");
        user.Tap("Delete");
        user.WaitForPage(PageId.HomePage);
        Expect(user.Get<CrewService>().Model is null, "no crew");
    }

    private static void BeRecruit(User user)
    {
        user.Tap(Target.Named("Options"));
        user.Tap(MESSAGE_TAB);
        // The panel itself is tapped, because a recruit is to get an explanation there instead of
        // a field to write in.
        user.Tap(Target.Of<SidebarMotdPanel>());
        user.WaitFor(RESTRICTED);
        user.Tap("Settings");
        user.TakePicture("recruit");
        var locked = Target.All<RoleControlledSelectable>().Select(part => part.GetComponent<Button>()!).ToArray();
        // The pattern fits exactly three elements, so a control that is added or missing fails
        // here as well as one that is left unlocked.
        Expect(locked is [_, _, _] && locked.All(button => !button.Interactable), "that a recruit can't edit, hand over or delete");
        user.PressEscape();
        user.WaitUntilGone(Target.Of<SidebarSettingsPanel>());
    }

    private static void BeRemoved(User user, IRavura leader, long crewId)
    {
        user.Tap(Target.Named("Options"));
        user.Tap("Settings");
        // robin is removed only after his settings are open, so that "Leave crew" is tapped by
        // someone who is no longer a member.
        Expect(user.Await(leader.RemoveCrewMember(crewId, 3)).IsSuccess, "that robin is removed");
        user.Tap("Leave crew");
        user.Tap("Leave");
        user.WaitFor("You are no longer in this crew");
        user.TakePicture("removed-by-leader");
        user.WaitForPage(PageId.CrewSearch);
        Expect(user.Get<CrewService>().Model is null, "no crew");
    }

    /// <summary>The crew ends while its page is open.</summary>
    private static void BeTooLate(User user, IRavura leader, long crewId)
    {
        user.WaitFor("Join crew");
        // With robin removed, sunny is the last member, so her leaving ends the crew; no successor
        // is named.
        Expect(user.Await(leader.LeaveCrew(crewId, null)).IsSuccess, "the end of the crew");
        // The page was opened before the end and still offers to join, so the request reaches a
        // crew that is gone.
        user.Tap("Join crew");
        user.WaitFor(RETRY);
        user.WaitFor("This crew no longer exists");
        user.TakePicture("crew-gone");
        user.PressEscape();
        user.WaitForPage(PageId.CrewSearch);
    }
}
