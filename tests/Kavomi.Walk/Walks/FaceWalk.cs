/*
 * Puts a filmed portrait before the camera and follows the mouth from the editor to the rendered
 * video. The first half, in the editor, checks that the character mirrors the face, that darkness
 * brings up advice, and that the toggle stops both. The second half records a take in a studio,
 * noting the jaw and the place of the mouth at each step, then renders the saved level and counts
 * dark pixels around that place. The two series must rise and fall together. Both halves share one
 * camera, whose light must be on again before the take.
 */
using Modules.CameraSystem.CameraSystemCore;
using Modules.FaceAndVoice.Face.Core;
using Modules.LevelManaging.Assets;
using UIManaging.Pages.LevelEditor;
using ILevelService = Common.RavuraAdapter.ILevelService;

namespace Kavomi.Walk;

/// <summary>A filmed face stands before the camera: the character speaks with it, in the take and in the video.</summary>
internal sealed class FaceWalk : Walk
{
    private const long IDLE = 171;
    private const float CLOSE_UP = 0.8f;
    private const string LIGHTING_ADVICE = "Please improve your room lighting, for best results have a light pointing toward your face.";
    /// <summary>
    /// Four seconds at the frame rate of the video. RecordTake makes one step for each of these
    /// frames, so that entry n of its notes stands beside frame n of the video, before any lag.
    /// </summary>
    private const int TAKE_FRAMES = 4 * Movie.FRAME_RATE;
    /// <summary>
    /// Weights of the jaw's blend shape. What lies from 5 to 25 counts as neither open nor closed,
    /// so a face that only trembles in the middle passes neither test.
    /// </summary>
    private const double OPEN = 25;
    private const double CLOSED = 5;

    /// <summary>Recorded faces are moved forward a little, by what tracking takes.</summary>
    private const int MOST_LAG = 15;

    private const double LEAST_LIKENESS = 0.85;

    /// <summary>From the middle of the mouth, in pixels of a film: as far as its corners, and not to the eyes.</summary>
    private const int REACH_ASIDE = 32;
    /// <summary>
    /// Both reaches are compared with a strict less-than, so the window is 63 pixels wide and 39
    /// high. They are fixed in pixels and so depend on the camera distance set by CLOSE_UP: change
    /// one and the others need a new look.
    /// </summary>
    private const int REACH_UP = 20;

    protected override void Run() => VisitAs("sunny", user =>
    {
        var film = Path.Combine(WorldSettings.FindContent(), "../tests/faces/talking-portrait.mp4");
        var room = new Room(new FilmCamera(film, user.World.Clock));
        user.World.Set(new MediaDevices([room]));
        MirrorInTheEditor(user, room);

        var studio = new LevelStudio(user);
        studio.SetStage();
        studio.Levels.ChangeSong(null);
        studio.Do(
            "a calm pose", done => studio.Levels.ChangeBodyAnimation(user.Await(studio.Backend.GetBodyAnimationAsync(IDLE)).Model!, done));
        studio.GoLive();
        user.Get<ICameraSystem>().Set(CameraAnimationProperty.OrbitRadius, CLOSE_UP);

        // The film begins with the camera, and the face speaks at once.
        studio.Levels.SetFaceRecording(true);
        var mouths = RecordTake(user, studio, studio.Levels.GetCurrentCharactersAssets()[0]);
        studio.Levels.SetFaceRecording(false);
        double[] jaw = [.. mouths.Select(mouth => mouth.Jaw)];
        // A jaw that hardly moves would make the comparison with the video meaningless, so its
        // range is checked before anything is rendered.
        Expect(jaw.Max() > OPEN && jaw.Min() < CLOSED, $"a mouth that opens and closes, not one between {jaw.Min():0} and {jaw.Max():0}");

        // The level is fetched again by the id it was saved under, so the video is made from what
        // the level service returns and not from the studio's own object.
        var level = user.Await(user.Get<ILevelService>().GetLevelAsync(studio.Save().Id)).Level!;
        var file = Path.Combine(PicturesOf("face"), "video.mp4");
        File.Copy(studio.Render(level), file, overwrite: true);
        var likeness = CompareWithJaw(new Movie(file), mouths);
        Expect(likeness > LEAST_LIKENESS, $"the mouth in the video to move with the jaw; they agree by {likeness:0.00}");
    });

    /// <summary>A new video begins with the face, and the toggle ends it.</summary>
    private static void MirrorInTheEditor(User user, Room room)
    {
        var editor = new EditorUser(user);
        editor.OpenSetStage();
        editor.PassStep();
        editor.PassStep();
        user.WaitFor("Let your character copy you");
        user.Tap("Allow");
        editor.WaitUntilReady();
        var character = editor.Levels.GetCurrentCharactersAssets()[0];
        user.WaitUntil(() => JawOf(character) > OPEN, "the character to speak");
        user.TakePictureNow("speaks");

        room.IsDark = true;
        user.WaitFor(LIGHTING_ADVICE);
        user.Watch(1);
        user.TakePictureNow("dark");
        room.IsDark = false;
        user.WaitUntil(() => !user.Sees(LIGHTING_ADVICE), "the advice to go");

        // Dark for a second time, and the light stays out until the advice has gone. That way it
        // is the toggle that takes the advice away, and not the returning light.
        room.IsDark = true;
        user.WaitFor(LIGHTING_ADVICE);
        user.Tap(Target.Of<FaceTrackingToggleButton>());
        user.WaitUntilGone(LIGHTING_ADVICE);
        room.IsDark = false;
        user.Watch(1);
        Expect(!user.Get<ARCameraManager>().Enabled && JawOf(character) < CLOSED, "the camera off, and a calm face");
        user.TakePictureNow("face-off");
        editor.Leave();
    }

    private static double JawOf(ICharacterAsset character)
    {
        var face = character.SkinnedMeshRenderer!;
        return face.GetBlendShapeWeight(face.Mesh!.FindBlendShape(FaceBlendShapeMap.BLEND_SHAPE_PREFIX + "jawOpen"));
    }

    private static Mouth[] RecordTake(User user, LevelStudio studio, ICharacterAsset character)
    {
        var mouths = new Mouth[TAKE_FRAMES];
        studio.StartTake();
        for (var frame = 0; frame < TAKE_FRAMES; frame++)
        {
            user.Step();
            // The viewport counts from 0 to 1 with Y going up, while the rows of a picture go
            // down, so Y is turned over. A mouth at (0.5, 0.25) lands in the middle column, three
            // quarters of the way down. It is read after the step, together with the jaw of the
            // same moment.
            var place = studio.Levels.GetActiveCamera()!.WorldToViewport(character.MouthBoneSceneObject!.Transform.Position);
            mouths[frame] = new Mouth(JawOf(character), (int)(place.X * Movie.WIDTH), (int)((1 - place.Y) * Movie.HEIGHT));
        }

        Expect(studio.FinishTake().Length > 0, "the take");
        return mouths;
    }

    private static double CompareWithJaw(Movie movie, Mouth[] mouths)
    {
        // Zip ends with the shorter of the two, so a video with fewer frames than the take is
        // still measured; openings.Length is the bound used below for that reason.
        double[] openings = [.. movie.Frames.Zip(mouths, MeasureOpening)];
        // Tries lags of 0 to 14 frames and keeps the best agreement. With a lag of 3, opening 0
        // meets jaw 3, and the last three openings are left out so that both series stay equally
        // long.
        return Enumerable.Range(0, MOST_LAG)
            .Max(lag => Correlate(openings[..^lag], [.. mouths[lag..openings.Length].Select(mouth => mouth.Jaw)]));
    }

    /// <summary>Around the lips, nothing but the inside of the mouth is dark.</summary>
    private static double MeasureOpening(Color32[] frame, Mouth mouth) => frame
        .Where((_, pixel) => Math.Abs(pixel % Movie.WIDTH - mouth.X) < REACH_ASIDE && Math.Abs(pixel / Movie.WIDTH - mouth.Y) < REACH_UP)
        .Count(pixel => pixel is { R: < 90, G: < 45, B: < 60 });

    /// <summary>
    /// The correlation of two series: 1 when they move together, 0 when they are unrelated, -1 when
    /// they are opposed. For 1, 2, 3 and 2, 4, 6 it is 4 / sqrt(2 * 8) = 1, so the scale of pixels
    /// against weights doesn't matter. A series that never changes gives 0 / 0, which is not a
    /// number and fails the comparison with LEAST_LIKENESS.
    /// </summary>
    private static double Correlate(double[] a, double[] b)
    {
        var (meanA, meanB) = (a.Average(), b.Average());
        var product = a.Zip(b).Sum(pair => (pair.First - meanA) * (pair.Second - meanB));
        return product / Math.Sqrt(a.Sum(value => Math.Pow(value - meanA, 2)) * b.Sum(value => Math.Pow(value - meanB, 2)));
    }

    /// <summary>How far it is open in a frame of the take, and where it is to be seen.</summary>
    private readonly record struct Mouth(double Jaw, int X, int Y);

    /// <summary>Lets the light go out before a camera.</summary>
    private sealed class Room(CameraDevice camera) : CameraDevice(camera.Name, camera.UniqueId)
    {
        /// <summary>
        /// Written by the walk and looked at in Read; volatile lets the change be seen even if the
        /// reading happens on another thread.
        /// </summary>
        private volatile bool _isDark;

        public bool IsDark { set => _isDark = value; }

        public override bool Start() => camera.Start();

        public override CameraReading Read(CameraPicture picture)
        {
            var reading = camera.Read(picture);
            // Comes after the inner camera has read, because its picture would otherwise cover the
            // blackness. The reading itself is passed on unchanged.
            if (_isDark) Array.Clear(picture.Pixels);
            return reading;
        }

        public override void Stop() => camera.Stop();
    }
}
