using Newtonsoft.Json.Linq;

namespace Kavomi.Walk;

/// <summary>The shipped content with other settings or another sample world, in a folder of its own.</summary>
internal static class ContentCopy
{
    /// <summary>Names a server as a user would, with its address only. Answers the new content folder.</summary>
    public static string NameServer(string address, string folder) =>
        Change(folder, "app/settings/backend.json", backend => backend["hosts"]!["Production"] = address);

    /// <summary>Changes one more file of the copy. Answers its folder.</summary>
    public static string Change(string folder, string file, Action<JToken> change)
    {
        var shipped = Engine.WorldSettings.FindContent();
        for (var (way, rest) = ("", file); ; (way, rest) = (Path.Combine(way, rest.Split('/')[0]), rest[(rest.IndexOf('/') + 1)..]))
        {
            Unfold(Path.Combine(shipped, way), Path.Combine(folder, way));
            if (!rest.Contains('/')) break;
        }

        var own = Path.Combine(folder, file);
        var content = JToken.Parse(File.ReadAllText(own));
        change(content);
        File.Delete(own);
        File.WriteAllText(own, content.ToString());
        return folder;
    }

    /// <summary>Makes a folder of links out of a link to a folder.</summary>
    private static void Unfold(string shipped, string own)
    {
        if (new DirectoryInfo(own) is { Exists: true, LinkTarget: null }) return;

        if (Directory.Exists(own)) Directory.Delete(own);
        Directory.CreateDirectory(own);
        foreach (var entry in Directory.GetFileSystemEntries(shipped))
            File.CreateSymbolicLink(Path.Combine(own, Path.GetFileName(entry)), entry);
    }
}
