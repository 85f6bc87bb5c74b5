/*
 * Breaks publishing at one point after another and checks that the user gets a message and can
 * carry on. Run takes a single recording through a page that fails to open, a refused text, a
 * cancelled rendering, a dead encoder and a lost server, then publishes the draft that is left.
 * Refused and abandoned files follow in the same visit, and a file whose answer gets lost takes
 * two visits of its own. The steps share _user and _publish and hand each other the open page and
 * the typed text, so their order matters.
 */
using System.Diagnostics;
using System.Text.RegularExpressions;
using Extensions;
using Models;
using Modules.UserScenarios.Common;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.VideoServer;
using UIManaging.Common;
using UIManaging.Pages.PublishPage;
using UIManaging.Pages.SharingPage;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;
using ILevelService = Common.RavuraAdapter.ILevelService;

namespace Kavomi.Walk;

/// <summary>Whatever breaks on the way to the feed, the user is told, keeps his draft, and can publish again.</summary>
internal sealed class PublishFaultsWalk : Walk
{
    private const long ROBIN = 3;

    /// <summary>
    /// Set at the start of the first visit and used by its steps. The two later visits work with
    /// their own user instead, as these fields still point to the first one.
    /// </summary>
    private User _user = null!;
    private PublishUser _publish = null!;

    /// <summary>
    /// Read anew on each access, so a polled condition follows the current state.
    /// </summary>
    private IVideoRenderingState Rendering => _user.Get<IPublishVideoController>().CurrentVideoRenderingState;

    protected override void Run()
    {
        VisitAs("sunny", user =>
        {
            (_user, _publish) = (user, new PublishUser(user));
            _publish.RecordAndOpenPage();
            GoOnAfterPageThatCannotOpen();
            RefuseRudeText();
            ChooseOneFriend();
            CancelRendering();
            KillEncoder();
            MinimiseAndLoseServer();
            PublishTheDraft();
            RefuseFiles();
            ComeBackFromFile();
        });
        PublishFileWhoseAnswerIsLost();
    }

    /// <summary>
    /// Starts on the publish page and ends there with the description open, ready for
    /// RefuseRudeText to type into.
    /// </summary>
    private void GoOnAfterPageThatCannotOpen()
    {
        var clips = new PostRecordUser(_user);
        _publish.FinishDescription();
        _user.GoBack();
        clips.WaitUntilReady();
        // Has to be announced before the tap that causes it, as the exception is part of the plan
        // here.
        _user.ExpectErrors(nameof(NullReferenceException));
        _user.Pages!.PageSwitchingBegan += BreakPage;
        _user.Tap("Next");
        _user.WaitFor("That didn't open. Try again.");
        // Without this the second try would lose its level data as well.
        _user.Pages.PageSwitchingBegan -= BreakPage;
        clips.WaitUntilReady();
        _user.TakePicture("did-not-open");

        _user.Tap("Next");
        _user.Locate(PublishUser.PublishButton); // not behind the description, which was open at the first time
        _user.Tap(Target.Named("DescriptionInput"));

        // Takes the level data out of the arguments just before the switch, so opening the page
        // runs into a null reference. Switches to other pages pass untouched.
        static void BreakPage(PageId? left, PageData next)
        {
            if (next.PageArgs is PublishPageArgs args) args.LevelData = null!;
        }
    }

    /// <summary>
    /// The whole word is refused with a snack bar. Erasing the four letters of "word" leaves
    /// "forbidden", which is accepted and which PublishTheDraft later looks for.
    /// </summary>
    private void RefuseRudeText()
    {
        _user.Type("forbiddenword");
        _publish.FinishDescription();
        _user.WaitFor<SnackBar>();
        _user.Tap(Target.Named("DescriptionInput"));
        _user.Erase("word".Length);
        _publish.FinishDescription();
    }

    private void ChooseOneFriend()
    {
        _user.Tap("Options");
        _user.Tap("Send to");
        _publish.ChooseFriend("robin");
        _user.Tap(Target.Named("Confirm"));
        // The portrait shows that the choice has reached the page behind the search.
        _user.WaitFor<ShareDestinationPortrait>(icon => icon.ContextData?.Id == ROBIN);
        _user.TakePicture("send-to");
        _publish.CloseSettings();
    }

    private void CancelRendering()
    {
        StartRendering();
        _user.Tap("Cancel");
        ExpectNothingRendered();
    }

    private void KillEncoder()
    {
        _user.ExpectErrors("The video could not be encoded", "A movie could not be written");
        StartRendering();
        // Killed from outside while the rendering runs; the filter spares encoders that work for
        // somebody else.
        foreach (var encoder in Process.GetProcessesByName("ffmpeg").Where(WritesIntoDataFolder)) encoder.Kill();
        _user.WaitFor("Go back");
        _user.TakePicture("encoder-died");
        _user.Tap("Go back");
        ExpectNothingRendered();
    }

    /// <summary>
    /// Two faults in one rendering: it has to go on while the window is out of focus, and the
    /// upload after it has to fail.
    /// </summary>
    private void MinimiseAndLoseServer()
    {
        StartRendering();
        _user.World.SetFocus(false);
        var minimised = Rendering.Progress;
        // Progress has to grow by a tenth without focus, for example from 0.05 to beyond 0.15, so
        // that a frame already under way doesn't pass for a rendering that goes on.
        _user.WaitUntil(() => Rendering.Progress > minimised + 0.1f, "a rendering that goes on", PublishUser.RENDERING_PATIENCE);
        _user.World.SetFocus(true);
        // The server is stopped only near the end, so that it is the upload that fails and not
        // something earlier.
        _user.WaitUntil(() => Rendering is { IsCanceled: false, Progress: > 0.9f }, "the last frames", PublishUser.RENDERING_PATIENCE);

        _user.ExpectErrors("Failed to", "Connection");
        _user.StopServer();
        _user.WaitFor("Upload failed. Your video is in your drafts");
        _user.TakePicture("upload-failed");
        ExpectNoMovieFile();
    }

    /// <summary>
    /// Needs the level that the failed upload left behind, and gets its id from the publishing
    /// helper.
    /// </summary>
    private void PublishTheDraft()
    {
        var (levels, levelId) = (_user.Get<ILevelService>(), _user.Get<IPublishVideoHelper>().PublishedLevelId!.Value);
        Level? draft = null;
        // Asks again and again until the level comes back, as the server was stopped in the step
        // before.
        _user.WaitUntil(() => (draft = _user.Await(levels.GetLevelAsync(levelId)).Level) is not null, "the server and the draft");

        _user.Get<IScenarioManager>().ExecuteDraftEditing(draft!);
        new PostRecordUser(_user).WaitUntilReady();
        _user.Tap("Next");
        // The text left over from RefuseRudeText proves that the draft has kept the description.
        _user.WaitFor("forbidden");
        _publish.FinishDescription();
        _user.Tap("Options");
        _user.Tap("Who can watch");
        _user.Tap("Only me");
        _publish.CloseSettings();

        // The tap is passed in as an action because WaitForVideo has to listen before it happens.
        var video = _publish.WaitForVideo(() => _user.Tap(PublishUser.PublishButton));
        Expect(video.Access == VideoAccess.Private, "a private video");
        _user.WaitFor<VideoListItem>(item => item.ContextData?.Video?.Id == video.Id);
        _user.TakePictureNow("on-the-profile");
        ExpectNoMovieFile();
    }

    /// <summary>
    /// One file has the right ending but only text inside, the other is a real video of 61 seconds.
    /// Each has to bring its own title, and OK leads back to the editor for the next pick.
    /// </summary>
    private void RefuseFiles()
    {
        var text = Path.Combine(DataFolder, "text.mp4");
        File.WriteAllText(text, "no video");
        new EditorUser(_user).Open();
        foreach (var (file, title) in new[]
        {
            (text, "Your file has wrong format"),
            (PublishUser.MakeFilm(Path.Combine(DataFolder, "long.mp4"), seconds: 61, size: "64x64"), "Your file is too long"),
        })
        {
            _publish.PickFile(file);
            _user.WaitFor(title);
            _user.Tap("OK");
        }
    }

    /// <summary>
    /// Picks a valid file, then steps back from the publish page. The place chosen beforehand has
    /// to survive the detour.
    /// </summary>
    private void ComeBackFromFile()
    {
        var editor = new EditorUser(_user);
        editor.Choose("Place", "Pier", ev => ev.GetSetLocation().Name == "Pier");
        _publish.PickFile(PublishUser.MakeFilm(Path.Combine(DataFolder, "short.mp4"), seconds: 1, size: "64x64"));
        _user.WaitForPage(PageId.PublishGalleryVideoPage);
        _publish.FinishDescription();
        _user.GoBack();
        editor.WaitUntilReady();
        Expect(editor.Event.GetSetLocation().Name == "Pier", "the scene as it was left");
    }

    /// <summary>The program ends before it hears that the file is published, and the user publishes it again.</summary>
    private void PublishFileWhoseAnswerIsLost()
    {
        var film = PublishUser.MakeFilm(Path.Combine(DataFolder, "film.mp4"), seconds: 2);
        // Filled in the first visit and compared in the second, so it lives outside both.
        var before = 0;
        SetServerSetting("SampleUsers:Active", "false"); // a video that somebody has liked would stay
        _ = new PoorLine { Decide = PoorLine.For(@"upload-non-level/\w+$", Fate.Unanswered) }; // only a second try has a query
        Visit(user =>
        {
            OpenFile(user, film);
            before = CountVideos(user);
            user.Tap(PublishUser.PublishButton);
            // The server has the video by now but its answer is held back, so killing the program
            // here leaves it unaware of the success.
            user.WaitUntil(() => CountVideos(user) == before + 1, "the video of which nobody has heard");
            user.Kill();
        });

        Visit(user =>
        {
            var publish = OpenFile(user, film);
            publish.WaitForVideo(() => user.Tap(PublishUser.PublishButton));
            // Still one more than at the beginning: the second try must not add another copy.
            Expect(CountVideos(user) == before + 1, "the file once among the videos");
        });

        // Reads at most 50 videos, so the comparison only works while the user has fewer than
        // that.
        static int CountVideos(User user) => user.Await(user.Get<IRavura>().GetMyVideoListAsync(null, 50, 0)).Models.Count();

        static PublishUser OpenFile(User user, string film)
        {
            user.WaitForPage(PageId.Feed);
            user.WaitForData();
            new EditorUser(user).Open();
            var publish = new PublishUser(user);
            publish.PickFile(film);
            user.WaitForPage(PageId.PublishGalleryVideoPage);
            publish.FinishDescription();
            return publish;
        }
    }

    /// <summary>
    /// Returns once the first progress is there, so callers can be sure that they interrupt a
    /// rendering that has really begun.
    /// </summary>
    private void StartRendering()
    {
        _user.Tap(PublishUser.PublishButton);
        _user.WaitUntil(() => Rendering is { IsCanceled: false, IsRendering: true, Progress: > 0 }, "the rendering");
    }

    /// <summary>
    /// The publish button within reach means that the user is back on the page and could try again.
    /// </summary>
    private void ExpectNothingRendered()
    {
        _user.Locate(PublishUser.PublishButton);
        ExpectNoMovieFile();
    }

    /// <summary>
    /// Polled, as the file may vanish a little later than the message appears. The folder itself
    /// has to exist.
    /// </summary>
    private void ExpectNoMovieFile() =>
        _user.WaitUntil(() => Directory.GetFiles(Path.Combine(DataFolder, "Movies")) is [], "no file of the rendering left");

    /// <summary>Only this walk's own encoder names its folder.</summary>
    private bool WritesIntoDataFolder(Process process)
    {
        try
        {
            return File.ReadAllText($"/proc/{process.Id}/cmdline").Contains(Path.Combine(DataFolder, "Movies"));
        }
        catch (IOException)
        {
            // The process may end between being listed and being read; then there is nothing left
            // to kill.
            return false;
        }
    }
}
