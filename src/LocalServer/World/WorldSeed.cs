using System.Security.Cryptography;
using System.Text;
using LocalServer.Storage;

namespace LocalServer.World;

/// <summary>
/// Fills the database with the people of the sample world and what they made, in the order in which the areas are registered.
/// </summary>
public class WorldSeed(IEnumerable<ISamples> samples, WorldRules rules, WorldFolder content, WorldFiles files, Session session)
{
    /// <summary>The one who can sign in at once; some of the samples are theirs.</summary>
    public const long SAMPLE_USER = 2;

    /// <summary>Records of the sample world have lower ids.</summary>
    public const long FIRST_OWN_ID = 1_000_000;

    /// <summary>The name of the fact that the world is in place.</summary>
    public const string MARK = "world";

    public void Add()
    {
        var version = HashWorld();
        if (session.Value<string>($"select value from facts where name = {MARK}") == version) return;

        session.Run($"insert into facts values ({MARK}, {version}) on conflict do update set value = excluded.value");
        var check = Task.Run(rules.Require);
        try
        {
            foreach (var part in samples) part.Add();
        }
        finally
        {
            // Says what is wrong with a table, instead of what stumbled over it.
            check.GetAwaiter().GetResult();
        }
    }

    private string HashWorld()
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
