using Ravura.Models.Common;
using Ravura.Results;

namespace Ravura.Files;

/// <summary>
/// Hands out files of entities. Whoever asks for a file that is on its way waits for it together with the first who asked, and
/// gets the same result object; only a thumbnail is read again for each, since every view destroys the one that it shows.
/// </summary>
internal sealed class EntityFileDownloadManager(AssetLoader loader)
{
    private readonly Dictionary<FileKey, AssetLoadingJob> _runningJobs = [];

    public async Task<FileResult> Download(DownloadReq req, CancellationToken cancellationToken)
    {
        if (req.FileInfo.State == FileState.ShouldBeCopiedFromSource) req = GetModelToDownload(req);
        if (Validate(req) is { } failure) return req.Failed(failure);

        var key = new FileKey(req);
        while (true)
        {
            var job = FindOrStartJob(key, req, cancellationToken, out var isNew);
            if (isNew) return await job.Result;

            var result = await job.Result.WaitAsync(cancellationToken);
            // Whoever started the job may have given up; that must not stop the others.
            if (!result.IsRequestCanceled && !IsThumbnailTexture(req, result)) return result;
        }
    }

    public void CancelAllLoadings()
    {
        AssetLoadingJob[] jobs;
        lock (_runningJobs)
        {
            jobs = [.. _runningJobs.Values];
            _runningJobs.Clear();
        }
        foreach (var job in jobs) job.Cancel();
    }

    private static bool IsThumbnailTexture(DownloadReq req, FileResult result) =>
        req.FileInfo.FileType == FileType.Thumbnail && result is GetAssetResult { Object: Engine.Texture };

    private AssetLoadingJob FindOrStartJob(FileKey key, DownloadReq req, CancellationToken token, out bool isNew)
    {
        AssetLoadingJob? job;
        lock (_runningJobs)
        {
            isNew = !_runningJobs.TryGetValue(key, out job) || job.Result.IsCompleted;
            if (isNew) _runningJobs[key] = job = new AssetLoadingJob(req);
        }
        if (isNew) _ = ExecuteJob(key, job!, token);
        return job!;
    }

    private async Task ExecuteJob(FileKey key, AssetLoadingJob job, CancellationToken token)
    {
        await job.Run(loader, token);
        lock (_runningJobs)
            if (_runningJobs.GetValueOrDefault(key) == job) _runningJobs.Remove(key);
    }

    /// <summary>The server will copy the file from another entity: until then it is that entity's file.</summary>
    private static DownloadReq GetModelToDownload(DownloadReq req)
    {
        var (file, source) = (req.FileInfo, req.FileInfo.Source.CopyFrom);
        var original = new FileInfo(file.FileType, source.Version, file.Extension, file.Resolution);
        original.TagAsSyncedWithServer();
        var owner = (IFilesAttachedEntity)Activator.CreateInstance(req.Model.GetType())!;
        (owner.Id, owner.Files) = (source.Id, [original]);
        return req with { Model = owner, FileInfo = original };
    }

    private static string? Validate(DownloadReq req)
    {
        var (model, wanted) = (req.Model, req.FileInfo);
        var file = model.Files?.Find(file => file.FileType == wanted.FileType && file.Resolution == wanted.Resolution);
        if (file is null) return $"{model.GetType().Name} {model.Id} has no file info for target file";

        return file.State == FileState.SyncedWithServer && string.IsNullOrEmpty(file.Version)
            ? $"{model.GetType().Name} {model.Id} has no empty or null version. Version must be provided"
            : null;
    }

    /// <summary>All that makes two requests ask for the same thing.</summary>
    private sealed record FileKey(
        Type ModelType, long ModelId, FileType FileType, Resolution? Resolution, FileExtension Extension, string? FilePath, string? Version,
        bool PrefetchOnly)
    {
        public FileKey(DownloadReq req) : this(
            req.Model.GetType(), req.Model.Id, req.FileInfo.FileType, req.FileInfo.Resolution, req.FileInfo.Extension,
            req.FileInfo.FilePath,
            req.FileInfo.Version, req.PrefetchOnly)
        {
        }
    }

    /// <summary>One file on its way. It is cancelled with the caller who started it.</summary>
    private sealed class AssetLoadingJob(DownloadReq req)
    {
        private readonly CancellationTokenSource _cancellation = new();
        private readonly TaskCompletionSource<FileResult> _result = new();

        public Task<FileResult> Result => _result.Task;

        public async Task Run(AssetLoader loader, CancellationToken callerToken)
        {
            await using var registration = callerToken.Register(Cancel);
            try
            {
                _result.TrySetResult(await loader.LoadAsync(req, _cancellation.Token));
            }
            catch (Exception e)
            {
                _result.TrySetResult(req.Failed(e));
            }
        }

        /// <summary>The waiting ones hear of it at once, even if the work needs a while to stop.</summary>
        public void Cancel()
        {
            if (_result.TrySetResult(req.Cancelled())) _cancellation.Cancel();
        }
    }
}
