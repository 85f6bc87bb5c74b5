/*
 * Turns one row of a place's table into a crowd of sprites that all face the middle. AddPictures
 * puts the sheet, its material and the sprite animation into the bundle, and ToObject builds the
 * scene element that refers to them. Both use the name and picture taken from the row at
 * construction, which keeps the references in step.
 */
using System.Numerics;
using System.Xml.Linq;
using ContentBuilder.Bundles;
using ContentBuilder.Shapes;

namespace ContentBuilder.Places;

/// <summary>Spectators on an arc around the middle, who look there. Their pictures stand side by side on one sheet.</summary>
internal sealed class Crowd(Row row)
{
    private const int FRAMES = 4;

    /// <summary>
    /// Takes the row's next word, so the keyword before it must have been read already.
    /// </summary>
    private readonly string _name = row.Word();
    private readonly string _picture = row.TextOption("picture");

    public void AddPictures(BundleParts bundle, string folder)
    {
        bundle.AddPicture(Path.Combine(folder, "pictures"), _picture, 512);
        bundle.AddMaterial(_name, ["crowd"]);
        // With four frames the cells start at 0, 0.25, 0.5 and 0.75 of the sheet's width, each a
        // quarter wide and of full height.
        var spritePositions = string.Join(' ', Enumerable.Range(0, FRAMES).Select(i => BundleParts.Write((float)i / FRAMES) + ",0"));
        var spriteSizes = string.Join(' ', Enumerable.Repeat(BundleParts.Write(1f / FRAMES) + ",1", FRAMES));
        bundle.Add(
            _picture + ".xml",
            $"<asset is=\"SpriteAnimationData\" texture=\"pictures/{_picture}\" min-frames-per-second=\"4\" max-frames-per-second=\"7\" "
            + $"sprite-pos-array=\"{spritePositions}\" sprite-size-array=\"{spriteSizes}\" pixels-per-unit-normalized=\"2.667 1\" />");
    }

    public XElement ToObject()
    {
        var spectators = PlaceSpectators();
        // The three lists run in parallel, one entry for each spectator. Commas part the numbers
        // of one entry and spaces part the entries. A turn about the upright has no x or z, hence
        // the written zeros.
        var data = new XElement("crowd",
            new XAttribute("sprite-animation-data", _picture),
            new XAttribute("positions", string.Join(' ', spectators.Select(each => BundleParts.Write(each.Position).Replace(' ', ',')))),
            new XAttribute("quaternions", string.Join(' ', spectators.Select(each =>
                $"0,{BundleParts.Write(each.Rotation.Y)},0,{BundleParts.Write(each.Rotation.W)}"))),
            new XAttribute("scales", string.Join(' ', spectators.Select(each => BundleParts.Write(each.Size)))));
        // Options left out of the row become null, which XElement skips, so no empty attribute is
        // written.
        return new XElement("object",
            new XAttribute("name", _name),
            new XAttribute("is", "CrowdRenderer " + row.TextOption("is", "CrowdColor")),
            new XAttribute("shader", _name),
            row.TextOption("color") is { Length: > 0 } color ? new XAttribute("sprite-color", color) : null,
            row.TextOption("fog") is { Length: > 0 } fog ? new XAttribute("heigh-fog", fog) : null,
            new XElement("set", new XAttribute("field", "crowdDataArray"), data));
    }

    private List<Spectator> PlaceSpectators()
    {
        var spectators = new List<Spectator>();
        // A fixed seed gives the same crowd on each build. Every spectator draws angle, distance
        // and size in this order; another draw in between would shift all that follow.
        var random = new Random((int)row.Option("seed", 1));
        for (var i = 0; i < (int)row.Option("count"); i++)
        {
            var angle = float.DegreesToRadians(180 + (random.NextSingle() - 0.5f) * row.Option("arc", 360));
            // The root moves spectators outward, where the ring is longer. From near 10 to far 20,
            // a draw of 0.25 gives 15, so just a quarter stand in the nearer half.
            var distance = row.Option("near") + (row.Option("far") - row.Option("near")) * MathF.Sqrt(random.NextSingle());
            var height = (distance - row.Option("near")) * row.Option("rise");
            var foot = new Vector3(MathF.Sin(angle) * distance, height, MathF.Cos(angle) * distance);
            var size = row.Option("size", 1.5f) * (0.9f + 0.2f * random.NextSingle());
            // The position is the picture's middle, hence half the size on top of the foot. Turned
            // by its own angle, a sprite has its negative z towards the middle.
            spectators.Add(new Spectator(
                foot + new Vector3(0, row.Option("height") + size / 2, 0), Quaternion.CreateFromAxisAngle(Vector3.UnitY, angle), size));
        }

        return spectators;
    }

    private readonly record struct Spectator(Vector3 Position, Quaternion Rotation, float Size);
}
