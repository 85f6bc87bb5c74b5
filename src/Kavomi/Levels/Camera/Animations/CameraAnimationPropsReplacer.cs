/*
 * Takes the times and the untouched curves from the origin and only the values of the chosen
 * properties from the source text, then saves the result under a name of its own.
 */
namespace Modules.CameraSystem.CameraSystemCore;

/// <summary>Merges two recorded moves, property by property, into a new file. Frames are matched by their number.</summary>
internal sealed class CameraAnimationPropsReplacer(CameraAnimationConverter converter, CameraAnimationSaver saver)
{
    public CameraAnimationSavingResult ReplaceProperties(
        RecordedCameraAnimationClip originAnimation, string sourceText, CameraAnimationProperty[] propertiesToReplace)
    {
        var (origin, source) = (originAnimation.AnimationCurves, converter.ConvertToClipData(sourceText));
        var timeLine = origin.Values.First().Keys.Select(key => key.Time).ToList();
        // A chosen property that the origin lacks is ignored, but one that only the source lacks
        // throws. The source needs at least as many frames as the origin; further ones are
        // dropped.
        var merged = origin.Keys.ToDictionary(
            property => property,
            property => (propertiesToReplace.Contains(property) ? source : origin)[property].Keys.Select(key => key.Value).ToList());

        var text = converter.ConvertToString(timeLine, merged);
        return new CameraAnimationSavingResult(saver.SaveTextFileFromString(text, null), text);
    }
}
