using System.Globalization;
using System.Numerics;
using System.Text;
using ProtoBuf;

namespace ContentBuilder.FaceTracking;

/// <summary>
/// The tracker's face at rest. The library's average head is bent so that known points lie where the consumers of a tracked face expect
/// them of a calm face: lips closed, corners of the mouth level, jaw shut.
/// </summary>
internal static class RestingFaceFile
{
    // In metres: x to the face's own left, y up, z out of the face.
    private static readonly (int Vertex, Vector3 Position)[] KNOWN_POINTS =
    [
        (0, new(-0.000322f, -0.030407f, 0.056943f)),
        (1, new(-0.000997f, -0.006750f, 0.072296f)),
        (4, new(-0.001183f, -0.000475f, 0.074776f)),
        (10, new(-0.000090f, 0.078797f, 0.049774f)),
        (152, new(0.000231f, -0.095143f, 0.033401f)),
        (234, new(-0.070872f, -0.001034f, -0.019199f)),
        (323, new(0.074400f, -0.018890f, -0.021198f)),
        (454, new(0.074319f, -0.001952f, -0.020552f)),

        // Upper and lower lids.
        (159, new(-0.0310f, 0.0345f, 0.0412f)),
        (386, new(0.0311f, 0.0344f, 0.0410f)),
        (145, new(-0.0294f, 0.0257f, 0.0397f)),
        (374, new(0.0295f, 0.0256f, 0.0395f)),

        // Below the nose, and the chin.
        (164, new(-0.0003f, -0.0225f, 0.0555f)),
        (175, new(0.0002f, -0.0925f, 0.0375f)),

        // Where the lips meet, and the corners of the mouth.
        (13, new(-0.0002f, -0.0420f, 0.0500f)),
        (14, new(-0.0002f, -0.0440f, 0.0495f)),
        (57, new(-0.0325f, -0.0447f, 0.0370f)),
        (287, new(0.0325f, -0.0447f, 0.0370f)),
        (61, new(-0.0258f, -0.0443f, 0.0395f)),
        (291, new(0.0258f, -0.0443f, 0.0395f)),
    ];

    public static void Write(byte[] geometry, string file)
    {
        var mesh = Serializer.Deserialize<Geometry>(new MemoryStream(geometry)).Mesh;
        var head = mesh.Vertices.Chunk(5).Select(vertex => new Vector3(vertex[0], vertex[1], vertex[2]) / 100).ToArray();
        var text = new StringBuilder();
        foreach (var vertex in Bend(head))
            text.Append(CultureInfo.InvariantCulture, $"v {vertex.X:0.000000} {vertex.Y:0.000000} {vertex.Z:0.000000}\n");
        foreach (var triangle in mesh.Indices.Chunk(3)) text.Append($"f {triangle[0] + 1} {triangle[1] + 1} {triangle[2] + 1}\n");
        File.WriteAllText(file, text.ToString());
    }

    /// <summary>Moves the known points to their places and all others smoothly with them.</summary>
    private static IEnumerable<Vector3> Bend(Vector3[] head)
    {
        // Radial basis functions |r|, with a linear part of four unknowns.
        var count = KNOWN_POINTS.Length;
        var equations = new double[count + 4, count + 4 + 3];
        for (var row = 0; row < count; row++)
        {
            var (vertex, position) = KNOWN_POINTS[row];
            for (var column = 0; column < count; column++)
                equations[row, column] = Vector3.Distance(head[vertex], head[KNOWN_POINTS[column].Vertex]);
            for (var axis = 0; axis < 4; axis++)
                equations[row, count + axis] = equations[count + axis, row] = axis == 3 ? 1 : head[vertex][axis];
            for (var axis = 0; axis < 3; axis++) equations[row, count + 4 + axis] = position[axis] - head[vertex][axis];
        }

        Solve(equations);
        return head.Select(point => point + MoveOf(point));

        Vector3 MoveOf(Vector3 point)
        {
            var move = Vector3.Zero;
            for (var row = 0; row < count + 4; row++)
            {
                var share = (row - count) switch
                {
                    < 0 => Vector3.Distance(point, head[KNOWN_POINTS[row].Vertex]),
                    3 => 1,
                    var axis => point[axis],
                };
                move += share * new Vector3(
                    (float)equations[row, count + 4], (float)equations[row, count + 5], (float)equations[row, count + 6]);
            }

            return move;
        }
    }

    /// <summary>Leaves the solutions in the columns behind the square part.</summary>
    private static void Solve(double[,] equations)
    {
        var (rows, columns) = (equations.GetLength(0), equations.GetLength(1));
        for (var pivot = 0; pivot < rows; pivot++)
        {
            var best = Enumerable.Range(pivot, rows - pivot).MaxBy(row => Math.Abs(equations[row, pivot]));
            for (var column = 0; column < columns; column++)
                (equations[pivot, column], equations[best, column]) = (equations[best, column], equations[pivot, column]);

            var divisor = equations[pivot, pivot];
            for (var column = 0; column < columns; column++) equations[pivot, column] /= divisor;
            for (var row = 0; row < rows; row++)
            {
                var factor = row == pivot ? 0 : equations[row, pivot];
                if (factor == 0) continue;
                for (var column = 0; column < columns; column++) equations[row, column] -= factor * equations[pivot, column];
            }
        }
    }

    [ProtoContract]
    private sealed class Geometry
    {
        [ProtoMember(1, IsRequired = true)] public Mesh Mesh { get; set; } = new();
    }

    [ProtoContract]
    private sealed class Mesh
    {
        /// <summary>Five values each: position in centimetres, and place in a texture.</summary>
        [ProtoMember(3)] public float[] Vertices { get; set; } = [];

        [ProtoMember(4)] public uint[] Indices { get; set; } = [];
    }
}
