using Extensions;
using Modules.AssetsManaging;
using Modules.AssetsManaging.LoadArgs;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.Common;
using IAsset = Modules.LevelManaging.Assets.IAsset;

namespace Modules.LevelManaging.Editing;

/// <summary>One change on its way into the target event.</summary>
internal sealed class EventChange(
    EventChanges changes, IAssetManager assetManager, NotUsedAssetsUnloader unloader, DbModelType? kind, IReadOnlyCollection<object> about)
{
    private readonly CancellationTokenSource _cancellation = new();
    private readonly TaskCompletionSource _ended = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private readonly List<IEntity> _needed = [];
    private readonly List<IAsset> _loaded = [];

    /// <summary>Null for a new arrangement of the same things. It takes no other change's place.</summary>
    public DbModelType? Kind => kind;

    /// <summary>Cancelled when the change is dropped or has failed.</summary>
    public CancellationToken Token => _cancellation.Token;

    public bool IsDropped { get; private set; }

    public Task Ended => _ended.Task;

    /// <summary>Ends when all is written that this change builds on. What was looked up before may have changed by then.</summary>
    public async Task WaitForTurn()
    {
        Token.ThrowIfCancellationRequested();
        while (changes.FindWhatComesFirst(this) is { } first) await first.WaitAsync(Token);
    }

    /// <summary>Until the change has ended, the record's asset does not leave the memory, nor do a character's bodies.</summary>
    public void Keep(IEntity model)
    {
        unloader.LockFromUnloading(model.GetModelType(), model.Id);
        _needed.Add(model);
    }

    /// <summary>The asset comes inactive, unless the scene shows it already.</summary>
    /// <exception cref="InvalidOperationException">It could not be loaded.</exception>
    public async Task<IAsset> Load<TEntity, TArgs>(TEntity model, TArgs args)
        where TEntity : class, IEntity where TArgs : LoadAssetArgs<TEntity>, new()
    {
        Token.ThrowIfCancellationRequested();
        Keep(model);
        var key = (model.GetModelType(), model.Id);

        // A second request for what is still loading would come after the first one has shown it, and hide it again.
        while (changes.Loads.TryGetValue(key, out var other)) await other.WaitAsync(Token);
        var known = Array.Find(assetManager.GetAllLoadedAssets(model.GetModelType()), asset => asset.Id == model.Id);
        if (known is { IsActive: true }) return known;

        var ended = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        changes.Loads.Add(key, ended.Task);
        try
        {
            (args.DeactivateOnLoad, args.CancellationToken) = (true, Token);
            var (asset, error) = await assetManager.LoadAsync(model, args);
            if (asset is not null && known is null) _loaded.Add(asset);
            Token.ThrowIfCancellationRequested();
            return asset ?? throw new InvalidOperationException(error ?? "Operation canceled");
        }
        finally
        {
            changes.Loads.Remove(key);
            ended.SetResult();
        }
    }

    public bool IsCoveredBy(DbModelType newerKind, IReadOnlyCollection<object> newerAbout) =>
        kind is { } own && PartOf(newerKind) == PartOf(own) && about.All(newerAbout.Contains);

    public void Drop()
    {
        IsDropped = true;
        _cancellation.Cancel();
        _ended.TrySetResult();
    }

    /// <summary>What was loaded for nothing leaves the memory again.</summary>
    public void End(bool isWritten)
    {
        try
        {
            foreach (var model in _needed) unloader.UnlockForUnloading(model.GetModelType(), model.Id);
            if (isWritten) return;

            _cancellation.Cancel();
            unloader.UnloadNotUsed(_loaded, changes.Target);
        }
        finally
        {
            _ended.TrySetResult();
        }
    }

    /// <summary>Several kinds of records can fill the same part of an event.</summary>
    private static DbModelType PartOf(DbModelType kind) => kind switch
    {
        DbModelType.CharacterSpawnPosition => DbModelType.SetLocation,
        DbModelType.UserSound or DbModelType.ExternalTrack => DbModelType.Song,
        DbModelType.VideoClip or DbModelType.SetLocationBackground => DbModelType.UserPhoto,
        _ => kind,
    };
}
