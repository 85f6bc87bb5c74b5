/*
 * Begin starts the endless Breathe routine if there is a light; OnUpdate separately keeps the
 * object aimed at its target. Breathe alternates between rising and falling, and each turn waits
 * for a FadeLight, may start a colour fade and then pauses for a random time. FadeLight drives the
 * light's intensity and, through SetGlow, the alpha of the beam's materials together. The colour
 * cycle works on the same materials and supplies the alpha they started with.
 */
using System.Collections;
using Engine.Rendering;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>A stage light that fades up, stays a while, fades down and stays dark, with its beam.</summary>
[Downloadable]
public sealed class SmoothlyLight : CyclingBehaviour
{
    private const string TINT = "_TintColor";

    [Optional] private StartState _startState;
    [Optional] private Light? _light;
    [Optional] private Transform? _target;
    [Optional] private float _timeChangeIntensity;
    [Optional] private float _minIntensity;
    [Optional] private float _maxIntensity;
    [Optional] private float _minTimeOff;
    [Optional] private float _maxTimeOff;
    [Optional] private float _minTimeOn;
    [Optional] private float _maxTimeOn;
    [Optional] private ChangeColorMoment _changeColorMoment;
    [Optional] private Light[] _colorLights = [];
    [Optional] private Color[] _colors = [];
    [Optional] private SceneObject[] _goMaterials = [];
    [Optional] private float _timeChangeColor;

    private ColorCycle _colorCycle = null!;
    private Material[] _materials = [];

    private enum StartState
    {
        Decrease = 0,
        Increase = 1,
    }

    private enum ChangeColorMoment
    {
        On = 0,
        Off = 1,
    }

    protected override void OnCreated()
    {
        // The cycle gets this same array, so index i in GetStartAlpha means the material that
        // SetGlow is writing.
        _materials = _goMaterials.GetOwnMaterials();
        _colorCycle = new ColorCycle(_colorLights, _materials, TINT, _colors);
    }

    protected override void Begin()
    {
        if (_light != null) StartRoutine(Breathe(_light));
    }

    protected override void OnUpdate()
    {
        if (_target != null) Transform.LookAt(_target.Position);
    }

    private IEnumerator Breathe(Light light)
    {
        for (var rises = _startState == StartState.Increase;; rises = !rises)
        {
            // The loop goes on only after the whole fade has run.
            yield return rises ? IncreaseLight(light) : DecreaseLight(light);

            // Below 0 the light never counts as off, and stays as it is.
            if (!rises && light.Intensity > _minIntensity) yield break;

            // The colour fade is started but not waited for, so the pause begins at once, and a
            // colour time longer than the pause reaches into the next change of brightness.
            ColorMoment(rises ? ChangeColorMoment.On : ChangeColorMoment.Off);
            yield return Wait.Seconds(rises ? PlaceRandom.Between(_minTimeOn, _maxTimeOn) : PlaceRandom.Between(_minTimeOff, _maxTimeOff));
            // With all times at 0 the frame would never end.
            yield return null;
        }
    }

    private IEnumerator IncreaseLight(Light light) => FadeLight(light, _maxIntensity, finalIntensity: _maxIntensity, glow: 1);

    /// <summary>In the end the light is off, whatever its least intensity.</summary>
    private IEnumerator DecreaseLight(Light light) => FadeLight(light, _minIntensity, finalIntensity: 0, glow: 0);

    private IEnumerator FadeLight(Light light, float intensity, float finalIntensity, float glow)
    {
        // The intensity starts from wherever the light stands, while the glow starts from the
        // opposite end, 1 - glow. A quarter of the way through, a rise from 0 to 4 gives intensity
        // 1 and glow 0.25; a fall gives glow 0.75.
        var start = light.Intensity;
        for (var passed = 0f; passed < _timeChangeIntensity;)
        {
            passed += Time.DeltaTime;
            var share = Math.Clamp(passed / _timeChangeIntensity, 0, 1);
            light.Intensity = float.Lerp(start, intensity, share);
            SetGlow(float.Lerp(1 - glow, glow, share));
            yield return null;
        }

        // These two lines set the exact end, and do it alone when the fade time is 0 and the loop
        // is skipped. After a fall they also take the light from _minIntensity down to 0.
        light.Intensity = finalIntensity;
        SetGlow(glow);
    }

    private void SetGlow(float share)
    {
        // The share is applied to the starting alpha, not the present one, so repeated calls don't
        // multiply up: a starting alpha of 0.8 at share 0.5 gives 0.4 each time.
        for (var i = 0; i < _materials.Length; i++)
            _materials[i].SetColor(TINT, _materials[i].GetColor(TINT).WithAlpha(_colorCycle.GetStartAlpha(i) * share));
    }

    private void ColorMoment(ChangeColorMoment moment)
    {
        if (_colorCycle.HasColors && moment == _changeColorMoment) StartRoutine(_colorCycle.Fade(_timeChangeColor));
    }
}
