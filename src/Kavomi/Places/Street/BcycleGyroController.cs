using System.Numerics;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>A bicycle, which sways a little as it goes.</summary>
[Downloadable]
public sealed class BcycleGyroController : StreetVehicle
{
    private const float SWAY = 4;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // While time stands still, nothing sets it upright again.
        if (Time.DeltaTime > 0) Transform.Rotate(new Vector3(0, 0, MathF.Sin(Distance) * SWAY * MathF.Min(CurrentSpeed, 1)));
    }
}
