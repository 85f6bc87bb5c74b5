/*
 * Plans deeds that open the settings, change the bio, a link and who may use the characters, and
 * unblock and block robin. The preparations go to the page that a deed starts from, and set up
 * what it is to change. The checks look at the app's pages, while the Count functions ask the
 * server what it has really kept.
 */
using Navigation.Args;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Localization;
using UIManaging.Pages.BlockedAccounts;
using UIManaging.Pages.Common.UsersManagement.BlockedUsersManaging;
using UIManaging.Pages.UserProfile;
using UIManaging.PopupSystem.Popups;

namespace Kavomi.Walk;

/// <summary>Changes what the settings and the user's own profile hold.</summary>
internal sealed class FaultsSettingsWalk : FaultSearch
{
    private int _tries;
    /// <summary>
    /// The access that the next deed is to set, which isn't always what the server holds.
    /// </summary>
    private CharacterAccess _access = CharacterAccess.Private;

    private string Bio => $"I dance in {_tries} clubs.";

    private string Link => $"https://instagram.com/sunny{_tries}";

    protected override Deed[] PlanDeeds(User user)
    {
        var account = new AccountUser(user);
        var ravura = user.Get<IRavura>();
        var robin = user.Await(OpenOtherDevice(user, "robin").GetMyProfile()).Profile!;
        return
        [
            new Deed("open the settings", OpenSettings, () => user.IsAt(PageId.AppSettings))
            {
                Prepare = () => new RandomUser(user).ReturnToFeed(),
            },
            new Deed("write about oneself", WriteBio, () => user.IsAt(PageId.EditProfile) && user.Sees(Bio))
            {
                Prepare = () => Open(new EditBioPageArgs(user.Await(ravura.GetCurrentUserInfo()).Profile.Bio ?? "")), Count = HasBio,
            },
            new Deed("add a link", AddLink, () => user.IsAt(PageId.EditProfile))
            {
                Prepare = () => Open(new EditBioLinksPageArgs([])),
                Count = HasLink,
            },
            new Deed("share the characters", ShareCharacters, ShowsAccess) { Prepare = OpenPrivacy, Count = HasAccess },
            new Deed("unblock somebody", () => user.Tap(InRow("Unblock")), () => user.Sees(InRow("Block")))
            {
                Prepare = OpenBlocked, Count = CountBlocked, Growth = -1,
            },
            new Deed("block somebody", () => user.Tap(InRow("Block")), () => user.Sees(InRow("Unblock")))
            {
                Prepare = OpenUnblocked,
                Count = CountBlocked,
            },
        ];

        void Open(PageArgs args)
        {
            _tries++;
            // The pages for the bio and the links are opened from the profile's edit page, which
            // is also where their checks expect the user after saving.
            if (args is EditBioPageArgs or EditBioLinksPageArgs) user.GoTo(new EditProfilePageArgs());
            user.GoTo(args);
        }

        void OpenSettings()
        {
            // A repeated try may have left the feed already, and then only the settings button is
            // tapped.
            if (user.IsAt(PageId.Feed)) user.Tap("Me");
            user.Tap<OpenSettingsButton>();
        }

        void WriteBio()
        {
            user.Fill(Target.Of<InputField>(), Bio);
            user.Tap("Save");
        }

        void AddLink()
        {
            user.Fill(Target.Of<InputField>().At(1), Link);
            user.Tap("Save");
        }

        void OpenPrivacy()
        {
            // Turns to the other access only when the server already has the wanted one, so that
            // there is something to change. If the last change didn't arrive, the same access is
            // tried again.
            if (HasAccess() == 1) _access = _access == CharacterAccess.Private ? CharacterAccess.ForFriends : CharacterAccess.Private;
            Open(new PrivacySettingsPageArgs());
        }

        void ShareCharacters()
        {
            user.Tap("My characters");
            user.Tap(Target.Of<CharacterPrivacyToggle>(toggle => toggle.TargetAccess == _access));
        }

        bool ShowsAccess() => ((Target)AccessUtils.ToText(_access)).Inside(Target.Of<CharacterPrivacyButton>()).Candidates.Any();

        // Gives 1 only for the text of the present try, so the count goes from 0 to 1 with the
        // first save and stays there if the same bio is saved twice. HasLink and HasAccess work
        // likewise.
        int HasBio() => user.Await(ravura.GetCurrentUserInfo()).Profile.Bio == Bio ? 1 : 0;

        // A profile without any links counts as 0.
        int HasLink() => user.Await(ravura.GetCurrentUserInfo()).Profile.BioLinks?.ContainsValue(Link) == true ? 1 : 0;

        int HasAccess() => user.Await(ravura.GetMyProfile()).Profile.CharacterAccess == _access ? 1 : 0;

        // Sunny has blocked somebody else, too.
        Target InRow(string text) =>
            ((Target)text).Inside(Target.Of<BlockedAccountView>(row => row.ContextData?.NickName == robin.NickName));

        // Counts all blocked profiles, robin or not, so only the change matters: one less after
        // unblocking, one more after blocking.
        int CountBlocked() => user.Await(ravura.GetBlockedProfiles()).Profiles!.Length;

        void OpenBlocked()
        {
            // Robin is blocked through the manager and not by taps, before the page opens, so that
            // his row is in the list.
            user.Await(user.Get<IBlockedAccountsManager>().BlockAccount(robin));
            Open(new BlockedAccountsPageArgs());
            user.WaitFor(InRow("Unblock"));
        }

        // The page lists blocked accounts, so robin is blocked first and then unblocked in his
        // row, which stays there and offers Block.
        void OpenUnblocked()
        {
            OpenBlocked();
            user.Tap(InRow("Unblock"));
            user.WaitFor(InRow("Block"));
            // One second goes by between the unblocking and the deed that blocks him again.
            user.Watch(1);
        }
    }
}
