/*
 * Holds an instantiated visual effect together with the bundle it came from. Init gathers the
 * object's playback parts and audio sources and must come first, since EnableAudio and CleanUp
 * work on what it stored. The playback time is read from a stopwatch that Init starts, not from
 * the particles.
 */
using System.Diagnostics;
using Extensions;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Assets;

public interface IVfxAsset : IAsset<VfxInfo>, IAttachableAsset, IUnloadableAsset
{
    /// <summary>Milliseconds of its stopwatch.</summary>
    int PlaybackTime { get; }

    AssetBundle Bundle { get; }

    IReadOnlyCollection<IVfxComponent> Components { get; }

    Stopwatch Stopwatch { get; }

    void EnableAudio(bool isOn);
}

/// <summary>A visual effect: particles, turning parts and sounds.</summary>
public sealed class VfxAsset : SceneObjectAsset<VfxInfo>, IVfxAsset
{
    private AudioSource[] _audioSources = [];

    public event Action? UnloadStarted;

    public override DbModelType AssetType => DbModelType.Vfx;

    public int PlaybackTime => (int)Stopwatch.ElapsedMilliseconds;

    public AssetBundle Bundle { get; private set; } = null!;

    public IReadOnlyCollection<IVfxComponent> Components { get; private set; } = [];

    public Stopwatch Stopwatch { get; } = new();

    public void Init(VfxInfo represent, SceneObject sceneObject, AssetBundle bundle, bool stopOnLoad)
    {
        BasicInit(represent, sceneObject);
        Bundle = bundle;
        Stopwatch.Start();
        // Systems below an animator are left to AnimatedEmittersComponent, which simulates them in
        // step with the movement. Listed here as well, they would be simulated twice.
        var particles = sceneObject.GetComponentsInChildren<ParticleSystem>(includeInactive: true)
            .Where(system => system.GetComponentInParent<Animator>(includeInactive: true) is null);
        Components =
        [
            .. sceneObject.GetComponentsInChildren<IVfxComponent>(includeInactive: true),
            .. sceneObject.GetComponentsInChildren<Animator>(includeInactive: true).Select(mover => new AnimatedEmittersComponent(mover)),
            .. particles.Select(system => new ParticleSystemComponent(system)),
        ];
        _audioSources = sceneObject.GetComponentsInChildren<AudioSource>(includeInactive: true);
        if (!stopOnLoad) return;

        foreach (var component in Components) component.Stop();
    }

    public void EnableAudio(bool isOn)
    {
        foreach (var source in _audioSources)
        {
            if (isOn) source.Play();
            else source.Stop();
        }
    }

    public void OnUnloadStarted() => UnloadStarted?.Invoke();

    public override void CleanUp()
    {
        // Listeners are told while the object and its bundle still exist. The bundle goes last,
        // because unloading it with its objects takes away what the effect was made from.
        OnUnloadStarted();
        SceneObject.Destroy();
        Bundle.Unload(withObjects: true);
    }
}
