/*
 * Edits a level of three takes and checks that nothing of it is lost on the way to the server,
 * back from it and through a restart. EditAndLeave makes the changes step by step on the second
 * clip, describes the level as text, saves it as a draft and compares the description after
 * opening it again. PlaceCaption checks something else: that the text dragged on the screen lies
 * where the film will show it, measured from pictures with white and with black text. The first
 * visit ends with an unsaved choice of place, which the second has to find.
 */
using System.Numerics;
using Extensions;
using Models;
using Modules.CameraCapturing;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.LevelManagement;
using Navigation.Args;
using SkiaSharp;
using UIManaging.Pages.PostRecordEditor;
using UIManaging.Pages.PostRecordEditor.Captions;

namespace Kavomi.Walk;

/// <summary>
/// Records three takes, deletes one, changes another, captions it, and finds all of it again in the draft. What is chosen there is kept,
/// too, when the window is closed over the open panel.
/// </summary>
internal sealed class EditWalk : Walk
{
    /// <summary>
    /// Contains tags on purpose: they have to come through as plain letters.
    /// </summary>
    private const string CAPTION = "Hello <b>pier</b>";

    /// <summary>One pixel of the screen and one of the frame, in units of the film.</summary>
    private const float EDGE_TOLERANCE = 5;

    /// <summary>
    /// Half of a colour channel. Between white and black text a covered pixel differs by 255 and an
    /// uncovered one by 0, so more than 128 means that the text covers over half of it.
    /// </summary>
    private const int HALF_COVERED = 128;

    private User _user = null!;
    private PostRecordUser _editor = null!;

    protected override void Run()
    {
        VisitAs("sunny", EditAndLeave);
        Visit(user =>
        {
            user.WaitFor("One of your videos is unfinished");
            user.Tap("Continue to edit");
            var recording = new EditorUser(user);
            recording.WaitUntilReady();
            var changed = recording.Levels.GetRequiredLevel().GetEventBySequenceNumber(2)!;
            Expect(changed.GetSetLocation().Name == "Street", "the place that was chosen last");
            // The camera path belongs to the place, so a path is needed for the new place as well,
            // not just the place's name.
            Expect(changed.GetCameraAnimation()!.Files[0].FilePath is { Length: > 0 }, "a camera move made for it");
        });
    }

    private void EditAndLeave(User user)
    {
        (_user, _editor) = (user, new PostRecordUser(user));
        var recording = new EditorUser(user);
        recording.Open();
        for (var take = 0; take < 3; take++) recording.RecordTake();
        _editor.OpenFromRecording();
        user.TakePictureNow("timeline");
        UndoCaption(recording);

        DeleteMiddleClip();
        // After the deletion number 2 is the former third take. The steps from here to the
        // comparison work on it.
        _editor.Select(2);
        ChangePlaceAndMove();
        WriteCaption();
        PlaceCaption();
        MuteMusic();
        Preview();

        var edited = Describe(_editor.Levels.GetRequiredLevel());
        // Taken beside the description, which has no camera frames in it.
        var cameraEnd = _editor.Levels.GetCurrentCameraAnimationLastFrame();
        SaveDraftAndOpenIt();
        _editor.Select(2);
        user.TakePictureNow("draft");
        var found = Describe(_editor.Levels.GetRequiredLevel());
        Expect(found == edited, $"the level as it was edited:\n{edited}\nnot\n{found}");
        Expect(_editor.Levels.GetCurrentCameraAnimationLastFrame().HasEqualRigValues(cameraEnd), "the camera move that was simulated anew");
        // Comes last and without saving, so that the visit ends with this choice held only by the
        // device.
        _editor.ChooseInPanel("Place", EditorUser.Cell("Street"), ev => ev.GetSetLocation().Name == "Street");
    }

    /// <summary>
    /// One line per clip, in order, so that two levels can be compared as text and a failure shows
    /// both. The clips' own ids are left out.
    /// </summary>
    private static string Describe(Level level) => string.Join('\n', level.GetOrderedEvents().Select(ev => string.Join(' ',
    [
        ev.LevelSequence, ev.Length, ev.GetSetLocationId(), ev.GetCameraAnimationTemplateId(), ev.GetMusicController()?.LevelSoundVolume,
        .. ev.GetUniqueBodyAnimationIds().Cast<object>(),
        .. ev.Caption.Select(
            text => $"{text.Text} {text.GetNormalizedPosition()} {text.RotationDegrees} {text.FontSize} {text.TextColorRgb}"),
    ])));

    /// <summary>The box around all pixels that differ between two pictures, from the top left.</summary>
    private static Vector4 FindDifference<T>(T[] one, T[] other, int width, Func<T, T, bool> differs)
    {
        // Turns an index into column and row: with a width of 4, index 6 is column 2 of row 1.
        // Both arrays need the same length and width.
        var points = Enumerable.Range(0,
            one.Length).Where(i => differs(one[i], other[i])).Select(i => new Vector2(i % width, i / width)).ToArray();
        // One is added so that the box includes the last pixel: a single pixel at 2, 1 gives 2, 1,
        // 3, 2. Pictures without any difference make Aggregate throw, so a caption that cannot be
        // seen fails here.
        var (min, max) = (points.Aggregate(Vector2.Min), points.Aggregate(Vector2.Max) + Vector2.One);
        return new Vector4(min.X, min.Y, max.X, max.Y);
    }

    private void DeleteMiddleClip()
    {
        var ids = _editor.Levels.GetRequiredLevel().Event.Select(ev => ev.Id).ToArray();
        _editor.Select(2);
        _user.Tap(Target.Named("DeleteClip"));
        _user.Tap("Delete");
        // Two clips are left and numbered 1 and 2, so number 3 disappears whichever one was
        // deleted.
        _user.WaitUntilGone(PostRecordUser.Clip(3));
        _editor.WaitUntilReady();
        Expect(_editor.Levels.GetRequiredLevel().Event.Select(ev => ev.Id).SequenceEqual([ids[0], ids[2]]), "the first and the last take");
    }

    private void ChangePlaceAndMove()
    {
        // Kept from before the changes. The path must differ afterwards, and the template must
        // still be the one of the first clip, which nobody touched.
        var (recorded, template) = (_editor.Event.GetCameraAnimation()!.Files[0].FilePath, _editor.Event.GetCameraAnimationTemplateId());
        _editor.Choose("Place", EditorUser.Cell("Pier"), ev => ev.GetSetLocation().Name == "Pier");
        var move = _editor.Event.GetUniqueBodyAnimationIds().First();
        _editor.Choose("Moves", EditorUser.Cell(item => !item.IsSelected), ev => ev.GetUniqueBodyAnimationIds().First() != move);
        _editor.Choose("Camera", EditorUser.Cell(item => !item.IsSelected), ev => ev.GetCameraAnimationTemplateId() != template);
        _user.TakePictureNow("changed");

        var head = _editor.Levels.GetCurrentCharactersAssets()[0].LookAtBoneSceneObject!.Transform.Position;
        Expect(_editor.Event.GetCameraAnimation()!.Files[0].FilePath != recorded, "a camera move of its own");
        // The viewport runs from 0 to 1, so the head has to lie well inside the picture after
        // place, move and camera have changed.
        Expect(_editor.Levels.GetActiveCamera()!.WorldToViewport(head) is { X: > 0.2f and < 0.8f, Y: > 0.2f and < 0.9f },
            "the face in view");
        Expect(_editor.Levels.GetRequiredLevel().GetFirstEvent()!.GetCameraAnimationTemplateId() == template, "the other clip as it was");
    }

    private void UndoCaption(EditorUser recording)
    {
        _editor.WriteCaption("A slip");
        _user.Tap(Target.Named("Back"));
        _user.Tap("Undo changes and go back");
        recording.WaitUntilReady();
        // Undoing must reach the takes that the recorder holds, not just close the editor.
        Expect(!_editor.Levels.GetRequiredLevel().Event.Any(take => take.HasCaption()), "takes without the caption that was undone");
        _editor.OpenFromRecording();
    }

    private void WriteCaption()
    {
        // Spaces alone do not count as a caption, so the button for a new one is used again below.
        _editor.WriteCaption("   ");
        Expect(!_editor.Event.HasCaption(), "no caption of spaces");

        _user.Tap("Add a caption");
        _user.Type(CAPTION);
        _user.Tap(Target.Of<FontColorView>().At(3));
        _user.TakePicture("typing");
        _user.Tap("Done");
        _editor.WaitUntilReady();

        _user.Tap<CaptionProjection>();
        // Text and colour are both changed before the caption is discarded. The text is checked
        // here; the colour is part of what Describe compares.
        _user.Erase(CAPTION.Length);
        _user.Tap(Target.Of<FontColorView>().At(1));
        _user.Tap(Target.Named("DiscardCaption"));
        _editor.WaitUntilReady();
        Expect(_editor.Event.Caption.Single().Text == CAPTION, "the caption untouched by what was discarded");
    }

    private void PlaceCaption()
    {
        _user.Pinch(_user.Locate(Target.Of<CaptionProjection>()), factor: 1.3f, degrees: 30);
        _editor.WaitUntilReady();
        // Rotation is kept in thousandths of a degree, so a turn by 30 should come to about
        // 30,000; the limits leave room for an inexact gesture.
        Expect(_editor.Event.Caption.Single() is { RotationDegrees: > 15_000 and < 31_000, FontSize: > 90_000 },
            "a turned, larger caption");

        var (finger, start) = (_user.Finger, _user.Locate(Target.Of<CaptionProjection>()));
        finger.Press(start);
        // Eight steps add up to 64 to the left and 360 along the other axis. Small steps make it a
        // drag instead of a jump.
        for (var step = 1; step <= 8; step++) finger.MoveTo(start + new Vector2(-8, 45) * step);
        _user.Watch(0.4);
        _user.TakePictureNow("moving");
        // Measured while the finger still holds the caption, because the copy under the finger is
        // what has to agree with the film. The release at the same point must not move it.
        var onScreen = MeasureCopyOnScreen();
        finger.Release(start + new Vector2(-8, 45) * 8);
        _editor.WaitUntilReady();
        _user.TakePictureNow("captioned");

        // One frame has the film's upright shape, the other is wide and has room on both sides.
        // The caption has to lie at the same place of the film in both.
        foreach (var size in new Vector2Int[] { new(540, 960), new(1280, 720) })
        {
            var inFrame = MeasureCaptionInFrame(size);
            var error = Vector4.Abs(onScreen - inFrame);
            Expect(Math.Max(Math.Max(error.X, error.Y), Math.Max(error.Z, error.W)) < EDGE_TOLERANCE,
                $"the caption at {onScreen} in {size}, not {inFrame}");
        }
    }

    /// <summary>In units of the film's 1080 by 1920, of which a pixel here is about three.</summary>
    private Vector4 MeasureCopyOnScreen()
    {
        var copy = Target.All<EditableCaptionView>().Single();
        var ((white, width), (black, _)) = InWhiteAndBlack(copy, ReadScreen);
        // Brings pixels of the picture to units of the screen. Green alone will do, as white and
        // black differ alike in all three channels.
        var box = FindDifference(white, black, width, (a, b) => a.Green - b.Green > HALF_COVERED) * Screen.WIDTH / width;
        var picture = Target.Named("View").Candidates.Single().Rect!.GetWorldRect();
        // The rectangle counts upwards from the bottom, the box downwards from the top, so the
        // upper edge is turned round.
        var top = Screen.HEIGHT - picture.Min.Y - picture.Height;
        // Counts from the picture's corner instead of the screen's, then enlarges to the film's
        // width: in a picture 540 wide, 100 becomes 200.
        return (box - new Vector4(picture.Min.X, top, picture.Min.X, top)) * Screen.WIDTH / picture.Width;
    }

    /// <summary>Two pictures that differ by how much of each pixel the text covers, whatever lies behind it.</summary>
    private static (T White, T Black) InWhiteAndBlack<T>(CaptionView view, Func<T> takePicture)
    {
        // Kept so that the caption has its own colour again after both pictures.
        var color = view.Color;
        view.SetColor(Color.WHITE);
        var white = takePicture();
        view.SetColor(Color.BLACK);
        var black = takePicture();
        view.SetColor(color);
        return (white, black);
    }

    private (SKColor[] Pixels, int Width) ReadScreen()
    {
        // Lets the new colour be drawn before the picture is taken.
        _user.Step();
        _user.TakePictureNow("measure");
        var file = Directory.GetFiles(PicturesOf("edit"), "*-measure.png").Single();
        using var picture = SKBitmap.Decode(file);
        // Two pictures are taken per measurement under the same name, and Single accepts one file,
        // so this one has to go before the next.
        File.Delete(file);
        return (picture.Pixels, picture.Width);
    }

    private Vector4 MeasureCaptionInFrame(Vector2Int size)
    {
        var view = _editor.Levels.GetCurrentCaptionAssets().Single().CaptionView;
        var (white, black) = InWhiteAndBlack(view, () => RenderFrame(size));
        var scale = size.Y / (float)Screen.HEIGHT;
        // The upright film stands in the middle of the frame. At 1280 by 720 the scale is 0.375,
        // the film is 405 wide, and 437.5 is left on either side.
        var left = (size.X - Screen.WIDTH * scale) / 2;

        // Beside the upright picture ships sail on from one frame to the next.
        var (beside, width) = ((int)left, size.X - 2 * (int)left);
        var box = FindDifference(Middle(white), Middle(black), width, (a, b) => a.G - b.G > HALF_COVERED);
        // Rows of the frame count from the bottom, so top and bottom change places. In a frame 960
        // high, 100 to 150 becomes 810 to 860, and at a scale of 0.5 that is 1620 to 1720 of the
        // film.
        return new Vector4(box.X + beside - left, size.Y - box.W, box.Z + beside - left, size.Y - box.Y) / scale;

        Color32[] Middle(Color32[] frame) => [.. frame.Where((_, i) => i % size.X >= beside && i % size.X < beside + width)];
    }

    private Color32[] RenderFrame(Vector2Int size)
    {
        // Turns the callback into a task that the walk can wait for. The pixels are copied, as
        // they are used after the callback has returned.
        var frame = new TaskCompletionSource<Color32[]>();
        CameraCapture.CaptureFromCamera(_editor.Levels.GetActiveCamera()!, size, pixels => frame.SetResult(pixels.ToArray()));
        return _user.Await(frame.Task);
    }

    private void MuteMusic()
    {
        _user.Tap(Target.Named("Volume"));
        // Narrowed to the music, since other volumes may have a mute button of the same name.
        _user.Tap(Target.Named("Mute").Inside(Target.Named("MusicVolume")));
        _user.TakePicture("volume");
        _user.PressEscape();
        _editor.WaitUntilReady();
        Expect(_editor.Levels.MusicVolume == 0, "muted music");
    }

    private void Preview()
    {
        // Begins at the first clip so that the preview has to pass on to the second, and so that
        // the return to the first can be told from simply stopping.
        _editor.Select(1);
        _user.Tap("Preview");
        _user.WaitUntil(() => _editor.Levels.IsRunningLevelPreview, "the preview");
        _user.Watch(0.3);
        _user.WaitUntil(() => _editor.Event.LevelSequence == 2, "the second clip in the preview");
        _user.Watch(0.8);
        _user.TakePictureNow("preview");
        _editor.WaitUntilReady();
        Expect(_editor.Event.LevelSequence == 1, "the clip from before the preview");
        // The caller goes on to read the camera's last frame of the second clip.
        _editor.Select(2);
    }

    private void SaveDraftAndOpenIt()
    {
        _user.Tap(Target.Named("Back"));
        _user.Tap("Save as draft and leave");
        // Waits for the end of the change as well as for another page, so that neither the editor
        // nor a transition is in the picture.
        _user.WaitUntil(() => _user.Pages is { IsChangingPage: false } pages
            && !pages.IsCurrentPage(PageId.PostRecordEditor), "the profile");
        _user.TakePicture("profile");
        _editor.OpenLatestDraft();
    }
}
