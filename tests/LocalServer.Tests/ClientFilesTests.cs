/*
 * Checks that files survive the ways in which a client can lose them: a cleared cache, a clearing
 * that runs beside a fetch, and an upload that broke off. Each test starts its own server and
 * signs in through SignInAsync. NewFile writes small text files whose content equals their name,
 * and ReadAsync fetches them back as text, so a mix-up between two files shows as a wrong word.
 * MakeLevelAsync supplies the level that the files are attached to.
 */
using System.Text;
using Extensions;
using Newtonsoft.Json;
using Ravura;
using Ravura.Authorization;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.Common;

namespace LocalServer.Tests;

/// <summary>The files that the app's own client makes, saves, loses and finds again.</summary>
public class ClientFilesTests
{
    [Fact]
    public async Task A_saved_level_comes_back_with_equal_files()
    {
        await using var server = await TestServer.StartAsync();
        var ravura = await SignInAsync(server);
        var level = await MakeLevelAsync(ravura);
        var e = level.Event[0];
        // Each key is also the text inside its file. The entries stand in the same order as owners
        // below, because the comparison at the end goes by position.
        var contents = new Dictionary<string, FileInfo>
        {
            ["thumbnail"] = NewFile(server, "thumbnail", FileType.Thumbnail, FileExtension.Jpg),
            ["camera"] = NewFile(server, "camera", FileType.MainFile, FileExtension.Txt),
            ["face"] = NewFile(server, "face", FileType.MainFile, FileExtension.Txt),
            ["voice"] = NewFile(server, "voice", FileType.MainFile, FileExtension.Wav),
            ["photo"] = NewFile(server, "photo", FileType.MainFile, FileExtension.Jpg),
        };
        // NewFile passes no resolution to the constructor, so the thumbnail gets its own here.
        contents["thumbnail"].Resolution = Resolution._128x128;
        e.Files = [contents["thumbnail"]];
        e.CameraController.CameraAnimation.Files = [contents["camera"]];
        e.CharacterController[0].FaceVoice.FaceAnimation = new FaceAnimationFullInfo { Files = [contents["face"]] };
        e.CharacterController[0].FaceVoice.VoiceTrack = new VoiceTrackFullInfo { Files = [contents["voice"]] };
        e.SetLocationController.Photo = new PhotoFullInfo { Files = [contents["photo"]] };

        var saved = await ravura.SaveLevel(level);
        Assert.True(saved.IsSuccess, saved.ErrorMessage);
        // Without the clearing, the files could be read from the client's own copies and the test
        // would say nothing of the server. The login data stays, since the same client goes on to
        // load the level.
        Assert.True((await ravura.ClearCacheAsync(deleteUserLoginData: false)).IsSuccess);
        var loaded = (await ravura.GetLevel(saved.Model.Level.Id)).Model.Level.Event[0];

        var faceVoice = loaded.CharacterController[0].FaceVoice;
        IFilesAttachedEntity[] owners =
            [loaded, loaded.CameraController.CameraAnimation, faceVoice.FaceAnimation, faceVoice.VoiceTrack,
                loaded.SetLocationController.Photo];
        // Task.WhenAll returns the results in the order of its tasks, not of their completion, so
        // the texts line up with the keys although the fetches run side by side.
        Assert.Equal(contents.Keys, await Task.WhenAll(owners.Select(owner => ReadAsync(ravura, owner))));
    }

    [Fact]
    public async Task Nothing_that_can_be_cleared_is_left_after_the_clearing()
    {
        await using var server = await TestServer.StartAsync();
        var ravura = await SignInAsync(server);
        var video = (await ravura.GetForYouFeedMLVideoListAsync(null, 1, null)).Models[0];
        // Asks for a picture with caching on, to give the clearing something to remove.
        await ravura.GetImageAsync($"video/{video.Id}", cache: true);

        await ravura.ClearCacheWithoutKeyFileStorage();

        // The second half matters too: the clearable size must be 0 while the whole cache is still
        // above 0, so a clearing that wiped everything would fail here.
        Assert.Equal((0, true), (await ravura.GetClearableSizeKb(), await ravura.GetCacheSizeKb() > 0));
    }

    [Fact]
    public async Task A_file_that_is_asked_for_while_the_cache_is_cleared_stays()
    {
        await using var server = await TestServer.StartAsync();
        var ravura = await SignInAsync(server);
        var bundle = (await ravura.GetMetadataStartPackAsync()).Pack.GlobalUmaBundles[0];
        // Brings the bundle into the client's storage first, so that the clearing and the next
        // fetch meet over a file that is already there.
        Assert.True((await ravura.FetchMainAssetAsync(bundle)).IsSuccess);

        // Left without await on purpose: the fetch below starts while the clearing may still be at
        // work. The clearing is awaited before the check for the file, so a late deletion would be
        // noticed.
        var clearing = ravura.ClearCacheWithoutKeyFileStorage();
        var file = await ravura.FetchMainAssetAsync(bundle);
        Assert.True((await clearing).IsSuccess);

        Assert.True(File.Exists(file.FilePath), file.ErrorMessage);
    }

    [Fact]
    public async Task Every_sample_video_has_a_first_picture()
    {
        await using var server = await TestServer.StartAsync();
        var ravura = await SignInAsync(server);
        var videos = (await ravura.GetForYouFeedMLVideoListAsync(null, 10, null)).Models;

        var pictures = await Task.WhenAll(videos.Select(video => ravura.GetImageAsync($"video/{video.Id}", cache: false)));

        // Assert.All passes on an empty list, so this line keeps a feed without videos from
        // counting as a success.
        Assert.NotEmpty(pictures);
        Assert.All(pictures, picture => Assert.True(picture.IsSuccess, picture.ErrorMessage));
    }

    [Fact]
    public async Task A_level_whose_upload_was_killed_is_saved_by_the_next_run()
    {
        await using var server = await TestServer.StartAsync();
        var ravura = await SignInAsync(server);
        var level = await MakeLevelAsync(ravura);
        var voice = NewFile(server, "voice", FileType.MainFile, FileExtension.Wav);
        level.Event[0].CharacterController[0].FaceVoice.VoiceTrack = new VoiceTrackFullInfo { Files = [voice] };
        // What the app had stored of the level when it ended in the middle of the upload.
        const int UPLOADING = 2;
        // The replacement works on the JSON text and turns each "State":0 in the level into
        // "State":2, wherever it stands. It relies on the serializer writing the state as a
        // number, with no blank after the colon.
        var stored = JsonConvert.SerializeObject(level).Replace("\"State\":0", $"\"State\":{UPLOADING}");

        var nextRun = await SignInAsync(server);
        // A save that waits for the dead upload would never end; after 30 seconds WaitAsync throws
        // a TimeoutException, and the test fails instead of hanging.
        var saved = await nextRun.SaveLevel(JsonConvert.DeserializeObject<LevelFullInfo>(stored)!).WaitAsync(TimeSpan.FromSeconds(30));

        Assert.True(saved.IsSuccess, saved.ErrorMessage);
        Assert.Equal("voice", await ReadAsync(nextRun, saved.Model.Level.Event[0].CharacterController[0].FaceVoice.VoiceTrack));
    }

    /// <summary>
    /// Opens a new client and signs it in with the name and password from the server's settings. A
    /// failed login ends the test here with its message, rather than at some later call.
    /// </summary>
    private static async Task<ServerRavura> SignInAsync(TestServer server)
    {
        var ravura = server.OpenClient();
        var login = await ravura.LogInAsync(
            new UsernameAndPasswordCredentials { Username = server.Settings.SampleUser.Name,
                Password = server.Settings.SampleUser.Password }, savePassword: false);
        Assert.True(login.IsSuccess, login.ErrorMessage);
        return ravura;
    }

    /// <summary>
    /// Takes the level of event template 1 and sets the ids of the level, its first event and that
    /// event's camera animation to 0, so that SaveLevel stores them as new.
    /// </summary>
    private static async Task<LevelFullInfo> MakeLevelAsync(ServerRavura ravura)
    {
        var level = (await ravura.GetEventForEventTemplate(1)).Model.Level;
        level.Id = level.Event[0].Id = level.Event[0].CameraController.CameraAnimation.Id = 0;
        return level;
    }

    /// <summary>
    /// Uses the content as the file name as well. A second call with the same content and extension
    /// on one server writes to the same path.
    /// </summary>
    private static FileInfo NewFile(TestServer server, string content, FileType type, FileExtension extension)
    {
        var path = Path.Combine(server.DataFolder, content + extension.ToExtensionString());
        File.WriteAllText(path, content);
        return new FileInfo(path, type, extension);
    }

    /// <summary>
    /// Fetches the owner's first file, so Files must not be empty. Reading it as text works for the
    /// photo and the voice too, because NewFile puts plain text into them whatever their extension
    /// says.
    /// </summary>
    private static async Task<string> ReadAsync(ServerRavura ravura, IFilesAttachedEntity owner)
    {
        var file = await ravura.FetchMainAssetAsync(owner, owner.Files[0]);
        Assert.True(file.IsSuccess, $"{owner.GetType().Name}: {file.ErrorMessage}");
        return await File.ReadAllTextAsync(file.FilePath!, Encoding.UTF8);
    }
}
