/*
 * Indexes the pictures of the storage folder once, when constructed, and answers from memory after
 * that. Callers turn a key into a version, and the version later leads to the path. Without the
 * folder the index stays empty and lookups answer null.
 */
using System.Security.Cryptography;
using System.Text;
using LocalServer.World;

namespace LocalServer.Files;

/// <summary>
/// Pictures that the app asks for by key, such as "popup/level_creation/locked" or "video/5"; they lie in "content/storage".
/// </summary>
public class StoredPictures
{
    private readonly Dictionary<string, (string Path, string Version)> _pictures = new(StringComparer.OrdinalIgnoreCase);

    public StoredPictures(WorldFolder content)
    {
        var root = new DirectoryInfo(Path.Combine(content.Path, "storage"));
        if (!root.Exists) return;

        foreach (var file in root.EnumerateFiles("*", SearchOption.AllDirectories))
        {
            var key = Path.ChangeExtension(Path.GetRelativePath(root.FullName, file.FullName), null).Replace('\\', '/');
            // Hashing the key too gives equal pictures under different keys their own versions; 12
            // bytes make 24 hex digits.
            var hash = SHA256.HashData([.. Encoding.UTF8.GetBytes(key), .. File.ReadAllBytes(file.FullName)]);
            _pictures[key] = (file.FullName, Convert.ToHexStringLower(hash.AsSpan(0, 12)));
        }
    }

    public string? FindVersion(string key) => _pictures.TryGetValue(key, out var picture) ? picture.Version : null;

    public string? FindPath(string version) => _pictures.Values.FirstOrDefault(picture => picture.Version == version).Path;
}
