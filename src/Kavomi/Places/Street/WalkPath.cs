using System.Numerics;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>A way for walkers or vehicles through the objects below it, with lanes side by side. They go round and come anew.</summary>
[Downloadable]
public sealed class WalkPath : CyclingBehaviour
{
    private const int MOST_LANES = 8, MOST_ON_A_LANE = 30;

    /// <summary>Who comes along, picked at random: templates with a <see cref="StreetMover"/>.</summary>
    [Optional] private SceneObject[] _templates = [];

    [Optional] private int _lanes = 1;
    [Optional] private float _laneDistance = 1;
    [Optional] private int _countOnLane = 3;

    /// <summary>The side of a crossing that lies on the way.</summary>
    [Optional] public SemaphoreMovementSide? Crossing { get; private set; }

    /// <summary>The point at which one waits for its lights.</summary>
    [Optional] public int StopPoint { get; private set; } = -1;

    public SpawnPoint[] SpawnPoints { get; private set; } = [];

    public Vector3[] Points { get; private set; } = [];

    /// <summary>All that are under way, whatever their lane.</summary>
    internal List<StreetMover> Movers { get; } = [];

    public float Length { get; private set; }

    /// <summary>Metres along the way at which one waits.</summary>
    public float StopDistance { get; private set; } = float.PositiveInfinity;

    /// <summary>Where somebody is who has gone so many metres, and where he looks.</summary>
    public (Vector3 Position, Vector3 Forward) GetPlace(float distance, int lane)
    {
        for (var i = 0; i + 1 < Points.Length; i++)
        {
            var way = Points[i + 1] - Points[i];
            var length = way.Length();
            if (distance > length && i + 2 < Points.Length)
            {
                distance -= length;
                continue;
            }

            var forward = length > 0 ? way / length : Vector3.UnitZ;
            var aside = Vector3.Cross(Vector3.UnitY, forward) * ((lane - (_lanes - 1) / 2f) * _laneDistance);
            return (Points[i] + forward * distance + aside, forward);
        }

        return (Transform.Position, Transform.Forward);
    }

    protected override void OnCreated()
    {
        Points = [.. Transform.Children.Select(point => point.Position)];
        for (var i = 0; i + 1 < Points.Length; i++)
        {
            if (i == StopPoint) StopDistance = Length;
            Length += Vector3.Distance(Points[i], Points[i + 1]);
        }

        _lanes = Math.Clamp(_lanes, 1, MOST_LANES);
        SpawnPoints = [.. Enumerable.Range(0, _lanes).Select(lane => new SpawnPoint(this, lane))];
    }

    protected override void Begin()
    {
        if (Movers.Count > 0 || _templates.Length == 0 || Length <= 0) return;

        var count = Math.Clamp(_countOnLane, 0, MOST_ON_A_LANE);
        for (var i = 0; i < _lanes * count; i++) Spawn(i / count, Length * (i % count + 0.5f * (i / count % 2)) / count);
    }

    protected override void OnUpdate()
    {
        foreach (var point in SpawnPoints) point.Step();
    }

    internal void Spawn(int lane, float distance)
    {
        if (_templates.Length == 0) return;

        var made = PlaceRandom.Pick(_templates).Copy(Transform);
        if (made.GetComponent<StreetMover>() is { } mover) mover.Join(new MovePath(this, lane), distance);
    }
}
