using System.Security.Cryptography;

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
            string name;
            await using (var file = new FileStream(temporary, FileMode.CreateNew, FileAccess.ReadWrite))
            {
                await content.CopyToAsync(file, token);
                file.Position = 0;
                name = Convert.ToHexStringLower(await SHA256.HashDataAsync(file, token));
                file.Flush(flushToDisk: true);
            }
            File.Move(temporary, PathOf(name), overwrite: true);
            return name;
        }
        finally
        {
            File.Delete(temporary);
        }
    }

    public string PathOf(string name) => Path.Combine(_folder, name);
}
