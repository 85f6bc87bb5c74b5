namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>The beginning of a lane, where those who are asked for come in one after the other.</summary>
public sealed class SpawnPoint(WalkPath path, int lane)
{
    private const float FREE_METRES = 3;

    private readonly Queue<MovePathParams> _spawnQuery = new();

    public void AddToSpawnQuery(MovePathParams movePathParams) => _spawnQuery.Enqueue(movePathParams);

    internal void Step()
    {
        if (_spawnQuery.Count == 0) return;

        foreach (var mover in path.Movers)
        {
            if (mover.Enabled && mover.MovePath?.W == lane && mover.Distance < FREE_METRES) return;
        }

        path.Spawn(lane, _spawnQuery.Dequeue().Distance);
    }
}

/// <summary>What is known of somebody who is to come; by default he begins at the start of the way.</summary>
public sealed record MovePathParams(float Distance = 0);

/// <summary>Which lane of which way somebody is on.</summary>
public sealed record MovePath(WalkPath WalkPath, int W);
