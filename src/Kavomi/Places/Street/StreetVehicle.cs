namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>What drives on a street: it stops at red, and for those who still walk when it turns green.</summary>
public abstract class StreetVehicle : StreetMover
{
    protected override bool MustWait(SemaphoreMovementSide crossing) =>
        !crossing.ForwardMoveState && !crossing.ArrowMoveState || crossing.Flicker || crossing.IsPassersbiesMoving();
}
