/*
 * Checks drafts from the grid, the publish page and the server in three independent parts:
 * deleting, keeping settings, and showing a change of clothes. Each part brings about a state
 * through the interface and compares it with the ids, settings or picture version read before or
 * after. The second part spreads over two visits, since it has to show that privacy and comments
 * outlast the program. DeleteDrafts comes first and takes three drafts away; the later parts open
 * whichever draft is the latest.
 */
using Modules.LevelManaging.Editing.LevelManagement;
using Navigation.Args;
using UIManaging.Localization;
using UIManaging.Pages.DraftsPage;
using UIManaging.Pages.PublishPage;
using UIManaging.PopupSystem.Popups;

namespace Kavomi.Walk;

/// <summary>Deletes one draft, then two at once. Another one that only its maker may watch stays so when the program ends.</summary>
internal sealed class DraftsWalk : Walk
{
    protected override void Run()
    {
        VisitAs("sunny", DeleteDrafts);
        VisitAs("sunny", user =>
        {
            OpenPublishPage(user);
            user.Tap("Options");
            // Turns comments off; the next visit expects to find the switch that way.
            user.Tap(PublishUser.Switch("Comments"));
            user.Tap<PrivacyButton>();
            user.Tap("Only me");
            new PublishUser(user).CloseSettings();

            // On another device. What is kept here is a draft again.
            var deleted = new PostRecordUser(user).Levels.GetRequiredLevel().Id;
            // The draft is deleted on the server while the publish page still holds it. Saving
            // then cannot update it and has to make a draft again.
            Expect(user.Await(user.Get<IRavura>().DeleteLevel(deleted)).IsSuccess, "a deleted draft");
            // Read after the deletion, so that one more than this means the draft has come back.
            var others = ReadDrafts(user);
            user.Tap("Draft");
            user.WaitForPage(PageId.UserProfile);
            user.WaitUntil(() => ReadDrafts(user).Length == others.Length + 1, "the draft once more");
        });
        VisitAs("sunny", user =>
        {
            OpenPublishPage(user);
            user.TakePicture("private-draft");
            // Looks inside the access attribute, since the same words could stand elsewhere on the
            // page.
            user.WaitFor(((Target)"Only me").Inside(Target.Of<VideoPostAccessAttribute>()));
            user.Tap("Options");
            // Waits for the switch to be on the screen; the next line reads its state at once.
            user.Locate(PublishUser.Switch("Comments"));
            Expect(!PublishUser.Switch("Comments").Candidates.Single().GetComponent<Toggle>()!.IsOn, "no comments, as chosen before");
        });
        VisitAs("sunny", OpenDraftInOtherClothes);
    }

    /// <summary>The film will show them, so the draft's picture does too. Nothing was edited for that.</summary>
    private static void OpenDraftInOtherClothes(User user)
    {
        var (editor, postRecord, wardrobe) = (new EditorUser(user), new PostRecordUser(user), new WardrobeUser(user));
        editor.Open();
        editor.RecordTake();
        postRecord.OpenFromRecording();
        user.Tap("Next");
        FinishDescription(user, "in-former-clothes");
        // The version of the first clip's first file serves as the picture's fingerprint: a new
        // picture has another version.
        var former = FindPicture(user);
        user.Tap("Draft");
        user.WaitForPage(PageId.UserProfile);

        user.Tap(Target.Named("Wardrobe"));
        wardrobe.WaitUntilReady();
        wardrobe.Browse("Clothes", "Bottoms");
        wardrobe.PutOn(wardrobe.Trousers);
        wardrobe.Save();
        user.WaitForPage(PageId.UserProfile);

        postRecord.OpenLatestDraft();
        user.PressEscape();
        editor.WaitUntilReady();
        user.Tap(Target.Named("Exit"));
        // The popup must be open before an option is found absent. Otherwise the check below would
        // pass merely because nothing is shown yet.
        user.WaitFor("Leave");
        user.TakePicture("nothing-to-save");
        Expect(!user.Sees(user.Get<LevelEditorPopupLocalization>().ExitPopupExitSaveDraftOption), "nothing to save");
        user.Tap("Leave");
        user.WaitForPage(PageId.DraftsPage);
        user.PressEscape();

        // Opened a second time, now to go on to publishing, where the picture has to follow the
        // new clothes.
        postRecord.OpenLatestDraft();
        user.Tap("Next");
        FinishDescription(user, "in-other-clothes");
        Expect(FindPicture(user) != former, "a picture of the clothes that the film will show");
    }

    private static void FinishDescription(User user, string picture)
    {
        user.WaitForPage(PageId.PublishPage);
        new PublishUser(user).FinishDescription();
        user.TakePicture(picture);
    }

    /// <summary>
    /// Needs a loaded level with at least one clip, and a first clip with a file.
    /// </summary>
    private static string FindPicture(User user) => new PostRecordUser(user).Levels.GetRequiredLevel().Event.First().Files[0].Version;

    private static void OpenPublishPage(User user)
    {
        user.Tap("Me");
        new PostRecordUser(user).OpenLatestDraft();
        user.Tap("Next");
        user.WaitForPage(PageId.PublishPage);
        new PublishUser(user).FinishDescription();
    }

    private static void DeleteDrafts(User user)
    {
        // Needs at least three drafts. Of A, B, C and D, A is deleted alone, then B and C
        // together, and D has to remain.
        var ids = ReadDrafts(user);
        user.Tap("Me");
        new PostRecordUser(user).OpenDrafts();
        user.Tap(Draft(ids[0]));
        user.TakePicture("draft-chosen");
        user.Tap(Target.Named("DeleteDraft"));
        Confirm(user, "Draft deleted");

        user.Tap("Select");
        foreach (var id in ids[1..3]) user.Tap(Target.Of<Toggle>().Inside(Draft(id)));
        user.TakePicture("two-chosen");
        user.Tap("Delete 2 drafts");
        Confirm(user, "Drafts deleted");
        // The grid and the server are checked apart, as one could be right without the other. The
        // server's list must also keep its order.
        Expect(!Target.All<DraftItem>().Any(item => ids[..3].Contains(item.Id)), "none of the deleted drafts in the grid");
        Expect(ReadDrafts(user).SequenceEqual(ids[3..]), "all other drafts on the server");

        user.Tap("Select");
        // Selecting has to be on before Escape is pressed; a single press then leads back to the
        // profile.
        user.WaitFor("Cancel");
        user.PressEscape();
        user.WaitForPage(PageId.UserProfile);
    }

    /// <summary>
    /// Found by id, not by place, because the places in the grid shift after a deletion.
    /// </summary>
    private static Target Draft(long id) => Target.Of<DraftItem>(item => item.Id == id);

    private static long[] ReadDrafts(User user) =>
        [.. user.Await(user.Get<IRavura>().GetLevelDrafts(50, 0)).Models!.Select(draft => draft.Id)];

    private static void Confirm(User user, string message)
    {
        user.WaitFor("Keep");
        // Kept to the popup, so that a "Delete" on the page behind it is not tapped.
        user.Tap(((Target)"Delete").Inside(Target.Of<UIManaging.PopupSystem.Popups.BasePopup>()));
        user.WaitFor(message);

        // The next one is not told while this one is.
        user.WaitUntilGone(message);
    }
}
