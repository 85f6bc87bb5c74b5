namespace Engine.Tests.Audio;

public class MicrophoneTests
{
    [Fact]
    public void A_collector_makes_a_clip_of_what_was_heard_at_the_rate_of_the_device()
    {
        using var test = new TestWorld();
        test.World.Set(new MediaDevices([new SpeakingMicrophone("Headset")]));
        var microphone = (Microphone)MediaDevices.Current.Query(device => device.UniqueId == "Headset").Single();
        using var collector = new AudioClipCollector();
        Assert.Null(collector.ToClip("Voice"));

        microphone.Start(collector.Add);
        microphone.Stop();

        var clip = collector.ToClip("Voice")!;
        Assert.Equal(("Voice", 20, 1, 16_000), (clip.Name, clip.Samples, clip.Channels, clip.Frequency));
    }

    private sealed class SpeakingMicrophone(string name) : Microphone(name, name)
    {
        public override bool IsRunning => false;

        public override bool Start(Action<SampleBuffer> onSamples)
        {
            for (var i = 0; i < 2; i++) onSamples(new(new float[10], 1, 16_000));
            return true;
        }

        public override void Stop() { }
    }
}
