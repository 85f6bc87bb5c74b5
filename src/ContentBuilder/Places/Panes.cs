using System.Numerics;
using ContentBuilder.Bundles;
using ContentBuilder.Figures;
using ContentBuilder.Shapes;
using Engine;
using Engine.Rendering;

namespace ContentBuilder.Places;

/// <summary>
/// Flat pictures such as windows, which shine by themselves: "panes Shops shops 1024 grid 4 2 glow 1". All are cells of one drawing.
/// </summary>
internal sealed class Panes
{
    private readonly string _name;
    private readonly int _columns, _rows;
    private readonly List<Vector3> _positions = [];
    private readonly List<Vector2> _coordinates = [];
    private readonly List<int> _corners = [];

    public Panes(Row row, BundleParts bundle, string folder)
    {
        _name = row.Word();
        var (picture, pixels, glow) = (row.Word(), (int)row.Number(), BundleParts.Write(row.Option("glow", 1)));
        (_columns, _rows) = row.Takes("grid") ? ((int)row.Number(), (int)row.Number()) : (1, 1);
        var lights = bundle.AddPicture(Path.Combine(folder, "pictures"), picture, pixels);
        Material = bundle.AddMaterial(_name, Color.BLACK, 0.5f, "FAR", "no-shadow", "_EMISSION", $"_EmissionMap {lights}",
            $"_EmissionColor #FFFFFF {glow}");
    }

    public string Material { get; }

    /// <summary>"pane 2  x y z  width height  turn 90": a cell, counted from the upper left, seen from negative z unless turned.</summary>
    public void Add(Row row)
    {
        var (cell, middle, width, height) = ((int)row.Number(), row.Vector(), row.Number(), row.Number());
        var turn = Rotations.FromEuler(0, row.Option("turn"), 0);
        var first = _positions.Count;
        foreach (var corner in (ReadOnlySpan<Vector2>)[new(0, 0), new(0, 1), new(1, 1), new(1, 0)])
        {
            _positions.Add(middle + Vector3.Transform(new Vector3((corner.X - 0.5f) * width, (corner.Y - 0.5f) * height, 0), turn));
            _coordinates.Add(new Vector2((cell % _columns + corner.X) / _columns, 1 - (cell / _columns + 1 - corner.Y) / _rows));
        }

        _corners.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
    }

    public Mesh ToMesh()
    {
        var mesh = new MeshParts();
        mesh.Add(_name, _positions, _corners, [new Color32(255, 255, 255)], coordinates: _coordinates);
        return mesh.ToMesh(_name);
    }
}
