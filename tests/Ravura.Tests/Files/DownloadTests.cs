/*
 * Runs the file service against a local test server and checks downloading, sharing, caching and
 * the handling of faults. A test sets Answer to decide the reply to a request and later looks at
 * Server.Requests to see what really travelled. Two ways in are compared: Fetch must end with a
 * file on disk and gives its path, while GetAssetAsync, mostly called through Ask, gives the
 * loaded object or its raw bytes. Several tests hold a reply back with a TaskCompletionSource to
 * fix the order of events, so a wrong wait shows up as a test that hangs.
 */
using Engine;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Models.Common;
using Ravura.Results;
using Ravura.Tests.Http;

namespace Ravura.Tests.Files;

public sealed class DownloadTests : IDisposable
{
    private readonly FileService _service = new();

    /// <summary>
    /// Names of static fields of Reply, mixed with status codes. They are plain strings so that the
    /// runner can list the cases one by one; the test turns them back into replies.
    /// </summary>
    public static TheoryData<string> Faults =>
        [nameof(Reply.Silence), nameof(Reply.Break), nameof(Reply.BreakInside), nameof(Reply.Nonsense), "500", "404"];

    public void Dispose() => _service.Dispose();

    [Fact]
    public async Task A_file_travels_once_and_then_comes_from_the_cache()
    {
        var asset = FileService.Wardrobe();
        _service.Answer = _ => new Reply { Bytes = FileService.Picture() };

        var first = await _service.Files.GetAssetAsync(asset, asset.Files[0], cacheFile: true, default);
        var second = await _service.Files.GetAssetAsync(asset, asset.Files[0], cacheFile: true, default);

        Assert.Equal(4, ((Texture)first.Object).Width);
        // The name is that of the file in the cache folder, and the single request below confirms
        // that the second call did not go to the server.
        Assert.Equal("Thumbnail_128x128.png", ((Texture)second.Object).Name);
        var request = Assert.Single(_service.Server.Requests);
        Assert.Equal("/Cdn/Wardrobe/7/Thumbnail/128x128/v1", request.Path);
        Assert.Equal("Bearer secret", request.Header("Authorization"));
    }

    [Fact]
    public async Task All_who_ask_at_once_share_one_download_and_each_owns_its_thumbnail()
    {
        var asked = 0;
        _service.Answer = _ =>
        {
            // Holds the replies back until all 40 calls have been made. Otherwise an early
            // download could finish first, and later callers would find the file in the cache
            // instead of sharing a download.
            Waiting.Until(() => asked == 40);
            return new Reply { Bytes = FileService.Picture() };
        };

        // Ids 0 to 9 are asked for four times each. ToArray is needed because Select is lazy:
        // without it the calls would not start before asked is set.
        var calls = Enumerable.Range(0, 40).Select(i => Ask(FileService.Wardrobe(id: i % 10))).ToArray();
        asked = calls.Length;
        var results = await Task.WhenAll(calls);

        Assert.Equal(10, _service.Server.Requests.Length);
        // Callers share the bytes but not the texture, so one of them can destroy its own without
        // spoiling another's.
        Assert.Equal(40, results.Select(result => result.Object).Distinct().Count());
    }

    [Fact]
    public async Task A_newer_version_does_not_wait_for_the_older()
    {
        var answer = new TaskCompletionSource();
        _service.Answer = request =>
        {
            // Keeps v1 waiting until v2 has arrived. If the newer version queued behind the older,
            // the await on it would not return.
            if (request.Path.EndsWith("v1")) answer.Task.Wait();
            // The last two characters of the path are the version, so the body shows which request
            // it answers.
            return new Reply(Body: request.Path[^2..]);
        };

        var older = Ask(FileService.Wardrobe(version: "v1", extension: FileExtension.Gif));
        var newer = await Ask(FileService.Wardrobe(version: "v2", extension: FileExtension.Gif));
        answer.SetResult();

        Assert.Equal("v2"u8.ToArray(), newer.RawData);
        // The older caller still gets its own bytes, although the newer version was finished
        // first.
        Assert.Equal("v1"u8.ToArray(), (await older).RawData);
    }

    [Theory]
    [MemberData(nameof(Faults))]
    public async Task A_fault_gives_an_error_and_the_next_try_works(string fault)
    {
        // Status codes become replies directly; other names are looked up as public static fields
        // of Reply by reflection, so a renamed field must keep matching Faults.
        var reply = fault switch
        {
            "500" => new Reply(500, "out of order"),
            "404" => new Reply(404),
            _ => (Reply)typeof(Reply).GetField(fault)!.GetValue(null)!,
        };
        var asset = FileService.Wardrobe();
        _service.Answer = _ => reply;
        // A silent server is noticed only when the limit runs out, so this case restarts the
        // service with a short one.
        if (fault == nameof(Reply.Silence)) _service.Restart(silenceLimit: 3);

        // Both ways in ask for the same file at the same time, and both must report the fault as a
        // result instead of throwing.
        FileResult[] results = await Task.WhenAll<FileResult>(
            AsFileResult(_service.Files.GetAssetAsync(asset, asset.Files[0], cacheFile: true, default)),
            AsFileResult(_service.Files.Fetch(asset, asset.Files[0], default)));

        Assert.All(results, result => Assert.True(result is { IsError: true, ErrorMessage.Length: > 0 }));
        // A 404 is a clear answer from the server, so the line counts as up. The other faults, 500
        // among them, count as a line that is down.
        Assert.All(results, result => Assert.Equal(fault != "404", result.IsLineDown));
        Assert.Empty(_service.Cache.FilesData);

        // The same file is asked for again, so neither the failed download nor its error may have
        // been remembered.
        _service.Answer = _ => new Reply { Bytes = FileService.Picture() };
        Assert.True((await _service.Files.Fetch(asset, asset.Files[0], default)).IsSuccess);
        Assert.True((await _service.Files.GetAssetAsync(asset, asset.Files[0], cacheFile: true, default)).IsSuccess);

        // Task<T> is not covariant: a Task<GetAssetResult> cannot be passed as a Task<FileResult>,
        // so the call is awaited and its result converted.
        static async Task<FileResult> AsFileResult<T>(Task<T> call) where T : FileResult => await call;
    }

    [Fact]
    public async Task What_is_no_picture_is_not_kept()
    {
        var asset = FileService.Wardrobe();
        // A page arrives where a picture was expected, as a network with a sign-in page may send
        // it. The caller still gets a texture, but the bytes must not stay in the cache, or the
        // second Ask would not show the real picture with width 4.
        _service.Answer = _ => new Reply(Body: "<html>Please sign in to this network</html>");
        Assert.IsType<Texture>((await Ask(asset)).Object);

        _service.Answer = _ => new Reply { Bytes = FileService.Picture() };
        Assert.Equal(4, ((Texture)(await Ask(asset)).Object).Width);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task A_cached_file_that_is_damaged_or_gone_is_fetched_again(bool isGone)
    {
        var asset = FileService.Wardrobe();
        _service.Answer = _ => new Reply { Bytes = FileService.Picture() };
        // Fetch puts the file on disk and tells where, so that the test can spoil it without the
        // cache knowing.
        var path = (await _service.Files.Fetch(asset, asset.Files[0], default)).FilePath!;

        if (isGone) File.Delete(path);
        else File.WriteAllText(path, "damaged");

        Assert.Equal(4, ((Texture)(await Ask(asset)).Object).Width);
        // One request for the first fetch and one for the repair.
        Assert.Equal(2, _service.Server.Requests.Length);
        if (!isGone) return;

        // Ask has just repaired the file, so it is removed once more to check that Fetch also
        // notices the loss instead of returning the path of a file that is gone.
        File.Delete(path);
        Assert.True(File.Exists((await _service.Files.Fetch(asset, asset.Files[0], default)).FilePath));
    }

    [Fact]
    public async Task A_killed_app_leaves_no_file_that_passes_for_another_version()
    {
        // The two versions share one place on disk, because the path holds no version; only the
        // index tells them apart.
        var (older, newer) = (FileService.Wardrobe(version: "v1", extension: FileExtension.Gif), FileService.Wardrobe(version: "v2", extension: FileExtension.Gif));
        _service.Answer = request => new Reply(Body: request.Path[^2..]);
        await _service.Files.Fetch(older, older.Files[0], default);
        // Saved between the two fetches, so that after the restart the index says v1 while the
        // file holds v2. Asking for v1 must not return those v2 bytes.
        _service.Cache.SaveCacheDataToFile();
        await _service.Files.Fetch(newer, newer.Files[0], default);

        _service.Restart();

        Assert.Equal("v1"u8.ToArray(), (await Ask(older)).RawData);
    }

    [Fact]
    public async Task On_a_full_disk_only_files_that_must_lie_there_fail()
    {
        var asset = FileService.Wardrobe();
        _service.Answer = _ => new Reply { Bytes = FileService.Picture() };
        var incoming = Path.Combine(_service.Root, "Test/Incoming");
        Directory.CreateDirectory(Path.GetDirectoryName(incoming)!);
        // A plain file with the name of the folder makes every attempt to create Incoming fail,
        // which has the effect of a disk that takes no more files.
        File.WriteAllText(incoming, "no folder can be made here");

        // Fetch promises a file on disk and so has to fail, while Ask can load the picture from
        // the bytes it received.
        Assert.True((await _service.Files.Fetch(asset, asset.Files[0], default)).IsError);
        Assert.True((await Ask(asset)).IsSuccess);

        // With the obstacle gone the next Fetch must work, so the earlier failure may not stick.
        File.Delete(incoming);
        Assert.True((await _service.Files.Fetch(asset, asset.Files[0], default)).IsSuccess);
    }

    [Fact]
    public async Task Who_gives_up_does_not_stop_the_others()
    {
        using var cancellation = new CancellationTokenSource();
        var answer = new TaskCompletionSource();
        _service.Answer = _ =>
        {
            answer.Task.Wait();
            return new Reply { Bytes = FileService.Picture() };
        };

        // Asset and file come from separate calls of Wardrobe(), and the second caller brings
        // another copy, so a shared download has to be matched by values and not by reference.
        var first = _service.Files.GetAssetAsync(FileService.Wardrobe(), FileService.Wardrobe().Files[0], true, cancellation.Token);
        var second = Ask(FileService.Wardrobe());
        await cancellation.CancelAsync();

        // The reply is still held back here: the cancelled caller must return at once and may not
        // wait for the download.
        Assert.True((await first).IsRequestCanceled);
        answer.SetResult();
        Assert.True((await second).IsSuccess);
    }

    [Fact]
    public async Task A_file_changed_on_this_device_is_read_from_where_it_lies()
    {
        var path = Path.Combine(Directory.CreateDirectory(_service.Root).FullName, "animation.txt");
        File.WriteAllText(path, "frames");
        var animation = new CameraAnimationFullInfo { Files = [new FileInfo(path, FileType.MainFile, FileExtension.Txt)] };
        // An empty path leaves nothing to read, which must come back as an error message and not
        // as an exception.
        var lost = new CameraAnimationFullInfo { Files = [new FileInfo("", FileType.MainFile, FileExtension.Txt)] };

        var result = await _service.Files.GetAssetAsync(animation, animation.Files[0], cacheFile: false, default);

        Assert.Equal("frames", ((Engine.Files.TextAsset)result.Object).Text);
        Assert.Equal("Modified file must have path to modified file",
            (await _service.Files.GetAssetAsync(lost, lost.Files[0], cacheFile: false, default)).ErrorMessage);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_file_whose_save_has_failed_is_still_read_from_where_it_lies(bool hadArrived)
    {
        var path = Path.Combine(Directory.CreateDirectory(_service.Root).FullName, "animation.txt");
        File.WriteAllText(path, "frames");
        var file = new FileInfo(path, FileType.MainFile, FileExtension.Txt);
        // Both calls move the file out of its modified state, yet it still lies only on this
        // device, so its local path must go on being used.
        if (hadArrived) file.TagAsDeployed();
        else file.TasAsInUploadingProcess();

        var result = await _service.Files.GetAssetAsync(new CameraAnimationFullInfo { Id = -1, Files = [file] }, file, false, default);

        Assert.Equal("frames", ((Engine.Files.TextAsset)result.Object).Text);
    }

    [Fact]
    public async Task A_file_that_the_server_will_copy_comes_from_its_source()
    {
        var original = FileService.Wardrobe(id: 42, version: "v9");
        var copy = new WardrobeFullInfo { Id = -1, Files = [new FileInfo(original, original.Files[0])] };
        _service.Answer = _ => new Reply { Bytes = FileService.Picture() };

        Assert.True((await _service.Files.GetAssetAsync(copy, copy.Files[0], cacheFile: true, default)).IsSuccess);

        // The copy has id -1, so the address must be built from the id and version of its source,
        // 42 and v9.
        Assert.Equal("/Cdn/Wardrobe/42/Thumbnail/128x128/v9", Assert.Single(_service.Server.Requests).Path);
    }

    [Fact]
    public async Task Video_clips_are_stored_but_never_loaded()
    {
        var clip = new VideoClipFullInfo { Id = 3, Files = [FileService.Synced(new FileInfo(FileType.MainFile, "v1", FileExtension.Mp4, null))] };
        _service.Answer = _ => new Reply(Body: "film");

        var result = await _service.Files.GetAssetAsync(clip, clip.Files[0], cacheFile: true, default);

        // There is no object for a clip; the caller gets the path and the hint to stream it from
        // disk.
        Assert.Equal((null, StreamingType.FromDisk), (result.Object, result.StreamingType));
        Assert.Equal("film", File.ReadAllText(result.FilePath!));
    }

    [Fact]
    public async Task The_start_pack_tells_which_files_are_missing()
    {
        var pack = new PreFetchPack { BodyAnimations = [Bundle(6), Bundle(7), Bundle(8)], Vfxs = [Bundle(1)] };
        _service.Answer = request => request.Path.Contains("/7/") ? new Reply(404) : new Reply(Body: "bundle");
        var progress = new List<float>();

        // With one request at a time the progress values come in a fixed order and the list is not
        // written to by two callbacks at once.
        var result = await _service.Files.FetchAssets(pack, maxConcurrentRequests: 1, progress.Add);

        // The reply for 7 has no body, so the status serves as the reason. A reply with a body
        // gives that text instead, as the test of chat messages shows.
        Assert.Equal("Succeed loaded: 3\nFailed to load BodyAnimationInfo Id 7. Reason: 404 NotFound", result.ErrorMessage);
        // Four files give steps of a quarter. The failed one counts as done too, otherwise 1 would
        // not be reached.
        Assert.Equal([0.25f, 0.5f, 0.75f, 1], progress);
        Assert.All(_service.Server.Requests, request => Assert.Contains("/MainFile/Android/", request.Path));
        // An empty pack is a success, and the progress callback may be null.
        Assert.True((await _service.Files.FetchAssets(new PreFetchPack(), 1, null)).IsSuccess);
    }

    [Fact]
    public async Task A_message_shows_the_pictures_that_came()
    {
        var message = new ChatMessage
        {
            Id = 1,
            Files =
            [
                FileService.Synced(new FileInfo(FileType.MainFile, "good", FileExtension.Png, null)),
                FileService.Synced(new FileInfo(FileType.MainFile, "lost", FileExtension.Png, null)),
            ],
        };
        _service.Answer = request => request.Path.EndsWith("good") ? new Reply { Bytes = FileService.Picture() } : new Reply(404, "lost");

        var result = await _service.Files.GetMessageFiles(message);

        // One lost picture does not discard the other: the result carries the error and the image
        // that came.
        Assert.Equal("lost", result.ErrorMessage);
        Assert.Single(result.Images);
    }

    private static PreFetchEntityInfo Bundle(long id) => new()
    {
        Id = id,
        Files = [FileService.Synced(new FileInfo(FileType.MainFile, "v1", FileExtension.Empty, null) { Platform = Platform.Android })],
    };

    private Task<GetAssetResult> Ask(WardrobeFullInfo asset) =>
        _service.Files.GetAssetAsync(asset, asset.Files[0], cacheFile: true, default);
}
