/*
 * Turns a clip in memory into stereo frames at the engine's rate. Fill calls Copy until the block
 * is full or the clip ends; Copy picks plain copying or cubic interpolation and moves the position
 * on. Seek, Resume and GetHeardFrame share that position without a lock of their own, so
 * AudioSource reaches them through Engine.Access.
 */
namespace Engine;

/// <summary>Plays samples that lie in memory, at whatever rate they were recorded.</summary>
internal sealed class ClipVoice(SampleBuffer samples, double startFrame, bool loops) : Voice
{
    /// <summary>
    /// Clip frames per output frame: a clip at half the output rate gives 0.5.
    /// </summary>
    private readonly double _step = (double)samples.Frequency / AudioEngine.FREQUENCY;
    private double _position = startFrame;
    private double _playedFrames;

    public bool Loops { get; set; } = loops;

    /// <summary>Where in the clip, in its own frames, the listener is when the output lags by this many frames.</summary>
    public double GetHeardFrame(double outputLag)
    {
        if (IsPaused) return _position;

        // The lag counts only as far as was played since the last start, seek or resume: at 130
        // with 30 played, a lag of 50 gives 100, not 80. Below 0 the listener is still before the
        // loop's seam, so -40 in 1000 frames becomes 960.
        var heard = _position - Math.Min(outputLag * _step, _playedFrames);
        while (heard < 0) heard += samples.Frames;
        return heard;
    }

    public void Resume()
    {
        IsPaused = false;
        _playedFrames = 0;
    }

    public void Seek(double frame)
    {
        _position = frame;
        _playedFrames = 0;
    }

    protected override int Fill(Span<float> stereo, out bool hasEnded)
    {
        var wanted = stereo.Length / AudioEngine.CHANNELS;
        var filled = 0;
        while (filled < wanted)
        {
            if (_position >= samples.Frames)
            {
                // An empty clip must leave here even when looping, or the loop would never fill
                // anything.
                if (!Loops || samples.Frames == 0) break;

                // Keeps the fraction beyond the end, so that a resampled loop stays in time:
                // 1000.25 of 1000 goes on at 0.25.
                _position -= samples.Frames;
            }
            filled += Copy(stereo[(filled * AudioEngine.CHANNELS)..]);
        }
        hasEnded = !Loops && _position >= samples.Frames;
        return filled;
    }

    private int Copy(Span<float> stereo)
    {
        // Rounded up to count each output frame that begins before the end: 10 frames left at step
        // 3 give 4, read at 0, 3, 6 and 9.
        var left = (int)Math.Ceiling((samples.Frames - _position) / _step);
        var frames = Math.Min(stereo.Length / AudioEngine.CHANNELS, left);
        stereo = stereo[..(frames * AudioEngine.CHANNELS)];

        if (_step == 1 && _position % 1 == 0) CopyStraight(stereo, (int)_position);
        else CopyResampled(stereo);
        _position += frames * _step;
        _playedFrames += frames * _step;
        return frames;
    }

    private void CopyStraight(Span<float> stereo, int first)
    {
        if (samples.Channels == AudioEngine.CHANNELS)
        {
            samples.Values.AsSpan(first * AudioEngine.CHANNELS, stereo.Length).CopyTo(stereo);
            return;
        }

        // Mono goes to both sides; of more than two channels the first two are heard.
        var right = samples.Channels > 1 ? 1 : 0;
        for (int i = 0, at = first * samples.Channels; i < stereo.Length; i += 2, at += samples.Channels)
        {
            stereo[i] = samples.Values[at];
            stereo[i + 1] = samples.Values[at + right];
        }
    }

    /// <summary>Reads between the samples along a cubic curve; straight lines would dull the highs.</summary>
    private void CopyResampled(Span<float> stereo)
    {
        var values = samples.Values;
        var channels = samples.Channels;
        var right = channels > 1 ? 1 : 0;
        var last = samples.Frames - 1;
        var position = _position;
        for (var i = 0; i < stereo.Length; i += 2, position += _step)
        {
            // Added up step by step, the position can round to just beyond the end.
            var frame = Math.Min((int)position, last);
            var t = (float)(position - frame);
            var b = frame * channels;
            // At either end of the clip the outermost sample stands in for missing neighbours.
            var a = frame > 0 ? b - channels : b;
            var c = frame < last ? b + channels : b;
            var d = frame + 1 < last ? c + channels : c;
            stereo[i] = Interpolate(values[a], values[b], values[c], values[d], t);
            stereo[i + 1] = right == 0 ? stereo[i] : Interpolate(values[a + 1], values[b + 1], values[c + 1], values[d + 1], t);
        }
    }

    private static float Interpolate(float a, float b, float c, float d, float t)
    {
        var slope = (c - a) * 0.5f;
        var endSlope = (d - b) * 0.5f;
        var rise = b - c;
        // Passes through b at t = 0 and c at t = 1, with slopes taken from the neighbours, so
        // adjoining pieces meet without a kink.
        return ((2 * rise + slope + endSlope) * t - 3 * rise - 2 * slope - endSlope) * t * t + slope * t + b;
    }
}
