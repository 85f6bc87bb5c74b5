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
    private readonly FigureModel _figure;
    private readonly List<Part> _parts = [];
    private readonly List<Swing> _swings = [];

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
                    _swings.AddRange(row.Again(0).Has("both") ? [swing, swing.Mirrored] : [swing]);
                    break;
                case "face":
                    IsOnFace = true;
                    break;
                case "part":
                    _parts.Add(new Part(row));
                    break;
                case "shell":
                    _parts[^1].Thickness = row.Number();
                    break;
                case "open":
                    ShapeReader.Apply(row.Again(1), _parts[^1].Openings);
                    break;
                case "replaces":
                    Replaces = row.Word();
                    break;
                case "stroke":
                    _parts[^1].Strokes.AddRange(FaceStroke.Read(row));
                    break;
                case "star":
                    _parts[^1].Strokes.AddRange(FaceStroke.ReadStar(row));
                    break;
                case "like":
                    // A band or patch on another part.
                    var other = row.Word();
                    _parts[^1].IsBand = true;
                    _parts[^1].Form.Apply(Change.Add, new Whole(_parts.Find(part => part.Material == other)?.Form
                        ?? throw row.Wrong($"there is no part '{other}' yet"), row.Number()));
                    break;
                default:
                    ShapeReader.Apply(row.Again(0), _parts[^1].Form, figure.Body);
                    break;
            }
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

    public Mesh Build()
    {
        var mesh = new MeshParts();
        foreach (var part in _parts)
        {
            foreach (var stroke in part.Strokes) stroke.Draw(part.Material, _figure, mesh);
            if (part.Form.Bounds.IsEmpty) continue;

            var skin = part.Build();
            var corners = part.Thickness > 0 ? skin.Corners : CornersOutsideBody(skin);
            Color32[] colors = [.. skin.Positions.AsParallel().AsOrdered().Select((position, i) => ColorOf(part, position, skin.Normals[i]))];
            Vector2[] coordinates = [.. skin.Positions.Select(part.CoordinatesOf)];
            mesh.Add(part.Material, skin.Positions, corners, colors, IsOnFace, normals: skin.Normals, coordinates: coordinates);
        }

        return mesh.ToMesh(Name, _figure.Weights.With(_swings), _figure.Sizes, IsOnFace ? _figure.Face : null);
    }

    /// <summary>What lies in the body is never seen.</summary>
    private int[] CornersOutsideBody(Skin skin)
    {
        return [.. skin.Corners.Chunk(3).Where(triangle => triangle.Any(IsOutside)).SelectMany(triangle => triangle)];

        bool IsOutside(int corner) => _figure.Body.Distance(skin.Positions[corner]) > -0.004f;
    }

    /// <summary>Whether a point of the body lies under this garment and is never seen while it is worn.</summary>
    public bool Hides(Vector3 point) => _parts.Exists(part => part.Form.Distance(point) < -0.004f && part.Openings.Distance(point) > 0.014f);

    private Color32 ColorOf(Part part, Vector3 point, Vector3 normal)
    {
        var open = 1f;
        foreach (var other in _parts) open = MathF.Min(open, other.Form.Openness(point, normal, other == part ? 0.05f : 0.03f));
        open = MathF.Min(open, 0.25f + 0.75f * _figure.Body.Openness(point, normal, 0.05f));
        return new Color(1, 1, 1, 0.2f + 0.8f * open);
    }

    public sealed class Part(Row row)
    {
        private static readonly Vector3 CROWN = new(0, 1.6f, -0.06f);

        public string Material { get; } = row.Word();

        public Color Color { get; } = Color.Parse(row.Word());

        public float Roughness { get; } = row.Option("rough", 0.75f);

        public int Triangles { get; } = (int)row.Option("triangles", 800);

        public float Cell { get; } = row.Option("cell", 0.007f);

        /// <summary>A picture on the front, and the square that it covers: its middle and half its side.</summary>
        public string Print { get; } = row.TextOption("print");

        /// <summary>One looks into cloth at its openings.</summary>
        public bool IsTwoSided => Thickness > 0;

        public float Thickness { get; set; }

        public bool IsBand { get; set; }

        public Form Form { get; } = new();

        public Form Openings { get; } = new();

        public List<FaceStroke> Strokes { get; } = [];

        public bool IsHair => Material == "Hair";

        public bool IsPrintedAllAround { get; } = row.Has("around");

        private Vector3 PrintArea { get; } = row.VectorOption("at", new Vector3(0, 1, 0.2f));

        public Skin Build()
        {
            if (Thickness <= 0) return Simplifier.Reduce(Mesher.Mesh(Form, Cell), Triangles, _ => 1).PulledOnto(Form);

            var closed = Mesher.Mesh(Distance, Slope, Form.Bounds, Cell);
            return Hem.Open(Simplifier.Reduce(closed, Triangles, _ => 1), Form, Openings, Thickness, isSeenInside: !IsBand);
        }

        /// <summary>Where a point lies in the print. Only stripes and the like go all around.</summary>
        public Vector2 CoordinatesOf(Vector3 point)
        {
            if (IsHair)
            {
                // Strands run down from the crown, alike on both sides.
                var away = point - CROWN;
                return new Vector2(MathF.Abs(MathF.Atan2(away.X, -away.Z)) / MathF.PI * 1.5f, away.Length());
            }

            if (Print.Length == 0) return default;

            var place = new Vector2(point.X - PrintArea.X, point.Y - PrintArea.Y) / (2 * PrintArea.Z) + new Vector2(0.5f);
            return IsPrintedAllAround || point.Z > 0 ? place : place + new Vector2(0, 10);
        }

        /// <summary>Cloth and openings as one closed solid.</summary>
        private float Distance(Vector3 point) => MathF.Max(Form.Distance(point), -Openings.Distance(point));

        private Vector3 Slope(Vector3 point) => Form.Distance(point) > -Openings.Distance(point) ? Form.Normal(point) : -Openings.Normal(point);
    }
}
