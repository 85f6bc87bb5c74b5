using Newtonsoft.Json.Linq;

namespace Kavomi.Walk;

/// <summary>The shipped content with other settings.</summary>
internal static class ContentCopy
{
    private static readonly string SETTINGS = Path.Combine("app", "settings");

    /// <summary>Names a server as a user would, with its address only. Answers the new content folder.</summary>
    public static string NameServer(string address, string folder)
    {
        var content = Engine.WorldSettings.FindContent();
        foreach (var own in new[] { "", "app", SETTINGS })
        {
            Directory.CreateDirectory(Path.Combine(folder, own));
            foreach (var entry in Directory.GetFileSystemEntries(Path.Combine(content, own)))
            {
                var name = Path.GetRelativePath(content, entry);
                if (name != "app" && name != SETTINGS) File.CreateSymbolicLink(Path.Combine(folder, name), entry);
            }
        }

        var file = Path.Combine(folder, SETTINGS, "backend.json");
        var backend = JObject.Parse(File.ReadAllText(file));
        backend["hosts"]!["Production"] = address;
        File.Delete(file);
        File.WriteAllText(file, backend.ToString());
        return folder;
    }
}
