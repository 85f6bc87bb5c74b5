/*
 * Tests cutting a piece out of an audio clip and the clock that follows an audio source. Both turn
 * seconds into samples, so the clips use rates that give round numbers.
 */
using Common.TimeManaging;
using Engine.Tests;
using Extensions;

namespace Kavomi.Tests.Foundation;

public sealed class SoundHelpersTests : IDisposable
{
    private readonly TestWorld _world = new();

    public void Dispose() => _world.Dispose();

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void A_piece_of_a_clip_holds_what_sounds_in_it(int channels)
    {
        var clip = new AudioClip("song", 200, channels, 100);
        // Channels are interleaved and each value is its frame's number: 0, 0, 1, 1 and so on for
        // two channels.
        clip.SetData([.. Enumerable.Range(0, 200 * channels).Select(index => (float)(index / channels))]);

        // At 100 samples per second this covers frames 50 to 150, so the piece starts with the
        // value 50.
        var piece = clip.ExtractPiece(0.5f, 1.5f);

        Assert.Equal(("song", 100, channels, 100), (piece.Name, piece.Samples, piece.Channels, piece.Frequency));
        var first = new float[channels];
        piece.GetData(first);
        Assert.All(first, value => Assert.Equal(50, value));
    }

    [Fact]
    public void The_sound_clock_reads_where_the_listener_is()
    {
        var source = new SceneObject("Speaker").AddComponent<AudioSource>();
        source.Clip = new AudioClip("song", 480_000, 1, 48_000);
        source.PositionInSamples = 72_000;
        var clock = new AudioTimeSource();
        clock.SetupAudioSource(source);
        clock.SetAudioTimeLineShift(0.5f);

        // 72,000 / 48,000 = 1.5 s, less the shift of 0.5 s. Without a clip only the shift is left.
        Assert.Equal(1000, clock.ElapsedMs);

        source.Clip = null;
        Assert.Equal(-0.5f, clock.ElapsedSeconds);
    }
}
