/*
 * Walks the level editor from a new message level to a rendered film: two characters are posed in
 * one set location, recorded once before a photo and twice before a video, and the saved level is
 * rendered and checked. The order in Run matters, because each step builds on the level, place and
 * characters that the one before left in _studio. Photo and video are generated in known colours,
 * so that thumbnails and film frames can be judged by counting pixels.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Extensions;
using Models;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LocalStorage;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using ILevelService = Common.RavuraAdapter.ILevelService;

namespace Kavomi.Walk;

/// <summary>Takes with the user's own photo and video on a set location's wall, from the choice to the rendered film.</summary>
internal sealed class BackdropWalk : Walk
{
    private const long STUDIO = 3, DUO_STORY = 3, HANDS_ON_HIPS = 601;
    private const int VIDEO_SECONDS = 5;

    private static readonly Color32 PHOTO_COLOR = new(255, 0, 255, 255);

    private User _user = null!;
    private LevelStudio _studio = null!;

    private ILevelManager Levels => _studio.Levels;

    private ISetLocationAsset Place => Levels.GetTargetEventSetLocationAsset()!;

    private AudioSource Song => _user.Get<AudioSourceManager>().SongAudioSource;

    protected override void Run() => VisitAs("sunny", user =>
    {
        (_user, _studio) = (user, new LevelStudio(user));
        _studio.SetStage(characters: 2);
        MakeLevelForVideoMessage();
        EnterStudio();
        PoseAsPair();

        _studio.ChooseSong(0);
        var photographed = RecordInFrontOfPhoto();
        var filmed = RecordTwiceInFrontOfVideo();
        PauseAndResume(filmed);

        // The level is read back by its saved id, so the checks and the render below use what the
        // service returns, not the level held by the editor.
        var saved = user.Await(user.Get<ILevelService>().GetLevelAsync(_studio.Save().Id)).Level!;
        var takes = saved.GetOrderedEvents();
        Expect(takes.Length == 3 && takes[0].GetPhoto() is { Id: > 0 }, "three takes on the server, and the photo with the first");
        Expect(takes[1].GetVideo() is { Id: > 0 } && takes[2].GetVideo() is { Id: > 0 }, "the video with the others");

        Levels.ClearTempFiles();
        var file = Path.Combine(PicturesOf("backdrop"), "video.mp4");
        File.Copy(_studio.Render(saved), file, overwrite: true);
        // The first take's length in milliseconds becomes the frame index where the video takes
        // over: 1000 ms at 30 frames a second would give 30.
        CheckVideo(new Movie(file), photographed.Length * Movie.FRAME_RATE / 1000);
    });

    private void MakeLevelForVideoMessage()
    {
        var race = _studio.Metadata.MetadataStartPack!.IntellectualProperty.SelectMany(each => each.Races)
            .First(each => each.Id == _studio.RaceId);
        var level = _user.Await(_user.Get<ILevelForVideoMessageProvider>().GetLevelForVideoMessage(race));
        Expect(level.Id < 0 && level.Event.All(ev => ev is { Id: < 0, HasActualThumbnail: false }), "a new level for a message");

        var actors = level.Event.SelectMany(ev => ev.CharacterController).ToArray();
        // The count is 0 when there are no actors, so an empty cast fails here, though the All
        // below would let it through.
        Expect(actors.Select(actor => actor.CharacterId).Distinct().Count() == 1, "the main character in each role of a message");
        Expect(actors.All(actor => actor.GetFaceAnimation() is null && actor.GetVoiceTrack() is null), "no face or voice of the template");
    }

    private void EnterStudio()
    {
        var places = _user.Await(_studio.Backend.GetSetLocationListAsync(null, 20, 0, _studio.RaceId)).Models!;
        var studio = places.First(place => place.Id == STUDIO);
        _studio.Do("the studio", done => Levels.ChangeSetLocation(studio, (_, _) => done()));
        _studio.GoLive();
    }

    /// <summary>They stand side by side in a pose, also when the formation has them face each other.</summary>
    private void PoseAsPair()
    {
        var formations = _studio.Metadata.CharacterSpawnPositionFormations;
        Levels.ApplyFormation(formations.First(formation => formation.Id == DUO_STORY));
        var pose = _user.Await(_studio.Backend.GetBodyAnimationAsync(HANDS_ON_HIPS)).Model!;
        _studio.Do("the pose", done => Levels.ChangeBodyAnimation(pose, done));
        _user.Step();
        _user.Get<ICameraTemplatesManager>().SaveCurrentCameraStateAsStartFrameForTemplates();
        ExpectPair();
    }

    private void ExpectPair()
    {

        var bodies = Levels.GetCurrentCharactersAssets().Select(character => character.SceneObject.Transform).ToArray();
        var way = bodies[0].Position - bodies[1].Position;
        // The distance may differ from 1 by less than 0.01. For unit vectors, a dot product above
        // 0.999 means less than about 2.6 degrees between them; two who face each other would give
        // -1.
        Expect(Math.Abs(way.Length() - 1) < 0.01f, $"a pair one metre apart, not {way.Length()}");
        Expect(Vector3.Dot(bodies[0].Forward, bodies[1].Forward) > 0.999f, "that both look ahead");
    }

    private Event RecordInFrontOfPhoto()
    {
        var path = Path.Combine(DataFolder, "photo.png");
        var picture = new Texture(90, 160);
        picture.Fill(PHOTO_COLOR);
        File.WriteAllBytes(path, picture.EncodePng());
        picture.Destroy();

        // The handler is attached before the photo is applied, so that a change reported at once
        // is not missed.
        _studio.Do("the photo", done =>
        {
            Levels.PhotoOnSetLocationChanged += done;
            Levels.ApplySetLocationBackground(new PhotoFullInfo
            {
                Id = LocalStorageManager.GetNextLocalId(nameof(PhotoFullInfo)),
                Files = [new FileInfo(path, FileType.MainFile, FileExtension.Png)],
            });
        });
        return _studio.Record(1);
    }

    /// <summary>The video grows greener from second to second.</summary>
    private Event RecordTwiceInFrontOfVideo()
    {
        var path = Path.Combine(DataFolder, "video.mp4");
        // Green follows the time T: 0 at the start, 51 after one second, 102 after two. Closing
        // the input leaves ffmpeg nothing to wait for there, and reading the output to its end
        // holds this method until ffmpeg has closed it, before the path is used.
        using (var ffmpeg = FFmpegProcess.Start(
            [
                "-v", "error", "-f", "lavfi", "-i", $"nullsrc=s=160x90:r=30:d={VIDEO_SECONDS}",
                "-vf", $"geq=r=0:g=255*T/{VIDEO_SECONDS}:b=255", "-pix_fmt", "yuv420p", path,
            ]))
        {
            ffmpeg.Input.Close();
            ffmpeg.Output.CopyTo(Stream.Null);
        }

        Levels.ApplySetLocationBackground(new VideoClipFullInfo
        {
            Id = LocalStorageManager.GetNextLocalId(nameof(VideoClipFullInfo)), Duration = VIDEO_SECONDS * 1000,
            Files = [new FileInfo(path, FileType.MainFile, FileExtension.Mp4)],
        });
        // Only the address is awaited, not a prepared player, because the first take has to begin
        // while the video still has no picture.
        _user.WaitUntil(() => Place.MediaPlayer!.VideoPlayer.Address == path, "the choice of the video");
        Expect(!Place.MediaPlayer!.VideoPlayer.IsPrepared, "a take that begins before the video has a picture");
        // Long enough for a preview that is paused while it plays.
        var first = _studio.Record(3);
        var second = _studio.Record(1);
        foreach (var take in (Event[])[first, second]) ExpectVideoInThumbnails(take);

        // The first take must end at the cue where the second begins. Asking for more than zero
        // rules out two cues of 0, which would be equal as well.
        var (ended, began) = (first.GetSetLocationController()!.VideoEndCue, second.GetSetLocationController()!.VideoActivationCue);
        Expect(ended == began && began > 0, $"that the video goes on where the first take ended, at {ended}, not {began}");
        return first;
    }

    private static void ExpectVideoInThumbnails(Event take)
    {
        foreach (var file in take.Files)
        {
            File.Copy(file.FilePath, $"{PicturesOf("backdrop")}/take-{take.LevelSequence}{file.Resolution}.png", overwrite: true);
            var picture = Texture.Decode(File.ReadAllBytes(file.FilePath))!;
            var pixels = MemoryMarshal.Cast<byte, Color32>(picture.GetPixels()).ToArray();
            Expect(take.HasActualThumbnail && pixels.Count(IsVideo) > pixels.Length / 20, $"the video behind take {take.LevelSequence}");
            picture.Destroy();
        }
    }

    private void PauseAndResume(Event take)
    {
        _studio.Do("a preview", done => Levels.PlayEventPreview(take, done));

        // These frames can pass faster than the video is decoded.
        _user.WaitUntil(() => GetTimes().Video > 0.2, "a video that plays");
        Levels.PauseEventPlayMode();
        // One step passes between the pause and the noted times, since the comparison below is
        // exact for song, video and move alike.
        _user.Step();
        var paused = GetTimes();
        _user.Watch(0.5);
        Expect(GetTimes() == paused, $"that all stands still: {GetTimes()}, not {paused}");

        Levels.ResumeEventPlayMode();
        // After 0.1 of watching, a gain above 0 shows that playback goes on, and one below 0.2
        // that it did not run on through the pause. The move need only differ.
        _user.Watch(0.1);
        var resumed = GetTimes();
        Expect(resumed.Song - paused.Song is > 0 and < 0.2f, $"that the song goes on from {paused.Song}, not {resumed.Song}");
        Expect(resumed.Video - paused.Video is > 0 and < 0.2, $"that the video goes on from {paused.Video}, not {resumed.Video}");
        Expect(resumed.Move != paused.Move, "that the characters go on");
        Levels.CancelPreview();
        _user.Watch(0.2);

        (float Song, double Video, float Move) GetTimes() =>
            (Song.Position, Place.MediaPlayer!.VideoPlayer.Position, Levels.GetCurrentCharactersAssets()[0].PlaybackTime);
    }

    /// <summary>
    /// The cut is the index of the first frame after the photo take. With a cut of 30, frame 15 is
    /// checked for the photo and frame 32 for its absence, which leaves two frames of margin.
    /// </summary>
    private static void CheckVideo(Movie movie, int cut)
    {
        // Pink hair before the blue video blends into a few pixels of the photo's colour.
        Expect(CountPhoto(movie.Frames[cut / 2]) > 5000, "the photo behind the characters");
        Expect(CountPhoto(movie.Frames[cut + 2]) < 100, "no photo in the second take");

        var greens = movie.Frames.Skip(cut + 2).Select(MeasureVideo).ToArray();
        // Differences between neighbours: greens of 40, 42 and 45 give 2 and 3. At 30 frames a
        // second the video gains about 1.7 a frame, so the limits leave room for noise, while a
        // restart from 100 to 0 gives -100 and fails.
        var steps = greens.Zip(greens.Skip(1), (one, next) => next - one).ToArray();
        Expect(greens[^1] - greens[0] > 50, $"a video that goes on behind the characters, from {greens[0]} to {greens[^1]}");
        Expect(steps.All(step => step is > -6 and < 12), $"no jump in the video: {string.Join(' ', greens.Select(green => (int)green))}");
    }

    private static int CountPhoto(Color32[] frame) => frame.Count(pixel => pixel is { R: > 220, G: < 60, B: > 220 });

    /// <summary>
    /// Averages green over the video's pixels alone. DefaultIfEmpty yields 0 for a frame that has
    /// none, where Average would throw.
    /// </summary>
    private static double MeasureVideo(Color32[] frame) =>
        frame.Where(IsVideo).Select(pixel => (double)pixel.G).DefaultIfEmpty(0).Average();

    /// <summary>
    /// Green is left open because it changes with time; the limit on red keeps out the photo's
    /// colour, whose red is 255.
    /// </summary>
    private static bool IsVideo(Color32 pixel) => pixel is { R: < 60, B: > 150 };
}
