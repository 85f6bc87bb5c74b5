/*
 * Goes through a friend's profile, the user's own profile, its editors and the settings, and takes
 * a picture at each stop. VisitProfiles leads the way and hands over to EditProfile and then
 * LookAtSettings. The only state they share is the page that is open: each step starts where the
 * one before it ended. That is why a step back is followed by a wait for the page it should lead
 * to, and why steps can't be moved around freely.
 */
using System.Numerics;
using Navigation.Args;
using UIManaging.Common;
using UIManaging.Pages.Chats;
using UIManaging.Pages.UserProfile;

namespace Kavomi.Walk;

/// <summary>Looks at a friend's profile and one's own, edits it, and goes through the settings.</summary>
internal sealed class ProfileWalk : Walk
{
    /// <summary>Where nothing but the cover is.</summary>
    private static readonly Vector2 BESIDE_PORTRAIT = new(0.1f, 0.84f);

    protected override void Run() => VisitAs("sunny", VisitProfiles);

    private static void VisitProfiles(User user)
    {
        user.Tap<UserProfileButton>();
        user.WaitForPage(PageId.UserProfile);
        user.TakePicture("profile-of-a-friend");
        user.Tap("Friends");
        user.Tap("Unfollow");
        user.WaitFor("Follow back");
        user.TakePicture("not-followed-any-more");
        // The button is dimmed once the two no longer follow each other, but it still takes a tap
        // and then explains itself instead of opening a chat. Waiting for the lower alpha makes
        // sure that the tap meets it in that state.
        user.WaitFor<SendMessageButton>(button => button.SceneObject.GetComponent<CanvasGroup>()!.Alpha < 1f);
        user.Tap<SendMessageButton>();
        user.WaitFor("You can write to each other once you follow each other.");
        // Undoes the unfollowing from above before the walk goes on to the videos.
        user.Tap("Follow back");
        user.SwipeUp();
        user.TakePicture("videos-of-a-friend");
        user.Tap<VideoListItem>();
        user.WaitForPage(PageId.Feed);
        user.TakePicture("video-of-a-friend");
        // Two steps back, from the video to the profile and from there to the feed, where the next
        // tap expects to start.
        user.GoBack();
        user.WaitForPage(PageId.UserProfile);
        user.GoBack();
        user.WaitForPage(PageId.Feed);

        user.Tap("Me");
        user.WaitForPage(PageId.UserProfile);
        user.TakePicture("own-profile");
        // The cover is hit by position, as a share of the screen: at 1000 by 2000 the finger would
        // land on (100, 1680).
        user.Finger.Tap(Screen.SIZE * BESIDE_PORTRAIT);
        user.WaitForPage(PageId.ProfilePhotoPreview);
        user.TakePicture("cover");
        user.GoBack();
        user.WaitForPage(PageId.UserProfile);
        user.Tap(Target.Named("Photo"));
        user.Tap("Take a new photo");
        user.WaitForPage(PageId.ProfilePhotoEditor);
        user.Locate(Target.Named("Shot"));
        user.TakePicture("photo-studio");
        user.GoBack();
        user.WaitForPage(PageId.UserProfile);
        user.Tap("Followers");
        user.WaitForPage(PageId.FollowersPage);
        user.TakePicture("followers");
        user.Tap("Following");
        user.TakePicture("followed-people");
        user.GoBack();
        user.WaitForPage(PageId.UserProfile);
        EditProfile(user);
        LookAtSettings(user);
    }

    /// <summary>
    /// Needs the own profile open and returns to it. Only the bio is saved; the links are just
    /// looked at, and the new name is given up.
    /// </summary>
    private static void EditProfile(User user)
    {
        user.Tap("Edit profile");
        user.WaitForPage(PageId.EditProfile);
        user.TakePicture("edit-profile");
        user.Tap("Links");
        user.WaitForPage(PageId.EditBioLinks);
        user.TakePicture("edit-links");
        user.GoBack();
        user.WaitForPage(PageId.EditProfile);
        user.Tap("User name");
        user.WaitForPage(PageId.EditUsername);
        user.Tap<InputField>();
        // Five characters, as many as "sunny" has, make room for a name that another user already
        // bears.
        user.Erase(5);
        user.Type("robin");
        user.WaitFor("Somebody already has this name.");
        user.TakePicture("name-taken");
        user.GoBack();
        // Going back with an unsaved change raises a question. This is the answer that drops the
        // change; the bio editor below gets the other one.
        user.Tap("Leave");
        user.WaitForPage(PageId.EditProfile);
        user.Tap("About you");
        user.WaitForPage(PageId.EditBio);
        user.Type(" I dance a lot.");
        user.TakePicture("edit-bio");
        user.GoBack();
        // Stay keeps the editor open with the typed text, so that Save still has something to
        // store.
        user.Tap("Stay");
        user.Tap("Save");
        user.WaitForPage(PageId.EditProfile);
        user.TakePicture("bio-saved");
        user.GoBack();
        user.WaitForPage(PageId.UserProfile);
    }

    /// <summary>
    /// Needs the own profile open and ends on the main settings page, without changing a setting.
    /// Blocked people lies one level below privacy, so it takes two steps back from there.
    /// </summary>
    private static void LookAtSettings(User user)
    {
        user.Tap<OpenSettingsButton>();
        user.WaitForPage(PageId.AppSettings);
        user.TakePicture("settings");
        user.Tap("Quality and memory");
        user.WaitForPage(PageId.AdvancedSettings);
        user.TakePicture("quality-and-memory");
        user.GoBack();
        user.WaitForPage(PageId.AppSettings);
        user.Tap("Privacy");
        user.WaitForPage(PageId.PrivacySettings);
        user.TakePicture("privacy");
        user.Tap("Blocked people");
        user.WaitForPage(PageId.BlockedAccountsPage);
        user.TakePicture("blocked-people");
        user.GoBack();
        user.WaitForPage(PageId.PrivacySettings);
        user.GoBack();
        user.WaitForPage(PageId.AppSettings);
        user.Tap("Manage account");
        user.WaitForPage(PageId.ManageAccountPage);
        user.TakePicture("account");
        user.GoBack();
        user.WaitForPage(PageId.AppSettings);
    }
}
