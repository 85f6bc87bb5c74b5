using System.Globalization;
using ContentBuilder.Shapes;

namespace ContentBuilder.Levels;

/// <summary>Writes the file of a face that keeps an expression, blinks, and opens its mouth.</summary>
internal sealed class FaceTake(string content)
{
    public const string SMILE = "mouthSmileLeft 85 mouthSmileRight 85 cheekSquintLeft 45 cheekSquintRight 45";

    private const float FRAMES_A_SECOND = 15;
    private const int FRAMES_BETWEEN_BLINKS = 44;

    /// <summary>Face files number the expressions by the alphabet; corrections of other expressions come last.</summary>
    private readonly List<string> _shapes =
    [
        .. Table.Read(Path.Combine(content, "world/avatars/face.txt")).Rows
            .Where(row => row.Takes("shape"))
            .Select(row => row.Word())
            .Distinct()
            .OrderBy(name => name.Contains("Corr"))
            .ThenBy(name => name, StringComparer.Ordinal),
    ];

    /// <param name="expression">Names and weights, such as <see cref="SMILE"/>.</param>
    /// <param name="mouthAt">How far the mouth is open at a second, 0 to 100.</param>
    /// <param name="seed">Keeps characters from blinking together.</param>
    public string Write(int milliseconds, string expression, Func<float, float> mouthAt, long seed)
    {
        var weights = expression.Split(' ', StringSplitOptions.RemoveEmptyEntries).Chunk(2)
            .ToDictionary(pair => pair[0], pair => float.Parse(pair[1], CultureInfo.InvariantCulture));
        var jaw = weights.GetValueOrDefault("jawOpen");
        var frames = (int)MathF.Ceiling(milliseconds / 1000f * FRAMES_A_SECOND);
        return string.Join('\n', Enumerable.Range(0, frames + 1).Select(frame =>
        {
            var seconds = frame / FRAMES_A_SECOND;
            var isBlinking = frame > 0 && (frame + seed * 13) % FRAMES_BETWEEN_BLINKS == 0;
            weights["eyeBlinkLeft"] = weights["eyeBlinkRight"] = isBlinking ? 100 : 0;
            weights["jawOpen"] = MathF.Max(jaw, mouthAt(seconds));
            var entries = weights.Select(shape => $"{_shapes.IndexOf(shape.Key)}:{MathF.Round(shape.Value)}");
            return seconds.ToString("0.###", CultureInfo.InvariantCulture) + '#' + string.Join(',', entries);
        }));
    }
}
