namespace Common;

public static class FileUtil
{
    private const float BYTES_PER_MB = 1_000_000f;

    /// <summary>Makes the folder of the copy when it is missing.</summary>
    public static void CopyFile(string sourcePath, string destPath, bool overwrite)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(destPath))!);
        File.Copy(sourcePath, destPath, overwrite);
    }

    public static float GetFileSizeInMb(string filePath) => new System.IO.FileInfo(filePath).Length / BYTES_PER_MB;
}
