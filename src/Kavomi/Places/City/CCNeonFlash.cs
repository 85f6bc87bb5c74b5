/*
 * Repeatedly changes the emission colour of one material of the renderer. Begin looks the material
 * up and starts the repeating ColorSwitch, which picks a brightness by the mode and hands it to
 * Show. Begin runs again after a reactivation, while _mode and _count carry on from where they
 * were.
 */
using Engine.Rendering;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>A neon sign that blinks, or is about to break.</summary>
[Downloadable]
public sealed class CCNeonFlash : CyclingBehaviour
{
    private const string EMISSION_COLOR = "_EmissionColor";
    private const float SHORTEST_DELAY = 0.07f, LONGEST_DELAY = 0.95f;

    /// <summary>A broken sign flickers, glows dimly, then shines, by the number of switches.</summary>
    private const int FLICKERING_UNTIL = 10, DIM_UNTIL = 20, LAST_SWITCH = 50;

    [Optional] private bool _isActive;
    [Optional] private Color _maxBright = Color.WHITE;
    [Optional] private float _switchTime = 0.1f;
    [Optional] private SwitchMode _switchModes;
    [Optional] private int _matId = 1;

    private Material? _material;
    private int _mode, _count;

    private enum SwitchMode
    {
        simple = 0,
        multi = 1,
        broken = 2,
    }

    protected override void Begin()
    {
        _material = GetComponent<Renderer>()?.Materials.ElementAtOrDefault(_matId);
        // Show relies on this null check, for it uses _material without one.
        if (_isActive && _material is not null)
            StartRepeating(ColorSwitch, PlaceRandom.Between(SHORTEST_DELAY, LONGEST_DELAY), _switchTime);
    }

    private void ColorSwitch()
    {
        switch (_switchModes)
        {
            case SwitchMode.simple:
                _mode = 1 - _mode;
                Show(_mode);
                break;
            case SwitchMode.multi:
                // Starting at 0, the steps 1, 2, 0 give brightness 0.5, 1, 0.
                _mode = (_mode + 1) % 3;
                Show(_mode / 2f);
                break;
            case SwitchMode.broken:
                // Ten switches flicker through 0.5, 1 and 0, ten stay at 0.5, and those with
                // _count from 20 to 50 shine in full; then _count goes back to 0.
                if (_count < FLICKERING_UNTIL) _mode = (_mode + 1) % 3;
                Show(_count < FLICKERING_UNTIL ? _mode / 2f : _count < DIM_UNTIL ? 0.5f : 1);
                _count = _count < LAST_SWITCH ? _count + 1 : 0;
                break;
        }
    }

    private void Show(float brightness) => _material!.SetColor(EMISSION_COLOR, brightness > 0 ? _maxBright * brightness : Color.BLACK);
}
