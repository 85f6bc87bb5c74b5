using System.Security.Cryptography;
using Newtonsoft.Json.Linq;
using SkiaSharp;

namespace LocalServer.Media;

/// <summary>
/// Reads a face from a photo, as well as colours alone allow: skin from its middle, hair from above it, and mild measures that
/// are always the same for one picture.
/// </summary>
public static class Selfies
{
    private const int FEWEST_SHADES = 12;
    private const int FEWEST_HAIR_PIXELS = 8;
    private const float ENOUGH_PIXELS = 1024;
    private const long MOST_PIXELS = 50_000_000;

    private static readonly string[] MEASURES =
    [
        "chinWidth", "eyeLowerlid", "eyePosition", "eyeRotate", "eyeSize", "eyeUpperlid", "eyeWidth", "eyebrowPosition", "eyebrowRotate",
        "eyebrowSize", "eyebrowThickness",
        "faceWidth", "jawLength", "jawWidth", "mouthCorners", "mouthCupidbow", "mouthCupidbowAdjust", "mouthLowerlipSize", "mouthTeardrop",
        "mouthTeardropAdjust",
        "mouthUpperlipSize", "nosePosition", "noseTipRotate", "noseWidth",
    ];

    /// <summary>The hair that the sample wardrobe has: sideswept is what the client takes for any other code.</summary>
    private static readonly string[] HAIR_CODES = ["0010000000100", "0010000000001", "0001000000010", "0100000000100"];

    /// <summary>Some photos take hundreds of megabytes, and whoever sends them needn't be signed in.</summary>
    private static readonly SemaphoreSlim READING = new(1);

    public static async Task<JObject> ReadAsync(byte[] photo, string gender)
    {
        await READING.WaitAsync();
        try
        {
            return Read(photo, gender);
        }
        finally
        {
            READING.Release();
        }
    }

    public static JObject Read(byte[] photo, string gender)
    {
        using var codec = SKCodec.Create(new MemoryStream(photo));
        using var picture = codec is null ? null : Decode(codec);
        if (picture is null || CountShades(picture) < FEWEST_SHADES)
            return new JObject { ["image_id"] = "", ["request_status"] = "Face or Hair Images Invalid", ["success"] = false };

        var hash = SHA256.HashData(photo);
        var skin = Average(Around(picture, 0.5f, 0.55f));
        return new JObject
        {
            ["image_id"] = Convert.ToHexStringLower(hash.AsSpan(0, 8)),
            ["request_status"] = "Success",
            ["request_time"] = 0.1,
            ["success"] = true,
            ["predictions"] = new JObject
            {
                ["gender"] = gender.ToLowerInvariant() switch { "female" => 0, "male" => 1, _ => 2 },
                ["ethnicity"] = hash[24] % 3,
                ["hasGlasses"] = false,
                ["skinColor"] = Describe(skin),
                ["faceAttributes"] = new JObject(MEASURES.Select((name, index) => new JProperty(name, 104 + hash[index] % 48))),
                ["hairAttributes"] = new JObject
                {
                    ["facialHairType"] = 0,
                    ["hairCode"] = HAIR_CODES[hash[25] % HAIR_CODES.Length],
                    ["hairColor"] = Describe(FindHair(picture, skin)),
                },
            },
        };
    }

    /// <summary>As small as its format allows; null when even that takes much memory.</summary>
    private static SKBitmap? Decode(SKCodec codec)
    {
        var size = codec.GetScaledDimensions(Math.Min(1, ENOUGH_PIXELS / Math.Max(codec.Info.Width, codec.Info.Height)));
        return (long)size.Width * size.Height > MOST_PIXELS
            ? null
            : SKBitmap.Decode(codec, codec.Info.WithSize(size));
    }

    private static int CountShades(SKBitmap picture)
    {
        var shades = new HashSet<int>();
        for (var y = 0; y < 24; y++)
        for (var x = 0; x < 24; x++)
        {
            var color = picture.GetPixel(x * picture.Width / 24, y * picture.Height / 24);
            shades.Add(color.Red / 16 << 8 | color.Green / 16 << 4 | color.Blue / 16);
        }
        return shades.Count;
    }

    /// <summary>What is seen above the face and has neither the colour of its skin nor that of the wall behind.</summary>
    private static SKColor FindHair(SKBitmap picture, SKColor skin)
    {
        var wall = Average(Around(picture, 0.08f, 0.08f));
        var above = new[] { 0.08f, 0.16f, 0.24f }.SelectMany(height => Around(picture, 0.5f, height)).ToArray();
        var hair = above.Where(color => Differ(color, skin) && Differ(color, wall)).ToArray();
        return Average(hair.Length >= FEWEST_HAIR_PIXELS ? hair : above);
    }

    private static bool Differ(SKColor a, SKColor b) =>
        Math.Abs(a.Red - b.Red) + Math.Abs(a.Green - b.Green) + Math.Abs(a.Blue - b.Blue) > 90;

    private static SKColor[] Around(SKBitmap picture, float x, float y) =>
    [
        .. Enumerable.Range(0, 25).Select(i => picture.GetPixel(
            Math.Clamp((int)(picture.Width * (x + (i % 5 - 2) * 0.03f)), 0, picture.Width - 1),
            Math.Clamp((int)(picture.Height * (y + (i / 5 - 2) * 0.03f)), 0, picture.Height - 1)))
    ];

    private static SKColor Average(SKColor[] colors) => new((byte)colors.Average(color => color.Red),
        (byte)colors.Average(color => color.Green), (byte)colors.Average(color => color.Blue));

    private static JObject Describe(SKColor color) => new() { ["a"] = 255, ["b"] = color.Blue, ["g"] = color.Green, ["r"] = color.Red };
}
