/*
 * Checks how ServerRavura picks, downloads, caches and clears files, using the models that
 * FileService builds. Each test signs in through SignedInClient, whose server either refuses each
 * download or answers with a picture, and then looks at the recorded paths, the cache or the error
 * message. HeldFrame stands in for the frame loop of an app, to show which calls finish at once
 * and which have to wait.
 */
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using Ravura.Tests.Files;
using Ravura.Tests.Http;

namespace Ravura.Tests.Facade;

public class StorageTests
{
    /// <summary>
    /// Each word of the first argument makes one file, and - makes one without a platform; the
    /// versions count up from v0. With "iOS Android" the second file, v1, is asked for, as the
    /// tests run as Android. Without a match the first file that has no platform is taken, under
    /// iOS in the path. A lone file for another platform, or no file, leads to no request.
    /// </summary>
    [Theory]
    [InlineData("iOS Android", "Android/v1")]
    [InlineData("- Android", "Android/v1")]
    [InlineData("- -", "iOS/v0")]
    [InlineData("iOS", null)]
    [InlineData("", null)]
    public async Task The_main_file_is_that_of_this_platform_or_the_only_one(string platforms, string? asked)
    {
        // The 404 makes the result an error in each case, so only the recorded path tells a
        // refused download from one that was not tried.
        using var client = await SignedInClient.StartAsync(_ => new Reply(404, "nothing"));
        // Dropping empty entries turns "" into no files; otherwise Enum.Parse would get an empty
        // string and throw.
        var files = platforms.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select((platform, i) =>
            FileService.Synced(new FileInfo(FileType.MainFile, "v" + i, FileExtension.Empty, null)
            {
                Platform = platform == "-" ? null : Enum.Parse<Platform>(platform),
            }));

        var result = await client.Ravura.GetAssetAsync(new VfxInfo { Id = 5, Files = [.. files] });

        Assert.True(result.IsError);
        Assert.Equal(asked is null ? [] : ["/files/api/Cdn/Vfx/5/MainFile/" + asked], client.Requests.Select(request => request.Path));
    }

    /// <summary>
    /// Three cases: a picture in the wanted size, pictures but not in that size, which the message
    /// names, and no pictures.
    /// </summary>
    [Fact]
    public async Task The_picture_of_a_user_is_that_of_the_main_character()
    {
        using var client = await SignedInClient.StartAsync(_ => new Reply { Bytes = FileService.Picture() });
        var picture = FileService.Synced(new FileInfo(FileType.Thumbnail, "v1", FileExtension.Png, Resolution._128x128));
        var user = new GroupShortInfo { Id = 7, MainCharacterId = 9, MainCharacterFiles = [picture] };

        Assert.True((await client.Ravura.GetThumbnailAsync(user, Resolution._128x128)).IsSuccess);
        Assert.Equal("User does not have thumbnail with resolution: _512x512", (await client.Ravura.GetThumbnailAsync(user, Resolution._512x512)).ErrorMessage);
        Assert.Equal("User does not have thumbnail", (await client.Ravura.GetThumbnailAsync(new GroupShortInfo(), Resolution._128x128)).ErrorMessage);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Cached_files_outlive_a_logout_unless_it_clears_them(bool clearCache)
    {
        using var client = await SignedInClient.StartAsync(_ => new Reply { Bytes = FileService.Picture() });
        var wardrobe = FileService.Wardrobe();
        await client.Ravura.FetchThumbnailAsync(wardrobe, Resolution._128x128);
        // Makes sure that there is something to keep or to clear, without which the checks after
        // the logout would prove nothing.
        Assert.True(client.Ravura.HasCached(wardrobe, wardrobe.Files[0]));

        client.Ravura.LogOut(clearCache);
        await client.LogInAsync();

        Assert.Equal(!clearCache, client.Ravura.HasCached(wardrobe, wardrobe.Files[0]));
        Assert.Equal(clearCache, client.Ravura.IsCacheEmpty);
        // Works in both cases, from the kept file or by a new download into the cleared cache.
        await client.Ravura.FetchThumbnailAsync(wardrobe, Resolution._128x128);
        Assert.True(File.Exists(client.Ravura.GetFilePath(wardrobe, wardrobe.Files[0])));
    }

    [Fact]
    public async Task Whoever_asks_goes_on_before_the_answer_comes_unless_it_is_a_cached_file()
    {
        using var client = await SignedInClient.StartAsync(_ => new Reply { Bytes = FileService.Picture() });
        var wardrobe = FileService.Wardrobe();
        // Fills the cache first, so that the same call within the frame needs no download.
        await client.Ravura.FetchThumbnailAsync(wardrobe, Resolution._128x128);
        var frame = new HeldFrame();

        var file = frame.Begin(() => client.Ravura.FetchThumbnailAsync(wardrobe, Resolution._128x128));
        var tracks = frame.Begin(() => client.Ravura.SearchExternalTracksAsync(search: "", pageNumber: 1));
        // Has to come before End: the search can't finish while its continuation sits in the
        // queue, however fast the server is, whereas the cached file never had to wait.
        Assert.Equal((true, false), (file.IsCompleted, tracks.IsCompleted));

        frame.End();
        Assert.True((await tracks).IsSuccess);
    }

    [Fact]
    public async Task A_full_disk_keeps_nobody_from_logging_out()
    {
        using var client = await SignedInClient.StartAsync(_ => new Reply { Bytes = FileService.Picture() });
        // A directory that bears the name of the cache's data file makes writing that file fail,
        // much as a full disk would.
        Directory.CreateDirectory(Path.Combine(client.DataFolder, "Cache/Production/Cache.data"));

        var result = client.Ravura.LogOut(clearCache: true);

        Assert.True(result.IsSuccess, result.ErrorMessage);
        Assert.False(client.Ravura.IsLoggedIn);
        await client.LogInAsync();
    }

    /// <summary>What is awaited goes on only when the frame has ended.</summary>
    private sealed class HeldFrame : SynchronizationContext
    {
        private readonly Queue<Action> _waiting = [];

        /// <summary>
        /// The context holds only while work runs up to its first real wait; awaits met in that
        /// time capture it and later come back through Post. The former context returns even if
        /// work throws, so the test's own awaits don't end up in the queue.
        /// </summary>
        public T Begin<T>(Func<T> work)
        {
            var former = Current;
            SetSynchronizationContext(this);
            try
            {
                return work();
            }
            finally
            {
                SetSynchronizationContext(former);
            }
        }

        /// <summary>
        /// Also runs what is queued while it drains, until nothing is left.
        /// </summary>
        public void End()
        {
            while (_waiting.TryDequeue(out var work)) work();
        }

        public override void Post(SendOrPostCallback work, object? state) => _waiting.Enqueue(() => work(state));
    }
}
