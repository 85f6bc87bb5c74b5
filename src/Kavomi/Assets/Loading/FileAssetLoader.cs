using Modules.AssetsManaging.LoadArgs;
using Ravura.Models.Common;
using Ravura.Results;

namespace Modules.AssetsManaging.Loaders;

/// <summary>For assets that are made of their record's main file, which is kept in the file cache.</summary>
/// <typeparam name="TFile">What the file must turn out to be: a text, a texture, a sound, a bundle.</typeparam>
public abstract class FileAssetLoader<TEntity, TArgs, TFile>(IStorageRavura ravura) : AssetLoader<TEntity, TArgs>
    where TEntity : class, IFilesAttachedEntity where TArgs : LoadArgsBase where TFile : class
{
    private static readonly TimeSpan PAUSE = TimeSpan.FromSeconds(1);

    /// <summary>What was read from the file.</summary>
    protected TFile Target { get; private set; } = null!;

    protected IStorageRavura Ravura { get; } = ravura;

    /// <summary>Whether nobody else holds what was read, so that it goes with a load that fails.</summary>
    protected virtual bool OwnsTarget => true;

    protected override async Task LoadAsset(TArgs args)
    {
        var (content, error) = await Download(args.CancellationToken);
        if (content is TFile file) Target = file;
        else (content as EngineObject)?.Destroy();

        if (IsCancellationRequested) OnCancelled();
        else if (Target is null) OnFailed(GetErrorResult(error ?? $"The file is no {typeof(TFile).Name}"));
        else await OnFileLoaded();
    }

    protected virtual async Task<(object? Content, string? Error)> Download(CancellationToken cancellationToken)
    {
        var result = await GetFile(cancellationToken);
        return (result.Object, result.ErrorMessage);
    }

    protected Task<GetAssetResult> GetFile(CancellationToken cancellationToken) =>
        AskForFile(() => Ravura.GetAssetAsync(Model, cacheFile: true, cancellationToken), result => result.IsLineDown, cancellationToken);

    /// <summary>Asks again while the line is down, if the load is to wait for it.</summary>
    protected async Task<T> AskForFile<T>(Func<Task<T>> ask, Func<T, bool> isLineDown, CancellationToken cancellationToken)
    {
        while (true)
        {
            var answer = await ask();
            if (!LoadArgs.WaitsForLine || !isLineDown(answer)) return answer;

            await Task.Delay(PAUSE, cancellationToken);
        }
    }

    protected virtual Task OnFileLoaded()
    {
        Complete();
        return Task.CompletedTask;
    }

    protected override void ReleaseResources()
    {
        if (OwnsTarget) (Target as EngineObject)?.Destroy();
    }
}
