using Modules.CameraSystem.CameraSystemCore;
using Modules.FaceAndVoice.Face.Core;
using Modules.LevelManaging.Assets;
using ILevelService = Common.RavuraAdapter.ILevelService;

namespace Kavomi.Walk;

/// <summary>A filmed face stands before the camera: the character speaks with it, in the take and in the video.</summary>
internal sealed class FaceWalk : Walk
{
    private const long IDLE = 171;
    private const float CLOSE_UP = 0.8f;
    private const int TAKE_FRAMES = 4 * Movie.FRAME_RATE;
    private const double OPEN = 25;
    private const double CLOSED = 5;

    /// <summary>Recorded faces are moved forward a little, by what tracking takes.</summary>
    private const int MOST_LAG = 15;

    private const double LEAST_LIKENESS = 0.85;

    protected override void Run() => VisitAs("sunny", user =>
    {
        var film = Path.Combine(WorldSettings.FindContent(), "../tests/faces/talking-portrait.mp4");
        var studio = new LevelStudio(user);
        user.World.Set(new MediaDevices([new FilmCamera(film, user.World.Clock)]));
        studio.SetStage();
        studio.Levels.ChangeSong(null);
        studio.Do("a calm pose", done => studio.Levels.ChangeBodyAnimation(user.Await(studio.Backend.GetBodyAnimationAsync(IDLE)).Model!, done));
        studio.GoLive();
        user.Get<ICameraSystem>().Set(CameraAnimationProperty.OrbitRadius, CLOSE_UP);

        // The film begins with the camera, and the face speaks at once.
        studio.Levels.SetFaceRecording(true);
        var jaw = RecordTake(user, studio, studio.Levels.GetCurrentCharactersAssets()[0]);
        studio.Levels.SetFaceRecording(false);
        Expect(jaw.Max() > OPEN && jaw.Min() < CLOSED, $"a mouth that opens and closes, not one between {jaw.Min():0} and {jaw.Max():0}");

        var level = user.Await(user.Get<ILevelService>().GetLevelAsync(studio.Save().Id)).Level!;
        var file = Path.Combine(PicturesOf("face"), "video.mp4");
        File.Copy(studio.Render(level), file, overwrite: true);
        var likeness = CompareWithJaw(new Movie(file), jaw);
        Expect(likeness > LEAST_LIKENESS, $"the mouth in the video to move with the jaw; they agree by {likeness:0.00}");
    });

    private static double[] RecordTake(User user, LevelStudio studio, ICharacterAsset character)
    {
        var face = character.SkinnedMeshRenderer!;
        var jaw = face.Mesh!.FindBlendShape(FaceBlendShapeMap.BLEND_SHAPE_PREFIX + "jawOpen");
        var weights = new double[TAKE_FRAMES];
        studio.StartTake();
        for (var frame = 0; frame < TAKE_FRAMES; frame++)
        {
            user.Step();
            weights[frame] = face.GetBlendShapeWeight(jaw);
        }

        Expect(studio.FinishTake().Length > 0, "the take");
        return weights;
    }

    private static double CompareWithJaw(Movie movie, double[] jaw)
    {
        double[] mouth = [.. movie.Frames.Take(TAKE_FRAMES).Select(frame => (double)frame.Count(IsInsideOfMouth))];
        return Enumerable.Range(0, MOST_LAG).Max(lag => Correlate(mouth[..^lag], jaw[lag..mouth.Length]));
    }

    /// <summary>Nothing else on the picture is of so dark a red.</summary>
    private static bool IsInsideOfMouth(Color32 pixel) => pixel.R is > 40 and < 130 && pixel.G < pixel.R * 0.4f && pixel.B < pixel.R * 0.5f;

    private static double Correlate(double[] a, double[] b)
    {
        var (meanA, meanB) = (a.Average(), b.Average());
        var product = a.Zip(b).Sum(pair => (pair.First - meanA) * (pair.Second - meanB));
        return product / Math.Sqrt(a.Sum(value => Math.Pow(value - meanA, 2)) * b.Sum(value => Math.Pow(value - meanB, 2)));
    }
}
