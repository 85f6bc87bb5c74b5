/*
 * Keeps the list of loaded assets and sees to it that a record being loaded is not loaded a second
 * time alongside. Load reuses a loaded asset, joins a load in progress or starts a new one through
 * the kind's profile. The successful ways meet in Complete, which loads dependencies, sets the
 * asset active or inactive and calls back. Each new load has a LoadingEntityEntry, which carries
 * its cancellation and tells those who joined how it ended.
 */
using Extensions;
using Modules.AssetsManaging.LoadArgs;
using Modules.AssetsManaging.Loaders;
using Modules.KavomiUMA.ViewManagement;
using Modules.LevelManaging.Assets;
using Ravura.Models.Common;
using IAsset = Modules.LevelManaging.Assets.IAsset;

namespace Modules.AssetsManaging;

public sealed class AssetManager(AssetServicesProvider assetServicesProvider, CharacterViewContainer characterViewContainer) : IAssetManager
{
    /// <summary>
    /// How long a request waits for a load that another began. Running out ends the wait, not the
    /// load.
    /// </summary>
    private static readonly TimeSpan PATIENCE = TimeSpan.FromSeconds(10);

    private readonly List<IAsset> _loadedAssets = [];
    /// <summary>
    /// Keyed by kind and id, since ids of different kinds may coincide.
    /// </summary>
    private readonly Dictionary<(DbModelType, long), LoadingEntityEntry> _loadingEntities = [];

    public event Action<DbModelType, long>? StartUpdatingAsset;

    public event Action<DbModelType, long>? StopUpdatingAsset;

    public event Action<IEntity>? AssetLoaded;

    public event Action<IEntity>? AssetLoadingCancelled;

    public event Action<IEntity>? AssetUnloaded;

    public IReadOnlyCollection<DbModelType> AssetTypes => assetServicesProvider.SupportedTypes;

    /// <summary>
    /// While set, new loads are given it in their arguments, and requests that join a load wait
    /// without limit and try again after a failure.
    /// </summary>
    public bool WaitsForLine { get; set; }

    /// <summary>
    /// Goes by kind and id alone, whereas Load reuses an asset only if Compare accepts its record
    /// too.
    /// </summary>
    public bool IsAssetLoaded(IEntity entity) =>
        _loadedAssets.Exists(asset => asset.AssetType == entity.GetModelType() && asset.Id == entity.Id);

    /// <summary>
    /// An entry is removed before dependencies are loaded, so an asset that still waits for them is
    /// not counted by its own entry.
    /// </summary>
    public bool IsLoadingAssets() => _loadingEntities.Count > 0;

    public bool IsLoadingAssetsOfType(DbModelType assetType) => _loadingEntities.Keys.Any(key => key.Item1 == assetType);

    /// <summary>
    /// The outfit has to match as well; null matches only a character without one.
    /// </summary>
    public bool IsCharacterLoaded(long characterId, long? outfitId) =>
        _loadedAssets.OfType<ICharacterAsset>().Any(character => character.Id == characterId && character.OutfitId == outfitId);

    public bool IsCharacterMeshReady(long characterId, long? outfitId) => characterViewContainer.HasPreparedView(characterId, outfitId);

    public T[] GetActiveAssets<T>() => [.. _loadedAssets.Where(asset => asset.IsActive).OfType<T>()];

    public T? GetActiveAssetOfType<T>(long id) where T : class, IAsset => GetActiveAssets<T>().FirstOrDefault(asset => asset.Id == id);

    public IAsset[] GetAllActiveAssets() => GetActiveAssets<IAsset>();

    /// <summary>
    /// A copy, as with the other getters, so callers may unload assets while they walk through it.
    /// </summary>
    public IAsset[] GetAllLoadedAssets() => [.. _loadedAssets];

    public IAsset[] GetAllLoadedAssets(DbModelType assetType) => [.. _loadedAssets.Where(asset => asset.AssetType == assetType)];

    public T[] GetAllLoadedAssets<T>() => [.. _loadedAssets.OfType<T>()];

    public void Load<TEntity, TArgs>(
        TEntity modelData, TArgs? args, Action<IAsset>? onCompleted = null, Action<string>? onFailed = null, Action? onCancelled = null)
        where TEntity : class, IEntity where TArgs : LoadAssetArgs<TEntity>, new()
    {
        StartUpdatingAsset?.Invoke(modelData.GetModelType(), modelData.Id);
        args ??= assetServicesProvider.GetProfile<TEntity, TArgs>().GetDefaultLoadArgs();
        // The loaded list is searched first. Otherwise a load under the same key is joined, and
        // only without one does a new load begin.
        if (FindLoaded(modelData) is { } loaded) Complete(modelData, args, loaded, onCompleted, onFailed, onCancelled);
        else if (_loadingEntities.TryGetValue(KeyOf(modelData), out var entry))
            WaitFor(entry, modelData, args, onCompleted, onFailed, onCancelled);
        else LoadNew(modelData, args, onCompleted, onFailed, onCancelled);
    }

    public void Load(IEntity modelData, Action<IAsset>? onCompleted = null, Action<string>? onFailed = null, Action? onCancelled = null) =>
        assetServicesProvider.GetProfile(modelData.GetModelType()).Load(this, modelData, onCompleted, onFailed, onCancelled);

    public void Unload(IAsset target, Action? onCompleted = null)
    {
        target.SetActive(false);
        var unloader = assetServicesProvider.GeAssetUnloader(target.AssetType);
        // The asset is already hidden and gets to prepare before its unloader takes it apart.
        target.PrepareForUnloading();
        unloader.Unload(target, null);
        // Compared by reference, because a second asset of the same record may be loaded and has
        // to stay. It leaves the list before the callbacks, which thus no longer find it.
        _loadedAssets.RemoveAll(asset => ReferenceEquals(asset, target));
        onCompleted?.Invoke();
        AssetUnloaded?.Invoke(target.Entity);
    }

    public void Unload(IEntity entity, Action? onCompleted = null)
    {
        if (FindLoaded(entity) is { } asset) Unload(asset, onCompleted);
        else onCompleted?.Invoke();
    }

    public void UnloadAll(DbModelType target, IAsset[]? targetExceptions = null)
    {
        // Exceptions count by id here: another asset of this kind with the same id is kept too.
        // UnloadAllExceptFor keeps the very objects it is given.
        var kept = (targetExceptions ?? []).Where(asset => asset.AssetType == target).Select(asset => asset.Id).ToHashSet();
        UnloadEach(asset => asset.AssetType == target && !kept.Contains(asset.Id));
    }

    public void UnloadAllExceptFor(ICollection<IAsset> targetExceptions) =>
        UnloadEach(asset => !targetExceptions.Any(other => ReferenceEquals(other, asset)));

    public void UnloadAll()
    {
        // The kinds are copied first, since unloading shortens the list they are read from.
        foreach (var kind in _loadedAssets.Select(asset => asset.AssetType).Distinct().ToArray()) UnloadAll(kind);
    }

    public void CancelLoadingCurrentAssets()
    {
        var entries = _loadingEntities.Values.ToArray();
        // Emptied before anything is cancelled, so that a callback which asks for the same record
        // starts a new load instead of joining a cancelled one.
        _loadingEntities.Clear();
        foreach (var entry in entries)
        {
            entry.CancelLoading();
            AssetLoadingCancelled?.Invoke(entry.Entity);
        }
    }

    public void DeactivateAllExceptFor(IAsset[]? targetExceptions)
    {
        foreach (var asset in GetAllActiveAssets())
        {
            if (targetExceptions?.Any(other => ReferenceEquals(other, asset)) != true) asset.SetActive(false);
        }
    }

    public void DeactivateAll()
    {
        foreach (var asset in GetAllLoadedAssets()) asset.SetActive(false);
    }

    private static (DbModelType, long) KeyOf(IEntity entity) => (entity.GetModelType(), entity.Id);

    /// <summary>One that is not shown goes first, so that a record can be there twice.</summary>
    private IAsset? FindLoaded(IEntity entity) =>
        _loadedAssets.Where(asset => asset.AssetType == entity.GetModelType() && asset.Entity.Compare(entity))
            .MinBy(asset => asset.IsActive);

    private void UnloadEach(Func<IAsset, bool> condition)
    {
        // Unload removes from the list, which must not change while it is walked through.
        foreach (var asset in _loadedAssets.Where(condition).ToArray()) Unload(asset);
    }

    private void LoadNew<TEntity, TArgs>(
        TEntity model, TArgs args, Action<IAsset>? onCompleted, Action<string>? onFailed, Action? onCancelled)
        where TEntity : class, IEntity where TArgs : LoadAssetArgs<TEntity>, new()
    {
        // Links the caller's token with the entry's own, so that either the caller or
        // CancelLoadingCurrentAssets can stop the load.
        var entry = new LoadingEntityEntry(model, args.CancellationToken);
        _loadingEntities.Add(KeyOf(model), entry);
        (args.CancellationToken, args.WaitsForLine) = (entry.CancellationToken, WaitsForLine);
        // Not awaited: the loader reports through the three callbacks. The entry is registered
        // beforehand, since a load may end within this very call.
        _ = assetServicesProvider.GetProfile<TEntity, TArgs>().GetAssetLoader().Load(model, args, OnLoaded, OnFailed, OnCancelled);

        void OnLoaded(AssetResult result)
        {
            // Added before the entry ends, so that those who wait for it find the asset.
            _loadedAssets.Add(result.Asset!);
            End(entry, LoadOutcome.Completed, () =>
            {
                Complete(model, args, result.Asset!, onCompleted, onFailed, onCancelled);
                AssetLoaded?.Invoke(model);
            });
        }

        void OnFailed(AssetResult result) => End(entry, LoadOutcome.Failed, () => onFailed?.Invoke(result.ErrorMessage!));

        void OnCancelled() => End(entry, LoadOutcome.Cancelled, () =>
        {
            AssetLoadingCancelled?.Invoke(model);
            onCancelled?.Invoke();
        });
    }

    /// <summary>Those who waited hear of it after the one who began the load, so that the newest request decides what is shown.</summary>
    private void End(LoadingEntityEntry entry, LoadOutcome outcome, Action report)
    {
        // A newer load of the same record may have begun after this one was cancelled; its entry stays.
        if (_loadingEntities.GetValueOrDefault(KeyOf(entry.Entity)) == entry) _loadingEntities.Remove(KeyOf(entry.Entity));
        // Comes before the report, so a caller who cancels inside or after the callback no longer
        // cancels this entry's token.
        entry.Dispose();
        try
        {
            report();
        }
        finally
        {
            // In a finally, so that an exception from a caller's callback does not leave the
            // others waiting.
            entry.End(outcome);
        }
    }

    /// <summary>A film waits as long as it takes, and tries what somebody else has failed to load before the film began.</summary>
    private async void WaitFor<TEntity, TArgs>(
        LoadingEntityEntry entry, TEntity model, TArgs args, Action<IAsset>? onCompleted, Action<string>? onFailed, Action? onCancelled)
        where TEntity : class, IEntity where TArgs : LoadAssetArgs<TEntity>, new()
    {
        var name = $"Asset [{model.Id} {model.GetModelType()}]";
        var patience = WaitsForLine ? Timeout.InfiniteTimeSpan : PATIENCE;
        // The order of cases matters. A loaded asset is used however the wait ended, provided it
        // ended in time; then a general cancellation, then a failure. What remains is mainly a
        // first caller who cancelled alone: if A starts a load, B joins and A cancels, B begins it
        // anew. Of several who waited, the first to get here starts the load and the others join
        // that one.
        if (await Task.WhenAny(entry.Outcome, Task.Delay(patience)) != entry.Outcome) onFailed?.Invoke(name + " loading timeout.");
        else if (FindLoaded(model) is { } loaded) Complete(model, args, loaded, onCompleted, onFailed, onCancelled);
        else if (entry.IsCancelledForAll) onCancelled?.Invoke();
        else if (!WaitsForLine && await entry.Outcome == LoadOutcome.Failed) onFailed?.Invoke(name + " could not be loaded.");
        else Load(model, args, onCompleted, onFailed, onCancelled);
    }

    private void Complete<TEntity, TArgs>(
        TEntity model, TArgs args, IAsset asset, Action<IAsset>? onCompleted, Action<string>? onFailed, Action? onCancelled)
        where TEntity : class, IEntity where TArgs : LoadAssetArgs<TEntity>, new()
    {
        // Also runs for an asset that was already loaded, since this request's arguments may ask
        // for other dependencies than the last one's.
        var dependencies = assetServicesProvider.GetProfile<TEntity, TArgs>().GetDependencyLoader();
        if (dependencies.HasDependenciesToLoad(asset, args)) dependencies.Load(model, args, asset, Finish, Fail, onCancelled);
        else Finish();

        void Finish()
        {
            // Checked here because dependencies may have taken time, and because a request that
            // joined a load has not had its token looked at until now. The asset stays loaded,
            // with its active state untouched.
            if (args.CancellationToken.IsCancellationRequested)
            {
                onCancelled?.Invoke();
                return;
            }

            // Set before onCompleted, so the caller receives the asset in its final state and may
            // still change it.
            asset.SetActive(!args.DeactivateOnLoad);
            onCompleted?.Invoke(asset);
            StopUpdatingAsset?.Invoke(asset.AssetType, asset.Id);
        }

        void Fail(string message)
        {
            Log.Error(message);
            onFailed?.Invoke(message);
        }
    }
}

/// <summary>
/// Failed is the one value that those who wait compare with; a completed load they recognise by the
/// asset in the list.
/// </summary>
internal enum LoadOutcome
{
    Completed,
    Failed,
    Cancelled,
}

/// <summary>A load in progress, with a cancellation of its own.</summary>
internal sealed class LoadingEntityEntry(IEntity entity, CancellationToken cancellationToken) : IDisposable
{
    private readonly CancellationTokenSource _cancellationTokenSource = CancellationTokenSource.CreateLinkedTokenSource(cancellationToken);
    private readonly TaskCompletionSource<LoadOutcome> _outcome = new();

    public IEntity Entity { get; } = entity;

    public CancellationToken CancellationToken => _cancellationTokenSource.Token;

    public Task<LoadOutcome> Outcome => _outcome.Task;

    /// <summary>Those who wait for the load are not to begin it anew, as they do when only its first caller cancels.</summary>
    public bool IsCancelledForAll { get; private set; }

    public void CancelLoading()
    {
        // Set before cancelling, because Cancel may run the load's callbacks at once, and those
        // who wait then read this flag.
        IsCancelledForAll = true;
        _cancellationTokenSource.Cancel();
    }

    /// <summary>From now on the caller's token no longer reaches what was loaded.</summary>
    public void Dispose() => _cancellationTokenSource.Dispose();

    /// <summary>
    /// The first outcome stands; a later one is ignored without an exception.
    /// </summary>
    public void End(LoadOutcome outcome) => _outcome.TrySetResult(outcome);
}
