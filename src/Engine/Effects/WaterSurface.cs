using System.Numerics;
using Engine.Rendering;

namespace Engine;

/// <summary>
/// Tells how high the waves stand. They are those of a lit material with the keyword WAVES, which shows them:
/// its vectors "_Wave0" to "_Wave2" hold way, height and speed of one each.
/// </summary>
[Downloadable]
public sealed class WaterSurface : Component
{
    private static readonly string[] WAVES = ["_Wave0", "_Wave1", "_Wave2"];

    private readonly Dictionary<int, Vector3[]> _points = [];

    [Expected] private Material _material = null!;

    /// <summary>The water of the place; null when there is none.</summary>
    public static WaterSurface? Current => World.Current.Get<Waters>().All is [.., var newest] ? newest : null;

    /// <summary>Registers the points that one owner wants to know about. The array stays his.</summary>
    public void SetPoints(int owner, Vector3[] points) => _points[owner] = points;

    /// <summary>Fills in where the water stands at an owner's points, and which way it faces there.</summary>
    public void GetResults(int owner, Span<Vector3> positions, Span<Vector3> normals)
    {
        if (!_points.TryGetValue(owner, out var points)) return;

        for (var i = 0; i < Math.Min(points.Length, positions.Length); i++) (positions[i], normals[i]) = Measure(points[i]);
    }

    public void Forget(int owner) => _points.Remove(owner);

    protected override void OnEnabled() => World.Current.Get<Waters>().All.Add(this);

    protected override void OnDisabled() => World.Current.Get<Waters>().All.Remove(this);

    private (Vector3 Position, Vector3 Normal) Measure(Vector3 point)
    {
        var (height, slopeX, slopeZ) = (Transform.Position.Y, 0f, 0f);
        foreach (var name in WAVES)
        {
            var wave = _material.GetVector(name);
            var phase = wave.X * point.X + wave.Y * point.Z - wave.W * (float)(Time.Now % SceneRenderer.SHADER_HOUR);
            height += wave.Z * MathF.Sin(phase);
            slopeX += wave.X * wave.Z * MathF.Cos(phase);
            slopeZ += wave.Y * wave.Z * MathF.Cos(phase);
        }

        return (point with { Y = height }, Vector3.Normalize(new Vector3(-slopeX, 1, -slopeZ)));
    }

    private sealed class Waters
    {
        public List<WaterSurface> All { get; } = [];
    }
}
