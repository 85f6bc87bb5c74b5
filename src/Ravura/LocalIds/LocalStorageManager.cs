using Engine;
using Engine.Files;
using Newtonsoft.Json;

namespace Modules.LocalStorage;

/// <summary>
/// Hands out negative ids for models that the server does not know yet, counting down for each kind of model,
/// and names the folders that keep their files.
/// </summary>
public static class LocalStorageManager
{
    private static string SequencePath => Path.Combine(GetLocalStoragePath(), "sequence.json");

    /// <summary>The last id of each kind of model; empty until the first one of a run.</summary>
    private static Sequence Ids => World.Current.Get<Sequence>();

    public static long GetNextLocalId(string name)
    {
        var ids = Ids;
        if (ids.Count == 0) LoadSequence(ids);

        var id = ids.GetValueOrDefault(name) - 1;
        ids[name] = id;
        SaveSequence(ids);
        return id;
    }

    public static string GetLocalStoragePath() => World.Current.Settings.DataFolder + "/LocalStorage";

    public static string GetLevelPath(long levelId) => $"{GetLocalStoragePath()}/Level{FolderSuffix(levelId)}";

    public static string GetEventPath(long levelId, long eventId) => $"{GetLevelPath(levelId)}/Event{FolderSuffix(eventId)}";

    /// <summary>Makes a file one of the level's own, which no cleaning of caches deletes. Answers where it lies now.</summary>
    public static string TakeOver(string filePath)
    {
        var kept = Path.Combine(GetLocalStoragePath(), Path.GetFileName(filePath));
        File.Move(filePath, kept, overwrite: true);
        return kept;
    }

    /// <summary>Deletes all local level and event files; the local ids start again at -1.</summary>
    public static void DeleteFiles()
    {
        var folder = new DirectoryInfo(GetLocalStoragePath());
        if (!folder.Exists) return;

        // The ids go last: the program may end at any line, and the next level must not find another one's files.
        foreach (var child in folder.GetDirectories()) child.Delete(recursive: true);
        foreach (var file in folder.GetFiles()) file.Delete();
        Ids.Clear();
        SaveSequence(Ids);
    }

    /// <summary>Deletes what no level needs any more. The local ids go on, since those levels have some.</summary>
    public static void DeleteFilesExcept(IReadOnlyCollection<string> needed)
    {
        var folder = new DirectoryInfo(GetLocalStoragePath());
        if (!folder.Exists) return;

        string[] kept = [.. needed.Append(SequencePath).Select(UnifySeparators)];
        foreach (var file in folder.GetFiles("*", SearchOption.AllDirectories))
        {
            // The data folder may have had another name when the level was written.
            var place = "/" + UnifySeparators(Path.GetRelativePath(folder.FullName, file.FullName));
            if (!Array.Exists(kept, path => path.EndsWith(place, StringComparison.OrdinalIgnoreCase))) file.Delete();
        }

        static string UnifySeparators(string path) => path.Replace('\\', '/');
    }

    private static string FolderSuffix(long id) => id < 0 ? $"_L{id.ToString()[1..]}" : $"_R{id}";

    private static void LoadSequence(Sequence ids)
    {
        if (!File.Exists(SequencePath)) return;

        try
        {
            JsonConvert.PopulateObject(File.ReadAllText(SequencePath), ids);
        }
        catch (JsonException exception)
        {
            // Without this no caption, photo or event could be made until the local storage is wiped.
            Log.Error($"The local ids cannot be read and start anew: {exception.Message}");
            ids.Clear();
        }
    }

    private static void SaveSequence(Sequence ids) => SafeFile.WriteAllText(SequencePath, JsonConvert.SerializeObject(ids));

    private sealed class Sequence : Dictionary<string, long>;
}
