namespace Common;

public static class FileUtil
{
    /// <summary>Makes the folder of the copy when it is missing.</summary>
    public static void CopyFile(string sourcePath, string destPath, bool overwrite)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(destPath))!);
        File.Copy(sourcePath, destPath, overwrite);
    }

    public static float GetFileSizeInMb(string filePath) => new System.IO.FileInfo(filePath).Length / SizeUtil.BYTES_PER_MB;
}
