using Ravura.Models.Common;

namespace LocalServer.World;

/// <summary>
/// The files that come with the sample world, "content/files/{kind}/{id}/": "Thumbnail_128x128.png", "MainFile.mp3", a bundle
/// as "MainFile.bundle", one of several main files as "MainFile_{tag}.png".
/// </summary>
public class WorldFiles
{
    private const string STAND_IN = "stand-in-";

    private readonly Dictionary<(string Kind, long Id), List<FileInfo>> _files = [];
    private readonly Dictionary<string, (string Path, FileExtension Extension)> _byVersion = [];
    private readonly FileVersions _versions;

    public WorldFiles(WorldFolder content, FileVersions versions)
    {
        _versions = versions;
        var root = new DirectoryInfo(Path.Combine(content.Path, "files"));
        // Without the folder both dictionaries stay empty, and thumbnails get made-up versions.
        if (!root.Exists) return;

        var folders = root.EnumerateDirectories().SelectMany(kind => kind.EnumerateDirectories()).ToArray();
        var found = new (FileInfo File, string Path)[folders.Length][];
        // Each pass writes only its own slot, so no lock is needed. The dictionaries don't bear
        // parallel writes and are filled afterwards, in the loop below.
        Parallel.For(0, folders.Length, i => found[i] = Read(folders[i], versions));
        foreach (var (folder, files) in folders.Zip(found))
        {
            if (!long.TryParse(folder.Name, out var id))
                throw new InvalidDataException($"\"{folder.FullName}\" isn't named by a record's id.");
            _files[(folder.Parent!.Name, id)] = [.. files.Select(each => each.File)];
            foreach (var (file, path) in files) _byVersion[file.Version] = (path, file.Extension);
        }
    }

    public IEnumerable<string> Versions => _byVersion.Keys;

    /// <summary>The files of a record. For sizes of its thumbnail that are not kept the largest one stands in, or else a drawn picture.</summary>
    public List<FileInfo> Of(AssetKind kind, long id)
    {
        var made = _files.GetValueOrDefault((kind.Name, id), []);
        var largest = made.Where(file => file.FileType == FileType.Thumbnail).MaxBy(file => file.Resolution);
        var missing = kind.Thumbnails.Where(size => made.All(file => file.Resolution != size)).Select(size => StandIn(kind, id, size, largest));
        return [.. made, .. missing];
    }

    /// <summary>The version of a sample video, or of the short silent clip that lists show of it.</summary>
    public string? FindFilm(long id, bool isClip)
    {
        // Kept files come in ordinal order, so "MainFile.mp4" precedes "MainFile_clip.mp4".
        // Missing tags compare equal to neither true nor false, so an untagged full video is found
        // by the fallback to the first file.
        var film = Of(AssetKind.VIDEO, id);
        return (film.Find(file => file.Tags?.Contains("clip") == isClip) ?? film.FirstOrDefault())?.Version;
    }

    /// <summary>
    /// The exact version wins over a successor. A null successor is replaced because a dictionary
    /// lookup throws on a null key.
    /// </summary>
    public (string Path, FileExtension Extension)? Find(string version) =>
        _byVersion.TryGetValue(version, out var file) || _byVersion.TryGetValue(_versions.FindSuccessor(version) ?? "", out file) ? file : null;

    public static (byte[] Picture, FileExtension Extension)? DrawStandIn(string version)
    {
        if (!version.StartsWith(STAND_IN, StringComparison.Ordinal)) return null;

        // The rest must split into exactly three pieces, so a kind's name can't hold a hyphen.
        // Enum names can't begin with a digit, hence the underscore put back before a size such as
        // "128x128".
        var pieces = version[STAND_IN.Length..].Split('-');
        return pieces.Length == 3 && long.TryParse(pieces[1], out var id) && Enum.TryParse<Resolution>("_" + pieces[2], out var size)
            ? PlaceholderImages.Draw(AssetKind.Named(pieces[0]), id, size)
            : null;
    }

    private static FileInfo StandIn(AssetKind kind, long id, Resolution size, FileInfo? other) => new()
    {
        FileType = FileType.Thumbnail,
        Resolution = size,
        Extension = other?.Extension ?? kind.ThumbnailExtension,
        Version = other?.Version ?? $"{STAND_IN}{kind.Name}-{id}-{size.ToString()[1..]}",
    };

    private static (FileInfo File, string Path)[] Read(DirectoryInfo folder, FileVersions versions)
    {
        var record = $"{folder.Parent!.Name}/{folder.Name}";
        return
        [
            .. folder.EnumerateFiles().OrderBy(file => file.Name, StringComparer.Ordinal)
                .Select(file => (Describe(file, versions.Of($"{record}/{file.Name}", file)), file.FullName)),
        ];
    }

    private static FileInfo Describe(System.IO.FileInfo file, string version)
    {
        // The limit of 2 keeps further underscores in the tag: "MainFile_a_b" gives the tag "a_b".
        // A name that fits no file type throws, which stops the construction.
        var name = Path.GetFileNameWithoutExtension(file.Name).Split('_', 2);
        var isBundle = file.Extension == ".bundle";
        var described = new FileInfo
        {
            FileType = Enum.Parse<FileType>(name[0]),
            Extension = isBundle ? FileExtension.Empty : Enum.Parse<FileExtension>(file.Extension.TrimStart('.'), ignoreCase: true),
            Platform = isBundle ? Platform.Android : null,
            Version = version,
        };
        if (described.FileType == FileType.Thumbnail) described.Resolution = Enum.Parse<Resolution>("_" + name[1]);
        else if (name.Length > 1) described.Tags = [name[1]];
        return described;
    }
}
