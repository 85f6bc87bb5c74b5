/*
 * Sets the emitter's forward speed each frame, to the full velocity from the threshold upwards and
 * to 0 below it, without easing; with no emitter it does nothing.
 */
namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Drives particles forward while one frequency of the music is loud.</summary>
[Downloadable]
public sealed class SpectrumPartVelZ : Component
{
    [Optional] private ParticleSystem? _partEmitter;
    [Optional] private int _audioChannel = 3;
    [Optional] private float _audioSensibility = 0.1f;
    [Optional] private float _particleVelocity = 50;

    protected override void OnUpdate()
    {
        if (_partEmitter != null)
            _partEmitter.ForwardSpeed = SpectrumKernel.GetLoudness(_audioChannel) >= _audioSensibility ? _particleVelocity : 0;
    }
}
