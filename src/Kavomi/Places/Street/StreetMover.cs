using System.Numerics;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Somebody who follows a lane, keeps his distance and waits where he has to.</summary>
public abstract class StreetMover : Component
{
    private const float ACCELERATION = 2.5f;

    /// <summary>Metres a second.</summary>
    [Optional] private float _speed = 1.2f;

    /// <summary>Metres from the one in front, from middle to middle.</summary>
    [Optional] private float _gap = 1;

    public MovePath? MovePath { get; private set; }

    /// <summary>Metres along the way.</summary>
    public float Distance { get; private set; }

    public float CurrentSpeed { get; private set; }

    /// <summary>Between the start and the end of a crossing.</summary>
    public bool InsideSemaphore { get; set; }

    internal void Join(MovePath path, float distance)
    {
        (MovePath, Distance) = (path, distance);
        path.WalkPath.Movers.Add(this);
        Place();
    }

    protected abstract bool MustWait(SemaphoreMovementSide crossing);

    protected override void OnUpdate()
    {
        if (MovePath is not { WalkPath: { } path } || Time.DeltaTime <= 0) return;

        // However long the frame, nobody goes through the one in front or over the line.
        var free = GetFreeWay(path);
        var wanted = MathF.Min(_speed, MathF.Sqrt(2 * ACCELERATION * free));
        CurrentSpeed = wanted < CurrentSpeed ? wanted : MathF.Min(wanted, CurrentSpeed + ACCELERATION * Time.DeltaTime);
        Distance += MathF.Min(CurrentSpeed * Time.DeltaTime, free);
        if (Distance >= path.Length) Distance -= path.Length;
        Place();
    }

    protected override void OnDestroyed() => MovePath?.WalkPath.Movers.Remove(this);

    private float GetFreeWay(WalkPath path)
    {
        var free = float.PositiveInfinity;
        var toStop = path.StopDistance - Distance;
        if (toStop >= 0 && path.Crossing is { } crossing && crossing != null && MustWait(crossing)) free = toStop;
        foreach (var other in path.Movers)
        {
            if (ReferenceEquals(other, this) || other.MovePath!.W != MovePath!.W || !other.Enabled) continue;

            var ahead = other.Distance - Distance;
            if (ahead < 0) ahead += path.Length;
            free = MathF.Min(free, MathF.Max(ahead - _gap, 0));
        }

        return free;
    }

    private void Place()
    {
        var (position, forward) = MovePath!.WalkPath.GetPlace(Distance, MovePath.W);
        Transform.Position = position;
        Transform.Rotation = Rotations.LookAlong(forward, Vector3.UnitY);
    }
}
