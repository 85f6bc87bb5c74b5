using System.Numerics;
using ContentBuilder.Shapes;

namespace ContentBuilder.Figures;

/// <summary>
/// What can be made larger, smaller or moved on a body. Each is a soft field in space, so that skin, eyes, hair and clothes
/// follow it alike, whatever is worn.
/// </summary>
public sealed class BodySizes
{
    private readonly List<(string Name, Func<Vector3, Vector3> Move)> _fields = [];

    public BodySizes(Table table)
    {
        foreach (var row in table.Rows)
        {
            // Some names have a blank, which parts words here.
            var name = row.Word().Replace('_', ' ');
            var field = Read(row);
            _fields.Add((name, field));
            if (row.Has("both")) _fields.Add((name, point => Mirror.Of(field(Mirror.Of(point)))));
        }
    }

    public IEnumerable<string> Names => _fields.Select(known => known.Name).Distinct();

    /// <summary>How far a point moves when something is at its largest; at its smallest it moves the other way.</summary>
    public Vector3 MoveOf(string name, Vector3 point)
    {
        var sum = Vector3.Zero;
        foreach (var (known, move) in _fields)
        {
            if (known == name) sum += move(point);
        }

        return sum;
    }

    private static Func<Vector3, Vector3> Read(Row row)
    {
        var kind = row.Word();
        switch (kind)
        {
            case "scale":
                var (center, reach, growth) = (row.Vector(), row.Number(), row.Vector());
                return point => (point - center) * growth * Near(point - center, reach);
            case "move":
                var (place, size, way) = (row.Vector(), row.Number(), row.Vector());
                return point => way * Near(point - place, size);
            case "swell":
                var (from, to, around, more) = (row.Vector(), row.Vector(), row.Number(), row.Number());
                return point =>
                {
                    var axis = to - from;
                    var along = Vector3.Dot(point - from, axis) / axis.LengthSquared();
                    var nearest = from + axis * Math.Clamp(along, 0, 1);
                    var beyond = MathF.Max(MathF.Max(-along, along - 1), 0) * axis.Length();
                    var aside = point - from - axis * along;
                    return aside * more * Near(point - nearest - axis * (along - Math.Clamp(along, 0, 1)), around) * MathF.Exp(-beyond * beyond / 0.0032f);
                };
            case "turn":
                var (middle, radius, degrees) = (row.Vector(), row.Number(), row.Number());
                return point => Vector3.Cross(new Vector3(0, 0, degrees * MathF.PI / 180), point - middle) * Near(point - middle, radius);
            default:
                throw row.Wrong($"a size cannot '{kind}'");
        }
    }

    private static float Near(Vector3 away, float reach)
    {
        var share = away.LengthSquared() / (reach * reach);
        return MathF.Exp(-share * share);
    }
}
