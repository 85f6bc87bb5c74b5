/*
 * Sets up conflicts between a draft on the server and work that a device still holds, and checks
 * which state ends up where. Write leaves a caption unsaved on the device; killing the program or
 * saving the same draft from elsewhere then makes the two states part ways. The next start, or the
 * way out of the editor, has to settle it, and the result is read from the server through
 * ReadDrafts and ReadLevel. The visits build on one another, because the draft in _draft and its
 * caption carry over.
 */
using Extensions;
using Models;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Pages.LevelEditor;
using ILevelService = Common.RavuraAdapter.ILevelService;

namespace Kavomi.Walk;

/// <summary>
/// A draft is saved while an older state of it still waits on this device: what was saved last stays, and the older state becomes a draft
/// beside it.
/// </summary>
internal sealed class DraftCopiesWalk : Walk
{
    private const string QUESTION = "One of your videos is unfinished";

    /// <summary>
    /// Id of the draft in play, set in the first visit and replaced in GiveUpWhatWasSavedElsewhere.
    /// Write, ReadLevel and SaveOnAnotherDevice work on whichever draft it names.
    /// </summary>
    private long _draft;

    protected override void Run()
    {
        VisitAs("sunny", user =>
        {
            _draft = ReadDrafts(user)[0];
            Write(user, "older");
            // Leaves "older" waiting on the device, so that "newer" can be saved past it.
            StopWaitingForRecorder(user);
            Write(user, "newer");
            SaveAsDraft(user);

            // Counted after "newer" is saved and before the question is answered, so the one draft
            // more can only come from the older state.
            var drafts = ReadDrafts(user);
            user.GoTo(new HomePageArgs());
            user.WaitFor(QUESTION);
            user.PressEscape();
            user.WaitFor("Your video is in your drafts");
            Expect(ReadDrafts(user).Length == drafts.Length + 1, "the older state in a draft of its own");
            Expect(ReadCaptions(user).Contains("newer"), "the newer work");

            Write(user, "from here");
            // Ends the program with "from here" unsaved, which is what the next visit is asked
            // about.
            user.Kill();
        });
        Visit(user =>
        {
            user.WaitFor(QUESTION);
            var drafts = ReadDrafts(user);
            // Comes between the question and its answer: the device now continues from a state
            // that the server has already replaced.
            SaveOnAnotherDevice(user);
            user.Tap("Continue to edit");
            new EditorUser(user).WaitUntilReady();
            user.Tap(Target.Named("Exit"));
            user.Tap("Save as draft and leave");
            user.WaitForPage(PageId.UserProfile);
            Expect(ReadDrafts(user).Length == drafts.Length + 1, "what was made here in a draft of its own");
            Expect(ReadLevel(user).Description == "from elsewhere", "what was saved on another device");

            Write(user, "never mind");
            user.Kill();
        });
        Visit(user =>
        {
            user.WaitFor(QUESTION);
            user.Tap("No, delete it");
            user.WaitFor("Changes deleted. The draft stays");
            user.TakePicture("changes-deleted");
            // The save from elsewhere changed only the description, so the caption is still
            // "newer", and neither "from here" nor "never mind" has reached this draft.
            Expect(ReadCaptions(user).Contains("newer"), "the draft as it was");
        });
        var line = new PoorLine();
        VisitAs("sunny", user =>
        {
            Write(user, "undone");
            // Going on to the publish page saves the caption "undone" to the server, so that there
            // is something to take back.
            GoOnAndComeBack(user);
            user.PressEscape();
            // From here on, posts to an address ending in "/level" get stuck. The undo happens on
            // the device but cannot reach the server, where the check below still finds "undone".
            line.Decide = PoorLine.For("POST .*/level$", Fate.Stuck);
            user.Tap("Undo changes and go back");
            new EditorUser(user).WaitUntilReady();
            user.Tap(Target.Named("Exit"));
            user.Tap("Leave");
            user.WaitForPage(PageId.DraftsPage);
            Expect(ReadCaptions(user).Contains("undone"), "the draft as it was saved on the way to publishing");
            user.Kill();
        });
        // With the line clear again, the next visit has to bring the server up to date by itself.
        line.Decide = null;
        VisitAs("sunny", user =>
        {
            user.WaitUntil(() => !ReadCaptions(user).Contains("undone"), "the draft without what was undone");
            GiveUpWhatWasSavedElsewhere(user);
        });
    }

    private void GiveUpWhatWasSavedElsewhere(User user)
    {
        var editor = new EditorUser(user);
        editor.Open();
        editor.RecordTake();
        new PostRecordUser(user).OpenFromRecording();
        GoOnAndComeBack(user);
        var drafts = ReadDrafts(user);
        // The way to the publish page has saved the new take as a draft; it comes first in the
        // list and is the one changed elsewhere next.
        _draft = drafts[0];
        SaveOnAnotherDevice(user);
        user.PressEscape();
        editor.WaitForTakes(1);
        editor.RecordTake();
        editor.Leave();
        // Leaves time for an unwanted save to arrive. Without it the comparison could pass too
        // early.
        user.Watch(3);
        Expect(ReadDrafts(user).SequenceEqual(drafts), "what was saved on another device, and nothing else");
    }

    private static void GoOnAndComeBack(User user)
    {
        user.Tap("Next");
        user.WaitForPage(PageId.PublishPage);
        new PublishUser(user).FinishDescription();
        user.GoBack();
        new PostRecordUser(user).WaitUntilReady();
    }

    private void Write(User user, string caption)
    {
        // Starts from the profile whatever page was open. The caption is not saved here; the
        // caller decides what becomes of it.
        user.GoTo(new UserProfileArgs(showBackButton: false, showNavigationBar: true));
        var editor = new PostRecordUser(user);
        editor.OpenDraft(() => _draft);
        editor.WriteCaption(caption);
    }

    /// <summary>What he has gone back to waits on this device then. The button comes after some seconds.</summary>
    private static void StopWaitingForRecorder(User user)
    {
        user.PressEscape();
        user.Tap("Undo changes and go back");
        user.WaitForPage(PageId.LevelEditor);
        var cover = Target.All<EditingPageLoading>().First(cover => cover.GetComponentInParent<LevelEditorPage>() != null);
        // The button is called directly, even while inactive, instead of waiting until it can be
        // tapped.
        cover.GetComponentsInChildren<Button>(includeInactive: true).Single().OnClick.Invoke();
        user.WaitForPage(PageId.DraftsPage);
    }

    private static void SaveAsDraft(User user)
    {
        user.PressEscape();
        user.Tap("Save as draft and leave");
        user.WaitForPage(PageId.UserProfile);
    }

    private void SaveOnAnotherDevice(User user)
    {
        // Saves the server's own copy under a renewed draft key. The same id in the answer proves
        // that the draft was replaced and not doubled.
        var opened = ReadLevel(user);
        opened.RenewDraftKey();
        opened.Description = "from elsewhere";
        Expect(user.Await(user.Get<ILevelService>().SaveLevelAsync(opened)).Level?.Id == _draft, "the draft saved elsewhere");
    }

    private Level ReadLevel(User user) => user.Await(user.Get<ILevelService>().GetLevelAsync(_draft)).Level!;

    private List<string> ReadCaptions(User user) =>
        [.. ReadLevel(user).Event.SelectMany(ev => ev.Caption).Select(caption => caption.Text)];

    /// <summary>
    /// The ids keep the order of the server's answer, on which the uses of the first entry rely.
    /// </summary>
    private static long[] ReadDrafts(User user) => [.. user.Await(user.Get<IRavura>().GetLevelDrafts(99, 0)).Models!.Select(draft => draft.Id)];
}
