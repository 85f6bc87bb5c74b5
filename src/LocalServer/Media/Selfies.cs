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

    public static JObject Read(byte[] photo, string gender)
    {
        using var codec = SKCodec.Create(new MemoryStream(photo));
        using var picture = codec is null ? null : Decode(codec);
        if (picture is null || CountShades(picture) < FEWEST_SHADES)
            return new JObject { ["image_id"] = "", ["request_status"] = "Face or Hair Images Invalid", ["success"] = false };

        var hash = SHA256.HashData(photo);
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
                ["skinColor"] = Describe(Average(picture, 0.5f, 0.55f)),
                ["faceAttributes"] = new JObject(MEASURES.Select((name, index) => new JProperty(name, 104 + hash[index] % 48))),
                ["hairAttributes"] = new JObject
                {
                    ["facialHairType"] = 0,
                    ["hairCode"] = HAIR_CODES[hash[25] % HAIR_CODES.Length],
                    ["hairColor"] = Describe(Average(picture, 0.5f, 0.12f)),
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

    private static SKColor Average(SKBitmap picture, float x, float y)
    {
        var colors = Enumerable.Range(0, 25).Select(i => picture.GetPixel(
            Math.Clamp((int)(picture.Width * (x + (i % 5 - 2) * 0.03f)), 0, picture.Width - 1),
            Math.Clamp((int)(picture.Height * (y + (i / 5 - 2) * 0.03f)), 0, picture.Height - 1))).ToArray();
        return new SKColor((byte)colors.Average(color => color.Red), (byte)colors.Average(color => color.Green),
            (byte)colors.Average(color => color.Blue));
    }

    private static JObject Describe(SKColor color) => new() { ["a"] = 255, ["b"] = color.Blue, ["g"] = color.Green, ["r"] = color.Red };
}
