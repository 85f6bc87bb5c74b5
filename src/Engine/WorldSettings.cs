namespace Engine;

/// <summary>What a world is given by its surroundings.</summary>
/// <param name="ContentRoot">The folder with all that ships with the program.</param>
/// <param name="DataFolder">The folder in which the program keeps the user's data.</param>
/// <param name="Time">The time by which its frames go.</param>
public sealed record WorldSettings(string ContentRoot, string DataFolder, ITimeSource Time)
{
    /// <summary>The shipped content, the user's own data folder (or KAVOMI_DATA), and the time on the wall.</summary>
    public static WorldSettings ForUser() => new(
        FindContent(),
        Environment.GetEnvironmentVariable("KAVOMI_DATA")
            ?? Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "Kavomi"),
        new RealTimeSource());

    /// <summary>The content folder beside the program, or beside the sources that it was built from.</summary>
    public static string FindContent()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            var content = Path.Combine(folder.FullName, "content");
            if (Directory.Exists(Path.Combine(content, "app"))) return content;
        }

        throw new DirectoryNotFoundException("The program's content folder is missing.");
    }
}
