using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.LevelManaging.Editing.LevelManagement;

namespace Modules.LevelManaging.Editing;

/// <summary>
/// Carries out every change to the target event. A change first prepares: it fetches what it needs, beside the others and without touching
/// anything. Then it writes event and scene in one go. So one that fails or is dropped leaves both as they were.
/// </summary>
/// <remarks>
/// A newer change of the same kind drops the older one, and another target event drops them all. What builds on an earlier change is
/// written after it, and nothing is written while the scene of the event is being built.
/// </remarks>
internal sealed class EventChanges(IAssetManager assetManager, NotUsedAssetsUnloader unloader)
{
    /// <summary>Who is there, where they stand and what they do: each of these looks at what the one before has left.</summary>
    private static readonly DbModelType[] STAGING =
    [
        DbModelType.SetLocation, DbModelType.CharacterSpawnPosition, DbModelType.SpawnFormation, DbModelType.Character,
        DbModelType.BodyAnimation,
    ];

    private readonly List<EventChange> _underWay = [];

    /// <summary>What another target event has dropped, until that one's scene stands.</summary>
    private readonly List<DbModelType> _lost = [];

    private TaskCompletionSource? _sceneBuilding;

    public event Action<DbModelType, long>? Started;

    public event Action<DbModelType>? Written;

    /// <summary>The cast stands or moves in another way, though nobody has chosen anything else.</summary>
    public event Action? Arranged;

    /// <summary>Also, once its scene stands, for what was still under way when another event became the target.</summary>
    public event Action<DbModelType>? Failed;

    /// <summary>A newer one has taken its place, or nobody is left to get it.</summary>
    public event Action<DbModelType>? Dropped;

    /// <summary>Null until the first event is set.</summary>
    public Event? Target { get; private set; }

    /// <summary>The end of each load that a change waits for.</summary>
    public Dictionary<(DbModelType Type, long Id), Task> Loads { get; } = [];

    public bool IsAnyUnderWay => _underWay.Count > 0;

    public bool IsUnderWay(DbModelType kind) => _underWay.Exists(change => change.Kind == kind);

    /// <summary>Nothing is written until <see cref="OnSceneBuilt"/>.</summary>
    public void SetTarget(Event target)
    {
        if (target != Target) _lost.AddRange(_underWay.Select(change => change.Kind).OfType<DbModelType>());
        foreach (var change in target == Target ? [] : _underWay.ToArray()) Drop(change);
        Target = target;
        _sceneBuilding ??= new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
    }

    public void OnSceneBuilt()
    {
        _sceneBuilding?.SetResult();
        _sceneBuilding = null;
    }

    /// <summary>Whoever hears of it looks at the event anew, so its scene has to be there.</summary>
    public void ReportLost()
    {
        if (_sceneBuilding is not null) return;

        var lost = _lost.ToArray();
        _lost.Clear();
        foreach (var kind in lost) Guarded.RunAll(Failed, kind);
    }

    /// <param name="kind">What is changed.</param>
    /// <param name="id">The record that was chosen.</param>
    /// <param name="prepare">Gives what the other step needs.</param>
    /// <param name="write">Writes event and scene.</param>
    /// <param name="about">Whose it is, for kinds of which an event has several.</param>
    /// <returns>False when it has failed or was dropped. Ends inside the call when there is nothing to wait for.</returns>
    public async Task<bool> Run<T>(
        DbModelType kind, long id, Func<EventChange, Task<T>> prepare, Action<T> write, params IReadOnlyCollection<object> about)
    {
        var replaced = DropCovered(kind, about);
        var change = Begin(kind, about);
        ReportDropped(replaced);
        Guarded.Run(() => Started?.Invoke(kind, id));
        var isWritten = await Carry(change, prepare, write);
        if (_underWay.Remove(change)) Guarded.RunAll(isWritten ? Written : Failed, kind);
        change.End(isWritten);
        return isWritten;
    }

    /// <summary>For what needs nothing fetched.</summary>
    public Task<bool> Run(DbModelType kind, long id, Action write, params IReadOnlyCollection<object> about) =>
        Run(kind, id, _ => Task.FromResult(true), _ => write(), about);

    /// <summary>Changes how the cast stands and moves. Only <see cref="Arranged"/> and the caller tell of the end.</summary>
    public async Task<bool> Arrange<T>(Func<EventChange, Task<T>> prepare, Action<T> write)
    {
        var change = Begin(kind: null, about: []);
        var isWritten = await Carry(change, prepare, write);
        if (_underWay.Remove(change) && isWritten) Guarded.RunAll(Arranged);
        change.End(isWritten);
        return isWritten;
    }

    /// <summary>Drops the changes of a kind that are about nobody else.</summary>
    public void Drop(DbModelType kind, params IReadOnlyCollection<object> about) => ReportDropped(DropCovered(kind, about));

    /// <summary>Without a word, for nobody looks at the event any more.</summary>
    public void DropAll()
    {
        foreach (var change in _underWay.ToArray()) Drop(change);
        _lost.Clear();
        OnSceneBuilt();
    }

    /// <returns>Null when the change can be written now.</returns>
    public Task? FindWhatComesFirst(EventChange change) => _sceneBuilding?.Task
        ?? _underWay.TakeWhile(each => each != change).FirstOrDefault(earlier => BuildsOn(change.Kind, earlier.Kind))?.Ended;

    private static bool BuildsOn(DbModelType? kind, DbModelType? earlier) =>
        kind == DbModelType.Outfit ? earlier == DbModelType.Character : IsStaging(kind) && IsStaging(earlier);

    private static bool IsStaging(DbModelType? kind) => kind is null || STAGING.Contains(kind.Value);

    private static async Task<bool> Carry<T>(EventChange change, Func<EventChange, Task<T>> prepare, Action<T> write)
    {
        try
        {
            var prepared = await prepare(change);
            await change.WaitForTurn();
            write(prepared);
            return true;
        }
        catch (Exception exception)
        {
            if (!change.IsDropped) Log.Warning($"{change.Kind?.ToString() ?? "The cast"} could not be changed: {exception}");
            return false;
        }
    }

    private EventChange Begin(DbModelType? kind, IReadOnlyCollection<object> about)
    {
        var change = new EventChange(this, assetManager, unloader, kind, about);
        _underWay.Add(change);
        return change;
    }

    private List<EventChange> DropCovered(DbModelType kind, IReadOnlyCollection<object> about)
    {
        var covered = _underWay.FindAll(change => change.IsCoveredBy(kind, about));
        covered.ForEach(Drop);
        return covered;
    }

    private void ReportDropped(List<EventChange> dropped)
    {
        foreach (var kind in dropped.Select(change => change.Kind).OfType<DbModelType>()) Guarded.RunAll(Dropped, kind);
    }

    private void Drop(EventChange change)
    {
        _underWay.Remove(change);
        change.Drop();
    }
}
