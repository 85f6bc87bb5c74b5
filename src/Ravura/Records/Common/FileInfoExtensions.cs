/*
 * Marks sets of file descriptors as synced or clears their local paths; it changes the descriptors
 * themselves and deletes nothing from the disk.
 */
namespace Ravura.Models.Common;

internal static class FileInfoExtensions
{
    public static void SetAsSyncedWithServer(this IEnumerable<FileInfo> fileInfos)
    {
        foreach (var file in fileInfos)
        {
            file.TagAsSyncedWithServer();
            // With the bytes gone from memory, Exists() depends on FilePath alone.
            file.ReleaseAssetRawDataFromRAM();
        }
    }

    public static void ResetFilePaths(this IEnumerable<FileInfo> fileInfos)
    {
        foreach (var file in fileInfos) file.ResetFilePath();
    }
}
