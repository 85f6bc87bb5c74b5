namespace Engine;

/// <summary>What a world is given by its surroundings.</summary>
/// <param name="ContentRoot">The folder with all that ships with the program.</param>
/// <param name="DataFolder">The folder in which the program keeps the user's data.</param>
/// <param name="Time">The time by which its frames go.</param>
public sealed record WorldSettings(string ContentRoot, string DataFolder, IClockSource Time)
{
    /// <summary>Where the user's own pictures and films are; the program saves its films in the first folder.</summary>
    public IReadOnlyList<string> MediaFolders { get; init; } = [Path.Combine(DataFolder, "Gallery")];

    /// <summary>The shipped content, the user's own data folder (or KAVOMI_DATA), and the time on the wall.</summary>
    public static WorldSettings ForUser()
    {
        if (Environment.GetEnvironmentVariable("KAVOMI_DATA") is { } folder)
            return new(FindContent(), Path.Combine(Environment.CurrentDirectory, folder), new RealTimeSource());

        var data = Path.Combine(
            Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "Kavomi");
        return new(FindContent(), data, new RealTimeSource())
        {
            MediaFolders = [Environment.GetFolderPath(Environment.SpecialFolder.MyVideos, Environment.SpecialFolderOption.Create),
                Environment.GetFolderPath(Environment.SpecialFolder.MyPictures)],
        };
    }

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
