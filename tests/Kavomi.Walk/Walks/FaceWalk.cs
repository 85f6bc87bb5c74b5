using Extensions;
using Modules.FaceAndVoice.Face.Core;
using Modules.LevelManaging.Assets;

namespace Kavomi.Walk;

/// <summary>A filmed face stands before the camera: the character speaks with it, in the take and in the video.</summary>
internal sealed class FaceWalk : Walk
{
    private const int TALKING_FRAMES = 4 * Movie.FRAME_RATE;
    private const int OPENINGS = 3;

    protected override void Run() => VisitAs("sunny", user =>
    {
        var film = Path.Combine(WorldSettings.FindContent(), "../tests/faces/talking-portrait.mp4");
        var studio = new LevelStudio(user);
        user.World.Set(new MediaDevices([new FilmCamera(film, user.World.Clock)]));
        studio.SetStage();
        studio.Levels.ChangeSong(null);
        studio.Levels.SetFaceRecording(true);
        studio.GoLive();

        var character = studio.Levels.GetCurrentCharactersAssets()[0];
        user.WaitUntil(() => JawOf(character) > 15, "the character to speak");
        user.TakePictureNow("speaking");
        var jaw = RecordTake(user, studio, character);
        studio.Levels.SetFaceRecording(false);
        Expect(CountOpenings(jaw) >= OPENINGS - 1, $"the mouth to open about {OPENINGS} times, not {CountOpenings(jaw)}");

        var level = user.Await(user.Get<Common.RavuraAdapter.ILevelService>().GetLevelAsync(studio.Save().Id)).Level!;
        var file = Path.Combine(PicturesOf("face"), "video.mp4");
        File.Copy(studio.Render(level), file, overwrite: true);
    });

    private static List<float> RecordTake(User user, LevelStudio studio, ICharacterAsset character)
    {
        List<float> jaw = [];
        studio.StartTake();
        for (var frame = 0; frame < TALKING_FRAMES * 2; frame++)
        {
            user.Step();
            jaw.Add(JawOf(character));
        }

        Expect(studio.FinishTake().GetFaceAnimations().Length == 1, "the face in the take");
        return jaw;
    }

    private static float JawOf(ICharacterAsset character)
    {
        var face = character.SkinnedMeshRenderer!;
        return face.GetBlendShapeWeight(face.Mesh!.FindBlendShape(FaceBlendShapeMap.BLEND_SHAPE_PREFIX + "jawOpen"));
    }

    private static int CountOpenings(List<float> jaw) => jaw.Zip(jaw.Skip(1)).Count(pair => pair.First < 15 && pair.Second >= 15);
}
