using Navigation.Args;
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
            user.Tap(PublishUser.Switch("Comments"));
            user.Tap<PrivacyButton>();
            user.Tap("Only me");
            new PublishUser(user).CloseSettings();
            user.Tap("Draft");
            user.WaitForPage(PageId.UserProfile);
        });
        VisitAs("sunny", user =>
        {
            OpenPublishPage(user);
            user.TakePicture("private-draft");
            user.WaitFor(((Target)"Only me").Inside(Target.Of<VideoPostAccessAttribute>()));
            user.Tap("Options");
            user.Locate(PublishUser.Switch("Comments"));
            Expect(!PublishUser.Switch("Comments").Candidates.Single().GetComponent<Toggle>()!.IsOn, "no comments, as chosen before");
        });
    }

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
        Expect(!Target.All<DraftItem>().Any(item => ids[..3].Contains(item.Id)), "none of the deleted drafts in the grid");
        Expect(ReadDrafts(user).SequenceEqual(ids[3..]), "all other drafts on the server");

        user.Tap("Select");
        user.WaitFor("Cancel");
        user.PressEscape();
        user.WaitForPage(PageId.UserProfile);
    }

    private static Target Draft(long id) => Target.Of<DraftItem>(item => item.Id == id);

    private static long[] ReadDrafts(User user) =>
        [.. user.Await(user.Get<IRavura>().GetLevelDrafts(50, 0)).Models!.Select(draft => draft.Id)];

    private static void Confirm(User user, string message)
    {
        user.WaitFor("Keep");
        user.Tap(((Target)"Delete").Inside(Target.Of<UIManaging.PopupSystem.Popups.BasePopup>()));
        user.WaitFor(message);

        // The next one is not told while this one is.
        user.WaitUntilGone(message);
    }
}
