using Engine;
using LocalServer.Media;
using Microsoft.Extensions.Logging.Abstractions;
using SkiaSharp;

namespace LocalServer.Tests;

public sealed class ConverterTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("converter-test-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task A_film_with_high_dynamic_range_is_not_pale()
    {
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
}
