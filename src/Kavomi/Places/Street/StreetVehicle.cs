namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>What drives on a street: it stops at red and for those who walk.</summary>
public abstract class StreetVehicle : StreetMover
{
    protected override bool MustWait(SemaphoreMovementSide crossing) =>
        !crossing.ForwardMoveState && !crossing.ArrowMoveState || crossing.Flicker || crossing.IsPassersbiesMoving() && crossing.PeopleMoveState;
}
