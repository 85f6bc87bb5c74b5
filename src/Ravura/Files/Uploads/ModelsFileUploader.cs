using Engine;
using Ravura.Models.Common;
using Ravura.Results;

namespace Ravura.Files;

/// <summary>
/// Uploads the new files of a model before the model is saved. A file that is on its way already is waited for, not sent twice.
/// </summary>
internal sealed class ModelsFileUploader(IAssetService assetService)
{
    // By reference: two files that are equal can still have different content. The state alone would not do, since it stays
    // "uploading" when an upload fails.
    private readonly Dictionary<FileInfo, Task<Result>> _liveUploads = new(ReferenceEqualityComparer.Instance);

    public Task<Result> UploadFiles(ICollection<FileInfo>? allFiles, CancellationToken cancellationToken = default) =>
        Task.Run(() => UploadFilesAsync(allFiles, cancellationToken), cancellationToken);

    private async Task<Result> UploadFilesAsync(ICollection<FileInfo>? allFiles, CancellationToken token)
    {
        if (allFiles is null or { Count: 0 })
        {
            Log.Warning("Files collection are empty");
            return new SuccessResult();
        }

        foreach (var upload in Claim(allFiles, token))
        {
            var result = await upload.WaitAsync(token);
            if (!result.IsSuccess) return result;
        }
        return new SuccessResult();
    }

    /// <summary>Starts the upload of what nobody uploads yet, and answers with all uploads that the files depend on.</summary>
    private Task<Result>[] Claim(ICollection<FileInfo> allFiles, CancellationToken token)
    {
        lock (_liveUploads)
        {
            var live = allFiles.Select(file => _liveUploads.GetValueOrDefault(file)).OfType<Task<Result>>().ToArray();
            var unclaimed = allFiles.Where(IsNew).Distinct<FileInfo>(ReferenceEqualityComparer.Instance).ToArray();
            if (unclaimed.Length == 0) return live;

            foreach (var file in unclaimed) file.TasAsInUploadingProcess();
            var upload = Task.Run(() => DeployAsync(unclaimed, token), CancellationToken.None);
            foreach (var file in unclaimed) _liveUploads[file] = upload;
            return [upload, .. live];
        }
    }

    private bool IsNew(FileInfo file) => file.State is FileState.ModifiedLocally or FileState.Uploading && !_liveUploads.ContainsKey(file);

    private async Task<Result> DeployAsync(FileInfo[] files, CancellationToken token)
    {
        try
        {
            foreach (var file in files.Where(file => file.Extension == FileExtension.Null))
                file.Extension = FileExtensionManager.GetFileExtension(file.FilePath);

            var results = await assetService.UploadFilesAsync(files, token);
            if (results.FirstOrDefault(result => !result.IsSuccess) is { } failed) return failed;
            if (results.Length < files.Length) return new CanceledResult();

            foreach (var file in files) file.TagAsDeployed();
            return new SuccessResult();
        }
        finally
        {
            lock (_liveUploads)
                foreach (var file in files) _liveUploads.Remove(file);
        }
    }
}
