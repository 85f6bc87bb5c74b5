using System.Numerics;
using ContentBuilder.Shapes;

namespace ContentBuilder.Figures;

/// <summary>A chain of bones that a garment brings along and that swings after the head, as long hair does.</summary>
public sealed record Swing(string Name, Vector3[] Places)
{
    /// <summary>Hair farther from the chain than this goes with the head alone.</summary>
    private const float REACH = 0.13f;

    /// <summary>Stands on the head, as a sprout does, and carries whatever grows from it.</summary>
    public bool IsUpright => Places[^1].Y > Places[0].Y;

    /// <summary>A bone for each stretch, named after the chain.</summary>
    public IEnumerable<string> Bones => Enumerable.Range(1, Places.Length - 1).Select(number => Name + number);

    public Swing Mirrored => new(Mirror.Of(Name), [.. Places.Select(Mirror.Of)]);

    public static Swing Read(Row row)
    {
        var name = row.Word();
        var places = new List<Vector3>();
        while (!row.IsAtEnd && !row.Takes("both")) places.Add(row.Vector());
        return new Swing(name, [.. places]);
    }

    /// <summary>
    /// How strongly the chain moves a point, and how far along it the point lies, counted in bones. The tips of the hair go on beyond
    /// the chain's end, and with it.
    /// </summary>
    public (float Share, float Along) Hold(Vector3 point)
    {
        var (nearest, along) = (float.MaxValue, 0f);
        var last = Places.Length - 2;
        for (var i = 0; i <= last; i++)
        {
            var way = Places[i + 1] - Places[i];
            var share = Math.Clamp(Vector3.Dot(point - Places[i], way) / way.LengthSquared(), 0, i < last ? 1 : float.PositiveInfinity);
            var distance = Vector3.Distance(point, Places[i] + way * share);
            if (distance < nearest) (nearest, along) = (distance, i + share);
        }

        var hold = IsUpright ? 1 : Math.Clamp(1.6f * (1 - nearest / REACH), 0, 1);
        return (hold * Math.Clamp(along * 2, 0, 1), along);
    }
}
