using System.Numerics;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Flies straight on until it is far from where it started.</summary>
[Downloadable]
public sealed class HCVehicle : Component
{
    /// <summary>Metres a second.</summary>
    [Optional] private float _carSpeed = 5;

    /// <summary>Metres along x or z after which it is gone.</summary>
    [Optional] private float _carLife = 900;

    private HCTraffic? _hcTrafficLinked;
    private Vector3 _startPosition;

    internal void Link(HCTraffic traffic, float speedVariation)
    {
        _hcTrafficLinked = traffic;
        _carSpeed += speedVariation;
    }

    protected override void OnStarted() => _startPosition = Transform.Position;

    protected override void OnUpdate()
    {
        Transform.LocalPosition += Transform.Forward * (_carSpeed * Time.DeltaTime);
        var way = Vector3.Abs(Transform.Position - _startPosition);
        if (way.X <= _carLife && way.Z <= _carLife) return;

        if (_hcTrafficLinked != null) _hcTrafficLinked.VehicleCount--;
        SceneObject.Destroy();
    }
}
