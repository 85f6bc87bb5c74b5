using System.Security.Cryptography;
using LocalServer.Safety;
using LocalServer.Storage;
using LocalServer.Web;
using LocalServer.World;
using Ravura.Models.Common;

namespace LocalServer.Files;

/// <summary>Gives saved records their files, and finds any file by its version.</summary>
public class RecordFiles(Session session, Uploads uploads, Blobs blobs, WorldFiles worldFiles)
{
    /// <summary>They are listed wherever their record is.</summary>
    private const int MOST_FILES = 100;

    private static readonly Dictionary<string, FileExtension> USUAL_EXTENSIONS = new()
    {
        ["VoiceTrack"] = FileExtension.Wav, ["UserSound"] = FileExtension.Mp3, ["Photo"] = FileExtension.Jpg,
        ["VideoClip"] = FileExtension.Mp4, ["Crew"] = FileExtension.Jpg,
    };

    /// <summary>
    /// Takes each sent file's bytes from its upload, from the file it copies, or from the file that already has its version,
    /// and answers the files as the record holds them from now on.
    /// </summary>
    public List<FileInfo> Save(AssetKind kind, long id, ICollection<FileInfo>? sent) => sent?.Count > MOST_FILES
        ? throw Refusal.Invalid("TooManyFiles", $"Use at most {MOST_FILES} files.")
        : [.. (sent ?? []).Select(file => Save(kind, id, file))];

    private FileInfo Save(AssetKind kind, long id, FileInfo file)
    {
        TextLength.Require(string.Join(' ', file.Tags ?? []), TextLength.NAME);
        var saved = new FileInfo
        {
            FileType = file.FileType,
            Resolution = file.Resolution,
            Platform = file.Platform,
            Tags = file.Tags,
            Extension = file.Extension == FileExtension.Null ? UsualExtension(kind, file.FileType) : file.Extension,
            Version = IsUnchanged(kind, id, file) ? file.Version : NewVersion(),
        };
        if (saved.Version != file.Version)
            session.Run($"insert into files values ({saved.Version}, {kind.Name}, {id}, {FindBlob(file)}, {saved.Extension})");
        return saved;
    }

    /// <summary>Gives a record a file whose bytes the server made itself.</summary>
    public string Add(AssetKind kind, long id, string blob, FileExtension extension)
    {
        var version = NewVersion();
        session.Run($"insert into files values ({version}, {kind.Name}, {id}, {blob}, {extension})");
        return version;
    }

    /// <summary>Gives a file another address, so that those who know the old one can't open it any more.</summary>
    public string Move(string version)
    {
        var next = NewVersion();
        // Files of the sample world have fixed addresses.
        return session.Run($"update files set version = {next} where version = {version}") > 0 ? next : version;
    }

    /// <summary>The SHA-256 of a saved file.</summary>
    public string HashOf(string version) => session.Value<string>($"select blob from files where version = {version}")!;

    /// <summary>Where the bytes of a version lie, and what they are; null when no record has it.</summary>
    public (string Path, FileExtension Extension)? Find(string version) =>
        worldFiles.Find(version)
        ?? session.Rows($"select blob, extension from files where version = {version}",
                row => ((string, FileExtension)?)(blobs.PathOf(row.GetString(0)), (FileExtension)row.GetInt32(1)))
            .FirstOrDefault();

    private string FindBlob(FileInfo file)
    {
        if (file.Source?.UploadId is { Length: > 0 } upload) return uploads.GetBlob(upload);

        var version = file.Source?.CopyFrom?.Version ?? file.Version;
        if (version is not null && session.Value<string>($"select blob from files where version = {version}") is { } blob) return blob;
        if (version is not null && OpenWorldFile(version) is { } content)
        {
            using (content) return blobs.KeepAsync(content).GetAwaiter().GetResult();
        }
        throw Refusal.Invalid("FileNotFound", "A file is missing. Try again.");
    }

    private Stream? OpenWorldFile(string version)
    {
        if (worldFiles.Find(version) is { } file) return File.OpenRead(file.Path);
        return WorldFiles.DrawStandIn(version) is var (picture, _) ? new MemoryStream(picture) : null;
    }

    private static string NewVersion() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(12));

    private bool IsUnchanged(AssetKind kind, long id, FileInfo file) =>
        file is { Source: not { UploadId.Length: > 0 } and not { CopyFrom: not null }, Version: not null }
        && session.Value<bool>($"select exists (select 1 from files where version = {file.Version} and kind = {kind.Name} and record = {id})");

    private static FileExtension UsualExtension(AssetKind kind, FileType type) =>
        type == FileType.Thumbnail ? FileExtension.Png : USUAL_EXTENSIONS.GetValueOrDefault(kind.Name, FileExtension.Txt);
}
