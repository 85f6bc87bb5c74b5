/*
 * Checks the cached storage pictures of the asset service: versions, shared downloads,
 * cancellation, damaged files and paths. By default Serve answers each request: a POST asks for
 * the version of a key and gets _version, a GET downloads the picture. Tests steer the run by
 * changing _version or replacing the answer, then look at the recorded requests and at the files
 * below Root. Those that replace the answer mostly hold a GET back, to fix the order in which
 * callers overlap.
 */
using Engine;
using Ravura.Tests.Http;

namespace Ravura.Tests.Files;

public sealed class StorageFileTests : IDisposable
{
    private const string KEY = "popup/level_creation/locked";

    private readonly FileService _service = new();
    private string _version = "1";

    public StorageFileTests() => _service.Answer = Serve;

    public void Dispose() => _service.Dispose();

    [Fact]
    public async Task Only_the_current_version_is_kept()
    {
        Assert.False(_service.Files.HasImageCached(KEY));
        Assert.True((await _service.Files.FetchImageAsync(KEY, default)).IsSuccess);
        // From here the server names version 2, so the next call downloads again. The call after
        // that finds version 2 on disk, which leaves two downloads for three successful calls.
        _version = "2";
        Assert.True((await _service.Files.GetImageAsync(KEY, cache: true, default)).IsSuccess);
        Assert.True((await _service.Files.GetImageAsync(KEY, cache: true, default)).IsSuccess);

        Assert.Equal(["/Cdn/StorageFile/1/" + KEY, "/Cdn/StorageFile/2/" + KEY], Downloads);
        // The key becomes a folder and the version the file name, so a file "1" left behind would
        // show up here.
        Assert.Equal([Path.Combine(_service.Root, "Test/StorageFiles", KEY, "2")], Directory.GetFiles(_service.Root, "*", SearchOption.AllDirectories));
        Assert.Equal(4, _service.Files.GetImageFromCache(KEY).Model.Width);
    }

    [Fact]
    public async Task All_who_want_a_picture_at_once_share_its_download_but_each_may_destroy_his_own()
    {
        _service.Answer = request =>
        {
            // Each caller asks for the version by POST first. Holding the download until all eight
            // have asked keeps an early one from finishing before the others come.
            if (request.Method == "GET") Waiting.Until(() => _service.Server.Requests.Count(asked => asked.Method == "POST") == 8);
            return Serve(request);
        };

        var pictures = await Task.WhenAll(Enumerable.Range(0, 8).Select(_ => _service.Files.GetImageAsync(KEY, cache: true, default)));

        Assert.All(pictures, picture => Assert.Equal((true, 4), (picture.IsSuccess, picture.Model.Width)));
        Assert.Single(Downloads);
        // A shared texture would be lost to the others as soon as one caller destroyed it.
        Assert.Equal(8, pictures.Select(picture => picture.Model).Distinct().Count());
    }

    [Fact]
    public async Task Who_gives_up_takes_the_picture_from_nobody_else()
    {
        using var gate = new ManualResetEventSlim();
        using var cancellation = new CancellationTokenSource();
        _service.Answer = request =>
        {
            if (request.Method == "GET") gate.Wait();
            return Serve(request);
        };

        var first = _service.Files.GetImageAsync(KEY, cache: true, cancellation.Token);
        // The first caller has to start the download before the second joins, so that the
        // cancellation hits the one who began it.
        Waiting.Until(() => Downloads.Length == 1);
        var second = _service.Files.GetImageAsync(KEY, cache: true, default);
        Waiting.Until(() => _service.Server.Requests.Count(asked => asked.Method == "POST") == 2);
        cancellation.Cancel();
        Assert.True((await first).IsRequestCanceled);
        gate.Set();

        Assert.True((await second).IsSuccess);
    }

    [Fact]
    public async Task What_is_no_picture_is_not_kept()
    {
        _service.Answer = request => request.Method == "POST" ? Serve(request) : new Reply(Body: "<html>");

        // Showing a picture still yields a texture when the content cannot be read, while fetching
        // reports the error.
        Assert.IsType<Texture>((await _service.Files.GetImageAsync(KEY, cache: true, default)).Model);
        Assert.True((await _service.Files.FetchImageAsync(KEY, default)).IsError);

        Assert.False(_service.Files.HasImageCached(KEY));
        Assert.Equal("Requested file is not cached. File key: " + KEY, _service.Files.GetImageFromCache(KEY).ErrorMessage);
    }

    [Fact]
    public async Task A_damaged_picture_makes_way_for_a_whole_one()
    {
        await _service.Files.FetchImageAsync(KEY, default);
        var path = Path.Combine(_service.Root, "Test/StorageFiles", KEY, "1");

        File.WriteAllText(path, "damaged");
        Assert.Equal(4, (await _service.Files.GetImageAsync(KEY, cache: true, default)).Model.Width);
        Assert.Equal(4, _service.Files.GetImageFromCache(KEY).Model.Width);

        // With the server the damaged file was replaced. GetImageFromCache asks no server, so it
        // can only fail, and afterwards the key no longer counts as cached.
        File.WriteAllText(path, "damaged");
        Assert.True(_service.Files.GetImageFromCache(KEY).IsError);
        Assert.False(_service.Files.HasImageCached(KEY));
    }

    [Fact]
    public async Task On_a_full_disk_a_picture_can_still_be_shown()
    {
        Directory.CreateDirectory(Path.Combine(_service.Root, "Test"));
        // A plain file where the folder belongs makes every write below it fail, much as a full
        // disk would.
        File.WriteAllText(Path.Combine(_service.Root, "Test/StorageFiles"), "no folder can be made here");

        Assert.Equal(4, (await _service.Files.GetImageAsync(KEY, cache: true, default)).Model.Width);
        Assert.Equal("The picture cannot be stored. File key: " + KEY, (await _service.Files.FetchImageAsync(KEY, default)).ErrorMessage);
    }

    /// <summary>
    /// From Cache/Test/StorageFiles three steps up reach the folder above Cache. The version needs
    /// six, because the three parts of KEY lie in between.
    /// </summary>
    [Theory]
    [InlineData("../../../outside", "1")]
    [InlineData("", "1")]
    [InlineData(KEY, "../../../../../../outside")]
    public async Task No_key_or_version_leads_out_of_the_folder(string key, string version)
    {
        _version = version;

        Assert.True((await _service.Files.FetchImageAsync(key, default)).IsError);
        Assert.True(_service.Files.GetImageFromCache(key).IsError);

        Assert.False(Directory.Exists(_service.Root));
    }

    private string[] Downloads => [.. _service.Server.Requests.Where(request => request.Method == "GET").Select(request => request.Path)];

    private Reply Serve(ReceivedRequest request)
    {
        if (request.Method == "GET")
        {
            // The pause keeps the download running while the other callers are still handling
            // their version replies.
            Thread.Sleep(100);
            return new Reply { Bytes = FileService.Picture() };
        }

        // A failure here is thrown in the server's task, so the test sees it only as a broken
        // connection.
        Assert.Contains("\"Key\":", request.Body);
        return new Reply(Body: $$"""{"key":"any","version":"{{_version}}"}""");
    }
}
