/*
 * Takes its child objects, in their order, as route points at creation, and warns when there are
 * none; CCVehicle reads them.
 */
namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>A way through the objects below it.</summary>
[Downloadable]
public sealed class CCRoute : Component
{
    public Transform[] RoutePoints { get; private set; } = [];

    protected override void OnCreated()
    {
        RoutePoints = [.. Transform.Children];
        if (RoutePoints.Length == 0) Log.Warning(" <color=yellow> no route points! </color>");
    }
}
