using System.Diagnostics;
using Extensions;
using Newtonsoft.Json;

namespace Modules.LocalStorage;

/// <summary>
/// Hands out negative ids for models that the server does not know yet, counting down for each kind of model,
/// and names the folders that keep their files.
/// </summary>
public static class LocalStorageManager
{
    private static readonly Dictionary<string, long> SEQUENCE = [];

    /// <summary>The persistent-data folder of the app.</summary>
    internal static string DATA_PATH { get; set; } =
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "Kavomi");

    private static string SequencePath => Path.Combine(GetLocalStoragePath(), "sequence.json");

    public static long GetNextLocalId(string name)
    {
        if (SEQUENCE.Count == 0) LoadSequence();

        var id = SEQUENCE.GetValueOrDefault(name) - 1;
        SEQUENCE[name] = id;
        SaveSequence();
        return id;
    }

    public static string GetLocalStoragePath() => DATA_PATH + "/LocalStorage";

    public static string GetLevelPath(long levelId) => $"{GetLocalStoragePath()}/Level{FolderSuffix(levelId)}";

    public static string GetEventPath(long levelId, long eventId) => $"{GetLevelPath(levelId)}/Event{FolderSuffix(eventId)}";

    /// <summary>Deletes all local level and event files; the local ids start again at -1.</summary>
    public static void DeleteFiles()
    {
        var folder = new DirectoryInfo(GetLocalStoragePath());
        if (!folder.Exists) return;

        foreach (var file in folder.GetFiles()) file.Delete();
        foreach (var child in folder.GetDirectories()) child.Delete(recursive: true);
        SEQUENCE.Clear();
        SaveSequence();
    }

    /// <summary>Forgets the ids in memory, as a new run of the app does.</summary>
    internal static void Restart() => SEQUENCE.Clear();

    private static string FolderSuffix(long id) => id < 0 ? $"_L{id.ToString()[1..]}" : $"_R{id}";

    private static void LoadSequence()
    {
        if (!File.Exists(SequencePath)) return;

        foreach (var (name, id) in ReadSequence()) SEQUENCE[name] = id;
    }

    private static Dictionary<string, long> ReadSequence()
    {
        try
        {
            return JsonConvert.DeserializeObject<Dictionary<string, long>>(File.ReadAllText(SequencePath)) ?? [];
        }
        catch (JsonException exception)
        {
            // Without this no caption, photo or event could be made until the local storage is wiped.
            Trace.TraceError($"The sequence of local ids cannot be read and starts anew: {exception.Message}");
            return [];
        }
    }

    private static void SaveSequence()
    {
        Directory.CreateDirectory(GetLocalStoragePath());
        SafeFile.WriteAllText(SequencePath, JsonConvert.SerializeObject(SEQUENCE));
    }
}
