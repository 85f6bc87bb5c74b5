/*
 * Runs Converter on tiny films that FFmpeg generates, and checks whether a fitting film keeps its
 * streams and whether white in a high dynamic range film stays bright. The temporary folder holds
 * the films and is also the DataFolder of the converter. xUnit makes a new instance for each case,
 * so no two cases share files, and Dispose removes the folder afterwards.
 */
using Engine;
using LocalServer.Media;
using Microsoft.Extensions.Logging.Abstractions;
using SkiaSharp;

namespace LocalServer.Tests;

public sealed class ConverterTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("converter-test-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Theory]
    [InlineData("64x64", "bt709", true)]
    [InlineData("64x64", "bt2020nc", false)]
    [InlineData("1200x64", "bt709", false)]
    public async Task Only_a_film_that_is_not_as_videos_should_be_is_encoded_anew(string size, string colors, bool isKept)
    {
        var film = Path.Combine(_folder, "film.mp4");
        // setparams only labels the frames and leaves the pixels alone, so the second row differs
        // from the first in the colour matrix it claims, and the third in its width.
        var look = $"format=yuv420p,setparams=colorspace={colors}:color_primaries=bt709:color_trc=bt709:range=tv";
        FFmpegProcess.Run(
            ["-f", "lavfi", "-i", $"testsrc2=s={size}:d=0.2", "-f", "lavfi", "-i", "sine=d=0.2", "-vf", look, "-c:v", "libx264", film]);
        var converter = new Converter(new ServerSettings { DataFolder = _folder }, NullLogger<Converter>.Instance);

        var video = await converter.MakeVideoAsync(film, default);

        Assert.Equal(isKept, HashStreams(film) == HashStreams(video!));
    }

    [Fact]
    public async Task A_film_with_high_dynamic_range_is_not_pale()
    {
        // In ten bits of limited range 572 is (572 - 64) / 876, about 58 percent of the signal.
        // Shown without tone mapping that would be a grey near 148 of 255, which the lower bound
        // of 200 catches.
        const string WHITE_OF_SUCH_FILMS = "format=yuv420p10le,lutyuv=y=572," +
            "setparams=color_trc=smpte2084:colorspace=bt2020nc:color_primaries=bt2020:range=tv";
        var film = Path.Combine(_folder, "phone.mp4");
        FFmpegProcess.Run(["-f", "lavfi", "-i", "color=white:s=64x64:d=0.2", "-vf", WHITE_OF_SUCH_FILMS, "-c:v", "libx264", film]);
        var converter = new Converter(new ServerSettings { DataFolder = _folder }, NullLogger<Converter>.Instance);

        var converted = await converter.MakeVideoAsync(film, default);
        var picture = await converter.MakePictureAsync(converted!, "png", default);

        using var bitmap = SKBitmap.Decode(picture);
        Assert.InRange(bitmap.GetPixel(32, 32).Green, 200, 255);
    }

    /// <summary>
    /// Copies the packets without decoding them and hashes those alone, so a film that was only put
    /// into a new container still has the same hash.
    /// </summary>
    private string HashStreams(string film)
    {
        var hash = Path.Combine(_folder, "hash");
        FFmpegProcess.Run(["-i", film, "-c", "copy", "-f", "md5", hash]);
        return File.ReadAllText(hash);
    }
}
