/*
 * Spins the child named "reflektor" about its y axis at 450 degrees a second, one and a quarter
 * turns, and does nothing when there is no such child.
 */
using System.Numerics;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>A beacon whose reflector goes round.</summary>
[Downloadable]
public sealed class BeaconLight : Component
{
    private const float SPEED = 450;

    private Transform? _reflektor;
    private float _angle;

    protected override void OnCreated() => _reflektor = Transform.Find("reflektor");

    protected override void OnUpdate()
    {
        _angle += SPEED * Time.DeltaTime;
        if (_reflektor != null) _reflektor.LocalEulerAngles = new Vector3(0, _angle, 0);
    }
}
