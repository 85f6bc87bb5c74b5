using System.Globalization;
using ContentBuilder.Shapes;

namespace ContentBuilder.Levels;

/// <summary>Writes the file of a face that shows one expression after the other, blinks, and opens its mouth.</summary>
internal sealed class FaceTake(string content)
{
    public const string SMILE = "mouthSmileLeft 85 mouthSmileRight 85 cheekSquintLeft 45 cheekSquintRight 45";

    private const float FRAMES_A_SECOND = 15;
    private const int FRAMES_BETWEEN_BLINKS = 44;
    private const float SECONDS_OF_CHANGE = 0.25f;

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

    /// <param name="expressions">Names and weights, such as <see cref="SMILE"/>; several share the time between them.</param>
    /// <param name="mouthAt">How far the mouth is open at a second, 0 to 100.</param>
    /// <param name="seed">Keeps characters from blinking together.</param>
    public string Write(int milliseconds, string[] expressions, Func<float, float> mouthAt, long seed)
    {
        var poses = Array.ConvertAll(expressions, ReadPose);
        var shapes = poses.SelectMany(pose => pose.Keys).Union(["eyeBlinkLeft", "eyeBlinkRight", "jawOpen"]).ToArray();
        var secondsEach = milliseconds / 1000f / poses.Length;
        var frames = (int)MathF.Ceiling(milliseconds / 1000f * FRAMES_A_SECOND);
        return string.Join('\n', Enumerable.Range(0, frames + 1).Select(frame =>
        {
            var seconds = frame / FRAMES_A_SECOND;
            var current = Math.Min((int)(seconds / secondsEach), poses.Length - 1);
            var sinceChange = current == 0 ? SECONDS_OF_CHANGE : seconds - current * secondsEach;
            var isBlinking = sinceChange < 1 / FRAMES_A_SECOND || frame > 0 && (frame + seed * 13) % FRAMES_BETWEEN_BLINKS == 0;
            var entries = shapes.Select(shape => $"{_shapes.IndexOf(shape)}:{MathF.Round(WeightOf(shape))}");
            return seconds.ToString("0.###", CultureInfo.InvariantCulture) + '#' + string.Join(',', entries);

            float WeightOf(string shape)
            {
                if (isBlinking && shape.StartsWith("eyeBlink", StringComparison.Ordinal)) return 100;

                var (before, now) = (poses[Math.Max(current - 1, 0)].GetValueOrDefault(shape), poses[current].GetValueOrDefault(shape));
                var weight = float.Lerp(before, now, MathF.Min(sinceChange / SECONDS_OF_CHANGE, 1));
                return shape == "jawOpen" ? MathF.Max(weight, mouthAt(seconds)) : weight;
            }
        }));
    }

    private static Dictionary<string, float> ReadPose(string expression) =>
        expression.Split(' ', StringSplitOptions.RemoveEmptyEntries).Chunk(2)
            .ToDictionary(pair => pair[0], pair => float.Parse(pair[1], CultureInfo.InvariantCulture));
}
