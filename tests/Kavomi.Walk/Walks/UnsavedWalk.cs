/*
 * Runs four visits, three of which end with Kill, and checks that the next start asks about the
 * broken-off work. First, takes are recorded while a popup, a notice and a page change are asked
 * for, which must not disturb them. Then a video message is left on the publish page, given up,
 * made anew with a painted background, and at last sent while the user logs out. The later visits
 * begin with the question about what the visit before has left, so their order in Run is fixed,
 * and work must be open at a Kill.
 */
using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.Notifications;
using Modules.TempSaves.Manager;
using Navigation.Args;
using Navigation.Bar;
using Navigation.Core;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.VideoServer;
using SDL;
using UIManaging.Common;
using UIManaging.Pages.PublishPage;
using UIManaging.Pages.VideoMessage;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace Kavomi.Walk;

/// <summary>News comes while the user is at work, and the program ends in the middle of it: nothing that was made is lost.</summary>
internal sealed class UnsavedWalk : Walk
{
    private const string QUESTION = "One of your videos is unfinished";

    protected override void Run()
    {
        VisitAs("sunny", user =>
        {
            RecordWhileNewsComes(user);
            user.Kill();
        });
        Visit(user =>
        {
            LeaveQuestionUnanswered(user);
            ShareMessage(user);
            user.Kill();
        });
        Visit(user =>
        {
            GoOnWithMessage(user);
            PaintBackground(user);
            user.Kill();
        });
        var line = new PoorLine();
        Visit(user =>
        {
            GoOnWithPaintedMessage(user);
            LogOutWhileItIsSent(user, line);
        });
    }

    private static void RecordWhileNewsComes(User user)
    {
        var (editor, popups) = (new EditorUser(user), user.Get<PopupManager>());
        var video = user.Await(user.Get<IRavura>().GetMyVideoListAsync(null, 1, 0)).Models.First();
        editor.BeginNewVideo();
        // Without waiting for the cover, the loop below could end before the cover came and press
        // nothing. Escape during the cover must not spoil the opening, as Begin right after it
        // needs the studio.
        user.WaitUntil(() => popups.IsPopupOpen(PopupType.SimulatedPageLoading), "the cover of the opening studio");
        while (popups.IsPopupOpen(PopupType.SimulatedPageLoading)) user.Finger.Press(SDL_Keycode.SDLK_ESCAPE);
        editor.Begin();
        editor.RecordTake();

        user.Get<IPublishVideoHelper>().ShowPublishSuccessPopup(video);
        user.World.SetFocus(false);
        user.World.SetFocus(true); // brings the news of a decided battle
        user.Watch(4);
        user.TakePictureNow("undisturbed");
        Expect(!popups.IsAnyPopupOpen() && !user.Get<SnackBarManager>().IsShowing(SnackBarType.StyleBattleResultCompleted), "no news");
        // A page change is asked for in the studio. The tap on Record that follows works only if
        // the studio is still there.
        user.Pages!.MoveNext(new CreatorScorePageArgs());
        user.Tap(Target.Named("Record"));
        // Asked for between the two taps on Record, so during the take: the notice must be held
        // back and shown once the take has ended.
        user.Get<SnackBarHelper>().ShowSuccessSnackBar("Message sent");
        user.Watch(1.5);
        Expect(!user.Get<SnackBarManager>().IsShowing(SnackBarType.Success), "nothing over the stage");
        user.Tap(Target.Named("Record"));
        editor.WaitForTakes(2);
        user.WaitUntil(() => user.Get<SnackBarManager>().IsShowing(SnackBarType.Success), "the message after the take");
        Expect(editor.Takes == 2, "both takes");

        user.Tap(Target.Named("Exit"));
        user.Tap("Leave");
        // The popup asked for after the first take has waited, and comes once the studio is left.
        user.WaitFor("Your video is live!");
        user.TakePicture("news-afterwards");
        popups.CloseAllPopups();

        user.Tap<CreateNewLevelButton>();
        user.Tap("Use");
        editor.Begin();
        editor.RecordTake();
    }

    private static void LeaveQuestionUnanswered(User user)
    {
        user.WaitFor(QUESTION);
        // Escape answers neither way, and the video then goes to the drafts instead of being lost.
        user.PressEscape();
        user.WaitFor("Your video is in your drafts");
        user.TakePicture("kept-as-draft");
    }

    /// <summary>
    /// Ends on the publish page, where the kill falls. The next visit still has to come back to the
    /// message editor.
    /// </summary>
    private static void ShareMessage(User user)
    {
        OpenMessageEditor(user);
        user.Tap(Target.Named("Share"));
        user.WaitForPage(PageId.PublishPage);
    }

    private static void OpenMessageEditor(User user)
    {
        user.Tap<NavBarCreateButton>();
        user.Tap<CreateNewVideoMessageButton>();
        user.Tap("Use");
        user.WaitForPage(PageId.VideoMessage);
    }

    private static void PaintBackground(User user)
    {
        OpenMessageEditor(user);
        user.Tap<BackgroundView>(view => view.Background is SetLocationBackgroundSettings { Id: 1 });
        user.Tap("🏔");
        user.Tap("🌙");
        user.Tap("🤪");
        user.WaitUntil(() => PaintedPicture(user) is not null && !user.Get<ILevelManager>().IsLoadingAssets(), "the painted background");
        // Having a painted picture isn't enough: the kill may come only when the kept message
        // lists its file, or the next visit could find none. A null list counts as not yet.
        user.WaitUntil(() => user.Get<UnsentVideoMessages>().FindFiles()?.Contains(PaintedPicture(user)!) is true, "the kept message");
        user.TakePicture("painted");
    }

    private static string? PaintedPicture(User user) => user.Get<ILevelManager>().TargetEvent?.GetPhoto()?.Files[0].FilePath;

    private static void GoOnWithPaintedMessage(User user)
    {
        user.WaitFor(QUESTION);
        user.Tap("Continue to edit");
        user.WaitForPage(PageId.VideoMessage);
        user.Locate(Target.Named("Share"));
        Expect(PaintedPicture(user) is not null, "the painted background");
        user.PressEscape();
        user.WaitFor("What about your video?");
        user.TakePicture("painted-message-again");
        // The second Escape closes the question without an answer, so the message stays open for
        // the sending that follows.
        user.PressEscape();
        user.WaitUntilGone("What about your video?");
    }

    private static void LogOutWhileItIsSent(User user, PoorLine line)
    {
        user.Tap(Target.Named("Share"));
        user.WaitForPage(PageId.PublishPage);
        var publish = new PublishUser(user);
        publish.FinishDescription();
        user.Tap("Options");
        user.Tap("Send to");
        publish.ChooseFriend("robin");
        user.Tap(Target.Named("Confirm"));
        publish.CloseSettings();
        line.Decide = PoorLine.For("upload", Fate.Held);
        user.Tap(PublishUser.PublishButton);
        user.WaitUntil(() => user.Get<IPublishVideoHelper>().IsPublishing, "the upload", PublishUser.RENDERING_PATIENCE);
        user.Watch(2);
        user.TakePictureNow("on-its-way");

        var account = new AccountUser(user);
        account.LogOut();
        // The hold is lifted after the logout, so that the upload goes on when its user is gone.
        // Decide is cleared first, lest new requests be held as well.
        line.Decide = null;
        line.LetGo();
        account.LogIn("sunny");
        user.WaitFor(QUESTION);
        user.TakePicture("after-a-logout");
        user.Tap("Continue to edit");
        user.WaitForPage(PageId.VideoMessage);
        user.Locate(Target.Named("Share"));
        user.TakePicture("message-after-a-logout");
        user.Tap(Target.Named("Share"));
        user.WaitForPage(PageId.PublishPage);
        publish.FinishDescription();
        // The receiver chosen before the logout has to be restored with the message.
        user.WaitFor(((Target)"robin").Inside(Target.Of<VideoPostReceiversAttribute>()));
        user.GoBack();
        user.WaitForPage(PageId.VideoMessage);
        user.Locate(Target.Named("Share"));
        user.PressEscape();
        user.Tap("Leave");
    }

    private static void GoOnWithMessage(User user)
    {
        user.WaitFor(QUESTION);
        user.Tap("Continue to edit");
        user.WaitForPage(PageId.VideoMessage);
        user.Locate(Target.Named("Share"));
        user.TakePicture("message-again");
        user.PressEscape();
        user.Tap("Leave");
        user.WaitForPage(PageId.Feed);
        // Gives the question a second to appear, were it still to come; without it the check could
        // pass too early.
        user.Watch(1);
        Expect(!user.Sees(QUESTION), "no question about what was given up");
    }
}
