/*
 * Reads a place's table and packs its meshes, materials, clips and scenes into one bundle. The
 * constructor sends each row through Read, which gathers parts, panes, objects and fittings, and
 * collects in one common form the solids that cast shade. Pack then meshes and shades the parts,
 * adds panes, floor and town, and writes two scenes: one for the app and one of the scenery alone.
 * Shading waits for Pack because it needs the common form complete.
 */
using System.Numerics;
using System.Xml.Linq;
using ContentBuilder.Bundles;
using ContentBuilder.Figures;
using ContentBuilder.Shapes;
using Engine;
using Engine.Rendering;

namespace ContentBuilder.Places;

/// <summary>
/// A place from its table: parts of solids with a material each, a floor, a town around it, strings of lamps, the light.
/// What stands near darkens what is beside it.
/// </summary>
public sealed class PlaceModel
{
    private readonly Table _table;
    private readonly string _folder;
    private readonly BundleParts _bundle = new();
    private readonly List<PlacePart> _parts = [];
    /// <summary>
    /// Objects go into both scenes, fittings into the app's scene only, and stills into the scenery
    /// scene only.
    /// </summary>
    private readonly List<XElement> _objects = [];
    private readonly List<XElement> _fittings = [];
    private readonly List<XElement> _stills = [];
    private readonly List<Panes> _panes = [];
    /// <summary>
    /// The joined solids of all parts that are neither far nor stored. AddSolid fills it while the
    /// table is read; OpenColor and AddFloor ask it how open a point is.
    /// </summary>
    private readonly Form _solid = new();

    public PlaceModel(Table table, string folder)
    {
        (_table, _folder) = (table, folder);
        // Order matters: wires, lamps and solids belong to the latest "part" row above them, and a
        // "pane" to the latest "panes".
        foreach (var row in table.Rows) Read(row);
    }

    private string Drawings => Path.Combine(_folder, "pictures");

    /// <summary>
    /// Call it once, as it appends to the same lists and bundle that the constructor filled.
    /// </summary>
    public byte[] Pack()
    {
        foreach (var part in _parts) AddPart(part);
        foreach (var panes in _panes) Show(panes.ToMesh(), panes.Material);
        // Read has already used up the first word of each row, so the rows are taken again from
        // their start.
        foreach (var row in _table.Rows.Select(row => row.Again(0)))
        {
            switch (row.Word())
            {
                case "floor":
                    AddFloor(row);
                    break;
                case "town":
                    AddTown(row);
                    break;
            }
        }

        // Looks at the outermost fittings only; a camera nested in another element does not count.
        if (!_fittings.Exists(fitting => fitting.Name == "camera")) _fittings.Add(PlaceFittings.DefaultCamera);
        // CreateRoot is given just the fittings, so objects with the ids "player" or "picture"
        // have to come from there to be linked.
        _bundle.AddScene(_table.Name, [.. _objects, .. _fittings, PlaceFittings.CreateRoot(_table.Name, _folder, _fittings)]);

        // For the sample films and thumbnails, which are made without the app's components.
        _bundle.AddScene(_table.Name + "-scenery", [.. _objects, .. _stills]);
        return _bundle.Pack();
    }

    /// <summary>
    /// A stored part ends as a mesh in the bundle with no object in a scene, a still one as an
    /// object for the scenery scene. Both return early and so get neither a pivot nor halos.
    /// </summary>
    private void AddPart(PlacePart part)
    {
        var mesh = new MeshParts();
        // The base's skin goes into the same mesh, ahead of the part's own. The name must be that
        // of a part in this table, above or below. A base of the base is not followed.
        if (part.Base.Length > 0) AddSkin(mesh, _parts.Find(other => other.Name == part.Base)!);
        AddSkin(mesh, part);
        if (part.IsStored)
        {
            _bundle.Add(mesh.ToMesh(part.Name));
            return;
        }

        var shown = CreateMeshObject(mesh.ToMesh(part.Name), part.Material, "Environment");
        if (part.IsStill)
        {
            _stills.Add(shown);
            return;
        }

        _objects.Add(part.TurnSeconds > 0 ? Turning(shown, part.Pivot, part.TurnSeconds) : shown);
        AddHalos(part);
    }

    private void Read(Row row)
    {
        var word = row.Word();
        switch (word)
        {
            // Left for Pack. Without this case they would fall through to AddSolid and be read as
            // shapes.
            case "floor" or "town":
                break;
            case "part":
                _parts.Add(new PlacePart(row, _bundle, _folder));
                break;
            case "wire":
                foreach (var (from, to) in Hang(row, out var thickness)) _parts[^1].AddWire(from, to, thickness);
                break;
            case "lamps":
                // Lamps hang where two stretches meet. With a count of 5 that makes four lamps, as
                // the end of the last stretch is the fixing point.
                foreach (var (_, end) in Hang(row, out var size).SkipLast(1)) _parts[^1].AddHangingLamp(end, size);
                break;
            case "lamp":
                _parts[^1].Lamps.Add(row.Vector());
                break;
            case "panes":
                _panes.Add(new Panes(row, _bundle, _folder));
                break;
            case "pane":
                _panes[^1].Add(row);
                break;
            case "beam":
                AddBeam(row);
                break;
            case "object":
                _objects.Add(XElement.Parse(row.Rest()));
                break;
            case "fitting":
                _fittings.Add(XElement.Parse(row.Rest()));
                break;
            case "wall":
                // The row gives the middle and then half the extents: "2 1.5 0.1" becomes a size
                // of 4, 3 and 0.2.
                _fittings.Add(new XElement("collider", new XAttribute("name", "Wall"), new XAttribute("layer", "Environment"),
                    new XAttribute("local-position", BundleParts.Write(row.Vector())),
                    new XAttribute("size", BundleParts.Write(row.Vector() * 2))));
                break;
            case "screen":
                AddScreen(row);
                break;
            case "crowd":
                var crowd = new Crowd(row);
                crowd.AddPictures(_bundle, _folder);
                _fittings.Add(crowd.ToObject());
                break;
            default:
                // A word that is no asset either is taken for a solid, so a new keyword needs its
                // case here or in TryReadAsset.
                if (!TryReadAsset(word, row)) AddSolid(row);
                break;
        }
    }

    /// <summary>What only goes into the bundle, for the objects and components that name it.</summary>
    private bool TryReadAsset(string word, Row row)
    {
        switch (word)
        {
            case "template":
                _bundle.AddObject(row.Word(), XElement.Parse(row.Rest()));
                return true;
            case "quad":
                _bundle.Add(PlaceMeshes.Quad());
                return true;
            case "tube":
                // Arguments are evaluated from left to right, so the row holds name, radius and
                // length in this order.
                _bundle.Add(PlaceMeshes.Tube(row.Word(), row.Number(), row.Number(), row.Option("covers", 1)));
                return true;
            case "clip":
                AddClip(row.Word(), row);
                return true;
            case "asset":
                _bundle.Add(row.Word() + ".xml", row.Rest());
                return true;
            case "sound":
                var sound = row.Word();
                _bundle.Add($"sounds/{sound}.ogg", File.ReadAllBytes(Path.Combine(_folder, "../../look/sounds", sound + ".ogg")));
                return true;
            case "picture":
                _bundle.AddPicture(Drawings, row.Word(), (int)row.Number());
                return true;
            case "material":
                _bundle.AddMaterial(row.Word(), row.Rest().Split(',', StringSplitOptions.TrimEntries));
                return true;
            default:
                return false;
        }
    }

    /// <summary>
    /// Each reader uses up the words of its row, so each gets a fresh one. Far parts cast no shade
    /// on others, nor do stored ones, which have no fixed spot in the scene.
    /// </summary>
    private void AddSolid(Row row)
    {
        ShapeReader.Apply(row.Again(0), _parts[^1].Form);
        _parts[^1].Turned?.Add(row.Again(0));
        if (_parts[^1] is { IsFar: false, IsStored: false }) ShapeReader.Apply(row.Again(0), _solid);
    }

    /// <summary>The stretches of a line that hangs between two points.</summary>
    private static IEnumerable<(Vector3 From, Vector3 To)> Hang(Row row, out float size)
    {
        // Read at once and not inside the lazy sequence, so that the size after them is known
        // before the caller takes the first stretch.
        var (from, to, sag, count) = (row.Vector(), row.Vector(), row.Number(), (int)row.Number());
        size = row.Number();
        return Enumerable.Range(0, count).Select(i => (PointAt(i / (float)count), PointAt((i + 1) / (float)count)));

        // A parabola that is zero at both ends and equals the sag in the middle. With a sag of
        // 0.4, the point at a quarter hangs 4 * 0.4 * 0.25 * 0.75 = 0.3 lower.
        Vector3 PointAt(float along) => Vector3.Lerp(from, to, along) - new Vector3(0, 4 * sag * along * (1 - along), 0);
    }

    /// <summary>Light that one sees in the air.</summary>
    private void AddBeam(Row row)
    {
        var (from, to, near, far) = (row.Vector(), row.Vector(), row.Number(), row.Number());
        _bundle.AddPicture(Drawings, "beam", 128);
        // Unique among beams, because each one adds an object and so raises the count for the
        // next.
        var name = $"Beam{_objects.Count}";
        var material = _bundle.AddMaterial(
            name, ["unlit", "two-sided", "no-shadow", "blend additive", "_BaseColor " + row.Word(), "_BaseMap pictures/beam"]);
        Show(PlaceMeshes.Beam(name, from, to, near, far), material, "Default");
        // Show has just appended the beam, so the last object is the one to name.
        if (row.TextOption("id") is { Length: > 0 } id) _objects[^1].SetAttributeValue("id", id);
    }

    /// <summary>
    /// "clip spin Star seconds 1.5 turn 0 360 0": an object of this name turns by these angles, or goes by so many metres.
    /// It starts and ends softly unless "even".
    /// </summary>
    private void AddClip(string name, Row row)
    {
        var (bone, turn, way) = (row.Word(), row.VectorOption("turn"), row.VectorOption("move"));
        // The seconds must give at least two frames, since the shares are divided by the frames
        // less one. Five frames give 0, 0.25, 0.5, 0.75 and 1, so the last frame reaches the full
        // turn.
        var frames = (int)MathF.Round(row.Option("seconds", 1) * AnimationClip.FRAMES_PER_SECOND);
        var isEven = row.Has("even");
        float[] shares = [.. Enumerable.Range(0, frames).Select(frame => (float)frame / (frames - 1))
            .Select(share => isEven ? share : Smoothing.SmoothStep(share))];
        // The angles are scaled before they become rotations. Blending from first to last rotation
        // would lose a full turn of 360 degrees, whose ends are the same. Without a way the track
        // has no positions.
        var track = new BoneTrack(bone, [.. shares.Select(share => Rotations.FromEuler(turn * share))],
            way == default ? [] : [.. shares.Select(share => way * share)]);
        var clip = new AnimationClip { FrameCount = frames, IsLooping = false, Bones = [track] };
        _bundle.Add($"clips/{name}{ClipFile.ENDING}", ClipFile.Write(clip));
    }

    /// <summary>
    /// A framed surface for the user's photo or video. It stands on the given point; 16 of its units are the given metres.
    /// </summary>
    private void AddScreen(Row row)
    {
        var quad = _bundle.Add(PlaceMeshes.Quad());
        _bundle.AddPicture(Drawings, "screen", 512);
        _bundle.AddMaterial("Screen", ["unlit", "no-shadow", "_BaseMap pictures/screen"]);
        _bundle.AddMaterial("ScreenFrame", ["unlit", "no-shadow", "_BaseColor #2A1C5E"]);

        // A width of 8 metres gives a scale of 0.5, which brings the 16 units of the surface to 8
        // metres.
        var (foot, scale) = (BundleParts.Write(row.Vector()), BundleParts.Write(new Vector3(row.Number() / 16)));
        // The surface is 9 units high and its middle lies at 4.5, so its lower edge rests on the
        // foot. The frame is slightly larger and a little behind, as quads are seen from negative
        // z.
        _objects.Add(XElement.Parse($"""
            <object name="Screen" local-position="{foot}" local-scale="{scale}">
              <mesh name="Surface" id="surface" mesh="{quad}" shared-materials="Screen" local-position="0 4.5 0" local-scale="16 9 1">
                <mesh name="Frame" mesh="{quad}" shared-materials="ScreenFrame" local-position="0 0 0.08" local-scale="1.04 1.05 1" />
              </mesh>
            </object>
            """));
        // A fitting, so that CreateRoot finds the id "player" and the scenery scene does without
        // it. It refers to the surface above by id.
        _fittings.Add(XElement.Parse("""
            <object name="Player" id="player" is="VideoPlayer UserPhotoVideoPlayer QuadAspectRatioSwitcher" loop="true" has-sound="false"
              surface="#surface" quad="#surface" />
            """));
    }

    /// <summary>Lets a part turn about the upright through a point, once in some seconds.</summary>
    private XElement Turning(XElement mesh, Vector3 pivot, float seconds)
    {
        var name = mesh.Attribute("name")!.Value + "Pivot";
        _bundle.Add($"clips/{name}{ClipFile.ENDING}", ClipFile.Write(BundleList.TurnOnce(name, seconds)));
        // The holder stands at the pivot and the mesh is shifted back by as much, so at rest it
        // stays where it was modelled. With a pivot of 2 0 1, the mesh point there falls on the
        // turning object's origin and keeps still.
        mesh.SetAttributeValue("local-position", BundleParts.Write(-pivot));
        return new XElement("object", new XAttribute("name", name + "Holder"), new XAttribute("is", "Animator SceneAnimation"),
            new XAttribute("clip", "clips/" + name), new XAttribute("local-position", BundleParts.Write(pivot)),
            new XElement("object", new XAttribute("name", name), mesh));
    }

    private void AddHalos(PlacePart part)
    {
        if (part.Lamps.Count == 0) return;

        _bundle.AddPicture(Drawings, "halo", 128);
        _bundle.AddMaterial("Halo", ["particle", "no-shadow", "blend additive", "_BaseMap pictures/halo"]);
        _objects.Add(new XElement("object",
            new XAttribute("name", part.Name + "Halos"), new XAttribute("is", "Halos"), new XAttribute("material", "Halo"),
            new XAttribute("radius", BundleParts.Write(part.HaloRadius)), new XAttribute("color", BundleParts.Write(part.Color)),
            new XAttribute("places", string.Join(' ', part.Lamps.Select(BundleParts.Write)))));
    }

    /// <summary>
    /// A part with turned shapes brings its own points and normals. Any other is meshed from its
    /// form in cells, reduced to its number of triangles and pulled back onto the form, as
    /// reduction moves points off it. Colours are worked out in parallel, so OpenColor must only
    /// read; AsOrdered keeps each colour with its point.
    /// </summary>
    private void AddSkin(MeshParts mesh, PlacePart part)
    {
        if (part.Turned is { } turned)
        {
            Color32[] colors = [.. turned.Positions.AsParallel().AsOrdered().Select((place, i) => OpenColor(part, place, turned.Normals[i]))];
            mesh.Add(part.Name, turned.Positions, turned.Corners, colors, normals: turned.Normals);
            return;
        }

        var skin = Simplifier.Reduce(Mesher.Mesh(part.Form, part.Cell), part.Triangles, _ => 1).PulledOnto(part.Form);
        mesh.Add(part.Name, skin.Positions, skin.Corners,
            [.. skin.Positions.AsParallel().AsOrdered().Select((place, i) => OpenColor(part, place, skin.Normals[i]))],
            normals: skin.Normals);
    }

    /// <summary>
    /// The shade is stored in the alpha of a white colour, and 0.15 is added so that closed corners
    /// keep some light.
    /// </summary>
    private Color32 OpenColor(PlacePart part, Vector3 place, Vector3 normal)
    {
        // What moves about is darkened only by itself.
        var solid = part.IsStored ? part.Form : _solid;
        // A wide look finds the shade of neighbours, a near one that of creases. With 0.8 and 0.5,
        // open is 0.8 * 0.6 = 0.48 and alpha about 0.56.
        var open = solid.Openness(place, normal, 0.45f) * MathF.Min(solid.Openness(place, normal, 0.12f) + 0.1f, 1);
        // Stored parts leave before the step below, since their height here says nothing about
        // where they will stand.
        if (part.IsStored) return new Color(1, 1, 1, 0.15f + 0.85f * open);

        // The floor takes light from what stands on it.
        if (normal.Y < 0.5f) open *= Math.Clamp(0.55f + place.Y * 1.2f, 0, 1);
        // For surfaces that do not face up, the step above starts at a factor of 0.55 at height 0
        // and reaches 1 from 0.375 metres.
        return new Color(1, 1, 1, 0.15f + 0.85f * open);
    }

    private void Show(Mesh mesh, string material, string layer = "Environment") =>
        _objects.Add(CreateMeshObject(mesh, material, layer));

    private XElement CreateMeshObject(Mesh mesh, string material, string layer) => new("mesh",
        new XAttribute("name", mesh.Name), new XAttribute("layer", layer), new XAttribute("mesh", _bundle.Add(mesh)),
        new XAttribute("shared-materials", material));

    private void AddFloor(Row row)
    {
        // Made for its name and material; it stays out of the list of parts and so is not meshed
        // as a solid.
        var part = new PlacePart(row, _bundle, _folder);
        var (min, max) = (row.VectorOption("from"), row.VectorOption("to"));
        var tile = row.Option("tile", 1);
        // The grid lies at the height of "from". Shade is held by its points, so a smaller step
        // draws finer shadows at the cost of more triangles.
        var (positions, corners) = PlaceMeshes.Grid(min, max, row.Option("step", 0.15f));
        var mesh = new MeshParts();
        Color32[] colors = [.. positions.AsParallel().AsOrdered()
            .Select(place => (Color32)new Color(1, 1, 1, 0.1f + 0.9f * _solid.Openness(place, Vector3.UnitY, 0.5f)))];
        // Coordinates follow the place in metres, so the picture repeats every "tile" metres: with
        // a tile of 2, x = 3 gives 1.5.
        mesh.Add(part.Name, positions, corners, colors, coordinates: [.. positions.Select(place => new Vector2(place.X, place.Z) / tile)],
            normals: [.. positions.Select(_ => Vector3.UnitY)]);
        Show(mesh.ToMesh(part.Name), part.Material, row.TextOption("layer", "Environment"));
    }

    private void AddTown(Row row)
    {
        // The part takes its words from the row first, and Town.Build goes on with the same row.
        var part = new PlacePart(row, _bundle, _folder);
        Show(Town.Build(part.Name, row), part.Material, "Default");
    }
}
