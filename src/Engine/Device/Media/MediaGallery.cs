using Engine.Files;

namespace Engine.Device;

/// <summary>The pictures and films of the user: a folder for each album. No permission is needed for them.</summary>
public sealed class MediaGallery
{
    public static MediaGallery Current => World.Current.Get<MediaGallery>();

    /// <summary>Lets the user choose a file; answers null when nothing was chosen. Without it nothing ever is.</summary>
    public Func<MediaKinds, string, Task<string?>>? ShowPicker { get; set; }

    /// <summary>Holds the albums of the program.</summary>
    public string Folder => World.Current.Settings.MediaFolders[0];

    /// <summary>Every picture or film of these kinds, the newest first.</summary>
    public IEnumerable<string> FindAll(MediaKinds kinds)
    {
        var endings = MediaFile.EndingsOf(kinds);
        var options = new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true, MaxRecursionDepth = 4 };
        return World.Current.Settings.MediaFolders
            .Where(Directory.Exists)
            .SelectMany(folder => new DirectoryInfo(folder).EnumerateFiles("*", options))
            .Where(file => endings.Contains(file.Extension, StringComparer.OrdinalIgnoreCase))
            .OrderByDescending(file => file.LastWriteTimeUtc)
            .Select(file => file.FullName);
    }

    public async void Pick(MediaKinds kinds, string title, Action<string?> callback)
    {
        string? path = null;
        try
        {
            if (ShowPicker is not null) path = await ShowPicker(kinds, title);
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }

        callback(path);
    }

    public void Save(byte[] media, string album, string fileName, Action<bool, string>? callback) =>
        Save(album, fileName, path => SafeFile.WriteAllBytes(path, media), callback);

    public void Save(string existingPath, string album, string fileName, Action<bool, string>? callback) =>
        Save(album, fileName, path => File.Copy(existingPath, path), callback);

    private void Save(string album, string fileName, Action<string> write, Action<bool, string>? callback)
    {
        var path = "";
        try
        {
            var folder = SafeFile.PathInside(Folder, album);
            Directory.CreateDirectory(folder);
            path = FindFree(SafeFile.PathInside(folder, fileName));
            write(path);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            Log.Warning($"'{fileName}' could not be saved: {exception.Message}");
            path = "";
        }

        callback?.Invoke(path.Length > 0, path);
    }

    /// <summary>What is there already stays: the new file gets a number.</summary>
    private static string FindFree(string path)
    {
        var free = path;
        for (var number = 2; File.Exists(free); number++)
        {
            free = Path.Combine(Path.GetDirectoryName(path)!,
                $"{Path.GetFileNameWithoutExtension(path)} ({number}){Path.GetExtension(path)}");
        }
        return free;
    }
}
