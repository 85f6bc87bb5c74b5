using Extensions;
using Models;
using Ravura.Models.Common;
using IAsset = Modules.LevelManaging.Assets.IAsset;

namespace Modules.LevelManaging.Editing;

/// <summary>One request for the assets of some events, from its start until it is done, cancelled or overtaken.</summary>
internal sealed class EventLoad(Event[] events, EventLoadTracker tracker)
{
    private readonly CancellationTokenSource _cancellation = new();
    private readonly CancellationTokenSource _abandonment = new();
    private bool _isStopped;

    public Event[] Events => events;

    /// <summary>Those that were loaded before come first, then the others as they arrived.</summary>
    public List<IAsset> Assets { get; } = [];

    public List<IEntity> Failed { get; } = [];

    /// <summary>Stops downloads. Those of an overtaken load go on, since the newer one may wait for the same files.</summary>
    public CancellationToken Cancellation => _cancellation.Token;

    /// <summary>Cancelled too when a newer load has begun.</summary>
    public CancellationToken Abandonment => _abandonment.Token;

    public bool IsAbandoned => _abandonment.IsCancellationRequested;

    /// <summary>Whether nothing more is to be asked for. One that is not abandoned still ends with what has arrived.</summary>
    public bool IsStopped => _isStopped || IsAbandoned;

    public EventLoad Latest => tracker.Latest!;

    public bool IsGivenUp(IEntity model) => tracker.GivenUp.Exists(failed => failed.Compare(model));

    public void Add(IAsset asset)
    {
        if (!Assets.Exists(known => ReferenceEquals(known, asset))) Assets.Add(asset);
    }

    /// <summary>For a load that loses assets because somebody has all downloads cancelled.</summary>
    public void Stop() => _isStopped = true;

    public void Abandon() => _abandonment.Cancel();

    public void Cancel()
    {
        Abandon();
        _cancellation.Cancel();
    }
}

/// <summary>The editor and the level preview fill the same scene, so only the latest load of either may change it.</summary>
internal sealed class EventLoadTracker
{
    public EventLoad? Latest { get; private set; }

    /// <summary>What a running level preview has failed to load. Asking for it again would hold up the start of each event.</summary>
    public List<IEntity> GivenUp { get; } = [];

    public EventLoad Begin(Event[] events)
    {
        var (former, load) = (Latest, new EventLoad(events, this));
        Latest = load;
        former?.Abandon();
        return load;
    }
}
