/*
 * Sets an object to a fixed size in every frame in which one channel reaches the threshold, and
 * otherwise eases it back to the size it had at the start.
 */
using System.Numerics;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Jumps to another size with one frequency of the music and eases back.</summary>
[Downloadable]
public sealed class SpectrumSize : Component
{
    [Optional] private SceneObject? _theObject;
    [Optional] private int _audioChannel = 4;
    [Optional] private float _audioSensibility = 0.15f;
    [Optional] private float _scaleFactorX = 4;
    [Optional] private float _scaleFactorY = 4;
    [Optional] private float _scaleFactorZ = 4;
    [Optional] private float _lerpTime = 5;

    private Vector3 _oldLocalScale;

    protected override void OnStarted() => _oldLocalScale = _theObject?.Transform.LocalScale ?? Vector3.One;

    protected override void OnUpdate()
    {
        if (_theObject == null) return;

        var transform = _theObject.Transform;
        // A frame of 0.02 s covers 5 * 0.02 = 0.1 of the way back at the default speed; the clamp
        // stops a long frame at the old size instead of beyond it.
        transform.LocalScale = SpectrumKernel.GetLoudness(_audioChannel) >= _audioSensibility
            ? new Vector3(_scaleFactorX, _scaleFactorY, _scaleFactorZ)
            : Vector3.Lerp(transform.LocalScale, _oldLocalScale, Math.Clamp(_lerpTime * Time.DeltaTime, 0, 1));
    }
}
