/*
 * Checks playback of audio sources: positions, ends, fades, spectrum and the limits of the mix.
 * Play starts a clip on a new source, often one made by Tone, whose peak is 0.5. Tests then either
 * step the TestWorld, which moves the sound on by the frame's time, or call BeginOffline and pull
 * samples with Render to look at them directly. Tone also serves the mixer tests, which rely on
 * its level and pitch.
 */
namespace Engine.Tests.Audio;

/// <summary>The test machine has no sound device: every frame of 1/30 s takes 1600 samples of the mix.</summary>
public class AudioSourceTests
{
    private const int FRAME_SAMPLES = AudioEngine.FREQUENCY / 30;

    [Theory]
    [InlineData(22_050)]
    [InlineData(44_100)]
    public void A_clip_of_another_frequency_plays_to_its_very_end(int frequency)
    {
        using var test = new TestWorld(secondsPerFrame: 0.33);
        // The lengths run from 4.8 s to 5.18 s in steps of 0.02 s, so the clips end at different
        // points within a frame. Eighteen frames of 0.33 s make 5.94 s and pass all the ends.
        foreach (var fiftieths in Enumerable.Range(240, 20)) Play(new AudioClip("Silence", fiftieths * frequency / 50, 1, frequency));

        test.Step(18);

        Assert.Empty(test.Errors);
    }

    [Fact]
    public void Positions_follow_the_frames_through_pause_stop_and_loop()
    {
        using var test = new TestWorld();
        var source = Play(Tone(seconds: 1));

        test.Step(15);
        Assert.Equal(0.5f, source.Position, 0.001f);
        Assert.Equal(22_050, source.PositionInSamples);

        source.Pause();
        test.Step(10);
        var paused = source.Position;
        // Pausing may take up to 10 ms to act, hence the wider tolerance; the place it really
        // reached is the base for the next check.
        Assert.Equal(0.5f, paused, 0.01f);

        source.Play();
        test.Step(3);
        Assert.Equal(paused + 0.1f, source.Position, 0.001f);

        source.Stop();
        source.Loop = true;
        source.Play();
        // 45 frames are 1.5 s, which is 0.5 s into the second round. Had Stop kept the old place
        // near 0.6, the position would be near 0.1.
        test.Step(45);
        Assert.Equal(0.5f, source.Position, 0.001f);
    }

    [Fact]
    public void Hours_in_which_the_machine_slept_are_not_mixed()
    {
        using var test = new TestWorld(secondsPerFrame: 8 * 3600);
        Play(Tone(seconds: 1)).Loop = true;

        test.Step();

        // One frame claims eight hours, but the audio clock may advance by a minute at most.
        Assert.InRange(AudioEngine.Current.Now, 1, 60);
    }

    [Fact]
    public void The_end_is_reported_once_also_when_the_start_lies_on_it()
    {
        using var test = new TestWorld();
        var ends = 0;
        var source = Play(Tone(seconds: 0.2f));
        source.OnFinished += () => ends++;
        test.Step(10);
        Assert.Equal((1, false), (ends, source.IsPlaying));

        // Starting exactly at the end plays nothing, yet it still has to report an end, which
        // raises the count from 1 to 2.
        source.Position = 0.2f;
        source.Play();
        test.Step(2);

        Assert.Equal((2, false), (ends, source.IsPlaying));
    }

    [Fact]
    public void A_planned_end_holds_on_the_audio_clock()
    {
        using var test = new TestWorld();
        var source = Play(Tone(seconds: 5));
        source.Position = 2;
        source.Play();
        // The end is given on the engine's clock, not as a position in the clip, so starting at 2
        // s makes no difference.
        source.StopAt(AudioEngine.Current.Now + 0.55);

        var sounding = 0;
        for (var i = 0; i < 30; i++)
        {
            test.Step();
            if (source.IsPlaying) sounding++;
        }

        // 0.55 s are 16.5 frames: the source still plays after the 16th step and ends within the
        // 17th.
        Assert.Equal(16, sounding);
    }

    [Fact]
    public void Stopped_and_muted_sources_are_silent_within_a_moment()
    {
        using var test = new TestWorld();
        var source = Play(Tone(seconds: 5));
        var mix = new float[FRAME_SAMPLES * 2];
        AudioEngine.Current.BeginOffline();
        AudioEngine.Current.Render(mix);
        Assert.True(mix.Max() > 0.4f);

        source.Stop();
        AudioEngine.Current.Render(mix);

        // The first 512 stereo frames may hold a fade-out; everything after them must be exactly
        // zero.
        Assert.All(mix.Skip(2 * 512), value => Assert.Equal(0, value));
    }

    [Fact]
    public void A_song_that_goes_on_from_another_place_does_not_click()
    {
        using var test = new TestWorld();
        AudioEngine.Current.BeginOffline();
        var steady = new AudioClip("Steady", AudioEngine.FREQUENCY, 1, AudioEngine.FREQUENCY);
        // On a constant level any gap, dip or doubled sound shows at once, as a minimum or maximum
        // other than 0.4.
        steady.SetData([.. Enumerable.Repeat(0.4f, steady.Samples)]);
        var source = Play(steady);
        var mix = new float[2 * FRAME_SAMPLES];
        AudioEngine.Current.Render(mix);

        source.Stop();
        source.Position = 0.5f;
        source.Play();
        AudioEngine.Current.Render(mix);

        Assert.Equal((0.4f, 0.4f), (MathF.Round(mix.Min(), 3), MathF.Round(mix.Max(), 3)));
    }

    [Fact]
    public void The_spectrum_shows_the_tone_that_sounds_and_nothing_in_silence()
    {
        using var test = new TestWorld();
        var source = Play(Tone(seconds: 2, hertz: 3000));
        var bins = new float[1024];
        source.GetSpectrum(bins, 0, SpectrumWindow.BlackmanHarris);
        test.Step(5);

        source.GetSpectrum(bins, 0, SpectrumWindow.BlackmanHarris);
        // At 48,000 Hz the 1024 bins cover 24,000 Hz, about 23.44 Hz each, so 3000 Hz falls on bin
        // 128. The bin shows the tone's amplitude of 0.5.
        Assert.Equal(128, Array.IndexOf(bins, bins.Max()));
        Assert.Equal(0.5f, bins.Max(), 0.05f);

        var mix = new float[256];
        AudioEngine.Current.GetSpectrum(mix, 1, SpectrumWindow.Rectangular);
        // With 256 bins of 93.75 Hz the same tone is at 32.
        Assert.Equal(32, Array.IndexOf(mix, mix.Max()));

        source.Stop();
        source.GetSpectrum(bins, 0, SpectrumWindow.BlackmanHarris);
        Assert.All(bins, value => Assert.Equal(0, value));
    }

    [Fact]
    public void Many_loud_sources_are_turned_down_instead_of_cut_off()
    {
        using var test = new TestWorld();
        // Six tones of nearly equal pitch start together and would add up to a peak of almost 3.
        for (var i = 0; i < 6; i++) Play(Tone(seconds: 2, hertz: 300 + i));
        AudioEngine.Current.BeginOffline();
        var mix = new float[AudioEngine.FREQUENCY];

        AudioEngine.Current.Render(mix);

        Assert.InRange(mix.Max(), 0.9f, 1f);
        // Values of exactly 1 are cut-off ones; fewer than 128 are tolerated, the size of 64
        // stereo frames.
        Assert.True(mix.Count(value => Math.Abs(value) == 1) < 2 * 64);
    }

    [Fact]
    public void A_clip_with_values_that_are_no_numbers_silences_itself_alone()
    {
        using var test = new TestWorld();
        var broken = new AudioClip("Broken", 100, 1, 44_100);
        broken.SetData([.. Enumerable.Repeat(float.NaN, 100)]);
        Play(broken);
        AudioEngine.Current.BeginOffline();
        var mix = new float[FRAME_SAMPLES * 2];
        AudioEngine.Current.Render(mix);

        Play(Tone(seconds: 1));
        // A NaN that got into the running mix would spread to later sums, so the healthy tone is
        // rendered after the broken clip.
        AudioEngine.Current.Render(mix);

        Assert.InRange(mix.Max(), 0.4f, 0.6f);
    }

    internal static AudioClip Tone(float seconds, float hertz = 440, int frequency = 44_100)
    {
        var clip = new AudioClip("Tone", (int)(seconds * frequency), 1, frequency);
        // The mixer tests count on this peak of 0.5 and on the default of 440 Hz.
        clip.SetData([.. Enumerable.Range(0, clip.Samples).Select(i => 0.5f * MathF.Sin(i * hertz * MathF.Tau / frequency))]);
        return clip;
    }

    private static AudioSource Play(AudioClip clip)
    {
        var source = new SceneObject("Source").AddComponent<AudioSource>();
        source.Clip = clip;
        source.Play();
        return source;
    }
}
