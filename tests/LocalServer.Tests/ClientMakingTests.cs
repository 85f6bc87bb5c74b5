/*
 * Checks that what one client saves can be used elsewhere or later: a level with its files on a
 * second device, and sounds taken from a film. The level test compares the whole level and then
 * loads its files through the other client. The sound tests share the film in TestVideo.BYTES and
 * run each extraction through the server's WithWork.
 */
using Newtonsoft.Json;
using Ravura;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace LocalServer.Tests;

/// <summary>What the app's own client makes on one device and finds again on another.</summary>
public class ClientMakingTests
{
    [Fact]
    public async Task A_level_comes_back_equal_with_its_files()
    {
        await using var server = await TestServer.StartAsync();
        var maker = await server.OpenClientOfSampleUserAsync();
        var level = (await maker.GetEventForEventTemplate(1)).Model.Level;
        // The ids of the level, its event and the camera animation are set to 0, so that SaveLevel
        // stores them as new instead of taking them for the template's own.
        var take = level.Event[0];
        (level.Id, take.Id, take.CameraController.CameraAnimation.Id) = (0, 0, 0);
        var camera = Path.Combine(server.DataFolder, "CameraAnimation.txt");
        File.WriteAllText(camera, "0|1|2|3|4|5|6|7|8|9|10|11|12|13|14");
        take.CameraController.CameraAnimation.Files = [new FileInfo(camera, FileType.MainFile, FileExtension.Txt)];
        var picture = new Engine.Texture(128, 128);
        take.Files = [new FileInfo(picture, FileExtension.Png, Resolution._128x128, FileType.Thumbnail)];

        var saved = await maker.SaveLevel(level);
        Assert.True(saved.IsSuccess, saved.ErrorMessage);
        // The other device name gives a client apart from the maker's, so the level and its files
        // have to come by way of the server.
        var other = await server.OpenClientOfSampleUserAsync("tablet");
        var found = (await other.GetLevel(saved.Model.Level.Id)).Model.Level;

        // Comparing the JSON covers the nested objects, which Assert.Equal on the levels
        // themselves would compare by reference unless they define equality. The order within
        // lists counts as well.
        Assert.Equal(JsonConvert.SerializeObject(saved.Model.Level), JsonConvert.SerializeObject(found));
        var text = await other.GetAssetAsync(found.Event[0].CameraController.CameraAnimation);
        Assert.True(text.IsSuccess, text.ErrorMessage);
        Assert.Equal(File.ReadAllText(camera), Assert.IsType<Engine.Files.TextAsset>(text.Object).Text);
        var thumbnail = await other.GetThumbnailAsync(found.Event[0], Resolution._128x128);
        Assert.Equal(128, Assert.IsType<Engine.Texture>(thumbnail.Object).Width);
        Assert.Contains((await other.GetLevelDrafts(10, 0)).Models, draft => draft.Id == found.Id);
    }

    /// <summary>A change that is sent again after a lost answer is known by its files.</summary>
    [Fact]
    public async Task A_film_gives_the_same_sound_each_time()
    {
        await using var server = await TestServer.StartAsync();
        var maker = await server.OpenClientOfSampleUserAsync();
        var film = await TestVideo.BYTES.Value;

        var first = await server.WithWork(maker.ExtractAudioAsync(film, 1));
        var second = await server.WithWork(maker.ExtractAudioAsync(film, 1));

        Assert.True(second.IsSuccess, second.ErrorMessage);
        // The paths are compared, not the contents: a file name with a random part would fail here
        // even if the sound were the same.
        Assert.Equal(first.FilePath, second.FilePath);
    }

    /// <summary>That deletes what was converted for a video.</summary>
    [Fact]
    public async Task A_sound_becomes_the_users_own_though_he_leaves_the_editor_meanwhile()
    {
        await using var server = await TestServer.StartAsync();
        var maker = await server.OpenClientOfSampleUserAsync();
        var sound = await server.WithWork(maker.ExtractAudioAsync(await TestVideo.BYTES.Value, 1));

        // The clearing has ended before CreateUserSoundAsync receives sound.FilePath, so the
        // extracted sound must outlive a clearing of TranscodingFiles.
        await maker.ClearCacheAsync(deleteUserLoginData: false, cachesToClear: CacheType.TranscodingFiles);
        var created = await maker.CreateUserSoundAsync(new CreateUserSoundModel
        {
            Size = 1, Duration = 1000, Files = [new FileInfo(sound.FilePath, FileType.MainFile, FileExtension.Null)],
        });

        Assert.True(created.IsSuccess, created.ErrorMessage);
    }

    /// <summary>Else the user would hear of his connection, and not of the file.</summary>
    [Fact]
    public async Task What_holds_no_sound_is_refused()
    {
        await using var server = await TestServer.StartAsync();
        var maker = await server.OpenClientOfSampleUserAsync();

        // Three bytes are no film, so there is no sound to extract.
        var sound = await server.WithWork(maker.ExtractAudioAsync([1, 2, 3], 1));

        // IsError alone would also hold for a lost connection; IsLost must be false for the answer
        // to count as a refusal.
        Assert.True(sound is { IsError: true, IsLost: false }, sound.ErrorMessage);
    }
}
