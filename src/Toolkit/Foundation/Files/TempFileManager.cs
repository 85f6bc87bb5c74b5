using Engine.Files;
using Newtonsoft.Json;

namespace Modules.TempSaves.Manager;

/// <summary>Keeps small pieces of work as JSON files that survive a crash. Paths begin in the persistent-data folder.</summary>
public class TempFileManager
{
    public void SaveDataLocally<TData>(TData data, string path) => SafeFile.WriteAllText(PathOf(path), JsonConvert.SerializeObject(data));

    /// <summary>The default value when there is no such file, or when it cannot be read or understood.</summary>
    public TData? GetData<TData>(string path)
    {
        if (!FileExists(path)) return default;

        try
        {
            return JsonConvert.DeserializeObject<TData>(SafeFile.ReadAllText(PathOf(path)));
        }
        catch (Exception exception) when (exception is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Warning($"'{path}' cannot be read: {exception.GetType().Name}");
            return default;
        }
    }

    public bool FileExists(string path) => File.Exists(PathOf(path));

    /// <summary>What cannot be deleted now stays until the next time.</summary>
    public void RemoveTempFile(string path) => SafeFile.CleanUp(PathOf(path));

    private static string PathOf(string path) => Path.Combine(World.Current.Settings.DataFolder, path);
}
