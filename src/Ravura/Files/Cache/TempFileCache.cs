using Engine.Files;

namespace Ravura.Files;

/// <summary>Files that are needed for a while only, in one folder that can be emptied at any time.</summary>
public sealed class TempFileCache(string cacheRootFolder)
{
    private const string FOLDER = "TempFiles";

    private readonly string _folder = Path.Combine(cacheRootFolder, FOLDER);

    /// <summary>Answers with the path of the file.</summary>
    public async Task<string> SaveAsync(string fileName, byte[] data)
    {
        var path = SafeFile.PathInside(_folder, fileName);
        await Task.Run(() => SafeFile.WriteAllBytes(path, data));
        return path;
    }

    public void Clear() => SafeFile.CleanUp(_folder);
}
