using LocalServer.Storage;

namespace LocalServer.World;

/// <summary>
/// Fills the database with the people of the sample world and what they made, in the order in which the areas are registered.
/// </summary>
public class WorldSeed(IEnumerable<ISamples> samples, WorldRules rules, WorldVersion version, Session session, ILogger<WorldSeed> log)
{
    /// <summary>The one who can sign in at once; some of the samples are theirs.</summary>
    public const long SAMPLE_USER = 2;

    /// <summary>Records of the sample world have lower ids.</summary>
    public const long FIRST_OWN_ID = 1_000_000;

    /// <summary>The name of the fact that the world is in place.</summary>
    public const string MARK = "world";

    public void Add()
    {
        // Whoever opens the program twice has two servers on one folder.
        if (version.IsInPlace) return;

        session.Run($"insert into facts values ({MARK}, {version.Value}) on conflict do update set value = excluded.value");
        var isSound = Task.Run(() => !rules.Find().Any());
        try
        {
            foreach (var part in samples) part.Add();
        }
        finally
        {
            // Before what may have stumbled over a breach. Some records change while the samples are made of them, so what seemed wrong
            // meanwhile is looked at once more.
            Task.WhenAny(isSound).GetAwaiter().GetResult();
            if (isSound is not { IsCompletedSuccessfully: true, Result: true }) NameBreaches();
        }
    }

    /// <summary>For whoever changes the tables. A user whose copy lacks the file of a song can do without that song.</summary>
    private void NameBreaches()
    {
        try
        {
            var breaches = rules.Find().ToArray();
            if (breaches.Length > 0) log.LogWarning("The sample world breaks its rules:\n- {Breaches}", string.Join("\n- ", breaches));
        }
        catch (Exception exception)
        {
            log.LogWarning(exception, "The rules of the sample world can't be checked");
        }
    }
}
