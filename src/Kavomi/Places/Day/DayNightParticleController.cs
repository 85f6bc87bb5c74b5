namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Particles that fly only by day, or only at night.</summary>
[Downloadable]
public sealed class DayNightParticleController : Component
{
    [Optional] private DayNightController2? _dayNightController;
    [Optional] private ParticleSystem[] _particleSystems = [];
    [Optional] private bool _enableDuringDay;

    public void EnableParticleSystems(bool enable)
    {
        foreach (var particles in _particleSystems) particles.SceneObject.SetActive(enable);
    }

    /// <summary>A place that is shown switches all on and sets its time, and is drawn before the next update.</summary>
    protected override void OnEnabled() => _dayNightController?.TimeUpdated += OnTimeUpdated;

    protected override void OnDisabled() => _dayNightController?.TimeUpdated -= OnTimeUpdated;

    protected override void OnUpdate() => Follow();

    private void OnTimeUpdated(float time) => Follow();

    private void Follow()
    {
        if (_dayNightController == null) return;

        var isNight = _dayNightController.CurrentDayStatus == DayStatus.Night;
        EnableParticleSystems(_enableDuringDay ? !isNight : isNight);
    }
}
