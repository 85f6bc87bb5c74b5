/*
 * Checks the volumes of mixer groups and the effects of snapshots by listening to the mixed
 * samples. LoadMixer writes the asset into the TestWorld and takes the engine offline, so that
 * sound advances only when a test calls Render. Play starts a source through the mixer, and peaks,
 * wave counts or power of the rendered stereo buffers tell what the mixer did. Successive Render
 * calls continue the same sound, so their order and length matter.
 */
using Engine.Files;

namespace Engine.Tests.Audio;

public class AudioMixerTests
{
    private const string MIXER = """
        <asset is="AudioMixer" groups="Button Sfx">
          <set field="snapshots">
            <item name="No effect" />
            <item name="Squeaky" pitch="2" />
            <item name="Robot" robot="1" />
            <item name="Hall" hall="0.5" />
          </set>
        </asset>
        """;

    [Fact]
    public void A_muted_group_is_silent_while_the_other_one_sounds()
    {
        using var test = new TestWorld();
        var mixer = LoadMixer(test);
        Play(mixer, "Button");

        mixer.SetVolume("SfxVolume", -80);
        Assert.InRange(Render(0.1).Max(), 0.45f, 0.55f);

        mixer.SetVolume("ButtonVolume", -80);
        // This stretch gives the change of volume time to take effect and is not checked.
        Render(0.1);
        // -80 has to mean true silence: as a plain gain of 0.0001 it would leave a peak of 0.00005
        // from the tone of 0.5.
        Assert.Equal((-80, 0), (mixer.GetVolume("ButtonVolume"), Render(0.1).Max()));
    }

    [Fact]
    public void A_snapshot_colours_the_voice_and_another_one_restores_it()
    {
        using var test = new TestWorld();
        var mixer = LoadMixer(test);
        Play(mixer, "");
        var plain = Render(0.5);

        mixer.TransitionTo(mixer.FindSnapshot("Squeaky")!, 0.1f);
        // Rendering 0.2 s outlasts the transition of 0.1 s, so what follows has the new pitch
        // alone.
        Render(0.2);
        // Half a second of 440 Hz holds 220 waves, and twice the pitch makes about 440.
        Assert.InRange(CountWaves(Render(0.5)), 420, 460);

        mixer.TransitionTo(mixer.FindSnapshot("No effect")!, 0.1f);
        Render(0.2);
        var restored = Render(0.5);
        Assert.InRange(CountWaves(restored), 219, 221);
        Assert.Equal(plain.Max(), restored.Max(), 0.01f);
        Assert.Null(mixer.FindSnapshot("Whisper"));
    }

    [Fact]
    public void The_hall_rings_on_after_the_voice_has_ended()
    {
        using var test = new TestWorld();
        var mixer = LoadMixer(test);
        mixer.TransitionTo(mixer.FindSnapshot("Hall")!, 0);
        var source = Play(mixer, "");
        Render(0.5);

        source.Stop();

        Assert.True(Render(0.3).Max() > 0.01f);
        // Four seconds are enough for the echo to end, and the end must be exact zeros, not a
        // faint remainder.
        Render(4);
        Assert.Equal(0, Render(0.3).Max());
    }

    [Theory]
    [InlineData("Hall")]
    [InlineData("No effect", "Hall")]
    public void The_next_clip_begins_without_the_echo_of_the_last_one(params string[] next)
    {
        using var test = new TestWorld();
        var mixer = LoadMixer(test);
        mixer.TransitionTo(mixer.FindSnapshot("Hall")!, 0);
        var source = Play(mixer, "");
        Render(0.5);
        source.Stop();

        // A transition has to drop the echo even when it leads to the same hall, and a detour
        // through another snapshot must not bring it back.
        foreach (var snapshot in next)
        {
            mixer.TransitionTo(mixer.FindSnapshot(snapshot)!, 0);
            Render(0.02);
        }

        Assert.Equal(0, Render(0.3).Max());
    }

    [Fact]
    public void A_voice_in_the_hall_is_as_loud_as_without_it()
    {
        using var test = new TestWorld();
        var mixer = LoadMixer(test);
        // A fixed seed keeps the result repeatable. Noise suits the comparison because echoes of a
        // steady tone can add up or cancel.
        var random = new Random(1);
        var noise = new AudioClip("Noise", AudioEngine.FREQUENCY * 4, 1, AudioEngine.FREQUENCY);
        noise.SetData([.. Enumerable.Range(0, noise.Samples).Select(_ => random.NextSingle() * 0.2f - 0.1f)]);
        Play(mixer, "", noise);
        var plain = MeasurePower(Render(1));

        mixer.TransitionTo(mixer.FindSnapshot("Hall")!, 0);
        // The hall fills up in this second; measured at once, its power would be too low.
        Render(1);

        Assert.InRange(MeasurePower(Render(1)) / plain, 0.5, 1.5);

        static double MeasurePower(float[] samples) => samples.Sum(value => (double)value * value);
    }

    private static AudioMixer LoadMixer(TestWorld test)
    {
        test.Write("app/resources/AudioMixers/Ui.xml", MIXER);
        AudioEngine.Current.BeginOffline();
        return Resources.Load<AudioMixer>("AudioMixers/Ui");
    }

    private static AudioSource Play(AudioMixer mixer, string group, AudioClip? clip = null)
    {
        var source = new SceneObject("Source").AddComponent<AudioSource>();
        source.Mixer = mixer;
        source.MixerGroup = group;
        source.Clip = clip ?? AudioSourceTests.Tone(seconds: 5);
        source.Play();
        return source;
    }

    private static float[] Render(double seconds)
    {
        // Whole frames are counted before doubling, so the buffer never ends between left and
        // right.
        var mix = new float[(int)(seconds * AudioEngine.FREQUENCY) * 2];
        AudioEngine.Current.Render(mix);
        return mix;
    }

    private static int CountWaves(float[] stereo)
    {
        var left = stereo.Where((_, i) => i % 2 == 0).ToArray();
        return left.Zip(left.Skip(1)).Count(pair => pair.First < 0 && pair.Second >= 0);
    }
}
