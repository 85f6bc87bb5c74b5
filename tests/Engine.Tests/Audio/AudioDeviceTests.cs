/*
 * Checks against SDL's dummy driver that an open device moves a source forward in real time, and
 * that going offline stops this.
 */
using System.Diagnostics;
using static SDL.SDL3;

namespace Engine.Tests.Audio;

[Collection("Graphics")]
public class AudioDeviceTests
{
    [Fact]
    public void A_sound_device_sets_the_pace_and_gives_it_up_to_a_recording()
    {
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "dummy");
        using var test = new TestWorld();
        var source = new SceneObject("Music").AddComponent<AudioSource>();
        source.Clip = new AudioClip("Silence", 44_100 * 60, 1, 44_100);
        source.Play();

        var watch = Stopwatch.StartNew();
        AudioEngine.Current.OpenDevice();
        while (source.Position < 0.4f) Assert.True(watch.Elapsed < TimeSpan.FromSeconds(20), "The device takes no sound.");
        Assert.True(watch.Elapsed > TimeSpan.FromSeconds(0.3), "The position runs ahead of what is heard.");

        // From here on only Render would move the sound; the short sleep lets a request already
        // under way finish before the position is noted.
        AudioEngine.Current.BeginOffline();
        Thread.Sleep(50);
        var paused = source.Position;
        Thread.Sleep(200);
        Assert.Equal(paused, source.Position);
    }
}
