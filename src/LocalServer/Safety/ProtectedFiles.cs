using LocalServer.World;

namespace LocalServer.Safety;

/// <summary>Files that the sample world knows by their SHA-256: music of others, and pictures that nobody should see.</summary>
public class ProtectedFiles(WorldTables tables)
{
    private sealed record Lists(HashSet<string> Copyrighted, HashSet<string> Refused);

    private readonly Lists _lists = tables.One<Lists>("safety/known-files");

    public bool Contains(string hash) => _lists.Copyrighted.Contains(hash);

    public bool IsRefused(string hash) => _lists.Refused.Contains(hash);
}
