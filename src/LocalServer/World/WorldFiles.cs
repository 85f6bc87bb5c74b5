using System.Collections.Concurrent;
using Ravura.Models.Common;

namespace LocalServer.World;

/// <summary>
/// The files that come with the sample world, "content/files/{kind}/{id}/": "Thumbnail_128x128.png", "MainFile.mp3", a bundle
/// as "MainFile.bundle", one of several main files as "MainFile_{tag}.png".
/// </summary>
public class WorldFiles
{
    private const string STAND_IN = "stand-in-";

    private readonly ConcurrentDictionary<(string Kind, long Id), List<FileInfo>> _files = [];
    private readonly ConcurrentDictionary<string, (string Path, FileExtension Extension)> _byVersion = [];
    private readonly FileVersions _versions;

    public WorldFiles(WorldFolder content, FileVersions versions)
    {
        _versions = versions;
        var root = new DirectoryInfo(Path.Combine(content.Path, "files"));
        if (!root.Exists) return;

        Parallel.ForEach(root.EnumerateDirectories().SelectMany(kind => kind.EnumerateDirectories()), folder =>
        {
            if (!long.TryParse(folder.Name, out var id))
                throw new InvalidDataException($"\"{folder.FullName}\" isn't named by a record's id.");
            var kind = folder.Parent!.Name;
            _files[(kind, id)] = [.. folder.EnumerateFiles().OrderBy(file => file.Name, StringComparer.Ordinal)
                .Select(file => Describe(kind, id, file))];
        });
    }

    public IEnumerable<string> Versions => _byVersion.Keys;

    /// <summary>The files of a record, with stand-ins for the thumbnails that its kind needs.</summary>
    public List<FileInfo> Of(AssetKind kind, long id)
    {
        var made = _files.GetValueOrDefault((kind.Name, id), []);
        var missing = kind.Thumbnails.Where(size => made.All(file => file.Resolution != size)).Select(size => StandIn(kind, id, size));
        return [.. made, .. missing];
    }

    /// <summary>The version of a sample video, or of the short silent clip that lists show of it.</summary>
    public string? FindFilm(long id, bool isClip)
    {
        var film = Of(AssetKind.VIDEO, id);
        return (film.Find(file => file.Tags?.Contains("clip") == isClip) ?? film.FirstOrDefault())?.Version;
    }

    public (string Path, FileExtension Extension)? Find(string version) =>
        _byVersion.TryGetValue(version, out var file) ? file : null;

    public static (byte[] Picture, FileExtension Extension)? DrawStandIn(string version)
    {
        if (!version.StartsWith(STAND_IN, StringComparison.Ordinal)) return null;

        var pieces = version[STAND_IN.Length..].Split('-');
        return pieces.Length == 3 && long.TryParse(pieces[1], out var id) && Enum.TryParse<Resolution>("_" + pieces[2], out var size)
            ? PlaceholderImages.Draw(AssetKind.Named(pieces[0]), id, size)
            : null;
    }

    private static FileInfo StandIn(AssetKind kind, long id, Resolution size) => new()
    {
        FileType = FileType.Thumbnail,
        Resolution = size,
        Extension = kind.ThumbnailExtension,
        Version = $"{STAND_IN}{kind.Name}-{id}-{size.ToString()[1..]}",
    };

    private FileInfo Describe(string kind, long id, System.IO.FileInfo file)
    {
        var name = Path.GetFileNameWithoutExtension(file.Name).Split('_', 2);
        var isBundle = file.Extension == ".bundle";
        var described = new FileInfo
        {
            FileType = Enum.Parse<FileType>(name[0]),
            Extension = isBundle ? FileExtension.Empty : Enum.Parse<FileExtension>(file.Extension.TrimStart('.'), ignoreCase: true),
            Platform = isBundle ? Platform.Android : null,
            Version = _versions.Of($"{kind}/{id}/{file.Name}", file),
        };
        if (described.FileType == FileType.Thumbnail) described.Resolution = Enum.Parse<Resolution>("_" + name[1]);
        else if (name.Length > 1) described.Tags = [name[1]];

        _byVersion[described.Version] = (file.FullName, described.Extension);
        return described;
    }
}
