using System.Collections;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Waits, fades to the next colour, and waits again.</summary>
public abstract class PeriodicFade : Component
{
    [Optional] private Color[] _colors = [];

    /// <summary>Seconds before each fade.</summary>
    [Optional] private float _changeColorInterval;

    /// <summary>Seconds that a fade takes.</summary>
    [Optional] private float _timeChangeColor;

    private ColorCycle _cycle = null!;
    private float _timer;

    private protected abstract ColorCycle CreateCycle(Color[] colors);

    protected override void OnCreated() => _cycle = CreateCycle(_colors);

    protected override void OnEnabled()
    {
        // A fade ends with its object's deactivation, and would leave the clock standing.
        if (_timer > _changeColorInterval) _timer = 0;
        Physics.FixedStep += CountTime;
    }

    protected override void OnDisabled() => Physics.FixedStep -= CountTime;

    private void CountTime()
    {
        if (_timer >= _changeColorInterval) return;

        _timer += Physics.FixedDeltaTime;
        if (_timer > _changeColorInterval) StartRoutine(ChangeColors());
        // Exactly on the interval no fade has begun, nor would one ever.
        else if (_timer == _changeColorInterval) _timer = MathF.BitDecrement(_changeColorInterval);
    }

    private IEnumerator ChangeColors()
    {
        yield return _cycle.Fade(_timeChangeColor);
        _timer = 0;
    }
}
