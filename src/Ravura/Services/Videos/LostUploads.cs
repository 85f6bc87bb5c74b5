using Engine;
using Engine.Files;
using Newtonsoft.Json;

namespace Ravura.VideoServer;

/// <summary>
/// Uploads whose completion nobody has answered yet. The server may have made a video of any of them, so a second try names them.
/// They outlast the program, but not the login.
/// </summary>
public sealed class LostUploads(string path, TimeProvider clock)
{
    /// <summary>Whoever publishes the same thing later than this wants it twice.</summary>
    private static readonly TimeSpan KEPT_FOR = TimeSpan.FromDays(1);

    private readonly Lock _lock = new();
    private List<LostUpload>? _uploads;

    /// <param name="source">What was to be published, and how.</param>
    public string[] Find(string source)
    {
        lock (_lock) return [.. Read().Where(upload => upload.Source == source).Select(upload => upload.Id)];
    }

    public void Add(string source, string id) => Change(uploads => uploads.Add(new LostUpload(source, id, clock.GetUtcNow())));

    public void Remove(string[] ids) => Change(uploads => uploads.RemoveAll(upload => ids.Contains(upload.Id)));

    public void Clear() => Change(uploads => uploads.Clear());

    /// <summary>Publishing goes on when the list cannot be stored.</summary>
    private void Change(Action<List<LostUpload>> change)
    {
        lock (_lock)
        {
            var uploads = Read();
            change(uploads);
            try
            {
                if (uploads is []) File.Delete(path);
                else SafeFile.WriteAllText(path, JsonConvert.SerializeObject(uploads));
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Log.Warning("The unanswered uploads cannot be stored: " + e.Message);
            }
        }
    }

    private List<LostUpload> Read()
    {
        _uploads ??= Load();
        _uploads.RemoveAll(upload => upload.At < clock.GetUtcNow() - KEPT_FOR);
        return _uploads;
    }

    private List<LostUpload> Load()
    {
        try
        {
            return File.Exists(path) ? JsonConvert.DeserializeObject<List<LostUpload>>(File.ReadAllText(path)) ?? [] : [];
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or JsonException)
        {
            Log.Warning("The unanswered uploads cannot be read: " + e.Message);
            return [];
        }
    }

    private sealed record LostUpload(string Source, string Id, DateTimeOffset At);
}
