/*
 * Takes a video through the level editor, across a kill of the program. The first visit chooses
 * assets, adds two friends, shuffles the scene, records two takes and replaces the second, then
 * dies without saving. The second visit finds the unfinished video, gives up loading it once,
 * restores it, tries an outfit on one of its characters and saves a draft. The second visit
 * depends on the first: it expects exactly two takes and three characters.
 */
using System.Numerics;
using Extensions;
using Modules.CameraSystem.CameraSystemCore;
using Navigation.Args;
using SDL;
using UIManaging.Pages.LevelEditor;
using UIManaging.Pages.LevelEditor.Selection;
using UIManaging.PopupSystem.Popups;

namespace Kavomi.Walk;

/// <summary>Sets a scene with three characters, records takes, is killed, gets the video back, and keeps it as a draft.</summary>
internal sealed class CreateWalk : Walk
{
    /// <summary>
    /// Belongs to one visit's user, so each visit sets it anew before it calls the helpers that
    /// read it.
    /// </summary>
    private EditorUser _editor = null!;

    protected override void Run()
    {
        VisitAs("sunny", user =>
        {
            _editor = new EditorUser(user);
            _editor.Open();
            user.Watch(1);
            user.TakePictureNow("live-scene");
            ChooseAssets(user);
            AddCharacters(user);
            Shuffle(user);
            RecordTwoTakes(user);
            ReplayAndRetake(user);
            user.Kill();
        });
        VisitAs("sunny", user =>
        {
            _editor = new EditorUser(user);
            user.WaitFor("One of your videos is unfinished");
            user.TakePicture("unfinished-video");
            // Ends with the same offer on the screen again, which the next tap then accepts.
            GiveUpWaiting(user);
            user.Tap("Continue to edit");
            _editor.WaitUntilReady();
            Expect(_editor.Takes == 2 && _editor.Event.CharactersCount() == 3, "both takes back, with their three characters");
            user.TakePictureNow("video-is-back");
            DressOneOfThree(user);
            SaveDraft(user);
        });
    }

    private void ChooseAssets(User user)
    {
        _editor.Choose("Place", "Pier", ev => ev.GetSetLocation().Name == "Pier");
        _editor.Choose("Moves", "Disco point", ev => ev.GetFirstCharacterController()!.GetBodyAnimation()!.Name == "Disco point");
        _editor.Choose("Outfit", "Camp", ev => ev.GetFirstCharacterController()!.Outfit?.Name == "Camp");

        // The current value is read before the choice, because any other camera move will do and
        // only the difference can be checked.
        var cameraMove = _editor.Event.GetCameraAnimationTemplateId();
        _editor.ChooseAnother("Camera", ev => ev.GetCameraAnimationTemplateId() != cameraMove);

        user.Tap(Target.Named("MoreButtons"));
        _editor.ChooseAnother("Filters", ev => ev.HasCameraFilter(), tab: "Color");
        _editor.ChooseAnother("Effects", ev => ev.GetVfx() is not null, tab: "Sparkles");

        // The template came with a song, and a voice filter needs the voice.
        user.Tap(Target.Named("Microphone"));
        user.Tap("Yes");
        user.WaitUntil(() => !_editor.Event.HasMusic(), "a take without music");
        _editor.WaitForVoice();
        // May be null if no voice filter is set; the comparison below then accepts any filter.
        var voice = _editor.Event.GetVoiceFilter()?.Id;
        _editor.ChooseAnother("Voice", ev => ev.GetVoiceFilter()?.Id != voice);
    }

    private void AddCharacters(User user)
    {
        _editor.AddFriends(2);
        user.Watch(1);
        user.TakePictureNow("cast");
        // The two friends make the cast three. The cell has to be accessible and not yet selected,
        // so that a full cast is what stands in the way.
        user.Tap(EditorUser.Cell(item => item is AssetSelectionCharacterModel { IsSelected: false, HasAccess: true }));
        user.WaitFor(Target.Containing("Your cast is full"));
        _editor.ClosePanel();

        user.Tap(Target.Named("Focus"));
        user.Tap(Target.Named("Group"));
        Expect(_editor.Event.IsGroupFocus(), "the whole group in focus");
        user.Watch(1);
        user.TakePictureNow("focus");
        _editor.ClosePanel();

        user.Tap(Target.Named("Moves"));
        // Sequence numbers count from 0, so this is the first character.
        user.Tap<CharacterSwitchButton>(button => button.TargetSequenceNumber == 0);
        Expect(_editor.Event.TargetCharacterSequenceNumber == 0, "the first character in focus");
        user.Watch(1);
        user.TakePictureNow("switch");
        user.Tap<CharacterSwitchGroupButton>();
        _editor.ClosePanel();
    }

    private void Shuffle(User user)
    {
        var place = _editor.Event.GetSetLocationId();
        user.Tap("Shuffle");
        user.WaitFor("Shuffle now");
        user.Tap<InputField>();
        user.Type("club stage");
        user.TakePicture("shuffle");
        user.Tap("Shuffle now");
        // The place may change while the shuffle is still at work, so both conditions have to hold
        // before the walk goes on.
        user.WaitUntil(() => _editor.Event.GetSetLocationId() != place && !_editor.Levels.IsShuffling, "another place");
        user.Watch(1.5);
        user.TakePictureNow("shuffled");
    }

    private void RecordTwoTakes(User user)
    {
        user.WaitUntilGone(Target.Of<ShuffleOverlay>()); // its curtain takes touches
        var camera = user.Get<ICameraSystem>();
        // Read before the gestures, as the checks below compare against them.
        var (angle, distance) = (camera.GetValueOf(CameraAnimationProperty.AxisX), camera.GetValueOf(CameraAnimationProperty.OrbitRadius));
        // Moves 80 to the side at the same height, which has to change AxisX; the scroll after it
        // has to change OrbitRadius.
        user.Drag(new Vector2(300, 1400), new Vector2(380, 1400));
        user.Finger.Scroll(new Vector2(380, 1400), 1);
        user.Watch(0.5);
        Expect(camera.GetValueOf(CameraAnimationProperty.AxisX) != angle, "that a drag turns the camera");
        Expect(camera.GetValueOf(CameraAnimationProperty.OrbitRadius) != distance, "that the wheel zooms");

        // The take lasts as long as the button is held, here while the action watches for two
        // seconds.
        user.Hold(Target.Named("Record"), () =>
        {
            user.Watch(2);
            user.TakePictureNow("recording");
        });
        _editor.WaitForTakes(1);

        // The second take goes by keyboard: Space starts it and Escape ends it.
        user.Press(SDL_Keycode.SDLK_SPACE);
        user.Watch(2);
        user.PressEscape();
        _editor.WaitForTakes(2);
        user.TakePictureNow("two-takes");
    }

    /// <summary>
    /// The first replay runs to its end, the second is stopped with Escape. Then the last take is
    /// deleted and another recorded, so the count goes from 2 to 1 and back to the 2 that the next
    /// visit expects.
    /// </summary>
    private void ReplayAndRetake(User user)
    {
        user.Tap("Replay");
        user.WaitFor("Stop");
        user.TakePictureNow("replay");
        _editor.WaitUntilReady();
        user.Tap("Replay");
        user.WaitFor("Stop");
        user.PressEscape();
        _editor.WaitUntilReady();

        user.Tap("Undo");
        user.WaitFor("Delete?");
        user.TakePictureNow("delete");
        // Undo asks on the button itself, and the take goes only with this second tap.
        user.Tap("Delete?");
        _editor.WaitForTakes(1);
        _editor.RecordTake();
    }

    /// <summary>The overlay offers that after half a minute only.</summary>
    private static void GiveUpWaiting(User user)
    {
        // Giving up also clears the cache, from which the abandoned load may still be reading a character.
        user.ExpectErrors("Could not find file");
        user.Tap("Continue to edit");
        var overlay = user.WaitFor<SimulatedPageLoadingPopup>();
        user.WaitForPage(PageId.LevelEditor);
        // The button is still hidden at this point, so it is searched for among inactive objects
        // and its click is invoked directly instead of tapped.
        overlay.GetComponentsInChildren<Button>(includeInactive: true).Single(button => button.Name == "Cancel").OnClick.Invoke();
        user.WaitForPage(PageId.Feed);
        user.WaitFor("One of your videos is unfinished");
    }

    /// <summary>
    /// Switches to the first character, changes the outfit in the clip editor and then discards the
    /// change. It ends in the level editor, where SaveDraft looks for the exit.
    /// </summary>
    private void DressOneOfThree(User user)
    {
        var clips = new PostRecordUser(user);
        clips.OpenFromRecording();
        user.Tap("Outfit");
        user.Tap<CharacterSwitchButton>(button => button.TargetSequenceNumber == 0);
        user.PressEscape();
        clips.WaitUntilReady();
        clips.Choose("Outfit", "Puddle jumper", ev => ev.GetFirstCharacterController()!.Outfit?.Name == "Puddle jumper");
        user.Tap(Target.Named("Back"));
        user.Tap("Undo changes and go back");
        _editor.WaitUntilReady();
    }

    private static void SaveDraft(User user)
    {
        user.Tap(Target.Named("Exit"));
        user.WaitFor(Target.Containing("draft"));
        user.TakePicture("exit");
        user.Tap(Target.Containing("draft"));
        // Any page other than the editor will do, so this waits for the editor to go.
        user.WaitUntil(() => !user.Pages!.IsCurrentPage(PageId.LevelEditor), "the end of the editor");
    }
}
