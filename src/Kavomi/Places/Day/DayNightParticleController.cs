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

    protected override void OnUpdate()
    {
        if (_dayNightController == null) return;

        var isNight = _dayNightController.CurrentDayStatus == DayStatus.Night;
        EnableParticleSystems(_enableDuringDay ? !isNight : isNight);
    }
}
