/*
 * Makes small pictures, films and sounds that carry a known place in their metadata, sends them
 * through the server's ways of taking in files, and searches what comes out for that place.
 * MakeFile has ffmpeg write each sample into a folder that belongs to the test object and is
 * deleted by Dispose. Three of the tests run the due work of Worker before they read a result.
 * Other tests look at the stored files themselves, or check that a sound is not cut short.
 */
using System.Text;
using Engine;
using LocalServer.Files;
using LocalServer.Work;
using LocalServer.World;
using Ravura.Models.Common;

namespace LocalServer.Tests;

/// <summary>Others get pictures, films and sounds, but not what a phone has written into them.</summary>
public sealed class MetadataTests : IDisposable
{
    /// <summary>
    /// Both written into the samples and searched for afterwards. It is plain ASCII, so its bytes
    /// can be found in a file as they stand.
    /// </summary>
    private const string PLACE = "+48.1372+011.5756/";
    private const string PICTURE = "testsrc2=s=64x96:d=0.5";
    private const string SOUND = "sine=d=0.5";

    /// <summary>
    /// xUnit makes a new object for each case, so each has an empty folder and ffmpeg never meets a
    /// file of the same name.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("metadata-test-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>
    /// Without a conversion the file goes to the plain upload address; otherwise the address names
    /// the format wanted.
    /// </summary>
    [Theory]
    [InlineData("photo.jpg", PICTURE, null)]
    [InlineData("photo.jpg", PICTURE, "jpg")]
    [InlineData("photo.png", PICTURE, null)]
    [InlineData("film.mp4", PICTURE, null)]
    [InlineData("film.mov", PICTURE, "mov")]
    [InlineData("sound.mp3", SOUND, null)]
    [InlineData("sound.wav", SOUND, null)]
    public async Task A_file_does_not_tell_where_it_was_made(string name, string content, string? conversion)
    {
        await using var server = await TestServer.StartAsync();
        var address = await server.AskAsync("GET", conversion is null
            ? "files/api/File/PreUploadingUrl"
            : $"files/api/File/PreConversionUrl/{conversion}", credential: await server.SignInSampleUserAsync());

        await server.PutAsync(address["UploadUrl"]!, MakeFile(name, content));
        await server.Service<Worker>().RunDueAsync();
        var shown = await ReadAsync(server, (string)address["UploadUrl"]!);

        // Latin1 turns each byte into exactly one character, so this searches the raw bytes,
        // whatever the format.
        Assert.DoesNotContain(PLACE, Encoding.Latin1.GetString(shown));
        // Decodes the whole file and discards the result. With -xerror ffmpeg stops with an error
        // at the first damage, which shows whether taking out the metadata broke the file.
        FFmpegProcess.Run(["-xerror", "-i", "pipe:0", "-f", "null", "-"], shown);
        // The photo is 64 wide and 96 high but marked as lying on its side, so it has to arrive as
        // 96 by 64. Dropping the mark without turning the picture would give 64 by 96, and a
        // failed decode gives (0, 0).
        if (name == "photo.jpg") Assert.Equal((96, 64), Texture.Decode(shown) is { } photo ? (photo.Width, photo.Height) : default);
    }

    [Theory]
    [InlineData("64x96")]
    [InlineData("1200x96")]
    public async Task A_published_film_does_not_tell_where_it_was_made(string size)
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();
        var upload = await server.AskAsync("POST", "videos/video/upload", credential: token);
        await server.PutAsync(upload["UploadUrl"]!, MakeFile("film.mp4", $"testsrc2=s={size}:d=0.5"));

        var id = await server.AskAsync("PUT", $"videos/video/upload-non-level/{upload["UploadId"]}", new { IsVideoMessage = true }, token);
        await server.Service<Worker>().RunDueAsync();
        var video = await server.AskAsync("GET", $"videos/video/{id}", credential: token);

        // The thumbnail is searched as well as the film, since both are delivered.
        foreach (var address in new[] { "RedirectUrl", "ThumbnailUrl" })
            Assert.DoesNotContain(PLACE, Encoding.Latin1.GetString(await ReadAsync(server, (string)video[address]!)));
    }

    [Theory]
    [InlineData("PreUploadingUrl")]
    [InlineData("PreConversionUrl/mov")]
    public async Task What_arrives_is_kept_once_and_only_without_it(string way)
    {
        await using var server = await TestServer.StartAsync();
        var address = await server.AskAsync("GET", $"files/api/File/{way}", credential: await server.SignInSampleUserAsync());
        // The name is made up: only the folder of the returned path is wanted.
        var blobs = Path.GetDirectoryName(server.Service<Blobs>().PathOf("any"))!;
        var before = Directory.GetFiles(blobs);

        await server.PutAsync(address["UploadUrl"]!, MakeFile("film.mov", PICTURE));

        // Worker is not run here, so the file must be clean by the time the upload is answered.
        // Single also fails if the untouched upload is kept beside the cleaned one.
        var kept = Assert.Single(Directory.GetFiles(blobs).Except(before));
        Assert.DoesNotContain(PLACE, Encoding.Latin1.GetString(await File.ReadAllBytesAsync(kept)));
    }

    [Fact]
    public async Task A_sound_with_a_tag_of_a_false_length_stays_whole()
    {
        await using var server = await TestServer.StartAsync();
        // The ID3 header gives its length in four bytes of seven bits each, here 2^28 - 1 =
        // 268,435,455 bytes, far more than the file has. Skipping that many would leave nothing of
        // the sound.
        byte[] sound = [.. "ID3"u8, 4, 0, 0, 0x7F, 0x7F, 0x7F, 0x7F, .. MakeFile("sound.mp3", SOUND)];
        var address = await server.AskAsync("GET", "files/api/File/PreUploadingUrl", credential: await server.SignInSampleUserAsync());

        await server.PutAsync(address["UploadUrl"]!, sound);

        Assert.Equal(sound, await ReadAsync(server, (string)address["UploadUrl"]!));
    }

    [Fact]
    public async Task Films_of_older_versions_lose_it_too()
    {
        await using var server = await TestServer.StartAsync();
        // Goes straight into the store and past the upload, so the place is still in the file when
        // the cleaning starts.
        var film = await server.Service<Blobs>().KeepAsync(new MemoryStream(MakeFile("film.mp4", PICTURE)));
        var version = "";
        await server.ChangeAsync<RecordFiles>(files => version = files.Add(AssetKind.VIDEO, 1, film, FileExtension.Mp4));

        // Queues the cleaning and then runs it. The version noted earlier must still lead to the
        // film afterwards.
        await server.ChangeAsync<WorkQueue>(work => work.Add(new OlderFilesToClean()));
        await server.Service<Worker>().RunDueAsync();

        Assert.DoesNotContain(PLACE, Encoding.Latin1.GetString(await ReadAsync(server, $"open/media/{version}")));
    }

    /// <summary>
    /// Accepts a full address, from which the server's root is cut, or a relative one, which stays
    /// as it is. An error status throws, because an error page would not contain the place either
    /// and the test would pass wrongly.
    /// </summary>
    private static async Task<byte[]> ReadAsync(TestServer server, string address)
    {
        using var answer = await server.SendAsync("GET", address.Replace(server.Root, ""));
        return await answer.EnsureSuccessStatusCode().Content.ReadAsByteArrayAsync();
    }

    /// <summary>
    /// The extension of the name decides the format, and ffmpeg writes the place as location and
    /// comment. For photo.jpg and photo.png further bytes are inserted by hand; other names return
    /// ffmpeg's output unchanged.
    /// </summary>
    private byte[] MakeFile(string name, string content)
    {
        var path = Path.Combine(_folder, name);
        string[] colors = ["-colorspace", "bt709", "-color_primaries", "bt709", "-color_trc", "bt709", "-color_range", "tv"];
        string[] look = name == "film.mp4" ? ["-c:v", "libx264", "-pix_fmt", "yuv420p", .. colors] : [];
        string[] frames = name.StartsWith("photo") ? ["-frames:v", "1"] : [];
        string[] notes = ["-metadata", $"location={PLACE}", "-metadata", $"comment={PLACE}"];
        FFmpegProcess.Run(["-f", "lavfi", "-i", content, .. frames, .. look, .. notes, path]);
        var bytes = File.ReadAllBytes(path);
        // The first two bytes mark the start of a JPEG, and the Exif segment has to follow them.
        // The place is also appended after the end of the picture, where a cleaner that only goes
        // through the segments could miss it.
        if (name == "photo.jpg") return [.. bytes[..2], .. MakeExif(), .. bytes[2..], .. Encoding.ASCII.GetBytes(PLACE)];
        if (name != "photo.png") return bytes;

        // The PNG signature has 8 bytes and the header chunk 4 + 4 + 13 + 4 = 25; a text chunk may
        // not come before them.
        const int afterHead = 33;
        var text = Encoding.ASCII.GetBytes("Place\0" + PLACE);
        // A chunk is its length, type, data and checksum. The length is 6 + 18 = 24 and fits the
        // last of its four bytes; a text above 255 bytes would not. Four zeros fill the checksum's
        // place.
        return [.. bytes[..afterHead], 0, 0, 0, (byte)text.Length, .. "tEXt"u8, .. text, 0, 0, 0, 0, .. bytes[afterHead..]];
    }

    /// <summary>A photo that lies on its side, and a text.</summary>
    private static byte[] MakeExif()
    {
        const int turned = 6;
        // After the Exif mark comes a little-endian TIFF header whose 8 points to the directory.
        // That has one entry: tag 0x0112, the orientation, as one short with the value 6, a
        // quarter turn. The four zeros after it say that no other directory follows.
        byte[] exif =
        [
            .. "Exif\0\0"u8, .. "II*\0"u8, 8, 0, 0, 0, 1, 0, 0x12, 1, 3, 0, 1, 0, 0, 0, turned, 0, 0, 0, 0, 0, 0, 0,
            .. Encoding.ASCII.GetBytes(PLACE),
        ];
        // The segment's length counts its own two bytes: 6 + 4 + 22 + 18 = 50 bytes of content
        // give 52. The high byte is fixed at 0, so the content may not grow beyond 253 bytes.
        return [0xFF, 0xE1, 0, (byte)(exif.Length + 2), .. exif];
    }
}
