/*
 * Opens editors, remixes and challenges and starts deletions and a photo change while chosen
 * requests stay unanswered, then checks that the user can leave the wait. Editors go through
 * LeaveEditor, which cancels a load and expects silence when the late answers arrive. Deeds go
 * through LeaveDeed, after which the caller walks to another page, calls Answer and looks for the
 * message about the outcome. Both steer the shared _line by setting its Decide function, which
 * stays in force until Answer clears it. The steps share one visit, so each must end on the page
 * where the next one begins.
 */
using System.Numerics;
using Extensions;
using Modules.AssetsStoraging.Core;
using Modules.CharacterManagement;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.UserScenarios.Common;
using Navigation.Args;
using Navigation.Bar;
using UIManaging.Common;
using UIManaging.Pages.DraftsPage;
using UIManaging.Pages.Feed.Remix;
using UIManaging.Pages.LevelEditor.Selection;
using UIManaging.Pages.PublishPage;
using UIManaging.Pages.UserProfile;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Popups;

namespace Kavomi.Walk;

/// <summary>
/// The server takes every request and says nothing. Whoever doesn't want to wait is back where he was, and is told later how a deed of his
/// has ended, wherever he is by then.
/// </summary>
internal sealed class WaitsWalk : Walk
{
    /// <summary>
    /// The ids 1 to 36 are tried in turn when a video fit for a remix is sought.
    /// </summary>
    private const int SAMPLE_VIDEOS = 36;

    /// <summary>A challenge that begins in the recorder.</summary>
    private const long YOUR_OWN_STAGE = 12;

    /// <summary>One for which the user dresses first.</summary>
    private const long SPACE_PICNIC = 41;

    /// <summary>One that begins with the cast, then the recorder.</summary>
    private const long HIGH_FIVE = 4;

    /// <summary>
    /// Also matches the songs, since "cdn/Song/" contains "cdn/"; with this pattern no file of a
    /// scene arrives at all.
    /// </summary>
    private const string ALL_FILES = "cdn/";

    /// <summary>Is asked for when the place and its cast are there.</summary>
    private const string MUSIC = "cdn/Song/";

    /// <summary>
    /// A share of the screen's width and height: on a screen of 1000 by 2000 this is the point
    /// (200, 1600).
    /// </summary>
    private static readonly Vector2 BESIDE_CHOICES = new(0.2f, 0.8f);
    private static readonly Target STOP_WAITING = "Stop waiting";
    private static readonly Target CANCEL = "Cancel";

    private readonly PoorLine _line = new();

    /// <summary>
    /// The order matters: the deletion of the account ends on the onboarding page, so nothing that
    /// needs the profile can follow it.
    /// </summary>
    protected override void Run() => VisitAs("sunny", user =>
    {
        LeaveTemplate(user);
        LeaveRemix(user, ALL_FILES);
        LeaveRemix(user, MUSIC);
        user.GoTo(new TaskVideosGridPageArgs(YOUR_OWN_STAGE));
        LeaveEditor(user, PageId.TaskVideoGrid, () => user.Tap("Join the challenge"), "Use");
        // Starts from the challenge's grid page that the line before returned to, and comes back
        // to it, so a single GoBack then reaches the feed.
        LeaveHighFive(user);
        user.GoBack();
        user.WaitForPage(PageId.Feed);

        // The second round enters the same challenge in a session that has already given up one
        // such load, so leftovers of the first would show here.
        for (var visit = 1; visit <= 2; visit++) LeaveBattle(user);
        user.Tap<NavBarCreateButton>();
        user.WaitForPage(PageId.CreatePost);
        LeaveEditor(user, PageId.CreatePost, () => user.Tap<CreateNewLevelButton>(), "Use");
        LeaveEditor(user, PageId.CreatePost, () => user.Tap<CreateNewVideoMessageButton>(), "Use");

        user.PressEscape();
        user.Tap("Me");
        user.WaitForPage(PageId.UserProfile);
        // Nothing to prepare, because the button that opens the wardrobe is on the profile itself.
        LeaveEditor(user, PageId.UserProfile, () => { }, Target.Named("Wardrobe"));
        LeaveEditor(user, PageId.UserProfile, () => user.Tap(Target.Named("Photo")), "Take a new photo");
        new PostRecordUser(user).OpenDrafts();
        LeaveEditor(user, PageId.UserProfile, () => user.Tap<DraftItem>(), Target.Of<LevelEditButton>());

        DeleteDraft(user);
        DeleteVideo(user);
        UsePhoto(user);
        DeleteAccount(user);
    });

    private void LeaveTemplate(User user)
    {
        // Asks for a single template with one character; the index fails at once if the server has
        // none.
        var template = user.Await(user.Get<IRavura>().GetEventTemplates(1, 0, characterCount: 1)).Models![0];
        user.Pages!.MoveNext(VideosBasedOnTemplatePageArgs.For(template));
        LeaveEditor(user, PageId.VideosBasedOnTemplatePage, () => user.Tap<UseTemplateButton>(), "Use", MUSIC);
        user.GoBack();
        user.WaitForPage(PageId.Feed);
    }

    private void LeaveRemix(User user, string missing)
    {
        // The query is lazy: videos are fetched one by one until the first that can be remixed and
        // has one character. If none of them fits, First throws.
        var video = Enumerable.Range(1, SAMPLE_VIDEOS).Select(id => user.Await(user.Get<IRavura>().GetVideoAsync(id)).ResultObject)
            .First(video => video is { IsRemixable: true, CharactersCount: 1 })!;
        user.Pages!.MoveNext(new PreRemixPageArgs(video));
        LeaveEditor(user, PageId.PreRemixPage, () =>
        {
            user.Tap(Target.Named("StartRemix"));
            user.Tap("Use");
            // Casts somebody whose row is not refused, as FinishCasting needs a filled role before
            // it can open the editor.
            user.Tap(Target.Of<Button>().Inside(Target.Of<CharacterButton>(row => row.ContextData is { IsRefused: false })));
        }, Target.Named("FinishCasting"), missing);
        user.GoBack();
        user.WaitForPage(PageId.Feed);
    }

    /// <summary>The way back leads into another editor, which loads files of its own.</summary>
    private void LeaveBattle(User user)
    {
        var wardrobe = new WardrobeUser(user);
        user.GoTo(new TaskDetailsPageArgs(user.Await(user.Get<IRavura>().GetTaskFullInfoAsync(SPACE_PICNIC)).Model!));
        user.Tap("Join the challenge");
        user.Tap("Use");
        user.Tap("Get dressed");
        wardrobe.WaitUntilReady();
        // Save leads on from the wardrobe to the editor whose files are held. Cancelling there
        // must bring the wardrobe back, and the second WaitUntilReady proves that it loads again
        // once Answer has freed the line.
        LeaveEditor(user, PageId.UmaEditorNew, () => { }, Target.Named("Save"));
        wardrobe.WaitUntilReady();
        user.TakePicture("wardrobe");
        user.PressEscape();
        user.Tap("Exit challenge");
        user.WaitForPage(PageId.TaskDetails);
        user.GoBack();
        user.WaitForPage(PageId.Feed);
    }

    private void LeaveHighFive(User user)
    {
        var task = user.Await(user.Get<IRavura>().GetTaskFullInfoAsync(HIGH_FIVE)).Model!;
        // Only this copy of the task is changed, which is then handed to ExecuteTask directly
        // instead of being opened from the page.
        task.Deadline = Time.UtcNow.AddDays(1); // it is open on one day of the week
        var genderId = user.Get<CharacterManager>().SelectedCharacter!.GenderId;
        var universe = user.Get<IMetadataProvider>().MetadataStartPack!.GetUniverseByGenderId(genderId)!;
        LeaveEditor(user, PageId.TaskVideoGrid, () =>
        {
            user.Get<IScenarioManager>().ExecuteTask(universe, task);
            foreach (var name in new[] { "sunny", "robin" }) user.Tap(((Target)name).Inside(Target.Of<CharacterButton>()));
        }, Target.Named("FinishCasting"));
    }

    /// <summary>
    /// Preparation runs on a good line, and the target is located before Decide is set, so that
    /// only what the tap on it asks for can be held. The page given must be the one the user is on
    /// when he taps, since that is where cancelling has to lead.
    /// </summary>
    private void LeaveEditor(User user, PageId page, Action prepare, Target open, string missing = ALL_FILES)
    {
        prepare();
        user.Locate(open);
        var isMusicAskedFor = false;
        _line.Decide = request =>
        {
            // Notes the request before its fate is decided, and |= keeps the note when other
            // requests follow. With MUSIC as the missing part, "cdn/Song/..." is held while other
            // files pass, so the scene gets as far as its music.
            isMusicAskedFor |= request.Contains(MUSIC, StringComparison.OrdinalIgnoreCase);
            return PoorLine.For(missing, Fate.Held)(request);
        };
        user.Tap(open);
        user.WaitFor(CANCEL);
        // Without this the load might be cancelled while place and cast are still arriving, and
        // the late stage would go untested.
        if (missing == MUSIC) user.WaitUntil(() => isMusicAskedFor, "a scene without music");
        user.TakePictureNow("editor");
        user.Finger.Tap(Reach.MiddleOf(CANCEL.Candidates.First(Reach.IsShown))); // the page is still on its way
        var isFailureTold = false;
        user.WaitUntil(() =>
        {
            // A failure message may vanish before the page is back, so each poll looks for it and
            // remembers it for the check below.
            isFailureTold |= IsFailureShown();
            return user.IsAt(page);
        }, $"the page {page}");
        // The answers are let go only now that the user is back; they must neither pull him into
        // the editor nor bring up a message.
        Answer();
        user.Watch(2);
        Expect(user.IsAt(page), $"to stay at {page} when the answers come");
        Expect(!isFailureTold && !IsFailureShown(), "no word of what nobody waits for any more");

        bool IsFailureShown() => user.Sees(Target.Containing("could not be loaded")) || user.Sees(Target.Containing("couldn't be opened"));
    }

    private void DeleteDraft(User user)
    {
        new PostRecordUser(user).OpenDrafts();
        user.Tap<DraftItem>();
        user.Tap(Target.Named("DeleteDraft"));
        user.WaitFor("Keep");
        // Limited to the popup, so that no other "Delete" on the page is tapped.
        LeaveDeed(user, "DELETE", ((Target)"Delete").Inside(Target.Of<BasePopup>()));
        user.PressEscape();
        user.WaitForPage(PageId.UserProfile);
        // The answer comes only once the profile is open, so the message has to reach a user who
        // has left the draft.
        Answer();
        user.WaitFor("Draft deleted");
    }

    private void DeleteVideo(User user)
    {
        // Skips the tile that stands for the drafts and takes a real video, which opens in the
        // feed.
        user.Tap<ProfileVideoListItem>(item => item.ContextData is { ShowDrafts: false });
        user.WaitForPage(PageId.Feed);
        FeedFaultsWalk.AskToDelete(user);
        LeaveDeed(user, "DELETE", "Delete");
        user.PressEscape();
        user.WaitForPage(PageId.UserProfile);
        Answer();
        user.WaitFor("Video deleted");
    }

    private void UsePhoto(User user)
    {
        user.Tap(Target.Named("Photo"));
        user.Tap("Take a new photo");
        user.WaitForPage(PageId.ProfilePhotoEditor);
        user.WaitUntil(() => !user.Get<PopupManagerHelper>().IsLoadingOverlayShowing, "the studio");
        TakeShotOfChoices(user);
        // Whichever of the three methods the photo's requests use, they are held. The first Escape
        // then leads from the finished shot back to the studio, the second to the profile.
        LeaveDeed(user, "POST|PUT|PATCH", "Use as profile photo");
        user.PressEscape();
        user.WaitForPage(PageId.ProfilePhotoEditor);
        Answer();
        user.WaitFor("Your profile has a new photo");
        Expect(user.IsAt(PageId.ProfilePhotoEditor), "to stay in the studio");
        user.PressEscape();
        user.WaitForPage(PageId.UserProfile);
    }

    /// <summary>The photo waits for them. Whoever chooses something else meanwhile gets none.</summary>
    private void TakeShotOfChoices(User user)
    {
        var levels = user.Get<ILevelManager>();
        user.Tap("Pose");
        ChooseAndPressShutter(user, "BodyAnimation", item => !item.IsSelected);
        user.Tap("Place");
        // The held pose arrives after the user has turned to the places. The shutter pressed
        // before that must no longer count, so the studio has to stay open when the pose is done.
        Answer();
        user.WaitUntil(() => !levels.IsChangingAsset, "the pose");
        user.Watch(0.5);
        Expect(user.IsAt(PageId.ProfilePhotoEditor), "no photo while the user chooses a place");

        // This time nothing else is chosen before the answer, so the waiting shot is taken, and it
        // must show the new place rather than the former one.
        ChooseAndPressShutter(user, "SetLocationBundle", item => Translation.Says(item.DisplayName, "Street"));
        Answer();
        user.WaitFor("Use as profile photo");
        Expect(levels.GetRequiredTargetEvent().GetSetLocation().Name == "Street", "a photo in the street");
        var (camera, character) = (levels.GetActiveCamera()!.Transform, levels.GetCurrentCharactersAssets().Single().SceneObject.Transform);
        Expect(Vector3.Distance(camera.Position, character.Position) < 3, "the character before the camera");
        user.TakePicture("shot");
    }

    private void ChooseAndPressShutter(User user, string files, Func<AssetSelectionItemModel, bool> fits)
    {
        // Lets the list finish loading first; then only main files of the given kind are held,
        // such as "cdn/BodyAnimation/" followed by a path with "MainFile".
        user.WaitForData();
        _line.Decide = PoorLine.For($"cdn/{files}/.*MainFile", Fate.Held);
        user.Tap(EditorUser.Cell(fits));
        user.Finger.Tap(Screen.SIZE * BESIDE_CHOICES);
        user.Tap(Target.Named("Shot"));
        user.Watch(0.5);
        user.TakePictureNow("shot-waits");
        Expect(user.IsAt(PageId.ProfilePhotoEditor), "a photo that waits for what was chosen");
    }

    private void DeleteAccount(User user)
    {
        user.Tap<OpenSettingsButton>();
        user.Tap("Manage account");
        user.Tap("Delete account");
        user.WaitFor("Delete your account?");
        user.ExpectErrors("Please sign in again"); // of what is asked for between the deletion and its answer
        LeaveDeed(user, "DELETE", "Delete");
        // Leaves the question for the settings page; from there the answer alone must lead to
        // onboarding, without another tap.
        user.PressEscape();
        user.WaitForPage(PageId.AppSettings);
        Answer();
        user.WaitForPage(PageId.OnBoardingPage);
        user.WaitFor("Your account is deleted.");
    }

    /// <summary>
    /// The methods become a group in the pattern: "POST|PUT|PATCH" gives "^(POST|PUT|PATCH) ", so
    /// reading requests still pass. On return the deed is still unanswered, and the caller must
    /// call Answer to end it.
    /// </summary>
    private void LeaveDeed(User user, string requests, Target deed)
    {
        _line.Decide = PoorLine.For($"^({requests}) ", Fate.Held);
        user.Tap(deed);
        user.WaitFor(STOP_WAITING);
        user.TakePictureNow("deed");
        user.Tap(STOP_WAITING);
        user.WaitUntilGone(STOP_WAITING);
    }

    private void Answer()
    {
        // Cleared before the release, so that requests which follow from the answers are not held
        // in their turn.
        _line.Decide = null;
        _line.LetGo();
    }
}
