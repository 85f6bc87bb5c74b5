/*
 * Compares the loudness of one channel with a threshold each frame and hands the emitter either
 * the beat colour and size or the normal ones, with nothing in between.
 */
using System.Numerics;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Gives new particles another colour and twice the size while one frequency of the music is loud.</summary>
[Downloadable]
public sealed class SpectrumPartStartColor : Component
{
    private static readonly Vector2 BEAT_SIZE = new(2), NORMAL_SIZE = new(1);

    [Optional] private ParticleSystem? _partEmitter;
    [Optional] private int _audioChannel = 3;
    [Optional] private float _audioSensibility = 0.1f;
    [Optional] private Color _beatColor = new(1, 0, 0);
    [Optional] private Color _normalColor = new(0.5f, 0.5f, 0.5f);

    private Color[] _beat = [], _normal = [];

    /// <summary>
    /// The emitter takes arrays, so both are built once here and merely swapped later; a colour
    /// changed after the start is not picked up.
    /// </summary>
    protected override void OnStarted() => (_beat, _normal) = ([_beatColor], [_normalColor]);

    protected override void OnUpdate()
    {
        if (_partEmitter == null) return;

        var isLoud = SpectrumKernel.GetLoudness(_audioChannel) >= _audioSensibility;
        (_partEmitter.StartColors, _partEmitter.StartSize) = isLoud ? (_beat, BEAT_SIZE) : (_normal, NORMAL_SIZE);
    }
}
