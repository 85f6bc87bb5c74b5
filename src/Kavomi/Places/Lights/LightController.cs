/*
 * Runs two countdowns side by side in each frame: one deals out new cookies, the other switches
 * between a quiet wait and a burst in which objects are toggled. The start of a burst also starts
 * one colour fade, which runs as a routine of its own and isn't waited for. OnCreated notes which
 * objects are active, and the end of a burst puts them back to that. Each timer is refilled with a
 * random time from its own pair of limits.
 */
using Engine.Rendering;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>A stage rig: lamps change their patterns, flicker in bursts, and take the next colour with each burst.</summary>
[Downloadable]
public sealed class LightController : Component
{
    [Optional] private Texture[] _cookies = [];
    [Optional] private float _minChangeCookie;
    [Optional] private float _maxChangeCookie;
    [Optional] private SceneObject[] _objs = [];
    [Optional] private Light[] _cookieLight = [];
    [Optional] private float _minUntilFlicker;
    [Optional] private float _maxUntilFlicker;
    [Optional] private float _minFlickerFrequency;
    [Optional] private float _maxFlickerFrequency;
    [Optional] private float _minFlickering;
    [Optional] private float _maxFlickering;
    [Optional] private Light[] _colorLights = [];
    [Optional] private Color[] _colors = [];
    [Optional] private SceneObject[] _goMaterials = [];
    [Optional] private float _timeChangeColor;

    private ColorCycle _colorCycle = null!;
    private bool[] _startStatsOfLight = [];
    private LightState _lightState = LightState.UntilFlicker;
    private float _untilFlickerTimer, _frequencyTimer, _flickeringTimer, _cookieTimer;

    private enum LightState
    {
        UntilFlicker = 0,
        Flicker = 1,
    }

    protected override void OnCreated()
    {
        // Entry i belongs to _objs[i], and the end of a burst restores by the same index, so the
        // two arrays must keep the same length and order.
        _startStatsOfLight = [.. _objs.Select(each => each.IsActive)];
        _colorCycle = new ColorCycle(_colorLights, _goMaterials.GetOwnMaterials(), "_BaseColor", _colors);
    }

    protected override void OnStarted()
    {
        CookieTimer();
        TimeUntilFlicker();
    }

    protected override void OnUpdate()
    {
        ChangeCookies();
        if (_lightState == LightState.UntilFlicker) WaitForFlicker();
        else Flicker();
    }

    private void ChangeCookies()
    {
        _cookieTimer -= Time.DeltaTime;
        if (_cookieTimer > 0) return;

        if (_cookies.Length > 0)
        {
            // Each light gets a pick of its own, so one change can give the lamps different
            // cookies.
            foreach (var light in _cookieLight) light.Cookie = PlaceRandom.Pick(_cookies);
        }

        CookieTimer();
    }

    private void WaitForFlicker()
    {
        _untilFlickerTimer -= Time.DeltaTime;
        if (_untilFlickerTimer > 0) return;

        // Both timers must be filled before the state changes, because Flicker counts them down
        // from the next frame on. A burst timer still at 0 or below would end the burst there at
        // once.
        FlickerFrequency();
        FlickeringTimer();
        if (_colorCycle.HasColors) StartRoutine(_colorCycle.Fade(_timeChangeColor));
        _lightState = LightState.Flicker;
    }

    private void Flicker()
    {
        _flickeringTimer -= Time.DeltaTime;
        _frequencyTimer -= Time.DeltaTime;
        // The end of the burst is tested first: if both timers run out in one frame, the objects
        // are restored and not flipped once more.
        if (_flickeringTimer <= 0)
        {
            for (var i = 0; i < _objs.Length; i++) _objs[i].SetActive(_startStatsOfLight[i]);
            TimeUntilFlicker();
            _lightState = LightState.UntilFlicker;
        }
        else if (_frequencyTimer <= 0)
        {
            // Each object flips from its own present state, so two that began differently stay
            // opposite throughout the burst.
            foreach (var each in _objs) each.SetActive(!each.IsActive);
            FlickerFrequency();
        }
    }

    private void CookieTimer() => _cookieTimer = PlaceRandom.Between(_minChangeCookie, _maxChangeCookie);

    private void TimeUntilFlicker() => _untilFlickerTimer = PlaceRandom.Between(_minUntilFlicker, _maxUntilFlicker);

    private void FlickerFrequency() => _frequencyTimer = PlaceRandom.Between(_minFlickerFrequency, _maxFlickerFrequency);

    private void FlickeringTimer() => _flickeringTimer = PlaceRandom.Between(_minFlickering, _maxFlickering);
}
