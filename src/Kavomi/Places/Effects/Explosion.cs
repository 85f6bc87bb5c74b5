using System.Collections;
using Engine.Rendering;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>What a barrel and a crate have in common when they blow up every few seconds.</summary>
public abstract class Explosion : Component
{
    [Optional] private ParticleSystem? _explodeVideoParticles;
    [Optional] private ParticleSystem? _explodeVideoParticles_Ground;
    [Optional] private ParticleSystem? _smokeParticles;
    [Optional] private ParticleSystem? _sparkParticles;
    [Optional] private Light? _explodeLight;
    [Optional] private AudioSource? _explodeAudio;
    [Optional] private float _fadeEnd;
    [Optional] private float _fadeTime = 1;

    /// <summary>Any number but 0 holds the light where it is.</summary>
    [Optional] private float _pauseTime;

    /// <summary>Seconds between two explosions.</summary>
    [Optional] private float _timerMax = 5;

    private float _timer, _t;

    [Optional] protected float FadeStart { get; set; }

    [Optional] protected SceneObject? ScorchMark { get; private set; }

    private IEnumerable<ParticleSystem> AllParticles =>
        new[] { _explodeVideoParticles, _explodeVideoParticles_Ground, _smokeParticles, _sparkParticles }.OfType<ParticleSystem>();

    protected override void OnUpdate()
    {
        _timer += Time.DeltaTime;
        if (_timer < _timerMax) return;

        _timer = 0;
        Explode();
        foreach (var particles in AllParticles)
        {
            // Those that have played to their end begin anew only when they were cleared.
            particles.Stop(clear: true);
            particles.Play();
        }

        _explodeAudio?.Play();
        ScorchMark?.SetActive(true);
        _pauseTime = 0;
        StartRoutine(FadeLight());
    }

    /// <summary>Hiding the place ends the fade, and its light would shine on when it is shown again.</summary>
    protected override void OnDisabled()
    {
        if (_t == 0) return;

        _t = 0;
        if (_explodeLight != null) _explodeLight.Intensity = _fadeEnd;
    }

    /// <summary>Shows the pieces in place of the whole.</summary>
    protected abstract void Explode();

    protected void StopParticles()
    {
        foreach (var particles in AllParticles) particles.Stop();
    }

    protected static void Exchange(SceneObject? whole, SceneObject? pieces, string clip)
    {
        whole?.SetActive(false);
        pieces?.SetActive(true);
        pieces?.GetComponent<SceneAnimation>()?.Play(clip);
    }

    private IEnumerator FadeLight()
    {
        while (_t < _fadeTime)
        {
            if (_pauseTime == 0) _t += Time.DeltaTime;
            _explodeLight?.Intensity = float.Lerp(FadeStart, _fadeEnd, Math.Clamp(_t / _fadeTime, 0, 1));
            yield return null;
        }

        _t = 0;
    }
}
