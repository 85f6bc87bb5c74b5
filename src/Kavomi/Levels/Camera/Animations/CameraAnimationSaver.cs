using Common;
using Engine.Files;

namespace Modules.CameraSystem.CameraSystemCore;

/// <summary>Keeps the camera files of the level that is being made.</summary>
internal sealed class CameraAnimationSaver
{
    private readonly string _cacheFolder =
        Path.Combine(World.Current.Settings.DataFolder, Constants.FileDefaultPaths.CAMERA_ANIMATIONS_FOLDER);

    /// <summary>Answers the path. Without a name the file gets one of its own.</summary>
    public string SaveTextFileFromString(string text, string? fileName)
    {
        if (string.IsNullOrWhiteSpace(text))
            throw new InvalidOperationException("Can't save camera animation. Camera animation text or file path is null or empty");

        var path = Path.Combine(_cacheFolder, string.IsNullOrEmpty(fileName) ? $"{Guid.NewGuid()}.txt" : fileName);
        SafeFile.WriteAllText(path, text);
        return path;
    }

    public Task CleanCacheAsync()
    {
        if (!Directory.Exists(_cacheFolder)) return Task.CompletedTask;

        // Listed now, so that a file of the next take is not among them.
        var entries = Directory.GetFileSystemEntries(_cacheFolder);
        return Task.Run(() => Array.ForEach(entries, SafeFile.CleanUp));
    }
}
