using Extensions;
using Models;
using Newtonsoft.Json.Linq;

namespace Modules.TempSaves.Manager;

/// <summary>Levels that wait on this device in one file, each for whoever has made it.</summary>
public sealed class KeptLevels(TempFileManager files, IAuthRavura ravura, string path)
{
    public bool IsEmpty => !files.FileExists(path);

    private long User => ravura.Profile?.GroupId ?? 0;

    public bool IsOwn(Level level) => level.GroupId == 0 || level.GroupId == User;

    /// <summary>Those of all users, the latest last.</summary>
    public List<Level> ReadAll() => files.GetData<List<Level>>(path) ?? [];

    /// <summary>The files that the levels of all users name. Null when these can't be read.</summary>
    public List<string>? FindFiles() =>
        IsEmpty ? [] : files.GetData<JArray>(path)?.SelectTokens("$..FilePath").Select(file => (string?)file).OfType<string>().ToList();

    /// <summary>In one go: the program may end at any line, and the disk may be full.</summary>
    public void Add(Level level, Predicate<Level>? isFormer = null)
    {
        var others = ReadAll().Where(kept => !IsOwn(kept) || isFormer?.Invoke(kept) != true);
        files.SaveDataLocally(others.Select(JObject.FromObject).Append(Sign(level)), path);
    }

    public void RemoveOwn(Predicate<Level> isMeant)
    {
        var levels = ReadAll();
        if (levels.RemoveAll(level => isMeant(level) && IsOwn(level)) > 0) Write(levels);
    }

    public void RemoveAllOwn() => RemoveOwn(_ => true);

    public void Write(IReadOnlyCollection<Level> levels)
    {
        if (levels.Count > 0) files.SaveDataLocally(levels, path);
        else files.RemoveTempFile(path);
    }

    /// <summary>Levels that came from the server name nobody, or their first author.</summary>
    public JObject Sign(Level level)
    {
        if (level.DraftKey is null) level.RenewDraftKey();
        var signed = JObject.FromObject(level);
        signed[nameof(Level.GroupId)] = User;
        return signed;
    }
}
