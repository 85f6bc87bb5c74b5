namespace LocalServer.World;

/// <summary>Where the sample world lies: the folder that is set, or the first "content" beside or above the program.</summary>
public class ContentFolder
{
    public ContentFolder(ServerSettings settings)
    {
        Path = settings.ContentFolder ?? Find()
            ?? throw new DirectoryNotFoundException("There is no \"content\" folder beside or above the server. Name one with --content.");
    }

    public string Path { get; }

    private static string? Find()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            var content = System.IO.Path.Combine(folder.FullName, "content");
            if (Directory.Exists(System.IO.Path.Combine(content, "world"))) return content;
        }
        return null;
    }
}
