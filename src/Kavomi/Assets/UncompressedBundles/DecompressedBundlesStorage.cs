/*
 * Keeps the index of unpacked bundles in memory, with their files under a folder for each
 * environment. GetData reads the index from disk on first use; Add and Delete change the list and
 * the sum of sizes together, and only SaveMetadata writes the index back. When Add takes the sum
 * over the limit, the bundles unused for longest are deleted. Files are removed in the background,
 * so an entry leaves the list before its file is gone.
 */
using System.Text;
using Common.ApplicationCore;
using Engine.Device;
using Engine.Files;
using Newtonsoft.Json;

namespace Modules.AssetsManaging.UncompressedBundles;

/// <summary>A bundle that lies ready in the store.</summary>
public sealed class UnpackedBundleInfo
{
    public string ModelTypeName { get; set; } = "";
    public long ModelId { get; set; }
    /// <summary>
    /// Also the name of the file, so it must hold no path separator.
    /// </summary>
    public string FileVersion { get; set; } = "";
    /// <summary>
    /// Must not change while the entry is in the store: Delete subtracts what Add has added.
    /// </summary>
    public float FileSizeMb { get; set; }
    /// <summary>
    /// Local time, compared with Time.LocalNow. Set it before Add, or the new entry counts as the
    /// oldest and may be dropped at once.
    /// </summary>
    public DateTime LastUsedTime { get; set; }
    public bool Encrypted { get; set; }
}

/// <summary>The folder of unpacked bundles and its index. What was not used for long makes room when the store is full.</summary>
public sealed class DecompressedBundlesStorage(ISessionInfo sessionInfo, IEncryptionRavura encryptionService)
{
    /// <summary>
    /// A soft limit: bundles used within the last hour may exceed it as long as the disk has room.
    /// </summary>
    private const float RECOMMENDED_STORAGE_USAGE_LIMIT_MBS = 500;
    private const int RECOMMENDED_MINIMUM_MINUTES_TO_KEEP_ASSET = 60;
    private const int AVAILABLE_DISK_SPACE_THRESHOLD = 300;

    private readonly List<UnpackedBundleInfo> _decompressedBundles = [];
    private readonly string _persistentDataPath = World.Current.Settings.DataFolder;
    private bool _metadataLoaded;

    public float StorageUsageMbs { get; private set; }

    private string StorageFolder => $"{_persistentDataPath}/DecompressedBundles/{sessionInfo.Environment}";

    private string MetaDataFilePath => StorageFolder + "/UncompressedBundlesData.json";

    /// <exception cref="InvalidDataException">The version is no name for a file.</exception>
    public string GetPath(string modelType, long modelId, string version)
    {
        var folder = SafeFile.PathInside(StorageFolder, modelType);
        // Model 12 in version "v7" lies at 12/v7 in the folder of its type, with the extension
        // added when encryption is on. Switching encryption therefore changes the path that is
        // looked for.
        var name = encryptionService.EncryptionEnabled ? version + encryptionService.TargetExtension : version;
        // A separator would put the file into a deeper folder than the one that DeleteFileAsync
        // tidies up.
        if (version.AsSpan().IndexOfAny('/', '\\') >= 0) throw new InvalidDataException($"'{version}' is no version of a file.");
        return SafeFile.PathInside($"{folder}/{modelId}", name);
    }

    public UnpackedBundleInfo? GetData(string modelTypeName, long modelId)
    {
        LoadMetadata();
        // The version is not compared, so the caller has to check FileVersion.
        return _decompressedBundles.Find(bundle => bundle.ModelId == modelId && bundle.ModelTypeName == modelTypeName);
    }

    public void Add(UnpackedBundleInfo bundleInfo)
    {
        // Compares by reference. Another object for the same model would be a second entry, so the
        // old one has to be deleted first.
        if (_decompressedBundles.Contains(bundleInfo)) return;

        _decompressedBundles.Add(bundleInfo);
        StorageUsageMbs += bundleInfo.FileSizeMb;
        TryToCleanupStorage();
    }

    /// <summary>The task ends when its file is gone.</summary>
    public Task Delete(UnpackedBundleInfo bundleInfo)
    {
        // The sum shrinks only if the entry was listed, so a repeated call does not subtract
        // twice.
        if (_decompressedBundles.Remove(bundleInfo)) StorageUsageMbs -= bundleInfo.FileSizeMb;
        return DeleteFileAsync(GetPath(bundleInfo.ModelTypeName, bundleInfo.ModelId, bundleInfo.FileVersion));
    }

    public void LoadMetadata()
    {
        if (_metadataLoaded) return;

        // Runs once. Entries added before the first load would be lost here, so the index has to
        // be loaded before Add.
        _decompressedBundles.Clear();
        StorageUsageMbs = 0;
        _metadataLoaded = true;
        if (!File.Exists(MetaDataFilePath)) return;

        // After a crash neither the index nor the files are used again.
        if (sessionInfo.PreviousSessionCrashed)
        {
            CleanAndReset();
            return;
        }

        try
        {
            var entries = JsonConvert.DeserializeObject<List<UnpackedBundleInfo>>(File.ReadAllText(MetaDataFilePath)) ?? [];
            _decompressedBundles.AddRange(
                entries.Where(entry => entry is { ModelTypeName: not null, FileVersion: not null } && IsInStore(entry)));
        }
        catch (Exception exception) when (exception is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Warning("The index of unpacked bundles cannot be read, so they are unpacked anew: " + exception.Message);
            CleanAndReset();
        }

        StorageUsageMbs = _decompressedBundles.Sum(bundle => bundle.FileSizeMb);
    }

    /// <summary>At once: the program may end right after it has lost the focus.</summary>
    public void SaveMetadata()
    {
        var text = JsonConvert.SerializeObject(_decompressedBundles);
        // The preamble is needed: File.ReadAllText recognises UTF-16 by it and would otherwise
        // read the text as UTF-8.
        SafeFile.WriteAllBytes(MetaDataFilePath, [.. Encoding.Unicode.GetPreamble(), .. Encoding.Unicode.GetBytes(text)]);
    }

    public void CleanCache()
    {
        // Works on a copy, because Delete changes the list. The files may still be there when this
        // returns.
        foreach (var bundle in _decompressedBundles.ToArray().Reverse()) _ = Delete(bundle);
    }

    private static Task DeleteFileAsync(string filePath) => Task.Run(() =>
    {
        if (!File.Exists(filePath)) return;

        File.Delete(filePath);
        var folder = Path.GetDirectoryName(filePath)!;
        // Removes the model's folder with its last file; the folder of the type stays.
        if (!Directory.EnumerateFileSystemEntries(folder).Any()) Directory.Delete(folder);
    });

    /// <summary>
    /// At 13:00 a bundle last used at 11:50 may go and one used at 12:10 stays, unless less than
    /// 300 MB of disk is free.
    /// </summary>
    private static bool ShouldDropBundle(UnpackedBundleInfo bundle) =>
        bundle.LastUsedTime < Time.LocalNow.AddMinutes(-RECOMMENDED_MINIMUM_MINUTES_TO_KEEP_ASSET)
        || DeviceInfo.Current.FreeDiskInMegabytes < AVAILABLE_DISK_SPACE_THRESHOLD;

    /// <summary>
    /// Checks only that the entry yields a valid path, not that its file exists.
    /// </summary>
    private bool IsInStore(UnpackedBundleInfo bundle)
    {
        try
        {
            return GetPath(bundle.ModelTypeName, bundle.ModelId, bundle.FileVersion).Length > 0;
        }
        catch (InvalidDataException exception)
        {
            Log.Warning("An unpacked bundle is left out: " + exception.Message);
            return false;
        }
    }

    private void TryToCleanupStorage()
    {
        // With 530 MB in use the excess is 30. Dropping 20 leaves 10, and dropping 15 more ends
        // the loop at 495 MB.
        var excess = StorageUsageMbs - RECOMMENDED_STORAGE_USAGE_LIMIT_MBS;
        if (excess <= 0) return;

        foreach (var bundle in _decompressedBundles.OrderBy(bundle => bundle.LastUsedTime).ToArray())
        {
            // The entries run from the longest unused to the latest, so after the first that may
            // stay the later ones are not tried.
            if (!ShouldDropBundle(bundle)) return;

            _ = Delete(bundle);
            excess -= bundle.FileSizeMb;
            if (excess <= 0) return;
        }
    }

    private void CleanAndReset()
    {
        // Leaves StorageUsageMbs alone; LoadMetadata sets it.
        _decompressedBundles.Clear();
        try
        {
            Directory.Delete(StorageFolder, recursive: true);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // What is in no index is unpacked anew, over the old file.
            Log.Warning("The unpacked bundles cannot be deleted: " + exception.Message);
        }
    }
}
