/*
 * Gathers vertices and triangles from many calls of Add and makes one mesh of them. The lists of
 * vertex data run in parallel: an index means the same vertex in each, and the corners of the
 * parts point into them. The ToMesh that takes weights first places the vertices at rest, then
 * measures each blend shape as a difference from that rest. The one that takes only a name copies
 * the lists as they are. Reshape needs nothing but a finished mesh.
 */
using System.Numerics;
using ContentBuilder.Shapes;
using Engine;
using Engine.Rendering;

namespace ContentBuilder.Figures;

/// <summary>Collects the parts of a mesh, each with a material of its own.</summary>
public sealed class MeshParts
{
    /// <summary>
    /// Face shapes leave out vertices that move no further than this; the limit for sizes and
    /// builds is five times as coarse.
    /// </summary>
    private const float LEAST_MOVE = 0.00008f;
    private const float LEAST_RESIZING = 0.0004f;
    /// <summary>
    /// How far a vertex may be off the straight path at half the amount before a shape stores
    /// detours.
    /// </summary>
    private const float LEAST_DETOUR = 0.0005f;

    /// <summary>Smaller changes of a normal are not seen, and as zeros they take no room in a bundle.</summary>
    private const float LEAST_TURN = 0.03f;

    private readonly List<Vector3> _positions = [];
    private readonly List<Vector3> _normals = [];
    private readonly List<Vector2> _coordinates = [];
    private readonly List<Color32> _colors = [];
    private readonly List<bool> _isSkin = [];
    private readonly List<bool> _isEye = [];
    /// <summary>
    /// Null where a vertex has no movement of its own; otherwise it gives the whole new place, not
    /// an offset.
    /// </summary>
    private readonly List<Func<string, float, Vector3>?> _moves = [];
    private readonly List<(string Material, List<int> Corners)> _parts = [];

    /// <summary>The vertices so far.</summary>
    public int Count => _positions.Count;

    /// <summary>
    /// In the order of the mesh's Parts, so that the material at index 1 belongs to Parts[1].
    /// </summary>
    public IEnumerable<string> Materials => _parts.Select(part => part.Material);

    /// <param name="isSkin">Skin follows the face's shapes.</param>
    /// <param name="isEye">It stays when the lids over it are shaped.</param>
    /// <param name="coordinates">Where each vertex finds its place in the material's picture.</param>
    /// <param name="isCloth">It bridges narrow gaps, such as a crotch, with normals to both sides; triangles lie right there.</param>
    /// <param name="move">For parts that move in their own way: where a vertex goes, by its number, the shape's name and amount.</param>
    public void Add(string material, IReadOnlyList<Vector3> positions, IReadOnlyList<int> corners, IReadOnlyList<Color32> colors,
        bool isSkin = false, IReadOnlyList<Vector2>? coordinates = null, Func<int, string, float, Vector3>? move = null,
        IReadOnlyList<Vector3>? normals = null,
        bool isEye = false, bool isCloth = false)
    {
        // Leads from the caller's vertex numbers to those of the mesh. It lasts for one call, so
        // corners share vertices within a call but not between two calls, even for the same
        // material. Vertices that no corner names are left out.
        var numbers = new Dictionary<int, int>();
        // For a new material Find gives a default tuple, whose Corners are null.
        var part = _parts.Find(part => part.Material == material).Corners;
        if (part is null) _parts.Add((material, part = []));
        var allNormals = normals ?? Mesher.NormalsOf([.. positions], [.. corners]);
        foreach (var corner in normals is null ? corners : TurnedOutwards(positions, corners, normals, isCloth))
        {
            if (!numbers.TryGetValue(corner, out var number))
            {
                numbers[corner] = number = _positions.Count;
                _positions.Add(positions[corner]);
                _normals.Add(allNormals[corner]);
                _coordinates.Add(coordinates?[corner] ?? default);
                // A single colour counts for the whole call; otherwise the colours go by the
                // caller's vertex numbers.
                _colors.Add(colors.Count == 1 ? colors[0] : colors[corner]);
                _isSkin.Add(isSkin);
                _isEye.Add(isEye);
                // The closure keeps the caller's number, not the mesh's, as that is the one move
                // understands.
                _moves.Add(move is null ? null : (shape, amount) => move(corner, shape, amount));
            }

            part.Add(number);
        }
    }

    /// <summary>Simplifying folds a triangle over here and there; from outside one would look through it.</summary>
    private static IEnumerable<int> TurnedOutwards(
        IReadOnlyList<Vector3> positions, IReadOnlyList<int> corners, IReadOnlyList<Vector3> normals, bool isCloth)
    {
        for (var i = 0; i < corners.Count; i += 3)
        {
            var (a, b, c) = (corners[i], corners[i + 1], corners[i + 2]);
            var facing = Vector3.Cross(positions[b] - positions[a], positions[c] - positions[a]);
            // With a facing of (0, 0, 1) and normals whose Z is -0.9, -0.9 and 0.2, the sum of
            // -1.6 turns a skin triangle over, but the 0.2 alone keeps a cloth triangle as it is.
            var isFolded = isCloth
                ? Vector3.Dot(facing, normals[a]) < 0 && Vector3.Dot(facing, normals[b]) < 0 && Vector3.Dot(facing, normals[c]) < 0
                : Vector3.Dot(facing, normals[a] + normals[b] + normals[c]) < 0;
            if (isFolded) (b, c) = (c, b);
            yield return a;
            yield return b;
            yield return c;
        }
    }

    /// <summary>
    /// Weights are asked at the modelled places, but sizes and builds at the rest places. Blend
    /// shapes keep a fixed order: the face's, the sizes, the builds. A size that moves nothing here
    /// is dropped, while a face shape or build stays even when empty. Sizes are worked out on
    /// several threads, so MoveOf must bear calls at the same time.
    /// </summary>
    public Mesh ToMesh(string name, SkinWeights weights, BodySizes sizes, Face? face = null)
    {
        Vector3[] modelled = [.. _positions];
        // Even at amount 0 the face or a part's own move may put a vertex elsewhere than it was
        // modelled.
        var rest = PlaceAll(modelled, face, "", 0);
        int[] corners = [.. _parts.SelectMany(part => part.Corners)];
        var restNormals = Mesher.NormalsOf(rest, corners);
        var mesh = new Mesh
        {
            Name = name,
            Positions = rest,
            // Only where the mouth was closed do the modelled normals no longer hold.
            Normals = [.. _normals.Select((normal, i) => rest[i] == modelled[i] ? normal : restNormals[i])],
            Coordinates = [.. _coordinates],
            Colors = [.. _colors],
            Weights = [.. modelled.Select(weights.At)],
            Parts = [.. _parts.Select(part => part.Corners.ToArray())],
            BoneNames = weights.BoneNames,
            BindPoses = weights.BindPoses,
            BlendShapes =
            [
                .. face?.ShapeNames.Select(shape => Compare(shape, modelled, face, rest, restNormals, corners)) ?? [],
                .. sizes.Names.AsParallel().AsOrdered().Select(ShapeOfSize).Where(shape => shape.Vertices.Length > 0),
                .. sizes.Builds.Select(ShapeOfBuild)
            ]
        };
        return mesh;

        MeshBlendShape ShapeOfSize(string size) => Resize(
            Figure.SIZE + size, i => _isEye[i] && sizes.IsOfLids(size) ? default : sizes.MoveOf(size, rest[i]), rest, restNormals, corners);

        MeshBlendShape ShapeOfBuild(string build) =>
            Resize(Figure.BUILD + build, i => sizes.BuildOf(build, rest[i]), rest, restNormals, corners);
    }

    /// <summary>A mesh that no bones move.</summary>
    public Mesh ToMesh(string name) => new()
    {
        Name = name, Positions = [.. _positions], Normals = [.. _normals], Coordinates = [.. _coordinates], Colors = [.. _colors],
        Parts = [.. _parts.Select(part => part.Corners.ToArray())]
    };

    /// <summary>
    /// A part's own move goes before the face, and skin without a face stays as modelled. Vertices
    /// are placed in parallel, so a move must not rely on the order of calls or change what others
    /// read.
    /// </summary>
    private Vector3[] PlaceAll(Vector3[] modelled, Face? face, string shape, float amount)
    {
        var placed = new Vector3[modelled.Length];
        Parallel.For(0, modelled.Length, i =>
        {
            placed[i] = _moves[i] is { } move ? move(shape, amount)
                : _isSkin[i] && face is not null ? face.Place(modelled[i], shape, amount, hasLids: false)
                : modelled[i];
        });
        return placed;
    }

    /// <summary>A further shape of a finished mesh.</summary>
    public static MeshBlendShape Reshape(string name, Mesh mesh, Func<int, Vector3> move)
    {
        // The move goes by the finished mesh's vertex numbers and gives offsets. Rest normals are
        // computed anew instead of taken from the mesh, so that both sides of the later difference
        // come from the same calculation.
        int[] corners = [.. mesh.Parts.SelectMany(part => part)];
        return Resize(name, move, mesh.Positions, Mesher.NormalsOf(mesh.Positions, corners), corners);
    }

    private static MeshBlendShape Resize(string name, Func<int, Vector3> move, Vector3[] rest, Vector3[] restNormals, int[] corners)
    {
        Vector3[] moves = [.. Enumerable.Range(0, rest.Length).Select(move)];
        // All moves count here, even those too small to be stored below.
        var normals = Mesher.NormalsOf([.. rest.Select((place, i) => place + moves[i])], corners);
        // A vertex that stays in place is not stored, so it gets no turn either, even if its
        // neighbours tilt its triangles.
        int[] moved = [.. Enumerable.Range(0, rest.Length).Where(i => moves[i].Length() > LEAST_RESIZING)];
        return new MeshBlendShape(
            name, moved, [.. moved.Select(i => moves[i])], [.. moved.Select(i => TurnOf(normals[i] - restNormals[i]))], []);
    }

    private static Vector3 TurnOf(Vector3 change) => change.Length() < LEAST_TURN ? default : change;

    private MeshBlendShape Compare(string shape, Vector3[] modelled, Face face, Vector3[] rest, Vector3[] restNormals, int[] corners)
    {
        var (half, full) = (PlaceAll(modelled, face, shape, 0.5f), PlaceAll(modelled, face, shape, 1));
        var normals = Mesher.NormalsOf(full, corners);
        // Only the full amount decides: a vertex that strays at half and comes back is not stored.
        int[] moved = [.. Enumerable.Range(0, rest.Length).Where(i => Vector3.Distance(full[i], rest[i]) > LEAST_MOVE)];
        Vector3[] moves = [.. moved.Select(i => full[i] - rest[i])];
        Vector3[] turns = [.. moved.Select(i => TurnOf(normals[i] - restNormals[i]))];
        // A rest at 0, half at 0.003 and full at 0.004 have their middle at 0.002, which leaves a
        // detour of 0.001.
        Vector3[] detours = [.. moved.Select(i => half[i] - (rest[i] + full[i]) / 2)];
        // One detour above the limit keeps them all, so there is either none or one for each moved
        // vertex.
        var isStraight = detours.All(detour => detour.Length() <= LEAST_DETOUR);
        return new MeshBlendShape("blendShape1." + shape, moved, moves, turns, isStraight ? [] : detours);
    }
}
