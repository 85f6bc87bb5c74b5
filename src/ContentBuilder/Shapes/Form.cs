using System.Numerics;
using Engine;

namespace ContentBuilder.Shapes;

public enum Change
{
    Add,

    /// <summary>Takes the solid away.</summary>
    Cut,

    /// <summary>Keeps only what lies in the solid.</summary>
    Keep
}

/// <summary>A form built up step by step from soft solids, like modelling clay.</summary>
public sealed class Form
{
    private readonly List<(Change Change, Solid Solid, Vector3 Center, float Reach)> _steps = [];

    /// <summary>The box that holds all that was added.</summary>
    public Bounds Bounds { get; private set; } = Bounds.EMPTY;

    public IEnumerable<Solid> Solids => _steps.Where(step => step.Change == Change.Add).Select(step => step.Solid);

    /// <summary>All solids, also those that take something away.</summary>
    public IEnumerable<Solid> Steps => _steps.Select(step => step.Solid);

    public void Apply(Change change, Solid solid)
    {
        var bounds = solid.Bounds;
        _steps.Add(
            (change, solid, bounds.IsEmpty ? default : bounds.Center, bounds.IsEmpty ? float.PositiveInfinity : bounds.Size.Length() / 2));
        if (change == Change.Add && !bounds.IsEmpty) Bounds = Bounds.Including(bounds);
    }

    public float Distance(Vector3 point)
    {
        var distance = 10f;
        foreach (var (change, solid, center, reach) in _steps)
        {
            // Solids too far away to matter are not asked.
            if (change != Change.Keep && Vector3.Distance(point, center) - reach - solid.Softness > MathF.Abs(distance)) continue;

            var next = solid.Distance(point);
            distance = change switch
            {
                Change.Add => Melt(distance, next, solid.Softness),
                Change.Cut => -Melt(-distance, next, solid.Softness),
                _ => -Melt(-distance, -next, solid.Softness)
            };
        }

        return distance;
    }

    /// <summary>The direction in which the distance grows.</summary>
    public Vector3 Normal(Vector3 point, float step = 0.0015f)
    {
        var normal = Vector3.Zero;
        foreach (var way in (ReadOnlySpan<Vector3>)[new(1, -1, -1), new(-1, -1, 1), new(-1, 1, -1), new(1, 1, 1)])
        {
            normal += way * Distance(point + way * step);
        }

        return normal.LengthSquared() > 1e-16f ? Vector3.Normalize(normal) : Vector3.UnitY;
    }

    /// <summary>How open the surroundings of a surface point are: 1 in the open, towards 0 in a crease.</summary>
    public float Openness(Vector3 point, Vector3 normal, float reach = 0.05f)
    {
        var hidden = 0f;
        var weight = 0.5f;
        for (var step = 1; step <= 5; step++)
        {
            var height = reach * step * step / 10f;
            hidden += weight * Math.Clamp((height - Distance(point + normal * height)) / height, 0, 1);
            weight *= 0.72f;
        }

        return Math.Clamp(1 - hidden * 0.75f, 0, 1);
    }

    /// <summary>The smaller of two distances, rounded off where they are alike.</summary>
    private static float Melt(float a, float b, float softness)
    {
        if (softness <= 0) return MathF.Min(a, b);

        var closeness = MathF.Max(softness - MathF.Abs(a - b), 0) / softness;
        return MathF.Min(a, b) - closeness * closeness * closeness * softness / 6;
    }
}
