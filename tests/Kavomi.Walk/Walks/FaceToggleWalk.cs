/*
 * Plays a filmed portrait to the program as its camera and records two takes in one editor
 * session. The first comes after the camera question is allowed and must carry a face animation;
 * the second comes after a tap on the toggle and must carry none. A visit to the clips lies
 * between them, to show that the choice outlives leaving the recording step.
 */
using Extensions;
using UIManaging.Pages.LevelEditor;

namespace Kavomi.Walk;

/// <summary>Has a camera: is asked at the first recording step, records his face, and then a take without it.</summary>
internal sealed class FaceToggleWalk : Walk
{
    protected override void Run() => VisitAs("sunny", user =>
    {
        var film = Path.Combine(WorldSettings.FindContent(), "../tests/faces/talking-portrait.mp4");
        user.World.Set(new MediaDevices([new FilmCamera(film, user.World.Clock)]));
        var editor = new EditorUser(user);
        editor.OpenSetStage();
        editor.PassStep();
        editor.PassStep();

        user.WaitFor("Let your character copy you");
        user.Watch(0.5);
        user.TakePictureNow("question");
        user.Tap("Allow");
        user.WaitUntil(() => editor.Levels.IsFaceRecordingEnabled, "the face in the next take");
        user.Watch(1);
        user.TakePictureNow("on");
        editor.RecordTake();
        Expect(editor.Levels.GetLastEvent()!.HasFaceAnimation(), "a take with the face");

        new PostRecordUser(user).OpenFromRecording();
        user.Tap(Target.Named("AddClip"));
        editor.WaitUntilReady();
        user.WaitUntil(() => editor.Levels.IsFaceRecordingEnabled, "the face in the next take too, after a visit to the clips");

        user.Tap(Target.Of<FaceTrackingToggleButton>());
        user.WaitUntil(() => !editor.Levels.IsFaceRecordingEnabled, "no face in the next take");
        user.Watch(1);
        user.TakePictureNow("off");
        editor.RecordTake();
        // The last event is the second take by now, so this looks at what was recorded after the
        // toggle, and not at the setting alone.
        Expect(!editor.Levels.GetLastEvent()!.HasFaceAnimation(), "a take without the face");
    });
}
