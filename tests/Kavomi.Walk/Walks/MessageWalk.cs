/*
 * Follows a user from the create page through the video message editor to the published film, with
 * refused and delayed downloads on the way. Run calls the steps in a fixed order, and each leaves
 * the editor as the next one needs it, with the painted background and the moved character in
 * place at the end. FigureInPicture then describes the character twice, once from the editor's
 * layout and once from the pixels of a film frame, and Run compares the two. The line shared by
 * the steps is set back to answering after each fault.
 */
using System.Numerics;
using System.Text.RegularExpressions;
using Engine.Files;
using Extensions;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LevelViewPort;
using Navigation.Args;
using Navigation.Bar;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.VideoServer;
using SkiaSharp;
using UIManaging.Common;
using UIManaging.Pages.LevelEditor.Selection;
using UIManaging.Pages.PublishPage;
using UIManaging.Pages.VideoMessage;
using UIManaging.PopupSystem.Popups;

namespace Kavomi.Walk;

/// <summary>Makes a video message before a painted background, and finds the character in the film where the user has put it.</summary>
internal sealed class MessageWalk : Walk
{
    private readonly PoorLine _line = new();

    protected override void Run() => VisitAs("sunny", user =>
    {
        user.ExpectErrors(PoorLine.REFUSAL);
        OpenEditor(user);
        ChooseEmotion(user);
        LoseBackground(user);
        ShareWhileBackgroundLoads(user);
        AskToLeave(user);
        ChooseSharedFilmAgain(user);
        PaintBackground(user);
        TryAnotherBackground(user);
        PlaceCharacter(user);

        // Background and expected figure are read while the editor is still open, since both come
        // from the event and the views on screen. Publishing leaves that page.
        using var background = FigureInPicture.ReadBackground(user.Get<ILevelManager>().GetRequiredTargetEvent().GetPhoto()!.Files[0].FilePath);
        var figure = FigureInPicture.Expected(Target.All<CharacterViewProjection>().Single(), user.Get<ILevelManager>());
        var video = Publish(user);
        var film = new Movie(user.Await(user.Get<IRavura>().GetVideoFileUlr(video.Id)).Url!);
        // One frame from the middle of the film stands for the whole of it.
        var found = FigureInPicture.Find(film.Frames[film.Frames.Length / 2], background);
        Console.WriteLine($"expected {figure}, found {found}");
        // The found middle is the mean of the differing pixels, the expected one the centre of a
        // rectangle, so they agree only roughly. A distance of 0.05 is a twentieth of the
        // picture's width or height.
        Expect(Vector2.Distance(figure.Middle, found.Middle) < 0.05f, $"the character at {figure.Middle}, not {found.Middle}");
        // Compares by ratio: a character expected to be 0.50 tall may be found between 0.40 and
        // 0.60.
        Expect(MathF.Abs(found.Height / figure.Height - 1) < 0.2f, $"a character {figure.Height:0.00} tall, not {found.Height:0.00}");
        Expect(MathF.Abs(found.Degrees - figure.Degrees) < 8, $"the character turned by {figure.Degrees:0}°, not {found.Degrees:0}°");
    });

    /// <summary>
    /// Enters the editor several times: a failed attempt, one left by Escape, one left for the
    /// scene editor, and the last one, in which the remaining steps work.
    /// </summary>
    private void OpenEditor(User user)
    {
        user.Tap<NavBarCreateButton>();
        user.WaitFor<TemplateRowItem>();
        user.Watch(2);
        user.TakePictureNow("create-page");
        FailToOpen(user);
        BeginMessage(user);
        user.PressEscape();
        user.WaitForPage(PageId.CreatePost);
        BeginMessage(user);
        FailToSwitch(user);
        SwitchWhileMoveLoads(user);
        BeginMessage(user);
        user.WaitFor<BackgroundView>(view => view.Texture is not null);
        user.Locate(Target.Named("Share"));
        user.Watch(1);
        user.TakePictureNow("editor");
    }

    private void FailToOpen(User user)
    {
        // Refuses nothing but the main files of backgrounds, so the rest of the page's requests
        // are answered and the failure can be traced to that file.
        _line.Decide = PoorLine.For("cdn/SetLocationBackground/.*MainFile", Fate.Refused);
        user.Tap<CreateNewVideoMessageButton>();
        user.Tap("Use");
        user.WaitFor("Your message couldn't be opened. Please try again.");
        user.WaitForPage(PageId.CreatePost);
        user.TakePicture("not-opened");
        _line.Decide = null;
    }

    private static void BeginMessage(User user)
    {
        user.Tap<CreateNewVideoMessageButton>();
        user.Tap("Use");
        user.WaitForPage(PageId.VideoMessage);
    }

    /// <summary>The line may have been down at the login, and be so again.</summary>
    private void FailToSwitch(User user)
    {
        const string TEMPLATE = "template/[0-9]+/level";
        user.Locate(Target.Named("Share"));
        // Emptied so that the switch has to ask the server for its template; one still kept here
        // would leave the refused request unmade.
        user.Get<ITemplatesContainer>().Clear();
        _line.Decide = PoorLine.For(TEMPLATE, Fate.Refused);
        user.Tap(Target.Named("More"));
        user.Tap("Record a scene");
        user.WaitFor("That didn't work. Check your connection, then try again.");
        user.TakePicture("not-switched");

        _line.Decide = PoorLine.For(TEMPLATE, Fate.Held);
        user.Tap(Target.Named("More"));
        user.Tap("Record a scene");
        user.WaitFor("Stop waiting");
        user.TakePicture("waiting-for-template");
        user.Tap("Stop waiting");
        // New requests are let through before the held one is released, so nothing gets held
        // afterwards. The user has stopped waiting by then and must stay in the message editor.
        _line.Decide = null;
        _line.LetGo();
    }

    /// <summary>What the message still waited for is no failure of the next editor.</summary>
    private void SwitchWhileMoveLoads(User user)
    {
        // Blocks the download of the move until Set is called. The line's own Held would not tell
        // when the request has come in, which the step has to know.
        using var arrival = new ManualResetEventSlim();
        var (isAskedFor, hasFailed) = (false, false);
        _line.Decide = request =>
        {
            if (!request.Contains("cdn/BodyAnimation", StringComparison.OrdinalIgnoreCase)) return Fate.Answered;

            isAskedFor = true;
            arrival.Wait();
            return Fate.Answered;
        };
        user.Tap<EmojiUIItem>(item => item.Emotion?.EmojiCode == "😴");
        var levels = user.Get<ILevelManager>();
        // Sharing before the request is made would find nothing to wait for.
        user.WaitUntil(() => isAskedFor, "the request for a move");

        // Whoever doesn't want to wait goes on editing.
        user.Tap(Target.Named("Share"));
        user.WaitFor("Stop waiting");
        user.TakePicture("waiting-for-emotion");
        user.Tap("Stop waiting");
        // Song and move of an emotion are expected to arrive together, so while the move is held
        // the event must still be without music.
        Expect(!levels.GetRequiredTargetEvent().HasMusic(), "no song without its move");
        // Subscribed before the switch, so that a failure reported at any time during the change
        // of editors is noticed.
        levels.AssetUpdateFailed += _ => hasFailed = true;

        user.Tap(Target.Named("More"));
        user.Tap("Record a scene");
        user.Tap("Leave");
        user.WaitForPage(PageId.LevelEditor);
        // The rule goes first, then the blocked request is released. It is answered normally, but
        // the editor that asked for it has been left.
        _line.Decide = null;
        arrival.Set();
        var editor = new EditorUser(user);
        editor.WaitUntilReady();
        Expect(!hasFailed, "no failure in the new editor");
        editor.Leave();
        // Back to the create page, where OpenEditor begins the next message.
        user.Tap<NavBarCreateButton>();
    }

    private static void ChooseEmotion(User user)
    {
        var ev = user.Get<ILevelManager>().GetRequiredTargetEvent();
        var before = ev.GetFirstCharacterController()!.GetBodyAnimation()!.Id;
        // Sound is switched off before there is a song, so the volume of 0 below shows that the
        // setting applies to a song chosen later. The second tap switches it on again.
        user.Tap(Target.Named("Sound"));
        user.Tap<EmojiUIItem>(item => item.Emotion?.EmojiCode == "😍");
        user.WaitUntil(() => ev.HasMusic(), "a song");
        Expect(ev.GetMusicController()!.LevelSoundVolume == 0, "a song that is mute from the start");
        user.Tap(Target.Named("Sound"));
        user.Tap<EmojiUIItem>(item => item.Emotion?.EmojiCode == "😂");
        user.WaitUntil(
            () => ev.GetFirstCharacterController()!.GetBodyAnimation()!.Id != before && ev.HasMusic(), "the emotion's move and song");
        user.Watch(1);
        user.TakePictureNow("laughing");
    }

    private void LoseBackground(User user)
    {
        var shown = user.Get<ILevelManager>().GetRequiredTargetEvent().GetKavomiBackgroundId();
        _line.Decide = PoorLine.For("cdn/SetLocationBackground", Fate.Refused);
        // Picks a picture other than the one in use, since choosing the same one again might
        // request nothing.
        user.Tap<BackgroundView>(view => view.Background is SetLocationBackground picture && picture.Id != shown);
        user.WaitFor("That item could not be loaded. Try again.");
        _line.Decide = null;
        user.TakePictureNow("background-as-before");
    }

    private void ShareWhileBackgroundLoads(User user)
    {
        var ev = user.Get<ILevelManager>().GetRequiredTargetEvent();
        // The id of the background that gets tapped is filled in by the filter below.
        var (before, chosen) = (ev.GetKavomiBackgroundId(), 0L);
        _line.Decide = PoorLine.For("cdn/SetLocationBackground/.*MainFile", Fate.Held);
        user.Tap<BackgroundView>(view =>
        {
            if (view.Background is not SetLocationBackground picture || picture.Id == before) return false;

            // Noted while matching, because which picture gets tapped is decided here and the
            // shared level is compared with it later.
            chosen = picture.Id;
            return true;
        });
        user.Tap(Target.Named("Share"));
        user.WaitFor("Stop waiting");
        user.TakePicture("waiting-for-background");
        // Sharing was tapped before the file came. Once it is released, the publish page must open
        // without another tap.
        _line.Decide = null;
        _line.LetGo();

        user.WaitForPage(PageId.PublishPage);
        var shared = user.Get<ILevelManager>().GetRequiredLevel().GetFirstEvent()!.GetKavomiBackgroundId();
        Expect(shared == chosen, $"a message before background {chosen}, not {shared}");
        user.Type("Good morning");
        // The walk goes back to the editor, because the later steps need it open with the same
        // message.
        new PublishUser(user).FinishDescription();
        user.GoBack();
        user.WaitForPage(PageId.VideoMessage);
        user.Locate(Target.Named("Share"));
    }

    /// <summary>Also when the user has looked at a film of his own meanwhile.</summary>
    private void AskToLeave(User user)
    {
        var publish = new PublishUser(user);
        // A tiny film of one second is enough, as it is only looked at and never published.
        publish.PickFile(PublishUser.MakeFilm(Path.Combine(DataFolder, "film.mp4"), seconds: 1, size: "64x64"));
        user.WaitForPage(PageId.PublishGalleryVideoPage);
        publish.FinishDescription();
        user.GoBack();
        user.WaitForPage(PageId.VideoMessage);
        user.Locate(Target.Named("Share"));

        user.PressEscape();
        user.WaitFor("What about your video?");
        user.TakePicture("leave");
        // The second Escape closes the question instead of answering it, so the message stays open
        // for the next step.
        user.PressEscape();
        user.WaitUntilGone("What about your video?");
    }

    /// <summary>The film has been saved with the message, and comes from the server.</summary>
    private static void ChooseSharedFilmAgain(User user)
    {
        var levels = user.Get<ILevelManager>();
        ScrollToOwnBackgrounds(user);
        // The answer is laid ready before the tap that opens the picker.
        user.AnswerNextPicker(Path.Combine(WorldSettings.FindContent(), "files/Video/2/MainFile.mp4"));
        user.Tap<UploadingPanel>();
        user.WaitUntil(() => levels.GetRequiredTargetEvent().GetVideo() is not null, "the user's film");
        // Going to the publish page and back saves the message together with the film. The film is
        // then replaced by a picture and chosen again from its own tile.
        user.Tap(Target.Named("Share"));
        user.WaitForPage(PageId.PublishPage);
        user.GoBack();
        user.WaitForPage(PageId.VideoMessage);

        ChoosePicture();
        user.Tap<BackgroundView>(view => view.Background is OwnBackground);
        user.WaitUntil(() => levels.GetRequiredTargetEvent().GetVideo() is not null, "the film again");
        user.Watch(1);
        user.TakePicture("own-film");
        // Ends on a supplied picture, because PaintBackground scrolls the row by the tile of such
        // a picture.
        ChoosePicture();

        void ChoosePicture()
        {
            user.Tap<BackgroundView>(view => view.Background is SetLocationBackground);
            // Waits for the loading as well as for the film to be gone, so that the next tap
            // doesn't fall into a change still under way.
            user.WaitUntil(() => levels.GetRequiredTargetEvent().GetVideo() is null && !levels.IsLoadingAssets(), "another background");
        }
    }

    /// <summary>
    /// Goes from the painted picture to a film, to a supplied picture and back to the painted one.
    /// Run reads the event's photo afterwards, so the last of these must hold.
    /// </summary>
    private static void TryAnotherBackground(User user)
    {
        var ev = user.Get<ILevelManager>().GetRequiredTargetEvent();
        user.AnswerNextPicker(Path.Combine(WorldSettings.FindContent(), "files/Video/2/MainFile.mp4"));
        user.Tap<UploadingPanel>();
        user.WaitUntil(() => ev.GetVideo() is not null, "the user's film");
        user.Tap<BackgroundView>(view => view.Background is SetLocationBackground);
        user.WaitUntil(() => ev.GetVideo() is null && !user.Get<ILevelManager>().IsLoadingAssets(), "another background");
        // Both own backgrounds must be offered side by side: the film is looked for here, the
        // painted photo is tapped next.
        user.Locate(Target.Of<BackgroundView>(view => view.Background is OwnBackground { Media: VideoClipFullInfo }));
        user.Tap<BackgroundView>(view => view.Background is OwnBackground { Media: PhotoFullInfo });
        user.WaitUntil(() => ev.GetPhoto() is not null && !user.Get<ILevelManager>().IsLoadingAssets(), "the painted background again");
        user.TakePicture("own-background");
    }

    /// <summary>
    /// Takes hold of the row at the tile in use, which must be a supplied picture. With a film or a
    /// photo as background no tile would match.
    /// </summary>
    private static void ScrollToOwnBackgrounds(User user)
    {
        var shown = user.Get<ILevelManager>().GetRequiredTargetEvent().GetKavomiBackgroundId();
        user.Drag(Target.Of<BackgroundView>(view => view.Background is SetLocationBackground && view.Background.Id == shown), new(400, 0));
        user.Watch(1); // the row glides on
    }

    private static void PaintBackground(User user)
    {
        ScrollToOwnBackgrounds(user);
        user.Tap<BackgroundView>(view => view.Background is SetLocationBackgroundSettings { Id: 1 });
        user.WaitFor<AiGridPopupTextItem>();
        user.Watch(0.5);
        user.TakePictureNow("words");
        user.Tap("🏔");
        // After the first choice the row of next words should have moved to the centre; 10 to
        // either side is tolerated.
        Expect(MathF.Abs(user.Locate("☀️").X - Screen.WIDTH / 2) < 10, "the next words in the middle");
        user.Tap("🌙");
        // The third choice completes the words and starts the painting.
        user.Tap("🤪");
        user.WaitFor<GenerationProgressOverlay>();
        user.WaitFor("Sketching the first lines");
        user.Watch(0.5);
        user.TakePictureNow("painting");
        user.WaitUntil(() => user.Get<ILevelManager>().GetRequiredTargetEvent().GetPhoto() is not null, "the painted background");
        user.WaitUntilGone(Target.Of<GenerationProgressOverlay>());
        user.TakePictureNow("painted");
    }

    private static void PlaceCharacter(User user)
    {
        // Fetched once and read again after each gesture, so the checks rely on the gestures
        // changing this same object.
        var settings = user.Get<ILevelManager>().GetRequiredTargetEvent().GetSetLocationController()!.PictureInPictureSettings;
        // Tapping the middle of the view brings up the frame whose centre the gestures start from.
        user.Finger.Tap(Target.All<LevelViewPort>().Single().RectTransform.GetWorldCenterPosition().AsVector2());
        var middle = user.WaitFor<CharacterSizeController>().BorderRectTransform.GetWorldCenterPosition().AsVector2();
        user.Pinch(middle, 0.7f, degrees: 20);
        user.Drag(middle, middle + new Vector2(-120, 60));
        user.Watch(0.3);
        user.TakePictureNow("placed");
        // The limits are far looser than the gestures: a pinch to 0.7 must bring the scale below
        // 0.95, a turn by 20 degrees must give more than 5. They prove that each gesture arrived,
        // not how exactly.
        Expect(settings is { Scale: < 0.95f, Rotation: > 5 } && settings.Position.X < 0.47f, "the picture's new place, size and angle in the event");

        var scale = settings.Scale;
        var corner = Target.All<CharacterViewPortCorner>().Single(corner => corner.CornerType == CornerType.UpperRight)
            .Transform.Position.AsVector2();
        // Normalizing makes the drag 60 long whatever the distance: an offset of (30, 40) has the
        // length 50 and gives a drag of (36, 48).
        user.Drag(corner, corner + Vector2.Normalize(corner - middle) * 60);
        Expect(settings.Scale > scale, "a larger picture after its corner was drawn outwards");
        user.Watch(0.3);
        user.TakePictureNow("resized");
    }

    /// <summary>A server that was only stopped could be back before the film is ready.</summary>
    private void LoseServerAndTryAgain(User user)
    {
        var rendering = user.Get<IPublishVideoController>().CurrentVideoRenderingState;
        // Requests are refused only when over nine tenths of the film are rendered, so the failure
        // falls on what follows the rendering.
        user.WaitUntil(() => rendering is { IsCanceled: false, Progress: > 0.9f }, "the last frames", PublishUser.RENDERING_PATIENCE);
        _line.RefusedShare = 1;
        // The feed offers the same for its film.
        var tryAgain = ((Target)"Try again").Inside(Target.Of<BasePopup>());
        user.WaitFor(tryAgain);
        user.TakePicture("not-uploaded");
        // Requests must pass again before the tap, or the second attempt would fail like the
        // first.
        _line.RefusedShare = 0;
        user.Tap(tryAgain);
    }

    private Video Publish(User user)
    {
        user.Locate(Target.Named("Share"));
        // With each request refused, sharing must stop at the message that it couldn't be saved.
        // The second tap, with the line restored, reaches the publish page.
        _line.RefusedShare = 1;
        user.Tap(Target.Named("Share"));
        user.WaitFor(Target.Containing("couldn't be saved"));
        user.TakePictureNow("not-saved");
        _line.RefusedShare = 0;

        user.Tap(Target.Named("Share"));
        user.WaitForPage(PageId.PublishPage);
        var publish = new PublishUser(user);
        user.TakePicture("send");
        user.Tap("Post");
        publish.CloseSettings();
        user.TakePicture("publish");
        // The action starts the publishing and takes it through the lost upload, so the video
        // waited for comes from the second attempt.
        return publish.WaitForVideo(() =>
        {
            user.Tap(PublishUser.PublishButton);
            LoseServerAndTryAgain(user);
        });
    }
}

/// <summary>A standing figure in a picture. Its middle is a share of the picture with y up, its height a share of the picture's.</summary>
internal sealed record FigureInPicture(Vector2 Middle, float Height, float Degrees)
{
    /// <summary>
    /// Limit for the differences in red, green and blue added together. 20 in each channel make 60
    /// and still count as background, 21 in each make 63 and count as figure.
    /// </summary>
    private const int DIFFERENCE = 60;

    public static FigureInPicture Expected(CharacterViewProjection projection, ILevelManager levels)
    {
        var canvas = levels.GetCurrentActiveSetLocationAsset()!.PictureInPictureController!.PictureCanvas.Rect;
        Span<Vector3> corners = stackalloc Vector3[4];
        projection.RectTransform.GetWorldCorners(corners);
        // Corners 0 and 3 are the lower ones, 1 and 2 the upper ones. Taking the middle of each
        // edge keeps the line from bottom to top right for a turned rectangle too.
        var (bottom, top) = ((corners[0] + corners[3]) / 2, (corners[1] + corners[2]) / 2);
        var local = canvas.InverseTransformPoint((bottom + top) / 2).AsVector2();
        var up = (top - bottom).AsVector2();
        // Makes the middle a share of the canvas: with a lower left corner at (-50, -100) and a
        // size of (100, 200), the point (0, 0) becomes (0.5, 0.5). The angle is 0 for an upright
        // figure and grows as its top leans left, so an up of (-1, 1) gives 45 degrees.
        return new((local - canvas.Rect.Min) / canvas.Size, up.Length() / canvas.Height, float.RadiansToDegrees(MathF.Atan2(-up.X, up.Y)));
    }

    /// <summary>As the film shows it: as high as the picture, and cut off at the sides.</summary>
    public static SKBitmap ReadBackground(string path)
    {
        using var painted = SKBitmap.Decode(path);
        // Has the size of a film frame, so that Find can compare pixel by pixel. The caller owns
        // the bitmap and must dispose of it.
        var shown = new SKBitmap(Movie.WIDTH, Movie.HEIGHT);
        using var canvas = new SKCanvas(shown);
        // Width of the part that has the film's proportions at full height. For a film of 9 to 16,
        // a picture of 1000 by 1600 gives 900, and 50 are cut off at each side.
        var width = painted.Height * (float)Movie.WIDTH / Movie.HEIGHT;
        var part = SKRect.Create((painted.Width - width) / 2, 0, width, painted.Height);
        using var image = SKImage.FromBitmap(painted);
        canvas.DrawImage(
            image, part, SKRect.Create(Movie.WIDTH, Movie.HEIGHT), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        return shown;
    }

    /// <summary>The largest thing that differs from the background behind it.</summary>
    public static FigureInPicture Find(Color32[] frame, SKBitmap background)
    {
        // Rows are counted from the top in frame and background, but y is turned round here to
        // point up, as in Expected. At least one pixel must differ, or there is no figure to
        // measure.
        var points = FindLargest([
            .. from y in Enumerable.Range(0, Movie.HEIGHT)
               from x in Enumerable.Range(0, Movie.WIDTH)
               let shown = frame[y * Movie.WIDTH + x]
               let behind = background.GetPixel(x, y)
               where Math.Abs(shown.R - behind.Red) + Math.Abs(shown.G - behind.Green) + Math.Abs(shown.B - behind.Blue) > DIFFERENCE
               select new Vector2(x, Movie.HEIGHT - y),
        ]);
        var middle = points.Aggregate(Vector2.Zero, (sum, point) => sum + point) / points.Count;

        // The long axis of the points is the one in which they vary most.
        var (xx, yy, xy) = (0f, 0f, 0f);
        foreach (var point in points.Select(point => point - middle))
            (xx, yy, xy) = (xx + point.X * point.X, yy + point.Y * point.Y, xy + point.X * point.Y);
        // Gives the angle of the long axis against the horizontal. For an upright figure with xx =
        // 1, yy = 4 and xy = 0, it is half of Atan2(0, -3), a quarter turn, so the axis is (0, 1).
        var radians = 0.5f * MathF.Atan2(2 * xy, xx - yy);
        var axis = new Vector2(MathF.Cos(radians), MathF.Sin(radians));
        // An axis has no direction of its own. Turned to point up, (0.34, -0.94) becomes (-0.34,
        // 0.94), which reads as 20 degrees instead of a figure upside down.
        if (axis.Y < 0) axis = -axis;
        // Position of each point along the axis, so the height is measured along the figure even
        // when it leans.
        var heights = points.Select(point => Vector2.Dot(point - middle, axis)).Order().ToArray();
        // Leaves out a two-hundredth of the points at either end, so that a few stray pixels don't
        // stretch the height. With 1000 points, five are skipped at each end; below 200, none.
        return new(
            middle / new Vector2(Movie.WIDTH, Movie.HEIGHT),
            (heights[^(1 + heights.Length / 200)] - heights[heights.Length / 200]) / Movie.HEIGHT,
            float.RadiansToDegrees(MathF.Atan2(-axis.X, axis.Y)));
    }

    /// <summary>
    /// Uses up the set it is given. Points are connected through their four direct neighbours, not
    /// diagonally; of two groups of equal size the first one found stays.
    /// </summary>
    private static List<Vector2> FindLargest(HashSet<Vector2> points)
    {
        List<Vector2> largest = [];
        // Stops as soon as the points left can't form a larger group: with 6 in the largest and 4
        // left, there is no need to look on.
        while (points.Count > largest.Count)
        {
            List<Vector2> connected = [points.First()];
            points.Remove(connected[0]);
            // The list grows while it is walked through, and so serves as the queue of points
            // whose neighbours are still to be visited. Remove succeeds once per point, which
            // keeps a point from being added twice.
            for (var i = 0; i < connected.Count; i++)
                connected.AddRange(new[] { Vector2.UnitX, -Vector2.UnitX, Vector2.UnitY, -Vector2.UnitY }.Select(step => connected[i] + step).Where(points.Remove));
            if (connected.Count > largest.Count) largest = connected;
        }

        return largest;
    }
}
