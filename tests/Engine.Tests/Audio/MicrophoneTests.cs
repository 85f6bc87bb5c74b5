/*
 * Checks how AudioClipCollector lays recorded buffers out in time and decides whether a take is
 * whole. A hand-driven Watch replaces the world's clock; Hear moves it on and then delivers a
 * buffer, as if those samples had been recorded up to that moment. The rate is 100 samples per
 * second, so hundredths of a second are sample counts.
 */
namespace Engine.Tests.Audio;

public sealed class MicrophoneTests : IDisposable
{
    private readonly TestWorld _test = new();
    private readonly Watch _watch = new();
    private readonly AudioClipCollector _collector;

    public MicrophoneTests()
    {
        // The watch has to be in place before the collector is made, since the take's time counts
        // from there.
        _test.World.Clock.Calendar = _watch;
        _collector = new AudioClipCollector();
    }

    public void Dispose()
    {
        _collector.Dispose();
        _test.Dispose();
    }

    [Fact]
    public void A_voice_keeps_its_place_in_the_take_when_the_microphone_begins_late()
    {
        Assert.Null(_collector.ToClip("Voice"));

        // Half a second arriving at 1.5 s began at 1 s, so 100 silent samples come before it.
        Hear(afterSeconds: 1.5, seconds: 0.5, 0.1f);
        Hear(afterSeconds: 1, seconds: 1, 0.2f);

        var clip = _collector.ToClip("Voice")!;
        var values = new float[clip.Samples];
        clip.GetData(values);
        Assert.Equal(("Voice", 1, 100), (clip.Name, clip.Channels, clip.Frequency));
        Assert.Equal([.. new float[100], .. Enumerable.Repeat(0.1f, 50), .. Enumerable.Repeat(0.2f, 100)], values);
    }

    [Theory]
    [InlineData(0, 3, 0.1f, 0, true)]
    [InlineData(0.2, 3, 0.1f, 0.1, true)]
    [InlineData(1, 3, 0.1f, 0, false)]
    [InlineData(0, 3, 0.1f, 1, false)]
    [InlineData(0, 3, 0f, 0, false)]
    public void A_voice_is_whole_when_it_was_heard_all_the_time(double late, double seconds, float value, double early, bool isWhole)
    {
        Hear(afterSeconds: late + seconds, seconds, value);
        _watch.Seconds += early;

        Assert.Equal(isWhole, _collector.IsWhole);
    }

    [Fact]
    public void A_voice_that_was_missed_for_a_while_goes_on_in_its_place_and_is_not_whole()
    {
        Hear(afterSeconds: 1, seconds: 1, 0.1f);
        _collector.Add(new SampleBuffer(new float[60], 1, 100) { IsGap = true });
        Hear(afterSeconds: 1.6, seconds: 1, 0.1f);

        // 100 heard, 60 missed and 100 heard samples make 260: the gap keeps its length.
        Assert.Equal((260, false), (_collector.ToClip("Voice")!.Samples, _collector.IsWhole));
    }

    private void Hear(double afterSeconds, double seconds, float value)
    {
        _watch.Seconds += afterSeconds;
        _collector.Add(new SampleBuffer([.. Enumerable.Repeat(value, (int)(seconds * 100))], 1, 100));
    }

    private sealed class Watch : TimeProvider
    {
        public double Seconds { get; set; }

        public override long TimestampFrequency => 1000;

        /// <summary>
        /// Rounding keeps sums such as 1 + 1.6 from losing a millisecond to floating point.
        /// </summary>
        public override long GetTimestamp() => (long)Math.Round(Seconds * 1000);
    }
}
