/*
 * At the start, copies each template below this object and gives the copy's SpiralGenerator the
 * shared end points and a rotation that grows with its index.
 */
namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Fans several spirals out around the same two points.</summary>
[Downloadable]
public sealed class MultiSpiral : Component
{
    [Optional] private Transform? _targetStart;
    [Optional] private Transform? _targetEnd;
    [Optional] private float _rotationOffset;
    [Optional] private bool _autoCalculateCircle;

    /// <summary>Templates; each gives one spiral.</summary>
    [Optional] private SceneObject[] _spiralWithRotationArray = [];

    protected override void OnStarted()
    {
        // The division is in whole numbers: 5 templates give 72, and 7 give 51. The length check
        // keeps it from dividing by 0.
        if (_autoCalculateCircle && _spiralWithRotationArray.Length > 0) _rotationOffset = 360 / _spiralWithRotationArray.Length;
        for (var i = 0; i < _spiralWithRotationArray.Length; i++)
        {
            var copy = _spiralWithRotationArray[i].Copy(Transform);
            // A copy without a generator stays in the scene and still uses up its index, so the
            // fan keeps a gap there.
            if (copy.GetComponent<SpiralGenerator>() is not { } spiral) continue;

            (spiral.TargetStart, spiral.TargetEnd, spiral.RotationOffset) = (_targetStart, _targetEnd, _rotationOffset * i);
        }
    }
}
