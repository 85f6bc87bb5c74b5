/*
 * Synthesizes short sounds in memory and hands them out as 16-bit PCM. Instruments describe a
 * sound as a function of the seconds since its start; Add samples that function and sums it onto
 * the shared buffer. They return the recording itself, so calls can be chained, and ToPcm comes
 * last because it sets the loudness from the finished sum.
 */
using System.Runtime.InteropServices;

namespace ContentBuilder.Look;

/// <summary>A short piece of sound to which instruments add their notes.</summary>
internal sealed class Recording(double seconds)
{
    public const int RATE = 44_100;

    private const double LOUDEST = 0.72;

    private readonly double[] _samples = new double[(int)(seconds * RATE)];
    /// <summary>
    /// The fixed seed repeats the same noise on each run, as long as the Breath calls keep their
    /// order and lengths.
    /// </summary>
    private readonly Random _noise = new(1);

    /// <summary>A soft stick on wood.</summary>
    public Recording Mallet(double at, double pitch, double length, double volume) => Add(at, length * 9, time =>
    {
        // Rises from 0 over 4 ms, so a note starts without a click. Length is a decay time: after
        // nine of them, where Add stops, e^-9 leaves about 0.0001.
        var attack = Math.Min(time / 0.004, 1);
        var tone = Math.Sin(Math.Tau * pitch * time) * Math.Exp(-time / length)
            + 0.3 * Math.Sin(Math.Tau * pitch * 2 * time) * Math.Exp(-time / (length * 0.5))
            + 0.12 * Math.Sin(Math.Tau * pitch * 3.98 * time) * Math.Exp(-time / (length * 0.18));
        return attack * tone * volume;
    });

    /// <summary>Small metal, whose overtones fit no scale.</summary>
    public Recording Coin(double at, double pitch, double volume) => Add(at, 0.5, time =>
        volume * Math.Min(time / 0.001, 1) * (
            Math.Sin(Math.Tau * pitch * time) * Math.Exp(-time / 0.09)
            + 0.6 * Math.Sin(Math.Tau * pitch * 2.76 * time) * Math.Exp(-time / 0.05)
            + 0.35 * Math.Sin(Math.Tau * pitch * 5.4 * time) * Math.Exp(-time / 0.02)));

    public Recording Chord(double at, double length, double volume, params float[] notes)
    {
        foreach (var note in notes) Mallet(at, note, length, volume);
        return this;
    }

    /// <summary>Air that swells and fades while its colour glides from one pitch to another.</summary>
    public Recording Breath(double at, double length, double fromPitch, double toPitch, double volume)
    {
        // The filter's memory from sample to sample; it works because Add asks for the times once
        // each, in rising order.
        var (low, band) = (0.0, 0.0);
        return Add(at, length, time =>
        {
            var progress = time / length;
            var pitch = fromPitch * Math.Pow(toPitch / fromPitch, progress);
            var cut = 2 * Math.Sin(Math.PI * pitch / RATE);
            low += cut * band;
            band += cut * (_noise.NextDouble() * 2 - 1 - low - 0.5 * band);
            // The root puts the peak at a quarter of the length, and both ends at 0.
            return band * volume * Math.Sin(Math.PI * Math.Sqrt(progress));
        });
    }

    /// <summary>16 bits a sample. Loud pieces are turned down as a whole, and the end never clicks.</summary>
    public byte[] ToPcm()
    {
        var loudest = _samples.Max(Math.Abs);
        // A peak of 1.44 gives a gain of 0.5; quiet pieces are not raised.
        var gain = loudest > LOUDEST ? LOUDEST / loudest : 1;
        var fade = RATE / 50;
        var pcm = new short[_samples.Length];
        for (var i = 0; i < pcm.Length; i++)
            pcm[i] = (short)(_samples[i] * gain * Math.Min((pcm.Length - i) / (double)fade, 1) * short.MaxValue);
        return MemoryMarshal.AsBytes(pcm.AsSpan()).ToArray();
    }

    private Recording Add(double at, double length, Func<double, double> sound)
    {
        var first = (int)(at * RATE);
        // Cuts a note at the end of the buffer; one that starts behind it gets a negative count
        // and adds nothing.
        var count = Math.Min((int)(length * RATE), _samples.Length - first);
        for (var i = 0; i < count; i++) _samples[first + i] += sound(i / (double)RATE);
        return this;
    }
}
