using System.Numerics;
using Engine.Rendering;

namespace Engine;

/// <summary>One flying piece. Its seed decides all that is random about it.</summary>
public struct Particle
{
    public Vector3 Position;
    public Vector3 Velocity;
    public float Age;
    public float Lifetime;
    public float Size;
    public float Turn;
    public float Spin;
    public Color Color;
    public uint Seed;
}

/// <summary>
/// Sparks, smoke, hearts, confetti. The same seed and time always give the same picture, however many steps led there.
/// </summary>
[Element("particles", Is3D = true)]
[Downloadable]
public sealed class ParticleSystem : Component, IDrawable
{
    /// <summary>Metres from the camera: what is nearer begins to fade, and is gone before it hides what the picture is about.</summary>
    private const float FADING = 2, GONE = 1.2f;

    private QuadBatch? _quads;
    private Particle[] _particles = [];
    private double _time;
    private int _born;

    /// <summary>Seconds in which particles come out; a looping system starts over.</summary>
    [Optional]
    public float Duration { get; set; } = 5;

    [Optional]
    public bool IsLooping { get; set; } = true;

    [Optional]
    public bool PlaysOnEnable { get; set; } = true;

    /// <summary>Particles for each second.</summary>
    [Optional]
    public float Rate { get; set; } = 10;

    /// <summary>Particles that come all at once at the start.</summary>
    [Optional]
    public int Burst { get; set; }

    [Optional]
    public int MaxParticles { get; set; } = 500;

    /// <summary>Shortest and longest; so for each of the following pairs.</summary>
    [Optional]
    public Vector2 Lifetime { get; set; } = new(1, 2);

    [Optional]
    public Vector2 StartSpeed { get; set; } = new(1, 1);

    [Optional]
    public Vector2 StartSize { get; set; } = new(0.1f, 0.1f);

    /// <summary>True begins with upright pictures instead of turning each one at random.</summary>
    [Optional]
    public bool IsUpright { get; set; }

    /// <summary>Degrees a second.</summary>
    [Optional]
    public Vector2 Spin { get; set; }

    /// <summary>Each particle has one of these.</summary>
    [Optional]
    public Color[] StartColors { get; set; } = [Color.WHITE];

    /// <summary>Particles begin in a box of this size and fly along the object's forward axis.</summary>
    [Optional]
    public Vector3 Area { get; set; }

    /// <summary>Degrees by which directions differ from the forward axis; 180 is all around.</summary>
    [Optional]
    public float Spread { get; set; } = 20;

    [Optional]
    public Vector3 Gravity { get; set; }

    /// <summary>How strongly air holds particles back; 0 lets them fly on.</summary>
    [Optional]
    public float Drag { get; set; }

    /// <summary>Metres a second that all particles move along the forward axis, beside their own speed.</summary>
    [Optional]
    public float ForwardSpeed { get; set; }

    /// <summary>Metres by which particles swing to and fro.</summary>
    [Optional]
    public float Sway { get; set; }

    /// <summary>Seconds of its way that a particle covers, as drops and sparks do; 0 keeps it square.</summary>
    [Optional]
    public float Stretch { get; set; }

    /// <summary>The share of the picture's width that no particle exceeds, however near it is; 0 for any size.</summary>
    [Optional]
    public float WidestOnScreen { get; set; }

    /// <summary>True lets particles move with the object.</summary>
    [Optional]
    public bool IsLocal { get; set; }

    [Optional]
    public Gradient ColorOverLife { get; set; } = new(
        (0, Color.WHITE.WithAlpha(0)), (0.1f, Color.WHITE), (0.7f, Color.WHITE), (1, Color.WHITE.WithAlpha(0)));

    [Optional]
    public AnimationCurve SizeOverLife { get; set; } = new(new CurveKey(0, 1));

    [Optional]
    public Material? Material { get; set; }

    [Optional]
    public int Seed { get; set; } = 1;

    public bool IsPlaying { get; private set; }

    public bool IsEmitting { get; private set; }

    public float Time => (float)_time;

    public int ParticleCount { get; private set; }

    /// <summary>All live particles, to be read and changed in place.</summary>
    public Span<Particle> Particles => _particles.AsSpan(0, ParticleCount);

    public void Play(bool withChildren = true)
    {
        (IsPlaying, IsEmitting) = (true, true);
        if (withChildren) ForChildren(static child => child.Play(false));
    }

    public void Pause(bool withChildren = true)
    {
        IsPlaying = false;
        if (withChildren) ForChildren(static child => child.Pause(false));
    }

    /// <summary>Lets no more particles out; those in the air live on unless they are to be cleared.</summary>
    public void Stop(bool withChildren = true, bool clear = false)
    {
        IsEmitting = false;
        if (clear) Restart();
        if (withChildren) ForChildren(child => child.Stop(false, clear));
    }

    /// <summary>Moves to a time after the start, or on by it, and stays paused there.</summary>
    public void Simulate(float seconds, bool withChildren = true, bool restart = true)
    {
        if (restart) Restart();
        IsEmitting = true;
        Advance(seconds);
        IsPlaying = false;
        if (withChildren) ForChildren(child => child.Simulate(seconds, false, restart));
    }

    void IDrawable.AddTo(DrawList list)
    {
        if (ParticleCount == 0 || Material is null) return;

        _quads ??= new QuadBatch(Material);
        (_quads.Material, _quads.Layer) = (Material, SceneObject.Layer);
        _quads.Clear();
        var matrix = IsLocal ? Transform.LocalToWorld : Matrix4x4.Identity;
        foreach (ref readonly var particle in Particles)
        {
            var life = particle.Age / particle.Lifetime;
            var place = particle.Position;
            if (Sway > 0) place += Swing(particle) * Sway;
            place = Vector3.Transform(place, matrix);
            var distance = Vector3.Distance(place, list.Eye);
            if (distance <= GONE) continue;

            var (half, color) = (particle.Size * SizeOverLife.Evaluate(life) / 2, particle.Color * ColorOverLife.Evaluate(life));
            if (distance < FADING) color = color.WithAlpha(color.A * (distance - GONE) / (FADING - GONE));
            if (WidestOnScreen > 0) half = MathF.Min(half, WidestOnScreen * list.Breadth * distance / 2);
            if (Stretch > 0) AddStretched(place, Vector3.TransformNormal(particle.Velocity, matrix) * Stretch, half, color, list.Eye);
            else _quads.AddFacing(place, half, float.DegreesToRadians(particle.Turn + particle.Spin * particle.Age), color);
        }

        list.Add(_quads);
    }

    protected override void OnEnabled()
    {
        SceneDrawing.Current.Add(this);
        if (PlaysOnEnable) Play(false);
    }

    protected override void OnDisabled() => SceneDrawing.Current.Remove(this);

    protected internal override void OnUpdate()
    {
        if (IsPlaying) Advance(Engine.Time.DeltaTime);
    }

    private static Vector3 Swing(in Particle particle)
    {
        var phase = particle.Seed % 628 / 100f;
        return new Vector3(
            MathF.Sin(particle.Age * 2.3f + phase),
            MathF.Sin(particle.Age * 1.7f + phase * 2) * 0.4f,
            MathF.Cos(particle.Age * 2.1f + phase));
    }

    private void AddStretched(Vector3 head, Vector3 way, float half, Color32 color, Vector3 eye)
    {
        var across = Vector3.Cross(way, eye - head);
        if (across.LengthSquared() < 1e-12f) return;

        across = Vector3.Normalize(across) * half;
        _quads!.Add(head - across, head - way - across, head - way + across, head + across, color);
    }

    private void ForChildren(Action<ParticleSystem> action)
    {
        foreach (var child in GetComponentsInChildren<ParticleSystem>())
        {
            if (child != this) action(child);
        }
    }

    private void Restart() => (_time, _born, ParticleCount) = (0, 0, 0);

    private void Advance(float seconds)
    {
        for (var i = ParticleCount - 1; i >= 0; i--)
        {
            if (!Fly(ref _particles[i], seconds)) _particles[i] = _particles[--ParticleCount];
        }

        _time += seconds;
        for (var next = BirthTime(_born); next <= _time; next = BirthTime(_born))
        {
            // Each one is born at its own moment, not with the frame.
            if (IsEmitting) Emit(_born, (float)(_time - next));
            _born++;
        }
    }

    private double BirthTime(int index)
    {
        var inRound = (int)(Rate * Duration) + Burst;
        // Rounds that take no time would never end.
        var startsOver = IsLooping && Duration > 0;
        if (inRound <= 0 || (!startsOver && index >= inRound)) return double.PositiveInfinity;

        var (round, place) = Math.DivRem(index, inRound);
        return round * (double)Duration + (place < Burst ? 0 : (place - Burst) / (double)Rate);
    }

    private void Emit(int index, float age)
    {
        // After a long time most have come and gone.
        if (ParticleCount >= MaxParticles || age >= MathF.Max(Lifetime.X, Lifetime.Y)) return;
        if (ParticleCount == _particles.Length) Array.Resize(ref _particles, Math.Clamp(ParticleCount * 2, 16, Math.Max(MaxParticles, 16)));

        var random = new Randomness((uint)Seed * 2654435761u + (uint)index * 40503u + 1);
        var seed = random.Next();
        var around = random.Share() * MathF.Tau;
        var tilt = float.DegreesToRadians(MathF.Sqrt(random.Share()) * Spread);
        var direction = new Vector3(MathF.Sin(tilt) * MathF.Cos(around), MathF.Sin(tilt) * MathF.Sin(around), MathF.Cos(tilt));
        var place = new Vector3(random.Share() - 0.5f, random.Share() - 0.5f, random.Share() - 0.5f) * Area;
        if (!IsLocal)
        {
            place = Transform.TransformPoint(place);
            direction = Transform.TransformDirection(direction);
        }

        var particle = new Particle
        {
            Position = place,
            Velocity = direction * random.Between(StartSpeed),
            Lifetime = MathF.Max(random.Between(Lifetime), 0.01f),
            Size = random.Between(StartSize),
            Turn = IsUpright ? 0 : random.Share() * 360,
            Spin = random.Between(Spin) * (random.Share() < 0.5f ? -1 : 1),
            Color = StartColors.Length == 0 ? Color.WHITE : StartColors[(int)(random.Share() * StartColors.Length)],
            Seed = seed
        };
        if (Fly(ref particle, age)) _particles[ParticleCount++] = particle;
    }

    /// <summary>Exact for any length of step, so that the way does not depend on the frame rate.</summary>
    private bool Fly(ref Particle particle, float seconds)
    {
        particle.Age += seconds;
        if (particle.Age >= particle.Lifetime) return false;
        if (ForwardSpeed != 0) particle.Position += (IsLocal ? Vector3.UnitZ : Transform.Forward) * (ForwardSpeed * seconds);

        if (Drag <= 0)
        {
            particle.Position += particle.Velocity * seconds + Gravity * (seconds * seconds / 2);
            particle.Velocity += Gravity * seconds;
            return true;
        }

        var kept = MathF.Exp(-Drag * seconds);
        var falling = Gravity / Drag;
        particle.Position += falling * seconds + (particle.Velocity - falling) * ((1 - kept) / Drag);
        particle.Velocity = falling + (particle.Velocity - falling) * kept;
        return true;
    }

    private struct Randomness(uint state)
    {
        private uint _state = state;

        public uint Next()
        {
            _state += 0x9E3779B9u;
            var mixed = _state;
            mixed = (mixed ^ (mixed >> 16)) * 0x85EBCA6Bu;
            mixed = (mixed ^ (mixed >> 13)) * 0xC2B2AE35u;
            return mixed ^ (mixed >> 16);
        }

        public float Share() => (Next() >> 8) / 16777216f;

        public float Between(Vector2 range) => range.X + (range.Y - range.X) * Share();
    }
}
