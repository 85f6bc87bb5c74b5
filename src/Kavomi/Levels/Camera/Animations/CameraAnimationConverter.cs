/*
 * Turns lists of values per frame into text, and such text into one curve for each property. The
 * place of a field in its line is all that tells its property: writing and reading both walk
 * AllProperties, so they agree only while its order stays. Numbers are written and read in the
 * invariant culture, whatever the user's language.
 */
using System.Globalization;
using System.Text;
using static Modules.CameraSystem.CameraSystemCore.CameraAnimationProperty;

namespace Modules.CameraSystem.CameraSystemCore;

/// <summary>Writes and reads camera files: a line for each frame, with its time and then the properties in their order.</summary>
public sealed class CameraAnimationConverter
{
    private const char DELIMITER_SIGN = '|';
    private const char NEW_LINE_SIGN = '\n';
    private const string OPTIMIZED_STORE_FORMAT = "0.###";
    private const string BEST_ACCURACY_STORE_FORMAT = "0.#######";
    private const int TIME_POSITION_INDEX = 0;

    /// <summary>
    /// The number of curves alone decides which columns are written: with six, they are PositionX
    /// to RotationZ. The dictionary must therefore hold the leading properties without a gap, and
    /// each list at least as many values as the time line, or the lookup throws.
    /// </summary>
    public string ConvertToString(IReadOnlyList<float> timeLine, IReadOnlyDictionary<CameraAnimationProperty, List<float>> propertiesCurves)
    {
        var text = new StringBuilder();
        for (var frame = 0; frame < timeLine.Count; frame++)
        {
            text.Append(Write(timeLine[frame], BEST_ACCURACY_STORE_FORMAT));
            foreach (var property in CameraAnimationFrameExtension.AllProperties.Take(propertiesCurves.Count))
            {
                var format = property is FieldOfView or DepthOfField or FocusDistance ? OPTIMIZED_STORE_FORMAT : BEST_ACCURACY_STORE_FORMAT;
                text.Append(DELIMITER_SIGN).Append(Write(propertiesCurves[property][frame], format));
            }

            text.Append(NEW_LINE_SIGN);
        }

        return text.ToString();
    }

    /// <exception cref="FormatException">A field is no number.</exception>
    public Dictionary<CameraAnimationProperty, AnimationCurve> ConvertToClipData(string animationString)
    {
        var curves = new Dictionary<CameraAnimationProperty, AnimationCurve>();
        foreach (var (property, time, value) in SplitToFrameStrings(animationString).SelectMany(ReadFrameProperties))
        {
            // Made at the first value, so a property without any value is missing from the result.
            if (!curves.TryGetValue(property, out var curve)) curves[property] = curve = new AnimationCurve();
            curve.Add(time, value);
        }

        return curves;
    }

    private static string[] SplitToFrameStrings(string animationString)
    {
        ArgumentException.ThrowIfNullOrEmpty(animationString);
        // Trimming also drops the carriage return of Windows line ends.
        return animationString.Split(NEW_LINE_SIGN, StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
    }

    private static IEnumerable<PropertyData> ReadFrameProperties(string frameString)
    {
        var fields = frameString.Split(DELIMITER_SIGN);
        var time = Read(fields[TIME_POSITION_INDEX]);
        // Zip ends with the shorter side: a short line gives fewer properties, and surplus fields
        // are ignored.
        foreach (var (property, field) in CameraAnimationFrameExtension.AllProperties.Zip(fields.Skip(TIME_POSITION_INDEX + 1)))
        {
            if (!string.IsNullOrWhiteSpace(field)) yield return new PropertyData(property, time, Read(field));
        }
    }

    /// <summary>What rounds to nothing is written without a sign.</summary>
    private static string Write(float value, string format) =>
        value.ToString(format, CultureInfo.InvariantCulture) is var text and not "-0" ? text : "0";

    /// <summary>Files come from other users too, and one "NaN" would leave the camera nowhere for good.</summary>
    private static float Read(string field) =>
        float.Parse(field, NumberStyles.Float, CultureInfo.InvariantCulture) is var value && float.IsFinite(value)
            ? value
            : throw new FormatException($"'{field}' is no number.");

    private readonly record struct PropertyData(CameraAnimationProperty Property, float Time, float Value);
}
