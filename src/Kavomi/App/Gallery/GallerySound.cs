/*
 * Plays a sample song and draws sound in two ways, as a wave and as a spectrum. Both drawings work
 * alike: OnUpdate copies the source's current data into an array that is kept and used again, then
 * asks for a redraw, and Draw only reads what was stored. Each component has its own reference to
 * an AudioSource, so they show the song only when they are given the same one.
 */
using System.Numerics;
using Engine.Files;
using SkiaSharp;

namespace Kavomi.Gallery;

/// <summary>Plays a song of the sample world.</summary>
public sealed class GallerySong : Component
{
    [Expected] private AudioSource _source = null!;
    [Optional] private int _number = 1;

    public void PlayOrPause()
    {
        if (_source.IsPlaying) _source.Pause();
        else _source.Play();
    }

    protected override async void OnEnabled()
    {
        var path = ContentFolder.PathOf($"files/Song/{_number}/MainFile.ogg");
        // Reading on another thread keeps the frames running. When the component is enabled again
        // the clip is kept and just played.
        _source.Clip ??= await Task.Run(() => AudioClip.Read(path));
        _source.Loop = true;
        _source.Play();
    }
}

/// <summary>Draws the latest moment of a source's sound as a line.</summary>
public sealed class GalleryWave : Graphic
{
    [Expected] private AudioSource _source = null!;

    private readonly float[] _values = new float[1024];

    protected override void OnUpdate()
    {
        _source.GetSamples(_values, 0);
        Redraw();
    }

    protected override void Draw(SKCanvas canvas, Vector2 size)
    {
        using var line = new SKPaint
        {
            IsAntialias = true, Color = ShownColor, Style = SKPaintStyle.Stroke, StrokeWidth = 5, StrokeJoin = SKStrokeJoin.Round,
        };
        using var path = new SKPathBuilder();
        path.MoveTo(0, size.Y / 2);
        // Every fourth of the 1024 samples gives 256 points. A sample of 0.1 lies 12% of the
        // height above the middle; from 0.4 on the line stops 2% short of the edge.
        for (var i = 0; i < _values.Length; i += 4)
            path.LineTo(size.X * i / _values.Length, size.Y * (0.5f - Math.Clamp(_values[i] * 1.2f, -0.48f, 0.48f)));
        using var wave = path.Detach();
        canvas.DrawPath(wave, line);
    }
}

/// <summary>Draws how loud a source's tones are, from low to high; bars fall slowly.</summary>
public sealed class GallerySpectrum : Graphic
{
    private const int BARS = 40;
    private const float LOWEST = 2, HIGHEST = 500, FALL_PER_SECOND = 1.4f;

    [Expected] private AudioSource _source = null!;

    private readonly float[] _bins = new float[1024];
    private readonly float[] _heights = new float[BARS];

    protected override void OnUpdate()
    {
        _source.GetSpectrum(_bins, 0, SpectrumWindow.BlackmanHarris);
        for (var bar = 0; bar < BARS; bar++)
        {
            // The last bin is included because neighbouring low bars can begin in the same one:
            // bars 0 and 1 both start at bin 2. Without the + 1 that range would be empty and Max
            // would throw.
            var loudness = _bins[BinOf(bar)..(BinOf(bar + 1) + 1)].Max();
            // Three powers of ten fill the height: 1 gives a full bar, about 0.03 half a bar,
            // 0.001 and less nothing. The tiny addend keeps silence from becoming the logarithm of
            // zero.
            var height = Math.Clamp(1 + MathF.Log10(loudness + 1e-6f) / 3, 0, 1);
            // A bar rises at once but sinks by at most 1.4 of its full height per second, so a
            // full one takes about 0.7 seconds to empty.
            _heights[bar] = Math.Max(height, _heights[bar] - FALL_PER_SECOND * Time.DeltaTime);
        }
        Redraw();
    }

    protected override void Draw(SKCanvas canvas, Vector2 size)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = ShownColor };
        var width = size.X / BARS;
        for (var bar = 0; bar < BARS; bar++)
        {
            // The least height equals the drawn width, so a silent bar is still seen as a round
            // dot.
            var height = Math.Max(width * 0.6f, size.Y * _heights[bar]);
            canvas.DrawRoundRect(bar * width + width * 0.2f, size.Y - height, width * 0.6f, height, width * 0.3f, width * 0.3f, paint);
        }
    }

    /// <summary>Each bar covers the same part of an octave, as ears do.</summary>
    private static int BinOf(int bar) => (int)(LOWEST * MathF.Pow(HIGHEST / LOWEST, (float)bar / BARS));
}
