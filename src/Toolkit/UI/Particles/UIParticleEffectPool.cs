/*
 * Spawn takes an effect from the pool of its type and schedules its return, which ReturnToPool
 * carries out, on time or earlier if called directly. The pools belong to the one instance that
 * World holds and are made on first use, with a holder that survives scene loads.
 */
namespace UIManaging.Common;

public enum ParticleEffectType
{
    Hearts = 0,
    FlyingCoins = 1,
    Confetti = 2,
    Stars = 3,
}

/// <summary>One kind of burst. The shipped ones are "UIParticles/Hearts", "UIParticles/FlyingCoins" and "UIParticles/Confetti".</summary>
public sealed class UIParticleEffectSettings : DataAsset
{
    [Expected] public ParticleEffectType Type { get; private set; }

    [Expected] public SceneObject Template { get; private set; } = null!;

    [Optional] public float DespawnDelay { get; private set; } = 3;
}

/// <summary>Lends bursts, which come back by themselves after their time.</summary>
public sealed class UIParticleEffectPool
{
    private const int MAX_POOL_SIZE = 4;

    private readonly Dictionary<ParticleEffectType, ComponentPool<UIParticleEffect>> _pools = [];
    private readonly SceneObject _holder = SceneObject.CreateRect(nameof(UIParticleEffectPool));

    public UIParticleEffectPool() => _holder.SurviveSceneLoads();

    public static UIParticleEffect Spawn(UIParticleEffectSettings settings)
    {
        var effect = GetPoolFor(settings).Spawn();
        effect.Settings = settings;
        effect.PendingReturn = RoutineSource.Instance.ExecuteWithDelay(settings.DespawnDelay, () =>
        {
            // An effect attached to a parent can be destroyed with it before the delay is over.
            if (effect != null) ReturnToPool(effect);
        });
        return effect;
    }

    public static void ReturnToPool(UIParticleEffect vfx)
    {
        // After an early return the timer would otherwise fire later and despawn the effect again,
        // perhaps while it is lent anew.
        vfx.PendingReturn?.Stop();
        GetPoolFor(vfx.Settings!).Despawn(vfx);
    }

    private static ComponentPool<UIParticleEffect> GetPoolFor(UIParticleEffectSettings settings)
    {
        var all = World.Current.Get<UIParticleEffectPool>();
        // The type alone is the key, so the first settings used for a type decide its template.
        if (all._pools.TryGetValue(settings.Type, out var pool)) return pool;

        return all._pools[settings.Type] = new ComponentPool<UIParticleEffect>(settings.Template, all._holder.Transform, MAX_POOL_SIZE);
    }
}
