namespace LocalServer.World;

/// <summary>Where the sample world lies: the folder that is set, or the first "content" beside or above the program.</summary>
public class WorldFolder
{
    public WorldFolder(ServerSettings settings)
    {
        Path = settings.ContentFolder ?? Find() ?? "content";
        if (!IsContent(Path)) throw new DirectoryNotFoundException($"\"{Path}\" holds no sample world. Name its folder with --content.");
    }

    public string Path { get; }

    private static bool IsContent(string path) => Directory.Exists(System.IO.Path.Combine(path, "world"));

    private static string? Find()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            var content = System.IO.Path.Combine(folder.FullName, "content");
            if (IsContent(content)) return content;
        }
        return null;
    }
}
