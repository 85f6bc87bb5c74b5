namespace Engine;

/// <summary>The sound of a film, by which its pictures keep time.</summary>
internal sealed class StreamVoice(VideoStream stream, double clock, AudioEngine engine) : Voice
{
    private double _clock = clock;
    private double _playedFrames;
    private double _starvedFrames;

    /// <summary>The film's clock as the listener hears it when the output lags by this many frames.</summary>
    public double GetHeardClock(double outputLag) =>
        _clock - Math.Clamp(outputLag - _starvedFrames, 0, _playedFrames) / AudioEngine.FREQUENCY;

    public void Resume()
    {
        IsPaused = false;
        _playedFrames = 0;
    }

    protected override int Fill(Span<float> stereo, out bool hasEnded)
    {
        var frames = stream.ReadSound(stereo, waits: engine.IsOffline, out _clock);
        _playedFrames += frames;
        _starvedFrames = frames > 0 ? 0 : _starvedFrames + stereo.Length / AudioEngine.CHANNELS;
        hasEnded = false;
        return frames;
    }
}
