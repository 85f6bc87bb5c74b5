using LocalServer.Storage;
using LocalServer.Work;

namespace LocalServer.Files;

/// <summary>Queued by an upgrade of the database.</summary>
public record OlderFilesToClean;

/// <summary>Takes out of files what they tell of their makers. Newer ones lose that when they arrive.</summary>
public class OlderFilesCleaner(Blobs blobs, Session session) : IWork<OlderFilesToClean>
{
    private readonly Dictionary<string, string> _cleaned = [];

    public async Task PrepareAsync(OlderFilesToClean task, CancellationToken token)
    {
        await session.BeginAsync(writes: false);
        var names = session.Values<string>($"select blob from files union select blob from uploads where blob is not null");
        session.Commit();
        foreach (var name in names.Where(name => File.Exists(blobs.PathOf(name))))
            if (await blobs.RemoveMetadataAsync(name, token) is var cleaned && cleaned != name) _cleaned[name] = cleaned;
    }

    public void Finish(OlderFilesToClean task)
    {
        foreach (var (name, cleaned) in _cleaned)
        {
            session.Run($"update files set blob = {cleaned} where blob = {name}");
            session.Run($"update uploads set source = coalesce(source, blob), blob = {cleaned} where blob = {name}");
        }
    }
}
