using System.Numerics;
using SkiaSharp;

namespace Engine.UI;

/// <summary>A burst of icons or scraps of paper that fly out from the middle of the rectangle, fall and fade.</summary>
[Element("burst")]
public sealed class UIParticles : Graphic
{
    private const float GROWING_SECONDS = 0.12f;
    private const float FADING_PART = 0.3f;

    private readonly List<Particle> _particles = [];

    /// <summary>The icon of each particle; without one they are scraps.</summary>
    [Optional] public string Symbol { get; set; } = "";

    /// <summary>Taken in turn; without any, the element's own colour.</summary>
    [Optional] public List<Color> Colors { get; set; } = [];

    [Optional] public int BurstCount { get; set; } = 12;

    /// <summary>From slowest to fastest, in units a second.</summary>
    [Optional] public Vector2 Speed { get; set; } = new(400, 900);

    /// <summary>From smallest to largest.</summary>
    [Optional] public Vector2 ParticleSize { get; set; } = new(40, 72);

    /// <summary>How many degrees to each side of straight up they set out.</summary>
    [Optional] public float Spread { get; set; } = 35;

    [Optional] public float Gravity { get; set; } = 900;

    /// <summary>How quickly the air slows them.</summary>
    [Optional] public float Drag { get; set; } = 1.2f;

    /// <summary>The fastest turn, in degrees a second.</summary>
    [Optional] public float Spin { get; set; } = 60;

    [Optional] public float Lifetime { get; set; } = 1.4f;

    /// <summary>A new burst takes the place of the one in the air.</summary>
    public void Play()
    {
        Stop();
        for (var i = 0; i < BurstCount; i++)
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(Between(-Spread, Spread)));
            _particles.Add(new Particle
            {
                Velocity = new Vector2(sin, -cos) * Between(Speed.X, Speed.Y),
                Size = Between(ParticleSize.X, ParticleSize.Y),
                Spin = Between(-Spin, Spin),
                Lifetime = Lifetime * Between(0.7f, 1),
                Color = Colors.Count > 0 ? Colors[i % Colors.Count] : Color,
            });
        }
    }

    public void Stop()
    {
        _particles.Clear();
        Redraw();
    }

    protected override void OnReset() => IsTouchTarget = false;

    protected internal override void OnUpdate()
    {
        if (_particles.Count == 0) return;

        var seconds = Time.DeltaTime;
        foreach (var particle in _particles)
        {
            particle.Velocity = particle.Velocity * MathF.Exp(-Drag * seconds) + new Vector2(0, Gravity * seconds);
            particle.Position += particle.Velocity * seconds;
            particle.Age += seconds;
        }

        _particles.RemoveAll(static particle => particle.Age >= particle.Lifetime);
        Redraw();
    }

    protected override void Draw(SKCanvas canvas, Vector2 size)
    {
        using var paint = new SKPaint { IsAntialias = true };
        foreach (var particle in _particles)
        {
            var alpha = Math.Min((1 - particle.Age / particle.Lifetime) / FADING_PART, 1);
            var half = particle.Size / 2 * Math.Min(particle.Age / GROWING_SECONDS, 1);
            paint.Color = particle.Color.WithAlpha(alpha * ShownColor.A);
            canvas.Save();
            canvas.Translate(size.X / 2 + particle.Position.X, size.Y / 2 + particle.Position.Y);
            canvas.RotateDegrees(particle.Spin * particle.Age);
            if (Symbol.Length > 0) DrawIcon(canvas, half, paint);
            else DrawScrap(canvas, half, particle, paint);
            canvas.Restore();
        }
    }

    private static float Between(float low, float high) => float.Lerp(low, high, Random.Shared.NextSingle());

    /// <summary>It flutters: its height swings as if it turned about its long side.</summary>
    private static void DrawScrap(SKCanvas canvas, float half, Particle particle, SKPaint paint)
    {
        var height = half * (0.15f + 0.45f * MathF.Abs(MathF.Cos(particle.Age * particle.Size / 4)));
        canvas.DrawRoundRect(new SKRect(-half, -height, half, height), 3, 3, paint);
    }

    /// <summary>Always of one size, and scaled by the canvas, so that the icon is not rendered anew for each particle.</summary>
    private void DrawIcon(SKCanvas canvas, float half, SKPaint paint)
    {
        var largest = ParticleSize.Y / 2;
        canvas.Scale(half / largest);
        IconLibrary.Current.Draw(canvas, Symbol, new SKRect(-largest, -largest, largest, largest), paint);
    }

    private sealed class Particle
    {
        public Vector2 Position;
        public Vector2 Velocity;
        public Color Color;
        public float Size;
        public float Spin;
        public float Age;
        public float Lifetime;
    }
}
