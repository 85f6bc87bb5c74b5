using System.Security.Cryptography;
using LocalServer.Media;

namespace LocalServer.Files;

/// <summary>Bytes in the data folder, named by their SHA-256, so that equal ones are kept once.</summary>
public class Blobs(ServerSettings settings)
{
    private readonly string _folder = Directory.CreateDirectory(Path.Combine(settings.DataFolder, "blobs")).FullName;

    /// <summary>Answers the name; a broken stream leaves nothing behind.</summary>
    public async Task<string> KeepAsync(Stream content, CancellationToken token = default)
    {
        var temporary = Path.Combine(_folder, Path.GetRandomFileName());
        try
        {
            var name = await WriteAsync(temporary, content, token);
            Keep(temporary, name);
            return name;
        }
        finally
        {
            File.Delete(temporary);
        }
    }

    /// <summary>Keeps a picture, film or sound only without what it tells of where it was made.</summary>
    /// <returns>The SHA-256 of what came, and the name of what is kept.</returns>
    public async Task<(string Original, string Name)> KeepWithoutMetadataAsync(Stream content, CancellationToken token = default)
    {
        var temporary = Path.Combine(_folder, Path.GetRandomFileName());
        try
        {
            var original = await WriteAsync(temporary, content, token);
            if (MediaMetadata.IsIn(temporary)) return (original, await CopyWithoutMetadataAsync(temporary, token));

            Keep(temporary, original);
            return (original, original);
        }
        finally
        {
            File.Delete(temporary);
        }
    }

    /// <summary>Takes over a file that the server made; answers its name.</summary>
    public async Task<string> TakeAsync(string path, CancellationToken token = default)
    {
        await using (var file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.Read, 4096, FileOptions.DeleteOnClose))
            return await KeepAsync(file, token);
    }

    /// <summary>Answers the name of the same picture, film or sound without what it tells of where it was made.</summary>
    public async Task<string> RemoveMetadataAsync(string name, CancellationToken token = default) =>
        MediaMetadata.IsIn(PathOf(name)) ? await CopyWithoutMetadataAsync(PathOf(name), token) : name;

    public void KeepOnly(HashSet<string> names, DateTime olderThan)
    {
        foreach (var file in new DirectoryInfo(_folder).EnumerateFiles()
            .Where(file => !names.Contains(file.Name) && file.LastWriteTimeUtc < olderThan)) file.Delete();
    }

    public string PathOf(string name) => Path.Combine(_folder, name);

    /// <summary>Windows replaces no file that is being read; then the same bytes are there already, and count as new.</summary>
    private void Keep(string temporary, string name)
    {
        var path = PathOf(name);
        try
        {
            File.Move(temporary, path, overwrite: true);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException && File.Exists(path))
        {
            File.SetLastWriteTimeUtc(path, DateTime.UtcNow);
        }
    }

    /// <summary>Answers the SHA-256.</summary>
    private static async Task<string> WriteAsync(string path, Stream content, CancellationToken token)
    {
        await using var file = new FileStream(path, FileMode.CreateNew, FileAccess.ReadWrite);
        await content.CopyToAsync(file, token);
        file.Position = 0;
        var hash = Convert.ToHexStringLower(await SHA256.HashDataAsync(file, token));
        file.Flush(flushToDisk: true);
        return hash;
    }

    private async Task<string> CopyWithoutMetadataAsync(string path, CancellationToken token)
    {
        await using var copy = new FileStream(Path.Combine(_folder, Path.GetRandomFileName()), new FileStreamOptions
        {
            Mode = FileMode.CreateNew, Access = FileAccess.ReadWrite, Options = FileOptions.DeleteOnClose,
        });
        MediaMetadata.CopyWithout(path, copy);
        copy.Position = 0;
        return await KeepAsync(copy, token);
    }
}
