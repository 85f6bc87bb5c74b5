using System.Globalization;
using System.Numerics;
using Engine.Files;

namespace Engine;

/// <summary>An average face at rest, in the frame of tracked faces.</summary>
public sealed class RestingFace
{
    private RestingFace(Vector3[] vertices, int[] triangles) => (Vertices, Triangles) = (vertices, triangles);

    public Vector3[] Vertices { get; }

    /// <summary>Three vertices each, clockwise as seen from outside where z points out of the face.</summary>
    public int[] Triangles { get; }

    /// <summary>The folder with all that the tracker needs.</summary>
    public static string Folder => ContentFolder.PathOf("face");

    /// <param name="folder">The file there has z pointing out of the face.</param>
    public static RestingFace Read(string folder)
    {
        var lines = File.ReadAllLines(Path.Combine(folder, "resting-face.obj")).Select(line => line.Split(' ')).ToArray();
        var (vertices, faces) = (lines.Where(line => line[0] == "v"), lines.Where(line => line[0] == "f"));
        return new(
            [.. vertices.Select(line => new Vector3(Number(line[1]), Number(line[2]), -Number(line[3])))],
            [.. faces.SelectMany(line => line[1..]).Select(index => int.Parse(index, CultureInfo.InvariantCulture) - 1)]);

        static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
    }
}
