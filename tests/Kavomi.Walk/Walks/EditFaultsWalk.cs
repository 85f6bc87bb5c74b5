/*
 * Leads the post-record editor through failures that are made on purpose: camera files deleted or
 * moved, a folder that cannot be written, a refused caption and a stopped server. Run records
 * three clips, then calls the steps in a fixed order on one level, which they change as they go.
 * The first two steps bring the level down to one clip, and the others work on that clip. Around
 * most failures the level is compared with what it was before, and the last step stops the server,
 * so nothing that needs it can follow.
 */
using System.Numerics;
using Extensions;
using Models;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Editing.LevelManagement;
using UIManaging.Pages.LevelEditor;
using UIManaging.Pages.LevelEditor.AssetSettings;
using UIManaging.Pages.MusicSelection;
using UIManaging.Pages.PostRecordEditor;
using UIManaging.Pages.PostRecordEditor.Captions;
using static Modules.CameraSystem.CameraSystemCore.CameraAnimationProperty;

namespace Kavomi.Walk;

/// <summary>The side roads of the post-record editor, and a server that is gone when the level is to be saved.</summary>
internal sealed class EditFaultsWalk : Walk
{
    /// <summary>
    /// Both fields are set at the start of Run, before any helper uses them.
    /// </summary>
    private User _user = null!;
    private PostRecordUser _editor = null!;

    protected override void Run() => VisitAs("sunny", user =>
    {
        (_user, _editor) = (user, new PostRecordUser(user));
        var recording = new EditorUser(user);
        recording.Open();
        recording.RecordTake();
        _editor.OpenFromRecording();
        Expect(!user.Sees(Target.Named("DeleteClip")), "no way to delete the only clip");

        // Adding a clip leads back to the recorder. The two takes made there join the first, which
        // gives three.
        user.Tap(Target.Named("AddClip"));
        recording.WaitUntilReady();
        recording.RecordTake();
        recording.RecordTake();
        _editor.OpenFromRecording();
        Expect(_editor.Levels.GetRequiredLevel().Event.Count == 3, "the added clips");

        DeleteUnreadableClip();
        // Needs exactly two clips, which is what DeleteUnreadableClip leaves of the three.
        KeepOnlyUnreadableClip();
        WriteAndDeleteEndlessCaption();
        EnlargeCaption();
        _editor.Choose("Outfit", EditorUser.Cell("Camp"),
            ev => ev.GetFirstCharacterController()!.Outfit?.Name == "Camp");
        ChangeMoveOnFullDisk();
        DragPictureAfterLookingAtSounds();
        MoveCameraStart();
        FailToSave();
    });

    private void DeleteUnreadableClip()
    {
        // The error is announced before it is provoked.
        _user.ExpectErrors("Failed to load asset");
        var shown = _editor.Event;
        var other = _editor.Levels.GetRequiredLevel().Event.First(ev => ev != shown);
        // The clip is not the one shown, so its camera file is next needed when the clip is
        // tapped.
        File.Delete(other.GetCameraAnimation()!.Files[0].FilePath);
        _user.Tap(PostRecordUser.Clip(other.LevelSequence));
        _user.WaitFor("This clip could not be loaded.");
        _user.TakePictureNow("unreadable");
        _editor.WaitUntilReady();
        // After the failed load the editor has to fall back on the clip that was open.
        Expect(_editor.Event == shown, "the clip from before");

        // Uses the delete button on the clip's own place in the timeline, since this clip cannot
        // be opened.
        _user.Tap(Target.Named("DeleteClip").Inside(PostRecordUser.Clip(other.LevelSequence)));
        _user.Tap("Delete");
        _user.WaitUntil(() => !_editor.Levels.GetRequiredLevel().Event.Contains(other), "the unreadable clip gone");
        _editor.WaitUntilReady();
        Expect(_editor.Event == shown, "still the clip from before");
    }

    /// <summary>There is no clip to go back to, so the one that is left can be tried once more.</summary>
    private void KeepOnlyUnreadableClip()
    {
        var shown = _editor.Event.LevelSequence;
        var path = _editor.Levels.GetRequiredLevel().Event.Single(ev => ev.LevelSequence != shown).GetCameraAnimation()!.Files[0].FilePath;
        // Moved away rather than deleted, so that the second try can succeed once the file is
        // back.
        File.Move(path, path + "-away");
        // Deletes the clip that can be read. The editor then has to load the other one, and fails.
        _user.Tap(Target.Named("DeleteClip"));
        _user.Tap("Delete");
        _user.WaitFor("This clip could not be loaded.");
        File.Move(path + "-away", path);
        // The clip that is left is number 1 now, whichever number it had before.
        _user.Tap(PostRecordUser.Clip(1));
        _editor.WaitUntilReady();
        Expect(_editor.Levels.GetCurrentCameraAnimationAsset() is not null, "the clip that is left");
    }

    private void WriteAndDeleteEndlessCaption()
    {
        // Ninety times seven letters make 630, more than the 500 that the check below allows.
        _editor.WriteCaption(string.Concat(Enumerable.Repeat("and on ", 90)));
        _user.TakePictureNow("endless");
        var text = _editor.Event.Caption.Single().Text;
        // Line breaks are left out of the count because wrapping adds them to the stored text.
        Expect(text.Count(letter => letter != '\n') <= 500 && text.Contains('\n'), "a caption that is cut off and wrapped");

        _user.Tap<CaptionProjection>();
        _user.Erase(text.Length);
        _user.Type("Bullshit");
        _user.Tap("Done");
        _user.WaitFor("This text goes against our rules. Please change it.");
        // The refused text stays open for editing, so it is erased there and replaced.
        _user.Erase("Bullshit".Length);
        _user.Type("Short");
        _user.Tap("Done");
        _editor.WaitUntilReady();
        _user.Drag(Target.Of<CaptionProjection>(), new Vector2(0, -690));
        _editor.WaitUntilReady();
        Expect(!_editor.Event.HasCaption(), "the caption gone after its drop on the bin");
    }

    private void EnlargeCaption()
    {
        _editor.WriteCaption("Big words on a small screen");
        _user.Pinch(_user.Locate(Target.Of<CaptionProjection>()), factor: 1.7f);
        _editor.WaitUntilReady();
        // Read after the pinch. Opening the caption and closing it unchanged must not wrap its
        // lines anew.
        var text = _editor.Event.Caption.Single().Text;
        _user.Tap<CaptionProjection>();
        _user.Watch(0.5);
        _user.TakePictureNow("large-caption");
        _user.Tap("Done");
        _editor.WaitUntilReady();
        Expect(_editor.Event.Caption.Single().Text == text, "the lines as they were");

        _user.Tap<CaptionProjection>();
        _user.Drag(Target.Named("FontSize"), new Vector2(0, 400));
        _user.TakePictureNow("largest-caption");
        _user.Tap("Done");
        _editor.WaitUntilReady();
        _user.TakePictureNow("largest-caption-done");
        var widest = _editor.Levels.GetCurrentCaptionAssets().Single().CaptionView.RectTransform.Width;
        // The size reaches its expected value while the text's box still fits the width of the
        // screen, so no part of a line is cut off.
        Expect(_editor.Event.Caption.Single().FontSize == 160_000 && widest <= Screen.WIDTH, "a caption as large as chosen, and all of it");

        var middle = _user.Locate(Target.Of<CaptionProjection>());
        // Takes hold of the caption 200 beside its middle but lets go at the same place as for a
        // drag from the middle. The finger has to decide about the bin, not the caption's middle.
        _user.Drag(middle + new Vector2(200, 0), middle + new Vector2(0, -690));
        _editor.WaitUntilReady();
        Expect(!_editor.Event.HasCaption(), "the large caption gone, too");
    }

    /// <summary>The new move needs another camera path, and that cannot be written.</summary>
    private void ChangeMoveOnFullDisk()
    {
        _user.ExpectErrors("already exists");
        // A plain file takes the folder's name, so creating the folder or a file in it fails, much
        // as on a full disk.
        var folder = Path.Combine(_user.World.Settings.DataFolder, Common.Constants.FileDefaultPaths.CAMERA_ANIMATIONS_FOLDER);
        Directory.Move(folder, folder + "-away");
        File.WriteAllText(folder, "no file can be made here");
        var move = _editor.Event.GetUniqueBodyAnimationIds().First();
        // Takes a move that is not chosen yet. The change has to go through although its camera
        // path cannot be written.
        _editor.Choose("Moves", EditorUser.Cell(item => !item.IsSelected), ev => ev.GetUniqueBodyAnimationIds().First() != move);
        // The file has to go first, as the folder returns to the same name.
        File.Delete(folder);
        Directory.Move(folder + "-away", folder);
    }

    /// <summary>Only the camera's own settings let a finger turn the camera.</summary>
    private void DragPictureAfterLookingAtSounds()
    {
        // Opening and closing the music page must not leave the camera open to touch.
        _user.Tap(Target.Of<OpenSongsMenuButton>());
        _user.Tap(Target.Named("CloseMusic"));
        _user.WaitUntilGone(Target.Of<MusicSelectionPage>());
        _editor.WaitUntilReady();
        var templates = _user.Get<ICameraTemplatesManager>();
        var before = templates.TemplatesStartFrame!;
        // The same drag turns the camera in MoveCameraStart, where its settings are open. Here the
        // start frame has to keep its values.
        _user.Drag(new Vector2(400, 1100), new Vector2(700, 1100));
        _user.Watch(0.5);
        Expect(templates.TemplatesStartFrame!.HasEqualRigValues(before), "the camera where it was");
    }

    private void MoveCameraStart()
    {
        var before = _editor.Levels.GetCurrentCameraAnimationFirstFrame();
        _user.Tap(Target.Named("Camera"));
        _user.Tap(Target.Named("MoreCameraSettings"));
        _user.TakePicture("camera-settings");
        _user.Tap(Target.Named("ChangeAngle"));
        // A first round without a drag. The angle is then opened again and really changed.
        _user.Tap(Target.Named("MainButton").Inside(Target.Of<EditCameraPositionPanel>()));
        _user.PressEscape();
        _user.Tap(Target.Named("ChangeAngle"));
        _user.Drag(new Vector2(400, 1100), new Vector2(700, 1100));
        _user.Watch(1);
        _user.TakePictureNow("camera-start");
        _user.Tap(Target.Named("MainButton").Inside(Target.Of<EditCameraPositionPanel>()));
        _user.Tap(Target.Named("Done").Inside(Target.Of<AdvancedSettingsCameraView>()));
        _user.PressEscape();
        _editor.WaitUntilReady();
        _user.TakePictureNow("camera-moved");
        var turn = _editor.Levels.GetCurrentCameraAnimationFirstFrame().GetValue(AxisX) - before.GetValue(AxisX);
        // The turn may go either way: from 90 to 98 passes, and so does 90 to 82, but 90 to 93 is
        // too little.
        Expect(Math.Abs(turn) > 5, "a camera that begins elsewhere");
    }

    private void FailToSave()
    {
        // Remembered before the save, because a failed save must neither renumber nor reorder the
        // clips.
        var ids = _editor.Levels.GetRequiredLevel().Event.Select(ev => ev.Id).ToArray();
        _user.ExpectErrors("Connection refused");
        // Stopped just before "Next", so that the save is what meets the refused connection.
        _user.StopServer();
        _user.Tap("Next");
        _user.WaitFor<LoadingOverlay>();
        _user.WaitFor("Your video couldn't be saved. Please try again.");
        _user.TakePicture("refused");
        Expect(_editor.Levels.GetRequiredLevel().Event.Select(ev => ev.Id).SequenceEqual(ids), "the clips with their ids");
    }
}
