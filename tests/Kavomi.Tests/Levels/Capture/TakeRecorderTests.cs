/*
 * Records voices and faces as a take does and checks what is kept, in memory and on disk. Voices
 * come from FixedMicrophone instances that a test puts into World.Current as its MediaDevices;
 * SetMicrophone chooses one by id, and RecordVoice starts and stops in one go. Faces go through
 * the text format of the converter, and RecordTake lets frames pass, since a face recording goes
 * on after the request to stop. The last test checks that saved events don't share one voice file.
 */
using System.Globalization;
using Common.TimeManaging;
using Engine.Device;
using Engine.Files;
using Engine.Rendering;
using Extensions;
using Models;
using Modules.Amplitude;
using Modules.FaceAndVoice.Face.Core;
using Modules.FaceAndVoice.Face.Recording;
using Modules.FaceAndVoice.Voice.Recording;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace Kavomi.Tests.Levels;

public sealed class TakeRecorderTests : IDisposable
{
    private readonly AppWorld _world = new();
    private readonly FaceAnimationConverter _converter = new(new FaceBlendShapeMap());

    /// <summary>
    /// The calendar stands still at the Unix epoch, so takes can't be told apart by their date or
    /// time.
    /// </summary>
    public TakeRecorderTests() => _world.World.Clock.Calendar = new StoppedCalendar(DateTime.UnixEpoch);

    public void Dispose() => _world.Dispose();

    [Fact]
    public void A_voice_is_saved_as_a_wav_file_in_which_loud_samples_do_not_wrap_round()
    {
        // The chosen microphone is second in the list, so a recorder that just took the first
        // would save one sample instead of three.
        World.Current.Set(new MediaDevices([new FixedMicrophone("other", [1]), new FixedMicrophone("mine", [0.5f, -0.5f, 1.7f])]));
        var recorder = new VoiceRecorder();
        recorder.SetMicrophone("mine");

        recorder.StartRecording();
        // The second start must change nothing: FixedMicrophone hands over its samples at each
        // Start, so passing it on would bring them twice.
        recorder.StartRecording();
        AudioSaver.Save(Path.Combine(_world.DataFolder, "Save/Voice"), recorder.StopRecording().AudioClip!);

        // Save got a path without an extension and adds .wav itself; it also has to create the
        // Save folder.
        var file = File.ReadAllBytes(Path.Combine(_world.DataFolder, "Save/Voice.wav"));
        // The samples follow a header of 44 bytes as 16-bit numbers. 0.5 × 32767 is 16383.5, cut
        // to 16383, and 1.7 is held at 32767; unclamped it would be 55703, which wraps round to
        // -9833.
        Assert.Equal([16383, -16383, 32767], file[44..].Chunk(2).Select(bytes => (int)BitConverter.ToInt16(bytes)));
        // Offset 4 holds the file size less 8: 44 + 6 - 8 = 42. Offset 28 holds the bytes per
        // second: 16,000 samples of 2 bytes each.
        Assert.Equal((42, 32_000), (BitConverter.ToInt32(file, 4), BitConverter.ToInt32(file, 28)));
        Assert.Equal((3, 16_000), AudioClip.Decode(file) is var read ? (read.Samples, read.Frequency) : default);
    }

    [Theory]
    [InlineData("unplugged")]
    [InlineData("broken")]
    public void Without_a_working_microphone_nothing_is_recorded_and_one_hears_of_it(string id)
    {
        // The only device has no sound, so its Start returns false. It fails when chosen, and
        // equally as a substitute for the id that isn't in the list.
        World.Current.Set(new MediaDevices([new FixedMicrophone("broken", null)]));
        var recorder = new VoiceRecorder();
        recorder.SetMicrophone(id);
        // Null means that VoiceMissing was not raised at all, which differs from false, raised
        // without a working microphone.
        bool? hadMicrophone = null;
        recorder.VoiceMissing += hadOne => hadMicrophone = hadOne;

        recorder.StartRecording();

        Assert.Equal((false, false), (hadMicrophone, recorder.IsRecording));
        Assert.Null(recorder.StopRecording().AudioClip);
    }

    [Fact]
    public void A_take_that_ends_before_its_microphone_is_open_blames_no_missing_one()
    {
        // An empty sound lets Start succeed but delivers no samples, so the voice is missing
        // although there was a microphone, and the event must say true.
        World.Current.Set(new MediaDevices([new FixedMicrophone("headset", [])]));
        var recorder = new VoiceRecorder();
        recorder.SetMicrophone("headset");
        bool? hadMicrophone = null;
        recorder.VoiceMissing += hadOne => hadMicrophone = hadOne;

        Assert.Null(RecordVoice(recorder));

        Assert.True(hadMicrophone);
    }

    [Fact]
    public void While_the_chosen_microphone_is_away_another_one_hears_the_voice()
    {
        var headset = new FixedMicrophone("headset", null);
        World.Current.Set(new MediaDevices([headset, new FixedMicrophone("built-in", [0.5f])]));
        var recorder = new VoiceRecorder();
        recorder.SetMicrophone("headset");

        Assert.Equal(1, RecordVoice(recorder)!.Samples);
        // Once the headset works it has to be used again, which the two samples show; the recorder
        // must not stay with the substitute.
        headset.Sound = [0.5f, 0.5f];
        Assert.Equal(2, RecordVoice(recorder)!.Samples);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_microphone_that_is_connected_later_hears_the_voice_unless_the_user_has_refused_that(bool isRefused)
    {
        // The recorder exists before the device does and no microphone is chosen, so it has to
        // look for one when recording starts.
        var recorder = new VoiceRecorder();
        World.Current.Set(new MediaDevices([new FixedMicrophone("headset", [0.5f])]));
        if (isRefused) DevicePermissions.Current[Permission.Microphone] = false;

        Assert.Equal(isRefused, RecordVoice(recorder) is null);
    }

    [Fact]
    public void A_take_keeps_its_voice_when_another_microphone_is_chosen_meanwhile()
    {
        World.Current.Set(new MediaDevices([new FixedMicrophone("headset", [0.5f]), new FixedMicrophone("built-in", [0.5f, 0.5f])]));
        var recorder = new VoiceRecorder();
        recorder.SetMicrophone("headset");

        recorder.StartRecording();
        recorder.SetMicrophone("built-in");

        Assert.True(recorder.IsRecording);
        // The tuple is evaluated from left to right: stopping yields the headset's one sample, and
        // only then does the next take get two from the newly chosen microphone.
        Assert.Equal((1, 2), (recorder.StopRecording().AudioClip!.Samples, RecordVoice(recorder)!.Samples));
    }

    [Fact]
    public void Silence_is_trimmed_at_both_ends_only()
    {
        var clip = new AudioClip("Voice", 7, 1, 100);
        clip.SetData([0, 0, 0.5f, 0, -0.2f, 0.05f, 0]);

        // With a threshold of 0.1 the samples 0.5, 0 and -0.2 remain: loudness counts without its
        // sign, the zero between them stays, and 0.05 goes with the silence.
        Assert.Equal(3, AudioSaver.TrimSilence(clip, 0.1f).Samples);
    }

    [Fact]
    public void A_face_file_is_the_same_in_every_culture()
    {
        // Swedish writes a decimal comma, which would clash with the comma between the values of a
        // line.
        CultureInfo.CurrentCulture = new CultureInfo("sv-SE");
        const string text = "-0.25#24:0.3333333,43:1E-05\n0.75#\n2#24:0.0001";

        // The input has one digit more than the expected text, so this also checks that a weight
        // is written with seven significant digits. A line without values, as at 0.75, has to
        // survive as well.
        Assert.Equal(text, _converter.ConvertToString(_converter.ConvertToFaceAnimationData(text.Replace("0.3333333", "0.33333334"))));
    }

    /// <summary>
    /// In turn: a missing weight, an index given twice, an index that is no whole number, and a
    /// time that is no number.
    /// </summary>
    [Theory]
    [InlineData("1#24")]
    [InlineData("1#24:1,24:2")]
    [InlineData("1#2.5:1")]
    [InlineData("soon#24:1")]
    public void A_malformed_face_file_is_refused(string text) =>
        Assert.Throws<FormatException>(() => _converter.ConvertToFaceAnimationData(text));

    [Fact]
    public void A_face_is_recorded_until_its_delay_has_passed_and_a_take_without_one_leaves_no_file()
    {
        var services = new Container();
        services.BindInstance(_converter);
        services.Bind<FaceBlendShapeMap>();
        services.Bind<FaceAnimRecorder>().FromNewObject();
        var recorder = services.Resolve<IFaceAnimRecorder>();
        var face = new SceneObject("Face").AddComponent<SkinnedMeshRenderer>();
        // The jaw is shape 1 of this mesh but 24 in the file, so the file's index comes from the
        // map and not from the mesh. A shape like the belly, which the map doesn't know, is left
        // out.
        face.Mesh = new Mesh { BlendShapes = [new("belly", [], [], [], []), new("blendShape1.jawOpen", [], [], [], [])] };
        face.SetBlendShapeWeight(1, 40);
        recorder.Init(face);
        _world.Step();

        var lines = File.ReadAllLines(RecordTake(recorder));
        Assert.Equal("-0.25#24:40", lines[0]);
        // RecordTake asks for the stop after a single frame, so the further lines come from the
        // time that StopRecordingAsync still waits.
        Assert.InRange(lines.Length, 8, 10);

        // With its face gone the recorder must still finish the take, but no file may exist at the
        // path it names, not even one from the take before.
        face.SceneObject.DestroyNow();
        Assert.False(File.Exists(RecordTake(recorder)));
    }

    [Fact]
    public void Each_take_keeps_its_own_voice_though_all_are_recorded_into_the_same_file()
    {
        var voice = Path.Combine(_world.DataFolder, "Voice.wav");
        var saver = new EventSaver(new DefaultEvenThumbnailService(), new AmplitudeManager(null!, null!, null!, null!));
        var level = new Level();

        foreach (var sound in new byte[] { 1, 2 })
        {
            // The second pass overwrites the same file. Were the saved events to keep this path
            // instead of a copy of their own, the bytes read at the end would be 2 and 2.
            SafeFile.WriteAllBytes(voice, [sound]);
            var track = new VoiceTrackFullInfo { Files = [new(voice, FileType.MainFile, FileExtension.Wav)] };
            var actor = new CharacterController { CharacterControllerFaceVoice = [new() { VoiceTrack = track }] };
            saver.SaveEvent(level, new Event { CharacterController = [actor] });
        }

        var tracks = level.Event.SelectMany(take => take.GetVoiceTracks());
        Assert.Equal([1, 2], tracks.SelectMany(track => File.ReadAllBytes(track.Files[0].FilePath)));
    }

    private static AudioClip? RecordVoice(VoiceRecorder recorder)
    {
        recorder.StartRecording();
        return recorder.StopRecording().AudioClip;
    }

    /// <summary>
    /// Returns the path where the take belongs, whether or not a file was written there.
    /// </summary>
    private string RecordTake(IFaceAnimRecorder recorder)
    {
        recorder.StartRecording(new TimeSourceControl(), null);
        _world.Step();
        var stopping = recorder.StopRecordingAsync();
        _world.StepUntil(() => stopping.IsCompleted);
        return recorder.AnimationClip.FullSavePath!;
    }
}
