/*
 * Drives a test server through uploads, sounds, deletion of a video and background cleaning, and
 * checks the outcome by HTTP status, answer fields and the files left in the server's blobs
 * folder. Each test starts a server of its own and disposes of it at the end, so no state passes
 * between tests. Time passes only in jumps of the server's clock, and background work is started
 * by hand through Worker.RunDueAsync, so a test first moves the clock and then runs the worker.
 */
using System.Net;
using System.Text;
using Engine;
using LocalServer.Files;
using LocalServer.Work;

namespace LocalServer.Tests;

public class UploadTests
{
    [Theory]
    [InlineData("")]
    [InlineData("not a video")]
    [InlineData("#EXTM3U\n#EXT-X-TARGETDURATION:1\n#EXTINF:1,\n{0}\n#EXT-X-ENDLIST\n")]
    [InlineData("ffconcat version 1.0\nfile private.mp4\n")]
    public async Task What_is_no_video_is_not_published(string content)
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();
        var upload = await server.AskAsync("POST", "videos/video/upload", credential: token);
        // A real film lies beside the uploads, so a playlist that names it would lead to something
        // playable; the refusal can't come from a missing file.
        var privateFile = Path.Combine(server.DataFolder, "blobs", "private.mp4");
        await File.WriteAllBytesAsync(privateFile, await TestVideo.BYTES.Value);
        // string.Format puts the film's full path in place of {0}, which only the third case has.
        // The fourth names the film relative to the list's own folder.
        await server.PutAsync(upload["UploadUrl"]!, Encoding.UTF8.GetBytes(string.Format(content, privateFile)));

        var status = await server.StatusOfAsync(
            "PUT", $"videos/video/upload-non-level/{upload["UploadId"]}", new { IsVideoMessage = true }, token);

        Assert.Equal(HttpStatusCode.BadRequest, status);
    }

    [Theory]
    [InlineData("sine=duration=1", true)]
    [InlineData("testsrc=size=64x64:duration=1", false)]
    public async Task Only_a_file_with_sound_becomes_a_sound(string source, bool hasSound)
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();
        var file = Path.Combine(server.DataFolder, "own.mp4");
        // FFmpeg makes one second of pure sound or of pure picture. Both go into an .mp4, so
        // neither name nor container tells them apart and the server has to look at the streams.
        FFmpegProcess.Run(["-f", "lavfi", "-i", source, file]);
        var upload = await server.AskAsync("POST", "videos/transcoding/upload", credential: token);
        await server.PutAsync(upload["TranscodingFileUploadUrl"]!, await File.ReadAllBytesAsync(file));

        var answer = await server.AskAsync("PUT", "videos/transcoding/transcode", new { TranscodingId = upload["TranscodingId"] }, token);

        Assert.Equal(hasSound, (bool)answer["Ok"]!);
    }

    [Fact]
    public async Task The_files_of_a_deleted_video_leave_the_disk_and_those_of_others_stay()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();
        var video = await server.AskAsync("GET", $"videos/video/{await server.PublishAsync(token)}", credential: token);
        var level = await server.AskAsync("GET", $"client/api/level/{video["LevelId"]}", credential: token);
        var camera = level.SelectToken("Level.Event[0].CameraController.CameraAnimation.Files[0].Version");
        // Counted after a cleaning, so that files which were due to go anyway don't blur the
        // difference taken after the deletion.
        var whilePublished = await CountFilesAfterTwoDays();
        Assert.Equal(HttpStatusCode.OK, await server.StatusOfAsync("GET", (string)video["RedirectUrl"]!));

        await server.AskAsync("DELETE", $"videos/video/{video["Id"]}", credential: token);

        // Exactly two files may go with the video; the camera file that its level uses must still
        // be served afterwards.
        Assert.Equal(whilePublished - 2, await CountFilesAfterTwoDays());
        Assert.Equal(HttpStatusCode.OK, await server.StatusOfAsync("GET", $"open/media/{camera}"));

        async Task<int> CountFilesAfterTwoDays()
        {
            server.Clock.Move(TimeSpan.FromDays(2));
            await server.Service<Worker>().RunDueAsync();
            return Directory.GetFiles(Path.Combine(server.DataFolder, "blobs")).Length;
        }
    }

    [Fact]
    public async Task Work_that_fails_holds_no_request_up_and_is_done_later()
    {
        await using var server = await TestServer.StartAsync();
        // Directory.Delete throws if the folder is missing, so Blobs is asked for before it; the
        // instance itself isn't needed.
        server.Service<Blobs>();
        var blobs = Path.Combine(server.DataFolder, "blobs");
        Directory.Delete(blobs, recursive: true);
        server.Clock.Move(TimeSpan.FromDays(1));
        // The work now meets a missing folder. This call has to return normally all the same, or
        // the test ends here.
        await server.Service<Worker>().RunDueAsync();

        await server.MakeAccountAsync();
        Directory.CreateDirectory(blobs);
        await File.WriteAllTextAsync(Path.Combine(blobs, "unused"), "");
        // One minute is enough for the failed work to be due again; the file "unused" shows
        // whether it really ran.
        server.Clock.Move(TimeSpan.FromMinutes(1));
        await server.Service<Worker>().RunDueAsync();

        Assert.Empty(Directory.GetFiles(blobs));
    }
}
