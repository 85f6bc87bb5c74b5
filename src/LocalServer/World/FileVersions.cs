using System.Buffers;
using System.Collections.Concurrent;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace LocalServer.World;

/// <summary>Versions of the sample world's files. What was read at an earlier start and has not changed since is not read again.</summary>
public class FileVersions(ServerSettings settings)
{
    private const string FILE_NAME = "file-versions.txt";
    private const char SEPARATOR = '\t';
    private const int PART_BYTES = 64 * 1024;

    private readonly string _path = Path.Combine(settings.DataFolder, FILE_NAME);
    private readonly ConcurrentBag<(string Version, string State)> _known = [];
    private readonly Lazy<Dictionary<string, string>> _former = new(() => Read(Path.Combine(settings.DataFolder, FILE_NAME)));
    private Dictionary<string, string>? _successors;

    /// <summary>New with each new content, and no other record's, even where two have the same bytes.</summary>
    public string Of(string name, System.IO.FileInfo file)
    {
        var state = string.Create(CultureInfo.InvariantCulture, $"{name}{SEPARATOR}{file.Length}{SEPARATOR}{file.LastWriteTimeUtc.Ticks}");
        var version = _former.Value.GetValueOrDefault(state) ?? Hash(name, file);
        _known.Add((version, state));
        return version;
    }

    /// <summary>
    /// The version that has taken the place of an earlier one, once all files are known. Whoever goes on with a video after an update still
    /// asks for the files that it was begun with.
    /// </summary>
    public string? FindSuccessor(string version) => (_successors ??= FindSuccessors()).GetValueOrDefault(version);

    /// <summary>A folder that takes no file is no fault: the next start takes longer, and unfinished videos may miss what was changed.</summary>
    public void Keep()
    {
        var present = _known.Select(file => file.Version).ToHashSet();
        var replaced = _former.Value.Where(file => !present.Contains(file.Value)).Select(file => (Version: file.Value, State: file.Key)).ToArray();
        if (_known.Count + replaced.Length == _former.Value.Count && _known.All(file => _former.Value.ContainsKey(file.State))) return;

        try
        {
            var temporary = $"{_path}.{Environment.ProcessId}";
            File.WriteAllLines(temporary, _known.Concat(replaced).Select(file => file.Version + SEPARATOR + file.State));
            File.Move(temporary, _path, overwrite: true);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException) { }
    }

    private Dictionary<string, string> FindSuccessors()
    {
        var present = _known.ToDictionary(file => NameIn(file.State), file => file.Version);
        return _former.Value.Where(file => present.ContainsKey(NameIn(file.Key))).DistinctBy(file => file.Value)
            .ToDictionary(file => file.Value, file => present[NameIn(file.Key)]);
    }

    private static string NameIn(string state) => state.Split(SEPARATOR)[0];

    private static Dictionary<string, string> Read(string path)
    {
        try
        {
            return File.ReadLines(path).Select(line => line.Split(SEPARATOR, 2)).Where(parts => parts.Length == 2)
                .DistinctBy(parts => parts[1]).ToDictionary(parts => parts[1], parts => parts[0]);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return [];
        }
    }

    private static string Hash(string name, System.IO.FileInfo file)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(Encoding.UTF8.GetBytes(name));
        var part = ArrayPool<byte>.Shared.Rent(PART_BYTES);
        using var content = File.OpenHandle(file.FullName, options: FileOptions.SequentialScan);
        for (long at = 0; RandomAccess.Read(content, part, at) is > 0 and var length; at += length) hash.AppendData(part, 0, length);
        ArrayPool<byte>.Shared.Return(part);
        return Convert.ToHexStringLower(hash.GetHashAndReset().AsSpan(0, 12));
    }
}
