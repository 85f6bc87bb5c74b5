/*
 * Makes videos in one visit, ends the program with Kill, and checks in a later one what is left of
 * them. The visits in Run depend on their order, as a later one picks up what an earlier one left.
 * Work broken off while editing comes back through GoOn; a video broken off in rendering or voting
 * is looked for by FindInDrafts, and a film broken off in its upload by SendFilmAgain. One
 * PoorLine is kept across the visits, and what it was told to do to requests has to be cleared
 * before they are to succeed again.
 */
using Extensions;
using Modules.UserScenarios.Common;
using Navigation.Args;
using Ravura.Models.ClientServer.Chat;
using UIManaging.Pages.DraftsPage;
using UIManaging.Pages.PublishPage;
using UIManaging.PopupSystem.Popups;

namespace Kavomi.Walk;

/// <summary>Closes the window in the middle of making a video, and goes on with the same one, in the same place and for the same people.</summary>
internal sealed class UnfinishedWalk : Walk
{
    private const long YOUR_OWN_STAGE = 12, SPACE_PICNIC = 41;
    private const string QUESTION = "One of your videos is unfinished";

    protected override void Run()
    {
        VisitAs("sunny", user =>
        {
            RecordForChallenge(user);
            user.Kill(); // what it has fetched is fetched anew
        });
        // The server's content is renewed between the two visits, so the second has to fetch the
        // place again, and that request can then be refused.
        SetServerSetting("ContentFolder", ContentCopy.Renew(Path.Combine(DataFolder, "content"), "SetLocationBundle", "UmaBundle"));
        var line = new PoorLine();
        VisitAs("sunny", user => GoOnAfterUpdate(user, line));
        VisitAs("sunny", user =>
        {
            RecordForFriend(user);
            user.Kill();
        });
        VisitAs("sunny", user =>
        {
            KeepForFriend(user);
            KeepForOneself(user);
            user.Tap(PublishUser.PublishButton);
            // Killing waits for the first progress, so that it falls into the rendering and not
            // before it.
            user.WaitUntil(() => user.Get<IPublishVideoController>().CurrentVideoRenderingState.Progress > 0, "the film");
            user.Kill();
        });
        VisitAs("sunny", user =>
        {
            FindInDrafts(user);
            DressForBattle(user);
            new PostRecordUser(user).WriteCaption("Mine");
            user.Kill();
        });
        VisitAs("sunny", user =>
        {
            GoOnWithBattle(user);
            DressForBattle(user);
            VoteInBattle(user);
            user.Kill();
        });
        VisitAs("sunny", FindInDrafts);

        // Set before the visit begins, so that the upload is still unfinished when the program is
        // killed.
        line.Decide = PoorLine.For("upload-non-level", Fate.Stuck);
        VisitAs("sunny", user =>
        {
            PublishFilm(user, PublishUser.MakeFilm(Path.Combine(DataFolder, "film.mp4"), seconds: 1, size: "144x256"));
            user.Kill();
        });
        // Without this the second attempt would get stuck like the first.
        line.Decide = null;
        VisitAs("sunny", SendFilmAgain);
    }

    private static void RecordForChallenge(User user)
    {
        user.GoTo(new TaskVideosGridPageArgs(YOUR_OWN_STAGE));
        user.Tap("Join the challenge");
        user.Tap("Use");
        user.Tap("OK");
        var editor = new EditorUser(user);
        editor.WaitUntilReady();
        editor.RecordTake();
    }

    private static void GoOnAfterUpdate(User user, PoorLine line)
    {
        user.ExpectErrors(PoorLine.REFUSAL, "could not be built");
        line.Decide = PoorLine.For("cdn/SetLocationBundle", Fate.Refused);
        GoOn(user);
        user.WaitFor("Your video couldn't be opened. Try again.");
        user.TakePicture("place-not-loaded");
        user.Tap("Cancel");
        line.Decide = null;

        // The question has to come back after the failed attempt, and the take with it: an opening
        // that fails must not use up the unfinished video.
        GoOn(user);
        var editor = new EditorUser(user);
        editor.WaitForTakes(1);
        user.TakePicture("after-an-update");
        editor.RecordTake();
        new PostRecordUser(user).OpenFromRecording();
        user.Tap("Next");
        ChallengeWalk.BeLate(user);
    }

    /// <summary>
    /// Both the recording visit and the one after it ask here, so that the title looked for is that
    /// of the chat recorded for. First throws if none of the fetched chats is private.
    /// </summary>
    private static ChatShortInfo FindChat(User user) =>
        user.Await(user.Get<IRavura>().GetMyChats(0, 99)).Models!.First(chat => chat.Type == ChatType.Private);

    private static void RecordForFriend(User user)
    {
        // Starts the scenario directly with the chat, so no tap chooses the receiver. That choice
        // has to survive the kill along with the take.
        user.Get<IScenarioManager>().ExecuteNewLevelCreation(
            universe: null, hashtag: null, user.Await(user.Get<IRavura>().GetChatById(FindChat(user).Id)).Model);
        var editor = new EditorUser(user);
        editor.Begin();
        editor.RecordTake();
    }

    private static void KeepForFriend(User user)
    {
        GoOn(user);
        new EditorUser(user).WaitForTakes(1);
        KeepAsDraft(user);
        ExpectOnNewPost<VideoPostReceiversAttribute>(user, FindChat(user).Title);
        user.TakePicture("for-a-friend");
        user.Tap("Draft");
        user.WaitForPage(PageId.UserProfile);
    }

    /// <summary>The only clip is recorded anew after the choice.</summary>
    private static void KeepForOneself(User user)
    {
        var (editor, postRecord, publish) = (new EditorUser(user), new PostRecordUser(user), new PublishUser(user));
        editor.Open();
        editor.RecordTake();
        postRecord.OpenFromRecording();
        user.Tap("Next");
        user.WaitForPage(PageId.PublishPage);
        publish.FinishDescription();
        user.Tap("Options");
        user.Tap<PrivacyButton>();
        user.Tap("Only me");
        publish.CloseSettings();
        user.GoBack();
        postRecord.WaitUntilReady();
        user.PressEscape();
        editor.WaitForTakes(1);
        // Undo and its confirmation take away the only clip. Once the count has reached 0, an
        // "Only me" found later must belong to the video and not to the clip.
        user.Tap("Undo");
        user.Tap("Delete?");
        editor.WaitForTakes(0);
        editor.RecordTake();
        KeepAsDraft(user);
        ExpectOnNewPost<VideoPostAccessAttribute>(user, "Only me");
    }

    private static void KeepAsDraft(User user)
    {
        user.Tap(Target.Named("Exit"));
        user.Tap("Save as draft and leave");
        user.WaitForPage(PageId.UserProfile);
    }

    private static void ExpectOnNewPost<T>(User user, string people) where T : BaseVideoPostAttribute
    {
        new PostRecordUser(user).OpenLatestDraft();
        user.Tap("Next");
        user.WaitForPage(PageId.PublishPage);
        new PublishUser(user).FinishDescription();
        // The text has to stand inside the attribute of type T, so the same words elsewhere on the
        // page don't count.
        user.WaitFor(((Target)people).Inside(Target.Of<T>()));
    }

    /// <summary>
    /// Ends with the post-record page ready, which both callers need: one writes a caption there,
    /// the other goes on with Next.
    /// </summary>
    private static void DressForBattle(User user)
    {
        user.GoTo(new TaskDetailsPageArgs(user.Await(user.Get<IRavura>().GetTaskFullInfoAsync(SPACE_PICNIC)).Model!));
        user.Tap("Join the challenge");
        user.Tap("Use");
        user.Tap("Get dressed");
        var wardrobe = new WardrobeUser(user);
        wardrobe.WaitUntilReady();
        wardrobe.Save();
        new PostRecordUser(user).WaitUntilReady();
    }

    /// <summary>Place and moves are the same for all. Who goes back has to say what is to become of what an earlier run has kept.</summary>
    private static void GoOnWithBattle(User user)
    {
        GoOn(user);
        var editor = new PostRecordUser(user);
        editor.WaitUntilReady();
        user.TakePicture("battle-continued");
        Expect(editor.Event.HasCaption(), "the caption from before");
        Expect(!user.Sees("Place") && !user.Sees("Moves"), "no choice of what the battle has settled");
        // Escape leads to the choice of what to keep. Saving as a draft ends this entry, so that
        // DressForBattle can begin another.
        user.PressEscape();
        user.Tap("Save as draft and leave");
        user.WaitForPage(PageId.UserProfile);
    }

    private static void VoteInBattle(User user)
    {
        user.Tap("Next");
        user.Tap("Start voting");
        user.Tap(Target.Named("Like"));
        // After one Like the count stands at 1 of 3, so the kill catches the voting unfinished.
        user.WaitFor("1 of 3");
    }

    private static void FindInDrafts(User user)
    {
        user.WaitFor("Your video isn't published yet");
        user.TakePicture("interrupted");
        user.Tap("Go to drafts");
        user.WaitForPage(PageId.DraftsPage);
        user.WaitFor<DraftItem>();
        user.TakePicture("drafts");
    }

    private static void PublishFilm(User user, string film)
    {
        // The picker's answer must be laid ready before the tap that asks for a video.
        user.AnswerNextPicker(film);
        // The chosen film goes into the scenario without a level, which is why SendFilmAgain
        // expects LevelId to be null.
        user.Get<IUploadGalleryVideoService>().TryToOpenVideoGallery(
            video => user.Get<IScenarioManager>().ExecuteNonLevelVideoCreationScenario(video));
        user.Tap("Choose a video");
        user.WaitForPage(PageId.PublishGalleryVideoPage);
        new PublishUser(user).Describe("My own film");
        user.Tap(PublishUser.PublishButton);
        user.WaitUntil(() => user.Get<IPublishVideoHelper>().IsPublishing, "the upload");
    }

    private static void SendFilmAgain(User user)
    {
        user.WaitFor("Your video isn't published yet");
        user.TakePicture("interrupted-film");
        var video = new PublishUser(user).WaitForVideo(() => user.Tap("Try again"));
        Expect(video is { LevelId: null, Description: "My own film" }, "the film with its text");
    }

    private static void GoOn(User user)
    {
        user.WaitFor(QUESTION);
        user.Tap("Continue to edit");
    }
}
