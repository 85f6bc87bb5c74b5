using Engine;
using Ravura.Models.Common;

namespace Ravura.Files;

/// <summary>Keeps the files of saved models on this device, so that nobody downloads what was made here.</summary>
internal sealed class ModelsToCacheSaver(AssetsCache assetsCache)
{
    public async Task SaveFiles(IEnumerable<IFilesAttachedEntity> targetFiles)
    {
        foreach (var model in targetFiles) await SaveFiles(model);
    }

    public async Task SaveFiles(IFilesAttachedEntity targetFile)
    {
        foreach (var file in targetFile.Files) await SaveFile(targetFile.Id, targetFile.GetType(), file);
    }

    /// <summary>Does nothing for files that the server had before.</summary>
    public async Task SaveFile(long modelId, Type modelType, FileInfo file)
    {
        if (!CanSaveFile(file)) return;

        try
        {
            await assetsCache.SaveToCacheAsync(modelId, modelType, file);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // The server has the model: an error would make the caller store it a second time.
            Log.Warning($"A saved file cannot be cached: {exception.Message}");
        }

        file.TagAsSyncedWithServer();
        file.ReleaseAssetRawDataFromRAM();
    }

    public static bool CanSaveFile(FileInfo file) => file.State is FileState.PreUploaded or FileState.ShouldBeCopiedFromSource;
}
