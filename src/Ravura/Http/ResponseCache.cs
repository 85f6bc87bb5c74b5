using System.Net.Http.Headers;
using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;

namespace Ravura.Http;

/// <summary>Answers that a server allows to be used again, in a folder. Those of signed-in requests are never stored.</summary>
public sealed class ResponseCache(string folder, TimeProvider clock)
{
    private const long MAX_SIZE = 26_214_400;
    private static readonly TimeSpan KEPT_FOR = TimeSpan.FromDays(1);

    private readonly Lock _lock = new();

    public long SizeInBytes
    {
        get
        {
            // An entry that is deleted meanwhile has no length.
            lock (_lock) return Entries().Sum(entry => entry.Length);
        }
    }

    public void Clear()
    {
        lock (_lock)
            if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
    }

    /// <summary>Deletes what is too old, and the oldest of the rest until it fits.</summary>
    public void CleanUp()
    {
        lock (_lock)
        {
            var oldest = clock.GetUtcNow() - KEPT_FOR;
            var size = 0L;
            foreach (var entry in Entries().OrderByDescending(entry => entry.LastWriteTimeUtc))
            {
                size += entry.Length;
                if (size > MAX_SIZE || entry.LastWriteTimeUtc < oldest) entry.Delete();
            }
        }
    }

    internal StoredResponse? Find(HttpRequestMessage request)
    {
        if (!IsShareable(request)) return null;

        try
        {
            var bytes = File.ReadAllBytes(PathOf(request));
            var headEnd = Array.IndexOf(bytes, (byte)'\n');
            var head = JsonConvert.DeserializeObject<Head>(Encoding.UTF8.GetString(bytes, 0, headEnd))!;
            var now = clock.GetUtcNow();
            if (now - head.StoredAt > KEPT_FOR) return null;

            // An answer from the future is of unknown age: the clock was set back.
            var isFresh = now >= head.StoredAt && now < head.FreshUntil;
            return new StoredResponse(new HttpResponse(head.StatusCode, head.Message, head.Headers, bytes[(headEnd + 1)..]), isFresh);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or JsonException or ArgumentException)
        {
            return null;
        }
    }

    internal HttpResponse Keep(HttpRequestMessage request, HttpResponse response)
    {
        if (response.StatusCode == 200 && IsShareable(request)) Store(request, response, response);
        return response;
    }

    /// <summary>The server said that its answer has not changed: the stored one holds for longer.</summary>
    internal HttpResponse Renew(HttpRequestMessage request, StoredResponse stored, HttpResponse unchanged)
    {
        Store(request, stored.Response, unchanged);
        return stored.Response;
    }

    private void Store(HttpRequestMessage request, HttpResponse response, HttpResponse terms)
    {
        CacheControlHeaderValue.TryParse(terms.GetHeader("Cache-Control"), out var control);
        var canBeChecked = response.GetHeader("ETag") is not null || response.GetHeader("Last-Modified") is not null;
        var lifetime = control is null or { NoCache: true } ? TimeSpan.Zero : control.MaxAge ?? TimeSpan.Zero;
        if (control is { NoStore: true } || (lifetime <= TimeSpan.Zero && !canBeChecked)) return;

        var now = clock.GetUtcNow();
        var head = new Head(
            response.StatusCode, response.Message, now, now + lifetime, new(response.Headers, StringComparer.OrdinalIgnoreCase));
        try
        {
            lock (_lock)
            {
                Directory.CreateDirectory(folder);
                var path = PathOf(request);
                using (var file = File.Create(path + ".new"))
                {
                    file.Write(Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(head) + "\n"));
                    file.Write(response.Data);
                }
                File.Move(path + ".new", path, overwrite: true);
            }
            if (SizeInBytes > MAX_SIZE) CleanUp();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The answer is there all the same; it will be asked for again.
        }
    }

    private static bool IsShareable(HttpRequestMessage request) =>
        request.Method == HttpMethod.Get && request.Headers.Authorization is null && !request.Headers.Contains("Range");

    private string PathOf(HttpRequestMessage request)
    {
        var name = $"{request.RequestUri} {request.Headers.Accept}";
        return Path.Combine(folder, Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(name))));
    }

    private System.IO.FileInfo[] Entries() => Directory.Exists(folder) ? new DirectoryInfo(folder).GetFiles() : [];

    private sealed record Head(
        int StatusCode, string Message, DateTimeOffset StoredAt, DateTimeOffset FreshUntil, Dictionary<string, string> Headers);
}

/// <summary>An answer from the cache, which the server must confirm once it is no longer fresh.</summary>
internal sealed record StoredResponse(HttpResponse Response, bool IsFresh)
{
    public void AskWhetherChanged(HttpRequestMessage request)
    {
        if (Response.GetHeader("ETag") is { } tag) request.Headers.TryAddWithoutValidation("If-None-Match", tag);
        if (Response.GetHeader("Last-Modified") is { } date) request.Headers.TryAddWithoutValidation("If-Modified-Since", date);
    }
}
