/*
 * Translates between the ending of a file name and FileExtension. Reading goes through
 * ExtDictionary, while writing uses the lower-case name of the enumeration member, so a new member
 * needs an entry in the dictionary and a name that equals its ending.
 */
using Engine;

namespace Ravura.Models.Common;

public static class FileExtensionManager
{
    private static readonly Dictionary<string, FileExtension> ExtDictionary = new(StringComparer.OrdinalIgnoreCase)
    {
        ["gif"] = FileExtension.Gif,
        ["mp3"] = FileExtension.Mp3,
        ["ogg"] = FileExtension.Ogg,
        ["wav"] = FileExtension.Wav,
        ["png"] = FileExtension.Png,
        ["txt"] = FileExtension.Txt,
        [""] = FileExtension.Empty,
        ["mp4"] = FileExtension.Mp4,
        ["jpg"] = FileExtension.Jpg,
        ["jpeg"] = FileExtension.Jpeg,
        ["mov"] = FileExtension.Mov,
    };

    /// <summary>
    /// Never throws for an unknown ending: "clip.MP4" gives Mp4, a name without an ending gives
    /// Empty, and a null path or "a.zip" logs a warning and gives Null.
    /// </summary>
    public static FileExtension GetFileExtension(string? filePath)
    {
        // GetExtension keeps the dot, which the keys of the dictionary do not have.
        var extension = Path.GetExtension(filePath)?.TrimStart('.');
        if (extension is not null && ExtDictionary.TryGetValue(extension, out var known)) return known;

        Log.Warning($"Unregistered format in file: {filePath}. Extension: {extension}");
        return FileExtension.Null;
    }

    /// <summary>With its dot; a bundle has none.</summary>
    public static string ToExtensionString(this FileExtension extension) =>
        extension == FileExtension.Empty ? "" : "." + extension.ToString().ToLowerInvariant();
}
