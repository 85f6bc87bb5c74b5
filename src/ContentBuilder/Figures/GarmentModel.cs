/*
 * Turns a garment's table into parts, and these into one mesh that fits a figure. The constructor
 * reads the rows in order and passes words it does not know to the latest part. Build then adds
 * the strokes and surfaces of each part to a common MeshParts: a distance is meshed, reduced, cut
 * where needed, given coordinates and coloured. Except for hair and things on the face, each part
 * is then draped and gets shapes for lying on a lap, for which Build remembers where the vertices
 * of each part end.
 */
using System.Numerics;
using ContentBuilder.Shapes;
using Engine;
using Engine.Rendering;

namespace ContentBuilder.Figures;

/// <summary>
/// Something to wear: hair, clothes, shoes. A table has lines for the whole ("slot Shirts"), then parts, each with a material.
/// A part with a "shell" is cloth of that thickness around its solids, with openings where body and air go through.
/// </summary>
public sealed class GarmentModel
{
    private const string HAIR = "Hair";

    /// <summary>On a seat a skirt bends sharply; longer edges would cut through what is worn below it.</summary>
    private const float LONGEST_EDGE_OF_SKIRT = 0.045f;

    private static readonly Vector3 CROWN = new(0, 1.6f, -0.06f);

    private readonly FigureModel _figure;
    private readonly List<Part> _parts = [];
    private readonly List<Swing> _swings = [];
    /// <summary>
    /// Where the body is not seen under this garment. It counts in Hides, keeps triangles that
    /// would be dropped for lying in the body, and takes the body's shade off the cloth there.
    /// </summary>
    private readonly Form _hidden = new();

    public GarmentModel(Table table, FigureModel figure)
    {
        (_figure, Name) = (figure, table.Name);
        foreach (var row in table.Rows)
        {
            switch (row.Word())
            {
                case "slot":
                    Slot = row.Word();
                    break;
                case "swing":
                    var swing = Swing.Read(row);
                    // The row is looked at afresh from its first word, as Swing.Read has already
                    // read on in it.
                    _swings.AddRange(row.Again(0).Has("both") ? [swing, swing.Mirrored] : [swing]);
                    break;
                case "face":
                    IsOnFace = true;
                    break;
                case "replaces":
                    Replaces = row.Word();
                    break;
                case "hide":
                    ShapeReader.Apply(row.Again(1), _hidden);
                    break;
                case "part":
                    _parts.Add(new Part(row));
                    break;
                case var word:
                    // Any other word tells more about the part above it, so a "part" line has to
                    // come before it; with no part yet the index throws.
                    _parts[^1].Read(word, row, figure.Body);
                    break;
            }
        }

        // This waits until all rows are read, because "shell" and "lined" come after the line that
        // creates the part. Cloth without a lining shows its own back through the openings, so its
        // fabrics have two sides.
        foreach (var part in _parts)
        {
            foreach (var fabric in part.Fabrics) fabric.IsTwoSided = part.Thickness > 0 && !part.IsLined;
        }
    }

    public string Name { get; }

    public string Slot { get; } = "";

    /// <summary>It moves with the skin of the face.</summary>
    public bool IsOnFace { get; }

    /// <summary>The material of the figure's own part that is not seen while this is worn.</summary>
    public string Replaces { get; } = "";

    public IReadOnlyList<Part> Parts => _parts;

    public IReadOnlyList<Swing> Swings => _swings;

    /// <summary>One for each material, in the order of the mesh's parts.</summary>
    public IEnumerable<Fabric> Fabrics =>
        _parts.SelectMany(part => part.Fabrics).DistinctBy(fabric => fabric.Name);

    public Mesh Build()
    {
        var parts = new MeshParts();
        // For each part, the count of vertices once it was added. A part that adds nothing repeats
        // the number before it.
        var ends = new List<int>();
        var pattern = new ClothPattern(_figure.Skeleton);
        foreach (var part in _parts)
        {
            foreach (var stroke in part.Strokes) stroke.Draw(part.Fabric.Name, _figure, parts);
            if (!part.Form.Bounds.IsEmpty) Add(part, parts, pattern);
            ends.Add(parts.Count);
        }

        var sizes = Slot is "Shirts" or "Outfit" ? _figure.Sizes.OfShirts : _figure.Sizes;
        var mesh = parts.ToMesh(Name, _figure.Weights.With(_swings), sizes, IsOnFace ? _figure.Face : null);
        // Returns before draping, so hair and things on the face get no lap shapes either.
        if (IsOnFace || Slot == HAIR) return mesh.WithUsedBones();

        var hasSleeves = _parts.Exists(part => part.Form.Solids.Any(solid => solid.Bone.EndsWith("Arm", StringComparison.Ordinal)));
        // Each part drapes its own range of vertices, in the mesh itself. This has to come before
        // the lap shapes, which start from the draped positions and normals.
        for (var i = 0; i < _parts.Count; i++) _parts[i].Drape.Apply(mesh, (i > 0 ? ends[i - 1] : 0)..ends[i], _figure, hasSleeves);
        // Each lap gets a shape under its own name for the plain figure and one for each build,
        // with the build's name appended. Shapes without vertices are dropped.
        return mesh.WithUsedBones(
            [.. _figure.Skeleton.Laps.SelectMany(lap => sizes.Builds.Prepend(""), LayOnLap).Where(shape => shape.Vertices.Length > 0)]);

        MeshBlendShape LayOnLap(string lap, string build)
        {
            var isLeft = lap.StartsWith("Left", StringComparison.Ordinal);
            return MeshParts.Reshape(lap + build, mesh, vertex =>
            {
                // The first end beyond the vertex tells its part: with ends 400, 400 and 900,
                // vertex 400 belongs to the third part, and the empty second one is passed over.
                var part = _parts[ends.FindIndex(end => vertex < end)];
                return part.Drape.OnLap(
                    mesh.Positions[vertex], mesh.Normals[vertex], part.Thickness, isLeft, place => sizes.BuildOf(build, place));
            });
        }
    }

    private void Add(Part part, MeshParts parts, ClothPattern pattern)
    {
        AddOutside(part, parts, pattern);
        if (part.IsLined) AddLining(part, parts, pattern);
    }

    private void AddOutside(Part part, MeshParts parts, ClothPattern pattern)
    {
        var longest = Slot is "Dress" or "Skirts" ? LONGEST_EDGE_OF_SKIRT : float.PositiveInfinity;
        var skin = part.Build(Slot == HAIR ? ImportanceOfHair : _ => 1, longest);
        // A part without a shell is a solid that may reach into the body, so its buried triangles
        // go. Cloth with a thickness keeps all of them.
        if (part.Thickness <= 0) skin = skin with { Corners = CornersOutsideBody(skin) };
        // Cutting along the edge of each band lets triangles be sorted to one side of it. It
        // yields a new skin, so coordinates and colours, which go by vertex, have to be made
        // afterwards.
        foreach (var (_, region) in part.Bands) skin = Seam.Cut(skin, region);
        (skin, var coordinates) = Lay(part, skin, pattern);

        Color32[] colors = [.. skin.Positions.AsParallel().AsOrdered().Select((position, i) => ColorOf(part, position, skin.Normals[i]))];
        // The last band that holds a triangle colours it.
        var bands = skin.Corners.Chunk(3).ToLookup(triangle => part.Bands.FindLastIndex(band =>
            band.Region.Distance(skin.MiddleOf(triangle)) < 0));
        // A triangle in no band has the key -1 from FindLastIndex and gets the part's own fabric;
        // one in bands 0 and 1 goes to 1. Each fabric receives all vertices with only its own
        // corners, so the indexes stay valid.
        for (var band = -1; band < part.Bands.Count; band++)
        {
            var fabric = band < 0 ? part.Fabric : part.Bands[band].Fabric;
            int[] corners = [.. bands[band].SelectMany(triangle => triangle)];
            parts.Add(fabric.Name, skin.Positions, corners, colors, IsOnFace, coordinates, normals: skin.Normals, isCloth: true);
        }
    }

    private void AddLining(Part part, MeshParts parts, ClothPattern pattern)
    {
        var (skin, coordinates) = Lay(part, part.BuildLining(), pattern);
        // The lining's normals point inwards. The minus turns them out again, so that light is
        // measured in the same direction as for the outer side.
        Color32[] colors = [.. skin.Positions.AsParallel().AsOrdered().Select((position, i) => ColorOf(part, position, -skin.Normals[i]))];
        parts.Add(part.Fabric.Name, skin.Positions, skin.Corners, colors, coordinates: coordinates, normals: skin.Normals, isCloth: true);
    }

    /// <summary>
    /// A print may change the skin, so callers must go on with the one returned. Without a print
    /// the skin stays, and coordinates are strands for straight hair or zeros, one for each vertex.
    /// </summary>
    private static (Skin Skin, Vector2[] Coordinates) Lay(Part part, Skin skin, ClothPattern pattern) =>
        part.Fabric.Print.Length > 0 ? pattern.Lay(skin)
            : (skin, part.Fabric.IsHair && !part.IsCurly ? [.. skin.Positions.Select(StrandsAt)] : new Vector2[skin.Positions.Length]);

    /// <summary>Strands run down from the crown, alike on both sides.</summary>
    private static Vector2 StrandsAt(Vector3 point)
    {
        // The angle is 0 at the back, 0.75 at either side and 1.5 at the front; the absolute value
        // makes left and right alike. The second coordinate is the distance from the crown.
        var away = point - CROWN;
        return new Vector2(MathF.Abs(MathF.Atan2(away.X, -away.Z)) / MathF.PI * 1.5f, away.Length());
    }

    /// <summary>The hairline is to be smooth, and what lies below the skin goes.</summary>
    private float ImportanceOfHair(Vector3 point) => _figure.Body.Distance(point) switch
    {
        < -0.008f => 0.3f,
        < 0.004f => 2,
        _ => 1
    };

    /// <summary>What lies in the body is never seen.</summary>
    private int[] CornersOutsideBody(Skin skin)
    {
        // One corner outside is enough to keep a triangle, so the surface still dips into the skin
        // and leaves no gap along it.
        return [.. skin.Corners.Chunk(3).Where(triangle => triangle.Any(IsOutside)).SelectMany(triangle => triangle)];

        bool IsOutside(int corner) =>
            _figure.Body.Distance(skin.Positions[corner]) > -0.004f || _hidden.Distance(skin.Positions[corner]) < 0;
    }

    /// <summary>Whether a point of the body lies under this garment and is never seen while it is worn.</summary>
    public bool Hides(Vector3 point) => _hidden.Distance(point) < 0 || _parts.Exists(part =>
        point.Y > part.Drape.Thighs && part.Form.Distance(point) < -0.002f && part.Openings.Distance(point) > 0.014f);

    private Color32 ColorOf(Part part, Vector3 point, Vector3 normal)
    {
        var open = 1f;
        // The darkest of all parts counts, not their sum. The part itself is felt over a longer
        // reach than the others.
        foreach (var other in _parts) open = MathF.Min(open, other.Form.Openness(point, normal, other == part ? 0.05f : 0.03f));
        // Where the body is hidden it casts no shade. Elsewhere it darkens less than cloth does:
        // with no openness at all the body leaves 0.25, which ends as 0.4, while a part can bring
        // the result down to 0.2.
        if (_hidden.Distance(point) > 0) open = MathF.Min(open, 0.25f + 0.75f * _figure.Body.Openness(point, normal, 0.05f));
        return new Color(1, 1, 1, 0.2f + 0.8f * open);
    }

    public sealed class Part(Row row)
    {
        /// <summary>
        /// Parts that ask for fewer triangles than this cast no shadow; a part that names no number
        /// has 800 and does.
        /// </summary>
        private const int TRIMMING = 350;
        /// <summary>
        /// How far cloth is meshed into an opening before it is cut. A point 0.01 deep in the form
        /// and 0.02 into the opening has distance -0.005 and is still cloth; at 0.03 it has 0.005
        /// and is not.
        /// </summary>
        private const float HEM_ALLOWANCE = 0.025f;
        private const float LINING_SHARE = 0.3f;
        private const float LINING_DEPTH = 0.03f;
        private const float AT_HEM = 0.03f;

        /// <summary>Trimmings lie on what casts the shadow anyway.</summary>
        public Fabric Fabric { get; } = new(row) { CastsShadow = row.Option("triangles", 800) >= TRIMMING };

        public int Triangles { get; } = (int)row.Option("triangles", 800);

        public float Cell { get; } = row.Option("cell", 0.007f);

        /// <summary>
        /// Above zero the form is wrapped in cloth; at zero the form's own surface is shown.
        /// </summary>
        public float Thickness { get; private set; }

        public Drape Drape { get; private set; } = new();

        public Form Form { get; } = new();

        public Form Openings { get; } = new();

        /// <summary>
        /// Order matters: solids go to the latest band, and where bands overlap the later one wins.
        /// </summary>
        public List<(Fabric Fabric, Form Region)> Bands { get; } = [];

        public List<FaceStroke> Strokes { get; } = [];

        public IEnumerable<Fabric> Fabrics => Bands.Select(band => band.Fabric).Prepend(Fabric);

        /// <summary>No long strands run over it.</summary>
        public bool IsCurly { get; private set; }

        /// <summary>Its inside is a coarse surface of its own, which costs less than drawing the same cloth from behind.</summary>
        public bool IsLined { get; private set; }

        /// <summary>Takes a line that says more about this part.</summary>
        public void Read(string word, Row line, Form body)
        {
            switch (word)
            {
                case "band":
                    // The solids that follow say where the part has another colour.
                    Bands.Add((new Fabric(line) { CastsShadow = Fabric.CastsShadow }, new Form()));
                    break;
                case "hang":
                    // The third number may be left out and is then 0.
                    Drape = new Drape(line.Number(), line.Number(), line.IsAtEnd ? 0 : line.Number());
                    break;
                case "shell":
                    Thickness = line.Number();
                    break;
                case "lined":
                    IsLined = true;
                    break;
                case "open":
                    ShapeReader.Apply(line.Again(1), Openings);
                    break;
                case "stroke":
                    Strokes.AddRange(FaceStroke.Read(line));
                    break;
                case "star":
                    Strokes.AddRange(FaceStroke.ReadStar(line));
                    break;
                case "curls":
                    IsCurly = true;
                    AddHair(line, HairShapes.ReadCurls(line));
                    break;
                case "braid":
                    AddHair(line, HairShapes.ReadBraid(line));
                    break;
                default:
                    // Once a part has a band, solids no longer reach its form, so those of the
                    // form must stand before the first "band". The word itself belongs to the
                    // solid, hence the return to word 0.
                    ShapeReader.Apply(line.Again(0), Bands is [.., var band] ? band.Region : Form, body);
                    break;
            }
        }

        public Skin Build(Func<Vector3, float> importance, float longest)
        {
            if (Thickness <= 0) return Simplifier.Reduce(Mesher.Mesh(Form, Cell), Triangles, importance, longest).PulledOnto(Form);

            // The shell is meshed closed and reduced first, and only then opened along its hems.
            var closed = Mesher.Mesh(Distance, Slope, Form.Bounds, Cell);
            return Hem.Open(Simplifier.Reduce(closed, Triangles, importance, longest), Form, Openings, Thickness);
        }

        /// <summary>The inside of cloth: at its hems right behind it, farther in so deep that no bent elbow drives it out.</summary>
        public Skin BuildLining()
        {
            var closed = Mesher.Mesh(point => MathF.Max(Form.Distance(point) + DepthAt(point), Distance(point)), Slope, Form.Bounds, Cell);
            var coarse = Simplifier.Reduce(closed, (int)(Triangles * LINING_SHARE), point => IsAtHem(point) ? 3 : 1);
            // After the cut a triangle can be judged by its middle alone, and IsCloth drops those
            // within an opening.
            var skin = Seam.Cut(coarse, Openings);
            // Reducing moves the surface, so vertices near a hem are set back to their depth
            // behind the cloth. Their number and order stay, which keeps the corners valid.
            Vector3[] positions = [.. skin.Positions.Select(place => IsAtHem(place) ? Settle(place) : place)];
            // Reversed corners and negated normals make the surface face the body.
            return new Skin(positions, [.. positions.Select(place => -Form.Normal(place))],
                [.. skin.Corners.Chunk(3).Where(IsCloth).SelectMany(triangle => triangle.Reverse())]);

            // For a thickness of 0.004 the lining lies 0.001 deep up to 0.02 from an opening,
            // 0.015 deep at 0.06, and from about 0.106 on it stays at 0.031.
            float DepthAt(Vector3 point) =>
                Thickness * 0.25f + Math.Clamp((Openings.Distance(point) - 0.02f) * 0.35f, 0, LINING_DEPTH);

            bool IsAtHem(Vector3 point) => MathF.Abs(Openings.Distance(point)) < AT_HEM;

            // The sum is how far the place lies outside its wanted depth: at distance -0.001 and
            // depth 0.004 it goes 0.003 inwards. No step is longer than 0.01.
            Vector3 Settle(Vector3 place) => place - Form.Normal(place) * Math.Clamp(Form.Distance(place) + DepthAt(place), -0.01f, 0.01f);

            bool IsCloth(int[] triangle) => Openings.Distance(skin.MiddleOf(triangle)) > 0;
        }

        private void AddHair(Row line, IEnumerable<Solid> solids)
        {
            // Curls and braids go into the form even after a "band" line, unlike other solids. A
            // mirrored solid also takes the bone of the other side.
            var isMirrored = line.Again(0).Has("both");
            foreach (var solid in solids)
            {
                Form.Apply(Change.Add, solid);
                if (isMirrored) Form.Apply(Change.Add, solid.Mirrored(Mirror.Of(solid.Bone)));
            }
        }

        /// <summary>The cloth goes on a little beyond its hems, which are cut when its triangles are large.</summary>
        private float Distance(Vector3 point) => MathF.Max(Form.Distance(point), -Openings.Distance(point) - HEM_ALLOWANCE);

        /// <summary>
        /// Follows whichever term wins in Distance. The openings count there with a minus, so their
        /// normal is turned round too.
        /// </summary>
        private Vector3 Slope(Vector3 point) =>
            Form.Distance(point) > -Openings.Distance(point) - HEM_ALLOWANCE ? Form.Normal(point) : -Openings.Normal(point);
    }
}
