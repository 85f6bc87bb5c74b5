using System.Collections.Concurrent;
using System.Security.Cryptography;
using Engine.Files;

namespace Ravura.Transcoding;

/// <summary>A converted file on this device, and the id under which the server knows it.</summary>
internal sealed record ConvertedFileCacheEntry(string FilePath, string UploadId);

/// <summary>Remembers by their content which files were converted during this login.</summary>
internal sealed class ConvertedFilesCache(string dataFolder)
{
    private const string STORE_FILES_ROOT_FOLDER = "ConvertedFiles";

    private readonly ConcurrentDictionary<string, ConvertedFileCacheEntry> _cachedFiles = new();
    private readonly string _folder = Path.Combine(dataFolder, STORE_FILES_ROOT_FOLDER);

    public async Task<ConvertedFileCacheEntry?> FindConvertedFileFor(string originFilePath) =>
        !_cachedFiles.IsEmpty && _cachedFiles.TryGetValue(await DigestOf(originFilePath), out var entry) && File.Exists(entry.FilePath)
            ? entry
            : null;

    /// <summary>A new place for a file; the ending comes from the server.</summary>
    public string GetNewPath(string fileExtension)
    {
        Directory.CreateDirectory(_folder);
        return SafeFile.PathInside(_folder, Guid.NewGuid() + fileExtension);
    }

    public async Task KeepAsync(string originFilePath, ConvertedFileCacheEntry entry) =>
        _cachedFiles[await DigestOf(originFilePath)] = entry;

    public void Clean()
    {
        _cachedFiles.Clear();
        if (Directory.Exists(_folder)) Directory.Delete(_folder, recursive: true);
    }

    private static Task<string> DigestOf(string filePath) => Task.Run(async () =>
    {
        await using var file = File.OpenRead(filePath);
        return Convert.ToHexString(await SHA256.HashDataAsync(file));
    });
}
