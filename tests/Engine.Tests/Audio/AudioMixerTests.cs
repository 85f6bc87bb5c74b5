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
        Render(0.1);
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
        Render(0.2);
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
        Render(4);
        Assert.Equal(0, Render(0.3).Max());
    }

    private static AudioMixer LoadMixer(TestWorld test)
    {
        test.Write("app/resources/AudioMixers/Ui.xml", MIXER);
        AudioEngine.Current.BeginOffline();
        return Resources.Load<AudioMixer>("AudioMixers/Ui");
    }

    private static AudioSource Play(AudioMixer mixer, string group)
    {
        var source = new SceneObject("Source").AddComponent<AudioSource>();
        source.Mixer = mixer;
        source.MixerGroup = group;
        source.Clip = AudioSourceTests.Tone(seconds: 5);
        source.Play();
        return source;
    }

    private static float[] Render(double seconds)
    {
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
