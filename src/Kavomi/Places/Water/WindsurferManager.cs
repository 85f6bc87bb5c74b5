using System.Numerics;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Keeps what swims on the waves: up quickly, down slowly. Other things move it along.</summary>
[Downloadable]
public sealed class WindsurferManager : Component
{
    private const float RISING = 1, SINKING = 0.25f;

    [Optional] private Transform[] _surfers = [];

    /// <summary>Where the water is asked for in the next frame; empty while the component is off.</summary>
    private Vector3[] _points = [];

    private Vector3[] _heights = [], _normals = [];

    protected override void OnStarted()
    {
        _heights = [.. _surfers.Select(surfer => surfer.Position)];
        _normals = new Vector3[_surfers.Length];
    }

    protected override void OnUpdate()
    {
        if (WaterSurface.Current is not { } water) return;

        if (_points.Length == 0) _points = new Vector3[_surfers.Length];
        water.SetPoints(GetHashCode(), _points);
        water.GetResults(GetHashCode(), _heights, _normals);
        for (var i = 0; i < _surfers.Length; i++)
        {
            if (_surfers[i] == null) continue;

            var position = _points[i] = _surfers[i].Position;
            position.Y += _heights[i].Y > position.Y ? RISING * Time.DeltaTime : -SINKING * Time.DeltaTime;
            _surfers[i].Position = position;
        }
    }

    protected override void OnDisabled()
    {
        WaterSurface.Current?.Forget(GetHashCode());
        _points = [];
    }
}
