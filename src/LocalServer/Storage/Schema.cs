using System.Globalization;

namespace LocalServer.Storage;

/// <summary>
/// Brings a database to the newest tables, step by step. A step is a file in "Upgrades" that begins with its number; one that has
/// been released never changes.
/// </summary>
internal static class Schema
{
    private const int DIGITS = 3;

    public static void Upgrade(Connection connection, string folder)
    {
        var assembly = typeof(Schema).Assembly;
        // Fails when two steps have the same number: the second would never run.
        var steps = assembly.GetManifestResourceNames().Where(name => name.EndsWith(".sql", StringComparison.Ordinal))
            .ToDictionary(name => int.Parse(name[..DIGITS], CultureInfo.InvariantCulture));

        var version = connection.ReadVersion();
        if (version != 0 && !steps.ContainsKey(version))
            throw new InvalidDataException($"\"{folder}\" was written by a version that this one doesn't know. Use that version.");

        foreach (var (next, name) in steps.Where(step => step.Key > version).OrderBy(step => step.Key))
        {
            using var sql = new StreamReader(assembly.GetManifestResourceStream(name)!);
            connection.Execute("begin immediate");
            // Whoever opens the program twice has two servers on one folder.
            if (connection.ReadVersion() < next) connection.Execute($"{sql.ReadToEnd()}; pragma user_version = {next}");
            connection.Execute("commit");
        }
    }
}
