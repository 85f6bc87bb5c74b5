/*
 * Reads the lists of sources, makes the bytes for each row and writes them where the record's kind
 * and id say. Build takes the first four words of a row as kind, id, type and name; the type then
 * chooses the maker in Pack, and what is left of the row goes to it as options. A row is read like
 * a stream, so the order of reading is part of the format. The figure model is shared by figures,
 * garments and moves, and is built when the first of them asks for it.
 */
using System.Numerics;
using System.Xml.Linq;
using ContentBuilder.Figures;
using ContentBuilder.Moves;
using ContentBuilder.Places;
using ContentBuilder.Shapes;
using Engine;
using Engine.Files;

namespace ContentBuilder.Bundles;

/// <summary>
/// Which source becomes which record's file: "BodyAnimation 171 move idle". Written as "files/BodyAnimation/171/MainFile.bundle".
/// </summary>
public sealed class BundleList(string content)
{
    /// <summary>
    /// Paths below the world folder without their ending. They are built in this order, and each
    /// also works as the filter of Build.
    /// </summary>
    private static readonly string[] LISTS = ["bundles", "variations", "wardrobe/tints", "wardrobe/presets"];

    private readonly string _world = Path.Combine(content, "world");
    private readonly Lazy<FigureModel> _figure = new(() => new FigureModel(Path.Combine(content, "world/avatars")));

    /// <param name="only">The name of one source, of a type of them, or of a list, or one file such as "SetLocationBundle/2"; empty for all.</param>
    public IEnumerable<(string Path, int Size)> Build(string only)
    {
        // This is an iterator: nothing is read or written until the caller enumerates it, and a
        // caller that stops early leaves the remaining rows unbuilt.
        var rows = LISTS.SelectMany(list => Table.Read(Path.Combine(_world, list + ".txt")).Rows, (list, row) => (list, row));
        foreach (var (list, row) in rows)
        {
            var (kind, id, type, name) = (row.Word(), row.Word(), row.Word(), row.Word());
            if (only.Length > 0 && only != name && only != type && only != list && only != $"{kind}/{id}") continue;

            // The program itself brings along what every figure does.
            var isResource = type == "clip";
            // A clip is written bare into the program's resources, while a "move" puts the same
            // kind of clip into a bundle. So "BodyAnimation 171 clip idle" would end in
            // app/resources/BodyAnimation/171 plus the clip ending.
            var bytes = isResource ? WriteMove(name, row) : Pack(row, type, name);
            var path = isResource ? Path.Combine(content, "app/resources", kind, id + ClipFile.ENDING) : Path.Combine(content, "files",
                kind, id, "MainFile.bundle");
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            SafeFile.WriteAllBytes(path, bytes);
            yield return ($"{kind}/{id} {name}", bytes.Length);
        }
    }

    private byte[] Pack(Row row, string type, string name)
    {
        switch (type)
        {
            case "figure":
                return FigureBundle.Pack(_figure.Value, Path.Combine(_world, "avatars"));
            case "garment":
                // The garment is shaped on the figure, and the figure is needed again to tell
                // which of its vertices the garment hides.
                return FigureBundle.Pack(new GarmentModel(Read("wardrobe", name), _figure.Value), _figure.Value,
                    Path.Combine(_world, "wardrobe"));
            case "races":
                return AvatarBundles.PackRaces(Read("avatars", name), _world);
            case "tint":
                return AvatarBundles.PackTint(name, row.Rest(), Path.Combine(_world, "wardrobe"));
            case "preset":
                return AvatarBundles.PackPreset(name, row.Rest());
            case "move":
                var parts = new BundleParts();
                parts.Add(name + ClipFile.ENDING, WriteMove(name, row));
                return parts.Pack();
            case "place":
                return new PlaceModel(Variations.Place(PathOf("places", name), row), Path.Combine(_world, "places")).Pack();
            case "filter":
                return PackFilter(name, row);
            case "effect":
                return PackEffect(name, row);
            default:
                throw row.Wrong($"nothing makes a '{type}'");
        }
    }

    /// <summary>
    /// The options left in the row vary the move before it is turned into a clip for the figure's
    /// skeleton.
    /// </summary>
    private byte[] WriteMove(string name, Row options) =>
        ClipFile.Write(new ClipModel(_figure.Value.Skeleton, new MoveTable(Variations.Move(PathOf("moves", name), options))).Build());

    private byte[] PackFilter(string name, Row options)
    {
        var parts = new BundleParts();
        parts.Add("pictures/lookup.png", new ColorFilter(Variations.Filter(PathOf("filters", name), options)).DrawLookup());
        // Documents name a picture without ".png", though the part itself carries it.
        parts.AddObject(name, new XElement("post-volume", new XAttribute("color-lookup", "pictures/lookup")));
        return parts.Pack();
    }

    /// <summary>
    /// An effect is a document already; it only lacks its drawings, and the clip that turns what has a "turns-in" some seconds.
    /// </summary>
    private byte[] PackEffect(string name, Row options)
    {
        var parts = new BundleParts();
        var document = Variations.Effect(Path.Combine(_world, "effects", name + ".xml"), options);
        // The attributes "picture" and "blend" exist only in the source. Each picture becomes a
        // material of the same name, and "material" takes their place. BundleParts keeps the first
        // part of a name, so particles with the same picture share one material.
        foreach (var particles in document.Descendants().Where(element => element.Attribute("picture") is not null))
        {
            var picture = particles.Attribute("picture")!.Value;
            var map = parts.AddPicture(Path.Combine(_world, "effects/pictures"), picture, 128);
            var blend = (string?)particles.Attribute("blend") ?? "alpha";
            parts.AddMaterial(picture, ["particle", "no-shadow", "blend " + blend, "_BaseMap " + map]);
            particles.Attribute("picture")!.Remove();
            particles.Attribute("blend")?.Remove();
            particles.SetAttributeValue("material", picture);
        }

        // The clip turns the element by its name, but the Animator that plays it sits on the
        // parent. So the element needs a name and a parent element, whose "is" and "clip" are
        // overwritten.
        foreach (var turning in document.Descendants().Where(element => element.Attribute("turns-in") is not null))
        {
            var bone = turning.Attribute("name")!.Value;
            parts.Add($"clips/{bone}{ClipFile.ENDING}", ClipFile.Write(TurnOnce(bone, (float)turning.Attribute("turns-in")!)));
            turning.Parent!.SetAttributeValue("is", "Animator");
            turning.Parent.SetAttributeValue("clip", "clips/" + bone);
            turning.Attribute("turns-in")!.Remove();
        }

        // The prefix leaves out the "clips/" names that the loop above has just set. A sound used
        // twice is stored once.
        foreach (var sound in document.Descendants().Attributes("clip").Where(clip => clip.Value.StartsWith("sounds/")))
            parts.Add(sound.Value + ".ogg", File.ReadAllBytes(Path.Combine(_world, "effects", sound.Value + ".ogg")));

        // Comes last, because the loops above change the document. It is added as it stands,
        // without the "template" element that AddObject would put around it.
        parts.Add($"objects/{name}.xml", document.ToString());
        return parts.Pack();
    }

    /// <summary>
    /// One full turn about the vertical axis, without its end: 60 frames go from 0 to 354 degrees
    /// in steps of 6. A last frame at 360 would equal the first and make a repeated turn halt for a
    /// frame.
    /// </summary>
    internal static AnimationClip TurnOnce(string bone, float seconds)
    {
        var frames = (int)MathF.Round(seconds * AnimationClip.FRAMES_PER_SECOND);
        var turns = Enumerable.Range(0, frames).Select(frame => Quaternion.CreateFromAxisAngle(Vector3.UnitY, frame * MathF.Tau / frames));
        return new AnimationClip { FrameCount = frames, Bones = [new BoneTrack(bone, [.. turns], [])] };
    }

    private Table Read(string folder, string name) => Table.Read(PathOf(folder, name));

    private string PathOf(string folder, string name) => Path.Combine(_world, folder, name + ".txt");
}
