/*
 * Turns recorded face frames into text and back. Writing joins one line per frame; reading splits
 * at the same delimiters and throws where an entry does not fit. Numbers are formatted and parsed
 * independently of the user's culture, so a file reads the same on any device. FaceBlendShapeMap
 * translates between blend shapes and the ids in the text.
 */
using System.Globalization;
using Modules.FaceAndVoice.Face.Core;

namespace Modules.FaceAndVoice.Face.Recording;

/// <summary>Writes and reads face files: a line for each frame, such as "1.25#24:0.5,43:12.75" (time, then ids and weights).</summary>
public sealed class FaceAnimationConverter(FaceBlendShapeMap faceBlendShapeMap)
{
    /// <summary>
    /// Writing and reading share these four delimiters; changing one makes files that are already
    /// saved unreadable.
    /// </summary>
    private const char BLEND_SHAPES_DELIMITER = ',';
    private const char TIME_DELIMITER = '#';
    private const char BLEND_SHAPE_VALUE_DELIMITER = ':';
    private const char FRAMES_DELIMITER = '\n';

    public string ConvertToString(FaceAnimationData data) => string.Join(FRAMES_DELIMITER, data.Frames.Select(WriteFrame));

    public Task<string> ConvertToStringAsync(FaceAnimationData data) => Task.Run(() => ConvertToString(data));

    /// <exception cref="FormatException">Any part of the text is malformed.</exception>
    public FaceAnimationData ConvertToFaceAnimationData(string faceAnimText) => new(faceAnimText.Split(FRAMES_DELIMITER).Select(ReadFrame));

    private string WriteFrame(FaceAnimFrame frame)
    {
        var entries = frame.BlendShapesData.Select(entry =>
            Write(faceBlendShapeMap.GetBlendShapeId(entry.Key)) + BLEND_SHAPE_VALUE_DELIMITER + Write(entry.Value));
        return Write(frame.FrameTime) + TIME_DELIMITER + string.Join(BLEND_SHAPES_DELIMITER, entries);
    }

    private FaceAnimFrame ReadFrame(string line)
    {
        // Without a time delimiter the index is -1, so the slice below takes the whole line and
        // the time becomes 0. A frame without weights, such as "1.25#", gives an empty dictionary.
        var timeEnd = line.IndexOf(TIME_DELIMITER);
        var values = new Dictionary<BlendShape, float>();
        foreach (var entry in line[(timeEnd + 1)..].Split(BLEND_SHAPES_DELIMITER, StringSplitOptions.RemoveEmptyEntries))
        {
            if (entry.Split(BLEND_SHAPE_VALUE_DELIMITER) is not [var id, var weight] || !TryAdd(values, id, weight))
                throw new FormatException($"'{entry}' is no weight of a further blend shape.");
        }

        return new FaceAnimFrame(timeEnd < 0 ? 0 : Read(line[..timeEnd]), values);
    }

    /// <summary>
    /// False for an id that is no integer or that repeats a shape, as in "24:0.5,24:1"; a bad
    /// weight throws in Read instead.
    /// </summary>
    private bool TryAdd(Dictionary<BlendShape, float> values, string id, string weight) =>
        int.TryParse(id, CultureInfo.InvariantCulture, out var number)
            && values.TryAdd(faceBlendShapeMap.GetBlendShapeById(number), Read(weight));

    /// <summary>
    /// The invariant culture matters here: a decimal comma would be taken for
    /// BLEND_SHAPES_DELIMITER on reading.
    /// </summary>
    private static string Write(float value) => value.ToString("G7", CultureInfo.InvariantCulture);

    /// <summary>
    /// Parsing accepts "NaN" and turns "1e99" into infinity, so the check for a finite value
    /// refuses both.
    /// </summary>
    private static float Read(string text) =>
        float.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture) is var value && float.IsFinite(value)
            ? value
            : throw new FormatException($"'{text}' is no number.");
}
