using System.Security.Cryptography;
using System.Text;
using LocalServer.Storage;

namespace LocalServer.World;

/// <summary>Tells whether a data folder holds the sample world as it is now. Most starts find it so, and need no more of it.</summary>
public class WorldVersion(ServerState facts, WorldFolder content, WorldFiles files)
{
    public string Value { get; } = Hash(content, files);

    public bool IsInPlace => facts.Find(WorldSeed.MARK) == Value;

    private static string Hash(WorldFolder content, WorldFiles files)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (var path in Directory.EnumerateFiles(Path.Combine(content.Path, "world"), "*.json", SearchOption.AllDirectories)
            .Order(StringComparer.Ordinal))
            hash.AppendData(File.ReadAllBytes(path));
        // Drafts and messages hold the versions of their files.
        foreach (var version in files.Versions.Order(StringComparer.Ordinal)) hash.AppendData(Encoding.ASCII.GetBytes(version));
        return Convert.ToHexString(hash.GetHashAndReset());
    }
}
