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
    private readonly List<(string Name, Func<Vector3, Vector3> Move)> _builds = [];
    private readonly List<(string Name, Func<Vector3, Vector3> Move)> _cuts = [];
    private readonly HashSet<string> _lids = [];

    /// <param name="table">A line for each size.</param>
    /// <param name="builds">Bodies that are born with other sizes: 1 is the largest, −1 the smallest, and more is possible.</param>
    public BodySizes(Table table, Table builds)
    {
        foreach (var row in table.Rows)
        {
            // Some names have a blank, which parts words here.
            var name = row.Word().Replace('_', ' ');
            _fields.Add((name, Read(row)));
            if (row.Has("lids")) _lids.Add(name);
        }

        foreach (var row in builds.Rows)
        {
            var name = row.Word();
            if (row.Takes("as"))
            {
                _builds.Add((name, Read(row)));
                continue;
            }

            if (row.Takes("shirts"))
            {
                _cuts.Add((name, Read(row)));
                continue;
            }

            while (!row.IsAtEnd)
            {
                var (size, amount) = (row.Word().Replace('_', ' '), row.Number());
                _builds.Add((name, point => MoveOf(size, point) * amount));
            }
        }
    }

    private BodySizes(BodySizes body)
    {
        (_fields, _lids, _builds) = (body._fields, body._lids, [.. body._builds, .. body._cuts]);
    }

    /// <summary>The same bodies for shirts, which are cut for each build and do not only follow it.</summary>
    public BodySizes OfShirts => new(this);

    public IEnumerable<string> Builds => _builds.Select(build => build.Name).Distinct();

    public IEnumerable<string> Names => _fields.Select(known => known.Name).Distinct();

    /// <summary>Whether a size leaves the eyes alone that lie below.</summary>
    public bool IsOfLids(string name) => _lids.Contains(name);

    /// <summary>How far a point moves when something is at its largest; at its smallest it moves the other way.</summary>
    public Vector3 MoveOf(string name, Vector3 point) => SumOf(_fields, name, point);

    /// <summary>How far a point of a body of this build lies from where it was modelled.</summary>
    public Vector3 BuildOf(string name, Vector3 point) => SumOf(_builds, name, point);

    private static Vector3 SumOf(List<(string Name, Func<Vector3, Vector3> Move)> fields, string name, Vector3 point)
    {
        var sum = Vector3.Zero;
        foreach (var (known, move) in fields)
        {
            if (known == name) sum += move(point);
        }

        return sum;
    }

    private static Func<Vector3, Vector3> Read(Row row)
    {
        var field = ReadOneSide(row);
        return row.Has("both") ? point => field(point) + Mirror.Of(field(Mirror.Of(point))) : field;
    }

    private static Func<Vector3, Vector3> ReadOneSide(Row row)
    {
        var kind = row.Word();
        // What is long, such as a brow, is held along a line.
        Vector3? to = row.Has("to") ? row.VectorOption("to") : null;
        switch (kind)
        {
            case "scale":
                var (center, reach, growth) = (row.Vector(), row.Number(), row.Vector());
                return point => (point - center) * growth * Near(AwayFrom(point, center, to), reach);
            case "move":
                var (place, size, way) = (row.Vector(), row.Number(), row.Vector());
                return point => way * Near(AwayFrom(point, place, to), size);
            case "swell":
                var (from, end, around, more) = (row.Vector(), row.Vector(), row.Number(), row.Number());
                return point =>
                {
                    var axis = end - from;
                    var along = Vector3.Dot(point - from, axis) / axis.LengthSquared();
                    var nearest = from + axis * Math.Clamp(along, 0, 1);
                    var beyond = MathF.Max(MathF.Max(-along, along - 1), 0) * axis.Length();
                    var aside = point - from - axis * along;
                    return aside * more * Near(point - nearest - axis * (along - Math.Clamp(along, 0, 1)), around) * MathF.Exp(
                        -beyond * beyond / 0.0032f);
                };
            case "turn":
                var (middle, radius, angle) = (row.Vector(), row.Number(), float.DegreesToRadians(row.Number()));
                return point =>
                    Vector3.Cross(new Vector3(0, 0, angle), point - middle) * Near(AwayFrom(point, middle, to), radius);
            default:
                throw row.Wrong($"a size cannot '{kind}'");
        }
    }

    private static Vector3 AwayFrom(Vector3 point, Vector3 middle, Vector3? end)
    {
        if (end is not { } to) return point - middle;

        // The line goes as far to the other side of the middle.
        var half = to - middle;
        return point - middle - half * Math.Clamp(Vector3.Dot(point - middle, half) / half.LengthSquared(), -1, 1);
    }

    private static float Near(Vector3 away, float reach)
    {
        var share = away.LengthSquared() / (reach * reach);
        return MathF.Exp(-share * share);
    }
}
