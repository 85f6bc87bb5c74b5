using System.Numerics;
using Engine.Rendering;
using SkiaSharp;

namespace UIManaging.Pages.AvatarSelfiePage;

/// <summary>Lays the particles of its object out as a double helix with rungs, which dissolves as they reach their age.</summary>
public sealed class DNA : Component
{
    private const float LENGTH = 80;
    private const float RADIUS = 5;
    private const int RUNG_DISTANCE = 4;

    [Expected] private ParticleSystem _particles = null!;

    /// <summary>Points for each unit of height.</summary>
    [Optional] private float _density = 20;

    /// <summary>Degrees by which the helix turns for each unit of height.</summary>
    [Optional] private float _curve = -7;

    protected override void OnEnabled()
    {
        // All of them come at once, and stay where they are put.
        _particles.Simulate(0.001f);
        var points = MakeDNA().Concat(MakeLadder());
        foreach (var (index, point) in points.Take(_particles.ParticleCount).Index()) _particles.Particles[index].Position = point;
        _particles.Play(withChildren: false);
    }

    private static Vector3 Around(float angle, float radius, float height)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(angle));
        return new Vector3(radius * cos, height, radius * sin);
    }

    private static float Between(float least, float most) => float.Lerp(least, most, Random.Shared.NextSingle());

    /// <summary>Each point is on the other strand than the one before it.</summary>
    private IEnumerable<Vector3> MakeDNA()
    {
        var angle = 0f;
        for (var i = 1; i <= _density * LENGTH; i++)
        {
            angle = (angle + 180 + _curve / _density) % 360;
            yield return Around(angle, RADIUS, i / _density + Between(-1, 1));
        }
    }

    private IEnumerable<Vector3> MakeLadder()
    {
        var angle = 0f;
        for (var rung = 0; rung <= LENGTH / RUNG_DISTANCE; rung++, angle = (angle + _curve * RUNG_DISTANCE) % 360)
        {
            for (var i = 0; i < 2 * _density; i++)
                yield return Around(angle + 180 * (i + 1), Between(-RADIUS, RADIUS), rung * RUNG_DISTANCE + Between(-0.4f, 0.4f));
        }
    }
}

/// <summary>Scatters copies of an object around itself.</summary>
public sealed class NulcleusDNAEffect : Component
{
    private const int FARTHEST = 300;
    private const int LOWEST = 25;

    [Expected] private SceneObject _dnaObject = null!;
    [Optional] private int _dnaCount = 25;

    protected override void OnStarted()
    {
        for (var i = 0; i < _dnaCount; i++)
        {
            var copy = _dnaObject.Copy(Transform).Transform;
            copy.LocalPosition = new Vector3(
                Random.Shared.Next(-FARTHEST, FARTHEST), Random.Shared.Next(LOWEST, FARTHEST), Random.Shared.Next(-FARTHEST, FARTHEST));
            copy.LocalRotation = Rotations.FromEuler(
                Random.Shared.NextSingle() * 360, Random.Shared.NextSingle() * 360, Random.Shared.NextSingle() * 360);
        }
    }
}

/// <summary>Leads the particles below its object, and the backdrop behind them if there is one, slowly through all colours.</summary>
public sealed class MaterialColorFade : Component
{
    private const float SPEED = 0.01f;

    [Optional] private MeshRenderer? _background;

    /// <summary>The hue, from 0 to 1.</summary>
    [Optional] private float _colorOffset;

    protected override void OnUpdate()
    {
        _colorOffset += Time.DeltaTime * SPEED;
        if (_colorOffset > 1) _colorOffset = 0;
        Color color = SKColor.FromHsv(_colorOffset * 360, 100, 100);
        var glow = new Gradient((0, color), (0.6f, color), (1, color.WithAlpha(0)));
        foreach (var particles in GetComponentsInChildren<ParticleSystem>()) particles.ColorOverLife = glow;
        _background?.Materials[0].Color = SKColor.FromHsv(_colorOffset * 360, 100, 5);
    }
}

/// <summary>Draws the particles of its object as soft dots of light.</summary>
public sealed class SoftParticles : Component
{
    private const int SIZE = 32;

    [Expected] private ParticleSystem _particles = null!;

    protected override void OnCreated() =>
        _particles.Material = new Material("particle") { Blending = Blending.Additive, MainTexture = DrawDot() };

    protected override void OnDestroyed() => _particles.Material?.MainTexture?.Destroy();

    private static Texture DrawDot()
    {
        var dot = new Texture(SIZE, SIZE);
        var middle = new Vector2((SIZE - 1) / 2f);
        var pixels = from y in Enumerable.Range(0, SIZE)
                     from x in Enumerable.Range(0, SIZE)
                     let brightness = Math.Clamp(1 - Vector2.Distance(new Vector2(x, y), middle) / middle.X, 0, 1)
                     from channel in new byte[] { 255, 255, 255, (byte)(255 * brightness * brightness) }
                     select channel;
        dot.SetPixels([.. pixels]);
        return dot;
    }
}

/// <summary>Draws the particles of its object as snippets of paper.</summary>
public sealed class PaperParticles : Component
{
    [Expected] private ParticleSystem _particles = null!;

    protected override void OnCreated() => _particles.Material = new Material("particle") { Blending = Blending.Alpha };
}
