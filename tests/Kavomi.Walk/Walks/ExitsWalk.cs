/*
 * Leads a user through the ways of making a video and, where leaving would lose something,
 * declines the question, works on and then leaves for good. Run holds a table of named ways; each
 * starts from the feed and must end without an unfinished video. Stay checks the declining, while
 * Undo and GiveUpRecording lead out. The helpers for recorder, editor and wardrobe act for the
 * same user, and one line to the server can hold a request back. Ways that check drafts compare
 * with a count of their own, since drafts of other ways remain.
 */
using System.Numerics;
using Extensions;
using Modules.AssetsStoraging.Core;
using Modules.CharacterManagement;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.TempSaves.Manager;
using Modules.UserScenarios.Common;
using Navigation.Args;
using Navigation.Bar;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Common;
using UIManaging.Pages.Feed.Remix;
using UIManaging.Pages.PublishPage;
using UIManaging.Pages.VideoMessage;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Popups;
using ILevelService = Common.RavuraAdapter.ILevelService;

namespace Kavomi.Walk;

/// <summary>
/// Meets each question that stands between a user and the way out of making something. Answers it with every button, Escape and a tap beside
/// it, and goes on working: only what was given up is gone. ONLY=battle takes one of the ways.
/// </summary>
internal sealed class ExitsWalk : Walk
{
    private const string FATE = "What about your video?";
    /// <summary>
    /// Serves twice: Stay recognises the question by this text, and Undo taps it as the answer that
    /// gives up the edits. EXIT_CHALLENGE is used in the same two roles.
    /// </summary>
    private const string UNDO = "Undo changes and go back";
    private const string KEEP = "Save as draft and leave";
    private const string START_OVER = "Delete and start over";
    private const string EXIT_CHALLENGE = "Exit challenge";

    /// <summary>
    /// In seconds. Stay gives a question this long to disappear before it takes the answer as
    /// ignored.
    /// </summary>
    private const double LONGEST_FADE = 0.6;

    private const long SPACE_PICNIC = 41, YOUR_OWN_STAGE = 12, ROBOT_WARDROBE = 14;

    /// <summary>
    /// Halfway across the screen and 40 short of its full height, a point that the questions leave
    /// free.
    /// </summary>
    private static readonly Vector2 BESIDE = new(Screen.WIDTH / 2f, Screen.HEIGHT - 40);

    /// <summary>
    /// Shared by all ways. Whoever holds requests back through Decide must set it to null and call
    /// LetGo, or the saves of later ways would be stuck as well.
    /// </summary>
    private readonly PoorLine _line = new();

    private User _user = null!;
    private EditorUser _recording = null!;
    private PostRecordUser _editor = null!;
    private WardrobeUser _wardrobe = null!;
    /// <summary>
    /// Set by each accepted request that marks something as deleted, in whatever way it happens. It
    /// must therefore be set to false right before the deletion that is to be observed.
    /// </summary>
    private bool _hasDeletedDraft;

    protected override void Run()
    {
        SetServerSetting("SampleUsers:Active", "false");
        (string Name, Action Go)[] ways =
        [
            ("video", MakeVideo), ("published", ComeBackFromPublishing), ("slow-line", StartOverWhileSaving), ("only-clip", DeleteOnlyClip),
            ("choices", StartOverAfterChoosing), ("draft", EditDraft), ("undone", LeaveWithoutWhatWasSaved),
            ("new-clips", ReplaceAllClips), ("slow-undo", UndoWhileSaving), ("template", UseTemplate), ("remix", Remix), ("home-remix", RemixFromHome), ("challenge", TakeChallenge),
            ("stage", RecordForChallenge), ("battle", EnterBattle), ("message", MakeMessage), ("film", UploadFilm), ("character", EditCharacter),
            ("switch", SwitchEditors), ("for-message", GiveUpForMessage),
        ];
        // Takes several names separated by a bar: battle|film runs these two, in the order of the
        // table and not of the variable.
        var only = Environment.GetEnvironmentVariable("ONLY")?.Split('|');
        _line.Accepted += request => _hasDeletedDraft |= request.Contains("/mark-deleted");
        VisitAs("sunny", user =>
        {
            _user = user;
            (_recording, _editor, _wardrobe) = (new(user), new(user), new(user));
            // Without ONLY the call yields null, and null != false is true, so every way is taken.
            // With it, only names on the list remain.
            foreach (var (name, go) in ways.Where(way => only?.Contains(way.Name) != false))
            {
                Console.WriteLine($"== {name}");
                new RandomUser(user).ReturnToFeed();
                go();
                // A video that was saved as a draft or given up must not be offered again, so this
                // holds after each way, however it ended.
                Expect(user.Get<UnfinishedVideos>().Find() is null, "nothing to go on with at the next start");
                user.CheckLog();
            }
        });
    }

    private void MakeVideo()
    {
        _recording.Open();
        _recording.RecordTake();
        _recording.RecordTake();
        // The question is called up three times, once for each manner of declining, and the
        // recorder is used after each to show that it still works.
        Stay(FATE, LeaveRecording, UseRecordingEditor, "Cancel");
        _editor.OpenFromRecording();
        // Leaves one of two clips. Undo must bring the other back, which is why the recorder is
        // expected to have two takes again.
        DeleteClip(2);
        LookIntoWardrobe();
        Stay(UNDO, _user.PressEscape, UseEditor, "Cancel");
        Undo();
        _recording.WaitForTakes(2);

        _editor.OpenFromRecording();
        // From here the recorder is open on top of the editor, and its exit asks only about the
        // clips that were added since.
        _user.Tap(Target.Named("AddClip"));
        _recording.WaitUntilReady();
        _recording.RecordTake();
        Stay("Delete your new clips?", LeaveRecording, UseRecordingEditor, "Keep");
        LeaveRecording();
        _user.Tap("Delete");
        _editor.WaitUntilReady();
        // Two takes, one more and the deletion of that one make two again: only the new clip is
        // gone.
        Expect(_recording.Takes == 2, "the takes from before");
        // Nothing has been edited since the editor was opened, so Escape leads back without a
        // question.
        _user.PressEscape();
        _recording.WaitForTakes(2);
        GiveUpRecording(PageId.CreatePost);
    }

    private void ComeBackFromPublishing()
    {
        var drafts = CountDrafts();
        _recording.Open();
        _recording.RecordTake();
        _recording.RecordTake();
        _editor.OpenFromRecording();
        GoOnAndComeBack();
        // A trip to the publishing page is no edit, so Escape still leads back without a question.
        // After the deleted clip below it does ask, although the trip came later.
        _user.PressEscape();
        _recording.WaitForTakes(2);

        _editor.OpenFromRecording();
        DeleteClip(2);
        GoOnAndComeBack();
        Stay(UNDO, _user.PressEscape, UseEditor, "Cancel");
        Undo();
        _recording.WaitForTakes(2);
        LeaveRecording();
        // After the trip to publishing the question offers to keep a draft as well. Its button is
        // awaited to prove that, but the answer is to start over.
        _user.WaitFor(KEEP);
        _user.Tap(START_OVER);
        _recording.Begin();
        Expect(_recording.Takes == 0, "a new beginning");
        // Waited for and not compared at once, since the draft from the trip to publishing may be
        // deleted on the server a little later.
        _user.WaitUntil(() => CountDrafts() == drafts, "no draft of what was deleted");
        GiveUpRecording(PageId.CreatePost);
    }

    /// <summary>What was deleted is no draft later.</summary>
    private void StartOverWhileSaving()
    {
        var drafts = CountDrafts();
        _recording.Open();
        _recording.RecordTake();
        _editor.OpenFromRecording();
        GoOnEditingWhileSaving();
        _user.PressEscape();
        _recording.WaitUntilReady();
        LeaveRecording();
        // Earlier ways delete drafts too, so the flag is lowered right before the tap that must
        // raise it again.
        _hasDeletedDraft = false;
        _user.Tap(START_OVER);
        _recording.Begin();
        // First new requests are let through, then the held one is released. The save thus arrives
        // after its video has been deleted.
        _line.Decide = null;
        _line.LetGo();
        // The count means something only after this: before, it could match simply because the
        // late draft had not yet arrived.
        _user.WaitUntil(() => _hasDeletedDraft, "the end of the late draft");
        Expect(CountDrafts() == drafts, "no draft of what was deleted");
        GiveUpRecording(PageId.CreatePost);
    }

    /// <summary>It was a draft on the way to publishing.</summary>
    private void DeleteOnlyClip()
    {
        var drafts = CountDrafts();
        _recording.Open();
        _recording.RecordTake();
        _editor.OpenFromRecording();
        GoOnAndComeBack();
        _user.PressEscape();
        _recording.WaitForTakes(1);
        // In the recorder, Undo asks for confirmation by turning into a second button. With the
        // only take gone, the draft that publishing had saved must go too.
        _user.Tap("Undo");
        _user.Tap("Delete?");
        _user.WaitUntil(() => CountDrafts() == drafts, "no draft of what was deleted");
        GiveUpRecording(PageId.CreatePost);
    }

    /// <summary>What was written to friends went with the old video.</summary>
    private void StartOverAfterChoosing()
    {
        const string text = "Just for you";
        _recording.Open();
        _recording.RecordTake();
        OpenMessageSettings();
        _user.Tap(Target.Of<InputField>());
        _user.Type(text);
        // The text is left in place on purpose: it has to be there when the video is deleted, so
        // that its absence later shows something.
        new PublishUser(_user).CloseSettings();
        _user.GoBack();
        _editor.WaitUntilReady();
        GoOnAndComeBack();
        _user.PressEscape();
        _recording.WaitUntilReady();
        LeaveRecording();
        _user.Tap(START_OVER);
        _recording.ClosePlaces();
        _user.WaitFor(Target.Named("NextStep")); // the place is chosen, as at the first time
        _user.TakePicture("started-over");
        _recording.WaitUntilReady();
        _recording.RecordTake();
        OpenMessageSettings();
        // Waits for the field first. A page that is not yet there would show no text either, and
        // the check below would pass for nothing.
        _user.Locate(Target.Of<InputField>());
        Expect(!_user.Sees(text), "no text of the deleted video");
        new PublishUser(_user).CloseSettings();
        _user.GoBack();
        _editor.WaitUntilReady();
        _user.PressEscape();
        GiveUpRecording(PageId.CreatePost);
    }

    private void OpenMessageSettings()
    {
        // Needs the recorder open with at least one take and ends in the open message settings.
        // The caller closes them and goes back to the editor.
        _editor.OpenFromRecording();
        _user.Tap("Next");
        _user.WaitForPage(PageId.PublishPage);
        new PublishUser(_user).FinishDescription();
        _user.Tap("Message");
    }

    private void EditDraft()
    {
        var drafts = CountDrafts();
        OpenNewDraft();
        // OpenNewDraft has saved one. The same number at the end of this way shows that later
        // saves went into that draft and made no second one.
        Expect(CountDrafts() == drafts + 1, "one more draft");
        PutOnTrousers();
        DeleteClip(2);
        GoOnAndComeBack();
        Stay(UNDO, _user.PressEscape, UseEditor, "Cancel");
        KeepBothClips();
        Expect(CountDrafts() == drafts + 1, "still one more draft");
    }

    /// <summary>On the way to publishing the draft has got what is given up here.</summary>
    private void LeaveWithoutWhatWasSaved()
    {
        OpenNewDraft();
        // Counted after the draft was made, so it is part of the number, unlike in EditDraft.
        var drafts = CountDrafts();
        DeleteClip(2);
        GoOnAndComeBack();
        Undo();
        _recording.WaitForTakes(2);
        GiveUpRecording(PageId.DraftsPage);
        // The trip to publishing has saved the draft with one clip. Giving up the edit must write
        // the state with two clips back to the server, which can take a moment.
        _user.WaitUntil(() => CountClipsOfLatestDraft() == 2, "both clips in the draft again");
        Expect(CountDrafts() == drafts, "no other draft");

        // The second half has no draft to begin with. The one that publishing makes here must
        // vanish when the video is given up, instead of being set back as above.
        _user.GoBack();
        _recording.Open();
        _recording.RecordTake();
        _editor.OpenFromRecording();
        _editor.WriteCaption("Mine");
        GoOnAndComeBack();
        Undo();
        GiveUpRecording(PageId.CreatePost);
        _user.WaitUntil(() => CountDrafts() == drafts, "no draft of what was given up");
    }

    private void ReplaceAllClips()
    {
        OpenNewDraft();
        var drafts = CountDrafts();
        _user.PressEscape();
        _recording.WaitForTakes(2);
        // Empties the draft without leaving the recorder. The video keeps its tie to the draft, so
        // the new take must replace the old clips there.
        DeleteAllTakes();
        LookAtFilm();
        _recording.RecordTake();
        LeaveRecording();
        _user.Tap(KEEP);
        _user.WaitForPage(PageId.UserProfile);
        // An unchanged number of drafts shows that no second one was made, and the single clip
        // shows that the two old ones are gone.
        Expect((CountDrafts(), CountClipsOfLatestDraft()) == (drafts, 1), "the same draft with the new clip");
    }

    /// <summary>The draft has it by then, but whoever leaves can still keep what he has gone back to.</summary>
    private void UndoWhileSaving()
    {
        OpenNewDraft();
        DeleteClip(2);
        GoOnEditingWhileSaving();
        // The held save carries one clip and reaches the server only now, before the edit is
        // undone. KeepBothClips must then overwrite it with two.
        _line.Decide = null;
        _line.LetGo();
        KeepBothClips();
    }

    /// <summary>Of two clips.</summary>
    private void OpenNewDraft()
    {
        // Makes the draft by leaving the recorder with the button that keeps it, then opens the
        // latest one, which is the one just saved. Ends in the editor.
        _recording.Open();
        _recording.RecordTake();
        _recording.RecordTake();
        LeaveRecording();
        _user.Tap(KEEP);
        _editor.OpenLatestDraft();
    }

    private void KeepBothClips()
    {
        // Starts in the editor with a clip deleted. Undo comes first, so that what is kept in the
        // recorder is the state with two clips.
        Undo();
        _recording.WaitForTakes(2);
        LeaveRecording();
        _user.Tap(KEEP);
        _user.WaitForPage(PageId.UserProfile);
        Expect(CountClipsOfLatestDraft() == 2, "both clips in the draft");
    }

    private void UseTemplate()
    {
        var template = _user.Await(_user.Get<IRavura>().GetEventTemplates(1, 0, characterCount: 1)).Models![0];
        _user.GoTo(new VideosBasedOnTemplatePageArgs { TemplateInfo = template, TemplateName = template.Title });
        _user.Tap<UseTemplateButton>();
        _user.Tap("Use");
        _recording.WaitUntilReady();
        _recording.RecordTake();
        Stay(FATE, LeaveRecording, UseRecordingEditor, "Cancel");
        _editor.OpenFromRecording();
        _editor.WriteCaption("Mine");
        Stay(UNDO, _user.PressEscape, UseEditor, "Cancel");
        Undo();
        // The way out leads to the page where the template was picked, not to the one for new
        // videos. Each caller names the page that it came from.
        GiveUpRecording(PageId.VideosBasedOnTemplatePage);
    }

    private void Remix()
    {
        var (video, level, _) = FindRemixable();
        _user.GoTo(new PreRemixPageArgs(video));
        _user.Tap(Target.Named("StartRemix"));
        _user.Tap("Use");
        // Rows of characters who may not be cast are passed over, because their button would not
        // lead on.
        _user.Tap(Target.Of<Button>().Inside(Target.Of<CharacterButton>(row => row.ContextData is { IsRefused: false })));
        _user.Tap(Target.Named("FinishCasting"));
        _editor.WaitUntilReady();
        // Asked before any edit: a remix that has just been opened already counts as something to
        // lose, unlike a video of one's own.
        Stay(UNDO, _user.PressEscape, UseEditor, "Cancel");
        _editor.WriteCaption("Mine");
        LookIntoWardrobe();
        Undo();
        // After the undo the recorder shows the remixed video itself, with one take for each of
        // its events.
        _recording.WaitForTakes(level.Event.Count);
        Expect(!_editor.Levels.GetRequiredLevel().Event.Any(ev => ev.Caption.Any(caption => caption.Text == "Mine")), "no caption");
        Stay(FATE, LeaveRecording, UseRecordingEditor, "Cancel");
        RecordAllAnew();
        GiveUpRecording(PageId.PreRemixPage);
    }

    /// <summary>Nothing of another maker is left then.</summary>
    private void RecordAllAnew()
    {
        // Expects the recorder and leaves it open again with a single take of the user's own, so
        // that GiveUpRecording can follow.
        DeleteAllTakes();
        _recording.RecordTake();
        _editor.OpenFromRecording();
        _user.Tap("Next");
        _user.WaitForPage(PageId.PublishPage);
        new PublishUser(_user).FinishDescription();
        Expect(!Target.All<VideoPostOriginalCreatorAttribute>().Any(), "no maker of a video that isn't in this one");
        _user.GoBack();
        _editor.WaitUntilReady();
        _user.PressEscape();
    }

    private void RemixFromHome()
    {
        var (video, level, character) = FindRemixable();
        var drafts = CountDrafts();
        _user.GoTo(new HomePageArgs());
        // Popups that the home page may open by itself would cover the editor and get the taps.
        _user.Get<PopupManager>().CloseAllPopups();
        _user.Get<IScenarioManager>().ExecuteLevelRemixingSocialAction(Guid.Empty, 0, level, video.Id, [character]);
        _editor.WaitUntilReady();
        GoOnAndComeBack();
        Stay(UNDO, _user.PressEscape, UseEditor, "Cancel");
        Undo();
        // Here no recorder lies between editor and home page, so Undo leads straight back to where
        // the remix began.
        _user.WaitForPage(PageId.HomePage);
        _user.WaitUntil(() => CountDrafts() == drafts, "no draft of what was given up");
    }

    /// <summary>With a scene that is ready made.</summary>
    private void TakeChallenge()
    {
        Join(ROBOT_WARDROBE);
        _editor.WaitUntilReady();
        Expect(_user.Get<UnfinishedVideos>().Find() is null, "nothing to go on with, as long as one only looks");
        _editor.WriteCaption("Beep");
        LookIntoWardrobe();
        Stay(UNDO, _user.PressEscape, UseEditor, "Cancel");
        // The first question was declined by Stay, so it is asked once more. It offers to keep the
        // video as well as to undo, and keeping leads back to the challenge.
        _user.PressEscape();
        _user.Tap(KEEP);
        _user.WaitForPage(PageId.TaskVideoGrid);

        _user.GoTo(new UserProfileArgs(showBackButton: false, showNavigationBar: true));
        _editor.OpenLatestDraft();
        Expect(_editor.Event.HasCaption(), "the caption in the draft");
        _editor.WriteCaption("Boop");
        // Gives up only the second caption. The draft was opened straight in the editor, so the
        // way leads to the list of drafts without a recorder in between.
        Undo();
        _user.WaitForPage(PageId.DraftsPage);
    }

    /// <summary>Who keeps the video is out of the editors.</summary>
    private void RecordForChallenge()
    {
        Join(YOUR_OWN_STAGE);
        _recording.WaitUntilReady();
        Expect(!_user.Sees(Target.Named("More")), "no ways to videos that don't take part");
        _recording.RecordTake();
        Stay(FATE, LeaveRecording, UseRecordingEditor, "Cancel");
        _editor.OpenFromRecording();
        _editor.WriteCaption("Mine");
        Stay(UNDO, _user.PressEscape, UseEditor, "Cancel");
        // The editor was opened from the recorder, yet keeping the video from here must lead to
        // the profile and not one step back.
        _user.PressEscape();
        _user.Tap(KEEP);
        _user.WaitForPage(PageId.UserProfile);
    }

    private void EnterBattle()
    {
        // Prepared by hand because the voting feed is started through the scenario manager, which
        // wants the universe that fits the gender of the selected character.
        var battle = _user.Await(_user.Get<IRavura>().GetTaskFullInfoAsync(SPACE_PICNIC)).Model!;
        var genderId = _user.Get<CharacterManager>().SelectedCharacter!.GenderId;
        var universe = _user.Get<IMetadataProvider>().MetadataStartPack!.GetUniverseByGenderId(genderId)!;
        _user.GoTo(new TasksPageArgs());
        _user.Get<IScenarioManager>().ExecuteVotingFeed(universe, battle);
        _user.Tap("Get dressed");
        _wardrobe.WaitUntilReady();
        Stay(EXIT_CHALLENGE, _user.PressEscape, () => _user.Locate(Target.Named("Save")), "Cancel");
        _wardrobe.Save();
        _editor.WaitUntilReady();
        Stay(EXIT_CHALLENGE, _user.PressEscape, UseEditor, "Cancel");
        _editor.WriteCaption("Mine");
        LookIntoWardrobe();
        _user.PressEscape();
        // Leads from the editor back into the wardrobe that comes before it in a battle. Saving
        // there opens the editor again, and the caption must have survived the round.
        _user.Tap("Go back");
        _wardrobe.WaitUntilReady();
        _wardrobe.Save();
        _editor.WaitUntilReady();
        Expect(_editor.Event.HasCaption(), "the caption from before");
        _user.Tap("Next");
        _user.Tap("Start voting");
        _user.WaitFor(Target.Named("Like"));
        Stay("Leave the vote?", _user.PressEscape, () => _user.Locate(Target.Named("Like")), "Go on voting");
        _user.PressEscape();
        _user.Tap("Leave");
        _user.WaitForPage(PageId.TasksPage);

        // Whoever leaves during the vote keeps the video: it must turn up as the latest draft,
        // with the first caption in it.
        _user.GoTo(new UserProfileArgs(showBackButton: false, showNavigationBar: true));
        _editor.OpenLatestDraft();
        _editor.WriteCaption("Mine, too");
        LookIntoWardrobe();
        // One caption came with the draft and one was just written. A look into the wardrobe must
        // lose neither the saved nor the unsaved one.
        Expect(_editor.Event.GetCaptionsCount() == 2, "both captions after a look into the wardrobe");
        Stay(UNDO, _user.PressEscape, UseEditor, "Cancel");
        Undo();
        _user.WaitForPage(PageId.UserProfile);

        var drafts = CountDrafts();
        // Gives up twice after having been at the start of the vote: the first time from the
        // editor, the second time from the wardrobe behind it. Both must end with the same
        // question and leave no draft.
        foreach (var isDressing in new[] { false, true })
        {
            OpenScene();
            _editor.WriteCaption("Never mind");
            _user.Tap("Next");
            _user.Locate("Start voting");
            _user.PressEscape();
            _editor.WaitUntilReady();
            _user.PressEscape();
            if (isDressing)
            {
                _user.Tap("Go back");
                _wardrobe.WaitUntilReady();
                _user.PressEscape();
            }

            _user.Tap(EXIT_CHALLENGE);
            _user.WaitForPage(PageId.TasksPage);
            _user.WaitUntil(() => CountDrafts() == drafts, "no draft of what was given up");
        }

        OpenScene();
        _user.Tap("Next");
        _user.Tap("Start voting");
        for (var vote = 0; vote < 3; vote++)
        {
            // Waits for 0 of 3, 1 of 3 and 2 of 3 in turn, so that a tap does not come while the
            // vote before it is still being counted.
            _user.WaitFor($"{vote} of 3");
            _user.Tap(Target.Named("Like"));
        }

        _user.WaitForPage(PageId.VotingDone);
        Stay(EXIT_CHALLENGE, _user.PressEscape, () => _user.Locate("Send it in"), "Cancel");
        _user.PressEscape();
        _user.Tap(EXIT_CHALLENGE);
        _user.WaitForPage(PageId.TasksPage);

        void OpenScene()
        {
            // Goes from the page of tasks through the wardrobe to the editor, with the clothes
            // unchanged. It uses the battle and universe that were fetched once at the top.
            _user.GoTo(new TasksPageArgs());
            _user.Get<IScenarioManager>().ExecuteVotingFeed(universe, battle);
            _user.Tap("Get dressed");
            _wardrobe.WaitUntilReady();
            _wardrobe.Save();
            _editor.WaitUntilReady();
        }
    }

    private void MakeMessage()
    {
        _user.Tap<NavBarCreateButton>();
        _user.Tap<CreateNewVideoMessageButton>();
        _user.Tap("Use");
        _user.WaitForPage(PageId.VideoMessage);
        _user.Tap(Target.Named("Share"));
        _user.WaitForPage(PageId.PublishPage);
        new PublishUser(_user).FinishDescription();
        // The message must outlast a trip to the publishing page, and leaving it must still bring
        // up the question after that.
        _user.GoBack();
        _user.WaitForPage(PageId.VideoMessage);
        _user.Locate(Target.Named("Share"));
        Stay(FATE, _user.PressEscape, () => _user.Locate(Target.Named("Share")), "Cancel");
        _user.PressEscape();
        _user.Tap("Leave");
        _user.WaitForPage(PageId.CreatePost);
    }

    /// <summary>From a new video to a message and back. The menu stays open behind the question.</summary>
    private void SwitchEditors()
    {
        _recording.OpenSetStage();
        Stay(FATE, _user.PressEscape, () => _user.Locate(Target.Named("NextStep")), "Cancel");
        _recording.WaitUntilReady();
        _recording.Choose("Place", "Pier", ev => ev.GetSetLocation().Name == "Pier");
        Switch("Video message");
        _user.WaitForPage(PageId.VideoMessage);
        _user.Locate(Target.Named("Share"));
        // Changes something in the message, so that switching back has something to lose and asks
        // the same question again.
        _user.Tap(Target.Of<BackgroundView>(view => view.Background is SetLocationBackground).At(1));
        Switch("Record a scene");
        GiveUpRecording(PageId.CreatePost);

        void Switch(string editor)
        {
            // Declines in all manners first, then chooses once more, because Stay ends with the
            // question closed.
            Stay("Discard changes?", Choose, () => _user.Locate(editor), "Cancel");
            Choose();
            _user.Tap("Leave");

            void Choose()
            {
                // The menu can still be open behind a declined question. Tapping its button then
                // would close it, so it is opened only when the entry is not in sight.
                if (!_user.Sees(editor)) _user.Tap(Target.Named("More"));
                _user.Tap(editor);
            }
        }
    }

    /// <summary>On the way to publishing the draft has got what is given up here.</summary>
    private void GiveUpForMessage()
    {
        OpenNewDraft();
        _user.PressEscape();
        _recording.WaitForTakes(2);
        // Adds a third clip to the two of the draft, and publishing saves all three. After every
        // take is deleted and the video left, the draft must have its first two again.
        _recording.RecordTake();
        _editor.OpenFromRecording();
        GoOnAndComeBack();
        _user.PressEscape();
        _recording.WaitForTakes(3);
        DeleteAllTakes();
        _user.Tap(Target.Named("More"));
        _user.Tap("Video message");
        _user.Tap("Leave");
        _user.WaitForPage(PageId.VideoMessage);
        _user.Locate(Target.Named("Share"));
        _user.WaitUntil(() => CountClipsOfLatestDraft() == 2, "both clips in the draft again");
        // Nothing was done in the message, so Escape leads out without a question, back to the
        // list from which the draft was opened.
        _user.PressEscape();
        _user.WaitForPage(PageId.DraftsPage);
    }

    private void UploadFilm()
    {
        _recording.Open();
        LookAtFilm();
        GiveUpRecording(PageId.CreatePost);
    }

    /// <summary>The way back opens the recorder anew.</summary>
    private void LookAtFilm()
    {
        var publish = new PublishUser(_user);
        // A film of one second and 64 by 64 pixels is enough, since it is only looked at and not
        // published.
        publish.PickFile(PublishUser.MakeFilm(Path.Combine(DataFolder, "film.mp4"), seconds: 1, size: "64x64"));
        _user.WaitForPage(PageId.PublishGalleryVideoPage);
        publish.FinishDescription();
        _user.GoBack();
        UseRecordingEditor();
    }

    private void EditCharacter()
    {
        _wardrobe.OpenFromFeed();
        _wardrobe.Browse("Clothes", "Bottoms");
        var trousers = _wardrobe.Trousers;
        _wardrobe.PutOn(trousers);
        // Here the work after each declined question is a look at the clothes: the trousers that
        // are not yet saved must still be on.
        Stay("Exit wardrobe", _user.PressEscape, () => Expect(_wardrobe.Wears(trousers), "the trousers"), "Cancel");
        _user.PressEscape();
        _user.Tap("Exit");
        _user.WaitForPage(PageId.UserProfile);
    }

    /// <summary>By every answer that doesn't lead out.</summary>
    private void Stay(Target question, Action ask, Action work, string button)
    {
        // The button is looked up inside the popup, because the same word can also stand on the
        // page behind it.
        Action[] answers = [_user.PressEscape, () => _user.Finger.Tap(BESIDE), () => _user.Tap(((Target)button).Inside(Target.Of<BasePopup>()))];
        foreach (var answer in answers)
        {
            ask();
            _user.Locate(question);
            answer();
            // Steps frame by frame until the question has gone or the time is up. Pressing Escape
            // earlier could hit the page behind a question that is just fading, and bring it up
            // again.
            for (var end = Time.UnscaledNow + LONGEST_FADE; _user.Sees(question) && Time.UnscaledNow < end;) _user.Step();
            if (_user.Sees(question)) _user.PressEscape(); // some want a clear answer
            _user.WaitUntilGone(question);
            work();
        }
    }

    private void LeaveRecording() => _user.Tap(Target.Named("Exit"));

    private void GiveUpRecording(PageId next)
    {
        // The exit may be tapped only when the recorder is ready, for instance after an Undo that
        // has just led back to it.
        _recording.WaitUntilReady();
        LeaveRecording();
        _user.Tap("Leave");
        _user.WaitForPage(next);
    }

    private void Undo()
    {
        // The question may be open already. Escape would then decline it instead of calling it up.
        if (!_user.Sees(UNDO)) _user.PressEscape();
        _user.Tap(UNDO);
    }

    private void UseRecordingEditor()
    {
        _recording.WaitUntilReady();
        // Opens the panel with the cast, waits until a cell is there and closes it again, which
        // fails if a leftover of the question still takes the taps.
        _user.Tap(Target.Named("Cast"));
        _user.Locate(EditorUser.Cell(_ => true));
        _recording.ClosePanel();
    }

    private void UseEditor()
    {
        _editor.WaitUntilReady();
        _user.Tap(Target.Named("Volume"));
        _user.Locate(Target.Named("MusicVolume"));
        _recording.CloseSheet();
        _editor.WaitUntilReady();
    }

    private void DeleteClip(int number)
    {
        // Read before the deletion. The number of takes belongs to the level that recorder and
        // editor share, so it falls while the editor is open: from 2 to 1, for instance.
        var before = _recording.Takes;
        _editor.Select(number);
        _user.Tap(Target.Named("DeleteClip"));
        _user.Tap("Delete");
        _user.WaitUntil(() => _recording.Takes == before - 1, "one clip less");
        _editor.WaitUntilReady();
    }

    private void DeleteAllTakes()
    {
        while (_recording.Takes > 0)
        {
            // The expected number is fixed before the taps and awaited after them, so that two
            // rounds do not run into each other. With no takes the loop does nothing.
            var left = _recording.Takes - 1;
            _user.Tap("Undo");
            _user.Tap("Delete?");
            _recording.WaitForTakes(left);
        }
    }

    private void LookIntoWardrobe()
    {
        _user.Tap(Target.Named("Outfit"));
        _user.Tap("New outfit");
        _wardrobe.WaitUntilReady();
        // Leaves without having chosen anything, so no question comes up and the edits in the
        // editor must remain as they were.
        _user.PressEscape();
        _editor.WaitUntilReady();
    }

    /// <summary>They outlive the program's end, also before the next edit.</summary>
    private void PutOnTrousers()
    {
        Expect(_user.Get<UnfinishedVideos>().Find() is null, "nothing to go on with, as long as one only looks");
        _user.Tap(Target.Named("Outfit"));
        _user.Tap("New outfit");
        _wardrobe.WaitUntilReady();
        _wardrobe.Browse("Clothes", "Bottoms");
        _wardrobe.PutOn(_wardrobe.Trousers);
        _wardrobe.Save();
        _editor.WaitUntilReady();
        // Saving in the wardrobe alone must be enough to make the draft recoverable, without a
        // further edit or a trip to publishing.
        Expect(_user.Get<UnfinishedVideos>().Find() is not null, "the draft in its new clothes");
    }

    private void GoOnAndComeBack()
    {
        // The trip has a lasting effect: on the way to the publishing page the video is saved as a
        // draft. Several ways call this only for that, to see what becomes of the draft later.
        _user.Tap("Next");
        _user.WaitForPage(PageId.PublishPage);
        new PublishUser(_user).FinishDescription();
        _user.GoBack();
        _editor.WaitUntilReady();
    }

    /// <summary>The answer comes when the line lets go.</summary>
    private void GoOnEditingWhileSaving()
    {
        // Matches only a POST whose address ends in /level, which is the save of a whole video.
        // Other requests pass, so the editor stays usable. The caller must let the line go
        // afterwards.
        _line.Decide = PoorLine.For("POST .*/level$", Fate.Held);
        _user.Tap("Next");
        _user.Tap("Stop waiting");
        _editor.WaitUntilReady();
    }

    private void Join(long taskId)
    {
        _user.GoTo(new TaskVideosGridPageArgs(taskId));
        _user.Tap("Join the challenge");
        _user.Tap("Use");
        _user.Tap("OK");
    }

    /// <summary>
    /// Asks the server anew at each call, so it can be polled in a WaitUntil. At most 99 drafts are
    /// fetched and counted.
    /// </summary>
    private int CountDrafts() => _user.Await(_user.Get<IRavura>().GetLevelDrafts(99, 0)).Models!.Length;

    private int CountClipsOfLatestDraft()
    {
        // The list begins with the latest draft, so one entry is enough. There must be at least
        // one. Its clips are the events of the level, which is loaded separately.
        var latest = _user.Await(_user.Get<IRavura>().GetLevelDrafts(1, 0)).Models![0].Id;
        return _user.Await(_user.Get<ILevelService>().GetLevelAsync(latest)).Level!.Event.Count;
    }

    private (Ravura.Models.VideoServer.Video Video, Models.Level Level, CharacterFullInfo Character) FindRemixable()
    {
        // Videos are fetched one after the other and only until the first that fits: one that may
        // be remixed and has a single character, since the remixes here cast one. Without a match
        // First throws.
        var video = Enumerable.Range(1, 36).Select(id => _user.Await(_user.Get<IRavura>().GetVideoAsync(id)).ResultObject)
            .First(video => video is { IsRemixable: true, CharactersCount: 1 })!;
        var level = _user.Await(_user.Get<ILevelService>().GetLevelAsync(video.LevelId!.Value)).Level!;
        return (video, level, _user.Await(_user.Get<CharacterManager>().GetSelectedCharacterFullInfo())!);
    }
}
