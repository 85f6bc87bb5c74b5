/*
 * Records three takes through LevelStudio, saves the level, and checks both what the server gives
 * back and the film made of it. Voice and face go into the first take; a song, a caption and a
 * change of place go into the next two, and CheckVideo later looks for these marks in the film.
 * The saved level is compared as text by Describe. One rendering is broken off before a second
 * runs to its end and its file is read frame by frame.
 */
using Extensions;
using Models;
using Modules.FaceAndVoice.Voice.Recording;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LocalStorage;
using Modules.VideoRecording;
using Ravura.Models.ClientServer.Level.Full;
using UIManaging.PopupSystem.Configurations;
using ILevelService = Common.RavuraAdapter.ILevelService;

namespace Kavomi.Walk;

/// <summary>Three takes become a level on the server, and the level that comes back becomes a video.</summary>
internal sealed class TakesWalk : Walk
{
    private const int SONG_CUE_MS = 8000;
    private const int BEEP_FRAME = 15;
    private const int VOICE_FREQUENCY = 48_000;

    protected override void Run() => VisitAs("sunny", user =>
    {
        var studio = new LevelStudio(user);
        studio.SetStage(characters: 2);
        RecordVoiceAndFace(user, studio);
        RecordTwoTakesOfOneSong(user, studio);

        var recorded = studio.Levels.GetRequiredLevel();
        // Save must come first, for its id is what the service is asked for. The fetched level is
        // another object, so the two are compared by their descriptions.
        var loaded = user.Await(user.Get<ILevelService>().GetLevelAsync(studio.Save().Id)).Level!;
        Expect(Describe(loaded) == Describe(recorded), $"the level as it was recorded:\n{Describe(recorded)}\nnot\n{Describe(loaded)}");
        // The thumbnails are copied out of the recorded level's files before the temporary ones
        // are cleared. What is rendered afterwards is the fetched level.
        foreach (var ev in recorded.Event) File.Copy(ev.Files[0].FilePath, $"{PicturesOf("takes")}/take-{ev.LevelSequence}.png", true);
        studio.Levels.ClearTempFiles();

        CancelRendering(user, studio.StartRendering(loaded));
        var file = Path.Combine(PicturesOf("takes"), "video.mp4");
        File.Copy(studio.Render(loaded), file, overwrite: true);
        var world = studio.Metadata.MetadataStartPack!.GetIntellectualPropertyForLevel(loaded);
        CheckVideo(new Movie(file), loaded, isMarked: world?.Watermark is not null);
    });

    private static void RecordVoiceAndFace(User user, LevelStudio studio)
    {
        user.World.Set(new MediaDevices([new BeepingMicrophone()]));
        user.Get<IVoiceRecorder>().SetMicrophone("beep");
        user.Get<IAudioRecordingStateHolder>().UpdateState(AudioRecordingState.Voice);
        // Without a song the beep is the first sound to be found. Music from the start would make
        // FindSound(0) report an earlier frame than 15.
        studio.Levels.ChangeSong(null);

        // As in a template whose maker has muted himself: the new voice is in the film all the same.
        studio.Levels.SetVoiceVolume(0);
        studio.Levels.SetFaceRecording(true);
        var face = new ScriptedFace();
        user.Get<ARFaceManager>().Source = face;
        studio.GoLive();

        studio.StartTake();
        for (var frame = 0; frame < 45; frame++)
        {
            face.JawDrop = frame < 28 ? 0 : 0.025f;
            user.Step();
        }

        var take = studio.FinishTake();
        studio.Levels.SetFaceRecording(false);
        Expect(take.GetFaceAnimations().Length == 2 && take.GetVoiceTracks().Length == 2, "face and voice on both characters");
        Expect(take.HasActualThumbnail, "thumbnails of the take");
    }

    private static void RecordTwoTakesOfOneSong(User user, LevelStudio studio)
    {
        var levels = studio.Levels;
        var filter = user.Await(studio.Backend.GetCameraFilterListAsync(null, 10, 0)).Models![0];
        studio.Do("the filter", done => levels.ChangeCameraFilter(filter, filter.CameraFilterVariants.First().Id, _ => done()));
        // The caption is added after the first take, so its first magenta pixels mark the first
        // cut. Its colour has to fit IsMagenta: FF00FF is red 255, green 0, blue 255.
        levels.AddCaption(new CaptionFullInfo
        {
            Id = LocalStorageManager.GetNextLocalId(nameof(CaptionFullInfo)), FontId = 1, Text = "Take two", TextColorRgb = "#FF00FF",
            PositionX = 5000, PositionY = 8000, FontSize = 90_000,
        });
        studio.ChooseSong(SONG_CUE_MS);
        var second = studio.Record(1.2);
        studio.MoveToAnotherPlace();
        var third = studio.Record(1.2);

        // The cue adds milliseconds: were the second take 1200 long, the third would have to start
        // the song at 9200.
        Expect(third.GetMusicController()!.ActivationCue == SONG_CUE_MS + second.Length, "that the song goes on in the third take");
        var first = levels.GetRequiredLevel().GetFirstEvent()!;
        var (ended, began) = (first.GetCharacterBodyAnimationControllers()[0], second.GetCharacterBodyAnimationControllers()[0]);
        Expect(began.ActivationCue == ended.EndCue, "that the move goes on in the second take");
    }

    private static void CancelRendering(User user, IVideoRenderingState rendering)
    {
        user.WaitUntil(() => rendering.Progress > 0.1f, "the first frames");
        user.TakePictureNow("rendering");
        user.Tap("Cancel");
        user.WaitUntil(() => rendering.IsCanceled, "the end of the rendering");
        Expect(!user.Get<IVideoRecorder>().IsCapturing && !user.Get<ILevelManager>().IsRunningLevelPreview, "that all has stopped");
    }

    private static void CheckVideo(Movie movie, Level level, bool isMarked)
    {
        var ends = level.GetOrderedEvents().Select(ev => level.GetEventsDurationSecBeforeEvent(ev.LevelSequence, true) * Movie.FRAME_RATE);
        // Ends of the takes in frames, counted from the start of the film. With any other number
        // than three takes these three become 0, and the check of the length fails.
        var (firstCut, secondCut, end) = ends.ToArray() is [var one, var two, var three] ? (one, two, three) : default;
        // FindIndex gives -1 when no frame has more than 50 such pixels, and that is too far from
        // the first cut to pass.
        var captionFrame = Array.FindIndex(movie.Frames, frame => frame.Count(IsMagenta) > 50);
        var changes = Enumerable.Range(1, movie.Frames.Length - 1).ToDictionary(frame => frame, movie.ChangeAt);

        ExpectFrame(movie.Frames.Length, end, "the end of the video");
        ExpectFrame(movie.FindSound(0), BEEP_FRAME, "the voice");
        ExpectFrame(captionFrame, firstCut, "the caption");
        // The search starts at frame 30, past the beep, which fills frames 15 to 18.
        ExpectFrame(movie.FindSound(2 * BEEP_FRAME), captionFrame, "the song");
        ExpectFrame(changes.MaxBy(change => change.Value).Key, secondCut, "the other place");
        Expect(changes[(int)Math.Round(secondCut) + 1] > 0.05, "no doubled frame where two pieces join");
        Expect(HasWatermark(movie.Frames[(int)firstCut - 1]) == isMarked && HasWatermark(movie.Frames[^1]) == isMarked,
            "its world's watermark in both pieces");
        Expect(!HasWatermark(movie.Frames[0]), "a watermark that fades in, and doesn't flash before");
    }

    /// <summary>
    /// One frame of leeway, since a cut in seconds times the frame rate need not be whole: 45.4
    /// accepts 46 but not 47.
    /// </summary>
    private static void ExpectFrame(double actual, double expected, string what) =>
        Expect(Math.Abs(actual - expected) <= 1, $"{what} at frame {expected}, not {actual}");

    /// <summary>Its letters are the only light thing on the floor in the lower right corner.</summary>
    private static bool HasWatermark(Color32[] frame) =>
        frame.Chunk(Movie.WIDTH).TakeLast(24).SelectMany(row => row.TakeLast(40)).Count(pixel => pixel.G > 150) is > 20 and < 200;

    private static bool IsMagenta(Color32 pixel) => pixel is { R: > 200, G: < 80, B: > 200 };

    /// <summary>
    /// One line for each take, in order. A missing song or filter leaves an empty place in its
    /// line, so that it still differs from one that is there.
    /// </summary>
    private static string Describe(Level level) => string.Join('\n', level.GetOrderedEvents().Select(ev => string.Join(' ',
    [
        ev.LevelSequence, ev.Length, ev.GetSetLocationId(), ev.GetSetLocationController()!.ActivationCue, ev.GetMusic()?.Id,
        ev.GetMusicController()?.ActivationCue, ev.GetCameraFilterVariant()?.Id, ev.Files.Count, ev.GetFaceAnimations().Length,
        ev.GetVoiceTracks().Length, .. ev.Caption.Select(caption => caption.Text), .. ev.GetUniqueCharacterIds().Cast<object>(),
        .. ev.GetCharacterBodyAnimationControllers().Select(move => $"{move.BodyAnimationId}@{move.ActivationCue}"),
    ])));

    /// <summary>Silence, a tone of four frames, and silence again.</summary>
    private sealed class BeepingMicrophone() : Microphone("beep", "beep")
    {
        private bool _isRunning;

        public override bool IsRunning => _isRunning;

        /// <summary>
        /// Hands over two seconds of samples in one call, before IsRunning turns true.
        /// </summary>
        public override bool Start(Action<SampleBuffer> onSamples)
        {
            // A sample's frame is its index times the frame rate over 48,000. Less 15, that is 0
            // to 3 for the tone, so frames 15 to 18 sound, at about 458 Hz (0.06 radians a
            // sample).
            var samples = Enumerable.Range(0, 2 * VOICE_FREQUENCY).Select(index =>
                index * Movie.FRAME_RATE / VOICE_FREQUENCY - BEEP_FRAME is >= 0 and < 4 ? 0.5f * MathF.Sin(index * 0.06f) : 0);
            onSamples(new SampleBuffer(samples.ToArray(), 1, VOICE_FREQUENCY));
            return _isRunning = true;
        }

        public override void Stop() => _isRunning = false;
    }
}
