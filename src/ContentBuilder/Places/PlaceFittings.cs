/*
 * Builds the scene elements that tie a place to its record in "set-locations.json". CreateRoot
 * finds the record by the place's name, links the player and picture objects if the given parts
 * have them, and lets CreatePosition add a child with its lights for each spawn position.
 * DefaultCamera serves places that bring no camera.
 */
using System.Numerics;
using System.Xml.Linq;
using ContentBuilder.Bundles;
using Newtonsoft.Json;

namespace ContentBuilder.Places;

/// <summary>What the app needs in a place beside its scenery: the camera, the root, and a spawn position for each of its records.</summary>
internal static class PlaceFittings
{
    /// <summary>Both shine on a character's front, from its left and its right.</summary>
    private static readonly (string Name, string Angles)[] LIGHTS = [("LeftLight", "18 145 0"), ("RightLight", "10 225 0")];

    /// <summary>
    /// Parsed anew at each read, so callers never share one element.
    /// </summary>
    public static XElement DefaultCamera => XElement.Parse(
        """<camera name="Camera" is="RigBrain" local-position="0 1.2 -4" local-euler-angles="4 0 0" />""");

    /// <param name="parts">The place's own objects; those with the ids "player" and "picture" are named to the root.</param>
    public static XElement CreateRoot(string place, string folder, IEnumerable<XElement> parts)
    {
        var records = JsonConvert.DeserializeObject<PlaceRecord[]>(File.ReadAllText(Path.Combine(folder, "set-locations.json")))!;
        // Case is ignored and the first match wins. A place without a record stops the build here
        // with an exception.
        var record = records.First(record => record.SetLocationBundle.Name.Equals(place, StringComparison.OrdinalIgnoreCase));
        // Nested elements count too. Those without an id add a null, which does no harm to the two
        // lookups.
        var ids = parts.DescendantsAndSelf().Select(part => (string?)part.Attribute("id")).ToHashSet();
        return new XElement("object",
            new XAttribute("name", "Spawn positions"),
            new XAttribute("is", "CharacterGuidOwnersParent SetLocationRoot"),
            ids.Contains("player") ? new XAttribute("photo-video-player", "#player") : null,
            ids.Contains("picture") ? new XAttribute("picture-in-picture-controller", "#picture") : null,
            record.CharacterSpawnPosition.Select(CreatePosition));
    }

    /// <summary>
    /// Position and rotation need at least three numbers each, or the vector's constructor throws.
    /// Zip pairs the lights with the sides in order and ends with the shorter list: the first is
    /// left, the second right, and a third would be dropped. Intensities are percentages, so 150 is
    /// written as 1.5. The lights' parent starts inactive.
    /// </summary>
    private static XElement CreatePosition(PositionRecord position) => new("object",
        new XAttribute("name", position.Name),
        new XAttribute("is", "CharacterSpawnPositionBehaviour"),
        new XAttribute("guid", position.EngineGuid),
        new XAttribute("local-position", BundleParts.Write(new Vector3(position.Position))),
        new XAttribute("local-euler-angles", BundleParts.Write(new Vector3(position.Rotation))),
        new XElement("object",
            new XAttribute("name", "Lights"),
            new XAttribute("active", false),
            new XAttribute("is", "LightGuidOwnersParent"),
            new XAttribute("field", "LightGuidOwnersParent"),
            position.LightSettings.Zip(LIGHTS, (light, side) => new XElement("light",
                new XAttribute("name", side.Name),
                new XAttribute("is", "LightBehaviour"),
                new XAttribute("guid", light.EngineGuid),
                new XAttribute("local-euler-angles", side.Angles),
                new XAttribute("color", "#" + light.Color),
                new XAttribute("intensity", BundleParts.Write(light.Intensity / 100f))))));

    /// <summary>
    /// Json.NET fills these records by name, so the parameters must keep the names used in the
    /// file.
    /// </summary>
    private sealed record PlaceRecord(BundleRecord SetLocationBundle, PositionRecord[] CharacterSpawnPosition);

    private sealed record BundleRecord(string Name);

    private sealed record PositionRecord(string Name, Guid EngineGuid, float[] Position, float[] Rotation, LightRecord[] LightSettings);

    /// <summary>
    /// The colour comes without its "#", which CreatePosition puts in front.
    /// </summary>
    private sealed record LightRecord(string Color, int Intensity, Guid EngineGuid);
}
