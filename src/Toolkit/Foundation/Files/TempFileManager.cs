using Engine.Files;
using Newtonsoft.Json;

namespace Modules.TempSaves.Manager;

/// <summary>Keeps small pieces of work as JSON files that survive a crash. Paths begin in the persistent-data folder.</summary>
public class TempFileManager
{
    public void SaveDataLocally<TData>(TData data, string path) => SafeFile.WriteAllText(PathOf(path), JsonConvert.SerializeObject(data));

    /// <summary>The default value when there is no such file or it cannot be understood.</summary>
    public TData? GetData<TData>(string path)
    {
        if (!FileExists(path)) return default;

        try
        {
            return JsonConvert.DeserializeObject<TData>(File.ReadAllText(PathOf(path)));
        }
        catch (JsonException)
        {
            return default;
        }
    }

    public bool FileExists(string path) => File.Exists(PathOf(path));

    public void RemoveTempFile(string path)
    {
        if (FileExists(path)) File.Delete(PathOf(path));
    }

    private static string PathOf(string path) => Path.Combine(World.Current.Settings.DataFolder, path);
}
