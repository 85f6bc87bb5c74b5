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
    private readonly List<XElement> _objects = [];
    private readonly List<XElement> _fittings = [];
    private readonly List<XElement> _stills = [];
    private readonly List<Panes> _panes = [];
    private readonly Form _solid = new();

    public PlaceModel(Table table, string folder)
    {
        (_table, _folder) = (table, folder);
        foreach (var row in table.Rows) Read(row);
    }

    public byte[] Pack()
    {
        foreach (var part in _parts)
        {
            var mesh = new MeshParts();
            if (part.Base.Length > 0) AddSkin(mesh, _parts.Find(other => other.Name == part.Base)!);
            AddSkin(mesh, part);
            if (part.IsStored)
            {
                _bundle.Add(mesh.ToMesh(part.Name));
                continue;
            }

            Show(mesh.ToMesh(part.Name), part.Material);
            if (part.IsStill)
            {
                _stills.Add(_objects[^1]);
                _objects.RemoveAt(_objects.Count - 1);
                continue;
            }

            if (part.TurnSeconds > 0) _objects[^1] = Turning(_objects[^1], part.Pivot, part.TurnSeconds);
            AddHalos(part);
        }

        foreach (var panes in _panes) Show(panes.ToMesh(), panes.Material);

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

        if (!_fittings.Exists(fitting => fitting.Name == "camera")) _fittings.Add(PlaceFittings.DefaultCamera);
        _bundle.AddScene(_table.Name, [.. _objects, .. _fittings, PlaceFittings.CreateRoot(_table.Name, _folder, _fittings)]);

        // For the sample films and thumbnails, which are made without the app's components.
        _bundle.AddScene(_table.Name + "-scenery", [.. _objects, .. _stills]);
        return _bundle.Pack();
    }

    private void Read(Row row)
    {
        switch (row.Word())
        {
            case "floor" or "town":
                break;
            case "part":
                _parts.Add(new PlacePart(row, _bundle, _folder));
                break;
            case "wire":
                foreach (var (from, to) in Hang(row, out var thickness))
                {
                    _parts[^1].Form.Apply(Change.Add, new Cone(from, to, thickness, thickness));
                    _parts[^1].Turned?.AddCone(from, to, thickness, thickness);
                }

                break;
            case "lamps":
                foreach (var (_, place) in Hang(row, out var size).SkipLast(1))
                {
                    var (middle, radii) = (place - new Vector3(0, size * 1.3f, 0), new Vector3(size, size * 1.2f, size));
                    _parts[^1].Form.Apply(Change.Add, new Ball(middle, radii, Quaternion.Identity));
                    _parts[^1].Turned?.AddBall(middle, radii, Quaternion.Identity);
                    _parts[^1].Lamps.Add(middle);
                }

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
                _fittings.Add(new XElement("collider", new XAttribute("name", "Wall"), new XAttribute("layer", "Environment"),
                    new XAttribute("local-position", BundleParts.Write(row.Vector())),
                    new XAttribute("size", BundleParts.Write(row.Vector() * 2))));
                break;
            case "screen":
                AddScreen(row);
                break;
            case "template":
                _bundle.AddObject(row.Word(), XElement.Parse(row.Rest()));
                break;
            case "crowd":
                AddCrowd(row);
                break;
            case "quad":
                AddQuad();
                break;
            case "tube":
                AddTube(row.Word(), row.Number(), row.Number(), row.Option("covers", 1));
                break;
            case "clip":
                AddClip(row.Word(), row);
                break;
            case "asset":
                _bundle.Add(row.Word() + ".xml", row.Rest());
                break;
            case "sound":
                var sound = row.Word();
                _bundle.Add($"sounds/{sound}.ogg", File.ReadAllBytes(Path.Combine(_folder, "../../look/sounds", sound + ".ogg")));
                break;
            case "picture":
                var picture = row.Word();
                _bundle.Add(
                    $"pictures/{picture}.png", DrawnPicture.Draw(Path.Combine(_folder, "pictures", picture + ".svg"), (int)row.Number()));
                break;
            case "material":
                _bundle.AddMaterial(row.Word(), row.Rest().Split(',', StringSplitOptions.TrimEntries));
                break;
            default:
                ShapeReader.Apply(row.Again(0), _parts[^1].Form);
                _parts[^1].Turned?.Add(row.Again(0));
                if (_parts[^1] is { IsFar: false, IsStored: false }) ShapeReader.Apply(row.Again(0), _solid);
                break;
        }
    }

    /// <summary>The stretches of a line that hangs between two points.</summary>
    private static IEnumerable<(Vector3 From, Vector3 To)> Hang(Row row, out float size)
    {
        var (from, to, sag, count) = (row.Vector(), row.Vector(), row.Number(), (int)row.Number());
        size = row.Number();
        return Enumerable.Range(0, count).Select(i => (PlaceAt(i / (float)count), PlaceAt((i + 1) / (float)count)));

        Vector3 PlaceAt(float along) => Vector3.Lerp(from, to, along) - new Vector3(0, 4 * sag * along * (1 - along), 0);
    }

    /// <summary>Light that one sees in the air: two crossing sheets.</summary>
    private void AddBeam(Row row)
    {
        var (from, to, near, far) = (row.Vector(), row.Vector(), row.Number(), row.Number());
        _bundle.Add("pictures/beam.png", DrawnPicture.Draw(Path.Combine(_folder, "pictures/beam.svg"), 128));
        var name = $"Beam{_objects.Count}";
        var material = _bundle.AddMaterial(
            name, ["unlit", "two-sided", "no-shadow", "blend additive", "_BaseColor " + row.Word(), "_BaseMap pictures/beam"]);
        var mesh = new MeshParts();
        var along = Vector3.Normalize(to - from);
        foreach (var side in (ReadOnlySpan<Vector3>)[Vector3.Normalize(Vector3.Cross(along, Vector3.UnitZ)),
            Vector3.Normalize(Vector3.Cross(along, Vector3.Cross(along, Vector3.UnitZ)))])
        {
            mesh.Add("Sheet", [from - side * near, from + side * near, to + side * far, to - side * far], [0, 1, 2, 0, 2, 3], [new Color32(255, 255, 255)],
                coordinates: [new(0.01f, 0.99f), new(0.99f, 0.99f), new(0.99f, 0.01f), new(0.01f, 0.01f)]);
        }

        Show(mesh.ToMesh(name), material, "Default");
        if (row.TextOption("id") is { Length: > 0 } id) _objects[^1].SetAttributeValue("id", id);
    }

    /// <summary>Spectators on an arc around the middle, who look there. Their pictures stand side by side on one sheet.</summary>
    private void AddCrowd(Row row)
    {
        const int frames = 4;
        var (name, picture, members) = (row.Word(), row.TextOption("picture"), new List<(Vector3 Place, Quaternion Turn, float Size)>());
        var random = new Random((int)row.Option("seed", 1));
        for (var i = 0; i < (int)row.Option("count"); i++)
        {
            var angle = (180 + (random.NextSingle() - 0.5f) * row.Option("arc", 360)) * MathF.PI / 180;
            var distance = row.Option("near") + (row.Option("far") - row.Option("near")) * MathF.Sqrt(random.NextSingle());
            var height = (distance - row.Option("near")) * row.Option("rise");
            var place = new Vector3(MathF.Sin(angle) * distance, height, MathF.Cos(angle) * distance);
            members.Add((place, Quaternion.CreateFromAxisAngle(Vector3.UnitY, angle),
                row.Option("size", 1.5f) * (0.9f + 0.2f * random.NextSingle())));
        }

        _bundle.Add($"pictures/{picture}.png", DrawnPicture.Draw(Path.Combine(_folder, "pictures", picture + ".svg"), 512));
        _bundle.AddMaterial(name, ["crowd"]);
        var spritePositions = string.Join(' ', Enumerable.Range(0, frames).Select(i => BundleParts.Write((float)i / frames) + ",0"));
        var spriteSizes = string.Join(' ', Enumerable.Repeat(BundleParts.Write(1f / frames) + ",1", frames));
        _bundle.Add(
            picture + ".xml",
            $"<asset is=\"SpriteAnimationData\" texture=\"pictures/{picture}\" min-frames-per-second=\"4\" max-frames-per-second=\"7\" "
            + $"sprite-pos-array=\"{spritePositions}\" sprite-size-array=\"{spriteSizes}\" pixels-per-unit-normalized=\"2.667 1\" />");
        _fittings.Add(new XElement("object", new XAttribute("name", name), new XAttribute("is", "CrowdRenderer " + row.TextOption("is", "CrowdColor")),
            new XAttribute("shader", name), row.TextOption("color") is { Length: > 0 } color ? new XAttribute("sprite-color", color) : null,
            row.TextOption("fog") is { Length: > 0 } fog ? new XAttribute("heigh-fog", fog) : null,
            new XElement("set", new XAttribute("field", "crowdDataArray"), new XElement("crowd",
                new XAttribute("sprite-animation-data", picture),
                new XAttribute("positions", string.Join(' ', members.Select(member => BundleParts.Write(
                    member.Place + new Vector3(0, row.Option("height") + member.Size / 2, 0)).Replace(' ', ',')))),
                new XAttribute("quaternions", string.Join(' ', members.Select(member =>
                    $"0,{BundleParts.Write(member.Turn.Y)},0,{BundleParts.Write(member.Turn.W)}"))),
                new XAttribute("scales", string.Join(' ', members.Select(member => BundleParts.Write(member.Size))))))));
    }

    /// <summary>A tunnel along z, seen from inside. Its picture goes around once; from end to end the tube covers a share of it.</summary>
    private void AddTube(string name, float radius, float length, float share)
    {
        const int sides = 24;
        var positions = new List<Vector3>();
        var coordinates = new List<Vector2>();
        var corners = new List<int>();
        for (var side = 0; side <= sides; side++)
        {
            var (sine, cosine) = MathF.SinCos(side * MathF.Tau / sides);
            positions.AddRange(
                [new Vector3(cosine * radius, sine * radius, 0), new Vector3(cosine * radius * 0.3f, sine * radius * 0.3f, length)]);
            coordinates.AddRange([new Vector2((float)side / sides, 0), new Vector2((float)side / sides, share)]);
            if (side < sides) corners.AddRange([side * 2, side * 2 + 1, side * 2 + 2, side * 2 + 2, side * 2 + 1, side * 2 + 3]);
        }

        var mesh = new MeshParts();
        mesh.Add(name, positions, corners, [new Color32(255, 255, 255)], coordinates: coordinates);
        _bundle.Add(mesh.ToMesh(name));
    }

    /// <summary>
    /// "clip spin Star seconds 1.5 turn 0 360 0": an object of this name turns by these angles, or goes by so many metres.
    /// It starts and ends softly unless "even".
    /// </summary>
    private void AddClip(string name, Row row)
    {
        var (bone, turn, way) = (row.Word(), row.VectorOption("turn"), row.VectorOption("move"));
        var frames = (int)MathF.Round(row.Option("seconds", 1) * AnimationClip.FRAMES_PER_SECOND);
        var isEven = row.Has("even");
        float[] shares = [.. Enumerable.Range(0, frames).Select(frame => (float)frame / (frames - 1))
            .Select(share => isEven ? share : share * share * (3 - 2 * share))];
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
        var quad = AddQuad();
        _bundle.Add("pictures/screen.png", DrawnPicture.Draw(Path.Combine(_folder, "pictures/screen.svg"), 512));
        _bundle.AddMaterial("Screen", ["unlit", "no-shadow", "_BaseMap pictures/screen"]);
        _bundle.AddMaterial("ScreenFrame", ["unlit", "no-shadow", "_BaseColor #2A1C5E"]);

        var (foot, scale) = (BundleParts.Write(row.Vector()), BundleParts.Write(new Vector3(row.Number() / 16)));
        _objects.Add(XElement.Parse($"""
            <object name="Screen" local-position="{foot}" local-scale="{scale}">
              <mesh name="Surface" id="surface" mesh="{quad}" shared-materials="Screen" local-position="0 4.5 0" local-scale="16 9 1">
                <mesh name="Frame" mesh="{quad}" shared-materials="ScreenFrame" local-position="0 0 0.08" local-scale="1.04 1.05 1" />
              </mesh>
            </object>
            """));
        _fittings.Add(XElement.Parse("""
            <object name="Player" id="player" is="VideoPlayer UserPhotoVideoPlayer QuadAspectRatioSwitcher" loop="true" has-sound="false"
              surface="#surface" quad="#surface" />
            """));
    }

    /// <summary>A square of one metre for a picture, seen from negative z.</summary>
    private string AddQuad()
    {
        var mesh = new MeshParts();
        mesh.Add("Quad", [new(-0.5f, -0.5f, 0), new(-0.5f, 0.5f, 0), new(0.5f, 0.5f, 0), new(0.5f, -0.5f, 0)], [0, 1, 2, 0, 2, 3],
            [new Color32(255, 255, 255)], coordinates: [new(0, 0), new(0, 1), new(1, 1), new(1, 0)]);
        return _bundle.Add(mesh.ToMesh("Quad"));
    }

    /// <summary>Lets a part turn about the upright through a point, once in some seconds.</summary>
    private XElement Turning(XElement mesh, Vector3 pivot, float seconds)
    {
        var name = mesh.Attribute("name")!.Value + "Pivot";
        _bundle.Add($"clips/{name}{ClipFile.ENDING}", ClipFile.Write(BundleList.TurnOnce(name, seconds)));
        mesh.SetAttributeValue("local-position", BundleParts.Write(-pivot));
        return new XElement("object", new XAttribute("name", name + "Holder"), new XAttribute("is", "Animator SceneAnimation"),
            new XAttribute("clip", "clips/" + name), new XAttribute("local-position", BundleParts.Write(pivot)),
            new XElement("object", new XAttribute("name", name), mesh));
    }

    private void AddHalos(PlacePart part)
    {
        if (part.Lamps.Count == 0) return;

        _bundle.Add("pictures/halo.png", DrawnPicture.Draw(Path.Combine(_folder, "pictures/halo.svg"), 128));
        _bundle.AddMaterial("Halo", ["particle", "no-shadow", "blend additive", "_BaseMap pictures/halo"]);
        _objects.Add(new XElement("object", new XAttribute("name", part.Name + "Halos"), new XAttribute("is", "Halos"), new XAttribute("material", "Halo"),
            new XAttribute("radius", BundleParts.Write(part.HaloRadius)), new XAttribute("color", BundleParts.Write(part.Color)),
            new XAttribute("places", string.Join(' ', part.Lamps.Select(BundleParts.Write)))));
    }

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

    private Color32 OpenColor(PlacePart part, Vector3 place, Vector3 normal)
    {
        // What moves about is darkened only by itself.
        var solid = part.IsStored ? part.Form : _solid;
        var open = solid.Openness(place, normal, 0.45f) * MathF.Min(solid.Openness(place, normal, 0.12f) + 0.1f, 1);
        if (part.IsStored) return new Color(1, 1, 1, 0.15f + 0.85f * open);

        // The floor takes light from what stands on it.
        if (normal.Y < 0.5f) open *= Math.Clamp(0.55f + place.Y * 1.2f, 0, 1);
        return new Color(1, 1, 1, 0.15f + 0.85f * open);
    }

    private void Show(Mesh mesh, string material, string layer = "Environment") => _objects.Add(new XElement("mesh",
        new XAttribute("name", mesh.Name), new XAttribute("layer", layer), new XAttribute("mesh", _bundle.Add(mesh)),
        new XAttribute("shared-materials", material)));

    private void AddFloor(Row row)
    {
        var part = new PlacePart(row, _bundle, _folder);
        var (min, max) = (row.VectorOption("from"), row.VectorOption("to"));
        var (step, tile) = (row.Option("step", 0.15f), row.Option("tile", 1));
        var (width, depth) = (Math.Max((int)((max.X - min.X) / step), 1), Math.Max((int)((max.Z - min.Z) / step), 1));
        var positions = new List<Vector3>();
        var corners = new List<int>();
        for (var z = 0; z <= depth; z++)
        {
            for (var x = 0; x <= width; x++)
                positions.Add(new Vector3(min.X + (max.X - min.X) * x / width, min.Y, min.Z + (max.Z - min.Z) * z / depth));
        }

        for (var z = 0; z < depth; z++)
        {
            for (var x = 0; x < width; x++)
            {
                var a = z * (width + 1) + x;
                corners.AddRange([a, a + width + 1, a + 1, a + 1, a + width + 1, a + width + 2]);
            }
        }

        var mesh = new MeshParts();
        Color32[] colors = [.. positions.AsParallel().AsOrdered()
            .Select(place => (Color32)new Color(1, 1, 1, 0.1f + 0.9f * _solid.Openness(place, Vector3.UnitY, 0.5f)))];
        mesh.Add(part.Name, positions, corners, colors, coordinates: [.. positions.Select(place => new Vector2(place.X, place.Z) / tile)],
            normals: [.. positions.Select(_ => Vector3.UnitY)]);
        Show(mesh.ToMesh(part.Name), part.Material, row.TextOption("layer", "Environment"));
    }

    private void AddTown(Row row)
    {
        var part = new PlacePart(row, _bundle, _folder);
        Show(Town.Build(part.Name, row), part.Material, "Default");
    }
}

/// <summary>Solids of one material.</summary>
public sealed class PlacePart
{
    public PlacePart(Row row, BundleParts bundle, string folder)
    {
        (Name, Color) = (row.Word(), Color.Parse(row.Word()));
        TurnSeconds = row.Option("turns-in");
        Pivot = TurnSeconds > 0 ? row.VectorOption("about") : default;
        HaloRadius = row.Option("halo", 0.25f);
        (Cell, Triangles, IsFar) = (row.Option("cell", 0.03f), (int)row.Option("triangles", 600), row.Has("distant"));
        Base = row.TextOption("on");
        (IsStored, IsStill) = (row.Has("stored"), row.Has("still"));
        Turned = row.Has("turned") ? new TurnedSolids(row.Option("detail", 1)) : null;
        var lines = new List<string> { "_Scatter 0.2 0.2 0.2 0" };
        if (IsFar) lines.Add("FAR");
        if (IsFar || row.Has("no-shadow")) lines.Add("no-shadow");
        // Lit windows have the colours of their drawing.
        var shine = row.TextOption("lights").Length > 0 ? Color.WHITE : Color;
        if (row.Option("glow") is > 0 and var glow)
            lines.AddRange(["_EMISSION", $"_EmissionColor {BundleParts.Write(shine)} {BundleParts.Write(glow)}"]);
        foreach (var (word, value) in (ReadOnlySpan<(string, string)>)[("picture", "_BaseMap"), ("lights", "_EmissionMap")])
        {
            if (row.TextOption(word) is not { Length: > 0 } picture) continue;
            bundle.Add($"pictures/{picture}.png", DrawnPicture.Draw(Path.Combine(folder, "pictures", picture + ".svg"), 512));
            lines.Add($"{value} pictures/{picture}");
        }

        Material = bundle.AddMaterial(Name, Color, row.Option("rough", 0.8f), [.. lines]);
    }

    public string Name { get; }

    public string Material { get; }

    public Color Color { get; }

    /// <summary>0 for a part that stands still.</summary>
    public float TurnSeconds { get; }

    public Vector3 Pivot { get; }

    public float HaloRadius { get; }

    /// <summary>Where light hangs in the air.</summary>
    public List<Vector3> Lamps { get; } = [];

    public float Cell { get; }

    public int Triangles { get; }

    /// <summary>A part whose surface comes first in this one's mesh, with a material of its own; empty for none.</summary>
    public string Base { get; }

    /// <summary>Only in the scenery: in the app something that moves takes its place.</summary>
    public bool IsStill { get; }

    /// <summary>Only put into the bundle, for the objects that name its mesh.</summary>
    public bool IsStored { get; }

    /// <summary>Too far away to darken anything.</summary>
    public bool IsFar { get; }

    public Form Form { get; } = new();

    /// <summary>The surface of a part that is made on a lathe; others are modelled like clay.</summary>
    internal TurnedSolids? Turned { get; }
}
