using System.Security.Cryptography;
using System.Text;
using Engine.Files;
using Ravura.Models.ClientServer.Template;
using Ravura.Models.VideoServer;

namespace UIManaging.Common;

/// <summary>
/// One picture of each film that was seen lately, by the address of its clip. It stands where the film is still on its way,
/// also after the next start of the program.
/// </summary>
public sealed class VideoStills(IStorageRavura ravura) : IUserDataOwner
{
    private const int MOST_KEPT = 60;

    private readonly string _folder = Path.Combine(World.Current.Settings.DataFolder, "Stills");

    private (string Path, Task<Texture?> Picture)? _ahead;

    /// <summary>The clip of the film that the user has watched last in the feed.</summary>
    public string? Watched { get; set; }

    public static string KeyOf(Video video) => $"video/{video.Id}";

    public static string KeyOf(TemplateInfo template) => $"template/{template.Id}";

    /// <summary>Copies the picture; packing and writing it is left to another thread.</summary>
    public Task Keep(string clip, Texture picture)
    {
        var copy = new Texture(picture.Width, picture.Height);
        copy.SetPixels(picture.GetPixels());
        return Task.Run(() => Write(PathOf(clip), copy.EncodeJpeg()));
    }

    /// <summary>A texture that belongs to the caller, or null.</summary>
    public Texture? Find(string? clip) => clip is null ? null : TakeAhead(PathOf(clip)) ?? Read(PathOf(clip));

    /// <summary>Has another thread unpack the picture of a film that is about to be shown.</summary>
    public void ReadAhead(string? clip)
    {
        if (clip is null) return;

        var path = PathOf(clip);
        _ahead = (path, Task.Run(() => Read(path)));
    }

    /// <summary>The server has a small first picture of some films, for whoever sees them for the first time.</summary>
    public async Task<Texture?> Fetch(string key)
    {
        var answer = await ravura.GetImageAsync(key, cache: false);
        return answer.IsSuccess ? answer.Model : null;
    }

    public void ClearUserData()
    {
        (Watched, _ahead) = (null, null);
        if (Directory.Exists(_folder)) Directory.Delete(_folder, recursive: true);
    }

    /// <summary>The server's address may change from start to start, the path on it does not.</summary>
    private string PathOf(string clip)
    {
        var path = Uri.TryCreate(clip, UriKind.Absolute, out var address) ? address.AbsolutePath : clip;
        return Path.Combine(_folder, Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(path))) + ".jpg");
    }

    private Texture? TakeAhead(string path)
    {
        if (_ahead is not { } ahead || ahead.Path != path) return null;

        _ahead = null;
        return ahead.Picture.IsCompletedSuccessfully ? ahead.Picture.Result : null;
    }

    private static Texture? Read(string path)
    {
        try
        {
            return Texture.Decode(File.ReadAllBytes(path), hasMipmaps: false);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    private void Write(string path, byte[] file)
    {
        try
        {
            SafeFile.WriteAllBytes(path, file);
            foreach (var old in new DirectoryInfo(_folder).GetFiles().OrderByDescending(kept => kept.LastWriteTimeUtc).Skip(MOST_KEPT))
                old.Delete();
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The still of a film was not kept: {exception.Message}");
        }
    }
}
