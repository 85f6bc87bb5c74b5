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
        var steps = assembly.GetManifestResourceNames().Where(name => name.EndsWith(".sql", StringComparison.Ordinal))
            .Select(name => (Name: name, Version: int.Parse(name[..DIGITS], CultureInfo.InvariantCulture)))
            .OrderBy(step => step.Version).ToArray();

        var version = connection.ReadVersion();
        if (version != 0 && !steps.Any(step => step.Version == version))
            throw new InvalidDataException($"\"{folder}\" was written by a version that this one doesn't know. Use that version.");

        foreach (var step in steps.Where(step => step.Version > version))
        {
            using var sql = new StreamReader(assembly.GetManifestResourceStream(step.Name)!);
            connection.Execute("begin immediate");
            // Whoever opens the program twice has two servers on one folder.
            if (connection.ReadVersion() < step.Version) connection.Execute($"{sql.ReadToEnd()}; pragma user_version = {step.Version}");
            connection.Execute("commit");
        }
    }
}
