using System.Text;
using Newtonsoft.Json.Linq;

namespace Kavomi.Walk;

/// <summary>The shipped content with other settings or another sample world, in a folder of its own.</summary>
internal static class ContentCopy
{
    /// <summary>Names a server as a user would, with its address only. Answers the new content folder.</summary>
    public static string NameServer(string address, string folder) =>
        Change(folder, "app/settings/backend.json", backend => backend["hosts"]!["Production"] = address);

    /// <summary>Gives all bundles of some kinds of assets new versions, as an update does. Answers the new content folder.</summary>
    public static string Renew(string folder, params string[] kinds)
    {
        var shipped = Engine.WorldSettings.FindContent();
        var bundles = kinds.SelectMany(kind => Directory.GetFiles(Path.Combine(shipped, "files", kind), "*.bundle", SearchOption.AllDirectories));
        foreach (var bundle in bundles) Change(folder, Path.GetRelativePath(shipped, bundle), content => [.. content, 0]);
        return folder;
    }

    /// <summary>Changes one more file of the copy. Answers its folder.</summary>
    public static string Change(string folder, string file, Action<JToken> change) => Change(folder, file, bytes =>
    {
        var content = JToken.Parse(Encoding.UTF8.GetString(bytes));
        change(content);
        return Encoding.UTF8.GetBytes(content.ToString());
    });

    private static string Change(string folder, string file, Func<byte[], byte[]> change)
    {
        var shipped = Engine.WorldSettings.FindContent();
        for (var (way, rest) = ("", file); ; (way, rest) = (Path.Combine(way, rest.Split('/')[0]), rest[(rest.IndexOf('/') + 1)..]))
        {
            Unfold(Path.Combine(shipped, way), Path.Combine(folder, way));
            if (!rest.Contains('/')) break;
        }

        var own = Path.Combine(folder, file);
        var content = change(File.ReadAllBytes(own));
        File.Delete(own);
        File.WriteAllBytes(own, content);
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
