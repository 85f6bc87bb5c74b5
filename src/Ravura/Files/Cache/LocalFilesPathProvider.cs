using Ravura.Models.Common;

namespace Ravura.Files;

/// <summary>
/// Tells where the cache keeps a file, relative to its root. The version is no part of the path: a newer one takes the place
/// of the older.
/// </summary>
internal sealed class LocalFilesPathProvider(QMEnvironment environment)
{
    private readonly string _environment = environment.ToString();

    private static readonly HashSet<string> UNIFIED_ASSET_NAMES = [.. Config.Settings.Values.Select(asset => asset.UnifiedAssetTypeName)];

    /// <exception cref="NotSupportedException">Assets of this class are not kept, or have no such file.</exception>
    public string GetPath(Type assetType, long assetId, FileInfo fileInfo)
    {
        if (!Config.Settings.TryGetValue(assetType, out var asset))
            throw new NotSupportedException(assetType.Name + " is not supported in cache");

        var file = Array.Find(asset.FileSettings, file => file.FileType == fileInfo.FileType && file.Resolution == fileInfo.Resolution)
            ?? throw new NotSupportedException($"Type {assetType.Name} does not have {fileInfo.FileType} {fileInfo.Resolution}");

        var name = file.AddTagsToFileName && fileInfo.Tags is [var tag, ..] ? $"{file.Name}_{tag}" : file.Name;
        var platform = file.IsPlatformDependent ? FolderOf(fileInfo.Platform ?? Platform.iOS) : "";
        return $"{_environment}/{asset.UnifiedAssetTypeName}/{assetId}/{platform}{name}{fileInfo.Extension.ToExtensionString()}";
    }

    /// <summary>Whether a folder of an environment holds files of assets.</summary>
    public static bool IsAssetStorageFolder(string folder) => UNIFIED_ASSET_NAMES.Contains(folder);

    private static string FolderOf(Platform platform) => platform == Platform.Multiplatform ? "" : platform + "/";
}
