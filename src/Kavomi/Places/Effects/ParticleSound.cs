/*
 * Compares the live particles of its ParticleSystem with those of the update before, and starts
 * one sound if any have appeared and another if any have gone. GetParticleDelta compares by Seed
 * and keeps what it saw in _trackedParticles for the next call. Without a ParticleSystem,
 * OnStarted logs an error and OnUpdate does nothing.
 */
namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Sounds when a particle is born and when one dies, as fireworks do.</summary>
[Downloadable]
public sealed class ParticleSound : Component
{
    [Optional] private AudioSource? _particleBirthSound;
    [Optional] private AudioSource? _particleDeathSound;

    /// <summary>
    /// The particles of the last call by Seed; two with the same seed count as one.
    /// </summary>
    private readonly Dictionary<uint, Particle> _trackedParticles = [];
    private readonly HashSet<uint> _live = [];
    private readonly ParticleDelta _delta = new();
    private ParticleSystem? _parentParticleSystem;

    protected override void OnStarted()
    {
        _parentParticleSystem = GetComponent<ParticleSystem>();
        if (_parentParticleSystem is null) Log.Error($"Missing ParticleSystem! ({Name})");
    }

    protected override void OnUpdate()
    {
        if (_parentParticleSystem == null) return;

        var delta = GetParticleDelta(_parentParticleSystem.Particles);
        // Each start would cut off the one before.
        if (delta.Added.Count > 0) Restart(_particleBirthSound);
        if (delta.Removed.Count > 0) Restart(_particleDeathSound);
    }

    /// <summary>What has changed since the last call. The lists are filled anew by the next one.</summary>
    internal ParticleDelta GetParticleDelta(ReadOnlySpan<Particle> liveParticles)
    {
        _delta.Added.Clear();
        _delta.Removed.Clear();
        _live.Clear();
        foreach (ref readonly var particle in liveParticles)
        {
            _live.Add(particle.Seed);
            // Must be asked before the next line stores the seed. With 1 and 2 tracked and 2 and 3
            // alive, 3 is added here and 1 is removed below.
            if (!_trackedParticles.ContainsKey(particle.Seed)) _delta.Added.Add(particle);
            _trackedParticles[particle.Seed] = particle;
        }

        foreach (var (seed, particle) in _trackedParticles)
        {
            if (_live.Contains(seed)) continue;

            _delta.Removed.Add(particle);
            // A Dictionary may lose entries while it is enumerated; adding one here would end the
            // loop with an exception.
            _trackedParticles.Remove(seed);
        }

        return _delta;
    }

    private static void Restart(AudioSource? sound)
    {
        if (sound == null) return;

        sound.Stop();
        sound.Play();
    }

    internal sealed class ParticleDelta
    {
        public List<Particle> Added { get; } = [];

        public List<Particle> Removed { get; } = [];
    }
}
