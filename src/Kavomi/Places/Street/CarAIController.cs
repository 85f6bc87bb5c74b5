using System.Numerics;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>A car whose wheels, the children named "Wheel", turn as far as it drives.</summary>
[Downloadable]
public sealed class CarAIController : StreetVehicle
{
    [Optional] private float _wheelRadius = 0.3f;

    private Transform[] _wheels = [];

    protected override void OnCreated() => _wheels = [.. Transform.Children.Where(child => child.Name.StartsWith("Wheel"))];

    protected override void OnUpdate()
    {
        base.OnUpdate();
        foreach (var wheel in _wheels) wheel.LocalEulerAngles = new Vector3(float.RadiansToDegrees(Distance / _wheelRadius) % 360, 0, 0);
    }
}
