using System.Numerics;
using SkiaSharp;

namespace UIManaging.Pages.MusicSelection;

/// <summary>How loud a sound is over time.</summary>
public static class Waveform
{
    public const int BARS_PER_SECOND = 4;

    /// <summary>One value for each bar, 1 for the loudest. Any thread may call it.</summary>
    public static float[] Measure(AudioClip clip, float seconds)
    {
        var samplesPerBar = Math.Max(clip.Frequency / BARS_PER_SECOND, 1);
        var bars = new float[Math.Min((int)(seconds * BARS_PER_SECOND), clip.Samples / samplesPerBar)];
        var values = new float[samplesPerBar * clip.Channels];
        for (var bar = 0; bar < bars.Length; bar++)
        {
            clip.GetData(values, bar * samplesPerBar);
            foreach (var value in values) bars[bar] += value * value;
        }

        // The power is not turned back into an amplitude: loud songs would be one even band.
        var loudest = bars.DefaultIfEmpty().Max();
        return loudest > 0 ? [.. bars.Select(power => power / loudest)] : bars;
    }
}

/// <summary>Draws a waveform as bars; those that have been played have a colour of their own.</summary>
public sealed class WaveformGraphic : Graphic
{
    private const float BAR_SHARE = 0.55f;
    private const float TALLEST_SHARE = 0.8f;

    [Expected] private Color _playedColor;

    private float[] _bars = [];
    private float _barStep;

    /// <summary>How many bars have the played colour.</summary>
    public int PlayedBars { get; private set; }

    public void Show(float[] bars, float pixelsPerSecond)
    {
        (_bars, _barStep) = (bars, pixelsPerSecond / Waveform.BARS_PER_SECOND);
        Redraw();
    }

    public void SetPlayedTime(float seconds)
    {
        var playedBars = (int)MathF.Round(seconds * Waveform.BARS_PER_SECOND);
        if (playedBars == PlayedBars) return;

        PlayedBars = playedBars;
        Redraw();
    }

    protected override void Draw(SKCanvas canvas, Vector2 size)
    {
        var width = _barStep * BAR_SHARE;
        using var paint = new SKPaint { IsAntialias = true };
        for (var bar = 0; bar < _bars.Length; bar++)
        {
            var color = bar < PlayedBars ? _playedColor : Color;
            paint.ColorF = new SKColorF(color.R, color.G, color.B, color.A);
            var height = float.Lerp(width, size.Y * TALLEST_SHARE, _bars[bar]);
            canvas.DrawRoundRect(bar * _barStep, (size.Y - height) / 2, width, height, width / 2, width / 2, paint);
        }
    }
}
