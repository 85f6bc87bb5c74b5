using Engine;
using Ravura.Authorization;
using Ravura.Encryption;
using Ravura.Files;
using Ravura.Http;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using Ravura.Modules.Serialization;
using Ravura.Tests.Http;

namespace Ravura.Tests.Files;

/// <summary>A file service with a folder of its own, and a server that answers as the test says.</summary>
public sealed class FileService : IDisposable, IHostProvider
{
    private readonly string _folder = Directory.CreateTempSubdirectory("files-").FullName;
    private readonly Serializer _serializer = new();
    private readonly EncryptionService _encryption = new(new EncryptionKeys(new string('K', 32), new string('V', 16)));

    public FileService(Func<ReceivedRequest, Reply>? answer = null)
    {
        Answer = answer ?? (_ => new Reply(404, "nothing here"));
        Server = new LoopbackServer(request => Answer(request));
        Restart();
    }

    public Func<ReceivedRequest, Reply> Answer { get; set; }

    public LoopbackServer Server { get; }

    internal AssetsCache Cache { get; private set; } = null!;

    public IAssetService Files { get; private set; } = null!;

    public string Root => Path.Combine(_folder, "Cache");

    public string AuthUrl => Server.Address;
    public string ClientServerHost => Server.Address;
    public string MainServerHost => Server.Address;
    public string AssetManagerServerHost => Server.Address;
    public string AssetSeverHost => Server.Address;
    public string UserServerHost => Server.Address;
    public string VideoServerHost => Server.Address;
    public string NotificationServerHost => Server.Address;
    public string ChatServerHost => Server.Address;

    /// <summary>As after a new start of the app, whether the index was saved before or not.</summary>
    /// <param name="silenceLimit">In seconds. A short one is for tests of silence only: a busy machine is slow to answer.</param>
    public void Restart(double silenceLimit = 60)
    {
        var readers = new AssetReaderProvider(_encryption);
        Cache = new AssetsCache(Root, QMEnvironment.Test, readers, _serializer, _encryption);
        var settings = new RavuraSettings();
        var transport = new HttpTransport("test") { SilenceLimit = TimeSpan.FromSeconds(silenceLimit) };
        var requests = new RequestHelper(transport, new ProxyManager(settings), "session", settings);
        requests.SetToken(new AuthToken("secret", null));
        Files = new AssetService(
            this, requests, _serializer, readers, Cache, new StorageFileCache(Root, QMEnvironment.Test), Platform.Android);
    }

    public static byte[] Picture(byte shade = 100)
    {
        var texture = new Texture(4, 4);
        texture.Fill(new Color32(shade, shade, shade));
        return texture.EncodePng();
    }

    public static WardrobeFullInfo Wardrobe(long id = 7, string version = "v1", FileExtension extension = FileExtension.Png) => new()
    {
        Id = id,
        Files = [Synced(new FileInfo(FileType.Thumbnail, version, extension, Resolution._128x128))],
    };

    public static FileInfo Synced(FileInfo file)
    {
        file.TagAsSyncedWithServer();
        return file;
    }

    public void Dispose()
    {
        Server.Dispose();
        DeleteFolder(_folder);
    }

    /// <summary>Nobody waits for a download to reach the cache, so it may still be on its way there when a test is over.</summary>
    public static void DeleteFolder(string folder)
    {
        for (var attempt = 1; Directory.Exists(folder); attempt++)
        {
            try
            {
                Directory.Delete(folder, recursive: true);
            }
            catch (IOException) when (attempt < 50)
            {
                Thread.Sleep(20);
            }
        }
    }
}
