/*
 * Covers comments below a video, and then a start with broken server data. Comment posts a
 * mention, opens and leaves a reply, has a word refused and drags the comments away. Run then
 * overwrites the database files between the two visits, so that GetOverDamagedFolder meets the
 * damage at its start.
 */
using Navigation.Args;
using SDL;
using UIManaging.Pages.Feed.Core;

namespace Kavomi.Walk;

/// <summary>Writes, answers and mentions below a video; and starts over a data folder that is damaged.</summary>
internal sealed class CommentsWalk : Walk
{
    protected override void Run()
    {
        VisitAs("sunny", Comment);
        foreach (var file in Directory.GetFiles(Path.Combine(DataFolder, "server"), "server.db*")) File.WriteAllText(file, "damaged");
        Visit(GetOverDamagedFolder);
    }

    private static void Comment(User user)
    {
        user.SwipeUp();
        user.Tap<CommentsButton>();
        user.Tap("Say something nice");
        user.Type("Look @robi");
        user.WaitFor("robin");
        user.TakePicture("mention");
        user.Press(SDL_Keycode.SDLK_RETURN);
        user.PressEnter();
        user.WaitFor("Comment added");
        user.WaitFor(Target.Containing("Look @robin"));
        user.TakePicture("added");
        user.Tap(((Target)"Reply").At(0));
        user.WaitFor("Reply to sunny");
        user.TakePicture("reply");
        user.PressEscape();
        user.Tap("Say something nice");
        user.Type("forbiddenword");
        user.PressEnter();
        user.WaitFor("That comment isn't friendly enough. Try other words.");

        // Caught on its way out.
        user.Drag(Screen.SIZE / 2, Screen.SIZE / 3);
        user.WaitUntilGone("Comments");
        user.TakePicture("feed");
    }

    private void GetOverDamagedFolder(User user)
    {
        user.WaitFor(Target.Containing(DataFolder));
        user.TakePicture("damaged-folder");
        // The damaged data has to be gone before "Try again", which then leads to onboarding as on
        // a first start.
        Directory.Delete(Path.Combine(DataFolder, "server"), recursive: true);
        user.Tap("Try again");
        user.WaitForPage(PageId.OnBoardingPage);
    }
}
